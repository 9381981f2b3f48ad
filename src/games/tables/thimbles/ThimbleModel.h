/*
 * Describes what can be bet on, as read from the configuration: a segment holds boards with a
 * number of cups, and each board holds risks with a number of balls. Visit ties the fields to
 * their keys, and Validate throws on values no round could be played with.
 */
#pragma once

#include <numeric>

#include "games/board/cells/CellGameModel.h"

namespace gems {

// So many balls under the cups, and what it pays to find one.
struct ThimbleRiskModel : CellChanceModel {
  int ItemCount = 0;

  void Visit(auto& f) {
    CellChanceModel::Visit(f);
    f("item_count", ItemCount);
  }
  void Validate() const {
    CellChanceModel::Validate();
    // The sum may miss 1 by a rounding error: 0.33, 0.33 and 0.34 pass, while 0.6 and 0.3 throw.
    const float sum = std::accumulate(WinProbabilities.begin(), WinProbabilities.end(), 0.0f);
    if (WinProbabilities.size() < 2 || sum < 0.9999f) throw std::runtime_error("a pick that is never drawn");
  }
};

// So many cups.
struct ThimbleBoardModel {
  int CellCount = 0;
  std::vector<ThimbleRiskModel> Risks;

  void Visit(auto& f) {
    f("cell_count", CellCount);
    f("risks", Risks);
  }
  void Validate() const {
    if (CellCount < 2 || CellCount > kMostCells) throw std::runtime_error("no choice of cups, or too many");
    if (Risks.empty()) throw std::runtime_error("cups without a number of balls");
    for (const ThimbleRiskModel& risk : Risks) {
      // As many balls as cups is allowed, so there may be boards on which no pick can miss.
      if (risk.ItemCount < 1 || risk.ItemCount > CellCount)
        throw std::runtime_error("no ball, or more than cups");
    }
  }
};

struct ThimbleSegmentModel : PlayCountSegmentedModel {
  std::vector<ThimbleBoardModel> Boards;

  void Visit(auto& f) {
    PlayCountSegmentedModel::Visit(f);
    f("boards", Boards);
  }
  void Validate() const {
    if (Boards.empty()) throw std::runtime_error("a segment without cups");
  }
};

using ThimbleModel = CellGameModel<ThimbleSegmentModel>;

}  // namespace gems
