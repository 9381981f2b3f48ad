/*
 * Builds a tower window and moves it between dark, lit and open. BuildTowerWindow stacks the
 * layers, hands those that fade to the animator and tells the cell which nodes belong to which
 * state and result. PlayAnimation then fades the light or opens the window, GoOut dims what was
 * found, and ResetAnimator stops the tweens and darkens the window again. BuildCaughtBomb also
 * serves alone, as the icon of FeruntMenu's second chance.
 */
#include "games/board/ferunt/TowerWindow.h"

#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kCold = 0.45f;  // gems and bombs that are not the player's

}  // namespace

Task<> TowerWindowAnimator::PlayAnimation(const Cell& cell, Cell::State state) {
  if (state == Cell::State::Revealed) co_return co_await Open(cell);
  // Hidden lights the window, the remaining states darken it. The fade is not awaited, so the task
  // ends at once.
  Tween::Fade(lit, state == Cell::State::Hidden ? 1 : 0, 0.2s);
}

Task<> TowerWindowAnimator::Open(const Cell& cell) {
  const bool isPlayers = cell.IsRevealedByUser();
  open->SetActive(true);
  // Both alphas are set in either case, as GoOut may have left them dimmed.
  found->alpha = isPlayers ? 1 : 0;
  content->alpha = isPlayers ? 1 : kCold;
  Tween::Fade(openGroup, 1, 0.1s).From(0);
  Tween::Fade(lit, 0, 0.1s);
  if (isPlayers) {
    // A ShieldedBomb is not a Bomb here, so it gives the feedback of a gem. Windows that the
    // player did not open give none.
    const bool isBomb = cell.CellResult() == ICell::Result::Bomb;
    FeedbackManager::Provider().Feed(isBomb ? Feedback::BombExplosion : Feedback::GemReveal);
  }
  // Only the growth is awaited; the fades of 0.1 s are shorter and over by then.
  co_await Tween::Scale(content->node(), 1, 0.25s, Ease::OutBack).From(0.5f).Await(DestroyToken());
}

// The player's windows end up like the others: no glow, and content at kCold.
void TowerWindowAnimator::GoOut() {
  Tween::Fade(found, 0, 0.3s);
  Tween::Fade(content, kCold, 0.3s);
}

void TowerWindowAnimator::ResetAnimator() {
  // Killed before lit is set, or a running fade would overwrite its alpha. The scale tween runs on
  // the content's node and not on its group, so it needs its own call.
  for (const auto& group : {lit, openGroup, found, content}) KillTweens(group);
  KillTweens(content->node());
  lit->alpha = 0;
}

// --- How it looks

namespace {

constexpr float kRadius = 30, kLip = 8;
constexpr Color kDanger = Color::Hex(0xFF3A44);

Panel::Layers Closed(const Mood& mood) {
  return {{.fill = {Mix(mood.abyss, mood.body, 0.6f), Mix(mood.body, mood.raised, 0.5f)}},
          Bodies::Rim(mood.light, 0.12f, 0.55f)};
}

Panel::Layers Lit(const Mood& mood) {
  // The face ends 8 units above the lower edge, while the layer behind it begins 8 below the upper
  // one and reaches the bottom, so a strip of it shows as a lip.
  const Stretch face{.bottom = kLip};
  return {Bodies::Shine(mood.light.WithAlpha(0.5f), 0, 44, 6),
          {.fill = Mix(mood.abyss, mood.light, 0.35f), .inset = {.top = kLip}},
          {.fill = {Mix(mood.raised, mood.light, 0.25f), Mix(mood.raised, mood.light, 0.72f)}, .inset = face},
          {.kind = Panel::Rim,
           .fill = {Color::White().WithAlpha(0.45f), Color::White().WithAlpha(0.95f)},
           .inset = face,
           .width = 4}};
}

// Light from inside falls on the frame.
Panel::Layers Golden(const Mood&) {
  return {Bodies::Shine(Warm::Ember.WithAlpha(0.8f), 0, 46, 4),
          {.fill = {Color::Hex(0xFFB95A), Color::Hex(0xE8701C)}},
          {.fill = {Color::Hex(0x7A2B08), Color::Hex(0xC4510F)}, .inset = Stretch::All(9)},
          Bodies::Rim(Warm::Core, 0.8f, 0.3f)};
}

Panel::Layers Dangerous(const Mood& mood) {
  return {Bodies::Shine(kDanger.WithAlpha(0.5f), 0, 40, 4),
          {.fill = {Mix(mood.abyss, kDanger, 0.1f), Mix(mood.abyss, kDanger, 0.4f)}},
          Bodies::Rim(kDanger, 0.9f, 0.5f)};
}

Node& AddLayer(Node& parent, std::string name) { return parent.AddChild(std::move(name), Stretch{}); }

void AddBomb(Node& parent, std::string_view face) {
  for (const std::string_view part : {std::string_view("art/boards/mine-body"), face})
    Picture(parent, Place::Center({}, {100, 100}), part);
}

}  // namespace

void BuildCaughtBomb(Node& node) {
  node.SetPlace(Stretch{});
  AddBomb(node, "art/boards/mine-sulk");
  Picture(node, Place::Center({0, 4}, {122, 134}), "art/boards/dome");
}

void BuildTowerWindow(Node& node) {
  auto& cell = node.Add<Cell>();
  auto& animator = node.Add<TowerWindowAnimator>();
  cell.cellAnimator = animator;
  cell.button = node.Add<Button>();
  node.Add<UnseenLook>();

  Node& body = AddLayer(node, "Body");
  cell.body = body;
  Node& closed = AddLayer(body, "Closed");
  Dress(closed, kRadius, Closed);
  Node& lit = AddLayer(body, "Lit");
  animator.lit = lit.Add<CanvasGroup>();
  Dress(lit, kRadius, Lit);
  // The face ends kLip above the bottom, so its middle lies half of that, 4 units, above the
  // window's.
  AddBody(lit, "Mark", Place::Center({0, kLip / 2}, {30, 30}), 12,
          [](const Mood&) { return Panel::Layers{{.fill = Color::White().WithAlpha(0.55f)}}; });

  Node& open = AddLayer(body, "Open");
  animator.open = open;
  animator.openGroup = open.Add<CanvasGroup>();
  Dress(open, kRadius, Bodies::Well);
  Node& found = AddLayer(open, "Found");
  animator.found = found.Add<CanvasGroup>();
  Node& golden = AddLayer(found, "Golden");
  Dress(golden, kRadius, Golden);
  Glow(golden, Place::Center({}, {168, 120}), Warm::Deep);
  Node& dangerous = AddLayer(found, "Dangerous");
  Dress(dangerous, kRadius, Dangerous);
  Node& content = AddLayer(open, "Content");
  animator.content = content.Add<CanvasGroup>();
  Node& gem = AddLayer(content, "Gem");
  cell.gemIcon = Picture(gem, Place::Center({}, {92, 92}), "art/gem-m").node();
  Node& bomb = AddLayer(content, "Bomb");
  AddBomb(bomb, "art/boards/mine-grin");
  Node& caught = content.Build("Caught", BuildCaughtBomb);

  cell.resultState.Add(ICell::Result::Gem, {golden, gem});
  cell.resultState.Add(ICell::Result::Bomb, {dangerous, bomb});
  // Neither golden nor dangerous is listed, so a caught bomb appears on the plain well.
  cell.resultState.Add(ICell::Result::ShieldedBomb, {caught});
  // Hidden and Inactive show the same nodes; the alpha of lit alone tells them apart.
  cell.cellState.Add(Cell::State::Hidden, {closed, lit});
  cell.cellState.Add(Cell::State::Inactive, {closed, lit});
  cell.cellState.Add(Cell::State::Revealed, {open});
}

}  // namespace gems
