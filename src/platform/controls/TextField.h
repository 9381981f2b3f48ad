#pragma once

#include <functional>
#include <string>

#include "platform/canvas/Text.h"
#include "platform/canvas/touch/TouchInput.h"
#include "platform/controls/Control.h"

namespace gems {

// One line that the player types.
class TextField : public Control, public ITouchClick, public ITextInput {
 public:
  // What to put in for a typed character; 0 drops it. `at` counts characters.
  using Filter = std::function<char32_t(const std::string& text, int at, char32_t typed)>;

  Ref<Text> label;
  Ref<Text> placeholder;  // shown while the field is empty
  Ref<Node> caret;        // a child of the label
  int maxLength = 0;      // in characters; 0 is unlimited
  Filter filter;
  Delegate<const std::string&> onChanged;
  Delegate<const std::string&> onSubmit;

  const std::string& text() const { return _text; }
  // Without notice, and without a look at the filter.
  void SetText(std::string_view text);

  bool focused() const { return _focused; }
  void Focus();

  void OnTouchClick(const Touch& touch) override;
  void OnTypingBegin() override;
  void OnTypingEnd() override;
  void OnType(std::string_view typed) override;
  void OnKey(EditKey key) override;

  void OnCreate() override;
  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  void Erase(int at);
  void Changed();
  void ShowText();
  void MoveCaret(int to);
  // From the label's left edge to the left of this character.
  float EdgeBefore(int character) const;

  std::string _text;
  std::u32string _characters;
  int _caret = 0;         // characters before it
  float _caretShown = 0;  // unscaled time of its last move; from there on it blinks
  float _labelX = 0;
  bool _focused = false;
};

}  // namespace gems
