#pragma once

#include <string>

#include "platform/tasks/Task.h"

namespace gems::Mail {

// Opens the player's own mail program; the player finishes the letter and sends it.
void Write(const std::string& to, const std::string& subject, const std::string& body);

struct Server {
  std::string address;
  int port = 587;
  std::string user, password;  // the user is the sender
};
struct Letter {
  std::string to, subject, body;
  std::string attachment;  // path of a file; none when empty
};
// Sends a letter by itself, and only over an encrypted connection. False, with a line in the log, when that
// failed.
Task<bool> SendAsync(Server server, Letter letter);

}  // namespace gems::Mail
