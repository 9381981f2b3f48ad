/*
 * Checks what Plinko pays and times its busiest frames. Payback draws slots without a board on
 * screen, GreedyHour plays the whole app through a simulated hour, and both report an error when
 * the result leaves its limits. ManyChips measures frames, for which the SDL functions defined
 * here stand before the library's own. They pass calls on until isDrawingLeftOut is set.
 */
#include <SDL.h>
#include <benchmark/benchmark.h>
#include <dlfcn.h>

#include <filesystem>
#include <fstream>

#include "app/App.h"
#include "foundation/events/PlinkoEvents.h"
#include "games/drop/plinko/PlinkoMainMenu.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Surface.h"
#include "shell/profile/AccountViewModel.h"

// These are found before SDL's own, so that a frame can be measured without what SDL does with the picture.
namespace {

// Shared by the three SDL functions below and read at each call, so it can be switched in the
// middle of a run.
bool isDrawingLeftOut = false;

// All have other arguments, and so a `call` of their own.
template <typename... Arguments>
int CallSdl(const char* name, Arguments... arguments) {
  // Looked up at the first call and then kept for this list of argument types. Two functions with
  // the same types would share one pointer, that of whichever was called first. RTLD_NEXT skips
  // the definitions in this program; without it, the call would find itself and never end.
  static const auto call = reinterpret_cast<int (*)(Arguments...)>(dlsym(RTLD_NEXT, name));
  // SDL reports success as 0, so callers carry on as if the picture had been drawn.
  return isDrawingLeftOut ? 0 : call(arguments...);
}

}  // namespace

extern "C" {

int SDL_RenderClear(SDL_Renderer* renderer) { return CallSdl("SDL_RenderClear", renderer); }
int SDL_UpdateTexture(SDL_Texture* texture, const SDL_Rect* area, const void* pixels, int pitch) {
  return CallSdl("SDL_UpdateTexture", texture, area, pixels, pitch);
}
int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* vertices,
                       int vertexCount, const int* indices, int indexCount) {
  return CallSdl("SDL_RenderGeometry", renderer, texture, vertices, vertexCount, indices, indexCount);
}

}  // extern "C"

namespace gems {
namespace {

// What 100,000 chips pay back of their stakes, beside what the weights and multipliers promise.
void Payback(benchmark::State& state) {
  constexpr int kRounds = 100'000, kBet = 10;
  const auto board = static_cast<int>(state.range(0)), risk = static_cast<int>(state.range(1));
  for (auto _ : state) {
    Engine engine{{}};
    // A fixed seed gives the same chips in each run, so a result can be repeated.
    Random::Default().Seed(1);
    const auto model = FromJson<PlinkoModel>(engine.resources.Read("config/plinko_model_v3.json"));
    const std::vector<SlotModel> slots = model.BoardModels.at(board).GetSlotsByRisk(risk);
    SlotDraws draws;
    draws.Choose(model, board, risk, 0);
    int64_t paid = 0;
    for (int i = 0; i < kRounds; ++i) paid += ChipReward(kBet, slots[draws.Next()].Multiplier);

    const std::vector<float> weights = GetProbabilities(static_cast<int>(slots.size()));
    // Mean and mean square of the multipliers, each slot counted by its weight. This takes the
    // weights to add up to 1.
    double expected = 0, squares = 0;
    for (size_t i = 0; i < slots.size(); ++i) {
      expected += weights[i] * slots[i].Multiplier;
      squares += weights[i] * slots[i].Multiplier * slots[i].Multiplier;
    }
    // Paid over staked: 970,000 gems for 100,000 chips of 10 make 0.97.
    const double share = static_cast<double>(paid) / (int64_t{kRounds} * kBet);
    // Three standard deviations of the average of so many independent draws. With a variance of 4
    // that is 3 * sqrt(4 / 100,000), about 0.019, so more rounds make the check stricter.
    const double mayStray = 3 * std::sqrt((squares - expected * expected) / kRounds);
    state.counters = {{"paid", share}, {"expected", expected}, {"may_stray", mayStray}};
    if (std::abs(share - expected) > mayStray) state.SkipWithError("pays back another share than it should");
  }
}
BENCHMARK(Payback)
    ->ArgNames({"board", "risk"})
    ->ArgsProduct({{0, 1, 2}, {0, 1, 2}})
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

// What an hour brings to somebody who begins with 1000 gems, presses Play five times a second, takes every video at
// once, and bets as much as he may while it helps him.
void GreedyHour(benchmark::State& state) {
  constexpr double kBetweenPlays = 0.2, kFrame = 0.02;
  const std::string folder = std::filesystem::temp_directory_path() / "greedy_hour";
  for (auto _ : state) {
    // Balances and progress saved by an earlier run would spoil this one, so it begins with an
    // empty folder. The settings are written before the app is made, to be there when it starts.
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    std::ofstream(folder + "/remote.json") << R"({"tutorials": {"tutorials_data": []}, "auto_lb": []})";
    App app(TarvoApp::Plinko, {.dataFolder = folder, .utcNowMs = 1'767'225'600'000});
    const auto wait = [&](double seconds) {
      // Runs whole frames: a rest shorter than kFrame still takes one.
      for (; seconds > 0; seconds -= kFrame) app.engine.Frame(kFrame);
    };
    wait(10);
    // Seeded after the start, so that the hour doesn't depend on how many random numbers the start
    // has used.
    Random::Default().Seed(static_cast<uint64_t>(state.range(2)));
    auto& menu = *app.engine.scene.Find<PlinkoMainMenu>();
    // Risk comes first here and board second, the other way round than in the benchmark's
    // arguments.
    menu.ControlGroup().selectionController->ConfigureSelectedIndices(static_cast<int>(state.range(1)),
                                                                      static_cast<int>(state.range(0)));
    menu.UpdateBoard();
    wait(5);

    // A plain function pointer can't hold captures, so the lambda for free balls fetches its count
    // from the configs itself. readyAt is in seconds of the simulated hour; 0 means that only the
    // play count holds the video back.
    struct Video {
      const PlayCountFeatureModel& model;
      int64_t intervalMs;
      void (*earn)();
      double readyAt = 0;
    };
    const AccountViewModel& account = *AppContext::Get().account;
    const GameRecords& records = *AppContext::Get().configs->operator->();
    Video videos[] = {
        {records.ShieldModel, records.ShieldModel.IntervalMs, [] { Raise(ShieldEarnedEvent{}); }},
        {records.JackpotModel, records.JackpotModel.IntervalMs, [] { Raise(JackpotEarnedEvent{}); }},
        {records.MultiplyGateModel, records.MultiplyGateModel.IntervalMs,
         [] { Raise(MultiplyGateEarnedEvent{}); }},
        {records.FreeBallsModel, records.FreeBallsModel.IntervalMs, [] {
           Raise(FreeBallsEarnedEvent{.BallCount = (*AppContext::Get().configs)->FreeBallsModel.BallCount});
         }}};
    int64_t most = 0;
    for (double now = 0; now < 3600; now += kBetweenPlays) {
      for (Video& video : videos) {
        if (now < video.readyAt || account.TotalPlayCount() < video.model.PlayCountThreshold) continue;
        video.earn();
        // The interval is in milliseconds: 90,000 taken at second 10 makes the video ready again
        // at second 100.
        video.readyAt = now + static_cast<double>(video.intervalMs) / 1000;
      }
      bool isHelped = std::ranges::any_of(menu.boosts, [](const auto& boost) { return boost->IsRunning(); });
      for (const auto& slot : menu.machine->slotController->SpawnedSlots()) {
        // The reward is given directly, so no time passes for watching.
        if (slot->CurrentChargeState() == Slot::ChargeState::ChargeCompleted)
          slot->rewardedBtn->VideoCompleted({});
        isHelped |= slot->BonusInProgress();
      }
      // The highest bet while a boost or a slot's bonus is running, else the first: with five
      // bets, index 4 or 0.
      const std::vector<int64_t> bets = menu.ControlGroup().betController->bets();
      menu.ControlGroup().UpdateBets(bets, menu.RewardedBetStartIndex(),
                                     isHelped ? static_cast<int>(bets.size()) - 1 : 0);
      // Without enough gems the round is left out, but time goes on and videos may still help.
      if (account.SoftCurrencyBalance() >= menu.ControlGroup().CurrentBet()) menu.Play(false);
      const bool isPausing =
          !isHelped && std::fmod(now, 60) < kBetweenPlays;  // new bets come when no chip falls
      wait(isPausing ? 5 : kBetweenPlays);
      // Noted after each step, because the limit below is on the peak: a fortune that is lost
      // again still counts.
      most = std::max(most, account.SoftCurrencyBalance());
    }
    state.counters = {
        {"gems", account.SoftCurrencyBalance()}, {"most", most}, {"plays", account.TotalPlayCount()}};
    if (most > 300'000) state.SkipWithError("videos print gems");
  }
}
BENCHMARK(GreedyHour)
    ->ArgNames({"board", "risk", "seed"})
    ->ArgsProduct({{0, 1, 2}, {0, 1, 2}, {1, 2}})
    ->Iterations(1)
    ->Unit(benchmark::kSecond);

// The largest board with 200 chips in the air.
void ManyChips(benchmark::State& state) {
  constexpr int kChips = 200;
  constexpr double kFrame = 1.0 / 60;
  App app(TarvoApp::Plinko, {});
  Surface surface{{.inMemory = true}};
  Painter painter{surface};
  // Five seconds for the app to start, and the same again below for the new board to settle.
  for (int frame = 0; frame < 300; ++frame) app.engine.Frame(kFrame);
  auto& menu = *app.engine.scene.Find<PlinkoMainMenu>();
  menu.ControlGroup().selectionController->ConfigureSelectedIndices(0, 2);
  menu.UpdateBoard();
  for (int frame = 0; frame < 300; ++frame) app.engine.Frame(kFrame);

  // The plays below are raised as events and don't go through the menu's Play, so the stake is set
  // by hand.
  menu.machine->betOfNextPlay = 10;
  const auto refill = [&] {
    // With 188 chips in the air, 12 are added. The cast to a signed number keeps a surplus
    // negative, where an unsigned one would wrap to a huge count.
    const auto missing = kChips - static_cast<int>(menu.machine->chipSpawner->ActiveChips().size());
    if (missing > 0) Raise(PlinkoPlayEvent{.ChipCount = missing});
  };
  const auto watch = [&] {
    refill();
    app.engine.Frame(kFrame, &painter);
  };
  isDrawingLeftOut = true;
  // Runs untimed until chips are spread over the board, as they are while it is measured.
  for (int frame = 0; frame < 300; ++frame) watch();
  for (auto _ : state) watch();
  // The switch is global: left on, it would keep later benchmarks in this process from drawing.
  isDrawingLeftOut = false;
}
BENCHMARK(ManyChips)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace gems
