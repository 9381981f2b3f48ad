#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/data/Json.h"

namespace gems {

// Web addresses, put together and taken apart. What is put in arrives as it is, whatever characters it has.
namespace HttpCrossUtils {

// {{"a", 1}, {"b", "x&c=2"}} gives "?a=1&b=x%26c%3D2"; nothing gives nothing.
std::string Query(const Json::Object& parameters);
// When the base is no address the one of the settings takes the place of it all.
std::string CombineURL(std::string_view baseUrl, const Json::Object& parameters);
std::string CombineURL(std::string_view baseUrl, std::string_view function, const Json::Object& parameters);
// The values as folders: "https://gems.example/1/x". Raises an error when the base is no address.
std::string CombineURLIndexed(std::string_view baseUrl, const Json::Object& parameters);

// A key that comes twice is an error.
std::map<std::string, std::string> ParseQueryString(std::string_view address);

std::string Escape(std::string_view text);
// Empty when it is no address.
std::string HostOf(const std::string& address);

}  // namespace HttpCrossUtils
}  // namespace gems
