/*
 * Queues the phone's questions and shows the front one on a card. Ask adds a dialog to the queue,
 * Show builds its card, and a touch leads to Answer, which settles the waiting task and brings up
 * the next.
 */
#include "platform/services/PhoneDialogs.h"

#include "platform/canvas/Layout.h"
#include "platform/services/PhoneLook.h"

namespace gems {

Task<int> PhoneDialogs::Ask(PhoneDialog dialog) {
  _asked.push_back({std::move(dialog), {}});
  // With a longer queue another card is already up; Answer shows this one when its turn comes.
  if (_asked.size() == 1) Show();
  return _asked.back().answer.task();
}

void PhoneDialogs::Answer(int answer) {
  if (_asked.empty()) return;
  // The result goes out before pop_front, which destroys the task's source along with the entry.
  _asked.front().answer.SetResult(answer);
  _asked.pop_front();
  if (_card) _card->Destroy();
  if (!_asked.empty()) Show();
}

void PhoneDialogs::Show() {
  const PhoneDialog& dialog = _asked.front().dialog;
  Node& screen = PhoneLook::Cover("PhoneDialog", PhoneLook::Dialog);
  _card = screen;

  Node& shade = screen.AddChild("Shade", Stretch::All(-300));  // also behind notches
  shade.Add<Panel>().color = PhoneLook::Abyss.WithAlpha(0.7f);
  shade.Add<Button>().onClick.Add(screen, [this] { Answer(kDismissed); });

  // A width of 840 less 50 of padding on both sides leaves the 740 of the texts and buttons; the
  // height of 0 grows with the content.
  Node& card = screen.AddChild("Card", Place::Center({}, {840, 0}));
  card.Add<Panel>(56, PhoneLook::Card());
  card.Add<ColumnLayout>(Flow{.spacing = 28, .padding = {50, 50, 50, 50}});
  card.Add<ContentSize>(Fits::Height);

  PhoneLook::Write(card, {.size = {740, 80}}, dialog.title, 60);
  Text& text = PhoneLook::Write(card, {.size = {740, 60}}, dialog.text, 42, PhoneLook::Dim);
  text.style.font = Font::Bold;
  text.style.wrap = true;
  text.node().Add<ContentSize>(Fits::Height);
  for (int i = 0; i < std::ssize(dialog.answers); ++i) {
    const auto kind = i == 0 ? PhoneLook::Answer::Main : PhoneLook::Answer::Other;
    PhoneLook::AddButton(card, {.size = {740, 124}}, dialog.answers[i], kind).onClick.Add(screen, [this, i] {
      Answer(i);
    });
  }
}

}  // namespace gems
