/*
 * Builds the pictures over the three boost offers, and the column on the main menu that the offers
 * share. A picture is made of glows, looping chips and either a gate or a copy of part of the
 * board's row. ShownChip computes its place from the time alone, while ShownRow copies the looks
 * of the live slots and does so again when the SlotController reports a change. The offers add
 * shields or the jackpot flag to a row after it is built, and ShowBoard reads them whenever it
 * runs.
 */
#include "games/drop/plinko/BoostOffers.h"

#include <cstdlib>

#include "platform/data/Format.h"
#include "ui/effects/LightTrail.h"
#include "ui/theme/Blocks.h"

namespace gems {

// Looks the column up by name first, so that the boosts share one, whichever of them is added
// first.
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
  // Sets the clock back at the start, so that two chips in one picture don't move in step.
  Seconds delay{0};
  bool comesFromThere = false;  // and is not seen before

  void OnEnable() override { _time = -delay; }
  void OnUpdate() override {
    constexpr Seconds kFall = 0.62s, kRound = 2.6s;
    constexpr float kGravity = 2400;
    _time += Clock::Get().UnscaledDeltaTime();
    // Subtracting the round, instead of starting at zero, keeps the time by which the frame ran
    // over.
    if (_time > kRound) _time -= kRound;
    // Negative before the meeting, zero at the meeting point and positive afterwards. Both paths
    // give meetingPoint at zero, so the chip doesn't jump when the speed changes.
    const float since = (_time - kFall).count();
    const bool isFalling = since < 0;
    // The speed a chip has after falling from rest for 0.62 s: 2400 * 0.62 = 1488 downwards.
    // Reckoned back from the meeting point, a round therefore begins at rest, about 461 above it.
    const Vec2 speed = isFalling ? Vec2{0, -kGravity * kFall.count()} : speedAfterwards;
    // Hidden by its scale, the node stays active and its clock runs on.
    node().SetScale(isFalling && comesFromThere ? 0 : 1);
    node().SetAnchoredPosition(meetingPoint + speed * since - Vec2{0, kGravity * since * since / 2});
  }

 private:
  Seconds _time{0};
};

ShownChip& AddShownChip(Node& picture, Vec2 meetingPoint, Vec2 speedAfterwards) {
  // Far above the picture until the first update puts it on its path.
  Node& node = picture.AddChild("Chip", Place::Center({0, 2000}, {68, 68}));
  AddLightTrail(node, {60, 60});
  Picture(node, Place::Center({}, {68, 68}), "art/chip");
  auto& chip = node.Add<ShownChip>();
  chip.meetingPoint = meetingPoint;
  chip.speedAfterwards = speedAfterwards;
  return chip;
}

// Seven of the board's slots, as they are now.
class ShownRow : public TarvoBehaviour {
 public:
  struct ShownSlot {
    Ref<Panel> face;
    Ref<Text> text;
    Ref<Node> shield;  // for one that pays little
  };
  std::vector<ShownSlot> slots;
  bool hasJackpot = false;  // in the middle, where the board has its lowest slot

  // The offer may be open before the board stands.
  void OnEnable() override {
    _board = Scene::Get().Find<SlotController>();
    Hear(_board->onChanged, &ShownRow::ShowBoard);
    ShowBoard();
  }

 private:
  void ShowBoard() {
    const SlotController& board = *_board;
    const Ref<Slot> raised = hasJackpot ? board.Lowest() : nullptr;
    // Index of the leftmost slot to show. With 7 shown of 17, it is 8 - 3 = 5, so slots 5 to 11
    // appear. With 5 on the board it is -1, and the two outermost faces are switched off; an empty
    // board switches off the whole row.
    int index = (raised ? raised->Index() : board.SlotCount() / 2) - static_cast<int>(slots.size() / 2);
    for (ShownSlot& shown : slots) {
      const bool isOnBoard = index >= 0 && index < board.SlotCount();
      shown.face->node().SetActive(isOnBoard);
      if (isOnBoard) {
        const Ref<Slot>& slot = board.SpawnedSlots()[index];
        // The lowest slot is shown with the looks of the highest, as the boost would make it; the
        // board itself isn't touched.
        Show(slot == raised ? *board.Highest() : *slot, shown);
      }
      ++index;
    }
  }

  void Show(const Slot& slot, const ShownSlot& shown) {
    shown.face->layers = slot.face->layers;
    shown.text->paint = slot.text->paint;
    shown.text->SetText(slot.text->text());
    if (!shown.shield) return;
    const float threshold = Configs()->ShieldModel.Threshold;
    // A slot that pays exactly the threshold is shielded too. With a threshold of 1, a slot of 0.5
    // loses its own text and the shield over it says 1.
    const bool isLow = slot.Multiplier() <= threshold;
    shown.shield->SetActive(isLow);
    shown.shield->GetInChildren<Text>(true)->SetText(FormatArgument(threshold).Plain());
    if (isLow) shown.text->SetText("");
  }

  Ref<SlotController> _board;
};

// The upper edges of all slots are level; the more one pays, the longer it is.
ShownRow& AddShownRow(Node& picture) {
  auto& row = picture.Add<ShownRow>();
  for (int fromMiddle = -3; fromMiddle <= 3; ++fromMiddle) {
    // From 104 high in the middle to 131 at both ends. Moving the centre down by half the height
    // keeps the upper edge at -284: the centres lie at -336 and -349.5.
    const Vec2 size{124, 104.0f + 9 * static_cast<float>(std::abs(fromMiddle))};
    Node& slot = picture.AddChild(
        "Slot", Place::Center({142.0f * static_cast<float>(fromMiddle), -284 - size.y / 2}, size));
    auto& face = slot.Add<Panel>(34);
    row.slots.push_back({face, Label(slot, Place::Center({}, size), "", Type::Row.Sized(58))});
  }
  return row;
}

// Keeps a proportion of 480 to 500, so a width of 410 gives a height of about 427, which is the
// size of the shine that ShieldOffer lays over it.
Image& AddShownShield(Node& parent, Vec2 at, float width, float whiteness) {
  Image& shield =
      Picture(parent, Place::Center(at, {width, width * 500 / 480}), "art/rewards/shield-l", Tone::Light);
  // The callback refers to the image itself but copies whiteness, since that parameter ends with
  // this call.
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
  // Taken by reference, so that the shield is stored in the row, where Show looks for it.
  for (auto& slot : AddShownRow(picture).slots) {
    slot.shield = AddShownShield(slot.face->node(), {0, 18}, 136, 0.25f).node();
    Label(*slot.shield, Place::Center({0, 4}, {80, 70}), "", Type::Row.Sized(60).Toned(Tone::Abyss));
  }
  // The big shield reaches up to about -28 + 213 = 185, so both chips seem to bounce off its upper
  // edge.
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
  // This chip and the next two share one clock rhythm: as it reaches the gate, the others appear
  // beside it, and one chip becomes three.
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
  ShownRow& row = AddShownRow(picture);
  row.hasJackpot = true;
  // Arrives at 1488 downwards and goes on at 1500, so it seems to drop on into the jackpot slot
  // without a bounce.
  AddShownChip(picture, {0, 60}, {0, -1500});
  // Index 3 is the middle of the seven, where hasJackpot puts the board's lowest slot.
  Node& jackpot = row.slots[3].face->node();
  // Enlarged 2.6 times it is about 322 wide, with slots 142 apart, so it must come last to lie
  // over its neighbours.
  jackpot.SetAsLastSibling();
  jackpot.SetAnchoredPosition({0, -150});
  jackpot.SetScale(2.6f);
  AddSparks(picture);
}

}  // namespace gems
