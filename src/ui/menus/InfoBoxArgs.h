#pragma once

#include <functional>
#include <string>
#include <vector>

#include "platform/data/Format.h"
#include "platform/draw/Sprite.h"

namespace gems {

// What the information box asks; the texts are keys of the string table.
struct InfoBoxArgs {
  std::string TitleKey, DescriptionKey, AcceptKey, RejectKey;
  std::vector<FormatArgument> DescriptionArgs;
  Sprite BodyImage;
  bool RewardedIconEnabled = false;
  std::function<void()> OnAccepted, OnRejected;
};

}  // namespace gems
