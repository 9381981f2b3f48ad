/*
 * Declares a panel that reacts to two play events: a change of the running state shows or hides
 * it, a finished round may raise the score.
 */
#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/PlayEvents.h"
#include "platform/canvas/Text.h"

namespace gems {

// The player's best round so far, while none is running.
class BestScorePanel : public TarvoBehaviour {
 public:
  enum class BestScoreType { Number, Multiplier };

  // Chooses which number of a finished round is compared, and how it is printed.
  BestScoreType type = BestScoreType::Number;
  Ref<Text> scoreText;
  Ref<CanvasGroup> canvasGroup;

  void SetPanel();
  std::string FormatScore(float score) const;

  void OnEnable() override;

 private:
  void OnGameStateChanged(const GameStateChangedEvent& change);
  void OnFinish(const FinishEvent& finish);
  void SetBestScore();
};

}  // namespace gems
