/*
 * Paints one frame: it collects the drawing order anew, then visits it from the back to the front
 * and sets the painter up for each graphic before that draws itself. What is transparent or
 * outside its visible window is skipped.
 */
#include "platform/canvas/CanvasRenderer.h"

#include "platform/canvas/Graphic.h"
#include "platform/canvas/Screen.h"
#include "platform/draw/Painter.h"

namespace gems {

void CanvasRenderer::Draw(Painter& painter, Color background) {
  const Screen& screen = Screen::Get();
  const Rect wholeScreen = Rect::FromCenter({}, screen.size());
  painter.Begin(screen.pixelsPerUnit(), background);
  _order.Collect(Scene::Get().root());
  _order.FromTheBack([&](const DrawOrder::Entry& entry) {
    Graphic& graphic = *entry.graphic;
    const float alpha = graphic.color.a * entry.alpha;
    if (alpha <= 0) return;
    const auto& window = _order.WindowOf(entry);
    const Rect& visible = window ? *window : wholeScreen;
    // Reach is asked only when the bare rectangle misses the window, so that a shadow can still
    // show.
    if (!BoundsOf(entry.toCanvas, entry.rect).Overlaps(visible) &&
        !BoundsOf(entry.toCanvas, entry.rect.Inset(-graphic.Reach())).Overlaps(visible))
      return;
    painter.transform = entry.toCanvas;
    painter.tint = graphic.color.WithAlpha(alpha);
    painter.additive = graphic.additive;
    painter.clip = window;
    Guarded(typeid(graphic), "::Draw", [&] { graphic.Draw(painter, entry.rect); });
  });
  painter.End();
}

}  // namespace gems
