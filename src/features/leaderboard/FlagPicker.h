#pragma once

#include "features/leaderboard/FlagPicture.h"
#include "platform/controls/RecyclingList.h"

namespace gems {

// All flags, of which the player picks his own. Nothing is changed before somebody asks for the chosen one.
class FlagPicker : public Component {
 public:
  Ref<RecyclingList> grid;
  Ref<FlagPicture> preview;

  void Open(std::string_view countryCode);
  const std::string& chosen() const { return _chosen; }
  void Choose(std::string_view countryCode);

  void OnCreate() override;

 private:
  void FillRow(int index, ListRow& row);

  std::string _chosen;  // in small letters
};

FlagPicker& AddFlagPicker(Node& screen);

}  // namespace gems
