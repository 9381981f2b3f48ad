#include "tutorial/ui/TutorialCaption.h"

#include "platform/canvas/Canvas.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Bodies.h"
#include "ui/theme/Lettering.h"

namespace gems {
namespace {

constexpr Seconds kPerLetter = 1s / 75.0;
constexpr Lettering kLetters{.size = 46, .shadow = 3, .outline = 6};

}  // namespace

void TutorialCaption::Write(const std::string& text, float aboveLowerEdge) {
  node().SetAnchoredPosition({0, aboveLowerEdge});
  tapHint->node().SetActive(false);
  node().SetActive(true);
  words->SetText(text);
  shade->SetSize(words->Layout().size() + Vec2{96, 48});
  _writing = Tween::Type(words, text, kPerLetter).Unscaled();
}

void TutorialCaption::Leave() {
  _writing.Kill();
  node().SetActive(false);
}

TutorialCaption& AddTutorialCaption(Node& parent) {
  Node& node = parent.AddChild("Caption", Place::Bottom({}, {920, 130}));
  auto& caption = node.Add<TutorialCaption>();
  auto& group = node.Add<CanvasGroup>();
  group.blocksTouches = group.interactable = false;
  // What it stands on shines through the dark.
  const auto addShade = [&node](const Place& place) -> Node& {
    return AddBody(node, "Shade", place, 48, [](const Mood& mood) {
      return Panel::Layers{{.kind = Panel::Soft, .fill = mood.abyss, .blur = 30}, {.fill = mood.abyss.WithAlpha(0.8f)}};
    });
  };
  caption.shade = addShade(Place::Center({}, {}));
  caption.words = Label(node, Place::Center({}, node.Size()), "", kLetters);
  caption.words->style.wrap = true;
  caption.tapHint = Label(node, Place::Bottom({0, -56}, {920, 50}),
                          LocalizationUtils::GetLocalizedString("TAP_ANYWHERE_TO_CONTINUE"),
                          kLetters.Sized(37).Toned(Tone::Warm));
  node.SetActive(false);
  return caption;
}

}  // namespace gems
