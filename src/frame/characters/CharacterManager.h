#pragma once

#include <functional>
#include <vector>

#include "frame/characters/BaseCharacter.h"
#include "frame/characters/Hen.h"
#include "platform/canvas/Image.h"

namespace gems {

class BaseMainMenu;
struct MenuChangedEvent;
struct CharacterChangeEvent;
struct PlayerDataUpdateRequestEvent;

// Lets the player's choice take part in a game. Another choice makes the menu update its board, between two
// rounds, and there the game asks who plays:
//
//   machine->character = characters->SelectSuggested<FlightCharacter>();
class CharacterManager : public TarvoBehaviour {
 public:
  Ref<BaseMainMenu> menu;
  Ref<Node> characterParent;
  std::vector<BaseCharacterData> characters;  // at least one

  // Whom the player has chosen; until then, the one in the configuration.
  int SuggestedCharacter() const;
  // The nearest one where the list has no such index.
  void Select(int index);
  template <typename Character>
  Character& SelectSuggested() {
    Select(SuggestedCharacter());
    return static_cast<Character&>(*_active);
  }

  const Ref<BaseCharacter>& ActiveCharacter() const { return _active; }
  int CurrentCharacterIndex() const { return _currentIndex; }

  // False when there is nobody else to choose.
  bool OpenSelection() const;

  void OnEnable() override;

 private:
  void OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update);

  Ref<BaseCharacter> _active;
  int _currentIndex = -1;
};

// Shows who plays, and leads to the choice.
class CharacterSelectionButton : public TarvoBehaviour {
 public:
  Ref<CharacterManager> characterManager;
  Ref<Image> characterImage;
  Ref<Node> tooltipParent;

  void OnEnable() override;

 private:
  void OnCharacterChanged(const CharacterChangeEvent& change);
  void OnMenuChanged(const MenuChangedEvent& change);
};

// The four hens to choose from, with a button in the lobby's column. `build` makes the game's own character
// of a hen: AddHenChoice(menu, lanes, [](Node& node, HenLook look) { node.Add<Walker>().hen = AddHen(...); })
CharacterManager& AddHenChoice(BaseMainMenu& menu, Node& characterParent,
                               std::function<void(Node&, HenLook)> build);

}  // namespace gems
