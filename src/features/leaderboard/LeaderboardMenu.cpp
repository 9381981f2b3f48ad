/*
 * Runs the leaderboard screen, where a state decides which panels are seen. UpdateViewAsync()
 * finds the state: offline comes first, then the profile editor for a player without a name, then
 * loading, which ends in the board or in a notice. A new run cancels the one before, and hiding
 * the menu cancels the last, so that a late answer can't change a screen that has moved on. The
 * choice of a flag is a side path from the editor and back to it.
 */
#include "features/leaderboard/LeaderboardMenu.h"

#include <algorithm>

#include "features/leaderboard/Leaderboards.h"
#include "features/leaderboard/ListBelowHero.h"
#include "foundation/events/EconomyEvents.h"
#include "foundation/util/DateUtils.h"
#include "frame/lobby/AccountLinking.h"
#include "frame/screens/Host.h"
#include "platform/canvas/Canvas.h"
#include "platform/services/Device.h"
#include "platform/tasks/Waits.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

constexpr Seconds kLongestWait = 10s;

}  // namespace

void LeaderboardMenu::OnCreate() { list->onFill.Add(*this, &LeaderboardMenu::FillRow); }

void LeaderboardMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  Hear(RemoteConfigManager::OnConfigChanged(), &LeaderboardMenu::OnConfigChanged);
  Subscribe(&LeaderboardMenu::OnPlayerDataChanged);
  UpdateViewAsync().Forget();
}

void LeaderboardMenu::OnBeforeHide() {
  BaseMenu::OnBeforeHide();
  // A refresh may still be under way. Its run sees the cancelled token when it wakes and leaves
  // the states alone.
  _update.Cancel();
  _countdown.Stop();
}

void LeaderboardMenu::ReturnPreviousMenu() {
  // Going back from the flags leads to the editor and drops the choice, since only OnFlagChosen()
  // passes it on.
  if (states.state() != States::FlagSelection) return BaseMenu::ReturnPreviousMenu();
  states.Set(States::EditProfile);
}

void LeaderboardMenu::OnConfigChanged() {
  // The question lies over the board, so it is asked only while the board is there. In the editor
  // it would push the form away in the middle of typing.
  if (states.state() == States::Ready) states.Set(States::Reload);
}

void LeaderboardMenu::OnPlayerDataChanged(const PlayerDataUpdateRequestEvent& change) {
  // With a name set, the update no longer stops at the profile editor and goes on to load the
  // board.
  if (change.Key == PlayerDataKeys::IsNameSet) UpdateViewAsync().Forget();
}

// --- The board

Task<> LeaderboardMenu::UpdateViewAsync() {
  _update.Cancel();
  // Linked, so that destroying the menu ends the run as well.
  _update = CancellationSource::Linked(DestroyToken());
  // Kept as a local: a later run puts a new source into _update, and asking that one would let the
  // old run pass as not cancelled.
  const CancellationToken token = _update.token();
  if (!Device::Get().IsOnline()) co_return states.Set(States::Offline);
  if (!Account().IsNameSet()) {
    states.Set(States::EditProfile);
    co_return profileEditor->Open();
  }

  states.Set(States::Loading);
  auto& leaderboards = ServiceManager::Get<Leaderboards>();
  const Task<bool> refresh = leaderboards.RefreshAsync();
  const double latest = Clock::Get().ExactTime() + kLongestWait.count();
  // Ends with the refresh or after 10 s, whichever comes first. The refresh itself isn't stopped
  // by this.
  co_await Until([&] { return refresh.completed() || Clock::Get().ExactTime() >= latest; });
  if (token.cancelled()) co_return;
  // The notice isn't the last word. An answer after 14 s still brings the board, unless another
  // run or hiding the menu has cancelled this one.
  if (!refresh.completed()) states.Set(States::Unavailable);
  const bool isRead = co_await refresh;  // may still come
  if (token.cancelled()) co_return;
  isRead ? ShowBoard(leaderboards.First()) : states.Set(States::Unavailable);
}

// Expects the player among the entries, where ToEntries() puts him even without a score, since the
// one that is found is read straight away.
void LeaderboardMenu::ShowBoard(const Leaderboard& board) {
  _entries = board.entries();
  const auto player = std::ranges::find(_entries, true, &LeaderboardEntry::IsCurrentPlayer);
  for (const auto& row : pinnedRows) row->Show(*player);
  // OnPinnedRowClicked() uses this index too, to scroll to the player's own row.
  list->userDataIndex = static_cast<int>(player - _entries.begin());
  list->Setup(static_cast<int>(_entries.size()));
  states.Set(States::Ready);
  // Goes as far as the rows in sight and not to the end of the entries, as the list doesn't hold a
  // row for each of them.
  for (int i = 0; i < list->endShown(); ++i) static_cast<LeaderboardRow*>(list->Row(i))->Rise(i);

  // Without a reset time this is 0 minus the present, so it is negative and hides the countdown,
  // just as a time that has passed does.
  const int64_t remaining = board.NextResetMs().value_or(0) - DateUtils::CurrentUTCTimeToMillisecond();
  countdownText->node().parent()->SetActive(remaining > 0);
  _countdown.Stop();
  if (remaining > 0) _countdown.Start(static_cast<double>(remaining));
}

void LeaderboardMenu::ShowRemainingTime() { countdownText->SetText(_countdown.ToStringHHDDMM()); }

void LeaderboardMenu::FillRow(int index, ListRow& row) {
  static_cast<LeaderboardRow&>(row).Show(_entries[index]);
}

void LeaderboardMenu::OnPinnedRowClicked() {
  list->ScrollTo(list->userDataIndex, 2s, RecyclingList::Align::Center)
      .OnComplete({*this, [this] {
                     // Looks the row up after the 2 s of scrolling. Before that, the player's
                     // place may be far out of sight and have no row.
                     if (ListRow* own = list->Row(list->userDataIndex))
                       static_cast<LeaderboardRow*>(own)->LightUp();
                   }});
}

// --- The player's flag

void LeaderboardMenu::OnFlagClicked() {
  states.Set(States::FlagSelection);
  flagPicker->Open(Account().CountryCode());
}

void LeaderboardMenu::OnFlagChosen() {
  // Goes out before the editor is told to show the flag, because ShowFlag() is given no code.
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::CountryCode, flagPicker->chosen()});
  profileEditor->ShowFlag();
  states.Set(States::EditProfile);
}

// --- The screen

namespace {

// Later children are painted over earlier ones: first the back of the cup, then the gems, then the
// front. That is why the gems seem to lie inside.
void AddTrophy(Node& board) {
  AddWarmth(board, Place::Top({0, 120}, {1120, 840}));
  AddHalos(board, Place::Top({0, -290}, {}), {500, 720, 980}, Halos::Shape::Gem, Warm::Ember);
  constexpr Vec2 kCup{280, 289};
  Node& trophy = board.AddChild("Trophy", Place::Top({0, -176}, kCup));
  Picture(trophy, Place::Center({}, kCup), "art/shell/trophy-back");
  // From the upper left corner. The last ones lie in front.
  constexpr struct {
    float x, y, size, turn;
  } kGems[] = {{86, 38, 66, 24},  {194, 38, 66, -24}, {56, 64, 62, 10}, {226, 64, 62, -14},
               {140, 30, 88, -4}, {104, 70, 64, -16}, {178, 70, 64, 12}};
  for (const auto& gem : kGems) {
    // The table counts y downwards and the canvas upwards, hence the minus: the first gem is
    // centred 86 to the right of the cup's upper left corner and 38 below it.
    const Place place{.anchor = {0, 1}, .at = {gem.x, -gem.y}, .size = {gem.size, gem.size}};
    Gem(trophy, place).node().SetRotation(gem.turn);
  }
  Picture(trophy, Place::Center({}, kCup), "art/shell/trophy-front");
}

Ref<LeaderboardRow> AddPinnedRow(LeaderboardMenu& menu, Node& board, const Place& place) {
  Node& row = board.Build("OwnRow", BuildLeaderboardRow, place.size);
  row.SetPlace(place);
  row.Add<UnseenLook>();
  row.Add<Button>().onClick.Add(menu, &LeaderboardMenu::OnPinnedRowClicked);
  // ShowBoard() fills this row but doesn't turn it on. That is left to the list, which gets the
  // node as one of its pinned rows.
  row.SetActive(false);
  return row.Get<LeaderboardRow>();
}

Node& AddBoard(LeaderboardMenu& menu) {
  // Used for the edges of the list and for the pinned rows alike, so that these lie right at its
  // upper and lower end. A change here moves both.
  constexpr float kTop = 560, kBottom = 192;
  Node& board = menu.node().AddChild("Board", Stretch{});
  AddTrophy(board);
  menu.countdownText = Countdown(board, Place::Top({0, -464}, {260, 72}));

  const auto ranks = ListBelowHero(board, Stretch{.bottom = kBottom, .top = kTop});
  ranks.fadeBottom.SetSizeDelta({0, 294});
  menu.list = ranks.view.node().Add<PinnedRowListView>();
  menu.list->spacing = 12;
  menu.list->rowTemplate = ranks.content.Build("Row", BuildLeaderboardRow, Vec2{960, 120});
  menu.pinnedRows = {AddPinnedRow(menu, board, Place::Top({0, -kTop}, {Spots::Width, 124})),
                     AddPinnedRow(menu, board, Place::Bottom({0, kBottom}, {Spots::Width, 124}))};
  menu.list->pinnedTopRow = menu.pinnedRows[0]->node();
  menu.list->pinnedBottomRow = menu.pinnedRows[1]->node();
  return board;
}

// Serves both notices, which differ in nothing but their text.
Node& AddNotice(LeaderboardMenu& menu, std::string_view key) {
  Node& notice = AddSadHost(menu.node(), Localized(key));
  Primary(notice, Spots::Play, Localized("LEADERBOARD.TRY_AGAIN"))
      .onClick.Add(menu, &LeaderboardMenu::OnReloadClicked);
  return notice;
}

Node& AddReloadQuestion(LeaderboardMenu& menu) {
  Node& question = menu.node().AddChild("Question", Stretch{});
  Node& card = Popup(question);
  Header(card, Localized("LEADERBOARD.RELOAD.TITLE"));
  Paragraph(card, Localized("LEADERBOARD.RELOAD.DESCRIPTION"));
  // Takes the same way as the button on the notices.
  Primary(card, Spots::MainAnswer, Localized("LEADERBOARD.RELOAD.ACCEPT"))
      .onClick.Add(menu, &LeaderboardMenu::OnReloadClicked);
  Plain(card, Spots::OtherAnswer, Localized("LEADERBOARD.RELOAD.REJECT"))
      .onClick.Add(menu, &LeaderboardMenu::OnKeepClicked);
  return question;
}

}  // namespace

void BuildLeaderboard(Node& screen) {
  auto& menu = screen.Add<LeaderboardMenu>();
  screen.Add<Canvas>("Popup");
  Backdrop(screen, {.at = {0.5f, 0.66f}, .strength = 0.08f});

  Node& board = AddBoard(menu);
  Node& loading = screen.AddChild("Loading", Stretch{});
  Spinner(loading, Place::Center({}, {160, 160}));
  Node& unavailable = AddNotice(menu, "LEADERBOARD.UNAVAILABLE");
  Node& offline = AddNotice(menu, "LEADERBOARD.OFFLINE");
  menu.profileEditor = AddProfileEditor(screen, [&menu] { menu.OnFlagClicked(); });
  menu.flagPicker = AddFlagPicker(screen);
  // The button is added here and not in the picker, which knows only what is chosen and not what
  // becomes of it.
  Primary(menu.flagPicker->node(), Spots::Play, Localized("LEADERBOARD.PROFILE.CHOOSE_FLAG"))
      .onClick.Add(menu, &LeaderboardMenu::OnFlagChosen);

  // What follows belongs to no state, apart from the question, so it stays while the panels
  // change. Added after them, it also lies in front.
  BackButton(screen).onClick.Add(menu, &LeaderboardMenu::ReturnPreviousMenu);
  ScreenTitle(screen, Localized("LEADERBOARD.TITLE"));
  Plain(screen, Spots::UpperRight, {.icon = "art/i-crown"}).onClick.Add(menu, ShowAchievements);
  // Comes last, so that the question covers the back button and the title too.
  Node& question = AddReloadQuestion(menu);

  using State = LeaderboardMenu::States;
  menu.states.Add(State::Loading, {loading});
  menu.states.Add(State::Ready, {board});
  // A node can belong to several states. The board is in this one too, so it stays in view behind
  // the question.
  menu.states.Add(State::Reload, {board, question});
  menu.states.Add(State::Unavailable, {unavailable});
  menu.states.Add(State::Offline, {offline});
  menu.states.Add(State::EditProfile, {menu.profileEditor->node()});
  menu.states.Add(State::FlagSelection, {menu.flagPicker->node()});
  // Set once all panels have been added to their states, so that the screen begins with nothing
  // but the spinner among them.
  menu.states.Set(State::Loading);
  ComeAndGo(menu);
}

}  // namespace gems
