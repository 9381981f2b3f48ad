/*
 * Builds the settings screen and connects its switches and buttons to what they change or open.
 * Before each showing the switches take their values from the account; a tap or swipe then raises
 * a request to store the new one. In each switch a SwipeToggle holds the state and swaps the two
 * pictures, and its onShown tells the Toy next to it to move the knob and play the animation. The
 * link buttons look up an address in the remote configuration and open it.
 */
#include "frame/screens/SettingsMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "frame/screens/HeaderLocalizedEvent.h"
#include "platform/services/Device.h"
#include "services/device/NativeUtilsFactory.h"
#include "shell/config/RemoteConfigManager.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"

namespace gems {

void SettingsMenu::OnBeforeShow(const MenuParam& param) {
  BaseMenu::OnBeforeShow(param);
  // Set silently, so that showing the stored value does not raise a request to store it again. The
  // look still follows, since onShown is raised either way.
  soundToggle->SetSilentValue(Account().Sound());
  vibrationToggle->SetSilentValue(Account().Vibration());
  versionText->SetText("v" + Device::Get().appVersion);
}

void SettingsMenu::OnSoundToggleChange(bool on) {
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::SoundSetting, on});
}
void SettingsMenu::OnVibrationToggleChange(bool on) {
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::VibrationSetting, on});
}

void SettingsMenu::OnRateUsBtnClicked() { RedirectWithConfigKey(RemoteConfigKeys::RateUs); }
void SettingsMenu::OnPrivacyPolicyClicked() { RedirectWithConfigKey(RemoteConfigKeys::PrivacyPolicy); }
void SettingsMenu::OnTermsOfUseClicked() { RedirectWithConfigKey(RemoteConfigKeys::TermsOfUse); }

void SettingsMenu::RedirectWithConfigKey(std::string_view key) {
  NativeUtilsFactory::OpenUrl(RemoteConfigManager::GetConfig<std::string>(key));
}

// --- The screen

namespace {

// The toy in a switch: it wakes up in the light and does what it stands for, or drops off to sleep in the dark.
class Toy : public Component {
 public:
  enum Signal { Throbs, Trembles };

  Signal signal = Throbs;
  Ref<Node> on, off;
  Ref<Panel> well;
  Ref<Text> label;
  Ref<Toggle> knob;

  void Show(bool isOn) {
    knob->SetQuietly(isOn);
    SetTone(*label, isOn ? Tone::Ink : Tone::Dim);
    // The punches swing away from where the picture stands and back to it. A quick second tap
    // would take a half-finished scale or angle for the resting one, so the running tweens are
    // brought to their end first.
    CompleteTweens(well);
    CompleteTweens(on);
    const float rim = isOn ? 1 : 0;
    // Off the air the rim gets its final value at once: 1 for on, 0 for off.
    if (!onAir()) {
      well->color.a = rim;
      return;
    }
    Tween::Fade(well, rim, 0.22s);
    if (!isOn) {
      Tween::Scale(off, 1, 0.35s, Ease::OutBounce).From(1.12f);
    } else if (signal == Throbs) {
      Tween::PunchScale(on, 0.16f, 0.6s, {.vibrato = 5});
    } else {
      Tween::PunchRotation(on, 14, 0.6s, {.vibrato = 16});
    }
  }
};

// All of the well can be tapped and swiped.
SwipeToggle& AddToySwitch(Node& parent, const Place& place, const std::string& art,
                          std::string_view labelKey) {
  Node& well = AddBody(parent, "Switch", place, 48, Bodies::Well);
  auto& toggle = well.Add<SwipeToggle>();
  auto& toy = well.Add<Toy>();
  toy.well = Dress(well.AddChild("Lit", Stretch{}), 48, Bodies::LitWell);

  // Both pictures share one place, so the toy does not jump when they are swapped.
  const Place picture = Place::Top({0, -24}, {240, 231});
  toggle.offObject = toy.off = Picture(well, picture, art + "-off").node();
  toggle.onObject = well.AddChild("On", Stretch{});
  Glow(*toggle.onObject, Place::Top({0, 30}, {400, 340}), Warm::Deep.WithAlpha(0.7f));
  // Only the picture goes to the toy, not the whole "On" node, so the glow behind it stays still
  // while the picture throbs or trembles.
  toy.on = Picture(*toggle.onObject, picture, art + "-on").node();

  toy.label = Label(well, Place::Bottom({0, 112}, {360, 60}), Localized(labelKey), Type::Row.Sized(44));
  toy.knob = Switch(well, Place::Bottom({0, 14}, {168, 90}));
  // The knob only shows the state. Touches fall through it to the well, whose toggle decides.
  toy.knob->node().GetOrAdd<CanvasGroup>().blocksTouches = false;
  // Connected once the label, knob, well and pictures are there, as Show uses them all.
  toggle.onShown.Add(toy, &Toy::Show);
  return toggle;
}

}  // namespace

void BuildSettings(Node& screen) {
  auto& menu = screen.Add<SettingsMenu>();
  Node& card = Popup(screen);
  AddHeader(card, "SETTINGS.TITLE", Type::CardTitle.Left());
  CloseButton(card, Spots::CardCorner).onClick.Add(menu, &SettingsMenu::ReturnPreviousMenu);

  // Two columns of 412 leave a gap of 32 in the width of 856. From the top, 424, 120 and 110 leave
  // two gaps of 26 in the height of 706, so a change to one row moves the others.
  Node& board = card.AddChild("Board", Place{.size = {856, 706}});
  menu.soundToggle =
      AddToySwitch(board, Place::TopLeft({}, {412, 424}), "art/shell/toy-sound", "SETTINGS.SOUND");
  menu.soundToggle->onValueChanged.Add(menu, &SettingsMenu::OnSoundToggleChange);
  menu.vibrationToggle =
      AddToySwitch(board, Place::TopRight({}, {412, 424}), "art/shell/toy-buzz", "SETTINGS.VIBRATION");
  // A toy throbs unless told otherwise, so only this one has to be set.
  menu.vibrationToggle->Get<Toy>()->signal = Toy::Trembles;
  menu.vibrationToggle->onValueChanged.Add(menu, &SettingsMenu::OnVibrationToggleChange);

  Plain(board, Place::BottomLeft({0, 136}, {412, 120}),
        {.icon = "art/i-star", .label = Localized("SETTINGS.RATE_US"), .size = 44})
      .onClick.Add(menu, &SettingsMenu::OnRateUsBtnClicked);
  Plain(board, Place::BottomRight({0, 136}, {412, 120}),
        {.icon = "art/i-games", .label = Localized("SETTINGS.MORE_APPS"), .size = 44})
      .onClick.Add(menu, &SettingsMenu::OnMoreAppsBtnClicked);
  Plain(board, Place::BottomLeft({}, {412, 110}), {.label = Localized("SETTINGS.PRIVACY_POLICY"), .size = 40})
      .onClick.Add(menu, &SettingsMenu::OnPrivacyPolicyClicked);
  Plain(board, Place::BottomRight({}, {412, 110}), {.label = Localized("SETTINGS.TERMS_OF_USE"), .size = 40})
      .onClick.Add(menu, &SettingsMenu::OnTermsOfUseClicked);
  // Empty until OnBeforeShow writes the version.
  menu.versionText = Paragraph(card, {}, Type::Body.Sized(34));
  ComeAndGo(menu, card);
}

}  // namespace gems
