#include "services/network/HttpCrossUtils.h"

#include <curl/curl.h>

#include <charconv>
#include <memory>
#include <stdexcept>

#include "platform/base/Log.h"
#include "services/network/NetworkConfigs.h"

namespace gems {
namespace {

void Need(std::string_view text, std::string_view name) {
  if (text.empty()) throw std::invalid_argument(std::string(name) + " can not be null or Empty");
}

std::string TextOf(const Json& value) {
  if (value.IsNull()) return "";
  return value.AsString() ? *value.AsString() : value.Text();
}

std::string WithSlash(std::string_view baseUrl) {
  return std::string(baseUrl) + (baseUrl.ends_with('/') ? "" : "/");
}

// These two lead to another folder however they are written.
std::string Piece(const std::string& text) {
  if (text == "." || text == "..") throw std::invalid_argument("An address can't hold the piece " + text);
  return HttpCrossUtils::Escape(text);
}

std::string Unescape(std::string_view text) {
  std::string plain;
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char code = 0;
    const char* digits = text.data() + i + 1;
    if (text[i] == '%' && i + 2 < text.size() &&
        std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2) {
      plain += static_cast<char>(code);
      i += 2;
    } else {
      plain += text[i];
    }
  }
  return plain;
}

}  // namespace

std::string HttpCrossUtils::Escape(std::string_view text) {
  constexpr std::string_view kPlain = "-._~";
  std::string escaped;
  for (const char c : text) {
    const bool isPlain = (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') ||
                         kPlain.find(c) != kPlain.npos;
    escaped += isPlain ? std::string(1, c) : fmt::format("%{:02X}", static_cast<unsigned char>(c));
  }
  return escaped;
}

std::string HttpCrossUtils::Query(const Json::Object& parameters) {
  std::string query;
  for (const auto& [name, value] : parameters) {
    query += (query.empty() ? "?" : "&") + Escape(name) + "=" + Escape(TextOf(value));
  }
  return query;
}

std::string HttpCrossUtils::HostOf(const std::string& address) {
  const std::unique_ptr<CURLU, void (*)(CURLU*)> url(curl_url(), curl_url_cleanup);
  char* part = nullptr;
  if (curl_url_set(url.get(), CURLUPART_URL, address.c_str(), 0) != CURLUE_OK) return "";
  if (curl_url_get(url.get(), CURLUPART_HOST, &part, 0) != CURLUE_OK) return "";
  const std::string host = part;
  curl_free(part);
  return host;
}

std::string HttpCrossUtils::CombineURL(std::string_view baseUrl, const Json::Object& parameters) {
  Need(baseUrl, "baseUrl");
  if (HostOf(std::string(baseUrl)).empty()) {
    LogError("Tried uri = {}", baseUrl);  // without the parameters, which may be secret
    return NetworkConfigs::Instance().FallbackAddress;
  }
  return std::string(baseUrl) + Query(parameters);
}

std::string HttpCrossUtils::CombineURL(std::string_view baseUrl, std::string_view function,
                                       const Json::Object& parameters) {
  Need(function, "function");
  Need(baseUrl, "baseUrl");
  return CombineURL(WithSlash(baseUrl) + Piece(std::string(function)), parameters);
}

std::string HttpCrossUtils::CombineURLIndexed(std::string_view baseUrl, const Json::Object& parameters) {
  Need(baseUrl, "baseUrl");
  std::string address(baseUrl);
  if (HostOf(address).empty()) throw std::invalid_argument("Not an address: " + address);
  for (const auto& [name, value] : parameters) address = WithSlash(address) + Piece(TextOf(value));
  return address;
}

std::map<std::string, std::string> HttpCrossUtils::ParseQueryString(std::string_view address) {
  std::map<std::string, std::string> values;
  address = address.substr(0, address.find('#'));
  size_t begin = address.find('?');
  while (begin != address.npos) {
    const size_t end = address.find('&', begin + 1);
    const std::string_view pair = address.substr(begin + 1, end == address.npos ? end : end - begin - 1);
    const size_t equals = pair.find('=');
    if (equals != pair.npos) {
      const std::string key = Unescape(pair.substr(0, equals));
      if (!values.emplace(key, Unescape(pair.substr(equals + 1))).second) {
        throw std::invalid_argument("The address has two values for " + key);
      }
    }
    begin = end;
  }
  return values;
}

}  // namespace gems
