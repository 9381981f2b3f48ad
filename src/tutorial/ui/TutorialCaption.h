#pragma once

#include <array>
#include <string>

#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Sequence.h"

namespace gems {

// What a choice changes.
struct TwoPictures {
  std::string before, after;
};

// Words on the dark, for when the host would stand in front of what they are about.
class TutorialCaption : public Component {
 public:
  Ref<Text> words;
  std::array<Ref<Image>, 2> pictures;  // beside the words
  Ref<Node> shade;                     // below all of it, and as large
  Ref<Text> tapHint;

  void Write(const std::string& text, float aboveLowerEdge);
  // What was written last, with the pictures in turn.
  void Illustrate(const TwoPictures& shown);
  // Says below them how to go on.
  void AskForTap() { tapHint->node().SetActive(true); }
  bool IsWriting() const { return _writing.active(); }
  void FinishWriting() { _writing.Complete(); }
  void Leave();

 private:
  Tween _writing, _showing;
};

TutorialCaption& AddTutorialCaption(Node& parent);

}  // namespace gems
