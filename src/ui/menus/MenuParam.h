#pragma once

#include <any>
#include <concepts>
#include <memory>
#include <utility>

namespace gems {

// What a screen is opened with: one value of any type, or none.
//
//   MenuManager::Navigate(MenuType::Result, ResultMenuArgs{.Multiplier = 2});
//   if (const auto* args = param.As<ResultMenuArgs>()) ...
class MenuParam {
 public:
  MenuParam() = default;
  template <typename T>
  requires(!std::same_as<T, MenuParam>) MenuParam(T value)
      : _value(std::make_shared<const std::any>(std::move(value))), _equal(&Equal<T>) {}

  // None when it holds nothing or something else.
  template <typename T>
  const T* As() const {
    return std::any_cast<T>(_value.get());
  }
  explicit operator bool() const { return _value != nullptr; }

  // Values that can't be compared are equal only to their own copies.
  friend bool operator==(const MenuParam& a, const MenuParam& b) {
    return a._value == b._value || (a._value && b._value && a._equal(*a._value, *b._value));
  }

 private:
  template <typename T>
  static bool Equal(const std::any& a, const std::any& b) {
    if constexpr (std::equality_comparable<T>) {
      const T* other = std::any_cast<T>(&b);
      return other && *std::any_cast<T>(&a) == *other;
    } else {
      return false;
    }
  }

  std::shared_ptr<const std::any> _value;
  bool (*_equal)(const std::any&, const std::any&) = nullptr;
};

}  // namespace gems
