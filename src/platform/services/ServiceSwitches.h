#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/base/AppLocal.h"
#include "platform/data/EnumNames.h"
#include "platform/data/Json.h"

namespace gems {

enum class AdvertTrouble { None, NoFill, Fail, Close, NoStart };
enum class ConfigTrouble { None, Late, NoFetch, NoActivation };
enum class PurchaseTrouble { None, NoCatalogue, Declined };
enum class AccountTrouble { None, Fail, Slow };  // with accounts and leaderboards

// How the world around the app is at the moment. Tests and the player's seat set it; the app never does. All
// of it is plain data, so whoever restarts the app can carry it over.
struct ServiceSwitches {
  static ServiceSwitches& Get() { return AppLocal<ServiceSwitches>(); }

  bool offline = false;
  AdvertTrouble adverts = AdvertTrouble::None;
  ConfigTrouble config = ConfigTrouble::None;
  PurchaseTrouble purchases = PurchaseTrouble::None;
  AccountTrouble accounts = AccountTrouble::None;
  bool cloudWorks = true;  // off: the phone lacks what the cloud services need
  bool gamesSignInWorks = true;
  // What the remote configuration offers; goes before its file.
  std::map<std::string, Json, std::less<>> remoteValues;

  // Where the services keep files that people read or write: `remote.json`, an object of remote values, and
  // `analytics.jsonl`, what was reported. None: no files.
  std::string folder;

  // The same by name, one line for each change:
  //   offline on|off
  //   advert ok|nofill|fail|close|nostart
  //   config ok|late|nofetch|noactivation
  //   purchase ok|nocatalogue|declined
  //   account ok|fail|slow|expired   the last one ends the sign-in
  //   cloud on|off
  //   games on|off
  //   remote KEY JSON        null takes the value back
  //   push TOKEN
  // False when there is no such line.
  bool Set(std::string_view command);
};

template <>
struct EnumNames<AdvertTrouble> {
  static constexpr std::pair<AdvertTrouble, std::string_view> table[] = {
      {AdvertTrouble::None, "ok"},     {AdvertTrouble::NoFill, "nofill"},   {AdvertTrouble::Fail, "fail"},
      {AdvertTrouble::Close, "close"}, {AdvertTrouble::NoStart, "nostart"},
  };
};
template <>
struct EnumNames<ConfigTrouble> {
  static constexpr std::pair<ConfigTrouble, std::string_view> table[] = {
      {ConfigTrouble::None, "ok"},
      {ConfigTrouble::Late, "late"},
      {ConfigTrouble::NoFetch, "nofetch"},
      {ConfigTrouble::NoActivation, "noactivation"},
  };
};
template <>
struct EnumNames<PurchaseTrouble> {
  static constexpr std::pair<PurchaseTrouble, std::string_view> table[] = {
      {PurchaseTrouble::None, "ok"},
      {PurchaseTrouble::NoCatalogue, "nocatalogue"},
      {PurchaseTrouble::Declined, "declined"},
  };
};

template <>
struct EnumNames<AccountTrouble> {
  static constexpr std::pair<AccountTrouble, std::string_view> table[] = {
      {AccountTrouble::None, "ok"},
      {AccountTrouble::Fail, "fail"},
      {AccountTrouble::Slow, "slow"},
  };
};

}  // namespace gems
