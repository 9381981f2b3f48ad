#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/events/PlayEvents.h"
#include "platform/canvas/Graphic.h"
#include "platform/controls/Button.h"
#include "platform/tween/Tween.h"
#include "services/adverts/AdResults.h"

namespace gems {

// Turns the button beside it into one that shows a video: at once when one is loaded, else as soon as it is.
// What goes wrong it tells the player itself.
class BaseRewardedVideoBtn : public TarvoBehaviour {
 public:
  AdPlaces adPlace{};
  Ref<Node> loadingObj;  // seen from the tap until the video has ended
  Ref<Graphic> btnIcon;  // makes room for it

  // The video was watched to its end, or was not; a video that did not load has not even begun.
  Delegate<const RewardedVideoShowCompleteArgs&> VideoCompleted, VideoFailed;
  Delegate<const RewardedVideoLoadCompleteArgs&> VideoLoadCompleted;
  // Comes after any of these: nothing is asked for any more, whether the player got his video or not.
  Delegate<> RequestEnded;

  void OnWatchRewardClicked();
  // Nobody waits for the video any more. If it still comes, the next press has it.
  void Withdraw();

  void OnEnable() override;
  void OnDisable() override;

 private:
  void SetRequested(bool requested);
  void GiveUp();
  void ContinueToFlow();
  void OnRewardedVideoLoadComplete(const RewardedVideoLoadCompleteArgs& load);
  void OnRewardedVideoShowComplete(const RewardedVideoCompleteEvent& event);

  bool _isUserRequestedAd = false;
  bool _isVideoOn = false;
  Tween _patience;  // while a video is asked for that can't be shown yet
};

// A click asks for the video, unless somebody listens to it already: then that one decides when to ask.
BaseRewardedVideoBtn& AddRewardedVideo(Button& button, AdPlaces place);

}  // namespace gems
