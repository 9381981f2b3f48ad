#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "foundation/states/StateBy.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/ParticleBurst.h"
#include "platform/tween/Tween.h"

namespace gems {

enum class HenLook : uint8_t { Snow, Rose, Mint, Violet };
inline constexpr HenLook kHenLooks[] = {HenLook::Snow, HenLook::Rose, HenLook::Mint, HenLook::Violet};

// The whole hen as a picture, or what belongs to her look: HenPicture(look, "-icon") is her head.
std::string HenPicture(HenLook look, std::string_view part = {});

enum class HenView : uint8_t { Side, Behind };

// The hen of all games that have one. Her node stands at her feet and belongs to the game: it sets its place,
// and its scale, where a negative width makes her look to the left. All motion of her own is that of `figure`
// inside, so whatever has happened to her, StandUp brings her back to her place.
//
//   Hen& hen = AddHen(lane, {0, -82}, 0.68f, HenLook::Rose);
//   hen.SetPose(Hen::Pose::Run);
//   co_await hen.Hop().Await(token);
//
// Lengths count in units of the standing hen, who is 400 high.
class Hen : public Component {
 public:
  enum class Pose : uint8_t { Stand, Jump, Run, Fly, Happy, Hurt };
  enum class Face : uint8_t { Calm, Happy, Alarm, Hurt, Firm };

  Hen(HenLook look, HenView view);

  Ref<Node> figure;
  // To hang things on, see Hang, and to turn or mirror: that comes on top of the pose. From behind the near
  // wing is the right one.
  Ref<Node> head, body, nearWing, farWing;
  // They stay where her node is. Move theirs to another parent if hers fades or leaves while they fall.
  Ref<ParticleBurst> feathers;

  Pose pose() const { return _pose; }
  // She breathes, runs or beats her wings until the next one. A pose brings its face along.
  void SetPose(Pose pose);
  void SetFace(Face face);

  // Up and down on her place, and pressed a little by the landing. Whoever takes her node somewhere else does
  // so in the same time.
  Tween Hop(Seconds time = 0.2s, float height = 70);
  // Hurt, and with feathers flying.
  Tween FlingAway(Vec2 by, float degrees = 200, Seconds time = 0.5s);
  // Ends whatever she is doing.
  void StandUp();

  // A single one sinks to the ground, many fly apart first.
  void LoseFeathers(int count = 1);

  void OnUpdate() override;

 private:
  struct Angles;
  struct Motion;
  struct Joint {
    Ref<Node> node;
    float Angles::*angle;
    float turn, lift;  // what each degree of the pose does to it
    float homeY;
    float from = 0, shown = 0;
  };

  void BuildFromTheSide(const std::string& look);
  void BuildFromBehind(const std::string& look);
  Node& AddJoint(Vec2 at, float Angles::*angle, float turn = -1, float lift = 0);
  Node& AddPart(Node& joint, const std::string& picture, Vec2 pivot);
  Node& AddWing(Node& joint, const std::string& look);
  void AddHead(Node& joint, const std::string& look);

  static const Motion& MotionOf(HenView view, Pose pose);
  void Blink(Seconds passed);

  HenView _view;
  Pose _pose = Pose::Stand;
  Face _face = Face::Calm;
  Ref<Node> _stance;  // bears the joints
  std::vector<Joint> _joints;
  StateBy<bool> _wingsAreSpread;
  Ref<Image> _shownFace;
  Tween _way;
  Seconds _posedFor{}, _blinksIn{};
};

// A picture on one of her parts. Points count from the upper left corners, as they were drawn; what was drawn
// over the whole part needs none.
Image& Hang(Node& part, std::string_view picture, Vec2 at = {}, Vec2 pivot = {});

Hen& AddHen(Node& parent, Vec2 feet, float scale, HenLook look, HenView view = HenView::Side);

}  // namespace gems
