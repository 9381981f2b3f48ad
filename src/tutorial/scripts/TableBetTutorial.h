#pragma once

#include "frame/menu/BaseMultiBetMenu.h"
#include "tutorial/scripts/PlayTutorial.h"

namespace gems {

// The first round on a betting table: a chip is chosen, one is put on each part of the table, and Play begins.
class TableBetTutorial : public PlayTutorial {
 public:
  struct BetStep {
    std::string textKey;
    size_t firstField = 0, fieldCount = 0;  // those that open with a video are not shown
    std::vector<Ref<Node>> alsoLit;         // what the bet is about
  };

  TableBetTutorial(BaseMultiBetMenu& menu, std::vector<BetStep> steps)
      : PlayTutorial(menu), _menu(menu), _steps(std::move(steps)) {}

 protected:
  Routine Play() override;

 private:
  Routine ChooseChip();
  Routine PlaceChip(const BetStep& step);
  Routine Pause();

  Ref<BaseMultiBetMenu> _menu;
  std::vector<BetStep> _steps;
};

}  // namespace gems
