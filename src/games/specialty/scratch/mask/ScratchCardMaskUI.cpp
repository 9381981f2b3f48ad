/*
 * Turns rubbing fingers into holes in a picture and into visited cells of a grid. Restore has to
 * run first, since it makes both the texture that Rub draws on and the grid for the present size.
 * Each stroke goes through Rub, which brings it into node space once and then hands it to texture
 * and grid alike.
 */
#include "games/specialty/scratch/mask/ScratchCardMaskUI.h"

#include <algorithm>

#include "platform/canvas/touch/TouchInput.h"
#include "platform/data/Resources.h"

namespace gems {

// The touch tells only the first finger's press; all of them are heard here.
void ScratchCardMaskUI::OnEnable() { Hear(TouchInput::Get().onMove, &ScratchCardMaskUI::OnFingerMoved); }

void ScratchCardMaskUI::Restore() {
  const Rect rect = node().LocalRect();
  _grid = ScratchCardGrid::Generate(rect, brushScale, gridScale, std::move(_grid));
  // Generate keeps the visits of a grid that has the same size, so they are cleared separately.
  _grid.ClearVisited();

  const int width = static_cast<int>(rect.width()), height = static_cast<int>(rect.height());
  if (_unscratched.width != width || _unscratched.height != height) {
    const Vec2 drawn = Sprite::Load(picture).size();
    // Drawn at full width in its own proportions, then cut to the upper rows: 400 wide from a 100
    // by 150 picture gives 600 rows, of which a surface 300 high keeps 300.
    const int whole = std::max(height, static_cast<int>(rect.width() * drawn.y / drawn.x));
    _unscratched = RasteriseSvg(Resources::Get().Read(picture), width, whole).value();
    _unscratched.height = height;
    _unscratched.bytes.resize(static_cast<size_t>(width * height) * 4);
  }
  if (_texture) {
    _texture->Reset(_unscratched);
  } else {
    _texture = std::make_shared<PixelTexture>(_unscratched);
  }
  for (const auto& image : images) image->texture = _texture;
}

void ScratchCardMaskUI::OnTouchDown(const Touch& touch) {
  PointerDown();
  if (inputEnabled) Rub(touch.position, touch.position);
}

void ScratchCardMaskUI::OnFingerMoved(const Touch& touch) {
  if (inputEnabled && touch.pressed && touch.pressed->IsInside(*surroundings)) {
    Rub(touch.position - touch.delta, touch.position);
  }
}

void ScratchCardMaskUI::Rub(Vec2 from, Vec2 to) {
  const Affine toNode = node().ToCanvas().Inverse();
  const Rect rect = node().LocalRect();
  const Vec2 start = toNode * from, end = toNode * to;
  // With a brushScale.y of 0.25 the radius is an eighth of the height.
  const float radius = rect.height() * brushScale.y / 2;
  const Vec2 pixels =
      Vec2{static_cast<float>(_texture->width()), static_cast<float>(_texture->height())} / rect.size();
  constexpr float kSoftness = 0.08f;  // hard enough to show an edge
  const float rubbedBefore = _texture->RubbedAway();
  _texture->Rub((start - rect.min) * pixels, (end - rect.min) * pixels, radius * pixels.y, kSoftness);
  if (_texture->RubbedAway() > rubbedBefore) onRubbed(to);
  if (_grid.VisitLine(rect, start, end, radius)) RevealProgressChanged();
}

}  // namespace gems
