#pragma once

#include <optional>
#include <string_view>

#include "platform/tween/Tween.h"

namespace gems {

// A word that pops up, stands for a moment and fades while it floats. Its node is only active meanwhile.
class PerfectTextAnim : public Component {
 public:
  Ref<Text> text;
  Seconds inDuration = 0.18s, holdDuration = 0.45s, outDuration = 0.22s;
  float moveUp = 30;
  float punchScale = 0.1f;

  void Play(std::string_view message);

  void OnCreate() override;
  void OnDisable() override { _motion.Kill(); }

 private:
  std::optional<Vec2> _startPos;
  Tween _motion;
};

}  // namespace gems
