#pragma once

#include <functional>
#include <vector>

#include "foundation/states/StateBy.h"
#include "frame/characters/BaseCharacter.h"
#include "platform/canvas/Image.h"
#include "platform/controls/Button.h"
#include "platform/tween/Tween.h"
#include "ui/menus/BaseMenu.h"

namespace gems {

// One character to choose from.
class CharacterSelectionItem : public TarvoBehaviour {
 public:
  enum class SelectionState { Selected, Unselected };

  Ref<Button> button;
  Ref<Image> iconImage;
  StateBy<SelectionState> state;

  void Initialize(int index, const BaseCharacterData& data, std::function<void(int)> onClicked);
  void SetSelected(bool isSelected);

 private:
  Sprite _chosenIcon;
  Tween _currentAnimation;
};

// The player picks who plays. Until somebody was ever chosen, a hand taps one after the other.
class CharacterSelectionMenu : public BaseMenu {
 public:
  struct Args {
    std::vector<BaseCharacterData> CharacterDataList;
  };

  Ref<Node> itemsParent, handAnimation;
  Ref<Button> confirmButton;

  void OnItemSelected(int index);
  void OnConfirmClicked();

  gems::MenuType MenuType() const override { return gems::MenuType::CharacterSelection; }
  void OnBeforeShow(const MenuParam& param) override;
  void OnAfterShow(const MenuParam& param) override;
  void OnBeforeHide() override;

 private:
  void BuildItems();
  void Select(int index);
  void ShowHand();
  void HideHand();

  Args _args;
  std::vector<Ref<CharacterSelectionItem>> _items;
  Tween _handAnimationSequence;
  int _pendingIndex = -1;  // highlighted, and not confirmed; survives a closing
};

void BuildCharacterSelection(Node& screen);

}  // namespace gems
