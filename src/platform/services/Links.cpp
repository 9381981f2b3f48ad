/*
 * Hands web, mail and app store addresses to the desktop's opener or, without a window, notes them
 * in a list kept for the app. OpenLink first puts an address through IsSafe, then picks one of the
 * two ways. A true answer means that the opener was started or the address noted, not that a page
 * appeared.
 */
#include "platform/services/Links.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <thread>

#include "platform/base/AppLocal.h"
#include "platform/base/Log.h"
#include "platform/services/Device.h"

namespace gems {
namespace {

struct Notes {
  std::vector<std::string> links;
};

constexpr size_t kLongest = 2048;
// The last one is how phones write addresses in their app store.
constexpr std::string_view kKinds[] = {"https://", "http://", "mailto:", "market://"};

bool IsSafe(std::string_view address) {
  if (address.size() > kLongest) return false;
  // Spaces, control characters and bytes beyond ASCII fail whether char is signed or not, so
  // addresses must come percent-encoded.
  const auto isPlain = [](char c) { return c > ' ' && c < 0x7F; };
  if (!std::ranges::all_of(address, isPlain)) return false;

  std::string lower(address);
  std::ranges::transform(lower, lower.begin(), [](unsigned char c) { return std::tolower(c); });
  const auto kind = std::ranges::find_if(kKinds, [&](auto start) { return lower.starts_with(start); });
  if (kind == std::end(kKinds) || lower.size() == kind->size()) return false;
  // Some mail programs would add a file of the player's.
  return !lower.starts_with("mailto:") || lower.find("attach") == lower.npos;
}

bool OpenOnDesktop(const std::string& address) {
  std::string program = "xdg-open", argument = address;
  // The address is one argument of its own, not part of a shell command line; the null ends the
  // list.
  char* arguments[] = {program.data(), argument.data(), nullptr};
  pid_t child = 0;
  if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0) return false;
  // It may live as long as the browser does.
  std::thread([child] { waitpid(child, nullptr, 0); }).detach();
  return true;
}

}  // namespace

bool OpenLink(std::string_view address) {
  if (!IsSafe(address)) {
    LogWarning("An address was not opened: only web pages, mails and the app store are.");
    return false;
  }
  const std::string link(address);
  if (Device::HasWindow()) return OpenOnDesktop(link);
  AppLocal<Notes>().links.push_back(link);
  return true;
}

const std::vector<std::string>& NotedLinks() { return AppLocal<Notes>().links; }

}  // namespace gems
