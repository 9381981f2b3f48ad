/*
 * Draws the path to the temple and what moves on and beside it, in one shared perspective: a prop
 * keeps a lane and a share of its time, and TempleWay turns these into a place and a scale.
 * BaseProp moves itself at each update; PropSpawner sends scenery past, and ObstacleSpawner rolls
 * boulders and reports a hit through a callback. The Add functions build the nodes and
 * switched-off templates, from which the pools are made later, in OnStart or at the first roll.
 */
#include "games/board/vestrel/TemplePath.h"

#include <algorithm>

#include "foundation/util/EnumerableUtils.h"
#include "platform/app/Clock.h"
#include "platform/base/Random.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Seconds kSceneryTime = 3s, kBoulderTime = 1.2s;
// The share must stay below 6.25 / 5.25, about 1.19, where WayAfter divides by zero. At 1.12 the
// way is about 3, some 1245 below the path's lower edge.
constexpr float kGone = 1.12f;  // by then the panel hides everything

struct Scenery {
  const char* picture;
  float nearest, furthest;  // lanes from the middle
  float size;
  Vec2 foot;  // from the picture's upper left corner
};
constexpr Scenery kSceneries[] = {
    {"art/tree", 2.2f, 3.2f, 1.9f, {80, 214}},         {"art/tree", 2.2f, 3.2f, 1.7f, {80, 214}},
    {"art/paths/idol", 2.0f, 2.2f, 1.15f, {90, 286}},  {"art/paths/pillar", 2.0f, 2.2f, 1.1f, {65, 286}},
    {"art/paths/fern", 1.95f, 2.4f, 1.0f, {100, 144}},
};

}  // namespace

// ---------------------------------------------------------------- what comes nearer

void BaseProp::Play(float lane, Seconds time, float startShare, float size) {
  _lane = lane;
  _time = time;
  _share = startShare;
  _size = size;
  // A prop from the pool may still be paused from its last use, as a boulder is after a hit.
  isPaused = false;
  node().SetAsFirstSibling();  // behind all that is nearer
  Place();
}

void BaseProp::OnUpdate() {
  if (isPaused) return;
  _share += Clock::Get().DeltaTime() / _time;
  Place();
  OnMoved();
  if (_share > kGone) node().SetActive(false);
}

void BaseProp::Place() {
  node().SetAnchoredPosition(TempleWay::PointAt(_lane, Way()));
  node().SetScale(TempleWay::SizeAt(Way()) * _size);
}

// ---------------------------------------------------------------- scenery

void PropSpawner::OnStart() {
  _pool = ObjectPool<SpriteProp>(propTemplate, *propTemplate->node().parent(), 20, 30);
  // Fills the way with ten props, at shares from 0.98 down to 0.08. The nearest comes first,
  // because each Play puts its prop behind the others. A step of 0.1 is 0.3 s of travel, much like
  // the pause between later ones.
  for (float share = 0.98f; share > 0; share -= 0.1f) Spawn(share);
  // Must follow the spawning, since Play sets each prop going.
  SetPaused(true);
}

void PropSpawner::OnUpdate() {
  if (_isPaused) return;
  _untilNext -= Clock::Get().DeltaTime();
  if (_untilNext > 0s) return;
  Spawn(0);
  _untilNext = Seconds(Random::Default().Between(0.25f, 0.4f));
}

void PropSpawner::Spawn(float startShare) {
  SpriteProp& prop = *_pool.GetObject();
  const Scenery& scenery = kSceneries[Random::Default().Whole(0, static_cast<int>(std::size(kSceneries)))];
  prop.image->sprite = Sprite::Load(scenery.picture);
  const Vec2 size = prop.image->sprite.size();
  prop.image->node().SetSize(size);
  // The foot is measured from the top and the pivot from the bottom, hence the 1 minus. With the
  // position at zero the picture stands on the prop's own point and grows from its foot.
  prop.image->node().SetPivot({scenery.foot.x / size.x, 1 - scenery.foot.y / size.y});
  prop.image->node().SetAnchoredPosition({});
  // Sides alternate, the first prop going left. The lanes begin at 1.95, outside the edge strip
  // that ends at 1.66.
  _isLeft = !_isLeft;
  const float lane = Random::Default().Between(scenery.nearest, scenery.furthest);
  prop.Play(_isLeft ? -lane : lane, kSceneryTime, startShare, scenery.size);
}

void PropSpawner::SetPaused(bool isPaused) {
  _isPaused = isPaused;
  for (SpriteProp* prop : _pool.GetActiveObjects()) prop->isPaused = isPaused;
}

PropSpawner& AddTempleProps(Node& scene) {
  Node& props = scene.AddChild("Props", Place::Bottom({}, {10, 0}));
  auto& spawner = props.Add<PropSpawner>();
  const auto build = [](Node& node) {
    node.SetPlace(Place::Bottom({}, {0, 0}));
    auto& prop = node.Add<SpriteProp>();
    Node& shadow = AddBody(node, "Shadow", Place::Center({}, {220, 52}), 0, [](const Mood& mood) {
      return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.8f)}};
    });
    shadow.Get<Panel>()->touchable = false;
    prop.image = node.AddChild("Picture", Place{}).Add<Image>();
    prop.image->touchable = false;
  };
  spawner.propTemplate = props.Build("Prop", build).Get<SpriteProp>();
  spawner.propTemplate->node().SetActive(false);
  return spawner;
}

// ---------------------------------------------------------------- boulders

// It hits a little before it would lie on her feet.
void RollingObstacleProp::OnMoved() {
  boulder->SetRotation(boulder->rotation().z - 420 * Clock::Get().DeltaTime().count());
  // Way 0.9 is reached at a share of about 0.98, roughly 1.18 s after the start. Without a
  // callback the boulder rolls on through.
  if (!_onHit || Way() < 0.9f) return;
  isPaused = true;
  // The callback is emptied before it runs, so it can't fire twice.
  std::exchange(_onHit, nullptr)();
}

Task<> RollingObstacleProp::PlayAsync(int lane, std::function<void()> onHit) {
  // Noted now, because _onHit is empty again after the hit and could no longer tell the two cases
  // apart.
  const bool hits = static_cast<bool>(onHit);
  _onHit = std::move(onHit);
  Play(static_cast<float>(lane), kBoulderTime, 0, 1.42f);
  const CancellationToken token = DestroyToken();
  // A boulder that misses ends when its node goes off, after 1.12 * 1.2 s, about 1.34 s. One that
  // hits ends its wait when OnMoved pauses it, then lies there for a second.
  co_await Until([this, hits] { return !node().active() || (hits && isPaused); }, token);
  if (!hits) co_return;
  co_await Delay(1s, token);
  node().SetActive(false);
}

Task<> ObstacleSpawner::PlayAsync(std::vector<int> lanes, int henLane, std::function<void()> onHit) {
  if (!_pool)
    _pool = ObjectPool<RollingObstacleProp>(obstacleTemplate, *obstacleTemplate->node().parent(), 3, 6);
  FeedbackManager::Provider().Feed(rollingSound, {.volume = 0.25f, .loop = true});
  std::vector<Task<>> rolling;
  for (const int lane : lanes) {
    // Lanes 0 to 2 become -1 to 1, as TempleWay counts from the middle. If henLane is not among
    // the lanes, nothing is hit.
    rolling.push_back(_pool.GetObject()->PlayAsync(lane - 1, lane == henLane ? onHit : nullptr));
  }
  co_await WhenAll(std::move(rolling));
  FeedbackManager::Provider().Stop(rollingSound);
}

ObstacleSpawner& AddBoulders(Node& scene) {
  Node& boulders = scene.AddChild("Boulders", Place::Bottom({}, {10, 0}));
  auto& spawner = boulders.Add<ObstacleSpawner>();
  spawner.rollingSound = Audio::Get().Clip("RollingLoop");
  const auto build = [](Node& node) {
    node.SetPlace(Place::Bottom({}, {0, 0}));
    auto& obstacle = node.Add<RollingObstacleProp>();
    AddBody(node, "Shadow", Place::Center({}, {300, 70}), 0, [](const Mood& mood) {
      return Panel::Layers{{.kind = Panel::Glow, .fill = mood.abyss.WithAlpha(0.95f)}};
    });
    for (const Vec2 at : {Vec2{-70, 190}, {60, 215}, {0, 260}, {-30, 310}}) {
      Node& dust = AddBody(node, "Dust", Place::Center(at, {190, 170}), 0, [](const Mood&) {
        return Panel::Layers{{.kind = Panel::Glow, .fill = Color::Hex(0xDDEBB0, 0.3f)}};
      });
      dust.SetAsFirstSibling();
    }
    obstacle.boulder = Picture(node, Place::Center({0, 104}, {220, 220}), "art/paths/boulder").node();
  };
  spawner.obstacleTemplate = boulders.Build("Boulder", build).Get<RollingObstacleProp>();
  spawner.obstacleTemplate->node().SetActive(false);
  return spawner;
}

// ---------------------------------------------------------------- the path

void TemplePath::Scroll(bool isRunning) {
  for (const auto& lane : lanes) {
    auto* scroll = lane->Get<UVScrollController>();
    isRunning ? scroll->PlayScroll() : scroll->StopScroll();
  }
}

void TemplePath::Light(std::optional<int> lane) {
  for (int i = 0; i < std::ssize(lanes); ++i) {
    // An empty optional equals no index, so without a lane all strips are dim.
    const bool isLit = i == lane;
    lanes[i]->corners = Corners::TopToBottom(Color::Hex(isLit ? 0xD3E68C : 0x9FB163),
                                             Color::Hex(isLit ? 0x8AA548 : 0x43562A));
  }
}

TemplePath& AddTemplePath(Node& scene) {
  constexpr float kTiles = 18, kHalfLane = 0.47f;
  // Down to the panel.
  constexpr float kBehind = 1 + TempleWay::kHen / (TempleWay::kHorizon - TempleWay::kHen);
  Node& node = scene.AddChild("Path", Place::Bottom({}, {TempleWay::kSize.x, TempleWay::kHorizon}));
  auto& path = node.Add<TemplePath>();
  const Vec2 size = node.Size();
  const auto corner = [&](float lane, float way) {
    const Vec2 at = TempleWay::PointAt(lane, way);
    return Vec2{0.5f + at.x / size.x, at.y / size.y};
  };
  const auto spread = [&](PerspectiveImage& strip, float left, float right) {
    // At kBehind, 1 + 44 / 636 or about 1.07, PointAt gives height 0, the node's lower edge; way 0
    // gives 680, its top.
    strip.bottomLeft = corner(left, kBehind);
    strip.bottomRight = corner(right, kBehind);
    strip.topLeft = corner(left, 0);
    strip.topRight = corner(right, 0);
    strip.touchable = false;
  };
  auto& edge = node.AddChild("Edge", Stretch{}).Add<PerspectiveImage>("art/paths/slab");
  spread(edge, -1.66f, 1.66f);
  edge.corners = MoodOf(scene).abyss.WithAlpha(0.75f);
  for (int lane = -1; lane <= 1; ++lane) {
    Node& strip = node.AddChild("Lane", Stretch{});
    auto& slabs = strip.Add<PerspectiveImage>("art/paths/slab");
    // Half a lane is 0.47 and not 0.5, which leaves 0.06 of a lane between strips, about 19 at the
    // hen, where the edge shows through.
    spread(slabs, static_cast<float>(lane) - kHalfLane, static_cast<float>(lane) + kHalfLane);
    slabs.tile = {size.x, size.y / kTiles};
    slabs.subdivisions = 2;
    auto& scroll = strip.Add<UVScrollController>();
    scroll.image = slabs;
    scroll.speed = {0, -6};
    scroll.StopScroll();
    path.lanes.emplace_back(slabs);
  }
  path.Light(1);
  return path;
}

}  // namespace gems
