#pragma once

#include "frame/popups/BaseRewardedFeatureMenu.h"

namespace gems {

// The look of all offers of a video: a picture, one sentence, yes or no. Sets the menu's own fields and
// returns the place for the picture, which is 1080 x 884 and may reach behind the edge of the sheet below it.
Node& AddOfferSheet(Node& screen, BaseRewardedFeatureMenu& menu, AdPlaces adPlace);

}  // namespace gems
