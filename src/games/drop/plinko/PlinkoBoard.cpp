/*
 * Builds the board's nodes and the components that draw them and fit them to the screen.
 * AddPlinkoBoard puts together the pane, pegs, chips, slots and mouth, gives the machine and its
 * controllers their templates, which stay switched off, and returns the references that other
 * features build on. Recorded and falling chips share BuildChip and differ in how they move and
 * what they touch. While the game runs, the pane takes its shape from the machine and the mouth
 * its width from the spawner.
 */
#include "games/drop/plinko/PlinkoBoard.h"

#include <array>

#include "games/drop/plinko/BoardGeometry.h"
#include "games/drop/plinko/PlinkoKinds.h"
#include "games/drop/plinko/WoodenPeg.h"
#include "platform/app/Clock.h"
#include "platform/draw/Painter.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kAbove = 116, kBelow = 146;  // what the mouth and the slots need beyond the pegs
constexpr Vec2 kRoom{1040, BoardGeometry::kSize.y + kAbove + kBelow};

// Keeps the whole board in view on every screen.
class BoardFit : public Component {
 public:
  Ref<Node> board;

  void OnRectChanged() override {
    const Vec2 room = node().Size();
    // The tighter direction decides, and a large screen enlarges the board to 1.04 at most.
    const float scale = std::min({room.x / kRoom.x, room.y / kRoom.y, 1.04f});
    board->SetScale(scale);
    // The slots need 30 more below than the mouth needs above, so the board moves up by 15 times
    // the scale to have the whole in the middle.
    board->SetAnchoredPosition({0, (kBelow - kAbove) / 2 * scale});
  }
};

// The pane of glass behind the pegs, lit from below. It takes the shape of the board.
class BoardPane : public Graphic {
 public:
  Ref<PlinkoMachine> machine;

  BoardPane() { touchable = false; }

  void OnUpdate() override {
    // Without rows _topHalf stays 0, and Draw then leaves the pane out.
    if (machine->RowCount() == 0) return;
    const bool isSquare = machine->Shape() == BoardShape::Square;
    const float top = isSquare ? kBottomHalf : machine->CalculateSpacing().x + kMargin;
    // The first board gets its width at once; later changes of shape glide from the old width.
    if (_topHalf == 0) _topHalf = top;
    const auto step = static_cast<float>(Clock::Get().DeltaTime().count());
    // Covers a part of the remaining way that depends on the frame time: at 0.025 seconds a fifth.
    // The limit of 1 keeps a frame longer than 0.125 seconds from overshooting.
    _topHalf += (top - _topHalf) * std::min(1.0f, step * 8);
  }

  void Draw(Painter& painter, const Rect&) override {
    if (_topHalf == 0) return;
    // The right edge from the top down; the left one mirrors it.
    std::vector<Vec2> edge;
    const Vec2 upper{_topHalf, kTop}, lower{kBottomHalf, kBottom};
    // A step of one corner radius along the slanting side, so that the curves meet the straight
    // part without a kink.
    const Vec2 down = (lower - upper).Normalized() * kRadius, inwards{-kRadius, 0};
    AddCorner(edge, upper + inwards, upper, upper + down);
    constexpr int kSteps = 8;  // the light grows unevenly
    // Leaves out both ends, which the corners add themselves.
    for (int i = 1; i < kSteps; ++i) {
      edge.push_back(Lerp(upper + down, lower - down, static_cast<float>(i) / kSteps));
    }
    AddCorner(edge, lower - down, lower, lower + inwards);

    std::vector<MeshPoint> points;
    std::vector<uint16_t> indices;
    for (const Vec2 at : edge) {
      const Color glass = Color::White().WithAlpha(Light((kTop - at.y) / (kTop - kBottom)));
      points.push_back({.at = {-at.x, at.y}, .color = glass});
      points.push_back({.at = at, .color = glass});
      if (points.size() == 2) continue;
      // Two triangles join this pair of points to the pair before: with four points they are 0, 1,
      // 2 and 1, 2, 3.
      for (const size_t back : {4, 3, 2, 3, 2, 1})
        indices.push_back(static_cast<uint16_t>(points.size() - back));
    }
    painter.Mesh({}, points, indices);

    // Appends the mirrored points from the bottom up, which makes one closed outline. The size is
    // read once at the start, so the added points are not mirrored again.
    for (size_t i = edge.size(); i-- > 0;) edge.push_back({-edge[i].x, edge[i].y});
    painter.Line(edge, 3, Color::White().WithAlpha(0.3f), Color::White().WithAlpha(0.3f), true);
  }
  float Reach() const override { return kAnywhere; }

 private:
  static constexpr float kMargin = 44, kRadius = 46;
  static constexpr float kTop = BoardGeometry::kSize.y / 2 + 70, kBottom = -BoardGeometry::kSize.y / 2 - 24;
  static constexpr float kBottomHalf = BoardGeometry::kSize.x / 2 + 34;

  // A quadratic curve that starts at from, ends at to and is pulled towards the corner without
  // reaching it. Its middle is a quarter of from, half of the corner and a quarter of to.
  static void AddCorner(std::vector<Vec2>& edge, Vec2 from, Vec2 corner, Vec2 to) {
    for (int step = 0; step <= 8; ++step) {
      const float t = static_cast<float>(step) / 8;
      edge.push_back(Lerp(Lerp(from, corner, t), Lerp(corner, to, t), t));
    }
  }
  // Depth runs from 0 at the top to 1 at the bottom. The opacity rises slowly to 0.05 at the
  // middle and then steeply to 0.2; at 0.75 it is 0.125.
  static float Light(float depth) {
    return depth < 0.5f ? std::lerp(0.02f, 0.05f, depth * 2) : std::lerp(0.05f, 0.2f, depth * 2 - 1);
  }

  float _topHalf = 0;  // until there is a board
};

// As wide as what chips fall from.
class Mouth : public Component {
 public:
  Ref<Node> spawner;
  // Runs in the late update so that it follows a width set during the update of the same frame. A
  // spawner 170 wide gives a mouth of 194.
  void OnLateUpdate() override { node().SetSize({spawner->Width() + 24, 42}); }
};

// The chip, its glow and the light that it leaves behind. One graphic for all of it: there are up to 200
// chips.
class ChipLook : public Graphic {
 public:
  // Without a picture it is only the light that something else leaves behind.
  explicit ChipLook(Sprite sprite) : _sprite(std::move(sprite)) { touchable = false; }

  // A chip that is switched on again must not draw a trail from where it was last seen.
  void OnEnable() override { _way.clear(); }

  void OnLateUpdate() override {
    constexpr float kFarthest = 150;  // else it was taken to the top to fall again
    // Adds the chip's own position to that of this node, so movement of either one shows in the
    // trail.
    const Vec2 at = node().parent()->anchoredPosition() + node().anchoredPosition();
    if (!_way.empty() && Distance(_way.front(), at) > kFarthest) _way.clear();
    const double now = Clock::Get().ExactTime();
    // The second point is added without waiting, so the trail can begin on the next frame. After
    // that the spacing in time keeps its length alike at different frame rates: 9 points span
    // about 0.18 seconds.
    if (_way.size() < 2 || now - _lastPoint >= kBetweenPoints) {
      _lastPoint = now;
      _way.insert(_way.begin(), at);
      if (_way.size() > kPoints) _way.pop_back();
    }
    // Moves the newest point along with the chip between two additions, so the ribbon stays
    // attached. The list cannot be empty here, as an empty one has just received a point.
    _way.front() = at;
  }

  void Draw(Painter& painter, const Rect& rect) override {
    painter.additive = true;
    DrawTrail(painter, rect.center(), 0.42f * rect.size().x);
    painter.Glow(Rect::FromCenter(rect.center(), rect.size() * 2.6f), Warm::Deep.WithAlpha(0.7f));
    painter.additive = false;
    if (_sprite) painter.Image(_sprite, rect);
  }
  float Reach() const override { return kAnywhere; }

 private:
  static constexpr size_t kPoints = 9;
  static constexpr double kBetweenPoints = 0.022;  // seconds, however often the screen is drawn

  // A ribbon that gets thinner and darker, bright along its middle.
  void DrawTrail(Painter& painter, Vec2 head, float halfWidth) const {
    // Fixed sizes are enough because OnLateUpdate keeps at most kPoints entries: 27 points, and 96
    // indices for the 8 sections between them.
    std::array<MeshPoint, kPoints * 3> points;
    std::array<uint16_t, (kPoints - 1) * 12> indices;
    size_t pointCount = 0, indexCount = 0;
    Vec2 side;
    for (size_t i = 0; i < _way.size(); ++i) {
      // Falls from 1 at the chip to 0 at the ninth point. The fifth has 0.5, thus half the width
      // and, along the middle, a quarter of the opacity.
      const float left = 1 - static_cast<float>(i) / static_cast<float>(kPoints - 1);
      // The direction comes from the neighbours on both sides; at either end the point itself
      // stands in for the one it lacks.
      const Vec2 way = _way[i > 0 ? i - 1 : 0] - _way[std::min(i + 1, _way.size() - 1)];
      // Points that nearly coincide give no usable direction, so the side of the point before is
      // kept.
      if (way.Length() > 0.5f) side = Vec2{-way.y, way.x}.Normalized();
      for (const float across : {-1.0f, 0.0f, 1.0f}) {
        // Places the points relative to the newest one, which moves the trail into the coordinates
        // of this graphic.
        points[pointCount++] = {.at = head + _way[i] - _way[0] + side * (across * halfWidth * left),
                                .color = Warm::Deep.WithAlpha(across == 0 ? left * left : 0)};
      }
      if (i == 0) continue;
      // Four triangles join three new points to the three before, two on each side of the bright
      // middle. With six points the first is 0, 1, 3 and the last 2, 4, 5.
      for (const size_t back : {6, 5, 3, 5, 3, 2, 5, 4, 2, 4, 2, 1}) {
        indices[indexCount++] = static_cast<uint16_t>(pointCount - back);
      }
    }
    painter.Mesh({}, std::span(points).first(pointCount), std::span(indices).first(indexCount));
  }

  Sprite _sprite;
  std::vector<Vec2> _way;  // the newest first
  double _lastPoint = 0;   // game time
};

// Returns what is seen of it.
void AddEgg(Node& chip, Node& look) {
  // Given no picture, this draws the glow and trail, while the egg itself is a separate node that
  // the animator can move.
  look.Add<ChipLook>(Sprite());
  auto& animator = chip.Add<EggCollisionAnimator>();
  animator.shadow = Picture(look, {}, "art/egg").node();
  // Opposite insets cancel out, so the shadow is as large as the egg and merely shifted.
  animator.shadow->SetPlace(Stretch{4, -6, -4, 6});
  animator.shadow->Get<Image>()->color = Color::Black().WithAlpha(0.35f);
  animator.egg = Picture(look, {}, "art/egg").node();
  animator.egg->SetPlace(Stretch{});
}

Node& BuildChip(Node& node, PlinkoChip& chip, PlinkoLook dress) {
  node.tag = "PlinkoChip";
  chip.body = node.Add<CircleCollider>();
  chip.body->kind = PlinkoKind::Chip;
  chip.body->touches = PlinkoKind::kNoticedByChips;

  // The more the slots below pay, the larger its light.
  float reach = 1.2f;
  for (const EffectType type :
       {EffectType::SlotSmallWin, EffectType::SlotMediumWin, EffectType::SlotBigWin}) {
    Node& effect = node.AddChild("Light");
    // Anchors are shares of the chip's size, so the light grows with it. The three reaches 1.2,
    // 1.8 and 2.4 make lights 2.4, 3.6 and 4.8 times as wide as the chip.
    effect.SetAnchors({0.5f - reach, 0.5f - reach}, {0.5f + reach, 0.5f + reach});
    effect.SetSizeDelta({});
    Dress(effect, 0, [](const Mood&) {
      return Panel::Layers{{.kind = Panel::Glow, .fill = Warm::Deep.WithAlpha(0.5f), .additive = true}};
    }).touchable = false;
    effect.SetActive(false);
    chip.zoneEffects.push_back({type, {effect}});
    reach += 0.6f;
  }
  // Extends 2 units past the node on each side, so the picture is slightly larger than the node.
  Node& look = node.AddChild("Look", Stretch::All(-2));
  if (dress == PlinkoLook::Eggs) {
    AddEgg(node, look);
  } else {
    look.Add<ChipLook>(Sprite::Load("art/chip"));
  }
  return look;
}

void BuildPeg(Node& node) {
  auto& peg = node.Add<Peg>();
  BuildPegBody(peg);
  peg.look = node.Add<PegLook>();
  Dress(node, [&look = *peg.look](const Mood& mood) {
    look.color = Mix(mood.light, Color::White(), 0.6f);
    look.lit = Color::Hex(0xFFF6DC);
    look.shadow = mood.abyss.WithAlpha(0.7f);
  });
}

// Of the parent's size, whatever that will be.
Node& Cover(Node& parent, std::string name, float radius, std::function<Panel::Layers(const Mood&)> body,
            float inset = 0) {
  Node& node = parent.AddChild(std::move(name), Stretch::All(inset));
  Dress(node, radius, std::move(body)).touchable = false;
  return node;
}

Text& FittedLabel(Node& parent, float inset, const Lettering& type) {
  Text& text = Label(parent, {}, "", type);
  text.node().SetPlace(Stretch::All(inset));
  text.touchable = false;
  return text;
}

// A full battery offers a video, which makes the slot pay more. What it pays now stays readable.
void AddBoostButton(Slot& slot, Node& background) {
  // Hides the constant of the same name above: in this function it is how far the offer hangs down
  // below the background.
  constexpr float kBelow = 32;
  Node& offer = background.AddChild("Boost", Stretch{3, -kBelow, 3, 0});
  offer.Add<TouchArea>();
  offer.Add<UnseenLook>();
  // Its place undoes the insets of the offer, so the outline lies on the slot's background and
  // does not take in the part below.
  Cover(offer, "Outline", 20, [](const Mood& mood) {
    return Panel::Layers{Bodies::Shine(mood.light, 0, 50, 0), Bodies::Rim(mood.light, 1, 1, 5)};
  }).SetPlace(Stretch{-3, kBelow, -3, 0});

  Node& badge = offer.AddChild("Badge");
  badge.SetAnchors({0, 0}, {1, 0});
  badge.SetPivot({0.5f, 0});
  // 44 high from the lower edge of the offer: 32 below the slot and 12 over its foot, which leaves
  // the text above free.
  badge.SetSizeDelta({0, kBelow + 12});
  Dress(badge, 20, [](const Mood& mood) {
    return Panel::Layers{{.fill = {Mix(mood.deep, mood.light, 0.6f), Mix(mood.light, Color::White(), 0.25f)}},
                         Bodies::Rim(Color::White(), 0.5f, 1)};
  }).touchable = false;
  Image& camera = Picture(badge, {}, "art/i-video", Tone::Abyss);
  // The camera takes the left part up to 0.54 of the width, and the promise starts where it ends.
  camera.node().SetAnchors({0.08f, 0.08f}, {0.54f, 0.92f});
  camera.node().SetSizeDelta({});
  camera.preserveAspect = true;
  camera.touchable = false;
  slot.promise = FittedLabel(badge, 0, Type::Label.Toned(Tone::Abyss));
  slot.promise->node().SetAnchors({0.54f, 0.06f}, {0.94f, 0.94f});
  slot.promise->node().SetSizeDelta({});
  slot.rewardedBtn = AddRewardedVideo(offer.Add<Button>(), AdPlaces::slot_rewarded);
}

void BuildSlot(Node& node) {
  node.tag = "PlinkoSlot";
  auto& slot = node.Add<Slot>();
  slot.body = node.Add<BoxCollider>();
  slot.body->kind = PlinkoKind::Slot;
  slot.body->touches = PlinkoKind::Bit(PlinkoKind::Chip);
  slot.canvas = node.Add<Canvas>(kCanvasLayers[0], 3);
  slot.canvas->ownOrder = false;

  Node& background = node.AddChild("Background", Stretch{});
  slot.background = background;
  slot.backgroundGroup = background.Add<CanvasGroup>();
  Node& face = background.AddChild("Face", Stretch{});
  slot.face = face.Add<Panel>(20);
  slot.face->touchable = false;
  slot.lights =
      Cover(face, "Lights", 20, [](const Mood&) { return Panel::Layers{Bodies::Rim(Warm::Core, 1, 1, 6)}; });
  slot.lights->SetActive(false);

  // Rises over the jackpot's slot as its time runs out.
  slot.fillOverlay = Cover(
      face, "Overlay", 16, [](const Mood&) { return Panel::Layers{{.fill = Warm::Lip.WithAlpha(0.45f)}}; },
      6);
  // With the pivot at the lower edge, a growing vertical scale makes it rise from the bottom. It
  // starts at 0, so nothing is seen of it yet.
  slot.fillOverlay->SetPivot({0.5f, 0});
  // Setting the pivot to the lower edge calls for the inset of 6 again as a position.
  slot.fillOverlay->SetAnchoredPosition({0, 6});
  slot.fillOverlay->SetScale({1, 0});
  slot.text = FittedLabel(face, 5, Type::Row.Sized(42));

  Node& shine = Cover(background, "Shine", 0, [](const Mood&) {
    return Panel::Layers{
        {.kind = Panel::Glow, .fill = Warm::Deep, .inset = Stretch::All(-60), .additive = true},
        {.kind = Panel::Glow, .fill = Warm::Main.WithAlpha(0.6f), .inset = {-8, 0, -8, 0}, .additive = true}};
  });
  slot.shine = shine.Get<Panel>();
  // Stays active but fully transparent until its opacity is raised.
  slot.shine->color.a = 0;

  slot.battery = background.AddChild("Battery");
  slot.battery->SetAnchors({0.12f, 0}, {0.88f, 0});
  slot.battery->SetAnchoredPosition({0, 12});
  slot.battery->SetSizeDelta({0, 9});
  slot.batteryGroup = slot.battery->Add<CanvasGroup>();
  Cover(*slot.battery, "Well", Panel::kPill,
        [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss.WithAlpha(0.8f)}}; });
  slot.chargeFill = Cover(
      *slot.battery, "Charge", Panel::kPill,
      [](const Mood& mood) { return Panel::Layers{{.fill = Mix(mood.light, Color::White(), 0.3f)}}; }, 1.5f);
  // The pivot at the left edge makes a change of horizontal scale fill it from left to right; the
  // position after it repeats the inset of 1.5.
  slot.chargeFill->SetPivot({0, 0.5f});
  slot.chargeFill->SetAnchoredPosition({1.5f, 0});

  Node& electricity = Cover(face, "Electricity", 20, [](const Mood& mood) {
    return Panel::Layers{Bodies::Shine(mood.light, 0, 50, 0), Bodies::Rim(mood.light, 1, 1, 5)};
  });
  // Has to come before the charge states, which use the button that this call stores in the slot.
  AddBoostButton(slot, background);

  using State = Slot::ChargeState;
  // The battery is listed for all three states; a completed charge adds the button, and Fewer adds
  // the electricity.
  slot.chargeStates.Add(State::Charging, {slot.battery});
  slot.chargeStates.Add(State::ChargeCompleted, {slot.battery, slot.rewardedBtn->node()});
  slot.chargeStates.Add(State::Fewer, {slot.battery, electricity});

  Node& shield = node.AddChild("Shield", Stretch::All(2));
  BuildShield(shield);
  shield.SetActive(false);
  slot.shield = shield.Get<Shield>();
}

SlotController& AddSlots(Node& board) {
  Node& row = board.AddChild("Slots", Place::Center({0, BoardGeometry::kSlotCenterY},
                                                    {BoardGeometry::kSize.x, BoardGeometry::kSlotHeight}));
  auto& slots = row.Add<SlotController>();
  const Color red = Color::Hex(0xE23324), orange = Color::Hex(0xED732E), yellow = Color::Hex(0xF0AE3D);
  // Symmetrical, from the outermost slots with red to yellow in the middle.
  slots.colors = {red, orange, yellow, orange, red};
  slots.bands = {{},
                 {Color::Hex(0x8C4522), Color::Hex(0xD9691F), Color::Hex(0xFFF3DD)},
                 {Color::Hex(0xFFA142), Color::Hex(0xFFF0C0), Warm::Ink}};
  // The first band takes its colours from the mood, the other two are fixed. The list must be
  // filled before this, since the callback writes to its first entry.
  Dress(row, [&slots](const Mood& mood) {
    slots.bands.front() = {Mix(mood.body, mood.raised, 0.6f), mood.raised, mood.ink};
  });
  slots.slot = row.Build("Slot", BuildSlot).Get<Slot>();
  slots.slot->node().SetActive(false);
  return slots;
}

void AddMouth(Node& board, Node& spawner) {
  // This width is a starting value, which Mouth replaces with that of the spawner.
  Node& mouth = board.AddChild("Mouth", Place::Center(BoardGeometry::kSpawner, {170, 42}));
  mouth.Add<Mouth>().spawner = spawner;
  Cover(mouth, "Body", 21, [](const Mood& mood) {
    return Panel::Layers{Bodies::Shadow(mood, 10, 26, 0.7f),
                         {.fill = Mix(mood.abyss, mood.raised, 0.4f), .shift = {0, -6}},
                         {.fill = {Mix(mood.body, mood.raised, 0.45f), Mix(mood.raised, mood.light, 0.2f)}},
                         Bodies::Rim(mood.light, 0.12f, 0.75f)};
  });
  Cover(mouth, "Slit", 7, [](const Mood& mood) {
    return Panel::Layers{{.fill = mood.abyss}};
  }).SetPlace(Stretch{26, 14, 26, 14});
}

void BuildRecordedChip(Node& node, PlinkoLook look) {
  auto& chip = node.Add<DeterministicPlinkoChip>();
  chip.look = BuildChip(node, chip, look);
  chip.body->motion = Motion::Moved;
  // A recorded chip follows its given points, so the walls are taken out of what BuildChip lets it
  // touch. Falling chips keep them, as they need something to hold them on the board.
  chip.body->touches &= ~PlinkoKind::Bit(PlinkoKind::Wall);
}

}  // namespace

void BuildFallingChip(Node& node, PlinkoLook look) {
  auto& chip = node.Add<PhysicalPlinkoChip>();
  chip.look = BuildChip(node, chip, look);
  chip.body->motion = Motion::Falling;
  chip.body->fall = kChipFall;
}

PlinkoBoard AddPlinkoBoard(Node& parent, PlinkoLook look) {
  // Sits on the parent, whose size is the room there is, and scales the child. The board itself
  // keeps the fixed size that the rest of the layout counts on.
  auto& fit = parent.Add<BoardFit>();
  Node& board = parent.AddChild("Board", Place::Center({}, BoardGeometry::kSize));
  fit.board = board;

  // Warm light from the dear slots at both ends.
  for (const float side : {-1.0f, 1.0f}) {
    Glow(board, Place::Center({side * 530, -470}, {620, 820}), Color::Hex(0xE0480C).WithAlpha(0.36f));
  }
  auto& machine = board.Add<PlinkoMachine>();
  board.AddChild("Pane", Stretch{}).Add<BoardPane>().machine = machine;
  Dress(*board.Child("Pane"),
        [&pane = *board.Child("Pane")->Get<BoardPane>()](const Mood& mood) { pane.color = mood.light; });

  Panel& glow = Glow(board, Place::Center({0, BoardGeometry::kSpawner.y - 40}, {460, 320}), Warm::Deep);
  // Starts out transparent; the reference goes back to the caller, which can light it up.
  glow.color.a = 0;

  machine.boardContainer = board.AddChild("Pegs", Stretch{});
  machine.peg = machine.boardContainer->Build("Peg", BuildPeg).Get<Peg>();
  machine.peg->node().SetActive(false);
  machine.squareBoardPeg = machine.boardContainer->Build("WoodenPeg", BuildWoodenPeg).Get<WoodenPeg>();
  machine.squareBoardPeg->node().SetActive(false);
  // A layer of its own between pegs and chips, returned so that boosts can add their nodes to it,
  // as AddMultiplyGates does with its gates and walls.
  Node& amongPegs = board.AddChild("AmongPegs", Stretch{});

  Node& spawner = board.AddChild("Chips", Place::Center(BoardGeometry::kSpawner, {170, 40}));
  machine.chipSpawner = spawner.Add<DeterministicChipSpawner>();
  machine.chipSpawner->chip = spawner.Build("Chip", [look](Node& chip) { BuildRecordedChip(chip, look); })
                                  .Get<DeterministicPlinkoChip>();
  // The template is switched off, so it is neither seen nor hit on the board.
  machine.chipSpawner->chip->node().SetActive(false);

  machine.slotController = AddSlots(board);
  AddMouth(board, spawner);
  return {look, board, machine, glow, amongPegs};
}

}  // namespace gems
