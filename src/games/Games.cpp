#include "games/Games.h"

#include <algorithm>
#include <stdexcept>

#include "games/board/dravik/DravikGame.h"
#include "games/board/ferunt/FeruntGame.h"
#include "games/board/forge/ForgeGame.h"
#include "games/board/glendor/GlendorGame.h"
#include "games/board/mines/MineGame.h"
#include "games/board/pollarn/PollarnGame.h"
#include "games/board/quistal/QuistalGame.h"
#include "games/board/tembrik/TembrikGame.h"
#include "games/board/vestrel/VestrelGame.h"
#include "games/cards/andarbahar/AndarBaharGame.h"
#include "games/cards/blackjack/BlackjackGame.h"
#include "games/cards/hilo/HiloGame.h"
#include "games/drop/fishing/FishingGame.h"
#include "games/drop/flight/FlightGame.h"
#include "games/drop/limbo/LimboGame.h"
#include "games/drop/plinko/PlinkoGame.h"
#include "games/drop/skarro/SkarroGame.h"
#include "games/specialty/brennel/BrennelGame.h"
#include "games/specialty/ormisk/OrmiskGame.h"
#include "games/specialty/scratch/ScratchGame.h"
#include "games/specialty/twist/TwistGame.h"
#include "games/specialty/zanteo/ZanteoGame.h"
#include "games/tables/dice/DiceGame.h"
#include "games/tables/sicbo/SicBoGame.h"
#include "games/tables/thimbles/ThimbleGame.h"

namespace gems {

const std::vector<Game>& Games() {
  static const std::vector<Game> games{
      {PlinkoGame(), Moods::Lagoon, BuildPlinko},
      {EggPlinkoGame(), Moods::Forest, BuildEggPlinko},
      {LimboGame(), Moods::Plum, BuildLimbo},
      {MineGame(), Moods::Garnet, BuildMines},
      {FeruntGame(), Moods::Violet, BuildFerunt},
      {DravikGame(), Moods::Plum, BuildDravik},
      {ForgeGame(), Moods::Garnet, BuildForge},
      {GlendorGame(), Moods::Night, BuildGlendor},
      {PollarnGame(), Moods::Violet, BuildPollarn},
      {QuellanGame(), Moods::Felt, BuildQuellan},
      {QuistalGame(), Moods::Lagoon, BuildQuistal},
      {TembrikGame(), Moods::Forest, BuildTembrik},
      {VestrelGame(), Moods::Forest, BuildVestrel},
      {ThimbleGame(), Moods::Felt, BuildThimbles},
      {FlightGame(), Moods::Night, BuildFlight},
      {HavrelGame(), Moods::Violet, BuildHavrel},
      {MorvaneGame(), Moods::Forest, BuildMorvane},
      {SkarroGame(), Moods::Plum, BuildSkarro},
      {FishingGame(), Moods::Lagoon, BuildFishing},
      {DiceGame(), Moods::Night, BuildDice},
      {ScratchGame(), Moods::Plum, BuildScratch},
      {TwistGame(), Moods::Night, BuildTwist},
      {BrennelGame(), Moods::Felt, BuildBrennel},
      {OrmiskGame(), Moods::Night, BuildOrmisk},
      {ZanteoGame(), Moods::Violet, BuildZanteo},
      {LumbrixGame(), Moods::Track, BuildLumbrix},
      {SicBoGame(), Moods::Garnet, BuildSicBo},
      {AndarBaharGame(), Moods::Plum, BuildAndarBahar},
      {HiloGame(), Moods::Violet, BuildHilo},
      {BlackjackGame(), Moods::Felt, BuildBlackjack},
  };
  return games;
}

std::vector<TarvoApp> PlayableEditions() {
  std::vector<TarvoApp> editions;
  for (const Game& game : Games()) editions.insert(editions.end(), game.kind.editions.begin(), game.kind.editions.end());
  return editions;
}

std::optional<TarvoApp> FindEdition(std::string_view name) {
  for (const TarvoApp edition : PlayableEditions()) {
    if (EditionName(edition) == name) return edition;
  }
  return std::nullopt;
}

const Game& GameOf(TarvoApp edition) {
  for (const Game& game : Games()) {
    if (std::ranges::count(game.kind.editions, edition)) return game;
  }
  throw std::runtime_error("There is no game for the edition " + EditionName(edition));
}

}  // namespace gems
