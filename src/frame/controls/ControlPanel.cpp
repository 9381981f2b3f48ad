/*
 * Builds the controls of a game's panel: bets, choices with their popovers, and the buttons that
 * start and steer a round. Each function creates nodes, puts a controller on them and enters it in
 * the GameControlGroup, through which the later functions find it. So the order of calls counts:
 * TakeButton and StepButtons need a play button that PlaysWith has entered, StepButtons and
 * KeepBetReadable need a bet controller, and the pickers need the panel's selection controller.
 * Selectors share one row, which the first call to ChoiceRow creates.
 */
#include "frame/controls/ControlPanel.h"

#include "frame/controls/ChoiceRoom.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Layout.h"
#include "platform/canvas/RectMask.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

constexpr Vec2 kChoiceSize{498, 112};
constexpr float kOptionHeight = 104;

// Darkens everything behind a popover; a tap on it means that the player wants none of that.
Button& Cover(GameControlGroup& panel) {
  // The negative margins carry it 3000 beyond the panel on each side, since the panel is only a
  // part of the screen.
  Node& cover = panel.node().AddChild("Cover", Stretch::All(-3000));
  // On the layer to which BaseOfPopover::Show lifts its targets, so that these can lie above the
  // cover while the rest of the panel is behind it.
  cover.Add<Canvas>("Popover");
  Dress(cover, 0, [](const Mood& mood) { return Panel::Layers{{.fill = mood.abyss.WithAlpha(0.7f)}}; });
  cover.SetActive(false);
  return cover.Add<Button>();
}

// Above the row that it belongs to, and as wide.
Node& PopoverCard(Node& row, float height) {
  Node& card = AddBody(row, "Popover", {}, 48, Bodies::Popup);
  card.SetPivot({0.5f, 0});
  // Both anchors are on the row's upper edge, one at each end. So the width in SetSizeDelta is
  // only what is added to the row's, here 0, and the position is the gap of 20 above it.
  card.SetAnchors({0, 1}, {1, 1});
  card.SetAnchoredPosition({0, 20});
  card.SetSizeDelta({0, height});
  card.SetActive(false);
  return card;
}

// Whatever is put into its content can be scrolled; `above` and below, more of it is seen than the window
// shows.
ScrollView& AddScrollView(Node& parent, const Stretch& place, float above = 0) {
  Node& window = parent.AddChild("Window", place);
  // The mask is larger than the window by `above` at the top and at the bottom; negative margins
  // reach outwards.
  window.Add<RectMask>(Stretch{.bottom = -above, .top = -above});
  window.Add<TouchArea>();
  auto& view = window.Add<ScrollView>();
  // Left empty and without a size: the caller places it and gives it a layout.
  view.content = window.AddChild("Content");
  return view;
}

template <typename Controller>
Controller& AddBets(GameControlGroup& panel, Node& row) {
  auto& bets = row.Add<Controller>();
  panel.betController = bets;
  // The group covers the whole row, so a round blocks all of it. KeepBetReadable takes this entry
  // out again.
  panel.blockWhilePlaying.emplace_back(row.Add<CanvasGroup>());
  return bets;
}

RewardedBetPopover& BetOffer(GameControlGroup& panel, Node& row) {
  Node& card = PopoverCard(row, 300);
  auto& offer = card.Add<RewardedBetPopover>();
  offer.text = Label(card, Place::Top({0, -44}, {900, 64}), "", Type::Row);
  // The button's node bears the video component, and the offer keeps that component, not the
  // button.
  offer.rewardedVideoBtn = AddRewardedVideo(
      Video(card, Place::Bottom({0, 44}, {560, 130}), Localized("VONTRA.REWARDED_BET.WATCH")),
      AdPlaces::bet_unlock_rewarded);
  Button& cover = Cover(panel);
  // A tap beside the card counts as a refusal, so it goes to the offer itself instead of merely
  // hiding the card.
  cover.onClick.Add(offer, &RewardedBetPopover::OnRejectButtonClicked);
  offer.background = cover.node();
  // The row stays in reach above the cover, and the card is its child.
  offer.sortingTargets = {row};
  return offer;
}

}  // namespace

// ---------------------------------------------------------------- bets

BetController& BetRow(GameControlGroup& panel, const Place& place) {
  const auto stepper = GemStepper(panel.node(), place, Localized("CONTROLS.BET"));
  // GemStepper makes a row of its own; the parent of the amount leads to it, and the controller
  // belongs there.
  Node& row = *stepper.amount.node().parent();
  auto& bets = AddBets<BetController>(panel, row);
  bets.label = stepper.label;
  bets.betText = stepper.amount.text;
  bets.pagingController = row.Add<PagingController>();
  bets.prevBetButton = stepper.less;
  bets.nextBetButton = stepper.more;
  // The clicks go to the paging controller alone. The bet controller gets the same buttons only as
  // references.
  stepper.less.onClick.Add(*bets.pagingController, &PagingController::Previous);
  stepper.more.onClick.Add(*bets.pagingController, &PagingController::Next);
  bets.rewardedBetPopover = BetOffer(panel, row);
  return bets;
}

SnappingSliderBetController& BetSlider(GameControlGroup& panel, const Place& place) {
  Node& row = Well(panel.node(), place);
  auto& bets = AddBets<SnappingSliderBetController>(panel, row);
  // Heights are shares of the row's: in a row 100 high the label is 28 above the middle and the
  // amount 14 below it.
  Label(row, Place::Left({36, place.size.y * 0.28f}, {280, 40}), Localized("CONTROLS.BET"),
        Type::Label.Left());
  bets.valueText =
      GemAmount(row, Place::Left({36, place.size.y * -0.14f}, {280, 70}), 0, Type::Bet.Left()).text;

  // The slider gets what the writing leaves: 580 in a row 1000 wide. The row has to be wider than
  // 420.
  Slider& slider = SlideBar(row, Place::Right({-64, 0}, {place.size.x - 420, 38}));
  bets.snappingSlider = slider.node().Add<SnappingSlider>();
  return bets;
}

namespace {

void BuildChip(Node& chip) {
  constexpr float kWidth = 108;
  chip.SetSize({kWidth, kWidth});
  auto& item = chip.Add<BetCarouselItem>();
  // Added before the face and therefore behind it; at 230 against the chip's 108 it shows all
  // round. It starts out transparent.
  item.light = Glow(chip, Place::Center({}, {230, 230}), Warm::Deep);
  item.light->color.a = 0;
  Node& face = chip.AddChild("Chip", Stretch{});
  item.gemImage = face.Add<Image>();
  item.amountText = Label(face, Place::Center({0, 2}, {kWidth * 0.56f, 60}), "",
                          Lettering{.size = 44, .outline = kWidth * 0.03f});
  chip.Add<UnseenLook>();
  chip.Add<Button>().onClick.Add(item, &BetCarouselItem::Select);
}

}  // namespace

CarouselBetController& BetChips(GameControlGroup& panel, const Place& place) {
  Node& row = Well(panel.node(), place);
  auto& bets = AddBets<CarouselBetController>(panel, row);
  bets.pagingController = row.Add<PagingController>();
  // The pictures count from 1, the list from 0: the first entry is bet-1, the last bet-6.
  for (int i = 1; i <= 6; ++i) bets.betSprites.push_back(Sprite::Load("art/cards/bet-" + std::to_string(i)));

  // The chosen chip is higher than the well.
  bets.scrollRect = AddScrollView(row, Stretch{.left = 16, .right = 16}, 40);
  bets.scrollRect->horizontal = true;
  bets.scrollRect->vertical = false;
  Node& content = *bets.scrollRect->content;
  // Only the height is set here. The width starts at 0 and comes from the chips, through the
  // layout and ContentSize below.
  content.SetPlace(Place::Left({}, {0, place.size.y}));
  content.Add<RowLayout>(Flow{.spacing = 32, .padding = {24, 0, 24, 0}});
  content.Add<ContentSize>(Fits::Width);

  bets.itemTemplate = content.Build("Chip", BuildChip).Get<BetCarouselItem>();
  // It is the model for the chips and not one of them, so it stays hidden.
  bets.itemTemplate->node().SetActive(false);
  return bets;
}

// ---------------------------------------------------------------- choices

Node& ChoiceRow(GameControlGroup& panel, const Place& place) {
  // Only the first call creates the row, and only then does `place` count; later ones get the row
  // as it stands. A game that wants it elsewhere must therefore call this before it adds a
  // selector.
  if (Node* row = panel.node().Child("Choices")) return *row;
  Node& row = panel.node().AddChild("Choices", place);
  row.Add<RowLayout>(Flow{.spacing = 20, .widths = Sizes::Fill});
  // Lets the row give up its height when there is nothing to choose; KeepChoiceRoom removes it.
  row.Add<ChoiceRoom>().panel = panel;
  return row;
}

void KeepChoiceRoom(GameControlGroup& panel) {
  Node& row = ChoiceRow(panel);
  // To be called once for a panel, as there is no second ChoiceRoom to remove. The row is created
  // if need be.
  row.Remove(*row.Get<ChoiceRoom>());
}

namespace {

template <typename Selector>
Selector& AddSelector(GameControlGroup& panel, std::string name, AdPlaces place) {
  Node& root = ChoiceRow(panel).AddChild(std::move(name), {.size = kChoiceSize});
  panel.blockWhilePlaying.emplace_back(root.Add<CanvasGroup>());
  auto& selector = root.Add<Selector>();
  // Set before anything else is built, because the templates for options and stops take the place
  // from the selector.
  selector.adPlace = place;
  return selector;
}

void BuildOption(Node& option, AdPlaces place) {
  option.SetSize({kChoiceSize.x, kOptionHeight});
  auto& item = option.Add<SelectionItem>();
  item.selectedImage = Dress(option.AddChild("Plate", Stretch{}), 34, Bodies::Card);
  item.descriptionText = Label(option, Place::Left({36, 0}, {220, 70}), "", Type::Value.Left());
  item.multiplierText =
      Label(option, Place::Right({-110, 0}, {130, 60}), "", Type::Row.Sized(40).Right().Toned(Tone::Warm));

  // Camera, lock and check mark share this place; the item's state decides which of them is seen.
  // Both locked states show the same lock.
  const Place atTheEnd = Place::Right({-30, 0}, {62, 62});
  Image& camera = Picture(option, atTheEnd, "art/i-video", Tone::Light);
  Image& lock = Picture(option, atTheEnd, "art/i-lock", Tone::Dim);
  lock.color.a = 0.5f;
  item.stateTransforms.Add(ButtonType::Selected,
                           {Picture(option, atTheEnd, "art/i-check", Tone::Light).node()});
  item.stateTransforms.Add(ButtonType::Rewarded, {camera.node()});
  item.stateTransforms.Add(ButtonType::FirstLocked, {lock.node()});
  item.stateTransforms.Add(ButtonType::Locked, {lock.node()});

  option.Add<TouchArea>();
  option.Add<UnseenLook>();
  option.Add<Button>().onClick.Add(item, &SelectionItem::Select);
  // Added directly and not through AddRewardedVideo: a tap goes to the item's Select, which has to
  // deal with options that need no video too.
  item.rewardedButton = option.Add<BaseRewardedVideoBtn>();
  item.rewardedButton->adPlace = place;
  // While a video is asked for, the camera goes out and the spinner appears in the same place.
  item.rewardedButton->btnIcon = camera;
  item.rewardedButton->loadingObj = Spinner(option, atTheEnd);
  item.rewardedButton->loadingObj->SetActive(false);
}

void Unfolds(GameControlGroup& panel, UnfoldingSelector& selector, Button& picker) {
  Node& root = selector.node();
  picker.node().SetPlace(Stretch{});
  // The picker lies above the cover, as its root is a sorting target, so a second tap on it folds
  // the list again. A tap on the cover does so too.
  picker.onClick.Add(selector, &UnfoldingSelector::Toggle);

  Node& card = PopoverCard(root, 400);
  selector.popover = card.Add<BaseOfPopover>();
  selector.popover->sortingTargets = {root};
  Button& cover = Cover(panel);
  cover.onClick.Add(selector, &UnfoldingSelector::Fold);
  selector.popover->background = cover.node();

  // Of the card's 400, the margins leave 372. Three options with their gaps take 3 * (104 + 8) =
  // 336, so the edge of a fourth shows that there is more.
  selector.scrollRect = AddScrollView(card, Stretch::All(14));
  Node& list = *selector.scrollRect->content;
  // Hung from the window's upper edge, so the list grows downwards as options are added. Its width
  // is the window's, its height comes from ContentSize.
  list.SetPivot({0.5f, 1});
  list.SetAnchors({0, 1}, {1, 1});
  list.SetSizeDelta({});
  list.Add<ColumnLayout>(Flow{.spacing = 8, .widths = Sizes::Fill});
  list.Add<ContentSize>(Fits::Height);
  selector.itemContainer = list;
  selector.itemTemplate = list.Build("Option", BuildOption, selector.adPlace).Get<SelectionItem>();
  selector.itemTemplate->node().SetActive(false);
}

UnfoldingSelector& Dressed(GameControlGroup& panel, UnfoldingSelector& selector, std::string_view icon,
                           std::string_view label) {
  const auto picker = Picker(selector.node(), {.size = kChoiceSize}, icon, label);
  selector.currentSelectionText = picker.value;
  Unfolds(panel, selector, picker.button);
  return selector;
}

}  // namespace

UnfoldingSelector& RiskPicker(GameControlGroup& panel) {
  auto& selector =
      AddSelector<UnfoldingSelector>(panel, "RiskSelector", AdPlaces::risk_factor_selection_rewarded);
  // Every risk selector takes this one field and the same node name, so a panel should have just
  // one of them.
  panel.selectionController->riskSelector = selector;
  const auto picker = RiskPicker(selector.node(), {.size = kChoiceSize}, Localized("CONTROLS.RISK"));
  selector.currentSelectionText = picker.value;
  // The number of items is asked for at each change and not now, since the list may be filled
  // later. Index 2 of 4 items calls Show(2, 4).
  selector.onIndexChanged.Add(
      picker.pips, [&selector, &pips = picker.pips](int risk) { pips.Show(risk, selector.ItemCount()); });
  Unfolds(panel, selector, picker.button);
  return selector;
}

// The same choice under an icon and a label of the caller's, without the pips.
UnfoldingSelector& RiskPicker(GameControlGroup& panel, std::string_view icon, std::string_view label) {
  auto& selector =
      AddSelector<UnfoldingSelector>(panel, "RiskSelector", AdPlaces::risk_factor_selection_rewarded);
  panel.selectionController->riskSelector = selector;
  return Dressed(panel, selector, icon, label);
}

UnfoldingSelector& BoardPicker(GameControlGroup& panel, std::string_view icon, std::string_view label) {
  auto& selector = AddSelector<UnfoldingSelector>(panel, "BoardSelector", AdPlaces::board_selection_rewarded);
  panel.selectionController->boardSelector = selector;
  return Dressed(panel, selector, icon, label);
}

RewardedPagingSelector& RiskStepper(GameControlGroup& panel) {
  auto& selector =
      AddSelector<RewardedPagingSelector>(panel, "RiskSelector", AdPlaces::risk_factor_selection_rewarded);
  panel.selectionController->riskSelector = selector;
  const auto stepper = Stepper(selector.node(), {.size = kChoiceSize}, Localized("CONTROLS.RISK"));
  // The stepper comes with a row of its own, which is made to fill the selector's node.
  stepper.value.node().parent()->SetPlace(Stretch{});
  selector.currentSelectionText = stepper.value;
  selector.minusButton = stepper.less;
  selector.plusButton = stepper.more;
  stepper.less.onClick.Add(selector, &RewardedPagingSelector::OnMinusClicked);
  stepper.more.onClick.Add(selector, &RewardedPagingSelector::OnPlusClicked);
  // Has to come after the click handlers: AddRewardedVideo asks for the video on a click only if
  // nobody listens yet. Here OnPlusClicked listens, so the selector decides between a step and a
  // video.
  selector.rewardedButton = AddRewardedVideo(stepper.more, selector.adPlace);
  selector.rewardedMark =
      Picture(stepper.more.node(), Place::TopRight({-8, -6}, {38, 38}), "art/i-video", Tone::Light).node();
  return selector;
}

namespace {

// On the slider's bar: what the stop is for those who have not unlocked it.
void BuildStop(Node& stop, AdPlaces place) {
  auto& item = stop.Add<SelectionItem>();
  const Place middle = Place::Center({}, {30, 30});
  Image& camera = Picture(stop, middle, "art/i-video", Tone::Ink);
  Node& lock = Picture(stop, middle, "art/i-lock", Tone::Dim).node();
  item.stateTransforms.Add(ButtonType::Rewarded, {camera.node()});
  item.stateTransforms.Add(ButtonType::FirstLocked, {lock});
  item.stateTransforms.Add(ButtonType::Locked, {lock});
  // Nobody listens to this new button, so AddRewardedVideo makes a tap ask for the video directly,
  // unlike in BuildOption.
  item.rewardedButton = AddRewardedVideo(stop.Add<Button>(), place);
}

}  // namespace

SteppedBoardSelector& BoardSlider(GameControlGroup& panel, std::string_view label) {
  auto& selector =
      AddSelector<SteppedBoardSelector>(panel, "BoardSelector", AdPlaces::board_selection_rewarded);
  panel.selectionController->boardSelector = selector;
  Node& well = Well(selector.node(), {});
  well.SetPlace(Stretch{});
  Label(well, Place::Left({36, 27}, {240, 40}), label, Type::Label.Left());
  selector.currentSelectionText = Label(well, Place::Left({36, -18}, {240, 60}), "", Type::Value.Left());

  Slider& slider = SlideBar(well, {});
  // The writing ends at 36 + 240 = 276, before the slider begins at 300. Above and below, 37 each
  // leave a bar of 112 - 74 = 38, as high as that of BetSlider.
  slider.node().SetPlace(Stretch{.left = 300, .bottom = 37, .right = 50, .top = 37});
  slider.wholeSteps = true;
  selector.slider = slider;
  selector.relay = slider.node().Add<SliderEventRelay>();

  Node& stops = slider.node().AddChild("Stops", Stretch{});
  // Takes the index of the handle's parent and so pushes that one place up: the stops lie over the
  // bar but under the handle.
  stops.SetSiblingIndex(slider.handle->parent()->siblingIndex());
  stops.Add<RowLayout>(Flow{.widths = Sizes::Fill, .heights = Sizes::Fill});
  selector.itemContainer = stops;
  selector.itemTemplate = stops.Build("Stop", BuildStop, selector.adPlace).Get<SelectionItem>();
  selector.itemTemplate->node().SetActive(false);
  return selector;
}

// ---------------------------------------------------------------- play

Button& PlayButton(GameControlGroup& panel) {
  Button& play = Primary(panel.node(), Spots::Play, Localized("CONTROLS.PLAY"));
  // In the colour of the writing.
  Node& loading = LookOf(play).face().AddChild("Loading", Place::Right({-60, 0}, {80, 80}));
  Mood ink = MoodOf(play.node());
  ink.light = Warm::Ink;
  // Before the spinner, so that this is already the mood around it when it is built.
  loading.Add<Room>(ink);
  Spinner(loading, Place::Center({}, {80, 80}));
  PlaysWith(panel, play, loading);
  // A panel outside a main menu gets no click handler here; the game has to add its own.
  if (auto* menu = panel.GetInParents<BaseMainMenu>())
    play.onClick.Add(*menu, &BaseMainMenu::OnPlayButtonClick);
  return play;
}

// Also for a play button that a game has built itself. It makes the button known to the panel and
// hides the loading sign until it is needed.
void PlaysWith(GameControlGroup& panel, Button& play, Node& loading) {
  panel.playButton = play;
  panel.clickAssistProvider = play.node().Add<ButtonAssist>();
  panel.playLoading = loading;
  loading.SetActive(false);
}

Button& TakeButton(MineGameControlGroup& panel) {
  Button& take = Primary(panel.node(), Spots::Play, {.label = "?", .size = 84});
  // Hidden from the start, since it is in the same place as Play. From then on the payout state
  // shows one or the other: Play when no round runs, this one while the payout is ready or
  // awaited.
  take.node().SetActive(false);
  panel.payoutButton = take;
  panel.payoutState.Add(PayoutState::NotPlaying, {panel.playButton->node()});
  panel.payoutState.Add(PayoutState::Ready, {take.node()});
  panel.payoutState.Add(PayoutState::Awaiting, {take.node()});
  return take;
}

void StepButtons(PollarnGameControlGroup& panel, std::string_view collect, std::string_view go) {
  // Together as wide as Play, on wide screens too.
  constexpr Place kLeft = Place::Bottom({-306, 200}, {404, 168});
  // The left button spans -508 to -104 and the right one -80 to 508: 1016 in all, with a gap of
  // 24.
  constexpr Place kRight = Place::Bottom({214, 200}, {588, 168});

  Node& buttons = panel.node().AddChild("StepButtons", Stretch{});
  panel.buttons = buttons.Add<CanvasGroup>();
  panel.collectButton = Plain(buttons, kLeft, {.label = std::string(collect), .size = 80});
  panel.collectButton->interactable = false;  // until there is something
  Node& face = LookOf(*panel.collectButton).face();
  AddBody(face, "Rim", {}, 62, Bodies::WarmRim).SetPlace(Stretch{});
  panel.collectAmount =
      GemAmount(face, Place::Bottom({0, 18}, {350, 68}), 0, Type::Row.Sized(56).Toned(Tone::Warm));
  // Hidden like the button is disabled: at first there is nothing to collect.
  panel.collectAmount->node().SetActive(false);
  panel.goButton = Primary(buttons, kRight, go);
  // It grows out of Play, and Play out of it.
  panel.movers.emplace_back(
      Moves(panel.goButton->node(), [](Node& mark) { mark.SetPlace(Centered(Spots::Play)); }));
  panel.movers.emplace_back(
      Moves(panel.playButton->node(), {}, [kRight](Node& mark) { mark.SetPlace(Centered(kRight)); }));
  // How far the panel's upper edge comes down for a round: from 700 to 300 it would be 400. It is
  // measured now, so the panel must already have its full height.
  const float sinks = panel.node().Height() - PanelHeight::Round;
  panel.movers.emplace_back(Moves(panel.node(), {}, [](Node& mark) {
    mark.SetSizeDelta({0, PanelHeight::Round});
  }));
  // Both rows go down by as much as the panel does. If the game has no choices, ChoiceRow creates
  // an empty row here.
  for (Node* row : {&panel.betController->node(), &ChoiceRow(panel)}) {  // they come up with the sheet
    panel.movers.emplace_back(
        Moves(*row, {}, [sinks](Node& mark) { mark.SetAnchoredY(mark.anchoredPosition().y - sinks); }));
  }

  // The bet row, the choices and Play belong to betting, the step buttons to the round.
  panel.controlStates.Add(ControlGroupState::Betting,
                          {panel.betController->node(), ChoiceRow(panel), panel.playButton->node()});
  panel.controlStates.Add(ControlGroupState::InGame, {buttons});
}

void KeepBetReadable(GameControlGroup& panel) {
  const BetControllerBase& bets = *panel.betController;
  // Without this entry a round no longer blocks the bet row, so the bet stays as readable as
  // before. If the entry is not there, nothing happens.
  std::erase(panel.blockWhilePlaying, bets.Get<CanvasGroup>());
  // Instead of the whole row, only its two buttons are tied to betting. Of the bet controls here
  // only BetRow sets them, so it has to be the one in use.
  panel.controlStates.Add(ControlGroupState::Betting,
                          {bets.prevBetButton->node(), bets.nextBetButton->node()});
}

}  // namespace gems
