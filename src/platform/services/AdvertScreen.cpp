/*
 * Builds the full-screen advert and the banner strip, and lets each remove itself. Both Open
 * functions only set up nodes from what AdvertSdk holds at that moment. From then on OnUpdate
 * polls the same state every frame: it destroys the node once there is nothing to show, and
 * otherwise refreshes texts, sizes and motion. AdvertSdk therefore never has to hold or close a
 * screen, but it must set its state before it calls Open.
 */
#include "platform/services/AdvertScreen.h"

#include "platform/app/Clock.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Screen.h"
#include "platform/services/AdvertSdk.h"
#include "platform/services/PhoneLook.h"

namespace gems {
namespace {

constexpr float kBeyond = 300;  // behind notches, too
constexpr float kBannerHeight = 150, kExpandedHeight = 340;

Panel::Layer Glow(Color color, float inset = 0) {
  return {.kind = Panel::Glow, .fill = color, .inset = Stretch::All(inset), .additive = true};
}

}  // namespace

void AdvertScreen::Open() {
  // Holds back callbacks until the function returns, as OnUpdate uses light, lantern and
  // countdown, which are set one by one below.
  const BuildScope scope;
  Node& screen = PhoneLook::Cover("Advert", PhoneLook::Advert);
  auto& advert = screen.Add<AdvertScreen>();

  Node& dark = screen.AddChild("Dark", Stretch::All(-kBeyond));
  const Color dusk = Mix(PhoneLook::Abyss, PhoneLook::Raised, 0.35f);
  dark.Add<Panel>(
      0, Panel::Layers{{.fill = {{PhoneLook::Abyss, 0.1f}, {dusk, 0.42f}, {PhoneLook::Abyss, 0.9f}}}});

  Node& shine = screen.AddChild("Light", Place::Center({0, 200}, {1500, 1500}));
  advert.light =
      shine.Add<Panel>(0, Panel::Layers{Glow(Color::Hex(0x6E2A08)), Glow(Color::Hex(0xB4531A, 0.7f), 420)});
  advert.light->touchable = false;
  Node& lantern = screen.AddChild("Lantern", {.at = {0, 470}, .size = {360, 540}, .pivot = {0.5f, 1}});
  Image& picture = lantern.Add<Image>("art/lantern");
  picture.preserveAspect = true;
  picture.touchable = false;
  advert.lantern = lantern;

  Node& safe = screen.AddChild("Safe", Stretch{});
  safe.Add<SafeArea>();
  PhoneLook::Write(safe, Place::Top({0, -230}, {900, 100}), "A short break", 84);
  PhoneLook::Write(safe, Place::Top({0, -330}, {900, 60}), "An advert would be here", 42, PhoneLook::Dim);
  advert.countdown = PhoneLook::Write(safe, Place::Center({0, -330}, {400, 240}), "", 196);
  // Read without a check, so an advert must be showing already; ShowAsync sets it just before it
  // calls Open.
  const bool rewards = AdvertSdk::Get().showing()->rewards;
  PhoneLook::Write(safe, Place::Center({0, -500}, {900, 70}),
                   rewards ? "until your reward" : "until the game goes on", 48, PhoneLook::Dim);
  PhoneLook::AddClose(safe, Place::TopRight({-32, -42}, {110, 110})).onClick.Add(advert, [] {
    AdvertSdk::Get().Close();
  });
}

void AdvertScreen::OnUpdate() {
  const auto* showing = AdvertSdk::Get().showing();
  if (!showing) return node().Destroy();
  // Rounded up, so 2.4 seconds left reads 3, and 0 appears only when the time is over.
  countdown->SetText(std::to_string(static_cast<int>(std::ceil(showing->SecondsLeft()))));

  // Unscaled, because the time scale is 0 while the advert shows and scaled time would stand
  // still. The glow's alpha moves between 0.8 and 1, the lantern swings 3 either way.
  const float time = Clock::Get().UnscaledTime();
  light->color.a = 0.9f + 0.1f * std::sin(time * 1.6f);
  lantern->SetRotation(3 * std::sin(time * 1.1f));
}

void AdvertBanner::Open() {
  // Hiding only clears a flag and the old strip stays until its next OnUpdate, so it is still
  // there to be used again.
  if (Scene::Get().Find<AdvertBanner>()) return;  // hidden and shown again in one frame
  const BuildScope scope;
  Node& screen = PhoneLook::Cover("Banner", PhoneLook::Banner);
  auto& banner = screen.Add<AdvertBanner>();

  Node& strip = screen.AddChild("Strip", Place::Bottom({}, {Screen::kReference.x, kBannerHeight}));
  strip.Add<Panel>().color = AdvertSdk::Get().banners.background();
  banner.strip = strip;
  Node& face = strip.AddChild("AdvertBanner", Stretch{32, 12, 32, 8});
  Panel::Layers card = PhoneLook::Card();
  card.erase(card.begin());  // its shadow, which nobody sees at the dark edge of the screen
  face.Add<Panel>(40, card);
  face.Add<Button>().onClick.Add(banner, [] { AdvertSdk::Get().banners.Tap(); });
  Image& picture = face.AddChild("Lantern", Place::Left({36, 0}, {90, 100})).Add<Image>("art/lantern");
  picture.preserveAspect = true;
  picture.touchable = false;
  banner.words = PhoneLook::Write(face, Place::Center({30, 0}, {760, 80}), "", 42, PhoneLook::Dim);
}

void AdvertBanner::OnUpdate() {
  const BannerAdverts& banners = AdvertSdk::Get().banners;
  // Hide and Destroy in BannerAdverts don't touch the strip; it notices here that it is no longer
  // wanted.
  if (!banners.IsVisible()) return node().Destroy();
  words->SetText(banners.expanded() ? "A tap makes it small again" : "An advert would be here");
  // Set every frame, so the strip follows a change of the screen's width as well as a tap, which
  // switches the height between 150 and 340. The width given in Open lasts only until the first
  // update.
  strip->SetSize({Screen::Get().size().x, banners.expanded() ? kExpandedHeight : kBannerHeight});
}

}  // namespace gems
