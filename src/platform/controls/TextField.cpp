/*
 * Keeps the text as whole characters, so that caret and erasing count those and not bytes, and
 * builds the UTF-8 text for label and listeners from them. After a change the label gets its text
 * before the caret moves, because the caret is measured on the label's layout. Touch input starts
 * and ends the typing, and the focus flag follows its calls. Setting the text from code is silent;
 * typing and erasing give notice.
 */
#include "platform/controls/TextField.h"

#include "platform/app/Clock.h"
#include "platform/base/Utf8.h"

namespace gems {
namespace {

constexpr float kBlink = 0.5f;

std::u32string Characters(std::string_view text) {
  std::u32string characters;
  while (!text.empty()) characters += TakeCharacter(text);
  return characters;
}

// Line breaks, other control characters, and joiners that a single line can't show.
bool IsTypable(char32_t c) { return c >= ' ' && !(c >= 0x7F && c < 0xA0) && c != 0x2028 && c != 0x2029; }

}  // namespace

void TextField::SetText(std::string_view text) {
  _characters = Characters(text);
  ShowText();
  MoveCaret(static_cast<int>(_characters.size()));
}

// --- Focus

void TextField::Focus() {
  if (onAir() && IsUsable()) TouchInput::Get().Focus(*this);
}

void TextField::OnTouchClick(const Touch& touch) {
  if (!Reacts()) return;
  Focus();
  const Node& line = label->node();
  const float x = (line.ToCanvas().Inverse() * touch.position).x - line.LocalRect().min.x;
  // The nearer edge wins: for a character from 10 to 20, a tap at 14 lands before it and one at 16
  // behind it.
  int at = 0;
  while (at < std::ssize(_characters) && (EdgeBefore(at) + EdgeBefore(at + 1)) / 2 < x) ++at;
  // Has to follow Focus, since the beginning of typing puts the caret at the end.
  MoveCaret(at);
}

void TextField::OnTypingBegin() {
  _focused = true;
  MoveCaret(static_cast<int>(_characters.size()));
}
void TextField::OnTypingEnd() { _focused = false; }

// --- Editing

void TextField::OnType(std::string_view typed) {
  bool changed = false;
  for (char32_t character : Characters(typed)) {
    if (maxLength > 0 && std::ssize(_characters) >= maxLength) break;
    // The filter may swap the character, so its answer is tested again; returning 0 drops it.
    if (IsTypable(character) && filter) character = filter(_text, _caret, character);
    if (!IsTypable(character)) continue;
    _characters.insert(static_cast<size_t>(_caret++), 1, character);
    // Inside the loop, so that the filter sees the characters already taken from the same input.
    ShowText();
    changed = true;
  }
  if (changed) Changed();
}

void TextField::OnKey(EditKey key) {
  const int length = static_cast<int>(_characters.size());
  switch (key) {
    case EditKey::Left: return MoveCaret(_caret - 1);
    case EditKey::Right: return MoveCaret(_caret + 1);
    case EditKey::Home: return MoveCaret(0);
    case EditKey::End: return MoveCaret(length);
    case EditKey::Backspace: return Erase(_caret - 1);
    case EditKey::Delete: return Erase(_caret);
    case EditKey::Escape: return TouchInput::Get().EndTyping();
    // Typing ends first, so a listener that gives the focus anew does not lose it again.
    case EditKey::Enter: TouchInput::Get().EndTyping(); return onSubmit(_text);
  }
}

void TextField::Erase(int at) {
  // Backspace at the start asks for -1 and Delete at the end for the length; neither changes
  // anything or gives notice.
  if (at < 0 || at >= std::ssize(_characters)) return;
  _characters.erase(static_cast<size_t>(at), 1);
  // With the caret at 3, Backspace takes character 2 and the caret goes to 2; Delete takes
  // character 3 and it stays.
  if (at < _caret) --_caret;
  ShowText();
  Changed();
}

void TextField::Changed() {
  // Even at the same index the caret may have a new place. Listeners come last, as they may set
  // the text themselves.
  MoveCaret(_caret);
  onChanged(_text);
}

// --- What is seen

void TextField::ShowText() {
  _text.clear();
  for (char32_t character : _characters) AppendCharacter(_text, character);
  if (label) label->SetText(_text);
  if (placeholder) placeholder->node().SetActive(_text.empty());
}

float TextField::EdgeBefore(int character) const {
  const TextLayout& layout = label->Layout();
  // The edge is the right side of the character before, or of the last one laid out if the layout
  // holds fewer. Empty text has no edges, so the alignment tells where it would begin.
  const int last = std::min(character, layout.characterCount()) - 1;
  if (last >= 0) return layout.CharacterRect(last).max.x;
  if (layout.characterCount() > 0) return layout.CharacterRect(0).min.x;
  const float width = label->node().Width();
  return label->style.align == TextAlign::Left     ? 0
         : label->style.align == TextAlign::Center ? width / 2
                                                   : width;
}

void TextField::MoveCaret(int to) {
  _caret = std::clamp(to, 0, static_cast<int>(_characters.size()));
  // Restarts the blinking, so the caret is visible right after it moves.
  _caretShown = Clock::Get().UnscaledTime();
  if (!label) return;
  // Text that is longer than the field moves along, so that the caret stays in view.
  Node& line = label->node();
  const float x = EdgeBefore(_caret), start = EdgeBefore(0);
  const float width = line.Width(), end = EdgeBefore(static_cast<int>(_characters.size()));
  // In a field of 100, a caret at 130 shifts the text by -30. If erasing brings the end and the
  // caret to 110, the next line limits the shift to -10, so no empty space stays behind the text.
  const float shift = std::clamp(line.anchoredPosition().x - _labelX, -x, width - x);
  line.SetAnchoredX(_labelX + std::clamp(shift, std::min(0.0f, width - end), std::max(0.0f, -start)));
  if (caret) caret->SetLocalPosition({line.LocalRect().min.x + x, caret->LocalPosition().y});
}

void TextField::OnCreate() {
  Required(label, "label").style.tags = false;
  // The label's place at rest, from which all shifts are counted.
  _labelX = label->node().anchoredPosition().x;
}

void TextField::OnEnable() {
  Control::OnEnable();
  ShowText();
  MoveCaret(_caret);
}

void TextField::OnLateUpdate() {
  Control::OnLateUpdate();
  if (_focused && !IsUsable()) TouchInput::Get().EndTyping();
  const float shownFor = Clock::Get().UnscaledTime() - _caretShown;
  if (caret) caret->SetActive(_focused && std::fmod(shownFor, 2 * kBlink) < kBlink);
}

void TextField::OnDisable() {
  Control::OnDisable();
  // Unless this field has the focus, the typing may belong to another one.
  if (_focused) TouchInput::Get().EndTyping();
}

}  // namespace gems
