#pragma once

#include <functional>
#include <string>

#include "platform/canvas/touch/TouchInput.h"
#include "platform/controls/Control.h"

namespace gems {

class Text;

// One line that the player types.
class TextField : public Control, public ITouchClick, public ITextInput {
 public:
  // What to insert instead of a typed character; 0 drops it. `at` counts characters.
  using Filter = std::function<char32_t(const std::string& text, int at, char32_t added)>;

  Ref<Text> label;
  Ref<Text> placeholder;  // shown while the field is empty
  Ref<Node> caret;
  int maxLength = 0;  // in characters; 0 is unlimited
  Filter filter;
  Delegate<const std::string&> onChanged;
  Delegate<const std::string&> onSubmit;

  // Without notice.
  void SetText(std::string text);
  const std::string& text() const { return _text; }

  bool focused() const;
  void Focus();

  void OnTouchClick(const Touch& touch) override;
  void OnTypingBegin() override;
  void OnTypingEnd() override;
  void OnType(std::string_view text) override;
  void OnKey(EditKey key) override;
  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  std::string _text;  // UTF-8
  size_t _caret = 0;  // in bytes, always between two characters
};

}  // namespace gems
