/*
 * Brings the chosen character into a game and leads the player to the choice, with a ready setup
 * for the hens. A newly stored choice only makes the menu update its config; the character changes
 * when the game next calls SelectSuggested. Select then builds it and raises CharacterChangeEvent,
 * from which the lobby button takes its icon. AddHenChoice creates the manager and the button and
 * connects them.
 */
#include "frame/characters/CharacterManager.h"

#include <algorithm>

#include "foundation/events/AppEvents.h"
#include "foundation/events/BoardGameEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "frame/features/OfferButton.h"
#include "frame/lobby/Lobby.h"
#include "frame/menu/BaseMainMenu.h"
#include "frame/popups/CharacterSelection.h"
#include "services/analytics/AnalyticButtonInfo.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "shell/profile/PlayerDataKeys.h"
#include "ui/menus/MenuManager.h"
#include "ui/theme/Blocks.h"
#include "ui/tooltips/TooltipManager.h"

namespace gems {

// --- Who plays

void CharacterManager::OnEnable() { Subscribe(&CharacterManager::OnPlayerDataUpdated); }

// The index is not checked against the list here; Select does that.
int CharacterManager::SuggestedCharacter() const {
  return Account().IsCharacterSelected() ? Account().SelectedCharacterIndex() : Configs()->Character;
}

void CharacterManager::Select(int index) {
  // Of four characters, 9 leads to the last and -1 to the first. An empty list would give
  // std::clamp an upper bound below the lower one, which it does not allow.
  const int nearest = std::clamp(index, 0, static_cast<int>(characters.size()) - 1);
  // Choosing the same one again keeps the character and raises no event. As _currentIndex starts
  // at -1, the first call gets past this.
  if (nearest == _currentIndex) return;
  if (_active) _active->node().Destroy();
  _currentIndex = nearest;
  const BaseCharacterData& data = characters[_currentIndex];
  _active = characterParent->Build("Character", data.Template).Get<BaseCharacter>();
  // Has to come before the event, since CharacterSelectionButton reads the icon from Data.
  _active->Setup(data);
  Raise(CharacterChangeEvent{_active});
  characterParent->SetAsLastSibling();
}

bool CharacterManager::OpenSelection() const {
  if (characters.size() < 2) return false;
  MenuManager::Navigate(MenuType::CharacterSelection, CharacterSelectionMenu::Args{characters});
  return true;
}

void CharacterManager::OnPlayerDataUpdated(const PlayerDataUpdateRequestEvent& update) {
  // The character is not exchanged here, as a round may still be using it.
  if (update.Key == PlayerDataKeys::SelectedCharacterIndex) menu->TryToUpdateConfig(true);
}

// --- The way to the choice

void CharacterSelectionButton::OnEnable() {
  Subscribe(&CharacterSelectionButton::OnCharacterChanged);
  Subscribe(&CharacterSelectionButton::OnMenuChanged);
}

void CharacterSelectionButton::OnCharacterChanged(const CharacterChangeEvent& change) {
  characterImage->sprite = change.BaseCharacter->Data.ButtonIcon;
}

// Who has just closed the choice learns where it is.
void CharacterSelectionButton::OnMenuChanged(const MenuChangedEvent& change) {
  // Only for those who left without choosing: once a choice is stored, the way there is known.
  if (change.From != MenuType::CharacterSelection || Account().IsCharacterSelected()) return;
  TooltipManager::ShowTooltip({.Message = Localized("POLLARN.CHARACTER_SELECTION_TOOLTIP"),
                               .Target = tooltipParent,
                               .Placement = Tooltip::Placement::Bottom,
                               .ShowTime = 4s,
                               .Size = {204, 130},  // beside what the game says
                               .EndsWithTouch = true});
}

// --- The hens

namespace {

// Head and face share one place, so that the hurt face, added second, fits over the head.
void BuildHurtHead(Node& node, HenLook look) {
  const Place place = Place::Center({}, {360, 420});
  Picture(node, place, HenPicture(look, "-head"));
  Picture(node, place, "art/paths/hen-face-hurt");
}

std::vector<BaseCharacterData> HenCharacters(const std::function<void(Node&, HenLook)>& build) {
  std::vector<BaseCharacterData> hens;
  for (const HenLook look : kHenLooks) {
    const Sprite head = Sprite::Load(HenPicture(look, "-icon"));
    // The templates run long after this loop, so they hold their own copies of `build` and `look`.
    // Id is the value of the look, whereas Select goes by the position in the list.
    hens.push_back({.Id = static_cast<int>(look),
                    .Template = [build, look](Node& node) { build(node, look); },
                    .FinishTemplate = [look](Node& node) { BuildHurtHead(node, look); },
                    .ProgressIcon = head,
                    .ButtonIcon = head,
                    .ChoiceIcon = Sprite::Load(HenPicture(look)),
                    .ChosenIcon = Sprite::Load(HenPicture(look, "-happy"))});
  }
  return hens;
}

}  // namespace

CharacterManager& AddHenChoice(BaseMainMenu& menu, Node& characterParent,
                               std::function<void(Node&, HenLook)> build) {
  auto& manager = menu.node().Add<CharacterManager>();
  manager.menu = menu;
  manager.characterParent = characterParent;
  manager.characters = HenCharacters(build);

  Node& inLobby = AddToLobbyColumn(menu, "Characters");
  inLobby.SetSiblingIndex(0);  // what brings gems stays together
  // Snow's icon stands here until the first CharacterChangeEvent replaces it.
  Button& button =
      Plain(inLobby, Place::Center({}, kLobbyButton), {.icon = HenPicture(HenLook::Snow, "-icon")});
  button.node().Add<AnalyticButtonInfo>().buttonType = "character_selection";
  button.onClick.Add(manager, [&manager] { manager.OpenSelection(); });
  auto& shown = button.node().Add<CharacterSelectionButton>();
  shown.characterManager = manager;
  // The button's own icon serves as characterImage, so a change of character repaints the button
  // itself.
  shown.characterImage = LookOf(button).icon;
  shown.characterImage->node().SetScale(1.25f);  // a head is narrower than other icons
  shown.tooltipParent = button.node();
  return manager;
}

}  // namespace gems
