#pragma once

// What every template needs: one include for all the building blocks.
#include "ui/theme/Buttons.h"
#include "ui/theme/Cards.h"
#include "ui/theme/Frames.h"
#include "ui/theme/Glow.h"
#include "ui/theme/Lettering.h"
#include "ui/theme/Meters.h"
#include "ui/theme/Notes.h"
#include "ui/theme/Pickers.h"
