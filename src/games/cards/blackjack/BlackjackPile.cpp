/*
 * Shows the cards of one hand on an arc and animates how they arrive, turn, leave and change their
 * mood. Receive flies a card to the landing place, enters it in _entries, lets Arrange move all
 * cards to their slots and then turns it if asked. _arriving counts the cards in the air, so that
 * NextPlace and Arrange reckon with the same arc. The pile's scale is the product of _scale and
 * the look of _mood, and Clear puts all of this back for the next round.
 */
#include "games/cards/blackjack/BlackjackPile.h"

#include <algorithm>

#include "foundation/layout/RectTransformUtils.h"
#include "foundation/util/NumberUtils.h"
#include "games/cards/blackjack/BlackjackHand.h"
#include "platform/base/Random.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Seconds kArrange = 0.25s, kChangeMood = 0.3s;

// How a mood changes the pile: the factor on its scale, the opacity of the shade on its cards, its
// tilt in degrees, and whether it overshoots on the way there.
struct MoodLook {
  float scale = 1, shade = 0, tilt = 0;
  bool pops = false;
};

MoodLook LookOf(BlackjackMood mood) {
  switch (mood) {
    case BlackjackMood::Neutral: return {};
    case BlackjackMood::Focused: return {.scale = 1.08f};
    case BlackjackMood::Waiting: return {.scale = 0.92f, .shade = 0.45f};
    case BlackjackMood::Bust: return {.scale = 0.85f, .shade = 0.65f, .tilt = -6, .pops = true};
    case BlackjackMood::Won: return {.scale = 1.12f, .pops = true};
    case BlackjackMood::Lost: return {.scale = 0.9f, .shade = 0.55f};
  }
  return {};
}

// A card that lies on its face is seen from behind, and leans to the other side.
Vec3 RotationOf(const ArcSlot& slot, bool isFaceUp) {
  return isFaceUp ? Vec3{0, 0, slot.RotationZ} : Vec3{0, 180, -slot.RotationZ};
}

// Off the deck, through the air, and onto its place.
Task<> Fly(Ref<PlayingCard> card, Ref<Node> place, CancellationToken token) {
  constexpr float kLift = 25, kTilt = 5, kGrowth = 1.02f;
  Node& flying = card->node();
  // Under the same parent as its goal, the card can take over the goal's values as they are, and
  // as last sibling it passes above the others.
  flying.MoveTo(*place->parent());
  flying.SetAsLastSibling();
  const Vec2 scale = flying.scale();
  const Vec3 rotation = flying.rotation();
  flying.SetRotation({rotation.x, rotation.y, rotation.z + Random::Default().Between(-kTilt, kTilt)});

  Sequence lift;
  lift.Join(Tween::MoveY(flying, kLift, 0.1s).Relative());
  lift.Join(Tween::Scale(flying, scale, 0.1s).From(scale * 0.95f));
  co_await lift.Await(token);

  FeedbackManager::Provider().Feed(Feedback::Shuffle);
  co_await RectTransformUtils::PasteValuesFrom(card->node(), *place, 0.3s, Ease::InOutCubic).Await(token);
  // Two loops back and forth: it swells by 2% and ends at the scale it landed with.
  co_await Tween::Scale(card->node(), card->node().scale() * kGrowth, 0.05s)
      .Loops(2, Loop::BackAndForth)
      .Await(token);
}

}  // namespace

// --- Cards

Task<> BlackjackPile::Receive(Ref<PlayingCard> card, bool isFaceUp, CancellationToken token) {
  co_await Fly(card, NextPlace(), token);
  // Lowered together with Add, so that the sum of lying and arriving cards stays the same and the
  // arc does not jump.
  --_arriving;
  Add({card});
  co_await Arrange(token);
  if (isFaceUp) co_await TurnUp(card, token);
}

// Where it will lie as soon as the others have made room.
Node& BlackjackPile::NextPlace() {
  // With two cards lying and one in the air the index is 3, and the card gets the last slot of an
  // arc for four. Raising _arriving here keeps that slot free until Receive lowers it.
  const int index = static_cast<int>(_entries.size()) + _arriving++;
  const ArcSlot slot = ArcLayout::Calculate(index + 1, layout).slots.back();
  landingPlace->SetPlace(Place::Center(slot.Position, layout.itemSize));
  // Cards land face down; Receive turns them afterwards.
  landingPlace->SetRotation(RotationOf(slot, false));
  landingPlace->SetScale(slot.Scale);
  return *landingPlace;
}

void BlackjackPile::Add(const Entry& entry) {
  Node& card = entry.card->node();
  card.MoveTo(*cardParent);
  card.SetAsLastSibling();
  // Dim fades the cards that are in the pile when the mood changes, so a later one takes on the
  // shade here.
  entry.card->shade->color.a = LookOf(_mood).shade;
  _entries.push_back(entry);
  ShowScore();
}

// Hands back the entry with its side, so that PassTo can move a card without turning it. A card
// that is not here comes back as a face-down entry, and the pile stays as it was.
BlackjackPile::Entry BlackjackPile::Take(Ref<PlayingCard> card) {
  const auto found = std::ranges::find(_entries, card, &Entry::card);
  if (found == _entries.end()) return {card};
  // Copied, because erase invalidates the iterator.
  const Entry entry = *found;
  _entries.erase(found);
  ShowScore();
  return entry;
}

Task<> BlackjackPile::Release(Ref<PlayingCard> card, CancellationToken token) {
  Take(card);
  co_await Arrange(token);
}

// Does nothing when no card has that id. Both piles arrange themselves at the same time, one
// closing the gap and the other making room.
Task<> BlackjackPile::PassTo(Ref<BlackjackPile> other, int id, CancellationToken token) {
  const auto found = std::ranges::find(_entries, id, [](const Entry& entry) { return entry.card->Id(); });
  if (found == _entries.end()) co_return;
  other->Add(Take(found->card));
  co_await WhenAll(Arrange(token), other->Arrange(token));
}

Task<> BlackjackPile::TurnAllUp(CancellationToken token) {
  // Runs over a copy, since _entries may change while a turn is awaited. TurnUp passes over a card
  // that has left by then.
  for (const Entry& entry : std::vector(_entries)) {
    if (!entry.isFaceUp) co_await TurnUp(entry.card, token);
  }
}

Task<> BlackjackPile::TurnUp(Ref<PlayingCard> card, CancellationToken token) {
  const auto entry = std::ranges::find(_entries, card, &Entry::card);
  if (entry == _entries.end()) co_return;
  // Set before the animation, so that an Arrange during the turn aims for the open side.
  entry->isFaceUp = true;

  Node& turning = card->node();
  const Vec2 scale = turning.scale();
  Sequence turn;
  // The tilt changes its sign with the side: a card lying at {0, 180, -4} ends at {0, 0, 4}, which
  // is what RotationOf gives for it face up.
  turn.Join(Tween::Rotate(turning, {0, 0, -turning.rotation().z}, kTurn, Ease::InOutSine));
  turn.Join(Tween::Scale(turning, scale * 1.08f, kTurn / 2, Ease::OutSine));
  turn.Append(Tween::Scale(turning, scale, kTurn / 2, Ease::InSine));
  FeedbackManager::Provider().Feed(Feedback::BallKick);
  co_await turn.Await(token);
  ShowScore();
}

// One that is just being turned goes on to its new side.
Task<> BlackjackPile::Arrange(CancellationToken token) {
  // Arriving cards count as well, so the arc has more slots than entries and the last ones stay
  // free for them.
  const ArcLayout arc = ArcLayout::Calculate(static_cast<int>(_entries.size()) + _arriving, layout);
  Sequence moves;
  for (size_t i = 0; i < _entries.size(); ++i) {
    const ArcSlot& slot = arc.slots[i];
    Node& card = _entries[i].card->node();
    // Otherwise an older move or turn would pull the card against the new one.
    KillTweens(card);
    moves.Join(Tween::Move(card, slot.Position, kArrange, Ease::OutSine));
    moves.Join(Tween::Rotate(card, RotationOf(slot, _entries[i].isFaceUp), kArrange, Ease::OutSine));
    moves.Join(Tween::Scale(card, slot.Scale, kArrange, Ease::OutSine));
  }
  // Set before the call, so that listeners read the new size while the cards are still moving.
  _size = arc.occupiedSize;
  onSizeChanged();
  co_await moves.Await(token);
}

// --- What it tells

void BlackjackPile::ShowScore() {
  // Face-down cards are left out, so the score does not give away a hidden card. With none open
  // the note disappears.
  std::vector<int> seen;
  for (const Entry& entry : _entries) {
    if (entry.isFaceUp) seen.push_back(entry.card->Id());
  }
  scoreNote->SetActive(!seen.empty());
  const BlackjackScore score = BlackjackScore::Of(seen);
  const std::string best = std::to_string(score.best);
  // A soft hand shows both values: hard 7 and best 17 read "7/17".
  const std::string written = score.IsSoft() ? std::to_string(score.hard) + "/" + best : best;
  if (seen.empty() || written == scoreText->text()) return;
  scoreText->SetText(written);
  Tween::Scale(scoreNote, 1, 0.18s).From(1.2f);
}

void BlackjackPile::ShowStake(int64_t stake) {
  // The new stake is stored in any case, but the note punches only if it was already visible with
  // another amount.
  const bool isRaised = std::exchange(_stake, stake) != stake && stakeNote->active();
  stakeNote->SetActive(true);
  stakeText->text->SetText(NumberUtils::ToAbbreviatedValue(stake));
  if (!isRaised) return;
  // Brings a running punch to its end first, so that the next one starts from the resting scale.
  CompleteTweens(stakeNote);
  Tween::PunchScale(stakeNote, 0.2f, 0.25s, {.vibrato = 4});
}

// --- How it stands there

Tween BlackjackPile::ScaleTo(Seconds time, Ease ease) {
  // A seat scale of 0.8 with Waiting's 0.92 gives 0.736. Both fields must hold their new values
  // before this is called.
  return Tween::Scale(node(), _scale * LookOf(_mood).scale, time, std::move(ease));
}

void BlackjackPile::SetScale(float scale, Seconds time) {
  if (std::exchange(_scale, scale) != scale) ScaleTo(time, Ease::OutSine);
}

// The same mood again returns at once. Shade and tilt run beside the scale for the same time, so
// waiting for the scale covers them.
Task<> BlackjackPile::SetMood(BlackjackMood mood, CancellationToken token) {
  if (std::exchange(_mood, mood) == mood) co_return;
  const MoodLook look = LookOf(mood);
  const Ease ease = look.pops ? Ease(Ease::OutBack, 2.5f) : Ease::OutSine;
  Dim(look.shade);
  Tween::Rotate(node(), look.tilt, kChangeMood, ease);
  co_await ScaleTo(kChangeMood, ease).Await(token);
}

void BlackjackPile::Dim(float shade) {
  // The notes fade less than the cards: at Bust's shade of 0.65 they keep an alpha of 0.61.
  Tween::Fade(notes, 1 - 0.6f * shade, kChangeMood, Ease::OutSine);  // what it counts tells why it has lost
  for (const Entry& entry : _entries) Tween::Fade(entry.card->shade, shade, kChangeMood, Ease::OutSine);
}

// Fields are set directly instead of through SetMood and SetScale, which would animate the way
// back. Running tweens are killed first, or they would overwrite the values set here.
void BlackjackPile::Clear() {
  _entries.clear();
  _arriving = 0;
  _size = {};
  _scale = 1;
  _mood = BlackjackMood::Neutral;
  KillTweens(node());
  KillTweens(notes);
  node().SetScale(1);
  node().SetRotation(0);
  notes->alpha = 1;
  // ShowScore skips a text that already reads the same, so without this a new hand that starts
  // with the old score would appear without its pop.
  scoreText->SetText("");
  ShowScore();
  // _stake keeps its old amount, but with the note hidden the next ShowStake does not take the new
  // one for a raise.
  HideStake();
}

// --- How it looks

namespace {

Panel::Layers ScoreBody(const Mood& mood) {
  return {{.fill = mood.abyss, .inset = Stretch::All(-5)},
          {.fill = {mood.raised, Mix(mood.raised, mood.light, 0.25f)}},
          Bodies::Rim(mood.light, 0.4f, 0.95f)};
}

Panel::Layers OwnScoreBody(const Mood& mood) {
  return {Bodies::Shine(Warm::Deep.WithAlpha(0.9f), 0, 44, 0),
          {.fill = mood.abyss, .inset = Stretch::All(-5)},
          {.fill = {Color::Hex(0xFFA238), Color::Hex(0xFFD98C)}},
          Bodies::Rim(Color::Hex(0xFFF6DC), 0.4f, 0.95f)};
}

}  // namespace

// Cards and notes get separate parents, so that the notes can fade as a group while each card has
// its own shade.
void BuildBlackjackPile(Node& node, const ArcLayoutSettings& layout, bool isOwn) {
  constexpr float kScore = 206, kStake = -200;
  auto& pile = node.Add<BlackjackPile>();
  pile.layout = layout;
  pile.cardParent = node.AddChild("Cards", Place::Center({}, {}));
  // Shares its parent with the cards, so its values fit them unchanged when Fly copies them.
  pile.landingPlace = pile.cardParent->AddChild("Landing");

  Node& notes = node.AddChild("Notes", Place::Center({}, {}));
  pile.notes = notes.Add<CanvasGroup>();
  Node& score = AddBody(notes, "Score", Place::Center({0, kScore}, {136, 76}), Panel::kPill,
                        isOwn ? OwnScoreBody : ScoreBody);
  pile.scoreNote = score;
  pile.scoreText = Label(score, Place::Center({}, {120, 70}), "",
                         Type::Row.Sized(56).Toned(isOwn ? Tone::WarmInk : Tone::Ink));
  score.SetActive(false);

  Node& stake = AddBody(notes, "Stake", Place::Center({0, kStake}, {190, 60}), Panel::kPill, Bodies::Well);
  pile.stakeNote = stake;
  pile.stakeText = GemAmount(stake, Place::Center({}, {170, 56}), 0, Type::Row);
  // Hidden until ShowStake, whose first call then shows the amount without a punch.
  stake.SetActive(false);
}

}  // namespace gems
