/*
 * Plays the app from outside by what can be read on its screen. Visible turns a name or a text
 * into nodes, TouchTarget narrows them to one control that a finger can reach, and Hold and Drag
 * send touches and run frames through Step. Time is the engine's own clock, which the waiting
 * methods advance frame by frame. What cannot be found, touched or read ends in a SeatError that
 * names it.
 */
#include "drive/Seat.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <map>

#include "platform/app/Display.h"
#include "platform/canvas/DrawOrder.h"
#include "platform/canvas/Text.h"

namespace gems {
namespace {

constexpr double kFrame = 1.0 / 60;
constexpr int kFinger = 0;

// "<sprite name=\"gem\"> 500" is read as "500".
std::string WithoutTags(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    // A '<' that is never closed is ordinary text and stays. Line breaks become spaces and the
    // ends are trimmed, so "<b>Play\nnow</b> " is read as "Play now".
    const size_t end = text[i] == '<' ? text.find('>', i) : std::string_view::npos;
    if (end != std::string_view::npos) {
      i = end;
    } else {
      plain += text[i] == '\n' ? ' ' : text[i];
    }
  }
  const size_t first = plain.find_first_not_of(' ');
  return first == std::string::npos ? "" : plain.substr(first, plain.find_last_not_of(' ') - first + 1);
}

// What the finger would touch may be any part of a popup: it is the popup that has to be closed.
const std::string& NameOfCover(const Node& hit, const Node& covered) {
  // Climbs from the node that was hit until the next parent would also hold the covered one. With
  // Root above both Popup and Play, a hit on Popup's close button gives "Popup".
  const Node* cover = &hit;
  while (cover->parent() && !covered.IsInside(*cover->parent())) cover = cover->parent();
  return cover->name;
}

}  // namespace

// Keeps the function and not the engine: a restart replaces the engine, so it is asked for anew at
// each use.
Seat::Seat(std::function<Engine&()> engine) : _engine(std::move(engine)) {}
Seat::~Seat() = default;

void Seat::Step() {
  _engine().screen.Resize(_width, _height);  // an app that has just restarted knows nothing of it
  _engine().Frame(kFrame);
}

std::vector<Seat::Found> Seat::Visible(std::string_view what) {
  int wanted = 0;
  // "Play#2" means the second "Play". A '#' at the very start, or one followed by something other
  // than a number, belongs to the name itself.
  if (const size_t hash = what.rfind('#'); hash != std::string_view::npos && hash > 0) {
    const char* end = what.data() + what.size();
    if (std::from_chars(what.data() + hash + 1, end, wanted).ptr == end) {
      what = what.substr(0, hash);
    } else {
      wanted = 0;
    }
  }

  // A node is seen when it, or something inside it, is drawn on the screen.
  Engine& engine = _engine();
  const Rect screen = Rect::FromCenter({}, engine.screen.size());
  DrawOrder order;
  order.Collect(engine.scene.root());
  std::map<const Node*, bool> seen;
  std::map<const Node*, std::string> texts;
  order.FromTheBack([&](const DrawOrder::Entry& entry) {
    const Vec2 middle = entry.toCanvas * entry.rect.center();
    const auto& window = order.WindowOf(entry);
    // Nearly transparent graphics do not count. For the screen and for a clipping window the
    // middle decides, so something cut off by less than half is still seen.
    if (entry.alpha * entry.graphic->color.a < 0.05f || !screen.Contains(middle)) return false;
    if (window && !window->Contains(middle)) return false;
    // Marks the parents as well and stops at one that is already marked, since everything above it
    // was marked with it.
    for (Node* node = &entry.graphic->node(); node && !seen[node]; node = node->parent()) seen[node] = true;
    if (auto* text = dynamic_cast<gems::Text*>(entry.graphic))
      texts[&text->node()] = WithoutTags(text->text());
    return false;
  });

  std::vector<Found> found;
  for (const auto& [node, visible] : seen) {
    const auto text = texts.find(node);
    if (!visible || (node->name != what && (text == texts.end() || text->second != what))) continue;
    found.push_back({const_cast<Node*>(node), node->WorldCenter() * kUnitsPerWorld});
  }
  // The map is ordered by address, which can differ from run to run. Sorting from top to bottom
  // and then from left to right gives "#2" a fixed meaning.
  std::sort(found.begin(), found.end(), [](const Found& a, const Found& b) {
    return a.at.y != b.at.y ? a.at.y > b.at.y : a.at.x < b.at.x;
  });
  if (wanted > 0) {
    // "Play#3" with only two on the screen counts as not visible.
    if (wanted > std::ssize(found)) return {};
    return {found[static_cast<size_t>(wanted) - 1]};
  }
  return found;
}

Seat::Found Seat::TouchTarget(std::string_view what) {
  const auto found = Visible(what);
  if (found.empty()) throw SeatError(fmt::format("'{}' is not visible", what));
  // A button and the text on it are the same thing to touch.
  std::vector<TapTarget> targets;
  for (const Found& candidate : found) {
    // The number after '#' has been used up in Visible, which counts nodes. A button and its text
    // that both match have a number each there and become one control only here.
    TapTarget target = _engine().touch.TapTargetOf(*candidate.node);
    if (!target.control) continue;
    if (std::ranges::none_of(targets,
                             [&](const TapTarget& known) { return known.control == target.control; }))
      targets.push_back(std::move(target));
  }
  if (targets.empty()) throw SeatError(fmt::format("'{}' is nothing to touch", what));
  if (targets.size() > 1)
    throw SeatError(
        fmt::format("{} things are called '{}'; say which: '{}#1'...", targets.size(), what, what));
  const auto& [point, control, hit, reached] = targets[0];
  // Something else would receive the touch, so a press here would silently go to the wrong
  // control.
  if (!reached)
    throw SeatError(
        fmt::format("'{}' lies behind '{}'", what, hit ? NameOfCover(*hit, *control) : "nothing"));
  return {control.get(), point};
}

void Seat::Hold(std::string_view what, double seconds) {
  // Fixed before the press: the finger stays at this point even if the control moves away. With 0
  // seconds no frame runs between down and up.
  const Vec2 at = TouchTarget(what).at;
  _engine().touch.Down(kFinger, at);
  Wait(seconds);
  _engine().touch.Up(kFinger, at);
  Step();
}

void Seat::Drag(std::string_view what, Vec2 by, double seconds) {
  const auto found = Visible(what);
  if (found.empty()) throw SeatError(fmt::format("'{}' is not visible", what));
  // Takes the first match from the top and does not ask for a control, so a list or a plain
  // picture can be dragged too.
  const Vec2 from = found[0].at;
  _engine().touch.Down(kFinger, from);
  const int steps = std::max(1, static_cast<int>(seconds / kFrame));
  for (int i = 1; i <= steps; ++i) {
    // Reckoned from the start each time and not added up, so the last move lands exactly on the
    // end point. Even a drag of 0 seconds makes one move.
    _engine().touch.Move(kFinger, from + by * (static_cast<float>(i) / static_cast<float>(steps)));
    Step();
  }
  _engine().touch.Up(kFinger, from + by);
  Step();
}

void Seat::Type(std::string_view text) {
  if (!_engine().touch.focus()) throw SeatError("no text field has the focus");
  _engine().touch.Type(text);
  Step();
}

void Seat::Wait(double seconds) {
  // The tiny allowance keeps rounding in the clock from costing one more frame.
  const double end = _engine().clock.ExactRealtime() + seconds - 1e-6;
  while (_engine().clock.ExactRealtime() < end) Step();
}

void Seat::Until(std::string_view what, double seconds) {
  const double end = _engine().clock.ExactRealtime() + seconds;
  // Looks before it checks the time, so what is already there returns without a frame.
  while (!Sees(what)) {
    if (_engine().clock.ExactRealtime() > end)
      throw SeatError(fmt::format("'{}' did not come within {} s", what, seconds));
    // Looking costs more than a frame.
    for (int i = 0; i < 3; ++i) Step();
  }
}

void Seat::Away(double seconds) {
  _engine().SetPaused(true);
  _engine().Away(seconds);
  _engine().SetPaused(false);
  Step();
}

bool Seat::Sees(std::string_view what) { return !Visible(what).empty(); }

std::string Seat::Text(std::string_view name) {
  // Goes through the matches in reading order and skips those that have no text in them.
  for (const Found& found : Visible(name)) {
    if (auto* text = found.node->GetInChildren<gems::Text>()) return WithoutTags(text->text());
  }
  throw SeatError(fmt::format("'{}' shows no text", name));
}

std::string Seat::Tree() {
  std::string lines;
  // The lambda is handed to itself because it has no name of its own to call. A node that is
  // switched off is left out with all that is below it.
  const auto list = [&](const auto& self, const Node& node, int depth) -> void {
    if (!node.active()) return;
    const Rect rect = node.RectIn(_engine().scene.root());
    const auto* text = node.Get<gems::Text>();
    lines += fmt::format("{:{}}{} [{:.0f} {:.0f} {:.0f} x {:.0f}]{}\n", "", depth * 2, node.name,
                         rect.center().x, rect.center().y, rect.width(), rect.height(),
                         text ? fmt::format(" \"{}\"", text->text()) : "");
    for (const Node* child : node.children()) self(self, *child, depth + 1);
  };
  list(list, _engine().scene.root(), 0);
  return lines;
}

void Seat::Resize(int width, int height) {
  _width = width;
  _height = height;
  // Without a display the new size is only remembered. Step passes it to the engine, and the first
  // Shot creates its surface with it.
  if (_display) _display->surface.Resize(width, height);
  Step();
}

void Seat::Shot(const std::string& file) {
  // Created with the first picture and kept for the later ones.
  if (!_display)
    _display =
        std::make_unique<Display>(Surface::Options{.width = _width, .height = _height, .inMemory = true});
  // What has just appeared is placed by the first and seen in the second.
  _display->Show(_engine());
  _display->Show(_engine());
  SavePng(_display->surface.Read(), file);
}

}  // namespace gems
