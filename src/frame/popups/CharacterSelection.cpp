/*
 * Lets the player pick a character from the list in the arguments and saves the pick when it is
 * confirmed. OnBeforeShow builds one item for each entry, and OnAfterShow marks the saved choice
 * or, if there is none yet, lets a hand tap on the items. A click on an item changes _pendingIndex
 * and the looks through Select; the player's data change in OnConfirmClicked. The items, the
 * pending index and the confirm button have to agree, which is why Select sets them together.
 */
#include "frame/popups/CharacterSelection.h"

#include <algorithm>
#include <stdexcept>

#include "foundation/events/EconomyEvents.h"
#include "platform/canvas/Layout.h"
#include "platform/tween/Sequence.h"
#include "services/analytics/AnalyticFactory.h"
#include "shell/config/LocalizationUtils.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/animations/HandAnimationUtils.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// kStep is measured from centre to centre, so tiles of normal size have a gap of 400 - 334 = 66
// between them.
constexpr float kTile = 334, kStep = 400;
constexpr int kColumns = 2;

// Both cards are built at the same place, and the selection state tells which of them belongs to
// it. The picture is added after them and serves both.
void BuildItem(Node& node) {
  using State = CharacterSelectionItem::SelectionState;
  auto& item = node.Add<CharacterSelectionItem>();
  const Place place = Place::Center({}, {kTile, kTile});
  Node &plain = Card(node, place), &best = BestCard(node, place);
  Glow(best, Place::Center({}, {kTile, kTile}), Warm::Deep.WithAlpha(0.6f));
  item.state.Add(State::Unselected, {plain});
  item.state.Add(State::Selected, {best});
  item.iconImage = node.AddChild("Character", Place::Center({}, {300, 300})).Add<Image>();
  item.iconImage->preserveAspect = true;
  node.Add<UnseenLook>();
  item.button = node.Add<Button>();
}

}  // namespace

// --- One character

void CharacterSelectionItem::Initialize(int index, const BaseCharacterData& data,
                                        std::function<void(int)> onClicked) {
  iconImage->sprite = data.ChoiceIcon;
  _chosenIcon = data.ChosenIcon;
  // Clears the handler of an earlier call, so that a click is not reported twice, once with an old
  // index.
  button->onClick.RemoveAll(*this);
  button->onClick.Add(*this, [index, onClicked = std::move(onClicked)] { onClicked(index); });
}

// The chosen one grows over its neighbours.
void CharacterSelectionItem::SetSelected(bool isSelected) {
  state.Set(isSelected ? SelectionState::Selected : SelectionState::Unselected);
  // The chosen picture goes into the override, so the sprite set by Initialize is still there when
  // the choice moves on.
  iconImage->overrideSprite = isSelected ? _chosenIcon : Sprite();
  // Brings a change that still runs to its end, so that two of them don't scale the same node at
  // once.
  _currentAnimation.Complete();
  Sequence change;
  change.Append(Tween::Scale(node(), isSelected ? 1.2f : 1.0f, 0.2s));
  if (isSelected) {
    node().SetAsLastSibling();
    change.Join(Tween::ShakePosition(iconImage->node(), 0.3s, {.strength = 5, .fadesOut = false}));
  }
  _currentAnimation = change;
}

// --- All of them

void CharacterSelectionMenu::OnBeforeShow(const MenuParam& param) {
  const auto* args = param.As<Args>();
  // Checked before the base is called, so nothing has been changed when it throws.
  if (!args) throw std::invalid_argument("param must be Args");
  BaseMenu::OnBeforeShow(param);
  _args = *args;
  // Has to be done before OnAfterShow, which selects among the items.
  BuildItems();
}

void CharacterSelectionMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  if (Account().IsCharacterSelected()) {
    Select(Account().SelectedCharacterIndex());
  } else {
    // The index is checked again, as the list may be shorter than the one it was picked from.
    Select(_pendingIndex);
    ShowHand();
  }
}

void CharacterSelectionMenu::OnBeforeHide() {
  HideHand();
  BaseMenu::OnBeforeHide();
}

// Two stand side by side; one that is left over stands in the middle.
void CharacterSelectionMenu::BuildItems() {
  itemsParent->DestroyChildren();
  // Goes together with the children, whose components the list refers to.
  _items.clear();
  const int count = static_cast<int>(_args.CharacterDataList.size());
  // Rounds the rows up: 3 characters give (3 + 1) / 2 = 2 rows and a height of 800.
  itemsParent->SetSize({itemsParent->Width(), kStep * static_cast<float>((count + kColumns - 1) / kColumns)});
  for (int i = 0; i < count; ++i) {
    const int row = i / kColumns, inRow = std::min(kColumns, count - row * kColumns);
    // In steps from the top centre. With 3 characters the first row has x = -0.5 and 0.5, or -200
    // and 200 after scaling, and the third stands alone at x = 0; the rows lie at y = -200 and
    // -600.
    const Vec2 at{static_cast<float>(i % kColumns * 2 - inRow + 1) / 2, -0.5f - static_cast<float>(row)};
    Node& node = itemsParent->Build("Character " + std::to_string(i), BuildItem);
    node.SetPlace(Place{.anchor = {0.5f, 1}, .at = at * kStep, .size = {kTile, kTile}});
    auto& item = *node.Get<CharacterSelectionItem>();
    item.Initialize(i, _args.CharacterDataList[i], [this](int index) { OnItemSelected(index); });
    _items.emplace_back(item);
  }
}

// A choice that this game's list doesn't have is none.
void CharacterSelectionMenu::Select(int index) {
  // With 3 items, index 5 becomes -1: no item is selected, and the button can't be pressed.
  _pendingIndex = index < std::ssize(_items) ? index : -1;
  for (int i = 0; i < std::ssize(_items); ++i) _items[i]->SetSelected(i == _pendingIndex);
  confirmButton->interactable = _pendingIndex >= 0;
}

void CharacterSelectionMenu::OnItemSelected(int index) {
  // The first click shows that the hint is understood; the hand doesn't come back during this
  // showing.
  HideHand();
  Select(index);
}

void CharacterSelectionMenu::OnConfirmClicked() {
  if (_pendingIndex < 0) return;
  AnalyticFactory::Instance().CharacterChanged(_pendingIndex);
  // Until here the choice exists only in this menu, and closing it leaves the player's data as
  // they were.
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::SelectedCharacterIndex, _pendingIndex});
  ReturnPreviousMenu();
}

void CharacterSelectionMenu::ShowHand() {
  // The centres read below depend on the layout, and the items have only just been built.
  RefreshLayout(node());
  Sequence taps;
  for (const auto& item : _items) {
    const Vec2 at = item->node().WorldCenter();
    // Start and end are the same point, as the hand taps and doesn't drag. Appended, the taps
    // follow one another in the order of the items.
    taps.Append(HandAnimationUtils::Animate(HandAnimationUtils::AnimType::Click, handAnimation, at, at, 2s,
                                            2s, false));
  }
  _handAnimationSequence = taps;
}

void CharacterSelectionMenu::HideHand() {
  // Stopped before the hand is hidden, so that no tap goes on with it. This also runs when the
  // hand was never shown.
  _handAnimationSequence.Kill();
  handAnimation->SetActive(false);
}

// --- The screen

void BuildCharacterSelection(Node& screen) {
  auto& menu = screen.Add<CharacterSelectionMenu>();
  Node& card = Popup(screen);
  Header(card, Localized("CHARACTER_SELECTION.TITLE"), Type::CardTitle.Left());
  CloseButton(card, Spots::CardCorner).onClick.Add(menu, &CharacterSelectionMenu::ReturnPreviousMenu);
  // The height holds for two rows; BuildItems sets it anew by the number of characters and leaves
  // the width.
  menu.itemsParent = card.AddChild("Characters", Place{.size = {808, 2 * kStep}});
  menu.confirmButton = Primary(card, Spots::MainAnswer, Localized("CHARACTER_SELECTION.CHOOSE"));
  menu.confirmButton->onClick.Add(menu, &CharacterSelectionMenu::OnConfirmClicked);

  // Held at its fingertip.
  Node& hand = screen.AddChild("Hand", Place{.size = {150, 170}, .pivot = {0.43f, 0.95f}});
  // The hand lies over the items it points at and must not catch the clicks meant for them.
  hand.Add<Image>("art/shell/pointer-hand").touchable = false;
  hand.SetActive(false);
  menu.handAnimation = hand;
  ComeAndGo(menu, card);
}

}  // namespace gems
