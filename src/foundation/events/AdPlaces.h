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

template <>
struct EnumNames<AdPlaces> {
  static constexpr std::pair<AdPlaces, std::string_view> table[] = {
      {AdPlaces::main_lobby_banner, "main_lobby_banner"},
      {AdPlaces::main_lobby_interstitial, "main_lobby_interstitial"},
      {AdPlaces::main_lobby_rewarded_video, "main_lobby_rewarded_video"},
      {AdPlaces::fortune_wheel_rewarded, "fortune_wheel_rewarded"},
      {AdPlaces::risk_factor_selection_rewarded, "risk_factor_selection_rewarded"},
      {AdPlaces::board_selection_rewarded, "board_selection_rewarded"},
      {AdPlaces::level_up_rewarded, "level_up_rewarded"},
      {AdPlaces::main_lobby_free_play, "main_lobby_free_play"},
      {AdPlaces::reward_collect_rewarded, "reward_collect_rewarded"},
      {AdPlaces::pollarn_respawn, "pollarn_respawn"},
      {AdPlaces::slot_rewarded, "slot_rewarded"},
      {AdPlaces::vontra_reclaim_rewarded, "vontra_reclaim_rewarded"},
      {AdPlaces::vontra_flight_insurance, "vontra_flight_insurance"},
      {AdPlaces::insufficient_balance, "insufficient_balance"},
      {AdPlaces::store_rewarded_video, "store_rewarded_video"},
      {AdPlaces::lucky_chest_rewarded, "lucky_chest_rewarded"},
      {AdPlaces::endless_chain_rewarded, "endless_chain_rewarded"},
      {AdPlaces::result_rewarded, "result_rewarded"},
      {AdPlaces::bet_unlock_rewarded, "bet_unlock_rewarded"},
      {AdPlaces::shield, "shield"},
      {AdPlaces::free_balls_rewarded, "free_balls_rewarded"},
      {AdPlaces::twist_rewind_rewarded, "twist_rewind_rewarded"},
      {AdPlaces::pollarn_golden_hay, "pollarn_golden_hay"},
      {AdPlaces::multiply_gates_rewarded, "multiply_gates_rewarded"},
      {AdPlaces::skip_card_rewarded, "skip_card_rewarded"},
      {AdPlaces::jackpot_rewarded, "jackpot_rewarded"},
      {AdPlaces::hyper_drive_rewarded, "hyper_drive_rewarded"},
      {AdPlaces::shuffle_rewarded, "shuffle_rewarded"},
      {AdPlaces::stop_rebet_rewarded, "stop_rebet_rewarded"},
      {AdPlaces::range_bet_unlock_rewarded, "range_bet_unlock_rewarded"},
      {AdPlaces::freeze_rewarded, "freeze_rewarded"},
      {AdPlaces::golden_goal_rewarded, "golden_goal_rewarded"},
  };
};

}  // namespace gems
