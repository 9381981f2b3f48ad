#pragma once

#include "features/leaderboard/FlagPicture.h"
#include "foundation/components/TarvoBehaviour.h"
#include "platform/canvas/Text.h"
#include "platform/controls/Button.h"
#include "platform/controls/TextField.h"
#include "platform/tasks/Task.h"

namespace gems {

// How the player appears among the others: his name and flag.
class ProfileEditor : public TarvoBehaviour {
 public:
  Ref<TextField> nameField;
  Ref<Text> hint;
  Ref<FlagPicture> flag;
  Ref<Button> saveButton;

  // With an empty field, behind which the name stands that he has so far.
  void Open();
  void ShowFlag();
  void OnSaveClicked() { SaveAsync().Forget(); }

  void OnCreate() override;

 private:
  Task<> LoadNameAsync();
  Task<> SaveAsync();
  void ShowHint();
  void ShowProblem(std::string_view key);
};

// `onFlagClicked` leads to the other flags.
ProfileEditor& AddProfileEditor(Node& screen, std::function<void()> onFlagClicked);

}  // namespace gems
