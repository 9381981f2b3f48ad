/*
 * Keeps a menu's tutorials on one child node and adds the common ones there. A game's own Play
 * tutorial must be added before AddHomeTutorials runs, since it is looked for just once, at that
 * point.
 */
#include "tutorial/scripts/HomeTutorials.h"

#include <algorithm>

#include "frame/controls/RewardedPlayButton.h"
#include "shell/config/LocalizationUtils.h"
#include "tutorial/scripts/PlayTutorial.h"

namespace gems {
namespace {

void AddFreePlay(Node& tutorials, RewardedPlayButton& freePlay, Node& play) {
  auto& tutorial = tutorials.Add<ClickTutorial>(TutorialType::FreePlay);
  // While it counts the time down there is nothing to press.
  tutorial.findButtons = [video = freePlay.rewardedVideoComp] {
    const bool isOffered = video->Get<Button>()->IsUsable();
    return isOffered ? std::vector{Ref<Node>(video->node())} : std::vector<Ref<Node>>{};
  };
  tutorial.words = [] { return Localized("TUTORIAL.FREE_PLAY"); };
  // The side is left at Instead, so the words take the place of Play and hide it meanwhile.
  tutorial.wordsAt = WordsPlace{.of = play};
}

}  // namespace

Node& TutorialsOf(BaseMainMenu& menu) {
  constexpr auto kName = "Tutorials";
  // Found by name, so later calls get the same node and not a second one.
  Node* tutorials = menu.node().Child(kName);
  return tutorials ? *tutorials : menu.node().AddChild(kName);
}

void AddHomeTutorials(BaseMainMenu& menu) {
  const BuildScope scope;
  Node& tutorials = TutorialsOf(menu);
  const bool isPlayExplained = std::ranges::any_of(
      tutorials.GetAll<TutorialScript>(),
      [](const TutorialScript* own) { return own->TutorialType() == TutorialType::Play; });
  if (!isPlayExplained) tutorials.Add<PlayTutorial>(menu);
  if (auto* freePlay = menu.node().GetInChildren<RewardedPlayButton>(true)) {
    AddFreePlay(tutorials, *freePlay, menu.ControlGroup().playButton->node());
  }
}

}  // namespace gems
