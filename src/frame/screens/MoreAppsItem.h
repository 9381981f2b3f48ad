#pragma once

#include "foundation/components/TarvoBehaviour.h"
#include "foundation/states/StateBy.h"
#include "platform/tasks/Task.h"
#include "shell/config/LobbyModels.h"

namespace gems {

// Of something that shows what has to be fetched first.
enum class UIStates { Loading, Ready, Retry, Inactive };

// Another game: its preview is fetched from the content catalogue, and leads to its page in the app store.
class MoreAppsItem : public TarvoBehaviour {
 public:
  StateBy<UIStates> moreAppsItemState;
  Ref<Node> parent;  // of the preview

  void Init(AppPreviewModel model);
  void RedirectApp();
  void OnRetryBtnClicked() { Spawn(); }

  void OnDisable() override { _fetching.Cancel(); }

 private:
  void Spawn();
  Task<> SpawnAsync(CancellationToken token);

  AppPreviewModel _appPreview;
  bool _isSpawning = false;
  CancellationSource _fetching;
};

void BuildMoreAppsItem(Node& page);

}  // namespace gems
