/*
 * Builds the nodes of the scratch card and of the cat behind it, and hands them to the components
 * that move them. AddScratchCard makes the cat, then the card, then the paws, and this order is
 * also the order of drawing. Within the card, the foil comes before the trace and the arm, because
 * both take the mask that AddFoil creates. Card and cat refer to each other, so the cat gets its
 * card once that is built.
 */
#include "games/specialty/scratch/ScratchLook.h"

#include "games/specialty/scratch/ScratchTrace.h"
#include "platform/canvas/RectMask.h"
#include "ui/theme/Blocks.h"

namespace gems {
namespace {

// Cards are as high as their parent.
constexpr float kWidth = 766;
// With 45 on either side of a card 766 wide, the window is 676 wide. The 148 at the top leave room
// for the goal's line.
constexpr Stretch kFoil{.left = 45, .bottom = 44, .right = 45, .top = 148};
constexpr float kFrame = 12;  // around the foil

// --- The card

Panel::Layers CardBody(const Mood& mood) {
  // From back to front: the shadow, a dark copy moved down by 14 that shows as the card's edge,
  // the lit face with its rim, and a darker field set in by 18 with a rim of its own.
  return {Bodies::Shadow(mood, 34, 80, 0.95f),
          {.fill = Mix(mood.abyss, mood.raised, 0.5f), .shift = {0, -14}},
          {.fill = {{Mix(mood.raised, mood.light, 0.5f), 0},
                    {Mix(mood.raised, mood.light, 0.2f), 0.35f},
                    {Mix(mood.raised, mood.light, 0.34f), 1}}},
          Bodies::Rim(Color::White(), 0.65f, 0.5f, 4),
          {.fill = {mood.body.WithAlpha(0.55f), mood.abyss.WithAlpha(0.6f)}, .inset = Stretch::All(18)},
          {.kind = Panel::Rim,
           .fill = {mood.light.WithAlpha(0.5f), mood.light.WithAlpha(0.3f)},
           .inset = Stretch::All(18)}};
}

void AddSparks(Node& card) {
  constexpr struct {
    Vec2 at;
    float size;
  } kSparks[] = {{{-294, -52}, 44}, {{294, -52}, 44}, {{-224, -85}, 26}, {{224, -85}, 26}};
  for (const auto& [at, size] : kSparks) {
    Image& spark = Picture(card, Place::Top(at, {size, size}), "art/spark");
    spark.color = Mix(MoodOf(card).light, Color::White(), 0.5f);
    // The sparks lie on the body, which is the card's grip, and must not keep touches from it.
    spark.touchable = false;
  }
}

// What is left of the foil, and how thick it is.
void AddFoil(TarvoScratchCard& card, Node& window) {
  Node& foil = window.AddChild("Foil", Stretch{});
  card.scratchCanvasGroup = foil.Add<CanvasGroup>();
  // The same size as the surface but 7 lower, and added before it, so that a dark edge shows below
  // the foil.
  auto& thickness = foil.AddChild("Thickness", Stretch{.bottom = -7, .top = 7}).Add<RawImage>();
  thickness.color = Color::Hex(0x1A0510, 0.6f);
  thickness.touchable = false;
  Node& surface = foil.AddChild("Surface", Stretch{});
  auto& image = surface.Add<RawImage>();
  auto& mask = surface.Add<ScratchCardMaskUI>();
  mask.picture = "art/boards/foil";
  // Both images get the mask, so that a rubbed hole goes through the foil and its thickness alike.
  mask.images = {image, thickness};
  mask.surroundings = card.node();
  card.scratchMask = mask;
}

void AddTrace(TarvoScratchCard& card, Node& window) {
  Node& inside = window.AddChild("Inside", Stretch{});
  // Cuts the glow off at the window's edges. The crumbs are added to the window itself and may
  // fall beyond them.
  inside.Add<RectMask>();
  Node& under = inside.AddChild("Trace", Place::Center({}, {320, 280}));
  auto& trace = under.Add<ScratchTrace>();
  // Needs AddFoil to have run, which sets scratchMask.
  trace.mask = card.scratchMask;
  trace.light = Glow(under, Place::Center({}, {320, 280}), Warm::Deep);
  trace.light->color.a = 0;
  trace.scratchSound = Audio::Get().Clip("Scratch");
  trace.crumbs = window.AddChild("Crumbs", Stretch{})
                     .Add<ParticleBurst>(Pieces{.sprite = Sprite::Load("art/boards/crumb"),
                                                .life = {0.4f, 0.5f},
                                                .size = {12, 28},
                                                .area = {90, 60},
                                                .direction = -90,
                                                .spread = 140,
                                                .speed = {40, 160},
                                                .gravity = 700,
                                                .turn = {0, 180},
                                                .spin = {-300, 300}});
}

// The amounts, with the foil on them.
void AddWindow(TarvoScratchCard& card) {
  Node& window = card.node().AddChild("Window", kFoil);
  window.Add<Panel>(0, Panel::Layers{{.fill = {Color::Hex(0x3A1410), Color::Hex(0x7A2B12)}}});
  Node& amounts = window.AddChild("Amounts", Stretch{});
  card.gridLayoutGroup = amounts.Add<GridLayout>(Cells{.spacing = {10, 10}});
  card.itemTemplate = amounts.Build("Cell", BuildScratchItem).Get<ScratchItem>();
  // Stays inactive, as it is the pattern for the cells and not one of them.
  card.itemTemplate->node().SetActive(false);
  AddFoil(card, window);
  // Reaches 12 beyond the window on each side. The radius grows by the same 12, so that the inner
  // corners of the rim come to 32.
  auto& frame = window.AddChild("Frame", Stretch::All(-kFrame)).Add<Panel>(32 + kFrame);
  frame.layers = {Bodies::Rim(MoodOf(window).abyss, 1, 1, kFrame)};
  frame.touchable = false;
  AddTrace(card, window);
}

void AddArm(TarvoScratchCard& card) {
  // The picture is measured from its top and the pivot from the bottom, hence the 1 minus. With
  // the pivot in the paw, ScratchHand's positions are those of the paw, and the arm grows and
  // shrinks around it.
  constexpr Vec2 kPaw{86 / 240.0f, 1 - 68 / 330.0f};  // its middle in the picture
  Node& arm = card.node().AddChild("CatArm", Place{.size = {208, 286}, .pivot = kPaw});
  arm.Add<Image>("art/boards/cat-arm").touchable = false;
  card.hand = arm.Add<ScratchHand>();
  card.hand->mask = card.scratchMask;
  arm.SetActive(false);
}

void BuildCard(Node& node, Ref<ScratchCat> cat) {
  node.SetAnchors({0.5f, 0}, {0.5f, 1});
  // The width is fixed, while the height adds nothing to that of the parent, which the anchors
  // span.
  node.SetSizeDelta({kWidth, 0});
  auto& card = node.Add<TarvoScratchCard>();
  card.cat = cat;
  card.swipeCard = node.Add<SwipeCard>();
  card.swipeCard->canvasGroup = node.Add<CanvasGroup>();
  // Added before the body, so that the glow shows only around the card.
  Node& warmth = node.AddChild("Warmth", Place::Center({}, {10, 10}));
  Glow(warmth, Place::Center({}, {1280, 1120}), Warm::Deep.WithAlpha(0.6f));
  card.warmth = warmth.Add<CanvasGroup>();

  Node& body = node.AddChild("Body", Stretch{});
  Dress(body, 64, CardBody);
  card.swipeCard->grip = body;
  Image& skin = node.AddChild("Skin", Stretch{}).Add<Image>();
  // Lets touches through to the body below, which is the grip.
  skin.touchable = false;
  card.swapImage = skin.node().Add<SwapImage>();
  card.swapImage->image = skin;
  AddSparks(node);
  card.goal = Label(node, Place::Top({0, -82}, {410, 46}), "", Type::Row.Sized(42).Toned(Tone::Light));

  AddWindow(card);
  // Last of all, so that the arm passes over the window and its frame.
  AddArm(card);
}

// --- The cat

constexpr Vec2 kHead{376, 261};
// About 1.044; positions and sizes measured in the pictures are multiplied by it.
constexpr float kScale = kHead.x / 360;  // of the pictures it is made of

Node& AddPart(Node& parent, const std::string& picture) {
  Image& part = parent.AddChild(picture, Stretch{}).Add<Image>("art/boards/" + picture);
  part.touchable = false;
  return part.node();
}

void AddEye(ScratchCat& cat, Node& face, Vec2 at) {
  Node& eye = face.AddChild(
      "Eye", Place::Center((at - Vec2{180, 125}) * Vec2{kScale, -kScale}, Vec2{78, 84} * kScale));
  eye.Add<Image>("art/boards/cat-eye").touchable = false;
  Node& pupil = eye.AddChild("Pupil", Place::Center({}, Vec2{44, 52} * kScale));
  pupil.Add<Image>("art/boards/cat-pupil").touchable = false;
  cat.eyes.emplace_back(eye);
  // Added together with its eye, because ScratchCat::Watch pairs the two lists by index.
  cat.pupils.emplace_back(pupil);
}

// It is seen down to the edge of the card, which lies in front of it.
ScratchCat& AddCat(Node& scene) {
  Node& window = scene.AddChild(
      "Cat", Place{.anchor = {0.5f, 1}, .at = {0, -15}, .size = {kHead.x + 40, 290}, .pivot = {0.5f, 0}});
  // Hides the head when it ducks: its top stands at 249 in the window, and 270 lower it is below
  // the edge.
  window.Add<RectMask>();
  Node& head = window.AddChild("Head", Place::Bottom({0, -12}, kHead));
  auto& cat = window.Add<ScratchCat>();
  // A node of its own that rests at 0, so that ScratchCat can move it without knowing where the
  // head stands.
  cat.head = head.AddChild("Moving", Stretch{});
  // Outside the faces, so that the same ears serve each of them, and added first, so that they are
  // behind.
  cat.ears = AddPart(*cat.head, "cat-ears");
  Node& calm = AddPart(*cat.head, "cat-head");
  // The eyes belong to the calm face and are shown and hidden with it.
  AddEye(cat, calm, {110, 146});
  AddEye(cat, calm, {250, 146});
  cat.faces.Add(ScratchCat::Face::Calm, {calm});
  cat.faces.Add(ScratchCat::Face::Glad, {AddPart(*cat.head, "cat-head-win")});
  cat.faces.Add(ScratchCat::Face::Hurt, {AddPart(*cat.head, "cat-head-hurt")});
  cat.faces.Set(ScratchCat::Face::Calm);
  return cat;
}

// The paws are children of the scene and not of the cat's window, whose mask would cut them off
// and which lies behind the card.
void AddPaws(ScratchCat& cat, Node& scene) {
  for (const float x : {-124.0f, 124.0f}) {
    Node& paw = scene.AddChild("Paw", Place::Top({x, 24}, {88, 96}));
    paw.Add<Image>("art/boards/cat-paw").touchable = false;
    cat.paws.emplace_back(paw);
  }
}

}  // namespace

TarvoScratchCard& AddScratchCard(Node& scene) {
  ScratchCat& cat = AddCat(scene);
  auto& card = *scene.Build("Card", BuildCard, Ref<ScratchCat>(cat)).Get<TarvoScratchCard>();
  cat.card = card.swipeCard;
  AddPaws(cat, scene);
  return card;
}

}  // namespace gems
