/*
 * Writes small files into a test folder and reads them back through Resources and StringTable; a
 * last test packs and unpacks Brotli data in memory. The fixture deletes the folder at the end,
 * and each test that uses it writes its files before it builds the readers on top of them.
 */
#include "platform/data/Resources.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "TestFolder.h"
#include "platform/base/Log.h"
#include "platform/data/Compression.h"
#include "platform/data/Strings.h"

namespace gems {
namespace {

class ResourcesTest : public testing::Test {
 protected:
  ResourcesTest() : folder(TestFolder("resources")) {}
  ~ResourcesTest() override { std::filesystem::remove_all(folder); }

  void Write(const std::string& path, const std::string& content) {
    const std::filesystem::path file = folder + "/" + path;
    std::filesystem::create_directories(file.parent_path());
    // The unnamed stream closes at the end of the statement, so the file is complete when Write
    // returns. Binary mode keeps the bytes as given.
    std::ofstream(file, std::ios::binary) << content;
  }

  const std::string folder;
};

TEST_F(ResourcesTest, AreFoundByPathAndNowhereElse) {
  Write("own/config/wheel.json", "own");
  Write("shared/config/wheel.json", "shared");
  Write("shared/config/wheel.dark.json", "dark");
  Write("shared/Data/Paths", std::string("\0\xFF", 2));
  Write("secret.txt", "secret");
  // Folders are searched in this order, so own wins over shared, and one that does not exist is
  // passed over.
  const Resources resources({folder + "/own", folder + "/shared", folder + "/none"});

  EXPECT_EQ(resources.Read("config/wheel"), "own");
  EXPECT_EQ(resources.Read("config/wheel.dark"), "dark");
  EXPECT_EQ(resources.Read("Data/Paths"), std::string("\0\xFF", 2));
  // The first two paths lead to secret.txt, which does exist, but outside the given folders.
  // "config" is a folder, and "config/whee" is only the start of a name.
  for (const char* path : {"../secret.txt", "config/../../secret.txt", "config", "config/whee", ""}) {
    EXPECT_FALSE(resources.Has(path)) << path;
    EXPECT_THROW(resources.Read(path), FileNotFound) << path;
  }
  EXPECT_THROW(ContentCatalogue({{"dragon", "content/dragon"}}).PathOf("content/dragon"), FileNotFound);
}

TEST_F(ResourcesTest, StringsComeFromAllFilesOfALanguage) {
  Write("strings/en/mines.json", R"({"MINE.TAKE": "Take"})");
  Write("strings/en/shop.json", R"({"SHOP.BUY": "Buy"})");
  Write("strings/de/mines.json", R"({"MINE.TAKE": "Nehmen"})");
  const Resources resources({folder});
  StringTable strings(resources);
  EXPECT_EQ(strings.Text("MINE.TAKE"), "Take");

  int warnings = 0;
  // The listener refers to a local variable, so it has to be removed before the test ends.
  SetLogListener([&](LogLevel, std::string_view) { ++warnings; });
  EXPECT_EQ(strings.Text("MINE.NONE"), "MINE.NONE");
  EXPECT_EQ(strings.Text("MINE.NONE"), "MINE.NONE");
  SetLogListener({});
  EXPECT_EQ(warnings, 1);

  strings.SetLanguage("de");
  EXPECT_EQ(strings.Text("MINE.TAKE"), "Nehmen");
  // The German files lack this key, so the English text is used.
  EXPECT_EQ(strings.Text("SHOP.BUY"), "Buy");
}

TEST_F(ResourcesTest, AStringDefinedTwiceNamesBothFiles) {
  Write("strings/en/mines.json", R"({"TAKE": "Take"})");
  Write("strings/en/towers.json", R"({"TAKE": "Grab"})");
  const Resources resources({folder});
  try {
    StringTable strings(resources);
    FAIL();
  } catch (const std::runtime_error& error) {
    // The message depends on mines.json being read first, so the files need a fixed order; a
    // directory listing by itself promises none.
    EXPECT_STREQ(error.what(), "strings/en/towers.json: TAKE is already defined in strings/en/mines.json");
  }
}

TEST(Compression, UnpacksWholeFilesAndRefusesTheRest) {
  std::string content;
  for (int i = 0; i < 100'000; ++i) content += std::to_string(i * 7919 % 10007);
  const std::string bytes = BrotliCompress(content);
  EXPECT_EQ(BrotliDecompress(bytes), content);
  EXPECT_EQ(BrotliDecompress(bytes, content.size()), content);
  // The second argument is the greatest size allowed for the result: the exact size passes, one
  // byte less throws.
  EXPECT_THROW(BrotliDecompress(bytes, content.size() - 1), std::runtime_error);
  EXPECT_THROW(BrotliDecompress(bytes.substr(0, bytes.size() / 2)), std::runtime_error);
  EXPECT_THROW(BrotliDecompress("no Brotli data at all"), std::runtime_error);
}

}  // namespace
}  // namespace gems
