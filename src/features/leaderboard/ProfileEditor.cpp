/*
 * Lets the player change his name and see his flag. Open empties the field and loads the present
 * name into the placeholder, and saving sends what was typed, or else that placeholder name.
 * Loading and saving both switch the save button off while they wait, and SaveAsync takes this as
 * its lock. Other parts learn of a saved name through an event. The second half builds the screen:
 * a flag bearer above a sheet with the field, the hint and the button.
 */
#include "features/leaderboard/ProfileEditor.h"

#include "features/leaderboard/DisplayName.h"
#include "features/leaderboard/Leaderboards.h"
#include "foundation/events/EconomyEvents.h"
#include "frame/screens/Host.h"
#include "platform/services/CloudAccounts.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/FitsRoom.h"

namespace gems {

void ProfileEditor::OnCreate() {
  nameField->maxLength = DisplayName::kLongest;
  nameField->filter = [](const std::string&, int, char32_t typed) {
    // Returning 0 drops the character.
    return DisplayName::CanHold(typed) ? typed : 0;
  };
  // The next change of the text puts the usual hint back in place of a problem.
  nameField->onChanged.Add(*this, &ProfileEditor::ShowHint);
  nameField->onSubmit.Add(*this, &ProfileEditor::OnSaveClicked);
}

void ProfileEditor::Open() {
  nameField->SetText("");
  ShowHint();
  ShowFlag();
  LoadNameAsync().Forget();
}

void ProfileEditor::ShowFlag() { flag->Show(Account().CountryCode()); }

void ProfileEditor::ShowHint() {
  hint->SetText(Localized("LEADERBOARD.PROFILE.HINT"));
  SetTone(*hint, Tone::Dim);
}

void ProfileEditor::ShowProblem(std::string_view key) {
  hint->SetText(Localized(key));
  SetTone(*hint, Tone::Warm);
}

Task<> ProfileEditor::LoadNameAsync() {
  // No saving before the placeholder holds the name, since an empty field is saved as that.
  saveButton->interactable = false;
  CloudAccounts& cloud = CloudAccounts::Get();
  // The name known so far stays when signing in or asking the cloud fails.
  std::string name = cloud.playerName();
  try {
    co_await ServiceManager::Get<Leaderboards>().SignInAsync();
    name = co_await cloud.GetPlayerNameAsync(true);
  } catch (const std::exception&) {
    // Saving will tell him when there is no way to the cloud.
  }
  nameField->placeholder->SetText(DisplayName::Shown(name));
  saveButton->interactable = true;
}

Task<> ProfileEditor::SaveAsync() {
  // Submitting from the field comes here without the button, so the button's state has to be
  // checked again.
  if (!saveButton->interactable) co_return;
  // Read anew at each call, because the player can go on typing while the name is loaded.
  const auto typed = [this] { return DisplayName::Cleaned(nameField->text()); };
  // Nothing was typed, or nothing that the cloud takes: it has a name for everybody.
  if (typed().empty() && nameField->placeholder->text().empty()) co_await LoadNameAsync();
  std::string name = typed();
  // With an empty field and "Mia" behind it, "Mia" is saved.
  if (name.empty()) name = DisplayName::Cleaned(nameField->placeholder->text());
  // Still no name: an empty field means that none could be loaded either, otherwise the typed text
  // had nothing usable in it and the hint tells what is wanted.
  if (name.empty())
    co_return ShowProblem(nameField->text().empty() ? "LEADERBOARD.PROFILE.NOT_SAVED"
                                                    : "LEADERBOARD.PROFILE.HINT");

  // Keeps a second press or submit out until the cloud has answered.
  saveButton->interactable = false;
  bool isSaved = false;
  try {
    co_await ServiceManager::Get<Leaderboards>().SignInAsync();
    co_await CloudAccounts::Get().UpdatePlayerNameAsync(name);
    isSaved = true;
  } catch (const std::exception&) {
    ShowProblem("LEADERBOARD.PROFILE.NOT_SAVED");
  }
  // Reached after success and failure alike, so that the player can try again.
  saveButton->interactable = true;
  // Only a name that the cloud has taken counts as set.
  if (isSaved) Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::IsNameSet, true});
}

// --- How it looks

namespace {

// Shared by the sheet and the stage on it, so that the bearer keeps standing on the edge when the
// height changes.
constexpr float kSheet = 910;

// The firefly holds the player's flag up, standing on the edge of the sheet.
FlagPicture& AddFlagBearer(Node& panel, std::function<void()> onFlagClicked) {
  Node& stage =
      AddStageOn(kSheet, panel, {900, 850}, 1.2f).AddChild("Bearer", Place::Bottom({}, {1080, 720}));
  AddWarmth(stage, Place::Center({-210, -210}, {1040, 1040}));
  // The pole ends at 474 + 22 = 496, just left of the flag at 500. The flag reaches up to 425 +
  // 295 = 720, and the pole goes 40 further.
  Node& pole = stage.AddChild("Pole", Place::BottomLeft({474, 0}, {22, 760}));
  pole.Add<Panel>(11, Panel::Layers{{.fill = {Color::Hex(0xE6FBFF), Color::Hex(0x3E7391)}}});
  pole.AddChild("Knob", Place::Top({0, 26}, {40, 40}))
      .Add<Panel>(
          20, Panel::Layers{{.fill = Color::Hex(0x6E2406)}, {.fill = Warm::Light, .inset = Stretch::All(6)}});

  constexpr Place kFlag = Place::BottomLeft({500, 425}, {420, 295});
  AddBody(stage, "Shadow", kFlag, 26,
          [](const Mood& mood) { return Panel::Layers{Bodies::Shadow(mood, 20, 40, 0.8f)}; });
  FlagPicture& flag = AddFlag(stage, kFlag);
  flag.node().Add<TouchArea>();
  flag.node().Add<UnseenLook>();
  // The flag and the pen at its corner do the same. Both need the callback, so it is copied and
  // not moved.
  flag.node().Add<Button>().onClick.Add(flag, onFlagClicked);
  Plain(flag.node(), Place::BottomRight({30, -44}, {110, 104}), {.icon = "art/shell/i-pen"})
      .onClick.Add(flag, onFlagClicked);

  AddHost(stage, Place::BottomLeft({134, -12}, {420, 620})).Feel(Host::Mood::Joy);
  return flag;
}

}  // namespace

ProfileEditor& AddProfileEditor(Node& screen, std::function<void()> onFlagClicked) {
  Node& panel = screen.AddChild("Profile", Stretch{});
  auto& editor = panel.Add<ProfileEditor>();
  editor.flag = AddFlagBearer(panel, std::move(onFlagClicked));

  Node& sheet = Sheet(panel, kSheet);
  Label(sheet, Place::Top({0, -52}, {900, 80}), Localized("LEADERBOARD.PROFILE.TITLE"), Type::CardTitle);
  editor.nameField = Field(sheet, Place::Top({0, -162}, {Spots::Width, 150}));
  editor.hint = Label(sheet, Place::Top({0, -332}, {Spots::Width, 50}), "", Type::Label.Sized(34));
  editor.saveButton = Primary(sheet, Spots::Play, Localized("LEADERBOARD.PROFILE.SAVE"));
  editor.saveButton->onClick.Add(editor, &ProfileEditor::OnSaveClicked);
  return editor;
}

}  // namespace gems
