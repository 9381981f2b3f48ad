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
  // clang-format off
  static const std::vector<Game> games{
      {PlinkoGame(), Moods::Lagoon, BuildPlinko, "Plinko", {"art/chip"}},
      {EggPlinkoGame(), Moods::Forest, BuildEggPlinko, "Ovrin", {"art/egg"}},
      {LimboGame(), Moods::Plum, BuildLimbo, "Limbo", {"art/ball"}},
      {MineGame(), Moods::Garnet, BuildMines, "Mines", {"art/boards/mine-body", "art/boards/mine-grin"}},
      {FeruntGame(), Moods::Violet, BuildFerunt, "Ferunt", {"art/boards/climb-head-win"}},
      {DravikGame(), Moods::Plum, BuildDravik, "Dravik", {"art/skill/coin-heads"}},
      {ForgeGame(), Moods::Garnet, BuildForge, "Forge", {"art/paths/anvil"}},
      {GlendorGame(), Moods::Night, BuildGlendor, "Glendor", {"art/paths/floor-4", "art/paths/floor-4-lit"}},
      {PollarnGame(), Moods::Violet, BuildPollarn, "Pollarn", {"art/paths/hen-snow-happy"}},
      {QuellanGame(), Moods::Felt, BuildQuellan, "Quellan", {"art/paths/hen-mint-happy"}},
      {QuistalGame(), Moods::Lagoon, BuildQuistal, "Quistal", {"art/skill/puffer-glad"}},
      {TembrikGame(), Moods::Forest, BuildTembrik, "Tembrik", {"art/skill/owl-glad"}},
      {VestrelGame(), Moods::Forest, BuildVestrel, "Vestrel", {"art/paths/idol"}},
      {ThimbleGame(), Moods::Felt, BuildThimbles, "Thimbles", {"art/boards/cup", "art/boards/cup-happy"}},
      {FlightGame(), Moods::Night, BuildFlight, "Flight", {"art/flight/rocket-flame", "art/flight/rocket-body", "art/flight/rocket-pilot-win"}},
      {HavrelGame(), Moods::Violet, BuildHavrel, "Havrel", {"art/flight/plane-tail", "art/flight/plane-pilot-win", "art/flight/plane-body", "art/flight/plane-trim", "art/flight/plane-wing", "art/flight/plane-prop"}},
      {MorvaneGame(), Moods::Forest, BuildMorvane, "Morvane", {"art/paths/hen-rose-happy"}},
      {SkarroGame(), Moods::Plum, BuildSkarro, "Skarro", {"art/flight/balloon", "art/flight/balloon-light", "art/flight/balloon-face-calm"}},
      {FishingGame(), Moods::Lagoon, BuildFishing, "Fishing", {"art/flight/cat-tail", "art/flight/cat-body", "art/flight/cat-head", "art/flight/cat-face-win", "art/flight/cat-hat", "art/flight/cat-boat", "art/flight/cat-arm"}},
      {DiceGame(), Moods::Night, BuildDice, "Dice", {"art/cards/stone"}},
      {ScratchGame(), Moods::Plum, BuildScratch, "Scratch", {"art/boards/cat-ears", "art/boards/cat-head-win"}},
      {TwistGame(), Moods::Night, BuildTwist, "Twist", {"art/boards/ring-green"}},
      {BrennelGame(), Moods::Felt, BuildBrennel, "Brennel", {"art/skill/keeper-head-glad"}},
      {OrmiskGame(), Moods::Night, BuildOrmisk, "Ormisk", {"art/skill/bug-head-up"}},
      {ZanteoGame(), Moods::Violet, BuildZanteo, "Zanteo", {"art/skill/horse-head-run"}},
      {LumbrixGame(), Moods::Track, BuildLumbrix, "Lumbrix", {"art/skill/driver-win"}},
      {SicBoGame(), Moods::Garnet, BuildSicBo, "Sic Bo", {"art/cards/die-6"}},
      {AndarBaharGame(), Moods::Plum, BuildAndarBahar, "Andar Bahar", {"art/cards/card-back"}},
      {HiloGame(), Moods::Violet, BuildHilo, "Hi-Lo", {"art/cards/court-q"}},
      {BlackjackGame(), Moods::Felt, BuildBlackjack, "Blackjack", {"art/cards/court-k"}},
  };
  // clang-format on
  return games;
}

std::vector<TarvoApp> PlayableEditions() {
  std::vector<TarvoApp> editions;
  for (const Game& game : Games())
    editions.insert(editions.end(), game.kind.editions.begin(), game.kind.editions.end());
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
