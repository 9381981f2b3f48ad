#pragma once

#include "platform/base/Color.h"

namespace gems {

// The light that a screen stands in, from the dark of its corners to its writing.
struct Mood {
  Color abyss, deep, body, raised, light, ink, dim;

  constexpr bool operator==(const Mood&) const = default;
};

constexpr Mood Mix(const Mood& a, const Mood& b, float t) {
  return {Mix(a.abyss, b.abyss, t),   Mix(a.deep, b.deep, t),   Mix(a.body, b.body, t),
          Mix(a.raised, b.raised, t), Mix(a.light, b.light, t), Mix(a.ink, b.ink, t),
          Mix(a.dim, b.dim, t)};
}

namespace Moods {

constexpr Mood Of(uint32_t abyss, uint32_t deep, uint32_t body, uint32_t raised, uint32_t light, uint32_t ink,
                  uint32_t dim) {
  return {Color::Hex(abyss), Color::Hex(deep), Color::Hex(body), Color::Hex(raised),
          Color::Hex(light), Color::Hex(ink),  Color::Hex(dim)};
}

// clang-format off
inline constexpr Mood Lagoon = Of(0x03131B, 0x0B3E4A, 0x0A2733, 0x174A58, 0x35D6CB, 0xEAFBF8, 0x93C6C9);
inline constexpr Mood Plum   = Of(0x150514, 0x54163F, 0x2B0D29, 0x5A2450, 0xFF6FA8, 0xFFEFF6, 0xD6A0BF);
inline constexpr Mood Night  = Of(0x040A20, 0x17306E, 0x0C1A42, 0x284585, 0x6C9CFF, 0xEEF4FF, 0xA3B8E6);
inline constexpr Mood Felt   = Of(0x03140D, 0x0F5437, 0x08291B, 0x1A5C40, 0x4FE39A, 0xEBFBF2, 0x92C9AC);
inline constexpr Mood Forest = Of(0x0B1407, 0x38501A, 0x1B2A0F, 0x466026, 0xC3E457, 0xF6FBE6, 0xB9C994);
inline constexpr Mood Ice    = Of(0x08202F, 0x3E7E9E, 0x123A50, 0x3A7390, 0xB4F0FF, 0xF3FCFF, 0xB3D8E6);
inline constexpr Mood Garnet = Of(0x17050A, 0x661426, 0x320B16, 0x6E2131, 0xFF5D6C, 0xFFF0EE, 0xDBA0A2);
inline constexpr Mood Track  = Of(0x0B0E12, 0x3A444F, 0x1B2129, 0x47525E, 0xDCE9F5, 0xF7FAFC, 0xB1BCC7);
// Dusk; also what is won by luck alone, such as the special wheel and the chest, in every game.
inline constexpr Mood Violet = Of(0x0C0620, 0x3A1E7C, 0x1B0F42, 0x46308C, 0xB18CFF, 0xF7F2FF, 0xC2B2E8);
// clang-format on

}  // namespace Moods

// Gems, wins and the one button to press are warm in every mood, and nothing else is.
namespace Warm {

inline constexpr Color Core = Color::Hex(0xFFF3CF);
inline constexpr Color Light = Color::Hex(0xFFD27A);
inline constexpr Color Main = Color::Hex(0xFFA63F);
inline constexpr Color Deep = Color::Hex(0xE5691B);  // of light that is added: Main would turn grey
inline constexpr Color Lip = Color::Hex(0x9A3A0C);
inline constexpr Color Ink = Color::Hex(0x43170A);
// Of added light that covers much of a cool screen.
inline constexpr Color Ember = Color::Hex(0xC23A08);

}  // namespace Warm
}  // namespace gems
