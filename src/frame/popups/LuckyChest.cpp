/*
 * Drops a closed chest in, opens it after a rewarded video and pays its content at the latest when
 * the popup closes. OpenChest fixes the reward in _currentReward. Collect, hiding and quitting all
 * end in Pay, which empties that field first and so pays once. Both animations share
 * _currentChestAnimation, so one can finish or stop the other, while chestStates switches between
 * the nodes of the closed and the open chest. BuildLuckyChest puts the scene together from back to
 * front and ends in the closed state.
 */
#include "frame/popups/LuckyChest.h"

#include <utility>

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/FeatureEvents.h"
#include "foundation/events/PlayEvents.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/MeshGraphic.h"
#include "platform/tween/Sequence.h"
#include "services/analytics/AnalyticFactory.h"
#include "services/feedback/FeedbackManager.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/effects/GemFlight.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/FitsRoom.h"
#include "ui/widgets/GemDisplay.h"

namespace gems {

void LuckyChestMenu::OnCreate() {
  BaseMenu::OnCreate();
  // Read once, before an animation has moved the chest. The drop, the opening and the reset all
  // measure from this height.
  _restY = chestContainer->anchoredPosition().y;
}

// Without a reward for the player's balance there is no chest: the error keeps the popup closed.
void LuckyChestMenu::OnBeforeShow(const MenuParam& param) {
  BaseMenu::OnBeforeShow(param);
  // The result is not kept: OpenChest asks again, so the reward goes by the balance at the time of
  // opening.
  NextReward();
}

void LuckyChestMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  Subscribe(&LuckyChestMenu::OnRewardedCompleted);
  _isClaimed = false;
  // Resetting comes first: it puts the chest at rest, and the drop then lifts it to its starting
  // height.
  ResetState();
  PlayChestDropAnimation();
}

void LuckyChestMenu::OnBeforeHide() {
  // Has to come before the analytics call, since Pay sets _isClaimed. A chest that was opened and
  // then closed without a tap on collect is therefore reported as claimed.
  Pay();
  AnalyticFactory::Instance().LuckyChestRewardClaimed(_isClaimed);
  BaseMenu::OnBeforeHide();
}

// --- The reward

ProductItem LuckyChestMenu::NextReward() const {
  return Configs()->LuckyChest.GetReward(Account().SoftCurrencyBalance(), Account().LastLuckyChestIndex());
}

void LuckyChestMenu::OnRewardedCompleted(const RewardedVideoCompleteEvent& video) {
  if (!video.Args.IsSuccess() || video.Args.Place != NameOf(AdPlaces::lucky_chest_rewarded)) return;
  // One showing opens one chest. _currentReward blocks a second video between opening and payment,
  // _isClaimed blocks it from payment until the next showing.
  if (!_currentReward && !_isClaimed) OpenChest();
}

void LuckyChestMenu::OpenChest() {
  // Kept as a value from here on, so the amount shown is the amount paid, even if the balance
  // changes before the player collects.
  _currentReward = NextReward();
  if (_currentReward->ProductType == ProductType::Gem) {
    // The promise stays open until Pay closes it with the same id. Other product types leave the
    // id at None.
    _stake = OpenStakes::Get().Promise(_currentReward->Value, EconomyPlace::LuckyChest);
  }
  rewardText->ShowAmount(_currentReward->Value);
  PlayChestOpenAnimation();
}

void LuckyChestMenu::Collect() {
  if (!_currentReward) return;
  // Paid before leaving. The hide that follows calls Pay again, which then finds no reward.
  Pay();
  ReturnPreviousMenu();
}

void LuckyChestMenu::Pay() {
  // Emptied before anything is raised, so a call that comes back here through an event or the
  // closing popup returns at once.
  const auto reward = std::exchange(_currentReward, std::nullopt);
  if (!reward) return;
  _isClaimed = true;
  OpenStakes::Get().Close(std::exchange(_stake, OpenStakes::Id::None));
  Raise(GemPurchasedEvent{.Items = {*reward}, .Place = EconomyPlace::LuckyChest});
  FlyGemsToBalance(rewardText->node());
  Raise(PlayerDataUpdateRequestEvent{
      PlayerDataKeys::LastLuckyChestIndex,
      Configs()->LuckyChest.GetNextIndex(Account().SoftCurrencyBalance(), Account().LastLuckyChestIndex())});
  Raise(LuckyChestEvent{*reward});
}

// --- What the chest does

void LuckyChestMenu::ResetState() {
  // Has to go first, or a running animation would overwrite the values set below.
  _currentChestAnimation.Kill();
  // Ray, reward and button are hidden by a scale of zero, not switched off, because the animations
  // grow them from there.
  ray->SetScale(0);
  rewardText->node().SetScale(0);
  rewardedButton->node().SetScale(0);
  chestContainer->SetScale(1);
  chestContainer->SetRotation(0);
  chestContainer->SetAnchoredY(_restY);
  chestStates.Set(ChestState::Closed);
}

// The button comes after the chest, so that a hasty tap never starts a video.
void LuckyChestMenu::PlayChestDropAnimation() {
  const Ref<Node>& chest = chestContainer;
  chest->SetAnchoredY(_restY + 1000);
  chest->SetScale(0.8f);
  // The three parts take 0.6, 0.2 and 0.4 seconds, together the 1.2 seconds of the fall. The chest
  // stretches on its way down, flattens and springs back to its size.
  Sequence stretch;
  stretch.Append(Tween::Scale(chest, {0.9f, 1.2f}, 0.6s, Ease::InSine));
  stretch.Append(Tween::Scale(chest, {1.2f, 0.8f}, 0.2s, Ease::OutSine));
  stretch.Append(Tween::Scale(chest, 1, 0.4s, Ease::OutElastic));

  Sequence drop;
  drop.Append(Tween::MoveY(chest, _restY, 1.2s, Ease::OutBounce));
  drop.Join(stretch);
  // Two loops of half a second swing the chest to -15 degrees and back, so it stands straight
  // again after 1 second, before the fall ends.
  drop.Join(Tween::Rotate(chest, -15, 0.5s, Ease::InOutSine).Loops(2, Loop::BackAndForth));
  drop.Append(Tween::Scale(ray, 1, 0.35s, Ease::OutCirc));
  drop.Join(Tween::Scale(rewardedButton->node(), 1, 0.35s, Ease::OutBack));
  _currentChestAnimation = drop;
}

void LuckyChestMenu::PlayChestOpenAnimation() {
  const Ref<Node>& chest = chestContainer;
  // The video may end while the chest is still dropping. Completing the drop puts the chest at
  // rest and the button at full size, which is why the button is hidden only afterwards.
  _currentChestAnimation.Complete();
  rewardedButton->node().SetScale(0);

  Sequence rock;
  // The last angle is zero, so the rocking leaves the chest upright. Four turns of 0.1 seconds,
  // inserted at 0.7, end at 1.1.
  for (const float angle : {10.0f, -10.0f, 5.0f, 0.0f}) {
    rock.Append(Tween::Rotate(chest, angle, 0.1s, Ease::InOutSine));
  }
  Sequence open;
  // The times are counted from the start of the sequence: half a second of rest, a squash until
  // 0.7, then the jump until 1.0.
  open.Insert(0.5s, Tween::Scale(chest, {1, 0.85f}, 0.2s, Ease::InSine));
  open.Insert(0.7s, Tween::MoveY(chest, _restY + 30, 0.3s, Ease::OutSine));
  open.Insert(0.7s, Tween::Scale(chest, 1.2f, 0.3s, Ease::OutBack));
  open.Insert(0.7s, rock);
  // Lid, gems and buttons are swapped at 0.9, in the middle of the jump, where the movement covers
  // the sudden change.
  open.CallAt(0.9s, {*this, [this] {
                       chestStates.Set(ChestState::Open);
                       fountain->Burst();
                       FeedbackManager::Provider().Feed(Feedback::Success);
                     }});
  open.Insert(0.9s, Tween::Scale(rewardText->node(), 1, 0.5s, Ease::OutBack));

  // Follows the inserted parts, the last of which, the reward text, ends at 1.4 seconds. The chest
  // lands at 1.65 and has settled at 2.15.
  open.Append(Tween::MoveY(chest, _restY, 0.25s, Ease::InSine));
  open.Append(Tween::Scale(chest, 1, 0.5s, {Ease::OutElastic, 1.2f, 0.5f}));
  // An even number of loops brings the scale back to 1.
  open.Append(Tween::Scale(chest, 1.05f, 0.15s, Ease::InOutSine).Loops(4, Loop::BackAndForth));
  _currentChestAnimation = open;
}

// --- The screen

namespace {

// Where the chest stands, and how high its opening is above that.
constexpr float kGround = 520, kOpening = 300;
constexpr Vec2 kChestPicture{720, 640};

Place AboveGround(Vec2 at, Vec2 size) { return {.anchor = {0.5f, 0}, .at = at, .size = size}; }

// Covers what is behind: added to violet, warm light would turn pink.
Panel& WarmFog(Node& parent, const Place& place, Color color) {
  Panel& fog = Glow(parent, place, color);
  fog.layers[0].additive = false;
  return fog;
}

// Light that leaves the opening in four steps.
Node& AddRays(Node& stage) {
  // Half the width at the opening, half the width at the far end, and the height of each step. The
  // narrower steps are stronger, and as their light adds up, the middle is the brightest.
  constexpr struct {
    float below, above, height, alpha;
  } kSteps[] = {
      {262, 640, 960, 0.13f}, {216, 480, 920, 0.16f}, {170, 330, 880, 0.19f}, {120, 190, 800, 0.24f}};
  // The node has no size and sits at the opening, so scaling the ray from zero makes it grow out
  // of the chest.
  Node& node = stage.AddChild("Rays", AboveGround({0, kOpening}, {}));
  auto& rays = node.Add<MeshGraphic>();
  rays.touchable = false;
  rays.additive = true;
  for (const auto& step : kSteps) {
    // Indices count over the whole mesh. The second step starts at point 4 and so gets the
    // triangles 4, 5, 6 and 4, 6, 7.
    const auto first = static_cast<uint16_t>(rays.points.size());
    const Color near = Warm::Main.WithAlpha(step.alpha), far = Warm::Main.WithAlpha(0);
    rays.points.push_back({.at = {-step.below, 0}, .color = near});
    rays.points.push_back({.at = {step.below, 0}, .color = near});
    rays.points.push_back({.at = {step.above, step.height}, .color = far});
    rays.points.push_back({.at = {-step.above, step.height}, .color = far});
    for (const int corner : {0, 1, 2, 0, 2, 3}) rays.indices.push_back(static_cast<uint16_t>(first + corner));
  }
  return node;
}

struct GemSpot {
  float x, y, size, turn;  // from the middle of the opening
};

Node& AddGems(Node& parent, const Place& place, std::initializer_list<GemSpot> spots) {
  Node& gems = parent.AddChild("Gems", place);
  for (const GemSpot& spot : spots) {
    Gem(gems, Place::Center({spot.x, spot.y}, {spot.size, spot.size})).node().SetRotation(spot.turn);
  }
  return gems;
}

// Leap out of the opening one after the other, and hang in the air.
class LeapingGems : public Component {
 public:
  void OnCreate() override {
    // The places are noted before OnEnable moves the gems, so the children must have been added
    // before this component.
    for (Node* gem : node().children()) _places.push_back(gem->anchoredPosition());
  }
  // Runs at each switch to the open state, so the leap is replayed for every chest. With six gems
  // the last one starts after 300 ms.
  void OnEnable() override {
    Seconds delay = 0s;
    for (size_t i = 0; i < _places.size(); ++i, delay += 60ms) {
      const Ref<Node> gem = node().children()[i];
      const Vec2 place = _places[i];
      // Sideways and upward movement are separate tweens with different easing, which bends the
      // path of the gem into an arc.
      Tween::MoveX(gem, place.x, 0.5s, Ease::OutSine).From(0).Delay(delay).EndWith(node());
      Tween::Scale(gem, 1, 0.4s, Ease::OutBack).From(0).Delay(delay).EndWith(node());
      Sequence leap;
      leap.Wait(delay);
      leap.Append(Tween::MoveY(gem, place.y, 0.5s, Ease::OutBack).From(0));
      // The hovering starts only after the leap, since both move the gem vertically. Gem and place
      // are captured by value because this runs long after the loop has ended.
      leap.OnComplete({gem, [gem, place] {
                         Tween::MoveY(gem, place.y + 8, 1s, Ease::InOutSine)
                             .Loops(kEndless, Loop::BackAndForth)
                             .EndWith(gem);
                       }});
      leap.EndWith(node());
    }
  }

 private:
  std::vector<Vec2> _places;
};

}  // namespace

void BuildLuckyChest(Node& screen) {
  using State = LuckyChestMenu::ChestState;
  auto& menu = screen.Add<LuckyChestMenu>();
  screen.Add<Room>(Moods::Violet);
  screen.Add<Canvas>("Popup");
  Backdrop(screen, {.at = {0.5f, 0.573f}, .radius = {820, 880}, .strength = 0.12f});

  Node& stage = AddStageOn(kGround, screen, {900, 1240}, 1.2f);
  // Behind the chest
  Node& light = stage.AddChild("Light", AboveGround({0, kOpening + 120}, {}));
  WarmFog(light, Place::Center({}, {1640, 1520}), Color::Hex(0x9C3F0C));
  WarmFog(light, Place::Center({}, {1040, 960}), Color::Hex(0xE87A1C, 0.9f));
  menu.ray = AddRays(stage);
  WarmFog(stage, AboveGround({0, -10}, {860, 100}), Moods::Violet.abyss.WithAlpha(0.9f));

  menu.chestContainer = stage.AddChild("Chest", Place::Bottom({}, {kChestPicture.x, 600}));
  // The slant has a node of its own: the animations turn the outer one and bring it back to zero,
  // which would wipe out the 3 degrees.
  Node& chest = menu.chestContainer->AddChild("Aslant", Place::Bottom({}, {kChestPicture.x, 600}));
  chest.SetRotation(3);
  // The picture is 640 high and hangs from the top of a node of 600, so its foot reaches 40 below
  // the node.
  const Place picture = Place::Top({}, kChestPicture), opening = Place::Bottom({0, kOpening}, {});
  // The order matters: the gems lie between back and front and so seem to be inside. The front is
  // in neither state list, since it is seen in both.
  Node& lid = Picture(chest, picture, "art/rewards/chest-lid").node();
  Node& back = Picture(chest, picture, "art/rewards/chest-back").node();
  Node& inside = AddGems(chest, opening,
                         {{-140, 70, 136, 20},
                          {142, 72, 136, -18},
                          {0, 120, 164, -6},
                          {-74, 40, 140, -14},
                          {80, 38, 142, 12},
                          {-186, 10, 122, 34},
                          {188, 10, 122, -30},
                          {0, 16, 146, 6}});
  Picture(chest, picture, "art/rewards/chest-front");

  // Children of the stage, not of the chest, so they don't rock and stretch with it. Being added
  // later, they fly in front of it.
  Node& leaping = AddGems(stage, AboveGround({0, kOpening}, {}),
                          {{-300, 250, 112, 24},
                           {292, 300, 120, -20},
                           {-372, 60, 92, 40},
                           {386, 130, 100, -34},
                           {-170, 370, 76, -12},
                           {176, 420, 66, 16}});
  leaping.Add<LeapingGems>();
  menu.fountain = stage.AddChild("Fountain", AboveGround({0, kOpening + 60}, {}))
                      .Add<ParticleBurst>(Pieces{.sprite = Sprite::Load("art/spark"),
                                                 .count = 36,
                                                 .colors = {Warm::Core, Warm::Light, Color::White()},
                                                 .life = {0.8f, 1.6f},
                                                 .size = {24, 60},
                                                 .endSize = 0.2f,
                                                 .area = {400, 60},
                                                 .spread = 110,
                                                 .speed = {600, 1500},
                                                 .drag = 1.5f,
                                                 .gravity = 500,
                                                 .spin = {-200, 200}});

  // Above it
  const Place headline = AboveGround({0, 945}, {1000, 240});
  Node& title = Label(stage, headline, Localized("LUCKY_CHEST.TITLE"), Type::Win.Sized(130)).node();
  // Shares its place with the title. The title goes with the closed state, and the amount has no
  // size until the chest opens.
  menu.rewardText = GemAmount(stage, headline, 0, Type::Win.Sized(220));
  AddPopupBalance(screen, Place::TopLeft({32, -44}, {440, 104}));
  CloseButton(screen).onClick.Add(menu, &LuckyChestMenu::ReturnPreviousMenu);

  auto& video = Video(screen, Spots::Play, Localized("LUCKY_CHEST.OPEN"));
  menu.rewardedButton = AddRewardedVideo(video, AdPlaces::lucky_chest_rewarded);
  // On the same spot as the video button; the state lists below decide which of the two is there.
  auto& collect = Primary(screen, Spots::Play, Localized("LUCKY_CHEST.COLLECT"));
  collect.onClick.Add(menu, &LuckyChestMenu::Collect);

  menu.chestStates.Add(State::Closed, {lid, title, video.node()});
  menu.chestStates.Add(State::Open, {light, back, inside, leaping, collect.node()});
  // Switches the open nodes off, so that the leaping gems get enabled, and start, only when the
  // chest opens.
  menu.chestStates.Set(State::Closed);
  ComeAndGo(menu);
}

}  // namespace gems
