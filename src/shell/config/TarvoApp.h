#pragma once

#include "platform/data/EnumNames.h"

namespace gems {

// The editions: each is an app of its own that plays one game. In lower case a name is what `./play` takes
// and the folder of the edition's own configuration.
enum class TarvoApp : int {
  Plinko,
  Limbo,
  Mines,
  Flight,
  Havrel,
  Morvane,
  Skarro,
  Fishing,
  Pollarn,
  Quellan,
  Vestrel,
  Ferunt,
  Glendor,
  Quistal,
  Dravik,
  Tembrik,
  Forge,
  Blackjack,
  Hilo,
  AndarBahar,
  SicBo,
  Dice,
  Thimbles,
  Brennel,
  Scratch,
  Twist,
  Ormisk,
  Zanteo,
  Lumbrix,
  Ovrin,
};

}  // namespace gems
