/*
 * Builds the rating screen and tells the rest of the app when it is shown. BuildRating lays out a
 * card with five stars and connects the star buttons and the main button to one RateUsComponent,
 * which also gets the slider that covers the row. Each change of the rating comes back through
 * onRateChanged and sets the mood of the host behind the card. The menu itself only prepares the
 * review before it is shown, and afterwards logs the showing and stores the app version.
 */
#include "frame/screens/RatingMenu.h"

#include "foundation/events/EconomyEvents.h"
#include "frame/screens/HeaderLocalizedEvent.h"
#include "frame/screens/Host.h"
#include "frame/screens/RateUsComponent.h"
#include "platform/canvas/Layout.h"
#include "platform/services/Device.h"
#include "services/analytics/AnalyticFactory.h"
#include "services/device/NativeUtilsFactory.h"
#include "ui/animations/ComeAndGo.h"
#include "ui/theme/Blocks.h"

namespace gems {

void RatingMenu::OnBeforeShow(const MenuParam& param) {
  BaseMenu::OnBeforeShow(param);
  NativeUtilsFactory::Instance()->PrepareReview();
}

void RatingMenu::OnAfterShow(const MenuParam& param) {
  BaseMenu::OnAfterShow(param);
  AnalyticFactory::Instance().RateUsShowed();
  // The version is stored because the screen was shown, whether or not a star is chosen
  // afterwards.
  Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::LastRatedAppVersion, Device::Get().appVersion});
}

// --- The screen

namespace {

constexpr int kStars = 5;

// Leaves taps to the stars on it; a finger that moves on chooses as it goes.
class StarSlider : public Slider {
 public:
  DragWish WishFor(const Touch& /*touch*/) const override { return DragWish::Yes; }
  // A press on a star goes to the star's button, so the slider takes the start of the drag as its
  // press and the end as its release.
  void OnDragBegin(const Touch& touch) override { OnTouchDown(touch); }
  void OnDragEnd(const Touch& touch) override { OnTouchUp(touch); }
};

// Light up one after the other.
class StarLight : public Component {
 public:
  int place = 0;

  void OnEnable() override {
    // Ends what is left of an earlier tween, so that two of them never pull at the same scale.
    KillTweens(node());
    // The first star starts at once and the fifth after 0.16 s, so the whole row is lit after 0.36
    // s.
    Tween::Scale(node(), 1, 0.2s, Ease::OutBack).From(0.7f).Delay(0.04s * place);
  }
};

void AddStars(Node& card, RateUsComponent& rating) {
  constexpr float kStep = 170;
  Node& row = card.AddChild("Stars", Place{.size = {kStep * kStars, 190}});
  rating.slider = row.Add<StarSlider>();
  for (int i = 0; i < kStars; ++i) {
    // The division is between whole numbers: 5 / 2 is 2, which gives -340, -170, 0, 170 and 340.
    // This is centred only for an odd number of stars.
    const Place place = Place::Center({kStep * (static_cast<float>(i) - kStars / 2), 0}, {168, 168});
    Node& star = row.AddChild("Star " + std::to_string(i + 1), place);
    Picture(star, Place::Center({}, place.size), "art/shell/star-off");
    Node& light = star.AddChild("Light", Stretch{});
    light.Add<StarLight>().place = i;
    Glow(light, Place::Center({}, {240, 240}), Warm::Deep.WithAlpha(0.7f));
    Picture(light, Place::Center({}, place.size), "art/shell/star-on");
    // Added in the order of the row, so entry i is the light of star i + 1.
    rating.rateSelectedItems.emplace_back(light);
    star.Add<TouchArea>();
    star.Add<UnseenLook>();
    star.Add<Button>().onClick.Add(rating, [&rating, i] { rating.OnEmojiClicked(i + 1); });
  }
}

}  // namespace

void BuildRating(Node& screen) {
  auto& menu = screen.Add<RatingMenu>();
  Node& card = Popup(screen);
  Host& host = AddHostBehind(screen, card);
  auto& rating = card.Add<RateUsComponent>();
  rating.onRateChanged.Add(host, [&host](int stars) {
    using enum Host::Mood;
    // Indexed by the number of stars: 1 is Sad, 2 Calm, 3 Happy, 4 and 5 Joy. No rating may come
    // as a negative number, which is raised to 0 and gives Happy. More stars need more entries
    // here.
    constexpr Host::Mood kMoods[] = {Happy, Sad, Calm, Happy, Joy, Joy};
    host.Feel(kMoods[std::max(stars, 0)]);
  });

  AddHeader(card, "RATING.TITLE");
  CloseButton(card, Spots::CardCorner).onClick.Add(menu, &RatingMenu::ReturnPreviousMenu);
  AddStars(card, rating);
  Node& hint = card.AddChild("Hint", Place{.size = {808, 50}});
  rating.result =
      Label(hint, Place::Center({}, {808, 50}), Localized("RATING.STAR_FIRST"), Type::Body.Toned(Tone::Warm))
          .node();
  rating.result->SetActive(false);
  Primary(card, Spots::MainAnswer, Localized("RATING.RATE"))
      .onClick.Add(rating, &RateUsComponent::OnRateBtnClicked);

  // Held at its fingertip.
  Node& hand = screen.AddChild("Hand", Place{.size = {150, 170}, .pivot = {0.43f, 0.95f}});
  // The hand lies over the stars, so it must let touches through to them.
  hand.Add<Image>("art/shell/pointer-hand").touchable = false;
  hand.SetActive(false);
  rating.handAnimation = hand;
  ComeAndGo(menu, card);
}

}  // namespace gems
