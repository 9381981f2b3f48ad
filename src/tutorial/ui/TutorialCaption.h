#pragma once

#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"

namespace gems {

// Words on the dark, for when the host would stand in front of what they are about.
class TutorialCaption : public Component {
 public:
  Ref<Text> words;
  Ref<Node> shade;  // below the words, as large as they are
  Ref<Text> tapHint;

  void Write(const std::string& text, float aboveLowerEdge);
  // Says below them how to go on.
  void AskForTap() { tapHint->node().SetActive(true); }
  bool IsWriting() const { return _writing.active(); }
  void FinishWriting() { _writing.Complete(); }
  void Leave();

 private:
  Tween _writing;
};

TutorialCaption& AddTutorialCaption(Node& parent);

}  // namespace gems
