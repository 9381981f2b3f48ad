#pragma once

#include "games/specialty/scratch/TarvoScratchCard.h"

namespace gems {

// The card in the middle of a canvas as wide as the screen, and the cat that looks over its edge.
TarvoScratchCard& AddScratchCard(Node& scene);

}  // namespace gems
