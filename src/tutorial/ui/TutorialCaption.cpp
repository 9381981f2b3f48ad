/*
 * Writes words in a box beside, above, below or instead of a node, if wanted with two pictures or
 * a hint to tap. Write comes first, since it clears the last caption and sets the size that
 * Illustrate and AskForTap then change. Stand puts the box at its place again in each late update,
 * and Leave stops the tweens and brings back what was hidden.
 */
#include "tutorial/ui/TutorialCaption.h"

#include <algorithm>

#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Bodies.h"
#include "ui/theme/Lettering.h"
#include "ui/theme/Theme.h"

namespace gems {
namespace {

constexpr Seconds kPerLetter = 1s / 75.0;
constexpr Vec2 kRim{88, 44};    // around the words, on both sides together
constexpr float kWidest = 900;  // of the words
constexpr float kPicture = 150, kBesidePicture = 28;
constexpr float kTapHint = 50;

}  // namespace

void TutorialCaption::Write(const std::string& text, const WordsPlace& place) {
  Leave();
  node().SetActive(true);
  const Rect screen = node().parent()->LocalRect();
  // On the right, the gap is kept on both sides: a screen edge at 540, a target ending at 100 and
  // a gap of 30 leave 540 - 100 - 60 - 88 = 292 for the words.
  const float room = place.side == WordsPlace::Right
                         ? screen.max.x - place.of->RectIn(*node().parent()).max.x - 2 * place.gap - kRim.x
                         : kWidest;
  // There is no need for short lines here.
  std::string line = text;
  std::ranges::replace(line, '\n', ' ');
  words->SetText(line);
  // Also brings the words back to the middle, from where Illustrate or AskForTap may have moved
  // them.
  words->node().SetPlace(Place::Center({}, {std::min(room, kWidest), 300}));
  // Measured with the whole text before typing starts, so the box doesn't grow letter by letter.
  node().SetSize(words->Layout().size() + kRim);
  _place = place;
  // Held until Leave resets it, so the node stays out of sight as long as the words stand there.
  if (place.side == WordsPlace::Instead) _hidden = Lift::OutOfSight(*place.of);
  Stand();
  Tween::Scale(node(), 1, 0.15s, Ease::OutCubic).From(0.9f).Unscaled();
  _writing = Tween::Type(words, line, kPerLetter).Unscaled();
}

void TutorialCaption::Stand() {
  // Before the first Write there is nothing to stand beside.
  if (!_place.of) return;
  const Rect of = _place.of->RectIn(*node().parent());
  // The box is placed by its centre: 104 high and 30 above a top edge at 200, it goes to 200 + 30
  // + 52 = 282.
  const Vec2 half = node().Size() / 2;
  const float middle = node().parent()->LocalRect().center().x;
  switch (_place.side) {
    case WordsPlace::Above: return node().SetLocalPosition({middle, of.max.y + _place.gap + half.y});
    case WordsPlace::Below: return node().SetLocalPosition({middle, of.min.y - _place.gap - half.y});
    case WordsPlace::Right: return node().SetLocalPosition({of.max.x + _place.gap + half.x, of.center().y});
    case WordsPlace::Instead: return node().SetLocalPosition({middle, of.center().y});
  }
}

void TutorialCaption::Illustrate(const TwoPictures& shown) {
  const Vec2 written = words->Layout().size();
  // Picture and words are centred as one row. Words 400 wide go 89 to the right and span -111 to
  // 289; the picture goes 214 to the left and spans -289 to -139, which leaves the 28 between
  // them.
  words->node().SetAnchoredPosition({(kPicture + kBesidePicture) / 2, 0});
  node().SetSize(
      {written.x + kPicture + kBesidePicture + kRim.x, std::max(written.y + kRim.y, kPicture + 32)});
  screenshot->SetAnchoredPosition({-(written.x + kBesidePicture) / 2, 0});
  screenshot->SetActive(true);
  pictures[0]->sprite = Sprite::Load(shown.before);
  pictures[1]->sprite = Sprite::Load(shown.after);

  Sequence turn;
  // The fades take no time, so the pictures switch: the first is seen for 1 s, the second for 1.3
  // s, then it starts over.
  turn.Append(Tween::Fade(pictures[0], 0, 0s).From(1).Delay(1s));
  turn.Join(Tween::Fade(pictures[1], 1, 0s).From(0).Delay(1s));
  turn.Wait(1.3s);
  _showing = turn.Loops(kEndless).Unscaled();
}

void TutorialCaption::AskForTap() {
  if (!node().active()) return;
  tapHint->node().SetActive(true);
  // The box grows by 50 at its height, and the words go up by half of that to free the lower part.
  // Each call adds the 50 again, so one call belongs to one Write.
  words->node().SetAnchoredPosition({0, kTapHint / 2});
  const float room = tapHint->Layout().size().x;
  node().SetSize({std::max(node().Width(), room + kRim.x), node().Height() + kTapHint});
}

void TutorialCaption::Leave() {
  _writing.Kill();
  _showing.Kill();
  _hidden.reset();
  screenshot->SetActive(false);
  tapHint->node().SetActive(false);
  node().SetActive(false);
}

TutorialCaption& AddTutorialCaption(Node& parent) {
  Node& node = AddBody(parent, "Caption", Place::Center({}, {}), 44, [](const Mood& mood) {
    Panel::Layers layers = Bodies::Speech(mood);
    layers.insert(layers.begin(), Bodies::Shadow(mood, 14, 34, 0.85f));
    return layers;
  });
  auto& caption = node.Add<TutorialCaption>();
  auto& group = node.Add<CanvasGroup>();
  group.blocksTouches = group.interactable = false;
  caption.screenshot =
      AddBody(node, "Screenshot", Place::Center({}, {kPicture, kPicture}), 28,
              [](const Mood& mood) { return Panel::Layers{{.fill = Mix(mood.abyss, mood.body, 0.8f)}}; });
  for (auto& picture : caption.pictures) {
    picture = caption.screenshot->AddChild("Picture", Stretch::All(8)).Add<Image>();
  }
  constexpr Lettering kLetters{.size = 48, .tone = Tone::Deep};
  caption.words = Label(node, Place::Center({}, {kWidest, 300}), "", kLetters);
  caption.words->style.wrap = true;
  caption.tapHint = Label(node, Place::Bottom({0, 22}, {kWidest, kTapHint}),
                          Localized("TAP_ANYWHERE_TO_CONTINUE"), kLetters.Sized(37));
  caption.tapHint->color.a = 0.6f;
  // Comes last, since Leave uses the screenshot and the hint made above.
  caption.Leave();
  return caption;
}

}  // namespace gems
