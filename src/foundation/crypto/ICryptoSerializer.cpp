/*
 * Converts blocks to Base64 text and back for the string variants of encryption, refusing
 * malformed text with an exception.
 */
#include "foundation/crypto/ICryptoSerializer.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace gems {

std::string ICryptoSerializer::ToBase64(const Bytes& data) {
  // 5 bytes need 8 characters, so 9 are reserved and the resize drops the last.
  std::string text((data.size() + 2) / 3 * 4 + 1, '\0');  // the library ends it with a zero
  const int length =
      EVP_EncodeBlock(reinterpret_cast<uint8_t*>(text.data()), data.data(), static_cast<int>(data.size()));
  text.resize(static_cast<size_t>(length));
  return text;
}

ICryptoSerializer::Bytes ICryptoSerializer::FromBase64(std::string_view text) {
  const size_t filling = text.size() - (text.find_last_not_of('=') + 1);
  Bytes data(text.size() / 4 * 3);
  const int length = EVP_DecodeBlock(data.data(), reinterpret_cast<const uint8_t*>(text.data()),
                                     static_cast<int>(text.size()));
  const bool isWhole = length == static_cast<int>(data.size());
  if (!isWhole || filling > 2 || text.substr(0, text.size() - filling).find('=') != text.npos) {
    throw std::invalid_argument("The text is not Base64.");
  }
  // The library decodes the filling as zero bytes and counts them: "QQ==" gives 3 bytes, of which
  // 2 are dropped here.
  data.resize(data.size() - filling);
  return data;
}

}  // namespace gems
