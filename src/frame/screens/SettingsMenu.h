/*
 * Lets the player switch sound and vibration and open a few pages and links. BuildSettings creates
 * the menu and fills in the three references; OnBeforeShow relies on them, so they must be set
 * before the menu is shown.
 */
#pragma once

#include "frame/screens/SwipeToggle.h"
#include "platform/canvas/Text.h"
#include "ui/menus/BaseMenu.h"

namespace gems {

class SettingsMenu : public BaseMenu {
 public:
  Ref<SwipeToggle> soundToggle, vibrationToggle;
  Ref<Text> versionText;

  void OnSoundToggleChange(bool on);
  void OnVibrationToggleChange(bool on);
  void OnMoreAppsBtnClicked() { RedirectToMoreApps(); }
  void OnRateUsBtnClicked();
  void OnPrivacyPolicyClicked();
  void OnTermsOfUseClicked();

  gems::MenuType MenuType() const override { return gems::MenuType::Settings; }
  void OnBeforeShow(const MenuParam& param) override;

 private:
  // Opens the page whose address the configuration has under this key.
  static void RedirectWithConfigKey(std::string_view key);
};

void BuildSettings(Node& screen);

}  // namespace gems
