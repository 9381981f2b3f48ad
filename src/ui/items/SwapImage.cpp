/*
 * Swaps an image's picture for one from the catalogue, and back again for a blank key.
 */
#include "ui/items/SwapImage.h"

#include "platform/base/AppLocal.h"
#include "platform/base/Log.h"
#include "platform/data/Resources.h"

namespace gems {

void SwapImage::Load(std::string_view key) {
  // Kept before the first swap, because afterwards the image no longer holds it.
  if (!_defaultSprite) _defaultSprite = image->sprite;
  if (key.find_first_not_of(" \t\r\n") == std::string_view::npos) {
    image->sprite = *_defaultSprite;
    return;
  }
  if (const Sprite surface = SurfaceOf(key)) image->sprite = surface;
}

Sprite SwapImage::SurfaceOf(std::string_view key) {
  // The key "gold" is looked up as "gold.surface".
  const std::string address = std::string(key) + ".surface";
  const ContentCatalogue& catalogue = AppLocal<ContentCatalogue>();
  if (catalogue.Has(address)) return Sprite::Load(catalogue.PathOf(address));
  LogWarning("The content catalogue has no picture {}", address);
  return {};
}

}  // namespace gems
