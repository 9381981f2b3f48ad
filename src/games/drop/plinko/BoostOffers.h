#pragma once

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "foundation/util/DateUtils.h"
#include "frame/features/BaseTimedFeatureButton.h"
#include "frame/screens/OfferSheet.h"
#include "games/drop/plinko/PlinkoMainMenu.h"
#include "platform/objects/Templates.h"
#include "shell/config/GameConfigs.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

// What the boosts of the board differ in, as far as their offers go.
struct ShieldOffer {
  using Model = ShieldModel;
  using EarnedEvent = ShieldEarnedEvent;
  static const Model& Config(const GameConfigs& configs) { return configs->ShieldModel; }
  static constexpr auto kLastUsageTime = &AccountViewModel::LastShieldUsageTime;
  static constexpr auto kLastUsageTimeKey = PlayerDataKeys::LastShieldUsageTime;
  static constexpr auto kMenu = MenuType::Shield;
  static constexpr auto kAdPlace = AdPlaces::shield;
  static constexpr auto kDescription = "SHIELD.DESCRIPTION";
  static constexpr auto kCooldownTooltip = "SHIELD.COOLDOWN_TOOLTIP";
  static constexpr auto kTooltipPlacement = Tooltip::Placement::TopLeft;
  static constexpr float kTooltipOffset = 0;
  static constexpr auto kIcon = "art/i-shield";
  static void AddPicture(Node& picture);
};

struct MultiplyGateOffer {
  using Model = MultiplyGateModel;
  using EarnedEvent = MultiplyGateEarnedEvent;
  static const Model& Config(const GameConfigs& configs) { return configs->MultiplyGateModel; }
  static constexpr auto kLastUsageTime = &AccountViewModel::LastMultiplyGateUsageTime;
  static constexpr auto kLastUsageTimeKey = PlayerDataKeys::LastMultiplyGateUsageTime;
  static constexpr auto kMenu = MenuType::MultiplyGate;
  static constexpr auto kAdPlace = AdPlaces::multiply_gates_rewarded;
  static constexpr auto kDescription = "MULTIPLY_GATE.DESCRIPTION";
  static constexpr auto kCooldownTooltip = "MULTIPLY_GATE.COOLDOWN_TOOLTIP";
  static constexpr auto kTooltipPlacement = Tooltip::Placement::BottomRight;
  static constexpr float kTooltipOffset = -100;
  static constexpr auto kIcon = "art/i-gate";
  static void AddPicture(Node& picture);
};

struct JackpotOffer {
  using Model = JackpotModel;
  using EarnedEvent = JackpotEarnedEvent;
  static const Model& Config(const GameConfigs& configs) { return configs->JackpotModel; }
  static constexpr auto kLastUsageTime = &AccountViewModel::LastJackpotUsageTime;
  static constexpr auto kLastUsageTimeKey = PlayerDataKeys::LastJackpotUsageTime;
  static constexpr auto kMenu = MenuType::Jackpot;
  static constexpr auto kAdPlace = AdPlaces::jackpot_rewarded;
  static constexpr auto kDescription = "PLINKO.JACKPOT.DESCRIPTION";
  static constexpr auto kCooldownTooltip = "JACKPOT.COOLDOWN_TOOLTIP";
  static constexpr auto kTooltipPlacement = Tooltip::Placement::BottomRight;
  static constexpr float kTooltipOffset = 0;
  static constexpr auto kIcon = "art/i-jackpot";
  static void AddPicture(Node& picture);
};

// Offers one of them for a video.
template <typename Offer>
class BoostMenu : public BaseRewardedFeatureMenu {
 public:
  gems::MenuType MenuType() const override { return Offer::kMenu; }

 protected:
  LocalizedString Description() override { return LocalizationUtils::GetStringReference(Offer::kDescription); }

  void OnRewardedCompleted(const RewardedVideoShowCompleteArgs&) override {
    if (!Answer()) return;
    ReturnPreviousMenu();
    Raise(PlayerDataUpdateRequestEvent{.Key = Offer::kLastUsageTimeKey,
                                       .Value = DateUtils::CurrentUTCTimeToMillisecond()});
    Raise(typename Offer::EarnedEvent{});
  }
};

// Leads there from the home screen.
template <typename Offer>
class BoostButton : public BaseTimedFeatureButton<typename Offer::Model, typename Offer::EarnedEvent> {
 public:
  MenuType TargetMenu() const override { return Offer::kMenu; }

 protected:
  const typename Offer::Model& Config() const override { return Offer::Config(this->Configs()); }
  Tooltip::Placement TooltipPlacement() const override { return Offer::kTooltipPlacement; }
  float TooltipOffset() const override { return Offer::kTooltipOffset; }
  std::string CooldownTooltipKey() const override { return Offer::kCooldownTooltip; }
  int64_t LastUsageTime() const override { return (this->Account().*Offer::kLastUsageTime)(); }
  std::string LastUsageTimeDataKey() const override { return Offer::kLastUsageTimeKey; }
};

// The column on the right, below the last wins.
Node& BoostColumn(PlinkoMainMenu& menu);

template <typename Offer>
void AddBoostOffer(PlinkoMainMenu& menu) {
  const std::string name(NameOf(Offer::kMenu));
  BuildTimedButtonLook(BoostColumn(menu).AddChild(name).template Add<BoostButton<Offer>>(), Offer::kIcon);
  Templates::Get().Register("Prefabs/Menu/" + name, [](Node& screen) {
    Offer::AddPicture(AddOfferSheet(screen, screen.Add<BoostMenu<Offer>>(), Offer::kAdPlace));
  });
}

}  // namespace gems
