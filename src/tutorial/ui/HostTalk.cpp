/*
 * Fades the host in on a given node, types its words into a bubble overhead and keeps both in
 * place as that node moves. Say sets the ground that Stand measures from in each late update, and
 * the running _writing tween tells OnUpdate to move the mouth. Leave stops the typing and fades
 * out.
 */
#include "tutorial/ui/HostTalk.h"

#include <algorithm>
#include <cmath>

#include "foundation/util/Utf16.h"
#include "platform/app/Clock.h"
#include "platform/canvas/Canvas.h"
#include "platform/canvas/Panel.h"
#include "ui/theme/Glow.h"
#include "ui/theme/Notes.h"

namespace gems {
namespace {

constexpr Vec2 kHost{420, 620}, kBubble{620, 220}, kLongBubble{620, 340};
constexpr float kAboveHead = 90;
constexpr float kFeet = 16;       // so much air is below them in its picture
constexpr float kTop = 170;       // of the screen: there the tutorial is closed
constexpr size_t kLongText = 90;  // characters

}  // namespace

void HostTalk::Say(const std::string& text, const Ref<Node>& standingOn) {
  _ground = standingOn;
  // Counted in UTF-16 units and not in bytes, so letters outside ASCII don't make a text long too
  // early. Exactly 90 still gets the large letters.
  const bool isLong = ToUtf16(text).size() > kLongText;
  words->style.size = isLong ? 46 : 64;
  bubble->SetSize(isLong ? kLongBubble : kBubble);
  node().SetActive(true);
  Fade(1, Pace::Enter);
  _writing = Tween::Type(words, text, 25ms).Unscaled();
  Stand();
}

void HostTalk::Leave() {
  _writing.Kill();
  if (!node().active()) return;
  // Switched off only after the fade, or it would vanish at once.
  Fade(0, Pace::Leave).OnComplete({*this, [this] { node().SetActive(false); }});
}

// From what can be seen now: it may say something else before it has gone.
Tween HostTalk::Fade(float to, Seconds time) {
  _fade.Kill();
  return _fade = Tween::Fade(Get<CanvasGroup>(), to, time).Unscaled();
}

// Its mouth moves while it talks.
void HostTalk::OnUpdate() {
  // Open for the first half of each 0.24 s: at 0.30 s it is open, at 0.40 s closed. A silent host
  // keeps it open.
  const bool isOpen = !IsWriting() || std::fmod(Clock::Get().UnscaledTime(), 0.24f) < 0.12f;
  if (isOpen != _isMouthOpen) host->Feel(isOpen ? Host::Mood::Happy : Host::Mood::Calm);
  _isMouthOpen = isOpen;
}

void HostTalk::Stand() {
  if (!_ground) return;
  const Rect ground = _ground->RectIn(node());
  const Rect room = node().LocalRect();
  const float forHost = room.max.y - kTop - bubble->Height() - ground.max.y;
  // With the room's top at 960, the ground's at 0 and a bubble 220 high, 570 is left for 710, so
  // the scale is 0.8 and the bubble ends at 790, just below kTop. At 0.3 it shrinks no further.
  const float scale = std::clamp(forHost / (kHost.y + kAboveHead), 0.3f, 1.0f);
  // Keeps the bubble 32 from the sides; the clamp needs a room at least 684 wide.
  const float farthest = room.size().x / 2 - kBubble.x / 2 - 32;
  const float x = std::clamp(ground.center().x, -farthest, farthest);
  host->node().parent()->SetScale(scale);
  host->node().parent()->SetLocalPosition({x, ground.max.y - kFeet * scale});
  bubble->SetLocalPosition({x, ground.max.y + (kHost.y + kAboveHead) * scale + bubble->Height() / 2});
}

HostTalk& AddHostTalk(Node& parent) {
  Node& node = parent.AddChild("Talk", Stretch{});
  auto& talk = node.Add<HostTalk>();
  auto& group = node.Add<CanvasGroup>();
  // Touches go through to what the host stands on.
  group.blocksTouches = group.interactable = false;
  group.alpha = 0;

  Node& place = node.AddChild("Host", Place{.size = {}});
  // Its light falls on the dark behind, not on what it stands on.
  Node& light = place.AddChild("Light", Place{.size = {}});
  light.Add<Canvas>("Tutorial");
  AddWarmth(light, Place::Center({0, 230}, {860, 860}));
  talk.host = AddHost(place, Place{.size = kHost, .pivot = {0.5f, 0}});
  talk.host->PointDown();

  const SpeechParts speech = Speech(node, Place{.size = kBubble});
  for (Panel* panel : speech.box.GetAllInChildren<Panel>()) panel->radius = 60;
  speech.tail.SetSize({58, 48});
  talk.bubble = speech.box;
  talk.words = speech.text;
  node.SetActive(false);
  return talk;
}

}  // namespace gems
