/*
 * Lays out the rings of sectors, turns them and animates hits. TembrikTarget::Setup takes sectors
 * from a pool and gives each its slice, from which the sector derives its label, its colours and
 * the points an arrow may hit. The turning happens on spinRoot and the recoil on the node above
 * it, so neither disturbs the other. Effects on the same part first end those before them, as they
 * start from its current colour or scale.
 */
#include "games/board/tembrik/TembrikTarget.h"

#include <cmath>

#include "foundation/layout/CircularLayoutUtils.h"
#include "platform/app/Clock.h"
#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// A ring lies between two neighbouring boundaries, with its label halfway: (430 + 300) / 2 = 365
// for the outer one.
constexpr float kBoundaries[] = {430, 300, 170, 40}, kLabelRadii[] = {365, 235, 105};
constexpr float kTextSizes[] = {92, 84, 70}, kZeroSize = 0.6f;
constexpr float kTextMargin = 26;                        // to either side of it, along the ring
constexpr float kAnglePadding = 3, kRadiusPadding = 12;  // what an arrow keeps from the edges
constexpr float kGap = 5, kStep = 8;
// Three rings of ten sectors, the most that TembrikRiskModel::Validate lets through.
constexpr int kMostSectors = 30;

// The more a sector pays, the brighter it is.
struct SectorLook {
  float from;
  uint32_t dark, bright, ink;
};
// Must run from high to low, as the first row whose limit is reached is taken: x5 gets the row of
// 4. The 0 in the last row catches the other positive multipliers, such as x1.5.
constexpr SectorLook kLooks[] = {
    {50, 0xFFC861, 0xFFF6DC, 0x43170A}, {20, 0xFFB347, 0xFFE3A6, 0x43170A}, {9, 0xFF9A38, 0xFFCB6E, 0x43170A},
    {6, 0xF07C24, 0xFFAC4C, 0x43170A},  {4, 0xE0641A, 0xFF9236, 0x43170A},  {3, 0xC8501A, 0xF07424, 0xFFFAF0},
    {2, 0xAE3E14, 0xD9591C, 0xFFF6E6},  {0, 0x8C2F10, 0xB64416, 0xFFEEDA},
};

}  // namespace

// ---------------------------------------------------------------- a sector

void TembrikSector::Setup(const BaseChanceItem& item, const RingSector::Shape& shape, float labelRadius,
                          float textSize) {
  _multiplier = item.Multiplier;
  // Below 0 counts as 0, just as Validate sums it, so the draw gets no negative weight.
  _probability = std::max(item.Probability, 0.0f);
  _shape = shape;
  lip->SetShape(shape);
  RingSector::Shape inner = shape;
  // The same slice three times with gaps of 5, 8 and 16, so that each part leaves a rim of the one
  // beneath it.
  inner.gap += 3;
  face->SetShape(inner);
  inner.gap += kStep;
  step->SetShape(inner);

  CircularLayoutUtils::ApplyTo(text->node(),
                               {CircularLayoutUtils::GetAnchoredPosition(middle(), labelRadius), middle()});
  text->node().SetScale(1);
  text->style.size = textSize * (_multiplier > 0 ? 1 : kZeroSize);
  text->SetText(Format("X{0:0.###}", _multiplier));
  // The arc at the label less both margins: one of ten outer sectors spans 36 degrees, about 229
  // long, which leaves 177. A text 200 wide then shrinks to about 0.89 of its size. It is measured
  // after size and text are set, and is never enlarged.
  const float room = (shape.endAngle - shape.startAngle) * kDegToRad * labelRadius - 2 * kTextMargin;
  text->style.size *= std::min(1.0f, room / text->PreferredSize().x);

  const Mood& mood = MoodOf(node());
  if (_multiplier <= 0) {
    return Paint(Mix(mood.abyss, mood.body, 0.6f), Mix(mood.body, mood.raised, 0.12f),
                 mood.dim.WithAlpha(0.55f));
  }
  const auto* look =
      std::ranges::find_if(kLooks, [this](const SectorLook& one) { return _multiplier >= one.from; });
  Paint(Color::Hex(look->dark), Color::Hex(look->bright), Color::Hex(look->ink));
}

void TembrikSector::Paint(Color dark, Color bright, Color ink) {
  // A tint still running from Flash or Cheer would write over the new colours.
  KillTweens(step);
  KillTweens(text);
  lip->color = Mix(dark, Color::Black(), 0.42f);
  face->color = dark;
  step->color = bright;
  text->color = ink;
}

void TembrikSector::Flash() {
  // Brings colours and scale back to rest before they are read below; else a second hit during the
  // glow would take the glow for the usual colour and keep it.
  CompleteTweens(step);
  CompleteTweens(text);
  CompleteTweens(text->node());
  const bool isWin = _multiplier > 0;
  const Mood& mood = MoodOf(node());
  const Color usual = step->color;
  Tween::Tint(step, usual, 1.2s, Ease::InQuad).From(isWin ? Warm::Core : Mix(usual, mood.light, 0.25f));
  Tween::Tint(text, text->color, 1.2s, Ease::InQuad).From(isWin ? Warm::Ink : mood.ink);
  Tween::Scale(text->node(), 1, 1.2s, Ease::InQuad).From(isWin ? 1.3f : 1.5f);
  if (!isWin) return;
  CompleteTweens(node());
  Tween::PunchScale(node(), 0.08f, 0.4s, {.vibrato = 2, .elasticity = 0.3f});
}

void TembrikSector::Cheer(Seconds delay) {
  CompleteTweens(step);  // else it would come back to a colour on the way
  Tween::Tint(step, Mix(step->color, Warm::Light, 0.65f), 0.14s, Ease::OutSine)
      .Loops(2, Loop::BackAndForth)
      .Delay(delay);
}

Vec2 TembrikSector::RandomPoint() const {
  Random& random = Random::Default();
  // Picks the square of the radius evenly, as a ring has more area further out. In the outer ring
  // it lies between 312 and 418, and half the arrows land beyond about 369 rather than 365.
  const float inner = _shape.innerRadius + kRadiusPadding, outer = _shape.outerRadius - kRadiusPadding;
  const float angle = random.Between(_shape.startAngle + kAnglePadding, _shape.endAngle - kAnglePadding);
  return CircularLayoutUtils::GetAnchoredPosition(angle,
                                                  std::sqrt(random.Between(inner * inner, outer * outer)));
}

// ---------------------------------------------------------------- the target

void TembrikTarget::Setup(const TembrikRiskModel& model, float spinSpeed) {
  if (!_pool)
    _pool = ObjectPool<TembrikSector>(sectorTemplate, *sectorTemplate->node().parent(), 0, kMostSectors);
  // Takes all sectors back before new ones are handed out, so changing boards needs no more than
  // one target's worth. The list is filled ring by ring, and the machine's draw relies on that
  // order.
  _pool.ResetPool();
  _sectors.clear();
  _spinSpeed = spinSpeed;
  for (size_t ring = 0; ring < model.Rings.size(); ++ring) {
    const auto& items = model.Rings[ring];
    // Eight sectors get 45 degrees each, so the third runs from 90 to 135.
    const float angle = 360.0f / static_cast<float>(items.size());
    for (size_t i = 0; i < items.size(); ++i) {
      const float start = angle * static_cast<float>(i);
      const RingSector::Shape shape{kBoundaries[ring + 1], kBoundaries[ring], start, start + angle, kGap};
      TembrikSector& sector = *_sectors.emplace_back(_pool.GetObject());
      sector.Setup(items[i], shape, kLabelRadii[ring], kTextSizes[ring]);
    }
  }
}

void TembrikTarget::Recoil(Vec2 hitWorld) {
  constexpr float kDegreesPerUnit = -1.3f;
  // Just the sideways distance tilts the target: 2 units to the right give -2.6 degrees, 2 to the
  // left 2.6, and a hit straight above or below the centre none.
  const float right = hitWorld.x - node().WorldPosition().x;
  CompleteTweens(node());
  Tween::PunchScale(node(), -0.05f, 0.35s, {.vibrato = 3});
  Tween::PunchRotation(node(), kDegreesPerUnit * right, 0.5s, {.vibrato = 3});
}

void TembrikTarget::Cheer(const TembrikSector& hit) {
  constexpr Seconds kHalfRound = 0.5s;
  for (const auto& sector : _sectors) {
    if (sector == &hit || sector->multiplier() <= 0) continue;
    // The shorter way round: from 10 to 350 degrees it is 20, not 340, so that sector lights up
    // after 0.5 * 20 / 180, about 0.06 s. The opposite one comes last, after 0.5 s.
    const float away = std::abs(std::remainder(sector->middle() - hit.middle(), 360.0f));
    sector->Cheer(kHalfRound * (away / 180));
  }
}

void TembrikTarget::OnUpdate() {
  const float degrees = spinRoot->rotation().z + _spinSpeed * Clock::Get().DeltaTime().count();
  // Keeps the angle within one turn, so that it doesn't grow and lose precision; 368 becomes 8. A
  // negative speed keeps its sign.
  spinRoot->SetRotation(std::fmod(degrees, 360.0f));
}

// --- The template

namespace {

void BuildSector(Node& node) {
  node.SetPlace(Place::Center({}, {860, 860}));
  auto& sector = node.Add<TembrikSector>();
  const auto addPart = [&node]() -> RingSector& {
    auto& part = node.AddChild("Part", Stretch{}).Add<RingSector>();
    part.touchable = false;
    return part;
  };
  sector.lip = addPart();
  sector.face = addPart();
  sector.step = addPart();
  sector.text = Label(node, Place::Center({}, {300, 120}), "", Lettering{});
}

}  // namespace

TembrikTarget& AddTembrikTarget(Node& parent, const Place& place) {
  Node& node = parent.AddChild("Target", place);
  auto& target = node.Add<TembrikTarget>();
  // Only what is seen of it below the trunk.
  auto& shadow = node.AddChild("Shadow", Place::Center({0, -14}, {914, 914})).Add<RingSector>();
  // The shadow belongs to the outer node, not to spinRoot, so it stays in place while the trunk
  // turns.
  shadow.touchable = false;
  shadow.color = Color::Hex(0x140D04);
  shadow.SetShape({.innerRadius = 420, .outerRadius = 457, .startAngle = 85, .endAngle = 275});
  target.spinRoot = node.AddChild("SpinRoot", Place::Center({}, place.size));
  Picture(*target.spinRoot, Place::Center({}, {960, 960}), "art/skill/trunk");
  // The pool puts sectors under the template's parent, so building it here makes them all turn
  // with the trunk.
  target.sectorTemplate = target.spinRoot->Build("Sector", BuildSector).Get<TembrikSector>();
  target.sectorTemplate->node().SetActive(false);
  return target;
}

}  // namespace gems
