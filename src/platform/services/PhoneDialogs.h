#pragma once

#include <deque>
#include <string>
#include <vector>

#include "platform/base/AppLocal.h"
#include "platform/objects/Node.h"
#include "platform/tasks/Task.h"

namespace gems {

struct PhoneDialog {
  std::string title, text;
  std::vector<std::string> answers;  // the first is the main one
};

// What the phone itself asks over the app: whether to buy something, to allow something. One after the other.
// Each shows a card, which the app neither builds nor places.
class PhoneDialogs {
 public:
  static constexpr int kDismissed = -1;  // by a touch beside the card

  static PhoneDialogs& Get() { return AppLocal<PhoneDialogs>(); }

  // The index of the answer.
  Task<int> Ask(PhoneDialog dialog);

  // What is on the screen; none when nothing is.
  const PhoneDialog* open() const { return _asked.empty() ? nullptr : &_asked.front().dialog; }
  // As if it had been tapped.
  void Answer(int answer);

 private:
  struct Asked {
    PhoneDialog dialog;
    TaskSource<int> answer;
  };

  void Show();

  std::deque<Asked> _asked;
  Ref<Node> _card;
};

}  // namespace gems
