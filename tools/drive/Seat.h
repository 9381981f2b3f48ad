#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "platform/app/Engine.h"

namespace gems {

class Display;

// Somebody who plays the app: looks for what is visible, touches it, waits, looks again. Shared by the tests
// and the program `drive`. What can't be done raises a SeatError that says why, as a player would put it.
class SeatError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

class Seat {
 public:
  // `engine` may change when the app is restarted, so it is asked for each time.
  explicit Seat(std::function<Engine&()> engine);
  ~Seat();

  // What to touch or see is a node's name or a whole visible text without its tags. "Play#2" is the second
  // from the top.
  void Tap(std::string_view what) { Hold(what, 0.05); }
  void Hold(std::string_view what, double seconds);
  void Drag(std::string_view what, Vec2 by, double seconds);
  void Type(std::string_view text);

  void Wait(double seconds);
  void Until(std::string_view what, double seconds);
  // The player does something else for a while.
  void Away(double seconds);

  bool Sees(std::string_view what);
  // The visible text of a node found by its name.
  std::string Text(std::string_view name);
  std::string Tree();
  void Shot(const std::string& file);
  void Resize(int width, int height);

 private:
  struct Found {
    Node* node;
    Vec2 at;
  };
  std::vector<Found> Visible(std::string_view name);
  Found TouchTarget(std::string_view what);
  void Step();

  std::function<Engine&()> _engine;
  int _width = 1080, _height = 1920;
  std::unique_ptr<Display> _display;  // made for the first picture
};

}  // namespace gems
