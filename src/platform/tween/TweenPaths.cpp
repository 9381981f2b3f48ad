/*
 * Moves a node along straight lines through a list of points and tells a callback which points
 * were passed. The constructor sums up the distances; Show turns the eased share of time into a
 * distance walked and looks up the stretch it falls in. The place where the node was found is no
 * part of the path and is kept just for Restore.
 */
#include <algorithm>

#include "platform/tween/Tween.h"

namespace gems {
namespace {

class Walk final : public detail::Play {
 public:
  Walk(Node& node, std::vector<Vec2> points, Seconds time, Ease ease, OwnedFunction<int> onPoint)
      : detail::Play(&node, time, std::move(ease)),
        _node(node),
        _points(std::move(points)),
        _onPoint(std::move(onPoint)) {
    for (size_t i = 0; i < _points.size(); ++i)
      _distances.push_back(i == 0 ? 0 : _distances.back() + Distance(_points[i - 1], _points[i]));
  }

 private:
  void TakeStart() override { _found = _node.LocalPosition(); }
  void Restore() override {
    _node.SetLocalPosition(_found);
    _reached = 0;
  }
  void Show(double at, bool quiet) override {
    if (_points.empty()) return;
    // With points (0,0), (3,0), (3,4) the distances are 0, 3, 7. At an eased share of 0.5, 3.5 is
    // walked: here is 1, share is 0.5 / 4 = 0.125, and the node stands at (3, 0.5).
    const float walked = ease(Share(at)) * _distances.back();
    const size_t last = _points.size() - 1;
    size_t here = 0;
    while (here < last && _distances[here + 1] <= walked) ++here;
    const size_t next = std::min(here + 1, last);
    const float share =
        next == here ? 0 : (walked - _distances[here]) / (_distances[next] - _distances[here]);
    _node.SetLocalPosition(Lerp(_points[here], _points[next], share));

    const uint32_t move = moves();
    while (_reached <= here && !quiet) {
      // Counted up before the callback runs, so a move made from inside it does not tell this
      // point again. After such a move the older one stops and leaves _reached alone.
      _onPoint(" (way point)", static_cast<int>(_reached++));
      if (MovedSince(move)) return;
    }
    // Also lowers the count when the walk goes back, so those points are told again on the next
    // way forth.
    _reached = here + 1;
  }

  Node& _node;
  std::vector<Vec2> _points;
  std::vector<float> _distances;  // of each point from the first, along the path
  OwnedFunction<int> _onPoint;
  Vec2 _found;
  size_t _reached = 0;  // so many points were told
};

}  // namespace

Tween Tween::LocalPath(const Ref<Node>& node, std::vector<Vec2> points, Seconds time, Ease ease,
                       OwnedFunction<int> onPoint) {
  return Tween(std::make_unique<Walk>(*node, std::move(points), time, std::move(ease), std::move(onPoint)));
}

}  // namespace gems
