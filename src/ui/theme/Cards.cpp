/*
 * Makes wells, cards and rows from the shared bodies, and runs the column of last results.
 * LastWins creates its rows once, as many as fit its height. Add puts a result in front, drops the
 * oldest when the rows run out, has Wear write all results into the rows again, and then slides
 * the column into place.
 */
#include "ui/theme/Cards.h"

#include "platform/canvas/RectMask.h"

namespace gems {

Node& Well(Node& parent, const Place& place) { return AddBody(parent, "Well", place, 44, Bodies::Well); }
Node& Card(Node& parent, const Place& place) { return AddBody(parent, "Card", place, 52, Bodies::Card); }
Node& BestCard(Node& parent, const Place& place) {
  return AddBody(parent, "BestCard", place, 60, Bodies::BestCard);
}
Node& RowCard(Node& parent, const Place& place) { return AddBody(parent, "Row", place, 42, Bodies::Row); }

Image& Medal(Node& parent, const Place& place, std::string_view picture) {
  Node& medal = AddBody(parent, "Medal", place, Panel::kPill, [](const Mood& mood) {
    return Panel::Layers{{.fill = mood.deep}, Bodies::Rim(mood.light, 0.6f, 1, 4)};
  });
  return Picture(medal, Place::Center({}, place.size * 0.7f), picture, Tone::Light);
}

// ---------------------------------------------------------------- the last results

namespace {

constexpr float kStep = 66;

}  // namespace

LastWins& AddLastWins(Node& parent) {
  auto& results = AddBody(parent, "LastWins", Spots::LastWins, 38, Bodies::Well).Add<LastWins>();
  results.node().SetActive(false);  // until there is one
  return results;
}

LastWins::LastWins() {
  node().Add<RectMask>(Stretch{.bottom = 6, .top = 6});
  _column = node().AddChild("Column", Stretch{});
  // Needs the node's final height. With n rows 8 + 66n must fit, so a height of 420 gives 6, which
  // take up 404.
  for (float top = 8; top + kStep <= node().Height(); top += kStep) {
    Node& row = _column->AddChild("Result", Place::Top({0, -top}, {94, 60}));
    row.Add<Panel>(30, Panel::Layers{}).touchable = false;
    Label(row, Place::Center({}, {82, 60}), "", Type::Row.Sized(38));
    row.SetActive(false);
  }
}

void LastWins::Add(std::string_view result, bool won) {
  _results.push_front({std::string(result), won});
  // One result comes in at a time, so dropping one is enough. Wear relies on this limit when it
  // uses the index of a result as that of a row.
  if (std::ssize(_results) > _column->childCount()) _results.pop_back();
  Wear(MoodOf(node()));
  node().SetActive(true);
  // The texts have already moved down one row. Starting the column one step higher puts the old
  // results back where they were, and the new one slides in from above the mask.
  Tween::MoveY(_column, 0, Pace::Enter, Ease::OutCubic).From(kStep);
}

void LastWins::Wear(const Mood& mood) {
  constexpr float kFading[] = {1, 1, 0.95f, 0.85f, 0.7f, 0.55f};
  for (size_t i = 0; i < _results.size(); ++i) {
    const auto& [result, won] = _results[i];
    const bool newest = i == 0;
    Node& row = *_column->children()[i];
    row.SetActive(true);

    Panel& body = *row.Get<Panel>();
    if (won) {
      body.layers = newest ? Bodies::WarmPill(mood) : Bodies::WarmRim(mood);
    } else {
      // The row may have shown a win before, so its old layers have to go.
      body.layers.clear();
      if (newest) body.layers = {{.fill = mood.raised}, Bodies::Rim(mood.light, 0.3f, 0.9f)};
    }
    Text& text = *row.GetInChildren<Text>();
    text.SetText(result);
    SetTone(text, !won ? Tone::Dim : newest ? Tone::WarmInk : Tone::Warm);
    // Rows past the sixth share the last value, 0.55.
    body.color.a = text.color.a = kFading[std::min(i, std::size(kFading) - 1)];
  }
}

}  // namespace gems
