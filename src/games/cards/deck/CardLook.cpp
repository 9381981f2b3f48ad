/*
 * Builds the nodes of playing cards in two looks, and the deck that they are dealt from. BuildCard
 * lays shadow, paper, back and shade over each other in that order; each look then puts its own
 * layers on the paper and registers a view with the PlayingCard. What depends on the card is left
 * to the view's Setup, which fills it in from the id. AddDealer stacks edges and a back into a
 * pile and gives the dealer one built card as a template.
 */
#include "games/cards/deck/CardLook.h"

#include "games/cards/deck/Cards.h"
#include "ui/theme/Blocks.h"
#include "ui/widgets/CardFaceSwapper.h"

namespace gems {
namespace {

constexpr float kRadius = 30;

Sprite SuitSprite(std::string name, CardSuit suit) {
  // The value of the suit picks the letter, so "hdcs" must keep the order of CardSuit: "suit-"
  // with Clubs, which is 2, gives art/cards/suit-c.
  return Sprite::Load("art/cards/" + name + "hdcs"[static_cast<size_t>(suit)]);
}

// From the upper left corner of the card.
Place At(float x, float y, float width, float height) {
  // Callers count y downwards, while the canvas counts it upwards.
  return Centered(Place::TopLeft({x, -y}, {width, height}));
}

Image& Layer(Node& card, const Place& place, std::string_view path = {}) {
  Image& image = card.AddChild("Layer", place).Add<Image>();
  image.touchable = false;
  // Without a path, the sprite is left for Setup to choose.
  if (!path.empty()) image.sprite = Sprite::Load(path);
  return image;
}

Node& AddShadow(Node& card) {
  Node& shadow = card.AddChild("Shadow", Stretch{});
  shadow
      .Add<Panel>(kRadius, Panel::Layers{{.kind = Panel::Soft,
                                          .fill = Color::Black().WithAlpha(0.5f),
                                          .inset = {.left = 6, .right = 6},
                                          .shift = {0, -14},
                                          .blur = 26}})
      .touchable = false;
  return shadow;
}

Node& AddPaper(Node& card) {
  Node& paper = card.AddChild("Front", Stretch{});
  paper
      .Add<Panel>(kRadius, Panel::Layers{{.fill = Color::Hex(0xB9AC98), .shift = {0, -4}},
                                         {.fill = {Color::Hex(0xFFFEF8), Color::Hex(0xF3EAD6)}},
                                         Bodies::Rim(Color::White(), 1, 0.5f, 4)})
      .touchable = false;
  return paper;
}

const Color kCut = Color::Hex(0xA99F92);  // the side of a card

Node& AddBack(Node& card) {
  Node& back = card.AddChild("Back", Stretch{});
  back.Add<Panel>(kRadius, Panel::Layers{{.fill = kCut, .shift = {0, -4}}}).touchable = false;
  Layer(back, At(0, 0, PlayingCard::kSize.x, PlayingCard::kSize.y), "art/cards/card-back");
  return back;
}

// Gives the face that stands on it.
Node& BuildCard(Node& node) {
  node.SetSize(PlayingCard::kSize);
  auto& card = node.Add<PlayingCard>();
  card.group = node.Add<CanvasGroup>();
  AddShadow(node);
  auto& sides = node.Add<CardFaceSwapper>();
  sides.front = AddPaper(node);
  sides.back = AddBack(node);
  sides.back->SetActive(false);
  // Added last to lie over both sides, and unseen while its alpha is 0.
  card.shade = node.AddChild("Shade", Stretch{}).Add<Panel>(kRadius);
  card.shade->touchable = false;
  card.shade->color = MoodOf(node).abyss.WithAlpha(0);
  return *sides.front;
}

}  // namespace

// --- One large number

void NumberCardView::Setup(int card) {
  const CardSuit suit = Cards::SuitOf(card);
  const Cards::SuitColors& colors = Cards::ColorsOf(suit);
  ground->sprite = SuitSprite("ground-", suit);
  for (const auto& corner : suits) corner->sprite = SuitSprite("suit-", suit);
  const int number = Cards::RankOf(card);
  rank->SetText(std::to_string(number));
  // Ranks from 10 on have two digits and get a smaller size: card 22 is 22 % 13 + 1 = 10, so it is
  // set at 138.
  rank->style.size = number < 10 ? 184 : 138;
  rank->paint = {.color = colors.bright,
                 .outline = 4,
                 .outlineColor = colors.dark,
                 .shadow = {0, -7},
                 .shadowColor = colors.dark};
}

void BuildNumberCard(Node& node) {
  Node& front = BuildCard(node);
  auto& view = front.Add<NumberCardView>();
  node.Get<PlayingCard>()->cardViews = {view};
  const Place whole = At(0, -2, PlayingCard::kSize.x, PlayingCard::kSize.y);
  view.ground = Layer(front, whole);
  Layer(front, whole, "art/cards/ground-light");
  view.rank = front.AddChild("Rank", Place::Center({-2, 2}, {200, 200})).Add<Text>();
  view.rank->touchable = false;
  view.suits = {Layer(front, At(17, 16, 42, 42)), Layer(front, At(161, 246, 42, 42))};
  // The lower right suit stands upside down, as on printed cards.
  view.suits.back()->node().SetRotation(180);
}

// --- As on real cards

std::string FaceCardView::NameOf(int card) {
  const int rank = Cards::RankOf(card);
  switch (rank) {
    case Cards::Ace: return "A";
    case Cards::Jack: return "J";
    case Cards::Queen: return "Q";
    case Cards::King: return "K";
    default: return std::to_string(rank);
  }
}

void FaceCardView::Setup(int card) {
  const CardSuit suitOfCard = Cards::SuitOf(card);
  const Color dark = Cards::ColorsOf(suitOfCard).dark;
  const int number = Cards::RankOf(card);
  rank->SetText(NameOf(card));
  // The ten is the one name with two characters.
  rank->style.size = number == Cards::Ten ? 88 : 100;
  rank->paint.color = dark;
  suit->sprite = largeSuit->sprite = SuitSprite("suit-", suitOfCard);

  // 2 to 10 show the large suit, the Ace and the court cards the medal. Both are switched on each
  // call, since a card from the pool may have shown the other kind before.
  const bool isNumber = number > Cards::Ace && number < Cards::Jack;
  largeSuit->node().SetActive(isNumber);
  medal->node().SetActive(!isNumber);
  if (isNumber) return;
  medal->color = dark;
  const bool isAce = number == Cards::Ace;
  medalPicture->sprite = isAce                    ? SuitSprite("ace-", suitOfCard)
                         : number == Cards::Jack  ? Sprite::Load("art/cards/court-j")
                         : number == Cards::Queen ? Sprite::Load("art/cards/court-q")
                                                  : Sprite::Load("art/cards/court-k");
  // Set again each time for the same reason. In the medal, which is 152 wide, the Ace leaves (152
  // - 116) / 2 = 18 on either side.
  medalPicture->node().SetPlace(isAce ? At(18, 30, 116, 116) : At(6, 0, 140, 161));
}

void BuildFaceCard(Node& node) {
  Node& front = BuildCard(node);
  auto& view = front.Add<FaceCardView>();
  node.Get<PlayingCard>()->cardViews = {view};
  view.rank = front.AddChild("Rank", At(-4, 2, 100, 100)).Add<Text>();
  view.rank->touchable = false;
  view.suit = Layer(front, At(22, 96, 48, 48));
  view.largeSuit = Layer(front, At(62, 146, 138, 138));
  view.medal = Layer(front, At(52, 116, 152, 175), "art/cards/medal");
  Layer(view.medal->node(), At(0, 0, 152, 175), "art/cards/medal-light");
  view.medalPicture = Layer(view.medal->node(), At(6, 0, 140, 161));
}

// --- The deck

Dealer& AddDealer(Node& table, const Place& deck, float width, float degrees, void (*buildCard)(Node&)) {
  constexpr int kCards = 5;
  constexpr float kThickness = 0.02f * PlayingCard::kSize.x;
  // Of the given place, the anchor and the position count. Its size is dropped, and the scale
  // below brings the card to the wanted width.
  const Place place{deck.anchor, deck.at, PlayingCard::kSize};
  Node& pile = table.AddChild("Deck", place);
  pile.SetScale(width / PlayingCard::kSize.x);
  pile.SetRotation(degrees);
  AddShadow(pile);
  // Of the others, only the edge is seen below the one on top.
  for (int below = kCards - 1; below > 0; --below) {
    // The lowest edge is added first, so that the higher ones cover it. Edge 4 sits 0.08 of a
    // card's width down, edge 1 just 0.02.
    Node& edge = pile.AddChild("Edge", Stretch{});
    edge.Add<Panel>(kRadius, Panel::Layers{{.kind = Panel::Rim, .fill = kCut, .shift = {0, -4}, .width = 11},
                                           {.kind = Panel::Rim, .fill = Color::Hex(0xDDD6C6), .width = 11}})
        .touchable = false;
    edge.SetAnchoredY(-kThickness * static_cast<float>(below));
  }
  AddBack(pile);

  auto& dealer = table.Add<Dealer>();
  dealer.deckPlace = table.AddChild("DeckPlace", place);
  dealer.deckPlace->SetScale(pile.scale());
  // Half a turn about y shows the back, but it also mirrors the tilt, so the angle is negated to
  // match the pile.
  dealer.deckPlace->SetRotation({0, 180, -degrees});
  dealer.cardContainer = table;
  dealer.cardTemplate = table.Build("Card", buildCard).Get<PlayingCard>();
  // The template is a pattern for the dealer's pool and not a card in play.
  dealer.cardTemplate->node().SetActive(false);
  return dealer;
}

}  // namespace gems
