/*
 * Builds a cup with the ball under it and plays what happens to it in a round. PlayAnimation picks
 * the movement from the cell's state and from who revealed it, and the figure goes up and down
 * over a ball that stays on the table. These movements first kill the figure's tweens, as an
 * earlier one may still be running. A cup that has left ignores further states until
 * ResetAnimator.
 */
#include "games/tables/thimbles/Cup.h"

#include "platform/sound/HeardAt.h"
#include "platform/tasks/Waits.h"
#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// How far the cup is lifted: 166 over a ball that the player found, 130 over the rest.
constexpr float kHeldHigh = 166, kHeld = 130;
constexpr float kLean = 7;
constexpr Color kMissed = Color::Hex(0x6E8C86);  // the light of a ball that nobody has found

Sprite Picture(Cup::Face face) {
  // In the order of Cup::Face, whose value is the index.
  constexpr std::string_view kFaces[] = {"cup-idle", "cup-innocent", "cup-happy", "cup-laugh", "cup-shut"};
  return Sprite::Load("art/boards/" + std::string(kFaces[static_cast<size_t>(face)]));
}

}  // namespace

// The cast is unchecked, so the cell must have a Cup as its animator, as BuildCup gives it.
Cup& CupOf(const Cell& cell) { return static_cast<Cup&>(*cell.cellAnimator); }

// --- Moods

void Cup::Show(Face newFace) {
  _face = newFace;
  face->sprite = Picture(newFace);
}

void Cup::GlanceAround() {
  if (_face != Face::Idle) return;
  Show(Face::Innocent);
  Tween::After(0.9s, {*this, [this] {
                        // Another mood may have come in the meantime, and that one must stay.
                        if (_face == Face::Innocent) Show(Face::Idle);
                      }});
}

void Cup::SetPickable(bool isPickable) { Tween::Fade(ring, isPickable ? 1 : 0, 0.15s); }

// --- Up and down

void Cup::Raise() { figure->SetAnchoredY(kHeld); }

Task<> Cup::PlayAnimation(const Cell& cell, Cell::State state) {
  if (_hasLeft) co_return;
  if (state == Cell::State::Hidden) co_return co_await Close();
  const bool hasBall = cell.CellResult() == ICell::Result::Gem;
  // Cups that the player didn't pick go up quietly, without a sound or a new face.
  if (!cell.IsRevealedByUser()) co_return co_await ShowRest(hasBall);
  hasBall ? co_await ShowBall() : co_await ShowNothing();
}

// The sound, the shut face and the squeeze wait until the rim is down. The squeeze itself is not
// awaited.
Task<> Cup::Close() {
  KillTweens(figure);
  Tween::Rotate(figure, 0, 0.2s);
  co_await Tween::MoveY(figure, 0, 0.2s, Ease::InQuad).Await(DestroyToken());
  FeedbackManager::Provider().Feed(Audio::Get().Clip("CupClose"), {.volume = HeardAt(0.4f)});
  Show(Face::Shut);
  Tween::PunchScale(figure, {0.06f, -0.09f}, 0.25s, {.vibrato = 3});
}

// Ends after 0.3 + 0.15 = 0.45 s, just before the sparks, which start 0.15 s late and grow for
// 0.35 s.
Task<> Cup::ShowBall() {
  KillTweens(figure);
  Show(Face::Happy);
  FeedbackManager::Provider().Feed(Feedback::GemReveal);
  Tween::Fade(ballLight, 1, 0.12s);
  Tween::Rotate(figure, kLean, 0.3s, Ease::OutBack);
  for (const auto& spark : sparks) Tween::Scale(spark, 1, 0.35s, Ease::OutBack).From(0).Delay(0.15s);
  co_await Tween::MoveY(figure, kHeldHigh, 0.3s, Ease::OutBack).Await(DestroyToken());
  co_await Delay(0.15s, DestroyToken());
}

// It finds that very funny.
Task<> Cup::ShowNothing() {
  KillTweens(figure);
  Show(Face::Laugh);
  FeedbackManager::Provider().Feed(Audio::Get().Clip("Giggle"));
  Sequence laugh;
  laugh.Append(Tween::MoveY(figure, kHeld, 0.3s, Ease::OutBack)).Join(Tween::Rotate(figure, kLean, 0.3s));
  laugh.Append(Tween::PunchRotation(figure, 4, 0.35s, {.vibrato = 5}));
  co_await laugh.Await(DestroyToken());
  // Goes on for 12 * 0.11 = 1.3 s after the task has ended, between 7 and 4 degrees, unless the
  // next movement kills it.
  Tween::Rotate(figure, kLean - 3, 0.11s, Ease::InOutSine).Loops(12, Loop::BackAndForth);
}

Task<> Cup::ShowRest(bool hasBall) {
  KillTweens(figure);
  // The dull tint tells a ball that was missed from one that was found.
  if (hasBall) Tween::Tint(ball, kMissed, 0.3s);
  co_await Tween::MoveY(figure, kHeld, 0.3s, Ease::OutCubic).Await(DestroyToken());
}

Task<> Cup::Leave() {
  // Set before anything moves, so that a state that comes during the 0.5 s is ignored already.
  _hasLeft = true;
  SetPickable(false);
  KillTweens(figure);
  Show(Face::Innocent);
  FeedbackManager::Provider().Feed(Feedback::BonusVanish);
  Tween::MoveY(figure, 120, 0.5s, Ease::OutCubic);
  // Scales the whole node, so that shadow, ring and ball go with the cup.
  co_await Tween::Scale(node(), 0, 0.5s, Ease::InBack).Await(DestroyToken());
}

// Just the figure leans, so the shadow stays flat on the table. A nearness of 0.1 makes the cup a
// tenth larger, and one below 0 makes it smaller.
void Cup::Pass(Vec2 at, float nearness, float lean) {
  node().SetLocalPosition(at);
  node().SetScale(1 + nearness);
  figure->SetRotation(lean);
}

// The tweens go first, or they would write over the values below. Those are also the start of a
// round, which BuildCup doesn't set: no light, no sparks, the cup down.
void Cup::ResetAnimator() {
  KillTweens(figure);
  KillTweens(ballLight);
  KillTweens(ball);
  KillTweens(ring);
  KillTweens(node());
  _hasLeft = false;
  node().SetScale(1);
  figure->SetScale(1);
  figure->SetRotation(0);
  figure->SetAnchoredY(0);
  ballLight->alpha = ring->alpha = 0;
  ball->color = Color::White();
  for (const auto& spark : sparks) spark->SetScale(0);
  Show(Face::Idle);
}

// --- How it looks

Node& AddCupPicture(Node& parent, const Place& place, Cup::Face face) {
  Node& cup = parent.AddChild("Cup", place);
  gems::Picture(cup, {}, "art/boards/cup").node().SetPlace(Stretch{});
  // BuildCup and the button for removing a cup find this child by its name.
  Node& features = cup.AddChild("Face", Stretch{});
  features.Add<Image>(Picture(face)).touchable = false;
  return cup;
}

void BuildCup(Node& node) {
  node.SetSize(kCupSize);
  auto& cell = node.Add<Cell>();
  auto& cup = node.Add<Cup>();
  cell.cellAnimator = cup;
  cell.button = node.Add<Button>();
  node.Add<TouchArea>();
  node.Add<UnseenLook>();
  // Measured from the middle of the lower edge, where the cup stands.
  const auto onTable = [](float height, Vec2 size) { return Place{{0.5f, 0}, {0, height}, size}; };

  AddBody(node, "Shadow", onTable(12, {328, 106}), 0, [](const Mood& mood) {
    return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.8f)}};
  });
  Node& ring = node.AddChild("Ring", onTable(26, {300, 106}));
  cup.ring = ring.Add<CanvasGroup>();
  Glow(ring, Place::Center({}, {432, 180}), MoodOf(node).light.WithAlpha(0.5f));
  gems::Picture(ring, Place::Center({}, {300, 106}), "art/boards/cup-ring");

  Node& light = node.AddChild("BallLight", onTable(70, {600, 520}));
  cup.ballLight = light.Add<CanvasGroup>();
  Glow(light, Place::Center({}, {600, 520}), Warm::Ember);
  Glow(light, Place::Center({0, -10}, {300, 280}), Warm::Deep);
  // Added before the body and so behind it: the cup hides the ball until it is lifted.
  cup.ball = gems::Picture(node, onTable(74, {132, 132}), "art/ball");
  cell.gemIcon = cup.ball->node();
  cell.resultState.Add(ICell::Result::Gem, {cell.gemIcon});

  cell.body = node.AddChild("Body", Stretch{});
  // Placed at the bottom, so that a y of 0 means standing on the table.
  Node& figure = AddCupPicture(*cell.body, Place::Bottom({}, kCupSize), Cup::Face::Idle);
  cup.figure = figure;
  cup.face = figure.Child("Face")->Get<Image>();
  constexpr struct {
    Vec2 at;
    float size;
  } kSparks[] = {{{-168, 342}, 40}, {{172, 375}, 54}, {{168, 155}, 34}, {{-164, 157}, 30}};
  for (const auto& [at, size] : kSparks) {
    Image& spark = gems::Picture(node, onTable(at.y, {size, size}), "art/spark");
    // onTable has no offset to the side, so x is set afterwards.
    spark.node().SetAnchoredX(at.x);
    spark.color = Warm::Core;
    cup.sparks.emplace_back(spark.node());
  }
}

}  // namespace gems
