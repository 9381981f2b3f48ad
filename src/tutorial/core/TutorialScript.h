#pragma once

#include <string>
#include <vector>

#include "foundation/events/PlayEvents.h"
#include "platform/canvas/Canvas.h"
#include "tutorial/core/SwipeDetector.h"
#include "tutorial/ui/HostTalk.h"
#include "tutorial/ui/TutorialCaption.h"
#include "tutorial/ui/TutorialPointer.h"
#include "ui/tutorials/ITutorialService.h"

namespace gems {

// What all tutorials play on.
struct TutorialStage {
  Ref<HostTalk> talk;
  Ref<TutorialCaption> caption;
  Ref<Node> pointerParent;
  Ref<Node> background;  // hears the taps that hit nothing else
};

// A tutorial, told from its first step to its last in one routine. What it has changed on the screen is undone
// when it stops, whoever stopped it and wherever it was.
class TutorialScript : public BaseTutorial {
 public:
  static constexpr float kDark = 0.8f;  // of the screen behind; one still sees where one is

  // Whether it has anything to show to this player.
  virtual bool IsNeeded() const { return true; }

  void Begin(const TutorialStage& stage);
  virtual void Stop();
  bool IsRunning() const { return _routine.running(); }

  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual Routine Play() = 0;
  const TutorialStage& stage() const { return _stage; }

  // --- What the player sees

  // Lifts it above the dimmed screen.
  void Highlight(Node& node, bool isClickable = true);
  void Highlight(const std::vector<Ref<Node>>& nodes, bool isClickable = true);
  void ClearHighlight(const Node& node);
  void ClearHighlights() { _lifted.clear(); }
  // The screen is dark from the start. In the light, nothing keeps the player from touching it.
  void DimScreen(float opacity = kDark);
  void LightScreen();
  // One pointer at a time, unless they are shown together.
  void PointAt(Node& target, const PointerArgs& args);
  void PointAt(const std::vector<Ref<Node>>& targets, const PointerArgs& args);
  void ClearPointers() { PointAt({}, {}); }
  // The host says it, standing on the highlighted thing.
  void Say(const std::string& text, Node& standingOn);
  // Where the host would be in the way.
  void Write(const std::string& text, const WordsPlace& place);
  void ClearWords();

  // --- Steps: co_yield Tapped(*playButton);
  // What only holds a button is tapped when the button is.

  // Until it is tapped or gone. One that can't be pressed at the moment is waited for.
  Routine Tapped(Ref<Node> target);
  // Until any of them is tapped.
  Routine AnyTapped(std::vector<Ref<Node>> targets);
  // Until each of them was tapped or is gone.
  Routine AllTapped(std::vector<Ref<Node>> targets);
  // Until the player has read what was said last and taps anywhere.
  Routine Read();
  // Until a finger has gone that way. A hand shows it, from the target on.
  Routine Swiped(Ref<Node> target, SwipePath path);
  // Until something happens in the game: co_yield Heard<FinishEvent>();
  template <Event T>
  Routine Heard(std::function<bool(const T&)> isMeant = [](const T&) { return true; }) {
    const auto ear = Owned<Ear<T>>::Make(std::move(isMeant));
    co_yield Until([&ear] { return ear->hasHeard; });
  }
  Routine Until(std::function<bool()> condition);

 private:
  template <Event T>
  struct Ear : Object {
    explicit Ear(std::function<bool(const T&)> isMeant) : isMeant(std::move(isMeant)) {
      Observer::Get<T>().Subscribe(*this, &Ear::Hear);
    }
    void Hear(const T& event) { hasHeard = hasHeard || isMeant(event); }

    std::function<bool(const T&)> isMeant;
    bool hasHeard = false;
  };

  Routine PlayToTheEnd();
  void OnRewardedVideoRequested(const RewardedVideoRequestedEvent&) { IsRewardedRequested = true; }

  TutorialStage _stage;
  RoutineHandle _routine;
  std::vector<Lift> _lifted;
  std::vector<Ref<TutorialPointer>> _pointers;
};

// One that belongs to the game's home screen around it.
template <typename Menu, TutorialType kType>
class TutorialOn : public TutorialScript {
 public:
  gems::TutorialType TutorialType() const override { return kType; }

 protected:
  const Ref<Menu> _menu = GetInParents<Menu>();
};

}  // namespace gems
