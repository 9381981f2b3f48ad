#pragma once

#include "frame/screens/Host.h"
#include "platform/canvas/Text.h"
#include "platform/tween/Tween.h"

namespace gems {

// The host stands on what it talks about, and its words appear in a bubble above it. It makes itself as small
// as there is room.
class HostTalk : public Component {
 public:
  Ref<Host> host;
  Ref<Node> bubble;
  Ref<Text> words;

  void Say(const std::string& text, const Ref<Node>& standingOn);
  bool IsWriting() const { return _writing.active(); }
  void FinishWriting() { _writing.Complete(); }
  void Leave();

  void OnUpdate() override;
  void OnLateUpdate() override { Stand(); }

 private:
  void Stand();
  Tween Fade(float to, Seconds time);

  Ref<Node> _ground;
  bool _isMouthOpen = true;
  Tween _writing, _fade;
};

HostTalk& AddHostTalk(Node& parent);

}  // namespace gems
