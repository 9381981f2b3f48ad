#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/base/Color.h"
#include "platform/base/Math.h"
#include "platform/draw/Sprite.h"
#include "platform/objects/Component.h"

namespace gems::EngineUtils {

// Scene objects

// Shows `itemCount` copies of a template: takes those it made earlier, makes what is missing and hides the
// rest. T is a component of the template, or Node.
template <typename T>
void CreateObjects(int itemCount, const Ref<Node>& itemTemplate, Node& parent,
                   std::vector<Ref<T>>& totalObjects, std::vector<Ref<T>>& activeObjects,
                   const std::function<void(Node&)>& onInstantiate = {});

// "Root/Panel/Button", at most `maxDeep` names; `detailsFunc` may add something to each.
std::string GetObjectPathInScene(const Node& transform, int maxDeep = 15,
                                 const std::function<std::string(const Node&)>& detailsFunc = {});

// Around everything that is shown below the node, in world units, and the middle of the screen.
Rect CalculateCombinedBound(const Node& parent);

// Colours

// "FF0010FF": red, green, blue, alpha.
std::string ColorToHex(Color color);
// The first six digits; always opaque.
Color HexToColor(std::string_view hex);

// `time` runs from 0 at the first colour to 1 at the last.
Color GenerateGradientPoint(std::span<const Color> points, float time);
// `step` colours from the first to the last, evenly spread.
std::vector<Color> GenerateGradientPoints(std::span<const Color> points, int step);

// The whole picture.
inline Sprite GetSprite(Pixels texture) { return Sprite::FromPixels(std::move(texture)); }

// Device

// From seven inches across.
bool IsTablet(Vec2 screenPixels, float dotsPerInch);
bool IsEmulator(std::string_view deviceModel, std::string_view deviceName);
void CopyToClipboard(const std::string& s);
// The platform whose store, adverts and services the app uses.
constexpr std::string_view ActivePlatform() { return "Android"; }
// The canvas keeps the reference size along the screen's narrower direction and grows along the other.
Vec2 GetCanvasWidthHeightAfterScale(Vec2 canvasRefResolution, Vec2 screenPixels);

// Never given twice, on no device.
std::string CreateUniqueId();

constexpr int ToInt(bool source, bool reverse = false) { return source != reverse; }

template <typename T>
void CreateObjects(int itemCount, const Ref<Node>& itemTemplate, Node& parent,
                   std::vector<Ref<T>>& totalObjects, std::vector<Ref<T>>& activeObjects,
                   const std::function<void(Node&)>& onInstantiate) {
  const auto nodeOf = [](T& object) -> Node& {
    if constexpr (std::is_same_v<T, Node>) {
      return object;
    } else {
      return object.node();
    }
  };
  while (std::ssize(totalObjects) < itemCount) {
    Node& copy = *Clone(itemTemplate, &parent);
    if (onInstantiate) onInstantiate(copy);
    if constexpr (std::is_same_v<T, Node>) {
      totalObjects.push_back(copy);
    } else {
      totalObjects.push_back(copy.Get<T>());
    }
  }
  activeObjects.assign(totalObjects.begin(), totalObjects.begin() + std::max(itemCount, 0));
  for (int i = 0; i < std::ssize(totalObjects); ++i) nodeOf(*totalObjects[i]).SetActive(i < itemCount);
}

}  // namespace gems::EngineUtils
