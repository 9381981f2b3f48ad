#pragma once

#include "frame/menu/BaseCellGameMenu.h"

namespace gems {

// The home screen of a board on which many gems can be found. Its light takes part in what is found.
template <typename Model, typename Segment, typename MachineType>
class CellBoardMenuOf : public CellGameMenuOf<Model, Segment, MachineType> {
  using Base = CellGameMenuOf<Model, Segment, MachineType>;

 public:
  gems::MenuType ClaimMenuType() const override { return gems::MenuType::Result; }
  float GetMultiplier(int revealCount) override { return this->machine->GetMultiplier(revealCount); }
  void OnCreate() override {
    Base::OnCreate();
    this->machine->onWon.Add(*this, [this] { this->light->Flare(); });
  }

 protected:
  void ShowBomb() {
    this->light->Sink();
    this->ControlGroup().SetDecided(true);
  }
};

}  // namespace gems
