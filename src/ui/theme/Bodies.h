#pragma once

#include "platform/canvas/Panel.h"
#include "ui/theme/Room.h"

namespace gems {

// What things are made of, as layers for a Panel of any size. Games build their own pieces from them, too.
namespace Bodies {

Panel::Layers Well(const Mood& mood);      // sunk into the screen: bars, pickers, amounts
Panel::Layers LitWell(const Mood& mood);   // one that is on, or is typed into
Panel::Layers Card(const Mood& mood);      // stands on the screen
Panel::Layers BestCard(const Mood& mood);  // the one card that matters
Panel::Layers Row(const Mood& mood);       // of a list
Panel::Layers OwnRow(const Mood& mood);    // the player's own
Panel::Layers Popup(const Mood& mood);
Panel::Layers Sheet(const Mood& mood);
Panel::Layers RewardSheet(const Mood& mood);  // its edge is lit by what lies behind it
Panel::Layers Toast(const Mood& mood);
Panel::Layers Speech(const Mood& mood);
Panel::Layers WarmPill(const Mood& mood);  // filled: what has been won
Panel::Layers WarmRim(const Mood& mood);   // only outlined
Panel::Layers Badge(const Mood& mood);     // on a ring of darkness
Panel::Layers Bar(const Mood& mood);       // what fills a well

// Single layers that many bodies share.
Panel::Layer Rim(Color color, float topAlpha, float bottomAlpha, float width = 3);
Panel::Layer Shadow(const Mood& mood, float down, float blur, float alpha, float inset = 8);
// Added to what is behind: a halo that spreads from the whole shape.
Panel::Layer Shine(Color color, float down, float blur, float inset);

}  // namespace Bodies

// Gives the node a body that follows its mood: `Dress(node, 44, Bodies::Well)`.
Panel& Dress(Node& node, float radius, std::function<Panel::Layers(const Mood&)> body);
// The same for a new node.
Node& AddBody(Node& parent, std::string name, const Place& place, float radius,
              std::function<Panel::Layers(const Mood&)> body);

}  // namespace gems
