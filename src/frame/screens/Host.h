#pragma once

#include <string_view>

#include "platform/canvas/Image.h"
#include "platform/objects/Component.h"

namespace gems {

// The firefly that shows the player around: it floats, its wings hum, and its face and arms say how it feels.
class Host : public Component {
 public:
  enum class Mood { Happy, Joy, Calm, Sad };

  Ref<Image> face;
  Ref<Node> body;  // floats in its place
  Ref<Node> armsUp, armsDown;
  Ref<Node> leftWing, rightWing;

  void Feel(Mood mood);
  // At what it stands on, with the other hand on its hip.
  void PointDown();

  void OnUpdate() override;
};

// Its height follows from the width.
Host& AddHost(Node& parent, const Place& place);

// Fills the screen with it and the bad news that it has. Below them is room for another try.
Node& AddSadHost(Node& screen, std::string_view news);

// Looks over the upper edge of a popup's card, and holds on to it.
void AddHostLookingOver(Node& screen, Node& card);
// Stands behind the card, its feet hidden.
Host& AddHostBehind(Node& screen, Node& card);

}  // namespace gems
