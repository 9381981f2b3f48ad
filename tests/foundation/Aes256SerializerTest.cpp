/*
 * Puts values through Aes256Serializer and back, and checks how it answers what it cannot read. A
 * value is turned into text, filled up to whole cipher blocks and put behind 32 leading bytes.
 * Failures go two ways: damage, a wrong key or bad base64 throw, while data too short for a block
 * or a missing passphrase give an empty result or the default and a line in the log.
 */
#include "foundation/crypto/Aes256Serializer.h"

#include <gtest/gtest.h>

#include <map>

#include "platform/base/Log.h"

namespace gems {
namespace {

using Bytes = ICryptoSerializer::Bytes;
// Has to be the same for writing and reading; one more already makes a block unreadable.
constexpr int kIterations = 10;

TEST(Aes256Serializer, ReadsWhatItWroteAndNeverWritesTheSameTwice) {
  const Aes256Serializer serializer("open sesame");
  const std::map<std::string, int> stock{{"gems", 1000}, {"späne", 2}};
  const Bytes first = serializer.Encrypt(stock, kIterations), second = serializer.Encrypt(stock, kIterations);
  // The first 16 bytes and everything from byte 32 on must differ, although value and passphrase
  // are the same.
  EXPECT_NE(Bytes(first.begin(), first.begin() + 16), Bytes(second.begin(), second.begin() + 16));
  EXPECT_NE(Bytes(first.begin() + 32, first.end()), Bytes(second.begin() + 32, second.end()));
  EXPECT_EQ(serializer.Decrypt(first, kIterations, std::map<std::string, int>()), stock);
  EXPECT_EQ(serializer.Decrypt(second, kIterations, std::map<std::string, int>()), stock);
}

// Made by another program, so that blocks stay readable whatever happens to this code.
TEST(Aes256Serializer, ReadsABlockFromElsewhere) {
  const std::string block = "AAECAwQFBgcICQoLDA0ODxAREhMUFRYXGBkaGxwdHh+37dXc2kToPKXfeQTMPTpV";
  EXPECT_EQ(Aes256Serializer("open sesame").DecryptFromBase64(block, 1000, std::string()), "1000 gems");
}

TEST(Aes256Serializer, FullCipherBlocksGetOneOfFilling) {
  const Aes256Serializer serializer("open sesame");
  // 13 letters in quotes are 15 bytes, filled to 16, and with the 32 leading bytes 48. 14 letters
  // make 16 bytes, which still get a whole block of filling: 32 + 32 = 64.
  for (const auto& [text, size] :
       {std::pair(std::string(13, 'x'), 48), std::pair(std::string(14, 'x'), 64)}) {
    const std::string base64 = serializer.EncryptToBase64(text, kIterations);
    EXPECT_EQ(serializer.Encrypt(text, kIterations).size(), size);
    EXPECT_EQ(serializer.DecryptFromBase64(base64, kIterations, std::string()), text);
  }
}

TEST(Aes256Serializer, AWrongKeyOrDamageRaisesAnError) {
  const Aes256Serializer serializer("open sesame");
  Bytes block = serializer.Encrypt(std::string("1000 gems"), kIterations);
  EXPECT_THROW(Aes256Serializer("open barley").Decrypt(block, kIterations, std::string()),
               std::runtime_error);
  EXPECT_THROW(serializer.Decrypt(block, kIterations + 1, std::string()), std::runtime_error);
  // 48 bytes become 47, which no longer hold whole cipher blocks of 16.
  block.pop_back();
  EXPECT_THROW(serializer.Decrypt(block, kIterations, std::string()), std::runtime_error);
  for (const char* text : {"A", "AAA*", "A===", "AA=A", "===="}) {
    EXPECT_THROW(serializer.DecryptFromBase64(text, kIterations, 0), std::invalid_argument) << text;
  }
}

TEST(Aes256Serializer, WhatCannotBeABlockGivesTheDefaultAndIsLogged) {
  std::string log;
  SetLogListener([&](LogLevel, std::string_view text) { log.append(text).append("|"); });
  // One byte less than the 32 that lead a block.
  EXPECT_EQ(Aes256Serializer("open sesame").Decrypt(Bytes(31), kIterations, 7), 7);
  const Aes256Serializer withoutPassphrase("");
  EXPECT_TRUE(withoutPassphrase.Encrypt(7, kIterations).empty());
  EXPECT_EQ(withoutPassphrase.Decrypt(Bytes(48), kIterations, 7), 7);
  // The listener holds a reference to log, so it has to go before log does.
  SetLogListener({});
  EXPECT_EQ(log,
            "Data length is less than expected: 31|Passphrase cannot be null or empty. (source)|"
            "Passphrase cannot be null or empty. (source)|");
}

TEST(Aes256Serializer, DevicesDoNotReadEachOther) {
  const Bytes block = Aes256Serializer::ForDevice("app", "phone").Encrypt(7, kIterations);
  EXPECT_EQ(Aes256Serializer::ForDevice("app", "phone").Decrypt(block, kIterations, 0), 7);
  EXPECT_THROW(Aes256Serializer::ForDevice("app", "tablet").Decrypt(block, kIterations, 0),
               std::runtime_error);
}

}  // namespace
}  // namespace gems
