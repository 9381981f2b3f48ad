#pragma once

#include "features/leaderboard/FlagPicker.h"
#include "features/leaderboard/LeaderboardRow.h"
#include "features/leaderboard/ProfileEditor.h"
#include "foundation/timer/Timer.h"
#include "ui/menus/BaseMenu.h"
#include "ui/widgets/PinnedRowListView.h"

namespace gems {

struct PlayerDataUpdateRequestEvent;

// Shows the first board to players who have given themselves a name.
class LeaderboardMenu : public BaseMenu {
 public:
  // Reload: the configuration has changed while the board was shown, and the player may keep it.
  enum class States { Loading, Ready, Reload, Unavailable, EditProfile, FlagSelection, Offline };

  StateBy<States> states;
  Ref<PinnedRowListView> list;
  std::vector<Ref<LeaderboardRow>> pinnedRows;  // copies of the player's own
  Ref<Text> countdownText;
  Ref<ProfileEditor> profileEditor;
  Ref<FlagPicker> flagPicker;

  void OnReloadClicked() { UpdateViewAsync().Forget(); }
  void OnKeepClicked() { states.Set(States::Ready); }
  void OnPinnedRowClicked();
  void OnFlagClicked();
  void OnFlagChosen();

  gems::MenuType MenuType() const override { return gems::MenuType::Leaderboard; }
  // From the flags back to the profile.
  void ReturnPreviousMenu() override;
  void OnCreate() override;
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;

 private:
  Task<> UpdateViewAsync();
  void ShowBoard(const class Leaderboard& board);
  void ShowRemainingTime();
  void FillRow(int index, ListRow& row);
  void OnConfigChanged();
  void OnPlayerDataChanged(const PlayerDataUpdateRequestEvent& change);

  std::vector<LeaderboardEntry> _entries;
  CancellationSource _update;
  Timer _countdown{
      0, 0, {*this, &LeaderboardMenu::ShowRemainingTime}, {*this, &LeaderboardMenu::ShowRemainingTime}};
};

void BuildLeaderboard(Node& screen);

}  // namespace gems
