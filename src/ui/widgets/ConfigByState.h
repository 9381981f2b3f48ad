#pragma once

#include <optional>
#include <vector>

#include "platform/canvas/Text.h"

namespace gems {

// How labels look in one state. What isn't set stays as it is.
struct TextMeshConfig {
  std::optional<Font> font;
  std::optional<TextPaint> paint;

  void ApplyTo(Text& text) const {
    if (font) text.style.font = *font;
    if (paint) text.paint = *paint;
  }
};

// A look for one state; of several for the same state all are applied, in their order.
template <typename State, typename Config>
struct ItemsByConfig {
  State state;
  Config config;
};

// Gives items the look that belongs to a state:
//
//   ConfigByState<AbTestUiState, TextMeshConfig> looks;
//   looks.states = {{AbTestUiState::A, {.font = Font::Bold}}, {AbTestUiState::B, {.font = Font::ExtraBold}}};
//   looks.UpdateItems(StateByConfig(), labels);
template <typename State, typename Config>
class ConfigByState {
 public:
  std::vector<ItemsByConfig<State, Config>> states;

  // The last one that was shown.
  State state() const { return _state; }

  template <typename Item>
  void UpdateItems(State value, const std::vector<Ref<Item>>& items) {
    for (const auto& entry : states) {
      if (entry.state != value) continue;
      for (const Ref<Item>& item : items) entry.config.ApplyTo(*item);
    }
    _state = value;
  }

 private:
  State _state{};
};

}  // namespace gems
