#include "frame/controls/BaseRewardedVideoBtn.h"

#include "services/adverts/AdMedianHelper.h"
#include "services/notifications/InGameNotification.h"
#include "ui/menus/UserInterface.h"
#include "ui/theme/Buttons.h"
#include "ui/theme/Glow.h"

namespace gems {
namespace {

AdMedian& Adverts() { return AdMedian::Instance(); }

void ReportError(StatusCode status) {
  InGameNotification::AddWithLocalizationUnique("SHOW_AD.UNAVAILABLE", static_cast<int>(status));
}

// Of a screen that leaves, or a part of it: nobody is there any more to be paid for a video.
bool IsLeaving(const Node* node) {
  if (!node) return false;
  const auto* screen = node->Get<UserInterface>();
  return (screen && screen->IsLeaving()) || IsLeaving(node->parent());
}

}  // namespace

void BaseRewardedVideoBtn::OnEnable() {
  Subscribe(&BaseRewardedVideoBtn::OnRewardedVideoShowComplete);
  Hear(Adverts().OnRewardedVideoLoadCompleteEvent, &BaseRewardedVideoBtn::OnRewardedVideoLoadComplete);
  Hear(Adverts().OnInit, &BaseRewardedVideoBtn::ContinueToFlow);
  ContinueToFlow();
}

void BaseRewardedVideoBtn::OnDisable() {
  if (Scene::Get().quitting()) return;
  Withdraw();
}

void BaseRewardedVideoBtn::OnWatchRewardClicked() {
  constexpr Seconds kPatience = 10s;
  SetRequested(true);
  _patience = Tween::After(kPatience, {*this, &BaseRewardedVideoBtn::GiveUp}).Unscaled();
  Raise(RewardedVideoRequestedEvent{.Place = adPlace});
  ContinueToFlow();
}

void BaseRewardedVideoBtn::Withdraw() {
  if (!_isUserRequestedAd) return;
  SetRequested(false);
  RequestEnded();
}

void BaseRewardedVideoBtn::SetRequested(bool requested) {
  if (_isUserRequestedAd == requested) return;
  _isUserRequestedAd = requested;
  _isVideoOn = false;
  _patience.Kill();
  Get<Button>()->interactable = !requested;
  if (loadingObj) loadingObj->SetActive(requested);
  if (btnIcon) btnIcon->SetEnabled(!requested);
}

// The next step towards the video, whatever has just happened. As long as the player has not asked for one,
// it is only loaded, so that it is there when he does.
void BaseRewardedVideoBtn::ContinueToFlow() {
  const std::string_view place = NameOf(adPlace);
  if (!Adverts().IsInit()) {
    if (_isUserRequestedAd) AdMedianHelper::Instance().Init();
  } else if (Adverts().IsLoaded(place)) {
    if (!_isUserRequestedAd || IsLeaving(&node())) return;
    _patience.Kill();
    _isVideoOn = true;
    Adverts().ShowRewardedVideo(place);
  } else if (_isUserRequestedAd || (Adverts().IsConsentReady() && Adverts().IsAutoLoadEnable())) {
    Adverts().LoadRewardedVideo(place);
  }
}

void BaseRewardedVideoBtn::OnRewardedVideoLoadComplete(const RewardedVideoLoadCompleteArgs& load) {
  if (!_isUserRequestedAd || _isVideoOn) return;  // the one for another button, while this one's is watched
  VideoLoadCompleted(load);
  if (load.IsSuccess()) return ContinueToFlow();
  ReportError(load.Status);
  Withdraw();
}

// Without a connection there may never be an answer. A video that still comes waits for the next press.
void BaseRewardedVideoBtn::GiveUp() { OnRewardedVideoLoadComplete({{.Status = StatusCode::NetworkTimeout}}); }

void BaseRewardedVideoBtn::OnRewardedVideoShowComplete(const RewardedVideoCompleteEvent& event) {
  const RewardedVideoShowCompleteArgs& show = event.Args;
  if (!_isUserRequestedAd || show.Place != NameOf(adPlace)) return;
  SetRequested(false);
  if (show.IsSuccess()) {
    VideoCompleted(show);
  } else {
    ReportError(show.Status);
    VideoFailed(show);
  }
  RequestEnded();
  ContinueToFlow();
}

BaseRewardedVideoBtn& AddRewardedVideo(Button& button, AdPlaces place) {
  auto& video = button.node().Add<BaseRewardedVideoBtn>();
  video.adPlace = place;
  if (button.onClick.empty()) button.onClick.Add(video, &BaseRewardedVideoBtn::OnWatchRewardClicked);

  if (const ButtonLook* look = button.Get<ButtonLook>()) video.btnIcon = look->icon;
  Node& parent = video.btnIcon ? video.btnIcon->node() : button.node();
  const float size = 0.5f * button.node().Height();
  const Place middle = Place::Center({}, {size, size});
  video.loadingObj = parent.AddChild("Loading", middle);
  if (video.btnIcon) {
    // As dark as the icon: the mood's own light can't be seen on a bright button.
    Mood ink = MoodOf(parent);
    ink.light = video.btnIcon->color;
    video.loadingObj->Add<Room>(ink);
  }
  Spinner(*video.loadingObj, middle);
  video.loadingObj->SetActive(false);
  return video;
}

}  // namespace gems
