/*
 * Offers free balls for a rewarded video and builds the screen for it. When the video completes,
 * the menu closes, the time of use is sent off to be saved, and an event grants the configured
 * number of balls. The shower of chips on the screen is decoration and has no link to the balls
 * granted.
 */
#include "games/drop/plinko/FreeBallsMenu.h"

#include <cmath>

#include "foundation/events/EconomyEvents.h"
#include "foundation/events/PlinkoEvents.h"
#include "foundation/util/DateUtils.h"
#include "frame/screens/OfferSheet.h"
#include "platform/app/Clock.h"
#include "shell/config/GameConfigs.h"
#include "shell/profile/PlayerDataKeys.h"
#include "ui/effects/LightTrail.h"
#include "ui/theme/Blocks.h"

namespace gems {

LocalizedString FreeBallsMenu::Description() {
  return LocalizationUtils::GetStringReference("FREE_BALLS.DESCRIPTION", Configs()->FreeBallsModel.BallCount);
}

void FreeBallsMenu::OnRewardedCompleted(const RewardedVideoShowCompleteArgs&) {
  // If this returns false, the menu stays and neither the time of use nor the balls are sent.
  if (!Answer()) return;
  ReturnPreviousMenu();
  Raise(PlayerDataUpdateRequestEvent{.Key = PlayerDataKeys::LastFreeBallsUsageTime,
                                     .Value = DateUtils::CurrentUTCTimeToMillisecond()});
  Raise(FreeBallsEarnedEvent{.BallCount = Configs()->FreeBallsModel.BallCount});
}

// --- The screen

namespace {

// Chips fall out of a mouth, one after the other, without end.
class ChipShower : public Component {
 public:
  void OnCreate() override {
    // OnUpdate finds chip i as child i, so nothing else may be added to this node ahead of the
    // chips.
    for (int i = 0; i < kChips; ++i) {
      Node& chip = node().AddChild("Chip", Place::Center({}, {104, 104}));
      AddLightTrail(chip, {90, 90});
      Picture(chip, Place::Center({}, {104, 104}), "art/chip");
    }
  }

  void OnUpdate() override {
    const Seconds before = _time;
    _time += Clock::Get().UnscaledDeltaTime();
    for (int i = 0; i < kChips; ++i) {
      const float start = static_cast<float>(i) / kChips;
      // The share of its way a chip has covered, from 0 to 1. The ten start a tenth of a round
      // apart, 0.16 s: after 0.8 s, chip 3 is at 0.5 + 0.3 = 0.8.
      const float fall = std::fmod(_time / kFall + start, 1.0f);
      // Steps of 0.618, wrapped at 1, send successive chips to different sides: -0.5, 0.118,
      // -0.264 and so on.
      const float aside = std::fmod(static_cast<float>(i) * 0.618f, 1.0f) - 0.5f;
      Node& chip = *node().children()[i];
      // Its trail must not follow it back to the mouth.
      const bool returns = fall < std::fmod(before / kFall + start, 1.0f);
      // The share gets smaller just when it wraps, as from 0.98 to 0.01. The chip has to be off
      // while it is moved.
      if (returns) chip.SetActive(false);
      // Sideways evenly, downwards faster and faster; a round ends 950 below the mouth and up to
      // 500 aside.
      chip.SetAnchoredPosition({1000 * aside * fall, -950 * fall * fall});
      if (returns) chip.SetActive(true);
    }
  }

 private:
  static constexpr int kChips = 10;
  static constexpr Seconds kFall = 1.6s;
  Seconds _time{0};
};

}  // namespace

void BuildFreeBalls(Node& screen) {
  auto& menu = screen.Add<FreeBallsMenu>();
  Node& picture = AddOfferSheet(screen, menu, AdPlaces::free_balls_rewarded);
  Glow(picture, Place::Center({0, -88}, {900, 860}), MoodOf(picture).deep);
  Glow(picture, Place::Center({0, 120}, {760, 620}), MoodOf(picture).light.WithAlpha(0.4f));
  const Vec2 mouth{0, 280};
  // Added before the mouth, so that the mouth covers the place where the chips start.
  picture.AddChild("Chips", Place::Center(mouth, {})).Add<ChipShower>();
  Node& body = AddBody(picture, "Mouth", Place::Center(mouth, {400, 104}), Panel::kPill, Bodies::Card);
  AddBody(body, "Slit", Place::Center({}, {300, 30}), Panel::kPill,
          [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss}}; });
}

}  // namespace gems
