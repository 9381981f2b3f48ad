#pragma once

#include "games/specialty/zanteo/ZanteoManager.h"

namespace gems {

// Over the lower part of the track lies the panel. It sinks when the race begins, and the track with it.
inline constexpr float kRacePanel = 792, kRacePanelSinks = 304;

ZanteoManager& AddHorseTrack(Node& scene);
ZanteoManager& AddKartTrack(Node& scene);

// What both have: the runners, and the light of the photo finish, whose middle is so far from the winner's nose.
void AddRunners(ZanteoManager& machine, Rider& (*add)(Node& field, int rider), Vec2 light);

}  // namespace gems
