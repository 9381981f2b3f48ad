/*
 * Seals a text into a self-contained byte block and opens it again. Cipher works both ways: it
 * splits the head into salt and vector, derives the key and runs the data through OpenSSL.
 * EncryptText puts a fresh head before the ciphertext and DecryptText takes it off, so a reader
 * needs only the pass phrase and the iteration count. OpenSSL failures become exceptions, while a
 * missing pass phrase or a block shorter than the head is logged and gives an empty result.
 */
#include "foundation/crypto/Aes256Serializer.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <array>
#include <memory>
#include <stdexcept>

#include "foundation/util/StringUtils.h"
#include "platform/base/Log.h"

namespace gems {
namespace {

using Bytes = ICryptoSerializer::Bytes;
constexpr size_t kHeadSize = Aes256Serializer::SaltSize + Aes256Serializer::IvSize;
constexpr size_t kCipherBlock = 16;

// OpenSSL reports success as 1; zero and negative values are both failures, so a plain test for
// non-zero would not do.
void Require(int succeeded, const char* problem) {
  if (succeeded != 1) throw std::runtime_error(problem);
}

// `head` is the salt and the initialisation vector.
Bytes Cipher(bool encrypt, std::span<const uint8_t> input, std::span<const uint8_t> head,
             const std::string& passphrase, int iterations) {
  const auto salt = head.first(Aes256Serializer::SaltSize);
  const auto iv = head.subspan(Aes256Serializer::SaltSize);
  std::array<uint8_t, Aes256Serializer::KeySize> key;
  Require(PKCS5_PBKDF2_HMAC(passphrase.data(), static_cast<int>(passphrase.size()), salt.data(),
                            static_cast<int>(salt.size()), iterations, EVP_sha256(), key.size(), key.data()),
          "The key could not be made.");

  const std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                               EVP_CIPHER_CTX_free);
  Require(EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, key.data(), iv.data(), encrypt),
          "The cipher could not be set up.");
  // Padding adds 1 to 16 bytes: 20 bytes of text become 32 and fit into the 36 reserved. The
  // resize below cuts off the excess.
  Bytes output(input.size() + kCipherBlock);
  int length = 0, rest = 0;
  Require(
      EVP_CipherUpdate(cipher.get(), output.data(), &length, input.data(), static_cast<int>(input.size())),
      "The data could not be enciphered.");
  // Appends the last block behind what the update wrote. When deciphering, it also checks the
  // padding, which is where a wrong key usually shows.
  Require(EVP_CipherFinal_ex(cipher.get(), output.data() + length, &rest),
          "The block is damaged, or was made with another pass phrase.");
  output.resize(static_cast<size_t>(length + rest));
  return output;
}

}  // namespace

Aes256Serializer Aes256Serializer::ForDevice(std::string_view applicationId, std::string_view deviceId) {
  const std::string hash = StringUtils::ToSha256Hash(std::string(applicationId).append(deviceId));
  return Aes256Serializer(hash.substr(0, 32));
}

bool Aes256Serializer::HasPassphrase() const {
  if (_passphrase.empty()) LogError("Passphrase cannot be null or empty. (source)");
  return !_passphrase.empty();
}

Bytes Aes256Serializer::EncryptText(std::string_view text, int iterations) const {
  if (!HasPassphrase()) return {};
  Bytes block(kHeadSize);
  // One call fills both salt and vector, so encrypting the same text twice gives different blocks.
  Require(RAND_bytes(block.data(), kHeadSize), "There are no random numbers for the salt.");
  const std::span input(reinterpret_cast<const uint8_t*>(text.data()), text.size());
  const Bytes ciphertext = Cipher(true, input, block, _passphrase, iterations);
  block.insert(block.end(), ciphertext.begin(), ciphertext.end());
  return block;
}

std::optional<std::string> Aes256Serializer::DecryptText(std::span<const uint8_t> data,
                                                         int iterations) const {
  if (!HasPassphrase()) return std::nullopt;
  // The head takes 32 bytes. A block of exactly that size passes here but raises an error in
  // Cipher, as it holds no padded block.
  if (data.size() < kHeadSize) {
    LogWarning("Data length is less than expected: {}", data.size());
    return std::nullopt;
  }
  const Bytes text = Cipher(false, data.subspan(kHeadSize), data.first(kHeadSize), _passphrase, iterations);
  return std::string(text.begin(), text.end());
}

}  // namespace gems
