#include "tutorial/ui/TutorialCaption.h"

#include "platform/canvas/Canvas.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Bodies.h"
#include "ui/theme/Lettering.h"

namespace gems {
namespace {

constexpr Seconds kPerLetter = 1s / 75.0;
constexpr Lettering kLetters{.size = 46, .shadow = 3, .outline = 6};
constexpr Vec2 kSize{920, 130}, kRim{96, 48};
constexpr float kPicture = 170, kBesidePicture = 28;

}  // namespace

void TutorialCaption::Write(const std::string& text, float aboveLowerEdge) {
  node().SetAnchoredPosition({0, aboveLowerEdge});
  tapHint->node().SetActive(false);
  node().SetActive(true);
  words->SetText(text);
  words->node().SetPlace(Place::Center({}, kSize));
  shade->SetSize(words->Layout().size() + kRim);
  _writing = Tween::Type(words, text, kPerLetter).Unscaled();
}

void TutorialCaption::Illustrate(const TwoPictures& shown) {
  constexpr float kRoom = kPicture + kBesidePicture;
  words->node().SetPlace(Place::Center({kRoom / 2, 0}, {kSize.x - kRoom, kSize.y}));
  const float written = words->Layout().size().x;
  shade->SetSize(Vec2{written + kRoom, kPicture} + Vec2{kRim.x, kRim.y / 2});
  for (const auto& picture : pictures) {
    picture->node().SetAnchoredPosition({-(written + kBesidePicture) / 2, 0});
    picture->node().SetActive(true);
  }
  pictures[0]->sprite = Sprite::Load(shown.before);
  pictures[1]->sprite = Sprite::Load(shown.after);

  Sequence turn;
  turn.Append(Tween::Fade(pictures[0], 0, 0s).From(1).Delay(1s));
  turn.Join(Tween::Fade(pictures[1], 1, 0s).From(0).Delay(1s));
  turn.Wait(1.3s);
  _showing = turn.Loops(kEndless).Unscaled();
}

void TutorialCaption::Leave() {
  _writing.Kill();
  _showing.Kill();
  for (const auto& picture : pictures) picture->node().SetActive(false);
  node().SetActive(false);
}

TutorialCaption& AddTutorialCaption(Node& parent) {
  Node& node = parent.AddChild("Caption", Place::Bottom({}, kSize));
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
  for (auto& picture : caption.pictures) {
    picture = node.AddChild("Picture", Place::Center({}, {kPicture, kPicture})).Add<Image>();
    picture->node().SetActive(false);
  }
  caption.words = Label(node, Place::Center({}, node.Size()), "", kLetters);
  caption.words->style.wrap = true;
  caption.tapHint = Label(node, Place::Bottom({0, -56}, {920, 50}),
                          LocalizationUtils::GetLocalizedString("TAP_ANYWHERE_TO_CONTINUE"),
                          kLetters.Sized(37).Toned(Tone::Warm));
  node.SetActive(false);
  return caption;
}

}  // namespace gems
