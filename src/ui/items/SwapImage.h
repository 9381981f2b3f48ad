#pragma once

#include <optional>
#include <string_view>

#include "platform/canvas/Image.h"

namespace gems {

// Shows a surface from the content catalogue, such as the chosen skin of a scratch card.
class SwapImage : public Component {
 public:
  Ref<Image> image;

  // Without a key it is the picture that the template has given. A key that is unknown changes nothing.
  void Load(std::string_view key);
  // Reads it, so that the first card that shows it needn't wait.
  static void Preload(std::string_view key) { SurfaceOf(key); }

 private:
  // None, with a warning in the log, when the catalogue has no such picture.
  static Sprite SurfaceOf(std::string_view key);

  std::optional<Sprite> _defaultSprite;
};

}  // namespace gems
