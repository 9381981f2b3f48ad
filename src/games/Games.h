#pragma once

#include <optional>

#include "platform/objects/Node.h"
#include "shell/config/GameKind.h"
#include "ui/theme/Mood.h"

namespace gems {

struct Game {
  GameKind kind;
  Mood mood;  // of all its screens
  void (*buildHomeScreen)(Node& screen);
  // How it presents itself to players of the others: pictures of one size, laid over each other.
  std::string_view title;
  std::vector<std::string_view> hero;
};

// Each at the end of the file that builds its home screen, such as drop/limbo/LimboGame.cpp.
Game PlinkoGame();
Game EggPlinkoGame();
Game LimboGame();
Game MineGame();
Game FeruntGame();
Game DravikGame();
Game ForgeGame();
Game GlendorGame();
Game PollarnGame();
Game QuellanGame();
Game QuistalGame();
Game TembrikGame();
Game VestrelGame();
Game ThimbleGame();
Game FlightGame();
Game HavrelGame();
Game MorvaneGame();
Game SkarroGame();
Game FishingGame();
Game DiceGame();
Game ScratchGame();
Game TwistGame();
Game BrennelGame();
Game OrmiskGame();
Game ZanteoGame();
Game LumbrixGame();
Game SicBoGame();
Game AndarBaharGame();
Game HiloGame();
Game BlackjackGame();

// All that the program can play.
const std::vector<Game>& Games();
std::vector<TarvoApp> PlayableEditions();
// By its name, such as "limbo"; none when we don't play it.
std::optional<TarvoApp> FindEdition(std::string_view name);
// Raises an error when no game of ours is played by that edition yet.
const Game& GameOf(TarvoApp edition);

}  // namespace gems
