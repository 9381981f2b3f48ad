#pragma once

#include <deque>

#include "ui/theme/Bodies.h"
#include "ui/theme/Lettering.h"

namespace gems {

// Sunk into the screen.
Node& Well(Node& parent, const Place& place);
// Standing on it.
Node& Card(Node& parent, const Place& place);
// The one card that matters; the picture on it stands in warm light.
Node& BestCard(Node& parent, const Place& place);
Node& RowCard(Node& parent, const Place& place);

// A small picture in a ring.
Image& Medal(Node& parent, const Place& place, std::string_view picture);

// The last results of a game: the newest is at the top and filled, wins are ringed, losses bare.
class LastWins : public Skin {
 public:
  LastWins();
  void Add(std::string_view result, bool won);

  void Wear(const Mood& mood) override;

 private:
  struct Result {
    std::string text;
    bool won;
  };
  std::deque<Result> _results;
  Ref<Node> _column;
};
LastWins& AddLastWins(Node& parent);

}  // namespace gems
