/*
 * Shows eight hens, four looks each in the usual view and from behind, and a ninth that swings a
 * hammer without end. BuildHenPage puts the eight in the list of one component, and the buttons
 * below call that component, which passes the order on to each hen. The ninth stays out of the
 * list, so no button reaches her.
 */
#include "demo/DemoScreen.h"
#include "frame/characters/Hen.h"
#include "platform/tween/Sequence.h"

namespace gems::demo {
namespace {

using Pose = Hen::Pose;

constexpr struct {
  const char* name;
  Pose pose;
} kPoses[] = {{"Stand", Pose::Stand}, {"Jump", Pose::Jump},   {"Run", Pose::Run},
              {"Fly", Pose::Fly},     {"Happy", Pose::Happy}, {"Hurt", Pose::Hurt}};

// Everything that she can do, for all that are on the page.
class HenPage : public Component {
 public:
  std::vector<Ref<Hen>> hens;

  void Show(Pose pose) {
    for (const auto& hen : hens) {
      // Standing comes first, so that the pose is set on a hen already told to get up, even after
      // a fling.
      hen->StandUp();
      hen->SetPose(pose);
    }
  }
  void Hop() {
    for (const auto& hen : hens) hen->Hop();
  }
  void FlingAway() {
    for (const auto& hen : hens) hen->FlingAway({260, 0});
  }
  void LoseFeather() {
    for (const auto& hen : hens) hen->LoseFeathers();
  }
};

// What can hang on her, and wings that are arms.
void AddSmith(Node& page) {
  Hen& smith = AddHen(page, {-60, -330}, 0.8f, HenLook::Snow);
  smith.SetFace(Hen::Face::Firm);
  Hang(*smith.body, "art/paths/smith-apron");
  Hang(*smith.head, "art/paths/smith-goggles");
  for (const auto& arm : {smith.nearWing, smith.farWing}) arm->SetScale({-1, 1});
  Node& hammer = Hang(*smith.nearWing, "art/paths/hammer", {20, 75}, {95, 292}).node();
  hammer.SetAsFirstSibling();

  // Append opens a step and Join runs beside it: 0.25 s one way, 0.1 s the other, 0.25 s back to 0
  // and a rest of 0.8 s, so a blow comes every 1.4 s.
  Sequence blow;
  blow.Append(Tween::Rotate(smith.nearWing, 30, 0.25s, Ease::OutQuad));
  blow.Join(Tween::Rotate(hammer, -40, 0.25s, Ease::OutQuad));
  blow.Append(Tween::Rotate(smith.nearWing, -20, 0.1s, Ease::InQuad));
  blow.Join(Tween::Rotate(hammer, 62, 0.1s, Ease::InQuad));
  blow.Append(Tween::Rotate(smith.nearWing, 0, 0.25s));
  blow.Join(Tween::Rotate(hammer, 0, 0.25s));
  blow.Wait(0.8s);
  blow.Loops(kEndless);
}

}  // namespace

void BuildHenPage(Node& page) {
  auto& shown = page.Add<HenPage>();
  for (int i = 0; i < 4; ++i) {
    const HenLook look = kHenLooks[i];
    const Vec2 feet{-390 + 260 * static_cast<float>(i), 420};
    shown.hens.emplace_back(AddHen(page, feet, 0.56f, look));
    shown.hens.emplace_back(AddHen(page, feet - Vec2{0, 310}, 0.45f, look, HenView::Behind));
  }
  AddSmith(page);

  // The counter lives in the lambda, so the order of calls sets the places: the fifth button has i
  // = 4, column 1 and row 1, and lands at 376, 1470.
  auto add = [&page, count = 0](const char* name) mutable -> Button& {
    const int i = count++;
    const Vec2 at{32 + 344 * static_cast<float>(i % 3), 1330 + 140 * static_cast<float>(i / 3)};
    return Plain(page, At(at.x, at.y, 328, 120), name);
  };
  for (const auto& [name, pose] : kPoses) add(name).onClick.Add(shown, [&shown, pose] { shown.Show(pose); });
  add("Hop").onClick.Add(shown, &HenPage::Hop);
  add("Fling").onClick.Add(shown, &HenPage::FlingAway);
  add("Feather").onClick.Add(shown, &HenPage::LoseFeather);
}

}  // namespace gems::demo
