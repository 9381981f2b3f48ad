#pragma once

#include <string>

namespace gems {

class App;
class Display;

// For machines without a display: plays a round as fast as it goes, prints how it went, and saves a picture of
// the end. False when there was no round.
bool PlayOffscreenRound(App& app, Display& display, const std::string& pictureFile);

}  // namespace gems
