/*
 * Copies the guide's text to the Text on its own node, on enabling and in each late update.
 */
#include "ui/widgets/TextReplicator.h"

#include "platform/base/Log.h"

namespace gems {

void TextReplicator::OnEnable() {
  if (!guide || !Get<Text>()) LogWarning("Guide or follower is not assigned!");
  OnLateUpdate();
}

void TextReplicator::OnLateUpdate() {
  Text* follower = Get<Text>();
  if (guide && follower) follower->SetText(guide->text());
}

}  // namespace gems
