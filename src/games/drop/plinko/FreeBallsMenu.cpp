#include "games/drop/plinko/FreeBallsMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "foundation/util/DateUtils.h"
#include "frame/screens/OfferSheet.h"
#include "shell/config/GameConfigs.h"
#include "shell/profile/PlayerDataKeys.h"
#include "ui/theme/Blocks.h"

namespace gems {

LocalizedString FreeBallsMenu::Description() {
  return LocalizationUtils::GetStringReference("FREE_BALLS.DESCRIPTION", Configs()->FreeBallsModel.BallCount);
}

void FreeBallsMenu::OnRewardedCompleted(const RewardedVideoShowCompleteArgs&) {
  if (!Answer()) return;
  ReturnPreviousMenu();
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::LastFreeBallsUsageTime,
                                     .Value = DateUtils::CurrentUTCTimeToMillisecond()});
  Raise(FreeBallsEarnedEvent{.BallCount = Configs()->FreeBallsModel.BallCount});
}

// --- The screen

void BuildFreeBalls(Node& screen) {
  auto& menu = screen.Add<FreeBallsMenu>();
  Node& picture = AddOfferSheet(screen, menu, AdPlaces::free_balls_rewarded);
  Glow(picture, Place::Center({0, -40}, {1300, 1100}), Warm::Deep.WithAlpha(0.6f));
  constexpr struct {
    float x, y, size;
  } kChips[] = {{-330, 40, 130}, {340, 90, 140}, {-190, 210, 150}, {200, 250, 130}, {0, 330, 110},
                {-210, -110, 200}, {220, -90, 210}, {0, 60, 300}};
  for (const auto& chip : kChips) {
    Glow(picture, Place::Center({chip.x, chip.y}, Vec2{chip.size, chip.size} * 1.8f), Warm::Ember);
    Picture(picture, Place::Center({chip.x, chip.y}, {chip.size, chip.size}), "art/chip");
  }
}

}  // namespace gems
