/*
 * Adds to a finished track its runners and the effects of the photo finish, in drawing order:
 * winner's light, lane lights, runners, sparks, flash. The machine's field and lane lights must be
 * set before.
 */
#include "games/specialty/zanteo/RaceTracks.h"

#include "ui/theme/Blocks.h"

namespace gems {

void AddRunners(ZanteoManager& machine, Rider& (*add)(Node& field, int rider), Vec2 light) {
  Node& field = machine.field->node();
  machine.winnerLight = field.AddChild("WinnerLight", {.size = {10, 10}});
  AddWarmth(*machine.winnerLight, Place::Center(light, {760, 400}));
  for (const auto& laneLight : machine.laneLights) laneLight->SetAsLastSibling();  // it would dim them

  for (int i = 0; i < ZanteoModel::kMostHorses; ++i) machine.riders.emplace_back(add(field, i));

  machine.winnerSparks = field.AddChild("Sparks", {.size = {10, 10}});
  for (const auto& [at, width] : {std::pair{Vec2{48, 64}, 44.0f}, {{106, -4}, 30.0f}, {{84, -74}, 24.0f}}) {
    Picture(*machine.winnerSparks, Place::Center(at, {width, width}), "art/spark").color =
        Color::Hex(0xFFE3A6);
  }
  // Reaches 900 beyond the field on all sides and starts without alpha, so it hides nothing yet.
  machine.flash = field.AddChild("Flash", Stretch::All(-900)).Add<Panel>();
  machine.flash->color.a = 0;
  machine.flash->touchable = false;
}

}  // namespace gems
