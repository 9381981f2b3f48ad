#pragma once

#include "platform/data/EnumNames.h"

namespace gems {

// Where in the app an advert is shown. The names are data: keys of the advert settings and texts for
// analytics.
enum class AdPlaces : int {
  main_lobby_banner,
  main_lobby_interstitial,
  main_lobby_rewarded_video,
  fortune_wheel_rewarded,
  risk_factor_selection_rewarded,
  board_selection_rewarded,
  level_up_rewarded,
  main_lobby_free_play,
  reward_collect_rewarded,
  pollarn_respawn,
  slot_rewarded,
  vontra_reclaim_rewarded,
  vontra_flight_insurance,
  insufficient_balance,
  store_rewarded_video,
  lucky_chest_rewarded,
  endless_chain_rewarded,
  result_rewarded,
  bet_unlock_rewarded,
  shield,
  free_balls_rewarded,
  twist_rewind_rewarded,
  pollarn_golden_hay,
  multiply_gates_rewarded,
  skip_card_rewarded,
  jackpot_rewarded,
  hyper_drive_rewarded,
  shuffle_rewarded,
  stop_rebet_rewarded,
  range_bet_unlock_rewarded,
  freeze_rewarded,
  golden_goal_rewarded,
};

}  // namespace gems
