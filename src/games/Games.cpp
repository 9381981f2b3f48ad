/*
 * Lists the games in one place and finds, through their editions, what can be played and which
 * game an edition belongs to. The searches follow the order of the list, so if two games named the
 * same edition, the first would count.
 */
#include "games/Games.h"

#include <algorithm>
#include <stdexcept>

namespace gems {

// The list is built at the first call and then kept unchanged, so references to its games, such as
// those from GameOf, stay valid.
const std::vector<Game>& Games() {
  static const std::vector<Game> games{
      PlinkoGame(),  EggPlinkoGame(), LimboGame(),   MineGame(),       FeruntGame(),  DravikGame(),
      ForgeGame(),   GlendorGame(),   PollarnGame(), QuellanGame(),    QuistalGame(), TembrikGame(),
      VestrelGame(), ThimbleGame(),   FlightGame(),  HavrelGame(),     MorvaneGame(), SkarroGame(),
      FishingGame(), DiceGame(),      ScratchGame(), TwistGame(),      BrennelGame(), OrmiskGame(),
      ZanteoGame(),  LumbrixGame(),   SicBoGame(),   AndarBaharGame(), HiloGame(),    BlackjackGame()};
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
