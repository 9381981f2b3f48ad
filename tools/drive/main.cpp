// drive EDITION [--data DIR] [--seed N]
//
// Plays the app from commands on standard input, as a person would; README.md lists them. Each gets one line
// in answer, "ok ..." or "fail ..."; the first failure ends it. Files are named from where it was started.

#include <fmt/format.h>

#include <charconv>
#include <filesystem>
#include <functional>
#include <iostream>
#include <map>

#include "app/App.h"
#include "demo/DemoScreen.h"
#include "drive/Seat.h"
#include "foundation/components/TarvoBehaviour.h"
#include "games/Games.h"
#include "platform/services/ServiceSwitches.h"
#include "shell/profile/AccountViewModel.h"

using namespace gems;

namespace {

using Words = std::vector<std::string>;

// Set before main runs, so it still names the folder of the start once the current folder has
// changed. An absolute name on the right of "/" replaces it.
const std::filesystem::path kStartedIn = std::filesystem::current_path();

// Quotes hold words together.
Words Split(const std::string& line) {
  // A quote only switches whether spaces divide, so a"b c"d is the one word "ab cd", and a quote
  // left open runs to the end of the line.
  Words words;
  bool quoted = false, open = false;
  for (const char letter : line) {
    if (letter == '"') {
      quoted = !quoted;
      // The word begins at the quote, before a letter has come, so "" gives an empty word instead
      // of none.
      if (!open) words.emplace_back();
      open = true;
    } else if (letter == ' ' && !quoted) {
      open = false;
    } else {
      if (!open) words.emplace_back();
      open = true;
      words.back() += letter;
    }
  }
  return words;
}

double Number(const std::string& word) {
  double number = 0;
  const char* end = word.data() + word.size();
  // The whole word must be used up, so "1.5s" is refused. An empty word also ends where it began,
  // hence the second test.
  if (std::from_chars(word.data(), end, number).ptr != end || word.empty()) {
    throw SeatError(fmt::format("'{}' is no number", word));
  }
  return number;
}

// Owns the running app or demo and turns command lines into calls on its Seat. One of _app and
// _demo is set from construction until Quit, and neither afterwards.
class Driver {
 public:
  // Without an edition it is the demonstration.
  Driver(std::optional<TarvoApp> edition, std::string dataFolder, uint64_t seed)
      : _edition(edition), _dataFolder(std::move(dataFolder)), _seed(seed) {
    Start(kFirstDay);
  }

  bool over() const { return !_app && !_demo; }

  // What there is to say besides "ok".
  std::string Do(const std::string& line) {
    Words words = Split(line);
    if (words.empty()) return "";
    const auto command = kCommands.find(words[0]);
    if (command == kCommands.end()) {
      // Lines that start with no known command are offered whole, quotes included, to the service
      // switches before they count as a failure.
      if (ServiceSwitches::Get().Set(line)) return "";
      throw SeatError("there is no such command");
    }
    words.erase(words.begin());
    // This check is what lets the handlers index their words without looking at the size.
    if (words.size() != command->second.words) {
      throw SeatError(fmt::format("it takes {} words after it", command->second.words));
    }
    return command->second.run(*this, words);
  }

 private:
  static constexpr int64_t kFirstDay = 1'767'225'600'000;  // 2026-01-01

  struct Command {
    size_t words;
    std::function<std::string(Driver&, const Words&)> run;
  };
  static const std::map<std::string, Command> kCommands;

  // Must not be called once over() is true, since there is nothing left to refer to.
  Engine& engine() { return _app ? _app->engine : *_demo; }

  void Start(int64_t utcNowMs) {
    Engine::Options options{.dataFolder = _dataFolder, .utcNowMs = utcNowMs};
    if (_edition) {
      _app = std::make_unique<App>(*_edition, std::move(options));
    } else {
      _demo = std::make_unique<Engine>(options);
      _demo->scene.root().Build("Demo", BuildDemoScreen);
    }
    // Seeding follows construction, so what was drawn while building has no effect on play. With
    // seed 1 the first start gets 1 and a restart gets 2: different, but repeatable.
    Random::Default().Seed(_seed++);
  }

  void Quit() {
    engine().Quit();
    _app.reset();
    _demo.reset();
  }

  std::string Restart() {
    // The time and a copy of the switches are taken first, because Quit destroys the engine that
    // holds the clock. The switches are put back last, whatever quitting and starting did to them.
    const int64_t now = engine().clock.UtcNowMs();
    const ServiceSwitches world = ServiceSwitches::Get();
    Quit();
    Start(now);
    ServiceSwitches::Get() = world;
    return "";
  }

  std::optional<TarvoApp> _edition;
  std::string _dataFolder;
  uint64_t _seed;
  std::unique_ptr<App> _app;
  std::unique_ptr<Engine> _demo;
  // Asks engine() at every use and so finds the new engine after a restart. Being declared last,
  // it is destroyed before the app.
  Seat _seat{[this]() -> Engine& { return engine(); }};
};

// The number counts the words after the command. The comma runs the call and then yields the empty
// answer; failures travel as exceptions up to main.
const std::map<std::string, Driver::Command> Driver::kCommands{
    {"tap", {1, [](Driver& d, const Words& w) { return d._seat.Tap(w[0]), ""; }}},
    {"hold", {2, [](Driver& d, const Words& w) { return d._seat.Hold(w[0], Number(w[1])), ""; }}},
    {"type", {1, [](Driver& d, const Words& w) { return d._seat.Type(w[0]), ""; }}},
    {"drag",
     {4,
      [](Driver& d, const Words& w) {
        const Vec2 by{static_cast<float>(Number(w[1])), static_cast<float>(Number(w[2]))};
        return d._seat.Drag(w[0], by, Number(w[3])), "";
      }}},
    {"wait", {1, [](Driver& d, const Words& w) { return d._seat.Wait(Number(w[0])), ""; }}},
    {"until", {2, [](Driver& d, const Words& w) { return d._seat.Until(w[0], Number(w[1])), ""; }}},
    {"away", {1, [](Driver& d, const Words& w) { return d._seat.Away(Number(w[0])), ""; }}},
    {"see",
     {1,
      [](Driver& d, const Words& w) {
        return d._seat.Sees(w[0]) ? "" : throw SeatError(fmt::format("'{}' is not visible", w[0]));
      }}},
    {"gone",
     {1,
      [](Driver& d, const Words& w) {
        return d._seat.Sees(w[0]) ? throw SeatError(fmt::format("'{}' is visible", w[0])) : "";
      }}},
    {"tree", {0, [](Driver& d, const Words&) { return "\n" + d._seat.Tree(); }}},
    {"gems",
     {0, [](Driver&,
            const Words&) { return std::to_string(AppContext::Get().account->SoftCurrencyBalance()); }}},
    {"shot", {1, [](Driver& d, const Words& w) { return d._seat.Shot(kStartedIn / w[0]), ""; }}},
    {"size",
     {2,
      [](Driver& d, const Words& w) {
        return d._seat.Resize(static_cast<int>(Number(w[0])), static_cast<int>(Number(w[1]))), "";
      }}},
    {"focus", {1, [](Driver& d, const Words& w) { return d.engine().SetFocus(w[0] == "on"), ""; }}},
    {"restart", {0, [](Driver& d, const Words&) { return d.Restart(); }}},
    {"quit", {0, [](Driver& d, const Words&) { return d.Quit(), ""; }}},
};

}  // namespace

int main(int argumentCount, char** arguments) {
  Words words(arguments + 1, arguments + argumentCount);
  std::string data;
  uint64_t seed = 1;
  // Options come in pairs after the edition; the bound keeps words[i + 1] in range.
  for (size_t i = 1; i + 1 < words.size(); i += 2) {
    if (words[i] == "--data") data = kStartedIn / words[i + 1];
    if (words[i] == "--seed") seed = static_cast<uint64_t>(Number(words[i + 1]));
  }
  const auto edition = words.empty() ? std::nullopt : FindEdition(words[0]);
  if (!edition && (words.empty() || words[0] != "demo")) {
    fmt::print("drive EDITION [--data DIR] [--seed N]\nEditions: demo");
    for (const TarvoApp playable : PlayableEditions()) fmt::print(" {}", EditionName(playable));
    fmt::print("\n");
    return 1;
  }

  GoToResources();
  Driver driver(edition, data, seed);
  // over() is asked first, so nothing more is read after "quit".
  for (std::string line; !driver.over() && std::getline(std::cin, line);) {
    try {
      const std::string answer = driver.Do(line);
      // A balance of 250 prints "ok 250". The tree begins with a line break and needs no space.
      fmt::print("ok{}{}\n", answer.empty() || answer[0] == '\n' ? "" : " ", answer);
    } catch (const std::exception& problem) {
      fmt::print("fail {}: {}\n", line, problem.what());
      return 1;
    }
    // Output to a pipe is held back in a buffer, and whoever waits for the answer before sending
    // the next command would wait forever.
    std::fflush(stdout);
  }
  return 0;
}
