/*
 * Plays a tutorial's steps as a routine and gives them their tools: lifted nodes, pointers, words,
 * and waits for taps and swipes. Begin resets the state and starts PlayToTheEnd, which waits for
 * Play and then raises the completion event; the controller answers with Stop, which clears what
 * was shown. A script is registered with the controller while it is enabled.
 */
#include "tutorial/core/TutorialScript.h"

#include <algorithm>

#include "foundation/events/AppEvents.h"
#include "platform/controls/Button.h"
#include "tutorial/core/TutorialController.h"

namespace gems {
namespace {

constexpr std::string_view kLayer = "Tutorial";
constexpr int kAboveBackground = 1;

// Hears the taps on a button that it reacts to; on anything else, all of them.
class TapWitness : public Component, public ITouchClick {
 public:
  bool isTapped = false;

  void OnEnable() override {
    // Before the game, which may put another button in its place.
    if (_button) EndsByItself(_button->onClick.AddFirst(*this, &TapWitness::OnTapped));
  }
  void OnTouchClick(const Touch&) override {
    if (!_button) OnTapped();
  }

 private:
  void OnTapped() { isTapped = true; }

  // Looked up when the witness is created, so the button must be on the node by then.
  Ref<Button> _button = Get<Button>();
};

// Sees whether something is tapped, for as long as somebody waits for it.
class TapWatch {
 public:
  explicit TapWatch(const Ref<Node>& target) {
    if (!target) return;
    const Button* button = target->GetInChildren<Button>();
    _witness = (button ? button->node() : *target).Add<TapWitness>();
  }
  // The vector in Watch moves its elements as it grows. Declaring this also rules out copies, each
  // of which would remove the shared witness in its destructor.
  TapWatch(TapWatch&&) = default;
  ~TapWatch() {
    if (_witness) _witness->node().Remove(*_witness);
  }

  bool IsTapped() const { return _witness && _witness->isTapped; }
  // A null target has no witness and so counts as gone, which means that Tapped doesn't wait for
  // it.
  bool IsGone() const { return !_witness || !_witness->node().activeInHierarchy(); }
  bool IsOver() const { return IsTapped() || IsGone(); }

 private:
  Ref<TapWitness> _witness;
};

std::vector<TapWatch> Watch(const std::vector<Ref<Node>>& targets) {
  std::vector<TapWatch> watches;
  for (const Ref<Node>& target : targets) watches.emplace_back(target);
  return watches;
}

}  // namespace

void TutorialScript::OnEnable() { ServiceManager::Get<TutorialController>().Register(*this); }

void TutorialScript::OnDisable() {
  Stop();
  // The controller may have been destroyed before the script, so here it is allowed to be absent.
  if (auto* controller = ServiceManager::TryGet<TutorialController>()) controller->Unregister(*this);
}

void TutorialScript::Begin(const TutorialStage& stage) {
  // Comes before the new stage is stored, so that the words of an earlier run are cleared from the
  // stage they were put on.
  Stop();
  _stage = stage;
  IsRewardedRequested = IsCompleted = false;
  CurrentBuildStep = 0;
  Subscribe(&TutorialScript::OnRewardedVideoRequested);
  _routine = StartRoutine(PlayToTheEnd());
}

void TutorialScript::Stop() {
  Unsubscribe(&TutorialScript::OnRewardedVideoRequested);
  _routine.Stop();
  ClearPointers();
  ClearHighlights();
  ClearWords();
}

// Whoever has started it hears of the start before the end, even when there is nothing to play.
Routine TutorialScript::PlayToTheEnd() {
  co_yield OneFrame{};
  co_yield Play();
  IsCompleted = true;
  // This stays last, because the controller answers it with Stop, which ends this very routine.
  Raise(TutorialCompletedEvent{*this});
}

// --- What the player sees

void TutorialScript::Highlight(Node& node, bool isClickable) {
  _lifted.emplace_back(node, kLayer, kAboveBackground, isClickable);
}

void TutorialScript::Highlight(const std::vector<Ref<Node>>& nodes, bool isClickable) {
  for (const Ref<Node>& node : nodes) Highlight(*node, isClickable);
}

void TutorialScript::ClearHighlight(const Node& node) {
  std::erase_if(_lifted, [&node](const Lift& lift) { return lift.Holds(node); });
}

void TutorialScript::DimScreen(float opacity) { ServiceManager::Get<TutorialController>().Dim(opacity); }
void TutorialScript::LightScreen() { ServiceManager::Get<TutorialController>().Light(); }

void TutorialScript::PointAt(Node& target, const PointerArgs& args) { PointAt({Ref<Node>(target)}, args); }

void TutorialScript::PointAt(const std::vector<Ref<Node>>& targets, const PointerArgs& args) {
  // A pointer may already be gone, hence the check on each. With no targets the call only clears
  // the old ones.
  for (const auto& pointer : std::exchange(_pointers, {})) {
    if (pointer) pointer->node().Destroy();
  }
  for (const Ref<Node>& target : targets)
    _pointers.emplace_back(AddPointer(*_stage.pointerParent, target, args));
}

void TutorialScript::Say(const std::string& text, Node& standingOn) {
  ClearWords();
  _stage.talk->Say(text, standingOn);
}

void TutorialScript::Write(const std::string& text, const WordsPlace& place) {
  ClearWords();
  _stage.caption->Write(text, place);
}

void TutorialScript::ClearWords() {
  // Both are null until Begin has handed over a stage, and Stop can run before that.
  if (_stage.talk) _stage.talk->Leave();
  if (_stage.caption) _stage.caption->Leave();
}

// --- Steps

Routine TutorialScript::Tapped(Ref<Node> target) {
  ++CurrentBuildStep;
  const TapWatch watch(target);
  co_yield [&watch] { return watch.IsOver(); };
}

Routine TutorialScript::AnyTapped(std::vector<Ref<Node>> targets) {
  ++CurrentBuildStep;
  const std::vector<TapWatch> watches = Watch(targets);
  // Only a real tap ends this wait; a target that has gone doesn't stand for a choice. The list
  // must not be empty, or the wait would have no end.
  co_yield [&watches] { return std::ranges::any_of(watches, &TapWatch::IsTapped); };
}

Routine TutorialScript::AllTapped(std::vector<Ref<Node>> targets) {
  ++CurrentBuildStep;
  const std::vector<TapWatch> watches = Watch(targets);
  // A target that has gone counts as done, so it can't hold up the others, and an empty list is
  // over at once.
  co_yield [&watches] { return std::ranges::all_of(watches, &TapWatch::IsOver); };
}

// A tap while something is still being written only shows the rest.
Routine TutorialScript::Read() {
  ++CurrentBuildStep;
  _stage.caption->AskForTap();
  co_yield [this] { return !_stage.talk->IsWriting() && !_stage.caption->IsWriting(); };
  // The watch begins only after the writing has ended, or the tap that showed the rest of the text
  // would also end the step. The background must be active, otherwise it counts as gone and the
  // step is over at once.
  const TapWatch tap(_stage.background);
  co_yield [&tap] { return tap.IsOver(); };
}

Routine TutorialScript::Swiped(Ref<Node> target, SwipePath path) {
  ++CurrentBuildStep;
  PointAt(*target, PointerArgs::Along(path, *target));
  // The detector sits on the pointer's node and goes with it; finger is then null, which ends the
  // wait.
  const Ref<SwipeDetector> finger = _pointers.front()->node().Add<SwipeDetector>(path);
  co_yield [&] { return !finger || finger->IsDone() || !target || !target->activeInHierarchy(); };
  ClearPointers();
}

// The condition is taken by value because the routine outlives the call that made it, and a
// reference to a temporary would dangle while it is being asked.
Routine TutorialScript::Until(std::function<bool()> condition) {
  ++CurrentBuildStep;
  co_yield condition;
}

}  // namespace gems
