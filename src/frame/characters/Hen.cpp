/*
 * Builds a hen from pictures that hang on joints and moves her by turning and lifting those
 * joints. The constructor nests a stance in the figure, hangs the parts on the stance and notes
 * for each moving joint which value of a pose drives it. SetPose chooses a motion and marks where
 * every joint is now; OnUpdate then swings between the motion's two states and writes the result
 * to the nodes. Hop and FlingAway move the whole figure on top of that with tweens, which they
 * keep in `_way` so that StandUp can stop them.
 */
#include "frame/characters/Hen.h"

#include <cmath>

#include "platform/app/Clock.h"
#include "platform/tween/Sequence.h"

namespace gems {
namespace {

constexpr Vec2 kSize{360, 400};
constexpr Seconds kChange = 0.1s;  // from one pose to the next

std::string PictureOf(std::string_view part) { return "art/paths/hen-" + std::string(part); }

Sprite SpriteOf(Hen::Face face) {
  // In the order of Hen::Face, whose value is the index, so a new face needs its name at the same
  // place.
  constexpr const char* kNames[] = {"face-calm", "face-happy", "face-alarm", "face-hurt", "face-firm"};
  return Sprite::Load(PictureOf(kNames[static_cast<size_t>(face)]));
}

// Where a point that counts from the upper left corner lies.
Place At(Vec2 point, Vec2 size, Vec2 pivot) {
  // Heights count upwards from here on, hence the minus. The pivot becomes a fraction from below:
  // 30 down in a picture 120 high gives 1 - 30 / 120 = 0.75. Neither side of `size` may be zero.
  return {.anchor = {0, 1},
          .at = {point.x, -point.y},
          .size = size,
          .pivot = {pivot.x / size.x, 1 - pivot.y / size.y}};
}

}  // namespace

// Rose with "-tail" gives "art/paths/hen-rose-tail". The names follow the order of HenLook.
std::string HenPicture(HenLook look, std::string_view part) {
  constexpr const char* kNames[] = {"snow", "rose", "mint", "violet"};
  return PictureOf(kNames[static_cast<size_t>(look)]) + std::string(part);
}

// Clockwise; a wing that is turned so rises. From behind, what counts for a leg is how far it is lifted.
struct Hen::Angles {
  // `rise` is a length, not an angle: it lifts the whole stance.
  float lean = 0, rise = 0;
  float head = 0, tail = 0, nearWing = 0, farWing = 0, nearLeg = 0, farLeg = 0;
};

// To and fro between two states.
struct Hen::Motion {
  // What a row of the tables leaves out stays 0, so Stand swings between the parts as drawn and
  // its `second`. Where both states are alike, as in Jump, she holds still.
  Angles first, second;
  Seconds there = 1.1s, back = 1.1s;
  float bounce = 0;  // in the middle of each way
  Face face = Face::Calm;
  bool spreadsWings = false;
};

// The value of Pose is the index into both tables, so their rows must keep its order. They are
// static, which keeps the returned reference valid.
const Hen::Motion& Hen::MotionOf(HenView view, Pose pose) {
  constexpr Angles kJump{
      .lean = -6, .head = -4, .tail = 14, .nearWing = 34, .farWing = 50, .nearLeg = 26, .farLeg = 44};
  constexpr Angles kJumpAway{.nearWing = 48, .farWing = 48, .nearLeg = 20, .farLeg = 20};
  static constexpr Motion kSide[] = {
      // Stand
      {.second = {.rise = 2, .head = -2, .tail = 4, .nearWing = 2}},
      // Jump
      {.first = kJump, .second = kJump, .face = Face::Happy, .spreadsWings = true},
      // Run
      {.first = {.head = 4, .tail = 8, .nearWing = 18, .nearLeg = -38, .farLeg = 34},
       .second = {.head = -2, .tail = -4, .nearWing = 4, .nearLeg = 30, .farLeg = -36},
       .there = 0.14s,
       .back = 0.14s,
       .bounce = 10},
      // Fly
      {.first = {.lean = -8, .tail = -6, .nearWing = 52, .farWing = 66, .nearLeg = 62, .farLeg = 74},
       .second =
           {.lean = -8, .rise = 8, .tail = 6, .nearWing = -34, .farWing = -18, .nearLeg = 66, .farLeg = 78},
       .there = 0.11s,
       .back = 0.16s,
       .spreadsWings = true},
      // Happy
      {.first = {.head = -8, .tail = 12, .nearWing = 46, .farWing = 62, .nearLeg = -8, .farLeg = 10},
       .second = {.head = -4, .tail = 6, .nearWing = 20, .farWing = 36, .nearLeg = -8, .farLeg = 10},
       .there = 0.12s,
       .back = 0.12s,
       .face = Face::Happy,
       .spreadsWings = true},
      // Hurt
      {.first =
           {.lean = -20, .head = 12, .tail = 24, .nearWing = 52, .farWing = 68, .nearLeg = -30, .farLeg = 40},
       .second =
           {.lean = -20, .head = 8, .tail = 20, .nearWing = 44, .farWing = 60, .nearLeg = -26, .farLeg = 36},
       .there = 0.2s,
       .back = 0.2s,
       .face = Face::Hurt,
       .spreadsWings = true},
  };
  static constexpr Motion kBehind[] = {
      // Stand
      {.second = {.rise = 2, .head = -2, .nearWing = 3, .farWing = 3}},
      // Jump
      {.first = kJumpAway, .second = kJumpAway, .face = Face::Happy},
      // Run
      {.first = {.nearWing = 8, .farWing = 20, .nearLeg = 30},
       .second = {.nearWing = 20, .farWing = 8, .farLeg = 30},
       .there = 0.14s,
       .back = 0.14s,
       .bounce = 10,
       .face = Face::Alarm},
      // Fly
      {.first = {.nearWing = 48, .farWing = 48, .nearLeg = 24, .farLeg = 24},
       .second = {.rise = 8, .nearWing = -20, .farWing = -20, .nearLeg = 20, .farLeg = 20},
       .there = 0.11s,
       .back = 0.16s},
      // Happy
      {.first = {.head = -6, .nearWing = 46, .farWing = 46},
       .second = {.head = 4, .nearWing = 16, .farWing = 16},
       .there = 0.12s,
       .back = 0.12s,
       .bounce = 6,
       .face = Face::Happy},
      // Hurt: she sits where she is
      {.first = {.rise = -46, .head = 10, .nearWing = -12, .farWing = -12, .nearLeg = 40, .farLeg = 40},
       .second = {.rise = -46, .head = 4, .nearWing = -16, .farWing = -16, .nearLeg = 40, .farLeg = 40},
       .there = 0.4s,
       .back = 0.4s,
       .face = Face::Hurt},
  };
  return (view == HenView::Side ? kSide : kBehind)[static_cast<size_t>(pose)];
}

// --- Put together from parts that hang on joints, the last one in front

Hen::Hen(HenLook look, HenView view) : _view(view) {
  // Anchor and pivot are the same point, so position zero puts the figure right over her node.
  // FlingAway turns her about it, 0.42 * 400 = 168 above her feet.
  constexpr Vec2 kMiddle{0.5f, 0.42f};
  figure = node().AddChild("Figure", {.anchor = kMiddle, .size = kSize, .pivot = kMiddle});
  _stance = figure->AddChild("Stance", Place::Bottom({}, kSize));
  _joints.push_back({_stance, &Angles::lean, -1, 0, 0});
  _joints.push_back({_stance, &Angles::rise, 0, 1, 0});
  if (view == HenView::Side)
    BuildFromTheSide(HenPicture(look));
  else
    BuildFromBehind(HenPicture(look));

  feathers = node()
                 .AddChild("Feathers", Place::Center({}, {}))
                 .Add<ParticleBurst>(Pieces{
                     .sprite = Sprite::Load(PictureOf("feather")),
                     .life = {1.4f, 1.9f},
                     .size = {34, 52},
                     .area = {120, 120},
                     .drag = 5,
                     .gravity = 250,
                     .turn = {0, 360},
                     .spin = {-90, 90},
                 });
  SetPose(Pose::Stand);
  // Counts the change as finished, so the first update shows her standing instead of blending into
  // the pose from zero.
  _posedFor = kChange;
}

void Hen::BuildFromTheSide(const std::string& look) {
  farWing = AddWing(AddJoint({224, 222}, &Angles::farWing), look);
  AddPart(AddJoint({66, 230}, &Angles::tail), look + "-tail", {134, 124});
  AddPart(AddJoint({134, 316}, &Angles::farLeg), PictureOf("leg"), {32, 12});
  AddPart(AddJoint({186, 318}, &Angles::nearLeg), PictureOf("leg"), {32, 12});
  // Without an angle the body gets no entry in `_joints` and moves only as the stance does.
  body = AddPart(AddJoint({152, 240}, nullptr), look + "-body", {140, 115});
  AddHead(AddJoint({218, 226}, &Angles::head), look);
  nearWing = AddWing(AddJoint({180, 236}, &Angles::nearWing), look);
}

void Hen::BuildFromBehind(const std::string& look) {
  // A leg lifted by 30, as in Run, also turns by 30 * 0.4 = 12 degrees, the two legs in opposite
  // directions.
  constexpr float kTurnByLift = 0.4f;
  AddHead(AddJoint({172, 188}, &Angles::head), look);
  AddPart(AddJoint({140, 336}, &Angles::farLeg, -kTurnByLift, 1), PictureOf("leg"), {32, 12});
  AddPart(AddJoint({206, 336}, &Angles::nearLeg, kTurnByLift, 1), PictureOf("leg"), {32, 12});
  farWing = AddPart(AddJoint({80, 232}, &Angles::farWing), look + "-wing", {152, 62});
  nearWing = AddPart(AddJoint({272, 232}, &Angles::nearWing, 1), look + "-wing", {152, 62});
  // The same picture, mirrored. Its joint turns with 1 instead of -1 to match, so equal angles
  // raise both wings alike.
  nearWing->SetScale({-1, 1});
  body = AddPart(AddJoint({176, 246}, nullptr), look + "-back", {130, 125});
}

Node& Hen::AddJoint(Vec2 at, float Angles::*angle, float turn, float lift) {
  // The joint has no size, so the pivot of its part lies right on it, and turning the joint swings
  // the part about that point.
  Node& joint = _stance->AddChild("Joint", {.anchor = {0, 1}, .at = {at.x, -at.y}, .size = {}});
  if (angle) _joints.push_back({joint, angle, turn, lift, -at.y});
  return joint;
}

Node& Hen::AddPart(Node& joint, const std::string& picture, Vec2 pivot) {
  Node& part = joint.AddChild("Part", At({}, Sprite::Load(picture).size(), pivot));
  Hang(part, picture);
  return part;
}

Node& Hen::AddWing(Node& joint, const std::string& look) {
  Node& wing = AddPart(joint, look + "-wing", {152, 62});
  // The folded picture is the first child because AddPart has just hung it. It and the fan take
  // turns, as `spreadsWings` of the pose says.
  _wingsAreSpread.Add(false, {*wing.children().front()});
  _wingsAreSpread.Add(true, {Hang(wing, look + "-fan", {154, 58}, {238, 96}).node()});
  return wing;
}

void Hen::AddHead(Node& joint, const std::string& look) {
  head = AddPart(joint, look + "-head", {134, 258});
  // SetFace swaps the sprite in this image, so it has to exist before the constructor sets the
  // first pose.
  _shownFace = Hang(*head, PictureOf("face-calm"));
}

Image& Hang(Node& part, std::string_view picture, Vec2 at, Vec2 pivot) {
  const Sprite sprite = Sprite::Load(picture);
  auto& image = part.AddChild("Picture", At(at, sprite.size(), pivot)).Add<Image>(sprite);
  image.touchable = false;
  return image;
}

// --- How she moves

void Hen::SetPose(Pose pose) {
  _pose = pose;
  _posedFor = {};
  // The change starts from what is seen now, even in the middle of another one. Several poses set
  // before the next update share the same start, since only OnUpdate changes `shown`.
  for (Joint& joint : _joints) joint.from = joint.shown;
  const Motion& motion = MotionOf(_view, pose);
  _wingsAreSpread.Set(motion.spreadsWings);
  SetFace(motion.face);
}

void Hen::SetFace(Face face) {
  _face = face;
  _shownFace->sprite = SpriteOf(face);
  _blinksIn = Seconds(Random::Default().Between(3, 5));
}

void Hen::OnUpdate() {
  const Motion& motion = MotionOf(_view, _pose);
  const Seconds passed = Clock::Get().DeltaTime();
  _posedFor += passed;
  const Seconds inTurn(std::fmod(_posedFor.count(), (motion.there + motion.back).count()));
  // Goes from 0 to 1 on the way there and down to 0 on the way back. In Fly, 0.19 s into a turn
  // gives 1 - (0.19 - 0.11) / 0.16 = 0.5.
  const float way = inTurn < motion.there ? inTurn / motion.there : 1 - (inTurn - motion.there) / motion.back;
  // The cosine makes her slow down at both ends, so the turn shows no jerk.
  const float eased = (1 - std::cos(way * kPi)) / 2;
  const float arrived = std::min(1.0f, _posedFor / kChange);
  for (Joint& joint : _joints) {
    const float goal = Lerp(motion.first.*joint.angle, motion.second.*joint.angle, eased);
    joint.shown = Lerp(joint.from, goal, arrived);
    // The stance has two entries, one that turns and one that lifts. Without these checks each
    // would reset what the other has set.
    if (joint.turn != 0) joint.node->SetRotation(joint.shown * joint.turn);
    if (joint.lift != 0) joint.node->SetAnchoredY(joint.homeY + joint.shown * joint.lift);
  }
  // The entry for `rise` has just set this height anew, so the bounce doesn't add up from frame to
  // frame.
  _stance->SetAnchoredY(_stance->anchoredPosition().y + motion.bounce * std::sin(way * kPi));
  Blink(passed);
}

void Hen::Blink(Seconds passed) {
  constexpr Seconds kClosed = 0.12s;
  _blinksIn -= passed;
  // The eyes are closed while the count is between 0 and -0.12 s; below that the next blink is
  // drawn by lot.
  if (_blinksIn < -kClosed) _blinksIn = Seconds(Random::Default().Between(3, 5));
  const bool closed = _blinksIn < 0s && _face == Face::Calm;
  _shownFace->overrideSprite = closed ? Sprite::Load(PictureOf("face-blink")) : Sprite();
}

Tween Hen::Hop(Seconds time, float height) {
  StandUp();
  SetPose(Pose::Jump);
  Sequence hop;
  hop.Append(Tween::MoveY(figure, height, time / 2, Ease::OutQuad));
  hop.Append(Tween::MoveY(figure, 0, time / 2, Ease::InQuad));
  hop.Call({*this, [this] { SetPose(Pose::Stand); }});
  // Comes after the time that was asked for: a hop of 0.2 s ends after 0.32 s.
  hop.Append(Tween::Scale(_stance, {1, 1}, 0.12s).FromThen({1, 0.9f}));
  _way = hop;
  return hop;
}

Tween Hen::FlingAway(Vec2 by, float degrees, Seconds time) {
  StandUp();
  SetPose(Pose::Hurt);
  LoseFeathers(10);
  Sequence flight;
  flight.Append(Tween::Move(figure, by, time, Ease::OutQuad));
  // Positive degrees turn her clockwise, as in the poses. She stays where she lands until StandUp.
  flight.Join(Tween::Turn(figure, -degrees, time, Ease::OutQuad));
  _way = flight;
  return flight;
}

void Hen::StandUp() {
  // Has to come first, or a running tween would write over the places set below.
  _way.Kill();
  figure->SetAnchoredPosition({});
  figure->SetRotation(0);
  // A hop that is stopped during the landing leaves her pressed.
  _stance->SetScale(1);
  SetPose(Pose::Stand);
}

void Hen::LoseFeathers(int count) {
  feathers->pieces.speed = count > 1 ? Between{400, 700} : Between{0, 60};
  feathers->Emit(count);
}

Hen& AddHen(Node& parent, Vec2 feet, float scale, HenLook look, HenView view) {
  // With the pivot at the bottom, scaling leaves her feet where they are.
  Node& node = parent.AddChild("Hen", {.at = feet, .size = kSize, .pivot = {0.5f, 0}});
  node.SetScale(scale);
  return node.Add<Hen>(look, view);
}

}  // namespace gems
