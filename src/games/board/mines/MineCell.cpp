/*
 * Builds the cells of a mine board and animates how they open. BuildMineCell lays a closed tile
 * and an open layer into one body and registers which nodes belong to which state and result.
 * PlayAnimation shrinks the tile and lets the open layer grow in its place; for a cell that the
 * player has opened it also sets off the light and the feedback. ResetAnimator stops the tweens
 * and puts the parts back, so that a cell can be closed and opened again.
 */
#include "games/board/mines/MineCell.h"

#include "platform/tween/Sequence.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kCold = 0.45f;  // gems and mines that are not the player's

}  // namespace

// --- The light

void RevealLight::MoveTo(const Node& cell) {
  // Fades run on the graphic and scales on its node, so both have to be stopped, or the last flash
  // would go on changing the new one.
  for (const auto& part : std::initializer_list<Ref<Graphic>>{rays, warm, cool}) {
    KillTweens(part);
    KillTweens(part->node());
    part->color.a = 0;
  }
  node().SetWorldPosition(cell.WorldCenter());
  // At a width of 142 the light has the size it was built with; a cell of 71 halves it.
  node().SetScale(cell.Width() / 142);
}

void RevealLight::ShowGem(const Node& cell) {
  // Has to come first, since it would also stop the tweens started below.
  MoveTo(cell);
  // MoveTo has cleared the alpha, and the fade sets in only after 0.25 s, when the rays have
  // finished growing.
  rays->color.a = 1;
  Tween::Scale(rays->node(), 1.2f, 0.25s, Ease::OutCubic).From(0);
  Tween::Fade(rays, 0, 0.2s).Delay(0.25s);
  Tween::Fade(warm, 0, 0.6s, Ease::InQuad).From(0.5f);
}

void RevealLight::ShowBomb(const Node& cell) {
  MoveTo(cell);
  Tween::Scale(cool->node(), 1.4f, 0.5s, Ease::OutCubic).From(0.4f);
  Tween::Fade(cool, 0, 0.7s, Ease::InQuad).From(0.5f);
}

RevealLight& AddRevealLight(Node& parent) {
  Node& node = parent.AddChild("RevealLight", Place::Center({}, {10, 10}));
  // The light lies over the cells and must let touches through to them.
  node.Add<CanvasGroup>().blocksTouches = false;
  auto& light = node.Add<RevealLight>();
  light.warm = Glow(node, Place::Center({}, {360, 360}), Warm::Deep);
  light.cool = Glow(node, Place::Center({}, {620, 620}), Color::Hex(0xFF3A44));
  // Unseen until a tween brings them up with its own starting value.
  for (const auto& glow : {light.warm, light.cool}) glow->color.a = 0;
  light.rays = Picture(node, Place::Center({}, {224, 224}), "art/boards/burst");
  light.rays->color = Color::Hex(0xFFE3A6, 0);
  return light;
}

// --- The tile

Task<> MineCellAnimator::PlayAnimation(const Cell& cell, Cell::State state) {
  if (state != Cell::State::Revealed) co_return;
  const bool isPlayers = cell.IsRevealedByUser();
  // Active but at a scale of 0, so that nothing of it shows before the tile has gone.
  open->SetActive(true);
  open->SetScale(0);
  content->SetScale(0.6f);
  openGroup->alpha = isPlayers ? 1 : kCold;  // what the player has found stands out
  // A blink may still be running and would work against the fade below.
  KillTweens(glow);
  if (isPlayers) Tween::Fade(glow, 1, 0.06s);  // answers the touch; what lies there shows later

  Sequence reveal;
  reveal.Append(Tween::MoveY(tile, -11, 0.05s));
  reveal.Wait(0.025s);
  reveal.Append(Tween::PunchScale(body, {0, -0.03f}, 0.1s, {.vibrato = 2}));
  reveal.Wait(0.15s);
  reveal.Append(Tween::Scale(tile, 0, 0.05s));
  reveal.Append(Tween::Scale(open, 1, 0.1s, {Ease::OutBack, 0.85f}));
  // Comes after 0.05 + 0.025 + 0.1 + 0.15 + 0.05 + 0.1 = 0.475 s, so that light and feedback do
  // not tell the result before the cell is open. The cell is held by reference and has to outlive
  // the sequence.
  if (isPlayers) reveal.Call({*this, [this, &cell] { Greet(cell); }});
  reveal.Append(Tween::Scale(content, isPlayers ? 1.3f : 1, 0.25s, Ease::OutBack));
  // Kept so that ResetAnimator can stop it halfway.
  _reveal = reveal;
  co_await reveal.Await(DestroyToken());
  // Settles back from 1.3. Nobody waits for this one, so it can still be running after the task
  // has ended; ResetAnimator stops it through the content.
  if (isPlayers) Tween::Scale(content, 1, 0.3s, Ease::InOutSine).Delay(0.2s);
}

void MineCellAnimator::Blink(Seconds delay) {
  KillTweens(glow);
  // Two loops are once up and once down, so the glow is back at 0 after 0.16 s and the delay.
  Tween::Fade(glow, 0.75f, 0.08s, Ease::OutSine).From(0).Delay(delay).Loops(2, Loop::BackAndForth);
}

void MineCellAnimator::Leap(Seconds delay) {
  for (const auto& [part, size] : {std::pair{gem, 1.45f}, {gemGlow, 1.3f}}) {
    // An even number of loops ends at the scale it began with: three swings in 6 * 0.18 = 1.08 s.
    Tween::Scale(part, size, 0.18s, Ease::OutSine).Delay(delay).Loops(6, Loop::BackAndForth);
  }
}

// Ends at the same alpha that a cell not opened by the player has from the start.
void MineCellAnimator::GoOut() { Tween::Fade(openGroup, kCold, 0.3s); }

void MineCellAnimator::Greet(const Cell& cell) {
  // A ShieldedBomb is no Bomb here, so it gets the light and the feedback of a gem.
  const bool isBomb = cell.CellResult() == ICell::Result::Bomb;
  isBomb ? light->ShowBomb(cell.node()) : light->ShowGem(cell.node());
  FeedbackManager::Provider().Feed(isBomb ? Feedback::BombExplosion : Feedback::GemReveal);
}

void MineCellAnimator::ResetAnimator() {
  // Killing leaves the parts wherever they were, so scale, offset and glow are set by hand
  // afterwards. The alpha of the open group is not restored here; PlayAnimation sets it at the
  // next opening.
  _reveal.Kill();
  KillTweens(content);
  KillTweens(openGroup);
  KillTweens(glow);
  glow->color.a = 0;
  for (const auto& part : {gem, gemGlow}) KillTweens(part);
  for (const auto& part : {body, tile, open, content, gem, gemGlow}) part->SetScale(1);
  tile->SetAnchoredY(0);
}

// --- How a cell looks

namespace {

// The dome comes down on it, and it sulks.
class CaughtMine : public Component {
 public:
  Ref<Node> mine, dome;

  void OnEnable() override {
    Tween::MoveY(dome, 0, 0.22s, Ease::InQuad).From(60);
    // Completed and not killed, so that a shake cut short does not leave the mine beside its
    // place. The new shake waits 0.22 s, until the dome has landed.
    CompleteTweens(mine);
    Tween::ShakePosition(mine, 0.3s, {.strength = 3}).Delay(0.22s);
  }
};

// Cells are of any size: what is in them takes a share of it, from the lower left corner.
template <typename Shown>
Shown& Sized(Shown& shown, Vec2 from, Vec2 to) {
  // From {0.24, 0.27} to {0.76, 0.79} takes 0.52 of the parent each way, whatever its size.
  shown.node().SetPlace(Stretch{});
  shown.node().SetAnchors(from, to);
  return shown;
}
template <typename Shown>
Shown& Sized(Shown& shown, float share) {
  // A share of 0.7 leaves 0.15 on each side, so the anchors run from 0.15 to 0.85.
  const float margin = (1 - share) / 2;
  return Sized(shown, {margin, margin}, {1 - margin, 1 - margin});
}

constexpr float kRadius = 30, kLip = 7;

// The face ends kLip above the lower edge, and the darker layer behind it shows there as the
// thickness of the tile.
Panel::Layers Tile(const Mood& mood) {
  return {Bodies::Shadow(mood, 12, 26, 0.7f, 4),
          {.fill = Mix(mood.abyss, mood.raised, 0.4f), .inset = {.top = kLip}},
          {.fill = {{Mix(mood.body, mood.raised, 0.45f), 0},
                    {mood.raised, 0.62f},
                    {Mix(mood.raised, mood.light, 0.2f), 1}},
           .inset = {.bottom = kLip}},
          {.kind = Panel::Rim,
           .fill = {mood.light.WithAlpha(0.12f), mood.light.WithAlpha(0.75f)},
           .inset = {.bottom = kLip}}};
}

Panel::Layers Glowing(const Mood& mood) {
  const Color light = Mix(mood.raised, mood.light, 0.45f);
  // The same inset as on the tile, so that the glow covers its face and leaves the lip dark.
  return {Bodies::Shine(mood.light.WithAlpha(0.4f), 8, 44, 12),
          {.fill = {light.WithAlpha(0.4f), light}, .inset = {.bottom = kLip}},
          {.kind = Panel::Rim, .fill = {mood.light.WithAlpha(0.5f), mood.light}, .inset = {.bottom = kLip}}};
}

Panel::Layers Found(const Mood& mood) {
  Panel::Layers layers = Bodies::Well(mood);
  // Puts a warm rim in place of the last layer, so the well must have at least one.
  layers.back() = Bodies::Rim(Warm::Main, 0.3f, 0.85f);
  return layers;
}

Node& AddLayer(Node& parent, std::string name) { return parent.AddChild(std::move(name), Stretch{}); }

Node& AddMine(Node& parent, float share, std::string_view face) {
  Node& mine = AddLayer(parent, "Mine");
  // Body and face get the same share, so that they fit each other at any size.
  Sized(Picture(mine, {}, "art/boards/mine-body"), share);
  Sized(Picture(mine, {}, face), share);
  return mine;
}

}  // namespace

void BuildCaughtMine(Node& node) {
  node.SetPlace(Stretch{});
  Sized(Glow(node, {}, Color::Hex(0xFF5D6C, 0.6f)), 0.85f);
  auto& caught = node.Add<CaughtMine>();
  caught.mine = AddMine(node, 0.7f, "art/boards/mine-sulk");
  // The upper edge at 1.04 lets the dome stand out a little above the cell.
  caught.dome = Sized(Picture(node, {}, "art/boards/dome"), {0.04f, 0.04f}, {0.96f, 1.04f}).node();
}

void BuildMineCell(Node& node, Ref<RevealLight> light) {
  auto& cell = node.Add<Cell>();
  auto& animator = node.Add<MineCellAnimator>();
  cell.cellAnimator = animator;
  animator.light = light;
  cell.button = node.Add<Button>();
  node.Add<UnseenLook>();
  cell.resetSounds = {Audio::Get().Clip("Flick"), Audio::Get().Clip("TickSoft")};

  Node& body = AddLayer(node, "Body");
  cell.body = animator.body = body;
  Dress(AddLayer(body, "Ground"), kRadius, Bodies::Well);

  // Closed, with what the board will hold or with nothing but a mark.
  Node& tile = AddLayer(body, "Tile");
  animator.tile = tile;
  Dress(tile, kRadius, Tile);
  animator.glow = Dress(AddLayer(tile, "Glow"), kRadius, Glowing);
  animator.glow->color.a = 0;
  Node& mark = AddLayer(tile, "Mark");
  Panel& dot = Dress(AddLayer(mark, "Dot"), 10,
                     [](const Mood& mood) { return Panel::Layers{{.fill = mood.light.WithAlpha(0.13f)}}; });
  Sized(dot, {0.41f, 0.43f}, {0.59f, 0.61f});
  Node& preview = AddLayer(tile, "Preview");
  Image& gemPreview = Sized(Picture(preview, {}, "art/gem-m"), {0.24f, 0.27f}, {0.76f, 0.79f});
  Node& minePreview = AddMine(preview, 0.6f, "art/boards/mine-grin");

  // Open.
  Node& open = AddLayer(body, "Open");
  animator.open = open;
  animator.openGroup = open.Add<CanvasGroup>();
  Node& gemRim = AddLayer(open, "Found");
  Dress(gemRim, kRadius, Found);
  Node& content = AddLayer(open, "Content");
  animator.content = content;
  Node& gem = AddLayer(content, "Gem");
  animator.gem = gem;
  animator.gemGlow = Sized(Glow(gem, {}, Warm::Deep.WithAlpha(0.85f)), 0.9f).node();
  cell.gemIcon = Sized(Picture(gem, {}, "art/gem-m"), 0.7f).node();
  Node& bomb = AddLayer(content, "Bomb");
  Sized(Glow(bomb, {}, Color::Hex(0xFF3A44, 0.75f)), 0.95f);
  AddMine(bomb, 0.76f, "art/boards/mine-grin");
  Node& caught = content.Build("Caught", BuildCaughtMine);

  // Results and states work together: both the gem and its preview belong to the Gem result, but
  // one lies under the open layer and the other under the preview, so the state decides which is
  // seen.
  cell.resultState.Add(ICell::Result::Gem, {gemPreview.node(), gemRim, gem});
  cell.resultState.Add(ICell::Result::Bomb, {minePreview, bomb});
  cell.resultState.Add(ICell::Result::ShieldedBomb, {caught});
  cell.cellState.Add(Cell::State::Preview, {tile, preview});
  cell.cellState.Add(Cell::State::Hidden, {tile, mark});
  cell.cellState.Add(Cell::State::Revealed, {open});
}

}  // namespace gems
