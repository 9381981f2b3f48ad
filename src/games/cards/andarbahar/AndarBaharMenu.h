#pragma once

#include "frame/menu/BaseMultiBetMenu.h"
#include "games/cards/andarbahar/AndarBaharBets.h"
#include "games/cards/andarbahar/AndarBaharControlGroup.h"
#include "games/cards/andarbahar/AndarBaharMachine.h"

namespace gems {

// Chips on the side that gets the card of the same rank first, and on how many cards it takes. Any next card can end
// the round.
class AndarBaharMenu : public MultiBetMenuOf<AndarBaharModel, AndarBaharSegmentModel, AndarBaharControlGroup,
                                             AndarBaharMachine> {
 public:
  void OnShuffleClicked();
  void OnStopClicked() { AskForVideo(ControlGroup().stopRebetRewardedVideoBtn); }

  std::string_view BetWarningKey() const override { return "ANDAR_BAHAR.PLAY.BET_WARNING"; }
  std::vector<BetsWithOption> CreateBetOptions() override { return AndarBaharOptions(currentSegment()); }
  std::optional<int> UnlockBit(int option) override;
  bool IsOptionOpen(int option) const override;
  bool TryToUpdateSegment(bool force) override;
  Task<> RunRound(CancellationToken stopped) override;
  Task<> FinishGame() override;
  void ResetGame() override;
  void OnStateChanged(MultiBetMenuStates state) override;

 private:
  Task<> DealCards(CancellationToken stopped);
  void AskForVideo(const Ref<BaseRewardedVideoBtn>& button);
  Task<> PlayAskedVideo();
  Task<> ChangeMiddleCard();
  void UpdateRanges();
  void UpdateVideoButtons();

  std::optional<AndarBaharDraws> _draws;
  Ref<BaseRewardedVideoBtn> _askedVideo;  // begins when both sides have equally many cards
};

}  // namespace gems
