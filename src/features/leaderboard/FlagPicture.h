#pragma once

#include "platform/canvas/Image.h"
#include "platform/objects/Component.h"

namespace gems {

// The flag of a country; a plain one in the colours of the mood when there is none.
class FlagPicture : public Component {
 public:
  Ref<Image> flag;
  Ref<Node> plainFlag;

  void Show(std::string_view countryCode);
};

FlagPicture& AddFlag(Node& parent, const Place& place);

}  // namespace gems
