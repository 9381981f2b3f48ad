#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace gems {

// Malformed text or a value that does not fit. The message begins with the path of the field.
class JsonError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// A JSON value. It is the copy that the main thread hands to a worker, which makes the text.
//
// Written here rather than taken from a library because every record includes it and must compile quickly,
// and because it keeps 32-bit floats apart: a multiplier of 1.1 is saved as 1.1, not as 1.10000002384.
class Json {
 public:
  struct Member;
  using List = std::vector<Json>;
  using Object = std::vector<Member>;  // In written order; of two members of one name the last one counts.

  Json() noexcept;  // null
  template <std::integral Number>
  Json(Number number);  // also true and false
  Json(float number);
  Json(double number);
  Json(std::string text);
  Json(std::string_view text);
  Json(const char* text);
  Json(List items);
  Json(Object members);

  Json(const Json& other);
  Json(Json&& other) noexcept;
  Json& operator=(const Json& other);
  Json& operator=(Json&& other) noexcept;
  ~Json();

  static Json Parse(std::string_view text);

  // Compact text. Invalid UTF-8 is replaced and not-a-number becomes null, so that a value can always be
  // saved.
  std::string Text() const;

  bool IsNull() const { return _value.index() == 0; }

  // The value as the type asked for; none when it is of another kind or out of range. Every number reads as a
  // real, and a real without a fraction as an integer.
  std::optional<bool> AsBool() const;
  std::optional<int64_t> AsInteger() const;
  std::optional<uint64_t> AsUnsigned() const;
  std::optional<float> AsFloat() const;
  std::optional<double> AsDouble() const;
  const std::string* AsString() const;
  const List* AsList() const;
  const Object* AsObject() const;

  // The member of that name; none when there is none or the value is no object.
  const Json* Find(std::string_view name) const;

  // "a text", "a list": for messages.
  std::string_view KindName() const;

 private:
  // Both are read from the same text: narrowing the double turns a few floats into their neighbours.
  struct Real {
    double wide;
    float narrow;
  };
  // Unsigned only above the signed range.
  using Value = std::variant<std::monostate, bool, int64_t, uint64_t, float, Real, std::string, List, Object>;

  void AppendTo(std::string& text) const;

  Value _value;

  friend class JsonParser;
};

struct Json::Member {
  std::string name;
  Json value;
};

template <std::integral Number>
Json::Json(Number number) {
  if constexpr (std::same_as<Number, bool>) {
    _value = number;
  } else if (std::in_range<int64_t>(number)) {
    _value = static_cast<int64_t>(number);
  } else {
    _value = static_cast<uint64_t>(number);
  }
}

// Where in a document a value stands: a chain on the stack that becomes a text only when something is wrong.
struct JsonPlace {
  const JsonPlace* outer = nullptr;
  std::string_view member;  // Without one it is element `index` of a list.
  size_t index = 0;

  [[noreturn]] void Fail(std::string_view problem) const;
  [[noreturn]] void FailExpecting(std::string_view expected, const Json& found) const;
};

}  // namespace gems
