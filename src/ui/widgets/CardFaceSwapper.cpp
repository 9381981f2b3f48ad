#include "ui/widgets/CardFaceSwapper.h"

#include "platform/objects/Node.h"

namespace gems {

// Seen from behind, everything on it is mirrored.
void CardFaceSwapper::OnLateUpdate() {
  const bool isFaceUp = node().ToCanvas().Determinant() > 0;
  if (front->active() == isFaceUp && back->active() != isFaceUp) return;
  front->SetActive(isFaceUp);
  back->SetActive(!isFaceUp);
}

}  // namespace gems
