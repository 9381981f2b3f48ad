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
    this->machine->onWon.Add(*this, [this] { this->TellEnd(this->Worth()); });
  }

 protected:
  void SoundEnd(bool isGain) override {
    if (isGain) Base::SoundEnd(true);  // the bomb was heard
  }
  void ShowBomb() {
    this->TellEnd(0);
    this->ControlGroup().SetDecided(true);
  }
};

}  // namespace gems
