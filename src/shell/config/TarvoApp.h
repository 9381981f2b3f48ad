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

template <>
struct EnumNames<TarvoApp> {
  static constexpr std::pair<TarvoApp, std::string_view> table[] = {
      {TarvoApp::Plinko, "Plinko"},     {TarvoApp::Limbo, "Limbo"},
      {TarvoApp::Mines, "Mines"},       {TarvoApp::Flight, "Flight"},
      {TarvoApp::Havrel, "Havrel"},     {TarvoApp::Morvane, "Morvane"},
      {TarvoApp::Skarro, "Skarro"},     {TarvoApp::Fishing, "Fishing"},
      {TarvoApp::Pollarn, "Pollarn"},   {TarvoApp::Quellan, "Quellan"},
      {TarvoApp::Vestrel, "Vestrel"},   {TarvoApp::Ferunt, "Ferunt"},
      {TarvoApp::Glendor, "Glendor"},   {TarvoApp::Quistal, "Quistal"},
      {TarvoApp::Dravik, "Dravik"},     {TarvoApp::Tembrik, "Tembrik"},
      {TarvoApp::Forge, "Forge"},       {TarvoApp::Blackjack, "Blackjack"},
      {TarvoApp::Hilo, "Hilo"},         {TarvoApp::AndarBahar, "AndarBahar"},
      {TarvoApp::SicBo, "SicBo"},       {TarvoApp::Dice, "Dice"},
      {TarvoApp::Thimbles, "Thimbles"}, {TarvoApp::Brennel, "Brennel"},
      {TarvoApp::Scratch, "Scratch"},   {TarvoApp::Twist, "Twist"},
      {TarvoApp::Ormisk, "Ormisk"},     {TarvoApp::Zanteo, "Zanteo"},
      {TarvoApp::Lumbrix, "Lumbrix"},   {TarvoApp::Ovrin, "Ovrin"},
  };
};

}  // namespace gems
