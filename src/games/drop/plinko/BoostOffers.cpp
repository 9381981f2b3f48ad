#include "games/drop/plinko/BoostOffers.h"

#include <cmath>

#include "ui/effects/LightTrail.h"
#include "ui/theme/Blocks.h"

namespace gems {

Node& BoostColumn(PlinkoMainMenu& menu) {
  if (Node* column = menu.node().Child("BoostColumn")) return *column;
  Node& column = menu.node().AddChild("BoostColumn", Place::TopRight({-28, -546}, {110, 400}));
  column.Add<ColumnLayout>(Flow{.spacing = 26, .align = {0.5f, 1}});
  return column;
}

// --- The pictures over the offers

namespace {

// Falls until it meets something, goes on from there at another speed, and comes again.
class ShownChip : public Component {
 public:
  Vec2 meetingPoint;
  Vec2 speedAfterwards;
  Seconds delay{0};
  bool comesFromThere = false;  // and is not seen before

  void OnEnable() override { _time = -delay; }
  void OnUpdate() override {
    constexpr Seconds kFall = 0.62s, kRound = 2.6s;
    constexpr float kGravity = 2400;
    _time += Clock::Get().UnscaledDeltaTime();
    if (_time > kRound) _time -= kRound;
    const float since = (_time - kFall).count();
    const bool isFalling = since < 0;
    const Vec2 speed = isFalling ? Vec2{0, -kGravity * kFall.count()} : speedAfterwards;
    node().SetScale(isFalling && comesFromThere ? 0 : 1);
    node().SetAnchoredPosition(meetingPoint + speed * since - Vec2{0, kGravity * since * since / 2});
  }

 private:
  Seconds _time{0};
};

ShownChip& AddShownChip(Node& picture, Vec2 meetingPoint, Vec2 speedAfterwards) {
  Node& node = picture.AddChild("Chip", Place::Center({0, 2000}, {68, 68}));
  AddLightTrail(node, {60, 60});
  Picture(node, Place::Center({}, {68, 68}), "art/chip");
  auto& chip = node.Add<ShownChip>();
  chip.meetingPoint = meetingPoint;
  chip.speedAfterwards = speedAfterwards;
  return chip;
}

enum class Worth { Low, Middle, High };

// The upper edges of all slots of a row are level; the more one pays, the longer it is.
Node& AddShownSlot(Node& picture, int fromMiddle, Worth worth, std::string_view multiplier) {
  const Vec2 size{124, 104.0f + 9 * static_cast<float>(std::abs(fromMiddle))};
  Node& slot = picture.AddChild(
      "Slot", Place::Center({142.0f * static_cast<float>(fromMiddle), -284 - size.y / 2}, size));
  Dress(slot, 34, [worth](const Mood& mood) {
    Gradient face(Mix(mood.body, mood.raised, 0.7f), mood.raised);
    if (worth == Worth::Middle) face = {Color::Hex(0xA84A18), Color::Hex(0xD9691F)};
    if (worth == Worth::High) face = {Color::Hex(0xFF9A38), Color::Hex(0xFFCB6E)};
    Panel::Layers layers;
    if (worth != Worth::Low)
      layers.push_back(Bodies::Shine(Warm::Deep.WithAlpha(worth == Worth::High ? 0.5f : 0.25f), 10, 60, 0));
    layers.push_back({.fill = Mix(face.At(0), Color::Black(), 0.5f), .shift = {0, -10}});
    layers.push_back({.fill = face});
    layers.push_back(Bodies::Rim(Color::White(), 0.12f, 0.45f));
    return layers;
  });
  Label(slot, Place::Center({}, size), multiplier,
        Type::Row.Sized(58).Toned(worth == Worth::High ? Tone::WarmInk : Tone::Ink));
  return slot;
}

Image& AddShownShield(Node& parent, Vec2 at, float width, float whiteness) {
  Image& shield =
      Picture(parent, Place::Center(at, {width, width * 500 / 480}), "art/rewards/shield-l", Tone::Light);
  Dress(shield.node(), [&shield, whiteness](const Mood& mood) {
    shield.color = Mix(mood.light, Color::White(), whiteness);
  });
  return shield;
}

void AddSparks(Node& picture) {
  constexpr struct {
    Vec2 at;
    float size;
  } kSparks[] = {{{-150, 212}, 40}, {{176, 186}, 50}, {{250, -118}, 30}, {{-240, -138}, 34}};
  for (const auto& spark : kSparks)
    Picture(picture, Place::Center(spark.at, {spark.size, spark.size}), "art/spark");
}

}  // namespace

void ShieldOffer::AddPicture(Node& picture) {
  Glow(picture, Place::Center({0, -88}, {900, 860}), MoodOf(picture).deep);
  Glow(picture, Place::Center({0, -28}, {620, 580}), MoodOf(picture).light.WithAlpha(0.4f));
  for (int i = -3; i <= 3; ++i) {
    const int fromMiddle = std::abs(i);
    if (fromMiddle > 1) {
      AddShownSlot(picture, i, fromMiddle == 3 ? Worth::High : Worth::Middle, fromMiddle == 3 ? "11" : "2");
      continue;
    }
    Image& shield = AddShownShield(AddShownSlot(picture, i, Worth::Low, ""), {0, 18}, 136, 0.25f);
    Label(shield.node(), Place::Center({0, 4}, {80, 70}), "1", Type::Row.Sized(60).Toned(Tone::Abyss));
  }
  AddShownChip(picture, {-150, 190}, {-260, 560});
  AddShownChip(picture, {150, 180}, {300, 480}).delay = 0.5s;
  Image& shield = AddShownShield(picture, {0, -28}, 410, 0.12f);
  shield.node().SetRotation(5);
  Picture(shield.node(), Place::Center({}, {410, 427}), "art/rewards/shield-shine");
  AddSparks(picture);
}

void MultiplyGateOffer::AddPicture(Node& picture) {
  Glow(picture, Place::Center({0, -88}, {900, 860}), MoodOf(picture).deep);
  Glow(picture, Place::Center({0, 40}, {760, 420}), MoodOf(picture).light.WithAlpha(0.4f));
  AddShownChip(picture, {0, 40}, {0, -300});
  for (const float side : {-1.0f, 1.0f})
    AddShownChip(picture, {side * 60, 40}, {side * 220, 60}).comesFromThere = true;
  Node& gate =
      AddBody(picture, "Gate", Place::Center({0, 40}, {520, 150}), Panel::kPill, [](const Mood& mood) {
        return Panel::Layers{{.fill = Mix(mood.deep, Color::Black(), 0.4f), .shift = {0, -16}},
                             {.fill = {Mix(mood.deep, mood.light, 0.45f), mood.light}},
                             Bodies::Rim(Color::White(), 0.5f, 1, 7)};
      });
  Label(gate, Place::Center({}, {420, 150}), "3x", Type::Row.Sized(130).Toned(Tone::Abyss));
  AddSparks(picture);
}

void JackpotOffer::AddPicture(Node& picture) {
  Glow(picture, Place::Center({0, -88}, {900, 860}), MoodOf(picture).deep);
  Glow(picture, Place::Center({0, -60}, {900, 900}), Warm::Ember);
  constexpr std::string_view kMultipliers[] = {"", "0.6", "2", "33"};
  for (const int i : {-3, 3, -2, 2, -1, 1}) {
    const int fromMiddle = std::abs(i);
    AddShownSlot(picture, i, static_cast<Worth>(fromMiddle - 1), kMultipliers[fromMiddle]);
  }
  AddShownChip(picture, {0, 60}, {0, -1500});
  Node& jackpot = AddShownSlot(picture, 0, Worth::High, "33");
  jackpot.SetAnchoredPosition({0, -150});
  jackpot.SetScale(2.6f);
  AddSparks(picture);
}

}  // namespace gems
