/*
 * Puts the host together from pictures of one common frame and moves it by code. AddHost makes the
 * node, the scaled body and its parts, then calls Feel, which picks the face and one of two sets
 * of arms; OnUpdate floats the body and shakes the wings. The other builders place the host for a
 * use: with bad news, as a head over a card's edge, or standing behind a card. For the last two,
 * AddEdge makes a node that follows the card's upper edge.
 */
#include "frame/screens/Host.h"

#include "platform/app/Clock.h"
#include "platform/canvas/Layout.h"
#include "ui/theme/Glow.h"
#include "ui/theme/Lettering.h"

namespace gems {
namespace {

// The size in which all its pieces are drawn.
constexpr Vec2 kPicture{420, 620};

// Offsets count downwards from the upper left corner, hence the turned sign of y. Pieces drawn on
// the whole frame need neither size nor offset, and none of them takes touches from what lies
// below.
Image& AddPiece(Node& parent, std::string_view name, Vec2 size = kPicture, Vec2 at = {}) {
  Image& piece = Picture(parent, Place::TopLeft({at.x, -at.y}, size), "art/shell/host-" + std::string(name));
  piece.touchable = false;
  return piece;
}

// Turns about its joint, which is near its lower corner.
Node& AddWing(Node& parent, Vec2 joint, bool isLeft) {
  constexpr Vec2 kSize{160, 210};
  // The pivot is the joint, so rotation leaves that point in place. For the left wing it is 0.94 *
  // 160 = 150 from the left side, for the right one 10, which matches the mirrored picture.
  Node& wing = parent.AddChild("Wing", Place{.anchor = {0, 1},
                                             .at = {joint.x, -joint.y},
                                             .size = kSize,
                                             .pivot = {isLeft ? 0.94f : 0.06f, 0.3f}});
  Image& picture = wing.Add<Image>("art/shell/host-wing");
  picture.flipX = isLeft;
  picture.touchable = false;
  return wing;
}

}  // namespace

void Host::Feel(Mood mood) {
  // In the order of Host::Mood, whose value is the index: Calm is 2 and loads "host-face-calm". A
  // new mood needs its name at the same position.
  static constexpr const char* kFaces[] = {"happy", "joy", "calm", "sad"};
  face->sprite = Sprite::Load(std::string("art/shell/host-face-") + kFaces[static_cast<int>(mood)]);
  // One set of arms is shown at a time, and only Joy raises them.
  armsUp->SetActive(mood == Mood::Joy);
  armsDown->SetActive(mood != Mood::Joy);
}

void Host::PointDown() {
  // Changes what the lowered set consists of, not which set is shown, so the new arms stay hidden
  // while the mood is Joy.
  armsDown->DestroyChildren();
  AddPiece(*armsDown, "arm-l-hip");
  AddPiece(*armsDown, "arm-r-down");
}

void Host::OnUpdate() {
  const float time = Clock::Get().UnscaledTime();
  // Up to 8 either way, once in 2.4 s: at 0.6 s it is at 8, at 1.8 s at -8. The height is set
  // anew, not added to, so AddHost leaves the body at zero.
  body->SetAnchoredY(8 * std::sin(time * 2 * kPi / 2.4f));
  const float hum = 5 * std::sin(time * 2 * kPi / 0.18f);
  // Opposite signs keep the wings mirror images of each other, each up to 5 from rest.
  leftWing->SetRotation(-hum);
  rightWing->SetRotation(hum);
}

Host& AddHost(Node& parent, const Place& place) {
  Node& node = parent.AddChild("Host", place);
  auto& host = node.Add<Host>();
  host.body = node.AddChild("Body", Place::Top({}, kPicture));
  Node& body = *host.body;
  body.SetPivot({0.5f, 1});
  // Only the width counts: 330 gives 330 / 420 = 0.79. With the pivot at the top the body shrinks
  // or grows downwards from there.
  body.SetScale(place.size.x / kPicture.x);
  // The wings come before the body so that they lie behind it. Their joints mirror each other in
  // the frame: 266 + 154 = 420.
  host.rightWing = AddWing(body, {266, 338}, false);
  host.leftWing = AddWing(body, {154, 338}, true);
  AddPiece(body, "body");
  AddPiece(body, "head", {420, 320});
  host.face = AddPiece(body, "face-happy", {420, 320});
  host.armsUp = body.AddChild("ArmsUp", Stretch{});
  AddPiece(*host.armsUp, "arm-l-up");
  AddPiece(*host.armsUp, "arm-r-up");
  host.armsDown = body.AddChild("ArmsDown", Stretch{});
  AddPiece(*host.armsDown, "arm-l-rest");
  // The picture spans the whole frame, so the mirrored left arm lands where the right one belongs.
  AddPiece(*host.armsDown, "arm-l-rest").flipX = true;
  host.Feel(Host::Mood::Happy);
  return host;
}

Node& AddSadHost(Node& screen, std::string_view news) {
  Node& notice = screen.AddChild("Notice", Stretch{});
  AddWarmth(notice, Place::Center({0, 180}, {1040, 1040}));
  AddHost(notice, Place::Center({0, 200}, {420, 620})).Feel(Host::Mood::Sad);
  Label(notice, Place::Center({0, -270}, {860, 200}), news, Type::Body.Sized(50)).style.wrap = true;
  return notice;
}

// --- Behind a card

namespace {

// Stays at the upper edge of a card, whose height depends on its texts.
class AtUpperEdge : public Component {
 public:
  explicit AtUpperEdge(Node& card) : _card(card) {}

  // Asked for again each frame, because the card grows and shrinks with its texts. The card's
  // rectangle is taken in the coordinates of this node's parent, in which the anchored height is
  // set.
  void OnLateUpdate() override { node().SetAnchoredY(_card->RectIn(*node().parent()).max.y); }

 private:
  Ref<Node> _card;
};

// The light that it stands in, and what of it falls on the card.
Node& AddEdge(Node& screen, Node& card, Vec2 light, Vec2 shine) {
  // Lowers the card to leave room above it for the host.
  card.SetAnchoredY(-140);
  Node& edge = screen.AddChild("Edge", Place::Center({}, {}));
  // Taking the card's own index puts the edge just before it, so that the card covers what reaches
  // below its upper side.
  edge.SetSiblingIndex(card.siblingIndex());
  edge.Add<AtUpperEdge>(card);
  AddWarmth(edge, Place::Center({0, 70}, light));
  Panel& onCard = Glow(card, Place::Top({0, -6 + shine.y / 2}, shine), Warm::Deep.WithAlpha(0.7f));
  // Without this the card's column would give the glow a row of its own.
  onCard.node().Add<LayoutElement>(Wish{.ignored = true});
  return edge;
}

}  // namespace

void AddHostLookingOver(Node& screen, Node& card) {
  Node& edge = AddEdge(screen, card, {960, 680}, {720, 140});
  card.Get<ColumnLayout>()->padding.top += 24;  // the paws reach down there
  // 290 high and starting 269 above the edge, the head reaches 21 below it, and the card hides the
  // chin.
  Node& head = edge.AddChild("Host", Place::Top({0, 269}, {380, 290}));
  head.SetPivot({0.5f, 1});
  for (const char* piece : {"art/shell/host-head", "art/shell/host-face-happy"}) {
    Picture(head, Place::Center({}, {380, 290}), piece).touchable = false;
  }
  for (const float side : {-1.0f, 1.0f}) {
    // The paws are children of the card, not of the edge, so they lie in front of it. They start
    // 28 above its upper side and, 69 high, hang 41 over it.
    Image& paw = Picture(card, Place::Top({154 * side, 28}, {84, 69}), "art/shell/host-paw");
    paw.node().SetRotation(-6 * side);
    paw.node().Add<LayoutElement>(Wish{.ignored = true});
  }
}

Host& AddHostBehind(Node& screen, Node& card) {
  Node& edge = AddEdge(screen, card, {1240, 1040}, {840, 180});
  // 500 / 420 * 620 = 738, the height of the scaled body. From 560 above the edge it goes 178
  // below, where the card covers the feet.
  return AddHost(edge, Place{.at = {0, 560}, .size = {500, 738}, .pivot = {0.5f, 1}});
}

}  // namespace gems
