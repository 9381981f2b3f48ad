#pragma once

#include "games/board/cells/CellGameModel.h"

namespace gems {

// So many mines on a board, and what that pays.
struct MineBoard {
  int MineCount = 0;
  CellChanceModel ChanceModel;
  float KeySpawnChance = 0;  // with each gem
  int RequiredKeys = 0;      // for the chest; 0: there is none

  void Visit(auto& f) {
    f("mine_count", MineCount);
    f("chance_model", ChanceModel);
    f("key_spawn_chance", KeySpawnChance);
    f("required_keys", RequiredKeys);
  }
};

// A size of the board.
struct MineRiskModel {
  int CellCount = 0;
  std::vector<MineBoard> Boards;

  void Visit(auto& f) {
    f("cell_count", CellCount);
    f("boards", Boards);
  }
  void Validate() const {
    if (Boards.empty()) throw std::runtime_error("a size without boards");
    if (CellCount > kMostCells) throw std::runtime_error("a board with too many cells");
    for (const MineBoard& board : Boards) {
      if (board.MineCount < 1 || board.MineCount >= CellCount)
        throw std::runtime_error("a board without gems or mines");
    }
  }
};

struct MineSegmentModel : PlayCountSegmentedModel {
  std::vector<MineRiskModel> Risks;

  void Visit(auto& f) {
    PlayCountSegmentedModel::Visit(f);
    f("risks", Risks);
  }
  void Validate() const {
    if (Risks.empty()) throw std::runtime_error("a segment without sizes");
  }
};

using MineModel = CellGameModel<MineSegmentModel>;

}  // namespace gems
