/*
 * Tests that a store brings back its values after a restart, a kill, damage to its files, a folder
 * without write access and a full disk. Most tests write with one Store, let it go so that its
 * changes reach the disk, harm the file or its surroundings, and open a second Store on the same
 * name. Loss is accepted where a damaged piece held the value, but opening must work even then.
 * Callbacks given to OnCommitted run from Poll and may come only once the values are kept.
 */
#include "platform/data/Store.h"

#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <optional>
#include <thread>

#include "TestFolder.h"

namespace gems {
namespace {

class StoreTest : public testing::Test {
 protected:
  // Emptied before as well as after, since a run that was broken off never reached the destructor.
  StoreTest() : folder(TestFolder("store")) { std::filesystem::remove_all(folder); }
  ~StoreTest() override { std::filesystem::remove_all(folder); }

  const std::string folder;
};

TEST_F(StoreTest, KeepsValuesOfEachKind) {
  {
    // The inner block ends the first store, so the second one has to read from disk. The deletion
    // comes after the last CommitFrame and must be written all the same.
    Store store(folder, "plinko");
    // The length is given because the literal would otherwise end at its zero byte.
    store.SetText("name", std::string("a\0b", 3));
    store.SetInteger("gems", INT64_MIN);
    store.SetFloat("volume", 0.1f);
    store.SetInteger("old", 1);
    EXPECT_EQ(store.GetInteger("gems"), INT64_MIN);
    store.CommitFrame();
    store.Delete("old");
  }
  Store store(folder, "plinko");
  EXPECT_EQ(store.GetText("name"), std::string("a\0b", 3));
  EXPECT_EQ(store.GetInteger("gems"), INT64_MIN);
  EXPECT_EQ(store.GetFloat("volume"), 0.1f);
  EXPECT_FALSE(store.Has("old"));
  EXPECT_EQ(store.GetText("gems", "another kind"), "another kind");
  EXPECT_FALSE(Store(folder, "limbo").Has("gems"));
}

TEST_F(StoreTest, WithoutAFolderItKeepsEverythingInMemory) {
  std::filesystem::create_directories(folder);
  std::ofstream(folder + "/file") << "no folder";
  // A plain file stands where the folder should be, so none can be created there. Values stay
  // usable, but the callback must not claim that they are saved.
  Store store(folder + "/file", "plinko");
  store.SetInteger("gems", 5);
  store.OnCommitted([] { ADD_FAILURE() << "it isn't saved"; });
  store.CommitFrame();
  store.Poll();
  EXPECT_EQ(store.GetInteger("gems"), 5);
}

// The folder can be read, but not written to. Root may write everywhere, so the test goes on as somebody
// else, where the machine knows one.
class ReadOnly {
 public:
  explicit ReadOnly(const std::string& folder) : _folder(folder) {
    for (const auto& file : std::filesystem::directory_iterator(folder)) chmod(file.path().c_str(), 0444);
    chmod(folder.c_str(), 0555);
    // The rights are taken away before the change of user, because somebody else may not change
    // them. For anyone but root they hold at once.
    isInForce = _user != 0 || seteuid(65534) == 0;
  }
  ~ReadOnly() {
    // Root comes back first, as the folder can't be opened up otherwise. The files stay read-only,
    // since deleting them takes write access to the folder alone.
    EXPECT_EQ(seteuid(_user), 0);
    chmod(_folder.c_str(), 0755);
  }

  bool isInForce;

 private:
  const std::string _folder;
  const uid_t _user = geteuid();
};

TEST_F(StoreTest, AFolderThatCannotBeWrittenKeepsNobodyOut) {
  // Each temporary store writes its value when it is destroyed at the end of the statement. The
  // first byte of "torn" is then overwritten, while "damaged" never held anything.
  for (const char* name : {"old", "torn"}) Store(folder, name).SetInteger("gems", 1000);
  std::fstream(folder + "/torn.db", std::ios::in | std::ios::out) << 'x';
  std::ofstream(folder + "/damaged.db") << std::string(5000, 'x');
  const ReadOnly readOnly(folder);
  if (!readOnly.isInForce) GTEST_SKIP() << "only root is known here";
  for (const char* name : {"new", "damaged"}) EXPECT_FALSE(Store(folder, name).Has("gems")) << name;
  for (const char* name : {"old", "torn"}) EXPECT_EQ(Store(folder, name).GetInteger("gems"), 1000) << name;
}

// The child adds to two keys in every frame and reports each frame that it was told is on disk. Killed
// anywhere, both keys must be equal and no reported frame may be missing.
TEST_F(StoreTest, KilledWhileWritingKeepsWholeFrames) {
  int64_t reported = 0;
  for (int round = 0; round < 5; ++round) {
    int pipeEnds[2];
    ASSERT_EQ(pipe(pipeEnds), 0);
    const pid_t child = fork();
    if (child == 0) {
      Store store(folder, "plinko");
      // Goes on from the last frame on disk, so the numbers keep rising over all five rounds.
      for (int64_t frame = store.GetInteger("gems") + 1;; ++frame) {
        store.SetInteger("gems", frame);
        store.SetText("inventory", std::string(20'000, 'x') + std::to_string(frame));
        store.OnCommitted([&, frame] {
          if (write(pipeEnds[1], &frame, sizeof(frame)) != sizeof(frame)) _exit(1);
        });
        store.CommitFrame();
        store.Poll();
      }
    }
    // The parent has to give up its own writing end. Otherwise the last reading loop would never
    // see the end of the pipe and would wait forever.
    close(pipeEnds[1]);
    // 20, 27, 34, 41 and 48 reports, so that the kill comes at a different point in each round.
    for (int i = 0; i < 20 + round * 7; ++i) {
      ASSERT_EQ(read(pipeEnds[0], &reported, sizeof(reported)), ssize_t{sizeof(reported)});
    }
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // Fetches the reports that were still in the pipe when the child died; the last one counts.
    // The store may be ahead of it, as a frame can reach the disk before it is reported.
    while (read(pipeEnds[0], &reported, sizeof(reported)) == sizeof(reported)) {
    }
    close(pipeEnds[0]);

    const Store store(folder, "plinko");
    EXPECT_GE(store.GetInteger("gems"), reported);
    EXPECT_EQ(store.GetText("inventory"),
              std::string(20'000, 'x') + std::to_string(store.GetInteger("gems")));
  }
}

TEST_F(StoreTest, KeepsADamagedFileAndBeginsAnew) {
  {
    Store store(folder, "plinko");
    store.SetText("inventory", std::string(20'000, 'x'));
  }
  // Overwrites bytes 4096 to 7095, which costs the inventory. The damaged file is kept aside in
  // full size, and the store begins empty but can be written.
  std::fstream(folder + "/plinko.db", std::ios::in | std::ios::out | std::ios::binary).seekp(4096)
      << std::string(3000, '\x7F');

  Store store(folder, "plinko");
  ASSERT_TRUE(store.damagedFile());
  EXPECT_GT(std::filesystem::file_size(*store.damagedFile()), 20'000u);
  EXPECT_FALSE(store.Has("inventory"));
  store.SetInteger("gems", 1000);
  EXPECT_TRUE(store.Flush());
}

TEST_F(StoreTest, KeepsWhatADamagedFileStillHolds) {
  const std::string path = folder + "/plinko.db";
  // The last one of a word is in the index, or in the description of the table.
  for (const std::string word : {"gems", "value"}) {
    {
      Store store(folder, "plinko");
      store.SetInteger("gems", 1000);
    }
    std::fstream file(path, std::ios::in | std::ios::out | std::ios::binary);
    const std::string content(std::istreambuf_iterator(file), {});
    // Changes one letter, which makes "xems" or "xalue". The file is closed before the store opens
    // it, so that the letter is really on disk.
    file.seekp(static_cast<std::streamoff>(content.rfind(word))) << 'x';
    file.close();

    {
      const Store store(folder, "plinko");
      EXPECT_TRUE(store.damagedFile()) << word;
      EXPECT_EQ(store.GetInteger("gems"), 1000) << word;
    }
    // Opened once more, because what was rescued must also be saved and not just be in memory.
    EXPECT_EQ(Store(folder, "plinko").GetInteger("gems"), 1000) << word;
    std::filesystem::remove_all(folder);
  }
}

// Most of a file are lists of numbers. The gems, which change in every round, lie behind them.
TEST_F(StoreTest, ADamagedPieceCostsOnlyWhatWasInIt) {
  const std::string wiped(4096, '\0');
  // What describes the file, and in it the number that allows writing; where the table begins; some rows.
  for (const auto& [at, damage] : {std::pair(0, wiped), {18, "x"}, {4096, wiped}, {5 * 4096, wiped}}) {
    std::filesystem::remove_all(folder);
    {
      Store store(folder, "plinko");
      // 20 texts of 2000 bytes fill about 40,000 bytes, so byte 20,480 lies amid them. The flush
      // puts them on disk before the gems are written.
      for (int i = 0; i < 20; ++i) store.SetText(std::to_string(i), std::string(2000, 'x'));
      store.Flush();
      store.SetInteger("gems", 1000);
    }
    std::fstream(folder + "/plinko.db", std::ios::in | std::ios::out | std::ios::binary).seekp(at) << damage;
    const Store store(folder, "plinko");
    EXPECT_TRUE(store.damagedFile()) << at;
    EXPECT_EQ(store.GetInteger("gems"), 1000) << at;
  }
}

// An app that is killed leaves its latest changes in a log beside the file.
TEST_F(StoreTest, AfterAKillTheFileOrItsLogMayBeCutShort) {
  Store store(folder, "plinko");
  for (int i = 0; i < 20; ++i) store.SetText(std::to_string(i), std::string(50'000, 'x'));
  for (int gems = 1; gems <= 200; ++gems) {
    store.SetInteger("gems", gems);
    store.Flush();
  }
  for (const auto& [cut, leastGems] : {std::pair("/plinko.db", 200), {"/plinko.db-wal", 100}}) {
    const std::string killed = folder + "/killed";
    std::filesystem::remove_all(killed);
    // Copied while the store is still open, so the log is there as after a kill. The copy takes
    // just the files directly in the folder, and so doesn't descend into the new folder inside it.
    std::filesystem::copy(folder, killed);
    // If the file is cut, the log must still give all 200 gems. If the log is cut, the file itself
    // must already hold at least 100.
    std::filesystem::resize_file(killed + cut, 4096);
    EXPECT_GE(Store(killed, "plinko").GetInteger("gems"), leastGems) << cut;
  }
}

// A limit on the size of files stands in for a full disk.
class FullDisk {
 public:
  explicit FullDisk(rlim_t size) {
    getrlimit(RLIMIT_FSIZE, &_unlimited);
    // Only the soft limit is lowered. The hard one stays, or the destructor could not raise the
    // limit again.
    const rlimit full{size, _unlimited.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &_unlimited);
    std::signal(SIGXFSZ, _oldHandler);
  }

 private:
  rlimit _unlimited;
  // Writing beyond the limit would end the process with this signal; ignored, it makes the write
  // fail. As an initializer this runs before the constructor sets the limit.
  void (*_oldHandler)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

TEST_F(StoreTest, WritesLaterWhatAFullDiskRefused) {
  Store(folder, "old").SetInteger("gems", 1000);
  // The old store has 65,536 bytes of room, too few for a text of 500,000; the new one can't write
  // a single byte.
  for (const auto& [name, room] : {std::pair("old", 64 * 1024), {"new", 0}}) {
    bool isCommitted = false;
    {
      std::optional<FullDisk> full(room);
      Store store(folder, name);
      store.SetInteger("gems", 900);
      store.SetText("inventory", std::string(500'000, 'x'));
      store.OnCommitted([&] { isCommitted = true; });
      EXPECT_FALSE(store.Flush()) << name;
      store.Poll();
      EXPECT_FALSE(isCommitted) << name;

      full.reset();
      // Nothing is flushed again: the store has to try by itself, and gets about five seconds for
      // it.
      for (int i = 0; i < 500 && !isCommitted; ++i) {  // by itself
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        store.Poll();
      }
      EXPECT_TRUE(isCommitted) << name;
    }
    Store store(folder, name);
    EXPECT_EQ(store.GetInteger("gems"), 900) << name;
    EXPECT_EQ(store.GetText("inventory").size(), 500'000u) << name;
  }
}

TEST_F(StoreTest, AFullDiskKeepsNobodyOut) {
  const std::string temporary = folder + "/temporary";
  std::filesystem::create_directories(temporary);
  // Temporary files go to a folder of the test, so that it can check at the end that none was left
  // behind.
  setenv("TMPDIR", temporary.c_str(), 1);
  std::ofstream(folder + "/damaged.db") << std::string(5000, 'x');
  for (const char* name : {"old", "torn"}) Store(folder, name).SetInteger("gems", 1000);
  std::fstream(folder + "/torn.db", std::ios::in | std::ios::out).seekp(2 * 4096) << 'x';
  // From no room at all up to 8192 bytes. Values already on disk must be readable in each case,
  // even from the torn file.
  for (const rlim_t room : {0, 4096, 8192}) {
    const FullDisk full(room);
    for (const char* name : {"new", "damaged"}) EXPECT_FALSE(Store(folder, name).Has("gems")) << name << room;
    for (const char* name : {"old", "torn"}) {
      EXPECT_EQ(Store(folder, name).GetInteger("gems"), 1000) << name << room;
    }
  }
  EXPECT_TRUE(std::filesystem::is_empty(temporary));
  unsetenv("TMPDIR");
}

TEST(StoreInMemory, CommitsWithTheFrame) {
  Store store;
  int committed = 0;
  store.SetInteger("gems", 5);
  store.OnCommitted([&] { ++committed; });
  // Nothing was committed yet, so the callback has to wait. After the commit it runs once, and the
  // second Poll doesn't repeat it.
  store.Poll();
  EXPECT_EQ(committed, 0);
  store.CommitFrame();
  store.Poll();
  store.Poll();
  EXPECT_EQ(committed, 1);
  EXPECT_EQ(store.GetInteger("gems"), 5);
}

}  // namespace
}  // namespace gems
