#pragma once

#include "foundation/states/StateBy.h"
#include "platform/canvas/Graphic.h"
#include "platform/tween/Tween.h"

namespace gems {

// The rod in the cat's hand. Everything counts from the middle of the water line, upwards.
class FishingRod : public Graphic {
 public:
  float bend = 0;   // 0 to 1, with what pulls at it
  float swing = 0;  // degrees backwards

  FishingRod() { touchable = false; }
  Vec2 Tip() const;
  void Draw(Painter& painter, const Rect&) override;
  float Reach() const override { return kAnywhere; }
};

// A cat in her boat.
class FisherCharacter : public Component {
 public:
  enum class Face : uint8_t { Idle, Reel, Win, Lose };

  std::vector<Ref<Node>> leaning;  // her upper half
  StateBy<Face> faces;
  Ref<FishingRod> rod;
  Ref<Node> hold;  // between her and the side of the boat, counted like the rod

  // Ends when the line lies in the water.
  Task<> Throw();
  // The longer she pulls, the further she leans back.
  void SetReelProgress(float progress);
  // Nothing pulls any more.
  void Relax();

 private:
  void Lean(float degrees);

  float _lean = 0;  // degrees backwards
};

FisherCharacter& AddFisher(Node& surface);

}  // namespace gems
