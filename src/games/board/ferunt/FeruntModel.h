/*
 * Describes the towers a player can climb: a segment holds boards, a board its size and risks, a
 * risk its bombs per row and its payout. Each Visit names the fields for a visitor, and the
 * Validate methods throw on values that make no playable tower.
 */
#pragma once

#include "games/board/cells/CellGameModel.h"

namespace gems {

// So many bombs in every row, and what the climb pays.
struct FeruntRiskModel {
  int MineCountByRow = 0;
  CellChanceModel ChanceModel;  // by rows climbed

  void Visit(auto& f) {
    f("mine_count_by_row", MineCountByRow);
    f("chance_model", ChanceModel);
  }
};

// A tower.
struct FeruntBoardModel {
  int RowCount = 0, ColumnCount = 0;
  std::vector<FeruntRiskModel> Risks;

  void Visit(auto& f) {
    f("row_count", RowCount);
    f("column_count", ColumnCount);
    f("risks", Risks);
  }
  void Validate() const {
    constexpr size_t kNamedRisks = 5;
    if (RowCount < 1) throw std::runtime_error("a tower without rows");
    // Widened before multiplying: 100000 rows by 100000 columns would overflow a 32-bit int.
    if (int64_t{RowCount} * ColumnCount > kMostCells)
      throw std::runtime_error("a tower with too many windows");
    if (Risks.empty() || Risks.size() > kNamedRisks)
      throw std::runtime_error("a tower needs one to five risks");
    for (const FeruntRiskModel& risk : Risks) {
      // Leaves at least one gem and one bomb in a row: 3 columns allow 1 or 2 bombs, and fewer
      // than 2 columns always fail.
      if (risk.MineCountByRow < 1 || risk.MineCountByRow >= ColumnCount)
        throw std::runtime_error("a row without gems or bombs");
    }
  }
};

struct FeruntSegmentModel : PlayCountSegmentedModel {
  std::vector<FeruntBoardModel> Boards;

  void Visit(auto& f) {
    PlayCountSegmentedModel::Visit(f);
    f("boards", Boards);
  }
  void Validate() const {
    if (Boards.empty()) throw std::runtime_error("a segment without towers");
  }
};

struct FeruntModel : CellGameModel<FeruntSegmentModel> {
  int FirstStepTutorialCount = 0;  // rows in which the first step may be explained; 0: never

  void Visit(auto& f) {
    CellGameModel::Visit(f);
    f("first_step_tutorial_count", FirstStepTutorialCount);
  }
};

}  // namespace gems
