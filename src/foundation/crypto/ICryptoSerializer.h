#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "platform/data/Records.h"

namespace gems {

// Turns values into blocks that cannot be read without the key, and back.
class ICryptoSerializer {
 public:
  using Bytes = std::vector<uint8_t>;

  virtual ~ICryptoSerializer() = default;

  // `iterations` is the work that goes into the key, and has to be the same both ways.
  template <typename T>
  Bytes Encrypt(const T& data, int iterations) const {
    return EncryptText(ToJson(data), iterations);
  }

  // The default for what cannot be a block. A wrong key or a damaged block raises an error.
  template <typename T>
  T Decrypt(std::span<const uint8_t> data, int iterations, T defaultVal) const {
    const auto text = DecryptText(data, iterations);
    return text ? FromJson<T>(*text) : std::move(defaultVal);
  }

  template <typename T>
  std::string EncryptToBase64(const T& data, int iterations) const {
    return ToBase64(Encrypt(data, iterations));
  }
  template <typename T>
  T DecryptFromBase64(std::string_view base64, int iterations, T defaultVal) const {
    return Decrypt(FromBase64(base64), iterations, std::move(defaultVal));
  }

 private:
  virtual Bytes EncryptText(std::string_view text, int iterations) const = 0;
  virtual std::optional<std::string> DecryptText(std::span<const uint8_t> data, int iterations) const = 0;

  static std::string ToBase64(const Bytes& data);
  static Bytes FromBase64(std::string_view text);
};

}  // namespace gems
