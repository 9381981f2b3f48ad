/*
 * Gives events their reported names as text, in one table of compile-time constants. An event
 * struct takes one of them as its EventName, and AnyEvent hands that text on together with the
 * event. Delivery does not depend on the text: Raise finds the subscribers by the struct's type,
 * so changing a value alters what is reported and not who gets called. The views point to string
 * literals, which live as long as the program, so a name can be kept without copying its
 * characters.
 */
#pragma once

#include <string_view>

namespace gems {

// The names under which events are logged and reported. Some are kept for reports of older versions.
struct EventNames {
  // Static constexpr members are implicitly inline, so every file that includes the header shares
  // one definition and none is needed in a .cpp file.
  static constexpr std::string_view InventoryUpdate = "inventory_update";
  // Constant and text differ here: the text has no "request" in it, so a search through reports
  // must use the text.
  static constexpr std::string_view PlayerDataUpdateRequest = "player_data_update";
  static constexpr std::string_view PlinkoPlay = "plinko_play";
  static constexpr std::string_view PlinkoCompleted = "plinko_completed";
  static constexpr std::string_view SlotCollectedChip = "slot_collected_chip";
  static constexpr std::string_view PurchaseCompleted = "purchase_completed";
  // The event under this name carries an index, as those for the board and the bet do; the name
  // alone does not tell the new choice.
  static constexpr std::string_view RiskFactorChanged = "risk_factor_changed";
  static constexpr std::string_view BoardIndexChanged = "board_index_changed";
  static constexpr std::string_view RewardedSelectorUnlocked = "rewarded_selector_unlocked";
  static constexpr std::string_view GemPurchased = "gem_purchased";
  static constexpr std::string_view GemSpent = "gem_spent";
  static constexpr std::string_view BonusCollect = "bonus_collect";
  static constexpr std::string_view MenuChanged = "menu_changed";
  static constexpr std::string_view Reclaim = "reclaim";
  static constexpr std::string_view VontraFlightInsurance = "vontra_flight_insurance";
  static constexpr std::string_view FlightCompleted = "flight_completed";
  static constexpr std::string_view FlightStarted = "flight_started";
  static constexpr std::string_view FlyAway = "fly_away";
  static constexpr std::string_view ScratchCardCompleted = "scratch_card_completed";
  static constexpr std::string_view ScratchRequested = "scratch_requested";
  // Belongs to BetIndexChangedEvent, whose type name lacks the "Selected" of this constant.
  static constexpr std::string_view SelectedBetIndexChanged = "selected_bet_index_changed";
  static constexpr std::string_view ScratchStart = "scratch_start";
  static constexpr std::string_view GameStateChanged = "game_state_changed";
  static constexpr std::string_view RewardedPlayEarned = "rewarded_play_earned";
  static constexpr std::string_view ScratchSegmentChanged = "scratch_segment_changed";
  static constexpr std::string_view MineSegmentChanged = "mine_segment_changed";
  static constexpr std::string_view AuthenticationSucceed = "authentication_succeed";
  static constexpr std::string_view LoginSucceed = "login_succeed";
  static constexpr std::string_view LoginFailed = "login_failed";
  static constexpr std::string_view LeaderboardReset = "leaderboard_reset";
  static constexpr std::string_view LeaderboardScoreChanged = "leaderboard_score_changed";
  static constexpr std::string_view LeaderboardRankChanged = "leaderboard_rank_changed";
  static constexpr std::string_view LeaderboardInitialized = "leaderboard_initialized";
  static constexpr std::string_view MineBoardCompleted = "mine_board_completed";
  static constexpr std::string_view BalanceChange = "balance_change";
  static constexpr std::string_view ChickenRespawn = "chicken_respawn";
  static constexpr std::string_view ChickenRestart = "chicken_restart";
  static constexpr std::string_view ChickenDied = "chicken_died";
  // The text begins with "chicken_", which the constant leaves out.
  static constexpr std::string_view CharacterChange = "chicken_character_change";
  static constexpr std::string_view ChickenJumped = "chicken_jumped";
  static constexpr std::string_view RewardedVideoCompleted = "rewared_video_completed";
  static constexpr std::string_view RewardedVideoRequested = "rewared_video_requested";
  // Play and Finish are the two ends of a paid round: PlayEvent carries the bet, FinishEvent the
  // win, and both carry the risk index.
  static constexpr std::string_view Play = "play";
  static constexpr std::string_view Finish = "finish";
  // Used by EndlessChainItemClaimEvent; the struct says "Claim" where constant and text say
  // "claimed".
  static constexpr std::string_view EndlessChainItemClaimed = "endless_chain_item_claimed";
  static constexpr std::string_view MachineConfigChanged = "machine_config_changed";
  static constexpr std::string_view MachineReady = "machine_ready";
  static constexpr std::string_view ShieldEarned = "shield_earned";
  // One name covers both switching on and switching off; ShieldStateChangedEvent tells them apart
  // by IsActive. FreezeStateChanged and GoldenGoalStateChanged work alike.
  static constexpr std::string_view ShieldStateChanged = "shield_state_changed";
  static constexpr std::string_view RemoteConfigSynced = "remote_config_synced";
  static constexpr std::string_view BetUnlocked = "bet_unlocked";
  static constexpr std::string_view TutorialStarted = "tutorial_started";
  static constexpr std::string_view TutorialCompleted = "tutorial_completed";
  // Belongs to TwistMachineCompletedEvent, so a search for the struct's name does not lead here.
  static constexpr std::string_view TwisterCompleted = "twister_completed";
  static constexpr std::string_view FreeBallsEarned = "free_balls_earned";
  // MenuType and EconomyPlace have a FortuneWheel and a LuckyChest too. Those are enum values,
  // separate from these texts, so renaming one leaves the others as they are.
  static constexpr std::string_view FortuneWheel = "fortune_wheel";
  static constexpr std::string_view LuckyChest = "lucky_chest";
  static constexpr std::string_view SpecialWheelSpan = "special_wheel_span";
  static constexpr std::string_view MultiplyGateEarned = "multiply_gate_earned";
  static constexpr std::string_view MultiplyGatesClosed = "multiply_gates_closed";
  static constexpr std::string_view FeruntSegmentChanged = "ferunt_segment_changed";
  // Ends in "Event", unlike the other constants here, while its text has no such ending.
  static constexpr std::string_view FeruntBoardCompletedEvent = "ferunt_board_completed";
  static constexpr std::string_view CardMovedNext = "card_moved_next";
  static constexpr std::string_view UnableToMoveNext = "unable_to_move_next";
  static constexpr std::string_view JackpotEarned = "jackpot_earned";
  static constexpr std::string_view JackpotClosed = "jackpot_closed";
  static constexpr std::string_view BrennelComplete = "brennel_complete";
  static constexpr std::string_view BrennelRequest = "brennel_request";
  static constexpr std::string_view BrennelGoal = "brennel_goal";
  static constexpr std::string_view StreakUpdate = "streak_update";
  static constexpr std::string_view FreezeStateChanged = "freeze_state_changed";
  static constexpr std::string_view GoldenGoalStateChanged = "golden_goal_state_changed";
  static constexpr std::string_view HyperDriveEarned = "hyper_drive_earned";
  static constexpr std::string_view DailyRewardClaimed = "daily_reward_claimed";
  static constexpr std::string_view BlackjackTurnChanged = "blackjack_turn_changed";
  static constexpr std::string_view BlackjackRoundResolved = "blackjack_round_resolved";
  static constexpr std::string_view RewardedFeatureEarned = "rewarded_feature_earned";
  static constexpr std::string_view ShakeRequest = "shake_request";
  static constexpr std::string_view NotificationPermissionResponse = "notification_permission_response";
};

}  // namespace gems
