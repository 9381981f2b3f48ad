/*
 * Builds the node trees of the two fortune wheels and hands their parts to the wheel classes.
 * BuildWheel() makes what both share: the stage with the disc, the info button and the spin
 * button. BuildFreeWheel() and BuildSpecialWheel() add their own parts around it and list which
 * nodes belong to which state. Colours are given as functions of the mood, so BuildWheels() can
 * recolour the room when the tab changes.
 */
#include "features/wheels/Wheels.h"

#include "features/wheels/FortuneWheel.h"
#include "features/wheels/SpecialWheel.h"
#include "frame/controls/BaseRewardedVideoBtn.h"
#include "frame/screens/FortuneWheelMenu.h"
#include "shell/config/LocalizationUtils.h"
#include "ui/effects/Twinkles.h"
#include "ui/theme/Blocks.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {
namespace {

constexpr float kDisc = 860, kRing = 1000;
constexpr int kLamps = 20;
constexpr float kLampRadius = 452;
constexpr Stretch kStage{.bottom = 516, .top = 296};  // between the tabs and the button

Image& Tinted(Node& parent, const Place& place, std::string_view path,
              std::function<Color(const Mood&)> tint) {
  Image& image = parent.AddChild("Piece", place).Add<Image>(path);
  image.touchable = false;
  // The function keeps its own copy of tint, as the parameter ends with this call. The image may
  // be held by reference because it sits on the very node that is dressed.
  Dress(image.node(), [&image, tint](const Mood& mood) { image.color = tint(mood); });
  return image;
}

Node& Layer(Node& disc, std::string name) {
  // Layers share size and centre, so the parts of a slice fit together although they lie in
  // different ones.
  return disc.AddChild(std::move(name), Place::Center({}, {kDisc, kDisc}));
}

// Shines out from behind the slice that has won, and warms the lamps.
class WinLight : public Component {
 public:
  Ref<Halos> halos;
  // Halo and bulb of each lamp, put in by BuildDisc().
  std::vector<Ref<Graphic>> lamps;

  void OnEnable() override {
    halos->Play();
    // Keeps the alpha of the lamp, so a halo stays as translucent as its mood has made it.
    for (const auto& lamp : lamps) Tween::Tint(lamp, Warm::Main.WithAlpha(lamp->color.a), 0.2s);
  }
  void OnDisable() override {
    for (const auto& lamp : lamps) {
      // A tint still running would paint over the colour that the skin puts back in the next line.
      KillTweens(lamp);
      lamp->node().Get<Skin>()->Wear(MoodOf(lamp->node()));
    }
  }
};

WinLight& AddWinLight(SlicedWheel& wheel, Node& parent) {
  Node& node = parent.AddChild("WinLight", Place::Center({0, 330}, {}));
  // Must be inactive before WinLight is added: OnEnable() plays the halos, which are set only
  // afterwards.
  node.SetActive(false);
  AddWarmth(node, Place::Center({}, {1500, 1500}));
  auto& light = node.Add<WinLight>();
  light.halos = AddHalos(node, Place::Center({}, {}), {720, 1010, 1330});
  AddTwinkles(node, Place::Center({}, {}),
              {{{-245, 195}, 40}, {{245, 225}, 48}, {{-347, 57}, 30}, {{140, 272}, 28}, {{336, 57}, 34}});
  wheel.winLight = node;
  return light;
}

// What all wheels have: from the foot up to the pin.
void BuildDisc(SlicedWheel& wheel, Node& parent) {
  const Place middle = Place::Center({}, {kDisc, kDisc});
  WinLight& winLight = AddWinLight(wheel, parent);
  Node& foot = parent.AddChild("Foot", Place::Center({0, -550}, {460, 140}));
  for (const Place& place : {Place::Top({0, 30}, {300, 110}), Place::Bottom({}, {460, 66})}) {
    AddBody(foot, "Body", place, 30, [](const Mood& mood) {
      return Panel::Layers{Bodies::Shadow(mood, 12, 26, 0.7f),
                           {.fill = {Mix(mood.body, mood.raised, 0.45f), Mix(mood.raised, mood.light, 0.2f)}},
                           Bodies::Rim(mood.light, 0.12f, 0.75f)};
    });
  }
  AddBody(foot, "Light", Place::Bottom({0, 30}, {100, 10}), 5,
          [](const Mood& mood) { return Panel::Layers{{.fill = Mix(mood.light, Color::White(), 0.3f)}}; });
  Tinted(parent, Place::Center({}, {kRing, kRing}), "art/rewards/wheel-ring",
         [](const Mood& mood) { return Mix(mood.raised, mood.light, 0.6f); });

  Node& disc = parent.AddChild("Disc", middle);
  wheel.wheelController = disc.Add<WheelController>();
  // Later layers cover earlier ones, so the order counts. As children of the disc they turn
  // together, while the lamps, the hub and the pin stand still.
  Node &faces = Layer(disc, "Faces"), &lines = Layer(disc, "Lines"), &values = Layer(disc, "Values"),
       &filters = Layer(disc, "Filters");
  // Kept by the wheel and called after this function has returned. It refers to the four layers
  // directly, so they must stay for as long as slices are made.
  wheel.makeSlice = [&faces, &lines, &values, &filters]() -> WheelSlice& {
    const Place whole = Place::Center({}, {kDisc, kDisc});
    Node& face = faces.AddChild("Slice", whole);
    auto& slice = face.Add<WheelSlice>();
    // Each image is as large as the whole disc, and the radial fill cuts the slice out of it. It
    // starts at the top, from where WheelSlice::Fit() turns it to its place and sets its share.
    const Fill sector{.kind = Fill::Kind::Radial, .from = Fill::Side::Top};
    slice.face = face.Add<Image>("art/rewards/wheel-slice");
    slice.blackFilter = filters.AddChild("Filter", whole).Add<Image>("art/rewards/wheel-slice");
    slice.blackFilter->color = Color::Black().WithAlpha(0.55f);
    for (const auto& part : {slice.face, slice.blackFilter}) {
      part->fill = sector;
      part->touchable = false;
    }
    // Its lower end is fixed to the centre of the disc, so a rotation swings it like the hand of a
    // clock, 430 long.
    slice.splitter = lines.AddChild("Line", Place{{0.5f, 0.5f}, {}, {6, kDisc / 2}, {0.5f, 0}})
                         .Add<Image>("art/rewards/wheel-line");

    // A node without size at the centre: rotating it carries the gem at 210 and the amount at 300
    // around the disc, both along the same radius.
    slice.value = values.AddChild("Value", Place::Center({}, {}));
    slice.shine = gems::Glow(*slice.value, Place::Center({0, 210}, {168, 168}), Warm::Deep.WithAlpha(0.75f));
    slice.rewardIcon = Gem(*slice.value, Place::Center({0, 210}, {96, 96})).node();
    // Fit() replaces the width of 200 but relies on the position and the height, from which it
    // reckons the lower edge of the amount.
    slice.rewardText = slice.value->AddChild("Amount", Place::Center({0, 300}, {200, 90}))
                           .Add<Text>("", Type::Row.Sized(80).Style());
    return slice;
  };

  Node& lamps = parent.AddChild("Lamps", middle);
  wheel.wheelController->lightBlinker = lamps.Add<LightBlinker>();
  for (int i = 0; i < kLamps; ++i) {
    const float turn = static_cast<float>(i) * 360 / kLamps * kDegToRad;
    // Sine for x and cosine for y count clockwise from the top. Lamp 0 is at (0, 452), and lamp 5,
    // at 5 * 360 / 20 = 90 degrees, at (452, 0) on the right.
    const Vec2 at = Vec2{std::sin(turn), std::cos(turn)} * kLampRadius;
    Tinted(lamps, Place::Center(at, {32, 32}), "art/peg",
           [](const Mood& mood) { return Mix(mood.abyss, mood.light, 0.35f); });
    // Only this lit part goes to the blinker; the dim peg beneath it stays outside the group.
    Node& lit = lamps.AddChild("Lit", Place::Center(at, {92, 92}));
    Panel& halo = Glow(lit, Place::Center({}, {92, 92}), Color::White());
    Dress(halo.node(), [&halo](const Mood& mood) { halo.color = mood.light.WithAlpha(0.85f); });
    Image& bulb = Tinted(lit, Place::Center({}, {32, 32}), "art/peg",
                         [](const Mood& mood) { return Mix(mood.light, Color::White(), 0.72f); });
    // WinLight works on the colours of halo and bulb and the blinker on the group around them, so
    // the two don't get in each other's way.
    winLight.lamps.insert(winLight.lamps.end(), {halo, bulb});
    wheel.wheelController->lightBlinker->lights.emplace_back(lit.Add<CanvasGroup>());
  }

  Glow(parent, Place::Center({}, {380, 380}), Warm::Deep.WithAlpha(0.9f));
  Tinted(parent, Place::Center({}, {212, 212}), "art/rewards/wheel-hub",
         [](const Mood& mood) { return Mix(mood.raised, mood.light, 0.75f); });
  Glow(parent, Place::Center({}, {180, 180}), Warm::Deep);
  Gem(parent, Place::Center({}, {140, 140}));

  // Hangs from where it is fixed, a little below its upper edge.
  Image& pin =
      Tinted(parent, Place{{0.5f, 0.5f}, {0, 515}, {104, 156}, {0.5f, 0.92f}}, "art/rewards/wheel-pin",
             [](const Mood& mood) { return Mix(mood.light, Color::White(), 0.7f); });
  wheel.wheelSpinSfx = parent.Add<WheelSpinSfx>();
  wheel.wheelSpinSfx->click = Audio::Get().Clip("WheelClick");
  // Its pivot lies at 0.92 of its height, so a knock swings it about its fixing. About 143 of its
  // 156 hang below 515, which brings the tip to about 371, over the edge of the disc at 430.
  wheel.wheelSpinSfx->pin = pin.node();
}

// A wheel on its node, with the button that turns it.
void BuildWheel(SlicedWheel& wheel, const Caption& spinCaption) {
  Dress(wheel.node(), [&wheel](const Mood& mood) {
    std::vector<SlicePaint> slices;
    // Darker and lighter tones alternate, so that neighbours in the list stand apart.
    for (const float light : {0.1f, 0.52f, 0.22f, 0.7f}) {
      slices.push_back({Mix(mood.deep, mood.light, light), mood.ink, Mix(mood.abyss, mood.deep, 0.3f)});
    }
    wheel.PaintSlices(std::move(slices));
  });

  Node& stage = wheel.node().AddChild("Stage", kStage);
  // The square of the ring is the frame for BuildDisc(), whose positions count from its centre.
  BuildDisc(wheel, stage.AddChild("Wheel", Place::Center({}, {kRing, kRing})));
  Button& info = Plain(stage, Place::BottomRight({-Spots::Margin, 10}, {110, 104}), {.icon = "art/i-info"});
  info.onClick.Add(wheel, &SlicedWheel::OnInfoButtonClicked);

  Node& answers = wheel.node().AddChild("Answers", Stretch{});
  Button& spin = Primary(answers, Spots::Play, spinCaption);
  wheel.spinButton = spin;
  wheel.spinAssistProvider = spin.node().Add<ButtonAssist>();
  using State = SlicedWheel::SpinState;
  // The info button belongs to Start alone, while the spin button's node stays through Running.
  // What Complete shows is left to the builder of the particular wheel.
  wheel.uiStates.Add(State::Start, {answers, info.node()});
  wheel.uiStates.Add(State::Running, {answers});
}

void AddChances(SlicedWheel& wheel) {
  Node& panel = wheel.node().Build("Chances", BuildChanceInfoPanel);
  // Closed at first. Both builders add it last, so it lies above the rest of the wheel.
  panel.SetActive(false);
  wheel.chanceInfoPanel = panel.Get<ChanceInfoPanel>();
}

void BuildFreeWheel(Node& node) {
  auto& wheel = node.Add<FortuneWheel>();
  // Has to come first, as it sets the spinButton used below.
  BuildWheel(wheel, {.label = Localized("FORTUNE_WHEEL.SPIN")});
  wheel.spinButton->onClick.Add(wheel, &FortuneWheel::OnSpinButtonClicked);

  Node& waiting = node.AddChild("Waiting", Stretch{});
  wheel.countdownText = Countdown(waiting, Centered(Spots::Play));
  using Offer = SlicedWheel::SpinButtonState;
  // The countdown takes the place of the button, at the same spot.
  wheel.spinButtonStates.Add(Offer::WaitTime, {waiting});
  for (const Offer offer : {Offer::Spin, Offer::Loading, Offer::SpinInProgress}) {
    wheel.spinButtonStates.Add(offer, {wheel.spinButton->node()});
  }

  Node& won = node.AddChild("Won", Stretch{});
  Sheet(won);
  // The "x" and the zeros here and below give the buttons the texts that the wheel is handed to
  // fill in.
  Button& video = Video(won, Spots::Video, {.label = "x", .amount = 0});
  AddRewardedVideo(video, AdPlaces::fortune_wheel_rewarded);
  wheel.videoOffer = video.node();
  wheel.moreRewardText = LookOf(video).label;
  wheel.claimWithRewardedVideoBtnText = LookOf(video).amount;
  Button& claim = Primary(won, Spots::Play, {.label = Localized("FORTUNE_WHEEL.CLAIM"), .amount = 0});
  claim.onClick.Add(wheel, &FortuneWheel::OnClaimClicked);
  wheel.claimButtonText = LookOf(claim).amount;
  wheel.uiStates.Add(SlicedWheel::SpinState::Complete, {won});
  AddChances(wheel);
}

void BuildSpecialWheel(Node& node) {
  auto& wheel = node.Add<SpecialWheel>();
  // Added before the stage, so it shines from behind, and on the same place, so that both have one
  // centre.
  Node& light = node.AddChild("Light", kStage);
  AddWarmth(light, Place::Center({}, {1600, 1600}));
  AddTwinkles(
      light, Place::Center({}, {}),
      {{{-452, 437}, 48}, {{438, 456}, 46}, {{-482, -313}, 36}, {{-344, 511}, 30}, {{408, -313}, 40}});
  // The text below only creates the line for the price; ShowPrice() replaces it.
  BuildWheel(wheel, {.label = Localized("FORTUNE_WHEEL.SPIN"), .below = "€"});
  wheel.spinButton->onClick.Add(wheel, &SpecialWheel::OnPurchaseButtonClicked);
  wheel.spinTouches = wheel.spinButton->node().Add<CanvasGroup>();
  const ButtonLook& look = LookOf(*wheel.spinButton);
  // The parent of the label, so ShowPrice() moves the caption as a whole to make room for the
  // price.
  wheel.spinCaption = look.label->node().parent();
  wheel.priceText = look.below;
  // While the app store is asked there is nothing to say yet.
  Node& asking = Spinner(look.face(), Place::Center({}, {96, 96}));
  using Offer = SlicedWheel::SpinButtonState;
  // Here the button stays in each state and only its face changes between the spinner and the
  // caption with the price. The free wheel exchanges the whole button.
  for (const Offer offer : {Offer::Loading, Offer::WaitResponse}) wheel.spinButtonStates.Add(offer, {asking});
  for (const Offer offer : {Offer::Spin, Offer::SpinInProgress}) {
    wheel.spinButtonStates.Add(offer, {wheel.spinCaption, look.below->node()});
  }
  AddChances(wheel);
}

}  // namespace

void BuildWheels(Node& screen) {
  auto& room = screen.Add<Room>(Theme::Get().mood);
  // Must run before the tab handler is added, since the menu fetched from the screen is built
  // here.
  BuildFortuneWheel(screen, BuildFreeWheel, BuildSpecialWheel);
  // The bought wheel stands in a light of its own, and takes its colours while it comes.
  screen.Get<FortuneWheelMenu>()->tabController->TabIndexChange.Add(room, [&room](int tab) {
    room.ChangeMood(tab == FortuneWheelMenu::Special ? Moods::Violet : Theme::Get().mood);
  });
}

}  // namespace gems
