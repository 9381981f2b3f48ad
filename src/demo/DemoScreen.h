#pragma once

#include <vector>

#include "ui/theme/Blocks.h"

namespace gems {

// Everything that screens are built from, to touch and to look at. Needs no game, profile or configuration.
class DemoScreen : public Component {
 public:
  struct Page {
    const char* title;
    void (*build)(Node& page);
  };
  static const std::vector<Page> kPages;

  Ref<Text> title, balance;
  Ref<StageLight> light;
  Ref<Node> pageParent;

  void Show(int page);
  void ShowNext() { Show(_page + 1); }
  void ShowPrevious() { Show(_page - 1); }

  // For the pages, which find it among their parents.
  void Earn(int64_t gems);

  void OnCreate() override;

 private:
  void ShowBalance(int64_t gems);

  int _page = 0;
  std::vector<Ref<Node>> _built;
  int64_t _gems = 1'284'500, _shownGems = 0;
};

void BuildDemoScreen(Node& screen);

// The pages stand on 1080 x 1730 units below the header; what is taller is theirs, too.
namespace demo {

void BuildPartsPage(Node& page);
void BuildGamePage(Node& page);
void BuildMoodsPage(Node& page);
void BuildWritingPage(Node& page);
void BuildListPage(Node& page);
void BuildLightPage(Node& page);
void BuildScratchPage(Node& page);
void BuildPegsPage(Node& page);
void BuildPopupsPage(Node& page);
void BuildWidgetsPage(Node& page);
void BuildEffectsPage(Node& page);
void BuildHenPage(Node& page);
void BuildRoundPage(Node& page);
void BuildOutcomesPage(Node& page);

// How pages and examples come and go.
void Enter(Node& screen);
Tween Leave(Node& screen);

// Where something stands on a page, counted from its upper left corner.
constexpr Place At(float x, float y, float width, float height) {
  return Place::TopLeft({x, -y}, {width, height});
}

}  // namespace demo
}  // namespace gems
