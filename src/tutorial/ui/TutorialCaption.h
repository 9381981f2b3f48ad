#pragma once

#include <array>
#include <optional>
#include <string>

#include "platform/canvas/Canvas.h"
#include "platform/canvas/Image.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Sequence.h"

namespace gems {

// What a choice changes.
struct TwoPictures {
  std::string before, after;
};

// Where words hide nothing that one may want to read.
struct WordsPlace {
  enum Side { Above, Below, Right, Instead };

  Side side = Instead;  // of it; then it can't be seen meanwhile
  Ref<Node> of;
  float gap = 30;
};

// What a tutorial says when the host would stand in front of what it is about.
class TutorialCaption : public Component {
 public:
  Ref<Text> words;
  Ref<Node> screenshot;                // beside the words
  std::array<Ref<Image>, 2> pictures;  // on it
  Ref<Text> tapHint;                   // below them

  void Write(const std::string& text, const WordsPlace& place);
  // What was written last, with the pictures in turn.
  void Illustrate(const TwoPictures& shown);
  // Says how to go on.
  void AskForTap();
  bool IsWriting() const { return _writing.active(); }
  void FinishWriting() { _writing.Complete(); }
  void Leave();

  // What it stands beside may still be on its way.
  void OnLateUpdate() override { Stand(); }

 private:
  void Stand();

  WordsPlace _place;
  std::optional<Lift> _hidden;
  Tween _writing, _showing;
};

TutorialCaption& AddTutorialCaption(Node& parent);

}  // namespace gems
