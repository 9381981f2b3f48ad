#include "tutorial/core/TutorialScript.h"

#include <algorithm>

#include "foundation/events/AppEvents.h"
#include "platform/canvas/HitTest.h"
#include "tutorial/core/TutorialController.h"

namespace gems {
namespace {

constexpr std::string_view kLayer = "Tutorial";
constexpr int kAboveBackground = 1;

class TapWitness : public Component, public ITouchClick {
 public:
  bool isTapped = false;
  void OnTouchClick(const Touch&) override { isTapped = true; }
};

// Sees whether something is tapped, for as long as somebody waits for it.
class TapWatch {
 public:
  explicit TapWatch(const Ref<Node>& target) : _witness(target ? &target->Add<TapWitness>() : nullptr) {}
  TapWatch(TapWatch&&) = default;
  ~TapWatch() {
    if (_witness) _witness->node().Remove(*_witness);
  }

  bool IsTapped() const { return _witness && _witness->isTapped; }
  // Or out of reach, such as behind a round that has begun.
  bool IsGone() const {
    return !_witness || !_witness->node().activeInHierarchy() || !IsInteractable(_witness->node());
  }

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
  if (auto* controller = ServiceManager::TryGet<TutorialController>()) controller->Unregister(*this);
}

void TutorialScript::Begin(const TutorialStage& stage) {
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
  if (_stage.talk) _stage.talk->Leave();
}

// Whoever has started it hears of the start before the end, even when there is nothing to play.
Routine TutorialScript::PlayToTheEnd() {
  co_yield OneFrame{};
  co_yield Play();
  IsCompleted = true;
  Raise(TutorialCompletedEvent{*this});
}

// --- What the player sees

void TutorialScript::Highlight(Node& node, bool isClickable) {
  Canvas* canvas = node.Get<Canvas>();
  const bool isNew = !canvas;
  if (isNew) canvas = &node.Add<Canvas>();
  _lifted.push_back({canvas, isNew, canvas->layer(), canvas->order, canvas->ownOrder, canvas->touchable});
  canvas->SetLayer(kLayer);
  canvas->order = kAboveBackground;
  canvas->ownOrder = true;
  canvas->touchable = isClickable;
}

// The latest first: a node may have been lifted twice.
void TutorialScript::ClearHighlights() {
  while (!_lifted.empty()) {
    const Lifted before = _lifted.back();
    _lifted.pop_back();
    // Somebody else has put it back already, such as a popover that has closed.
    if (!before.canvas || before.canvas->layer() != kLayer) continue;
    Canvas& canvas = *before.canvas;
    if (before.isNew) {
      canvas.node().Remove(canvas);
      continue;
    }
    canvas.SetLayer(before.layer);
    canvas.order = before.order;
    canvas.ownOrder = before.ownOrder;
    canvas.touchable = before.touchable;
  }
}

void TutorialScript::PointAt(Node& target, const PointerArgs& args) { PointAt({Ref<Node>(target)}, args); }

void TutorialScript::PointAt(const std::vector<Ref<Node>>& targets, const PointerArgs& args) {
  for (const auto& pointer : std::exchange(_pointers, {})) {
    if (pointer) pointer->node().Destroy();
  }
  for (const Ref<Node>& target : targets) _pointers.emplace_back(AddPointer(*_stage.pointerParent, target, args));
}

void TutorialScript::Say(const std::string& text, Node& standingOn) { _stage.talk->Say(text, standingOn); }

// --- Steps

Routine TutorialScript::Tapped(std::vector<Ref<Node>> targets) {
  ++CurrentBuildStep;
  const std::vector<TapWatch> watches = Watch(targets);
  co_yield [&watches] {
    return std::ranges::any_of(watches, &TapWatch::IsTapped) || std::ranges::all_of(watches, &TapWatch::IsGone);
  };
}

Routine TutorialScript::AllTapped(std::vector<Ref<Node>> targets) {
  ++CurrentBuildStep;
  const std::vector<TapWatch> watches = Watch(targets);
  co_yield [&watches] {
    return std::ranges::all_of(watches, [](const TapWatch& watch) { return watch.IsTapped() || watch.IsGone(); });
  };
}

// A tap while the host is still writing only shows the rest.
Routine TutorialScript::Read() {
  ++CurrentBuildStep;
  co_yield [this] { return !_stage.talk->IsWriting(); };
  const TapWatch tap(_stage.background);
  co_yield [&tap] { return tap.IsTapped() || tap.IsGone(); };
}

Routine TutorialScript::Swiped(Ref<Node> target, SwipePath path) {
  ++CurrentBuildStep;
  PointAt(*target, PointerArgs::Along(path, *target));
  const Ref<SwipeDetector> finger = _pointers.front()->node().Add<SwipeDetector>(path);
  co_yield [&] { return !finger || finger->IsDone() || !target || !target->activeInHierarchy(); };
  ClearPointers();
}

Routine TutorialScript::Until(std::function<bool()> condition) {
  ++CurrentBuildStep;
  co_yield condition;
}

}  // namespace gems
