#include "services/notifications/InGameNotification.h"

#include <algorithm>

#include "foundation/events/AppEvents.h"
#include "foundation/events/Observer.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Screen.h"
#include "platform/controls/Button.h"
#include "platform/tasks/Waits.h"
#include "services/feedback/FeedbackManager.h"
#include "ui/menus/IMenuService.h"
#include "ui/theme/Notes.h"

namespace gems {
namespace {

constexpr Vec2 kSize{Spots::Width, 140};
// Its middle, from the upper edge.
constexpr float kOverTopBar = -98, kBelowTopBar = -268, kHiddenAt = 200;
constexpr Seconds kSlide = 0.5s;

// Only the home screen has no way back there.
float ShownAt() {
  const auto* menus = ServiceManager::TryGet<IMenuService>();
  return !menus || menus->CurrentMenu() == MenuType::Main ? kOverTopBar : kBelowTopBar;
}

}  // namespace

void InGameNotification::AddNotification(Args args) {
  if (auto* notifier = Instance()) notifier->Add(std::move(args));
}

void InGameNotification::RemoveNotificationByUniqueId(std::string_view uniqueId) {
  if (auto* notifier = Instance()) notifier->Remove(uniqueId);
}

void InGameNotification::Add(Args args) {
  if (const auto known = Find(args.uniqueId); known != _notificationList.end()) {
    known->text = std::move(args.text);
    return;
  }
  _notificationList.push_back(std::move(args));
  if (_show.completed()) _show = ShowAll();
}

void InGameNotification::Remove(std::string_view uniqueId) {
  const auto found = Find(uniqueId);
  if (found == _notificationList.end()) return;
  if (found == _notificationList.begin()) {
    SendAway();
  } else {
    _notificationList.erase(found);
  }
}

std::vector<InGameNotification::Args>::iterator InGameNotification::Find(std::string_view uniqueId) {
  return std::ranges::find_if(
      _notificationList, [&](const Args& args) { return !uniqueId.empty() && args.uniqueId == uniqueId; });
}

Task<> InGameNotification::ShowAll() {
  const CancellationToken token = DestroyToken();
  while (!_notificationList.empty()) {
    const auto next = std::ranges::max_element(_notificationList, {}, &Args::priority);
    std::rotate(_notificationList.begin(), next, next + 1);
    const Args toast = _notificationList.front();

    FeedbackManager::Provider().Feed(Feedback::Tooltip);
    _text->SetText(toast.text);
    _icon->sprite = Sprite::Load(toast.icon);
    _panel->SetActive(true);
    Get<Canvas>()->touchable = true;
    Tween::MoveY(_panel, ShownAt(), kSlide, Ease::OutCubic).From(kHiddenAt);

    _leaveAt = Clock::Get().ExactTime() + toast.showTime.count();
    co_await Until([this] { return Clock::Get().ExactTime() >= _leaveAt; }, token);
    Get<Canvas>()->touchable = false;  // the next tap is meant for what it has hidden
    KillTweens(_panel);
    co_await Tween::MoveY(_panel, kHiddenAt, kSlide, Ease::InCubic).Await(token);
    _panel->SetActive(false);

    _notificationList.erase(_notificationList.begin());
    toast.showComplete(" (toast)");
  }
}

// A note from the home screen, too, leaves the way back from the next one in sight. It doesn't go up again:
// gems may be on their way to the balance.
void InGameNotification::OnMenuChanged(const MenuChangedEvent& change) {
  if (change.To == MenuType::Main || Clock::Get().ExactTime() >= _leaveAt) return;
  // There it would cover what the round says, such as what was staked.
  if (change.To == MenuType::Result || change.To == MenuType::RewardCollect) return SendAway();
  KillTweens(_panel);
  Tween::MoveY(_panel, kBelowTopBar, kSlide, Ease::OutCubic);
}

void InGameNotification::OnCreate() {
  SingletonBehaviour::OnCreate();
  node().SetPlace(Stretch{});
  node().Add<Canvas>("Toast");
  node().Add<SafeArea>();
  const ToastParts toast = Toast(node(), {.anchor = {0.5f, 1}, .at = {0, kHiddenAt}, .size = kSize});
  _panel = toast.node;
  _panel->Add<TouchArea>();  // what it hides can't be pressed through it
  _panel->Add<Button>().onClick.Add(*this, &InGameNotification::SendAway);
  _text = toast.text;
  _icon = toast.icon;
  _panel->SetActive(false);
  Observer::Get<MenuChangedEvent>().Subscribe(*this, &InGameNotification::OnMenuChanged);
}

}  // namespace gems
