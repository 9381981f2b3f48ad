/*
 * Decides whether a registered tutorial script may start, keeps at most one as the current one,
 * and ends it when its completion event arrives or it no longer runs. StartTutorial checks the
 * configuration, the player's progress and the script itself before it dims the screen and begins;
 * a request made while another tutorial runs can wait in a queue. The completion event, which also
 * comes from the close button, leads through StopTutorial to the saved progress and then to the
 * next in the queue. BuildTutorials creates the nodes and layers that this works on.
 */
#include "tutorial/core/TutorialController.h"

#include <algorithm>
#include <charconv>

#include "foundation/events/AppEvents.h"
#include "foundation/events/EconomyEvents.h"
#include "platform/base/Log.h"
#include "platform/canvas/Panel.h"
#include "platform/canvas/Screen.h"
#include "shell/config/GameConfigs.h"
#include "shell/profile/AccountViewModel.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// Also one that was written as a text.
std::optional<int64_t> WholeNumber(const Json& value) {
  const std::string* text = value.AsString();
  if (!text) return value.AsInteger();
  int64_t number = 0;
  const char* end = text->data() + text->size();
  const auto read = std::from_chars(text->data(), end, number);
  // Reading stops at the first character that doesn't fit, so the whole text must have been used:
  // "12" gives 12, while "12a", an empty text or a number too large for int64_t gives nothing.
  return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

}  // namespace

void TutorialController::OnCreate() {
  ServiceManager::Register<ITutorialService>(*this);
  // The scripts look for the controller by its own type, others by the interface; both find the
  // same object.
  ServiceManager::Register(*this);
  SubscribePrimary(&TutorialController::OnTutorialCompleted);  // whoever hears of it finds the screen free
}

void TutorialController::OnDestroy() {
  ServiceManager::Unregister<ITutorialService>();
  ServiceManager::Unregister<TutorialController>();
}

void TutorialController::Unregister(const TutorialScript& script) {
  const auto found = _scripts.find(script.TutorialType());
  // A second script of the same type was never entered, so when it goes it must not take the first
  // one's entry with it.
  if (found != _scripts.end() && found->second == &script) _scripts.erase(found);
}

// --- Start

bool TutorialController::IsCompleted(gems::TutorialType type) const {
  const auto completed = Account().TutorialProgression().CompletedTutorials;
  return std::ranges::find(completed, type) != completed.end();
}

// IsDue asks only this. StartTutorial also checks the condition of the request, whether the script
// was played in this session and whether it is needed, so a tutorial that is due may still not
// start.
const TutorialData* TutorialController::FindPlayable(gems::TutorialType type) const {
  const std::vector<TutorialData>& all = Configs()->TutorialsConfig.TutorialsData;
  const auto data = std::ranges::find(all, type, &TutorialData::TutorialType);
  const bool isPlayable = data != all.end() && data->Enabled && _scripts.contains(type) &&
                          !IsCompleted(type) && HasPlayedEnough(*data);
  return isPlayable ? &*data : nullptr;
}

// Only what is optional waits for a number of plays; what explains the game comes with it.
bool TutorialController::HasPlayedEnough(const TutorialData& data) const {
  using enum gems::TutorialType;
  constexpr gems::TutorialType kOptional[] = {BoardSelection, RiskSelection, PartialCollect, Collect,
                                              FreePlay};
  if (std::ranges::find(kOptional, data.TutorialType) == std::end(kOptional)) return true;
  // Without a play_count the tutorial may play at once, but one that can't be read holds it back.
  // Both 3 and "3" make it wait until three plays are counted.
  const auto needed = data.Properties.find("play_count");
  if (needed == data.Properties.end()) return true;
  if (const auto count = WholeNumber(needed->second)) return Account().TotalPlayCount() >= *count;
  LogError("Tutorial {}: \"play_count\" is no number but {}", NameOf(data.TutorialType),
           needed->second.KindName());
  return false;
}

// False means that it didn't start now, also when the request was put into the queue.
bool TutorialController::StartTutorial(const TutorialSettings& settings, bool enqueueIfBusy) {
  const TutorialData* data = FindPlayable(settings.TutorialType);
  if (!data || !settings.Condition()) return false;
  if (_current) {
    // The same tutorial may wait here twice; once it has been played, IsPlayedInSession keeps the
    // second request from starting it.
    if (enqueueIfBusy && _current->TutorialType() != settings.TutorialType) _waiting.push(settings);
    return false;
  }
  const Ref<TutorialScript> script = _scripts.at(settings.TutorialType);
  if (script->IsPlayedInSession || !script->IsNeeded()) return false;

  _current = script;
  // Marked at the start rather than at the end, so one that breaks off isn't begun again while the
  // mark stands.
  script->IsPlayedInSession = true;
  // The value is a share of 255, so 51 gives an opacity of 0.2, and kDark is the upper limit.
  if (settings.UseFadeBg)
    Dim(std::min(static_cast<float>(settings.FadeBgValue) / 255, TutorialScript::kDark));
  closeButton->node().SetActive(data->CanShowCloseButton);
  script->Begin(stage);
  Raise(TutorialStartedEvent{*script});
  return true;
}

// --- End

void TutorialController::StopTutorial(BaseTutorial& tutorial) {
  if (_current.get() != &tutorial) return;
  // Emptied before Stop, so that whatever Stop sets off already finds no active tutorial.
  const Ref<TutorialScript> stopped = std::exchange(_current, nullptr);
  stopped->Stop();
  closeButton->node().SetActive(false);
  Light();
  clickAssist->Postpone();  // whoever has just been shown something needs time to act
}

// One that has broken off, or whose screen has gone, must not leave the player in the dark.
void TutorialController::OnUpdate() {
  // No completion event is raised on this way, so the tutorial isn't stored as completed.
  if (_current && !_current->IsRunning()) StopTutorial(*_current);
}

void TutorialController::OnBackgroundClicked() {
  stage.talk->FinishWriting();
  stage.caption->FinishWriting();
}

void TutorialController::OnCloseClicked() {
  // The event is enough, since OnTutorialCompleted does the stopping, the saving and the start of
  // the next one.
  if (_current) Raise(TutorialCompletedEvent{*_current});
}

void TutorialController::OnTutorialCompleted(const TutorialCompletedEvent& completed) {
  const gems::TutorialType type = completed.Tutorial->TutorialType();
  StopTutorial(*completed.Tutorial);
  if (!IsCompleted(type)) {
    TutorialProgression progression = Account().TutorialProgression();
    progression.CompletedTutorials.push_back(type);
    // The request goes out before SaveData, so that the save can take in the new entry.
    Raise(PlayerDataUpdateRequestEvent{PlayerDataKeys::TutorialProgression, ToJson(progression)});
    Account().SaveData(false);  // some let the player win, and that must not come again
  }
  if (_waiting.empty()) return;
  const TutorialSettings next = std::move(_waiting.front());
  _waiting.pop();
  // If another tutorial has been started by now, this one goes back to the end of the queue.
  StartTutorial(next, true);
}

// --- The screen behind

void TutorialController::Dim(float opacity) {
  // A fade that Light has begun must end here, or its OnComplete would switch the background off
  // after it was darkened again.
  KillTweens(background);
  background->node().SetActive(true);
  background->touchable = true;
  Tween::Fade(background, opacity, 0.25s, Ease::OutCubic).Unscaled();
}

// Fingers get through at once. What was lit is behind the dark by now, so most of that goes first.
void TutorialController::Light() {
  KillTweens(background);
  background->touchable = false;
  Tween::Fade(background, 0, 0.25s, Ease::OutQuint).Unscaled().OnComplete({background, [dark = background] {
                                                                             dark->node().SetActive(false);
                                                                           }});
}

void BuildTutorials(Node& root) {
  constexpr std::string_view kLayer = "Tutorial";
  auto& controller = root.Add<TutorialController>();

  Node& background = root.AddChild("Background", Stretch{});
  background.Add<Canvas>(kLayer);
  controller.background = background.Add<Panel>();
  controller.background->color = MoodOf(root).abyss.WithAlpha(0);
  controller.background->touchable = false;
  background.Add<Button>().onClick.Add(controller, &TutorialController::OnBackgroundClicked);
  background.SetActive(false);

  Node& front = root.AddChild("Front", Stretch{});
  // Order 2 leaves 1 free for the nodes that the scripts lift above the background, and the
  // pointers lie over both at 3.
  front.Add<Canvas>(kLayer, 2);
  front.Add<SafeArea>();
  Button& close = CloseButton(front);
  close.node().name = "CloseTutorial";
  close.node().SetActive(false);
  close.onClick.Add(controller, &TutorialController::OnCloseClicked);
  controller.closeButton = close;

  Node& pointers = root.AddChild("Pointers", Stretch{});
  pointers.Add<Canvas>(kLayer, 3);
  controller.stage = {.talk = AddHostTalk(front),
                      .caption = AddTutorialCaption(front),
                      .pointerParent = pointers,
                      .background = background};
  Node& hand = root.AddChild("ClickAssist", Stretch{});  // points at what popups ask for, too
  hand.Add<Canvas>("Front");
  controller.clickAssist = hand.Add<ClickAssist>();
  controller.clickAssist->pointerParent = hand;
}

}  // namespace gems
