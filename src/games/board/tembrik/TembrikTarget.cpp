#include "games/board/tembrik/TembrikTarget.h"

#include <cmath>

#include "foundation/layout/CircularLayoutUtils.h"
#include "platform/app/Clock.h"
#include "platform/base/Random.h"
#include "platform/data/Format.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr float kBoundaries[] = {430, 300, 170, 40}, kLabelRadii[] = {365, 235, 105};
constexpr float kTextSizes[] = {62, 60, 53};
constexpr float kAnglePadding = 3, kRadiusPadding = 12;  // what an arrow keeps from the edges
constexpr float kGap = 6, kStep = 9;
constexpr int kMostSectors = 30;

// The more a sector pays, the brighter it is.
struct SectorLook {
  float from;
  uint32_t dark, bright, ink;
};
constexpr SectorLook kLooks[] = {
    {50, 0xFFC861, 0xFFF6DC, 0x43170A}, {20, 0xFFB347, 0xFFE3A6, 0x43170A}, {9, 0xFF9A38, 0xFFCB6E, 0x43170A},
    {6, 0xEE7722, 0xFFA142, 0x43170A},  {4, 0xC8591A, 0xEC7E2A, 0xFFF6DC},  {3, 0xA0481A, 0xC9621F, 0xFFF3DD},
    {0, 0x7A3C1E, 0x96501F, 0xFFE6C8},
};

}  // namespace

// ---------------------------------------------------------------- a sector

void TembrikSector::Setup(const BaseChanceItem& item, const RingSector::Shape& shape, float labelRadius,
                          float textSize) {
  _multiplier = item.Multiplier;
  _probability = std::max(item.Probability, 0.0f);
  _shape = shape;
  lip->SetShape(shape);
  RingSector::Shape inner = shape;
  inner.gap += 3;
  face->SetShape(inner);
  inner.gap += kStep;
  step->SetShape(inner);

  const float middle = (shape.startAngle + shape.endAngle) / 2;
  CircularLayoutUtils::ApplyTo(text->node(), {CircularLayoutUtils::GetAnchoredPosition(middle, labelRadius), middle});
  text->node().SetScale(1);
  text->style.size = textSize * (_multiplier > 0 ? 1 : 0.75f);
  text->SetText(Format("X{0:0.###}", _multiplier));

  const Mood& mood = MoodOf(node());
  if (_multiplier <= 0) {
    return Paint(Mix(mood.body, mood.raised, 0.15f), Mix(mood.body, mood.raised, 0.35f), mood.dim.WithAlpha(0.7f));
  }
  const auto* look = std::ranges::find_if(kLooks, [this](const SectorLook& one) { return _multiplier >= one.from; });
  Paint(Color::Hex(look->dark), Color::Hex(look->bright), Color::Hex(look->ink));
}

void TembrikSector::Paint(Color dark, Color bright, Color ink) {
  KillTweens(step);
  KillTweens(text);
  lip->color = Mix(dark, Color::Black(), 0.42f);
  face->color = dark;
  step->color = bright;
  text->color = ink;
}

void TembrikSector::Flash() {
  CompleteTweens(step);
  CompleteTweens(text);
  CompleteTweens(text->node());
  const bool isWin = _multiplier > 0;
  const Mood& mood = MoodOf(node());
  const Color usual = step->color;
  Tween::Tint(step, usual, 1.2s, Ease::InQuad).From(isWin ? Warm::Core : Mix(usual, mood.light, 0.25f));
  Tween::Tint(text, text->color, 1.2s, Ease::InQuad).From(isWin ? Warm::Ink : mood.ink);
  Tween::Scale(text->node(), 1, 1.2s, Ease::InQuad).From(isWin ? 1.3f : 1.5f);
}

Vec2 TembrikSector::RandomPoint() const {
  Random& random = Random::Default();
  const float inner = _shape.innerRadius + kRadiusPadding, outer = _shape.outerRadius - kRadiusPadding;
  const float angle = random.Between(_shape.startAngle + kAnglePadding, _shape.endAngle - kAnglePadding);
  return CircularLayoutUtils::GetAnchoredPosition(angle, std::sqrt(random.Between(inner * inner, outer * outer)));
}

// ---------------------------------------------------------------- the target

void TembrikTarget::Setup(const TembrikRiskModel& model, float spinSpeed) {
  if (!_pool) _pool = ObjectPool<TembrikSector>(sectorTemplate, *sectorTemplate->node().parent(), 0, kMostSectors);
  _pool.ResetPool();
  _sectors.clear();
  _spinSpeed = spinSpeed;
  for (size_t ring = 0; ring < model.Rings.size(); ++ring) {
    const auto& items = model.Rings[ring];
    const float angle = 360.0f / static_cast<float>(items.size());
    for (size_t i = 0; i < items.size(); ++i) {
      const float start = angle * static_cast<float>(i);
      const RingSector::Shape shape{kBoundaries[ring + 1], kBoundaries[ring], start, start + angle, kGap};
      TembrikSector& sector = *_sectors.emplace_back(_pool.GetObject());
      sector.Setup(items[i], shape, kLabelRadii[ring], kTextSizes[ring]);
    }
  }
}

void TembrikTarget::Recoil() {
  CompleteTweens(node());
  Tween::PunchScale(node(), -0.035f, 0.3s, {.vibrato = 3});
}

void TembrikTarget::OnUpdate() {
  const float degrees = spinRoot->rotation().z + _spinSpeed * Clock::Get().DeltaTime().count();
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
  sector.text = Label(node, Place::Center({}, {150, 90}), "", Lettering{});
}

}  // namespace

TembrikTarget& AddTembrikTarget(Node& parent, const Place& place) {
  Node& node = parent.AddChild("Target", place);
  auto& target = node.Add<TembrikTarget>();
  AddBody(node, "Shadow", Place::Center({0, -14}, {914, 914}), Panel::kPill,
          [](const Mood&) { return Panel::Layers{{.fill = Color::Hex(0x140D04)}}; });
  target.spinRoot = node.AddChild("SpinRoot", Place::Center({}, place.size));
  Picture(*target.spinRoot, Place::Center({}, {960, 960}), "art/skill/trunk");
  target.sectorTemplate = target.spinRoot->Build("Sector", BuildSector).Get<TembrikSector>();
  target.sectorTemplate->node().SetActive(false);
  return target;
}

}  // namespace gems
