#pragma once

#include "foundation/crypto/ICryptoSerializer.h"

namespace gems {

// A block is a random salt, a random initialisation vector and the value's JSON text in AES-256 (CBC). The
// key is made of the pass phrase and the salt. This hides a value; it does not prove that nobody has changed
// it.
class Aes256Serializer : public ICryptoSerializer {
 public:
  static constexpr int KeySize = 32, IvSize = 16, SaltSize = 16;

  explicit Aes256Serializer(std::string passphrase) : _passphrase(std::move(passphrase)) {}

  // For blocks that only the device that made them should read. Whoever holds the device can work the pass
  // phrase out, so this is no place for secrets.
  static Aes256Serializer ForDevice(std::string_view applicationId, std::string_view deviceId);

 private:
  Bytes EncryptText(std::string_view text, int iterations) const override;
  std::optional<std::string> DecryptText(std::span<const uint8_t> data, int iterations) const override;
  bool HasPassphrase() const;

  std::string _passphrase;
};

}  // namespace gems
