#pragma once

#include "foundation/events/EconomyEvents.h"
#include "foundation/util/DateUtils.h"
#include "frame/features/BaseTimedFeatureButton.h"
#include "frame/screens/OfferSheet.h"
#include "platform/objects/Templates.h"
#include "shell/config/GameConfigs.h"
#include "shell/profile/AccountViewModel.h"

namespace gems {

// Boosts that a game gives for a video once in a while. A game says in a struct what one of them is about:
//
//   struct ShieldOffer {
//     using Model = ShieldModel;               // its configuration
//     using EarnedEvent = ShieldEarnedEvent;   // raised when the video was watched...
//     static EarnedEvent Earned(const GameConfigs&);  // ...with these data, if it has any
//     static constexpr auto kMenu = MenuType::Shield;
//     ...
//   };
//   AddBoost<ShieldOffer>(buttons.AddChild("Shield"));

// Offers a boost for a video.
template <typename Offer>
class BoostMenu : public BaseRewardedFeatureMenu {
 public:
  gems::MenuType MenuType() const override { return Offer::kMenu; }

 protected:
  LocalizedString Description() override {
    return LocalizationUtils::GetStringReference(Offer::kDescription);
  }

  void OnRewardedCompleted(const RewardedVideoShowCompleteArgs&) override {
    if (!Answer()) return;
    ReturnPreviousMenu();
    if constexpr (requires { Offer::kLastUsageTimeKey; }) {
      Raise(PlayerDataUpdateRequestEvent{.Key = Offer::kLastUsageTimeKey,
                                         .Value = DateUtils::CurrentUTCTimeToMillisecond()});
    }
    if constexpr (requires(const GameConfigs& configs) { Offer::Earned(configs); }) {
      Raise(Offer::Earned(this->Configs()));
    } else {
      Raise(typename Offer::EarnedEvent{});
    }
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

// Only the screen, for a game that opens it by itself.
template <typename Offer>
void AddBoostMenu() {
  Templates::Get().Register("Prefabs/Menu/" + std::string(NameOf(Offer::kMenu)), [](Node& screen) {
    Offer::AddPicture(AddOfferSheet(screen, screen.Add<BoostMenu<Offer>>(), Offer::kAdPlace));
  });
}

// The button on that node, and the screen to which it leads.
template <typename Offer>
void AddBoost(Node& node) {
  auto& button = node.Add<BoostButton<Offer>>();
  BuildTimedButtonLook(button, Offer::kIcon);
  // There is room for large hours, minutes and seconds.
  button.timerParent->SetSize({150, 42});
  button.timerText->node().SetSize({138, 42});
  AddBoostMenu<Offer>();
}

}  // namespace gems
