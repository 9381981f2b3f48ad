/*
 * Shows a calendar of rewards and moves it on by a day with each claim. Each showing picks the
 * segment for the player's balance and works out today from the stored usage. The list then calls
 * back for its rows, and those cards and the separate last one are filled the same way, with a
 * state and a moment to appear. A claim comes back as an event, is stored and saved, and makes the
 * sun happy.
 */
#include "features/daily_reward/DailyRewardMenu.h"

#include <algorithm>

#include "features/daily_reward/Sun.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/events/FeatureEvents.h"
#include "foundation/util/DateUtils.h"
#include "platform/app/Clock.h"
#include "platform/canvas/Canvas.h"
#include "shell/config/GameConfigs.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"
#include "ui/tutorials/ITutorialService.h"
#include "ui/widgets/GemDisplay.h"

namespace gems {
namespace {

// Shows today's card until it is claimed.
class ClaimAssist : public IClickAssistProvider {
 public:
  Ref<Node> GetHintTarget() const override {
    for (const DailyRewardItem* card : node().GetAllInChildren<DailyRewardItem>()) {
      if (card->itemStates.state() == DailyRewardState::Current) return card->hintPlace;
    }
    return nullptr;
  }
};

}  // namespace

void DailyRewardMenu::OnCreate() { days->onFill.Add(*this, &DailyRewardMenu::FillRow); }

void DailyRewardMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  Subscribe(&DailyRewardMenu::OnDayRewardClaimed);

  // No segment for this balance: the one before stays.
  const auto current = Configs()->DailyRewardModel.GetCurrentSegment(Account().SoftCurrencyBalance());
  if (current.segment) _segment = *current.segment;
  const int count = static_cast<int>(_segment.Days.size());
  if (count == 0) return;
  // A shorter calendar than the last one begins anew.
  const int last = Account().DailyRewardUsage().LastClaimedDayIndex;
  // With 7 days, a last claim of 2 makes 3 today, and 5 makes 6, the last day. After 6, or for a
  // negative index, today is 0.
  _today = last >= 0 && last < count - 1 ? last + 1 : 0;

  // FillDay reads the segment, today, the start time and the token, so these are ready before the
  // list asks for rows.
  _intro = CancellationSource();
  _introStart = Clock::Get().ExactUnscaledTime();
  days->Setup(count - 1);
  // The last day is not in the list, so on that day the row before it comes into view: with 7
  // days, min(6, 5) / 3 gives row 1.
  if (count > 1) days->JumpTo(std::min(_today, count - 2) / days->itemsPerRow);
  FillDay(*lastDayRewardItem, count - 1);
  TutorialService().EnableClickAssist(*Get<ClaimAssist>());
}

void DailyRewardMenu::OnBeforeHide() {
  BaseMenu::OnBeforeHide();
  _intro.Cancel();
}

void DailyRewardMenu::FillRow(int index, ListRow& row) {
  int day = index * days->itemsPerRow;
  for (Node* card : static_cast<GridRow&>(row).Items()) FillDay(*card->Get<DailyRewardItem>(), day++);
}

void DailyRewardMenu::FillDay(DailyRewardItem& card, int day) {
  using enum DailyRewardState;
  card.Setup(_segment.Days[day], day, day < _today ? Unlocked : day == _today ? Current : Locked);
  // The moment is absolute, not a delay, so a row filled late, after a scroll, gets the same time
  // as if it had been there from the start.
  card.AppearAt(AppearTimeOf(day), _intro.token());
}

// First the days up to today's, whose lock then breaks open; then the later ones. Of a long calendar no more
// than ten take their turn.
double DailyRewardMenu::AppearTimeOf(int day) const {
  constexpr double kBetween = 0.06, kTodayAppears = 0.35, kLockBreaks = 0.5, kPause = 0.15;
  constexpr int kInTurn = 10;
  // With today at 3, days 0 to 3 come at 0, 0.06, 0.12 and 0.18 s. With today at 15, days 0 to 5
  // come together and today at 0.6 s.
  if (day <= _today) return _introStart + kBetween * std::max(day - std::max(_today - kInTurn, 0), 0);
  // With today at 3 this is 0.18 + 0.35 + 0.5 + 0.15 = 1.18 s, so day 4 comes then and day 5 at
  // 1.24 s.
  const double untilOpen = kBetween * std::min(_today, kInTurn) + kTodayAppears + kLockBreaks + kPause;
  return _introStart + untilOpen + kBetween * std::min(day - _today - 1, kInTurn);
}

void DailyRewardMenu::OnDayRewardClaimed(const DailyRewardClaimedEvent& claim) {
  const int day = claim.Item->dayIndex();
  DailyRewardUsage usage;  // after the last day the calendar begins anew
  if (day < Configs()->DailyRewardModel.GetVariantDayCount(Account().SoftCurrencyBalance()) - 1) {
    usage = {.LastClaimedDayIndex = day, .LastClaimedAt = DateUtils::CurrentUTCTimeToMillisecond()};
  }
  // The new usage is raised before the save, so that the save can contain it.
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::DailyRewardUsage, ToJson(usage)});
  Account().SaveData(false);  // together with the reward that is noted now
  onClaimed();
}

// --- The screen

void BuildDailyReward(Node& screen) {
  constexpr float kSheet = 1450, kLastDay = 248;
  auto& menu = screen.Add<DailyRewardMenu>();
  screen.Add<ClaimAssist>();
  screen.Add<Canvas>("Popup");
  Backdrop(screen, {.at = {0.5f, 0.78f}, .radius = {820, 760}, .strength = 0.1f});
  Sun& sun = AddSun(screen, kSheet);
  menu.onClaimed.Add(sun, &Sun::BeHappy);

  Node& sheet = RewardSheet(screen, kSheet);
  AddSunHands(sun, screen, kSheet);
  Label(sheet, Place::Top({0, -36}, {900, 100}), Localized("DAILY_REWARD.TITLE"), Type::ScreenTitle);

  // The edges leave room for today's card, which is larger than the others.
  const auto list = ScrollFrame(sheet, Stretch{40, kLastDay + 306, 40, 136});
  menu.days = list.view.node().Add<RecyclingList>();
  menu.days->itemsPerRow = 3;
  menu.days->rowTemplate = list.content.Build("Row", [](Node& row) {
    row.SetPlace(Place{.size = {1000, 372}});
    row.Add<GridRow>();
    // Three cards 300 wide with 30 between them take 960 of the row's 1000.
    for (const float x : {-330.0f, 0.0f, 330.0f}) row.Build("Day", BuildDayCard).SetAnchoredPosition({x, 0});
  });
  Node& last = sheet.Build("LastDay", [](Node& card) {
    card.SetPlace(Place::Bottom({0, kLastDay}, {920, 300}));
    BuildLastDayCard(card);
  });
  menu.lastDayRewardItem = last.Get<DailyRewardItem>();

  AddPopupBalance(screen, Place::TopLeft({32, -44}, {440, 104}));
  CloseButton(screen).onClick.Add(menu, &DailyRewardMenu::ReturnPreviousMenu);
  ComeAndGo(menu);
}

}  // namespace gems
