#pragma once

#include <charconv>
#include <exception>
#include <memory>
#include <type_traits>

#include "platform/data/EnumNames.h"
#include "platform/data/Json.h"

namespace gems {

// Records are plain structs whose one field list serves reading and writing:
//
//   struct ChanceItem {
//     float multiplier = 0;
//     std::vector<ProductItem> rewards;
//     void Visit(auto& f) {
//       f("multiplier", multiplier);
//       f("rewards", rewards);
//     }
//   };
//
// Absent and null members keep their defaults, unknown ones are ignored; null empties what can be empty
// (optional, shared_ptr, unique_ptr), and is an error as an element of anything else. A record with
// `void Validate()` is checked after reading, a list with one also when it is absent; what it throws is reported
// with the path.
template <typename T>
T FromJson(std::string_view text);
template <typename T>
std::string ToJson(const T& value);

// The same in two steps: the main thread copies to a value, a worker makes the text.
template <typename T>
T FromJsonValue(const Json& value);
template <typename T>
Json ToJsonValue(const T& value);

// For types that are no records and have a form of their own. Specialise with
//   static void Read(const Json& from, T& into, const JsonPlace& place);
//   static Json Write(const T& value);
template <typename T>
struct JsonForm;

template <typename T>
void ReadJson(const Json& from, T& into, const JsonPlace& place);

class FieldWriter {
 public:
  template <typename T>
  void operator()(const char* name, const T& field) {
    members.push_back({name, ToJsonValue(field)});
  }

  Json::Object members;
};

// Containers are known by what they can do, so that this header needs none of theirs.
template <typename T>
concept JsonRecord = requires(T& record, FieldWriter& f) {
  record.Visit(f);
};
template <typename T>
concept JsonPointer = requires(T& pointer) {
  typename T::element_type;
  pointer.reset();
  pointer = std::make_unique<std::remove_const_t<typename T::element_type>>();
};
template <typename T>
concept JsonOptional = requires(T& optional) {
  optional.reset();
  optional.emplace();
};
template <typename T>
concept JsonMap = requires {
  typename T::key_type;
  typename T::mapped_type;
};
template <typename T>
concept JsonList = requires(T& list, typename T::value_type item) {
  list.insert(list.end(), std::move(item));
};
template <typename T>
concept JsonArray = requires(T& array) {
  std::tuple_size<T>::value;
  array.fill(array[0]);
};

// What a record or a list finds wrong with itself.
template <typename T>
void ValidateJson(T& value, const JsonPlace& place) {
  if constexpr (requires { value.Validate(); }) {
    try {
      value.Validate();
    } catch (const std::exception& problem) {
      place.Fail(problem.what());
    }
  }
}

class FieldReader {
 public:
  FieldReader(const Json& object, const JsonPlace& place) : _object(object), _place(place) {}

  template <typename T>
  void operator()(const char* name, T& field) {
    const JsonPlace place{&_place, name};
    if (const Json* found = _object.Find(name)) ReadJson(*found, field, place);
    if constexpr (JsonList<T>) ValidateJson(field, place);  // also when there is none
  }

 private:
  const Json& _object;
  const JsonPlace& _place;
};

// Elements have no default that could take the place of a null.
template <typename T>
void ReadJsonElement(const Json& from, T& into, const JsonPlace& place) {
  constexpr bool canBeNull = JsonPointer<T> || JsonOptional<T> || std::same_as<T, Json>;
  if (!canBeNull && from.IsNull()) place.Fail("null is no element");
  ReadJson(from, into, place);
}

template <typename Key>
std::string JsonKeyText(const Key& key) {
  if constexpr (std::is_enum_v<Key>) {
    const std::string_view name = NameOf(key);
    return name.empty() ? std::to_string(static_cast<std::underlying_type_t<Key>>(key)) : std::string(name);
  } else if constexpr (std::integral<Key>) {
    return std::to_string(key);
  } else {
    return std::string(key);
  }
}

template <typename Key>
Key ReadJsonKey(std::string_view text, const JsonPlace& place) {
  if constexpr (std::is_enum_v<Key>) {
    if (const auto named = FromName<Key>(text)) return *named;
    return static_cast<Key>(ReadJsonKey<std::underlying_type_t<Key>>(text, place));
  } else if constexpr (std::integral<Key>) {
    Key key{};
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, key);
    if (error != std::errc{} || rest != end) place.Fail("the key is no number that fits");
    return key;
  } else {
    return Key(text);
  }
}

template <typename T>
void ReadJson(const Json& from, T& into, const JsonPlace& place) {
  if constexpr (requires { JsonForm<T>::Read(from, into, place); }) {
    JsonForm<T>::Read(from, into, place);
  } else if constexpr (std::same_as<T, Json>) {
    into = from;
  } else if constexpr (JsonPointer<T>) {
    if (from.IsNull()) return into.reset();
    auto fresh = std::make_unique<std::remove_const_t<typename T::element_type>>();
    ReadJson(from, *fresh, place);
    into = std::move(fresh);
  } else if constexpr (JsonOptional<T>) {
    if (from.IsNull()) return into.reset();
    ReadJson(from, into.emplace(), place);
  } else if (from.IsNull()) {
    return;
  } else if constexpr (std::same_as<T, bool>) {
    const auto value = from.AsBool();
    if (!value) place.FailExpecting("true or false", from);
    into = *value;
  } else if constexpr (std::is_enum_v<T>) {
    if (const std::string* name = from.AsString()) {
      const auto named = FromName<T>(*name);
      if (!named) place.Fail("unknown name \"" + *name + "\"");
      into = *named;
      return;
    }
    auto number = static_cast<std::underlying_type_t<T>>(into);
    ReadJson(from, number, place);
    into = static_cast<T>(number);
  } else if constexpr (std::unsigned_integral<T>) {
    const auto value = from.AsUnsigned();
    if (!value || !std::in_range<T>(*value)) place.FailExpecting("a whole number that fits", from);
    into = static_cast<T>(*value);
  } else if constexpr (std::integral<T>) {
    const auto value = from.AsInteger();
    if (!value || !std::in_range<T>(*value)) place.FailExpecting("a whole number that fits", from);
    into = static_cast<T>(*value);
  } else if constexpr (std::same_as<T, float>) {
    const auto value = from.AsFloat();
    if (!value) place.FailExpecting("a number that fits", from);
    into = *value;
  } else if constexpr (std::same_as<T, double>) {
    const auto value = from.AsDouble();
    if (!value) place.FailExpecting("a number", from);
    into = *value;
  } else if constexpr (std::same_as<T, std::string>) {
    const std::string* text = from.AsString();
    if (!text) place.FailExpecting("a text", from);
    into = *text;
  } else if constexpr (JsonRecord<T>) {
    if (!from.AsObject()) place.FailExpecting("an object", from);
    FieldReader fields(from, place);
    into.Visit(fields);
    ValidateJson(into, place);
  } else if constexpr (JsonMap<T>) {
    const Json::Object* members = from.AsObject();
    if (!members) place.FailExpecting("an object", from);
    into.clear();
    for (const Json::Member& member : *members) {
      const JsonPlace here{&place, member.name};
      typename T::mapped_type value{};
      ReadJsonElement(member.value, value, here);
      into.insert_or_assign(ReadJsonKey<typename T::key_type>(member.name, here), std::move(value));
    }
  } else if constexpr (JsonList<T>) {
    const Json::List* items = from.AsList();
    if (!items) place.FailExpecting("a list", from);
    into.clear();
    if constexpr (requires { into.reserve(items->size()); }) into.reserve(items->size());
    for (size_t i = 0; i < items->size(); ++i) {
      typename T::value_type item{};
      ReadJsonElement((*items)[i], item, {&place, {}, i});
      into.insert(into.end(), std::move(item));
    }
  } else if constexpr (JsonArray<T>) {
    const Json::List* items = from.AsList();
    if (!items) place.FailExpecting("a list", from);
    if (items->size() != into.size()) place.Fail("expected " + std::to_string(into.size()) + " elements");
    for (size_t i = 0; i < into.size(); ++i) ReadJsonElement((*items)[i], into[i], {&place, {}, i});
  } else {
    static_assert(!sizeof(T), "This type needs a Visit with its fields, or a JsonForm.");
  }
}

template <typename T>
Json ToJsonValue(const T& value) {
  if constexpr (requires { JsonForm<T>::Write(value); }) {
    return JsonForm<T>::Write(value);
  } else if constexpr (JsonPointer<T> || JsonOptional<T>) {
    return value ? ToJsonValue(*value) : Json();
  } else if constexpr (std::is_enum_v<T>) {
    if constexpr (requires { requires EnumNames<T>::writtenAsName; }) {
      if (const std::string_view name = NameOf(value); !name.empty()) return name;
    }
    return static_cast<std::underlying_type_t<T>>(value);
  } else if constexpr (JsonRecord<T>) {
    FieldWriter fields;
    const_cast<T&>(value).Visit(fields);  // The writer only reads; one field list serves both ways.
    return std::move(fields.members);
  } else if constexpr (std::constructible_from<Json, const T&>) {
    return Json(value);
  } else if constexpr (JsonMap<T>) {
    Json::Object members;
    members.reserve(value.size());
    for (const auto& [key, item] : value) members.push_back({JsonKeyText(key), ToJsonValue(item)});
    return members;
  } else if constexpr (JsonList<T> || JsonArray<T>) {
    Json::List items;
    items.reserve(value.size());
    for (const typename T::value_type& item : value) items.push_back(ToJsonValue(item));
    return items;
  } else {
    static_assert(!sizeof(T), "This type needs a Visit with its fields, or a JsonForm.");
  }
}

template <typename T>
T FromJsonValue(const Json& value) {
  T result{};
  ReadJson(value, result, {});
  return result;
}

template <typename T>
T FromJson(std::string_view text) {
  return FromJsonValue<T>(Json::Parse(text));
}

template <typename T>
std::string ToJson(const T& value) {
  return ToJsonValue(value).Text();
}

}  // namespace gems
