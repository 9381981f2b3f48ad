// Records the falls that Plinko's chips replay, for every size of board:
//
//   build/plinko_paths resources/Data/PathData
//
// The same program always writes the same file. Needed again after a change to BoardGeometry.h.

#include <fmt/core.h>

#include <atomic>
#include <fstream>
#include <thread>

#include "platform/data/Compression.h"
#include "platform/data/Records.h"
#include "plinko_paths/PathChecker.h"
#include "plinko_paths/PathRecorder.h"

namespace {

using namespace gems;

BoardPaths RecordBoard(int rows) {
  for (uint64_t seed = 1;; ++seed) {
    BoardPaths board = PathRecorder(rows, seed).Record();
    const std::vector<std::string> faults = FindFaults(board);
    if (faults.empty()) return board;
    fmt::print("{} rows, seed {}: {} faults, first: {}\n", rows, seed, faults.size(), faults.front());
  }
}

PathData RecordAll() {
  PathData paths;
  paths.boards.resize(BoardGeometry::kMostRows - BoardGeometry::kFewestRows + 1);
  // The largest boards take longest, so they come first. Each board has its own random numbers: which thread
  // records it changes nothing.
  std::atomic<int> nextRows = BoardGeometry::kMostRows;
  std::vector<std::jthread> threads;
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i) {
    threads.emplace_back([&] {
      for (int rows; (rows = nextRows--) >= BoardGeometry::kFewestRows;) {
        paths.boards[rows - BoardGeometry::kFewestRows] = RecordBoard(rows);
      }
    });
  }
  threads.clear();
  return paths;
}

}  // namespace

int main(int argc, char** argv) {
  if (argc != 2) {
    fmt::print(stderr, "usage: {} FILE\n", argv[0]);
    return 2;
  }
  std::ofstream file(argv[1], std::ios::binary);
  file << BrotliCompress(ToJson(RecordAll()));
  if (!file.flush()) {
    fmt::print(stderr, "{} could not be written\n", argv[1]);
    return 1;
  }
  return 0;
}
