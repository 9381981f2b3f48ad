/*
 * Runs a single lane and builds its nodes. A loop sends the same vehicle past again and again
 * until its token is cancelled; a jump, or hay that holds, stops it. When the hen jumps, MakeWay
 * clears what is already past the barrier, and then either HoldBack and Land or RunOver follow.
 * Sign and hay each have one state that decides which of their nodes are shown. Setup has to come
 * first, since the model pointer is null until then.
 */
#include "games/board/pollarn/PollarnLane.h"

#include <algorithm>

#include "frame/characters/Hen.h"
#include "platform/data/Format.h"
#include "platform/tasks/Waits.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/theme/Blocks.h"
#include "ui/tooltips/TooltipManager.h"

namespace gems {
namespace {

constexpr Vec2 kBarrier{-170, -86};  // its foot
// Compared with the vehicle's middle, so one at 90 still counts as here and one at 101 as gone.
constexpr float kBehindHer = 100;    // a car that is here when she jumps is gone when she lands

}  // namespace

// --- Before she comes

void PollarnLane::Setup(const LaneModel& model, int index) {
  // Only the address is kept, so the model has to live as long as the lane uses it.
  _model = &model;
  _index = index;
  for (const auto& text : multiplierTexts) text->SetText(Format("x{0:0.##}", model.Multiplier));
  // The order matters: ResetLane renews the vehicle, and LetTrafficBegin then puts it somewhere on
  // the road.
  ResetLane();
  LetTrafficBegin();
}

// On a new road there is some already.
void PollarnLane::LetTrafficBegin() {
  // On a lane 1000 wide it begins anywhere between -500 and 500.
  vehicle->node().SetAnchoredX(Random::Default().Between(-0.5f, 0.5f) * node().Width());
  // It has to be driving before the loop starts, so that the loop waits for it to leave instead of
  // renewing it at once.
  vehicle->DriveAway(vehicle->AnySpeed());
  StartTraffic();
}

// Used for a new road, a new round and the lanes ahead after a hit. The hay goes inactive before
// the traffic starts, as hay that holds would stop it again.
void PollarnLane::ResetLane() {
  ShowSign(Sign::Ahead);
  SetGoldenHayState(GoldenHayState::InActive);
  barrier->SetActive(false);
  vehicle->Renew();
  StartTraffic();
}

// The old loop is cancelled first, or two of them would drive the same vehicle. The new token also
// ends with the node.
void PollarnLane::StartTraffic() {
  StopTraffic();
  _traffic = CancellationSource::Linked(DestroyToken());
  KeepDriving(_traffic.token()).Forget();
}

// Never returns by itself: only the token ends it. The pause is unscaled, so a changed time scale
// doesn't stretch it. onVehicleStarted is called without a check and must be set before the
// traffic starts.
Task<> PollarnLane::KeepDriving(CancellationToken token) {
  while (true) {
    co_await Until([this] { return !vehicle->IsDriving(); }, token);
    vehicle->Renew();
    co_await UnscaledDelay(Seconds(Random::Default().Between(0, 2)), token);
    onVehicleStarted(*this);
    vehicle->DriveAway(vehicle->AnySpeed());
  }
}

void PollarnLane::ShowSign(Sign sign) {
  signs.Set(sign);
  // Held shows the look of Next as well, so the warm one fades in over it and the sign is never
  // empty.
  if (sign == Sign::Held) Tween::Fade(heldSign, 1, 0.12s).From(0);
}

// --- What becomes of her

bool PollarnLane::IsProtected() const {
  return goldenHay.state() == GoldenHayState::Active || goldenHay.state() == GoldenHayState::Tutorial;
}

// The model draws first, even on a protected lane; hay only turns a death into a pass.
bool PollarnLane::DrawDeath() const { return _model->DrawDeath() && !IsProtected(); }

// Ends at once if the vehicle's front is still before the barrier at -170: that one can be held
// back or hit her. One with its front at -150 is hurried off, and the jump waits until its middle
// is beyond 100.
Task<> PollarnLane::MakeWay() {
  StopTraffic();
  if (!IsPastBarrier()) co_return;
  vehicle->DriveAway(PollarnVehicle::kKillSpeed);
  co_await Until([this] { return vehicle->Middle() > kBehindHer; }, DestroyToken());
}

void PollarnLane::HoldBack() {
  // Never sends it backwards: from -600 it drives up to -410, but one already at -350 stays there.
  if (!IsPastBarrier()) vehicle->DriveTo(std::max(stopsAt, vehicle->Middle()), vehicle->AnySpeed());
  // The hay stands where the barrier would come down, so it shakes instead.
  if (IsProtected()) {
    Tween::PunchScale(GoldenHayRect, 0.3f, 0.3s);
    return;
  }
  barrier->SetActive(true);
  Tween::MoveY(barrier, kBarrier.y, 0.6s, Ease::OutBounce).From(kBarrier.y + 100);
}

void PollarnLane::Land() {
  ShowSign(Sign::Held);
  // An earlier punch is finished first, so that the new one starts from the sign's full size.
  CompleteTweens(MultiplierObject);
  Tween::PunchScale(MultiplierObject, 0.25f, 0.35s, {.vibrato = 3});
}

// After one that has just passed there comes another.
Task<> PollarnLane::RunOver() {
  // The vehicle that MakeWay hurried off may still be driving. There is only one on each lane, so
  // it has to be gone before it can come again as the one that hits her.
  const auto isGone = [this] { return !vehicle->IsDriving(); };
  if (IsPastBarrier()) {
    co_await Until(isGone, DestroyToken());
    vehicle->Renew();
  }
  vehicle->DriveAway(PollarnVehicle::kKillSpeed);
  co_await Until(isGone, DestroyToken());
}

// --- The hay

void PollarnLane::PrepareAsNextLane() {
  // Without a draw the hay stays as it was, which after ResetLane is inactive.
  if (!_model->DrawGolden()) return;
  SetGoldenHayState(GoldenHayState::Ready);
  TooltipManager::ShowTooltip({.Message = Localized("GOLDEN_HAY.TOOLTIP"),
                               .Target = hayOffer,
                               .Placement = Tooltip::Placement::Top,
                               .ShowTime = 2s});
}

void PollarnLane::EndOffer() {
  if (IsGoldenHayReady()) SetGoldenHayState(GoldenHayState::InActive);
  // What was explained holds, as it was shown.
  if (goldenHay.state() == GoldenHayState::Tutorial) SetGoldenHayState(GoldenHayState::Active);
}

// Hay that holds also clears the lane: the loop ends and the vehicle is renewed. Leaving such a
// state doesn't start the traffic again; ResetLane does.
void PollarnLane::SetGoldenHayState(GoldenHayState state) {
  goldenHay.Set(state);
  if (!IsProtected()) return;
  StopTraffic();
  vehicle->Renew();
}

// --- How it looks

void LayOut(PollarnLane& lane) {
  Node& node = lane.node();
  // With the pivot in the middle, the lane's anchored position is its middle, which is what the
  // machine sets.
  node.SetPivot({0.5f, 0.5f});
  node.SetAnchors({0, 0}, {1, 0});
  node.SetSizeDelta({0, PollarnLane::kHeight});
  node.Add<TouchArea>();
  node.Add<UnseenLook>();
  node.Add<Button>().onClick.Add(lane, &PollarnLane::RequestMove);
}

void AddSign(PollarnLane& lane) {
  Node& sign = lane.node().AddChild("Sign", Place::Center({249, 0}, {190, 92}));
  lane.MultiplierObject = sign;
  // Each look has a text of its own, and Setup writes the multiplier into all of them. The panel
  // takes no touches, so a tap on it reaches the lane.
  const auto addLook = [&](const Lettering& type, auto body) -> Node& {
    Node& look = AddBody(sign, "Look", {}, 46, body);
    look.SetPlace(Stretch{});
    look.Get<Panel>()->touchable = false;
    lane.multiplierTexts.emplace_back(Label(look, Place::Center({}, {164, 80}), "", type));
    return look;
  };
  const auto cool = [](float raised, float lit, float top, float bottom, float width) {
    return [=](const Mood& mood) {
      return Panel::Layers{{.fill = mood.abyss.WithAlpha(0.7f), .shift = {0, -7}},
                           {.fill = {Mix(mood.body, mood.raised, raised), Mix(mood.raised, mood.light, lit)}},
                           Bodies::Rim(mood.light, top, bottom, width)};
    };
  };
  const auto warm = [](Color top, Color bottom, float shine, float blur, float rim) {
    return [=](const Mood&) {
      return Panel::Layers{Bodies::Shine(Warm::Ember.WithAlpha(shine), 8, blur, 8),
                           {.fill = Warm::Lip, .shift = {0, -8}},
                           {.fill = {top, bottom}},
                           Bodies::Rim(Color::Hex(0xFFF6DC), 0.3f, rim, 4)};
    };
  };
  using Sign = PollarnLane::Sign;
  lane.signs.Add(Sign::Ahead,
                 {addLook(Lettering{.size = 52, .tone = Tone::Dim}, cool(0.1f, 0, 0.12f, 0.5f, 3))});
  Node& next = addLook(Lettering{.size = 52}, cool(0.5f, 0.25f, 0.6f, 1, 5));
  lane.signs.Add(Sign::Next, {next});
  Node& held = addLook(Lettering{.size = 60, .tone = Tone::WarmInk},
                       warm(Color::Hex(0xFFB347), Color::Hex(0xFFF0C0), 1, 70, 1));
  lane.heldSign = held.Add<CanvasGroup>();
  lane.signs.Add(Sign::Held, {next, held});
  lane.signs.Add(Sign::Passed, {addLook(Lettering{.size = 52},
                                        warm(Color::Hex(0xC25A1C), Color::Hex(0xF08A32), 0.55f, 44, 0.5f))});
}

namespace {

void AddHay(PollarnLane& lane) {
  using State = PollarnLane::GoldenHayState;
  const Vec2 size = Sprite::Load("art/paths/hay").size();
  // The pivot is at the lower edge, so the hay stands on the same foot as the barrier.
  Node& place = lane.node().AddChild("Hay", {.at = kBarrier, .size = size, .pivot = {0.5f, 0}});
  lane.GoldenHayRect = place;
  const Place all = Place::Center({}, size);
  Node& active = place.AddChild("Active", all);
  Glow(active, Place::Center({}, size * 2.2f), Warm::Ember);
  Picture(active, all, "art/paths/hay");
  Node& offered = Picture(place, all, "art/paths/hay").node();
  offered.Get<Image>()->color.a = 0.55f;
  lane.hayOffer = offered;
  Button& video = Video(place, Place::Center({0, -8}, {90, 78}));
  AddRewardedVideo(video, AdPlaces::pollarn_golden_hay)
      .VideoCompleted.Add(
          lane, [&lane](const RewardedVideoShowCompleteArgs&) { lane.SetGoldenHayState(State::Active); });
  lane.goldenHay.Add(State::Ready, {offered, video.node()});
  lane.goldenHay.Add(State::Active, {active});
  lane.goldenHay.Add(State::Tutorial, {active, video.node()});
}

}  // namespace

// A kerb, and a line of light above it.
std::vector<Strip> PollarnGround(Color color, const Mood& mood) {
  // The line of light comes last because it shares the heights from 10 to 14 with the lane's
  // surface.
  return {{Mix(color, mood.abyss, 0.6f), 0, 10},
          {{Mix(color, mood.abyss, 0.3f), color}, 10, PollarnLane::kHeight},
          {mood.light.WithAlpha(0.3f), 10, 14}};
}

void BuildPollarnLane(Node& node) {
  auto& lane = node.Add<PollarnLane>();
  LayOut(lane);
  // Brighter where it leads.
  Node& lit = node.AddChild("NextStripes", Stretch{});
  lane.signs.Add(PollarnLane::Sign::Next, {lit});
  // The lit stripes lie exactly over the plain ones. Two layers of ink at 0.18 cover 1 - 0.82 *
  // 0.82, about 0.33, so the next lane stands out.
  for (Node* stripes : {&node, &lit}) {
    for (const float y : {69.0f, 7.0f, -55.0f}) {
      AddBody(*stripes, "Stripe", Place::Center({0, y}, {184, 34}), 12,
              [](const Mood& mood) { return Panel::Layers{{.fill = mood.ink.WithAlpha(0.18f)}}; });
    }
  }
  lane.vehicle = node.Build("Car", BuildPollarnCar).Get<PollarnVehicle>();
  lane.stopsAt = -410;
  lane.barrier = node.AddChild("Barrier", Place::Center(kBarrier, {}));
  Hang(*lane.barrier, "art/paths/barrier", {}, {48, 192});
  AddHay(lane);
  AddSign(lane);
}

}  // namespace gems
