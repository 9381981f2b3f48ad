/*
 * Changes the switches by lines of text. Set splits off the first word, which chooses the switch,
 * and hands the rest to Turn, Choose or another service. A line that is not understood returns
 * false and leaves every switch as it was.
 */
#include "platform/services/ServiceSwitches.h"

#include "platform/services/CloudAccounts.h"
#include "platform/services/PushService.h"

namespace gems {
namespace {

struct Words {
  std::string_view first, rest;
};
// Cuts at the first blank only. "remote lives [1, 2]" gives "remote" and "lives [1, 2]"; Set
// splits that again into key and value, so the JSON may contain blanks.
Words Split(std::string_view text) {
  const size_t blank = text.find(' ');
  if (blank == text.npos) return {text, {}};
  return {text.substr(0, blank), text.substr(blank + 1)};
}

bool Turn(std::string_view how, bool& on) {
  if (how != "on" && how != "off") return false;
  on = how == "on";
  return true;
}

template <typename Trouble>
bool Choose(std::string_view how, Trouble& trouble) {
  const auto named = FromName<Trouble>(how);
  if (named) trouble = *named;
  return named.has_value();
}

}  // namespace

bool ServiceSwitches::Set(std::string_view command) {
  const auto [what, how] = Split(command);
  if (what == "offline") return Turn(how, offline);
  if (what == "advert") return Choose(how, adverts);
  if (what == "config") return Choose(how, config);
  if (what == "purchase") return Choose(how, purchases);
  // Has to come before the general account line: "expired" is not in the table of AccountTrouble,
  // so Choose would refuse it.
  if (what == "account" && how == "expired") {
    CloudAccounts::Get().ExpireSession();
    return true;
  }
  if (what == "account") return Choose(how, accounts);
  if (what == "cloud") return Turn(how, cloudWorks);
  if (what == "games") return Turn(how, gamesSignInWorks);
  if (what == "remote") {
    const auto [key, value] = Split(how);
    if (key.empty()) return false;
    try {
      remoteValues.insert_or_assign(std::string(key), Json::Parse(value));
      return true;
    } catch (const JsonError&) {
      return false;
    }
  }
  if (what == "push" && !how.empty()) {
    PushService::Get().DeliverToken(std::string(how));
    return true;
  }
  return false;
}

}  // namespace gems
