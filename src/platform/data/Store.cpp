#include "platform/data/Store.h"

#include <fmt/core.h>
#include <sqlite3.h>

#include <algorithm>
#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <random>
#include <stdexcept>
#include <thread>
#include <utility>

#include "platform/base/Guard.h"
#include "platform/base/Log.h"

namespace gems {
namespace {

namespace fs = std::filesystem;

struct SqliteError : std::runtime_error {
  SqliteError(int code, const std::string& message) : std::runtime_error(message), code(code) {}
  // A general error, too: the file then describes its table in another way than we do.
  bool IsDamage() const { return Is(SQLITE_CORRUPT) || Is(SQLITE_NOTADB) || Is(SQLITE_ERROR); }
  bool IsInUse() const { return Is(SQLITE_BUSY); }
  bool Is(int primary) const { return (code & 0xFF) == primary; }
  int code;
};

class Statement {
 public:
  Statement(sqlite3* database, const char* sql) : _database(database) {
    Check(sqlite3_prepare_v2(database, sql, -1, &_statement, nullptr));
  }
  ~Statement() { sqlite3_finalize(_statement); }
  Statement(const Statement&) = delete;
  Statement& operator=(const Statement&) = delete;

  // Texts must outlive the next Step.
  void Bind(int index, std::string_view text) {
    Check(sqlite3_bind_text64(_statement, index, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8));
  }
  void Bind(int index, int64_t number) { Check(sqlite3_bind_int64(_statement, index, number)); }
  void Bind(int index, double number) { Check(sqlite3_bind_double(_statement, index, number)); }

  // True while there is a row to read.
  bool Step() {
    const int result = sqlite3_step(_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE) Check(result);
    return result == SQLITE_ROW;
  }
  void Run() {
    Step();
    Check(sqlite3_reset(_statement));
  }

  int Type(int column) { return sqlite3_column_type(_statement, column); }
  int64_t Integer(int column) { return sqlite3_column_int64(_statement, column); }
  double Real(int column) { return sqlite3_column_double(_statement, column); }
  std::string Text(int column) {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(_statement, column));
    return text ? std::string(text, sqlite3_column_bytes(_statement, column)) : std::string();
  }

 private:
  void Check(int result) {
    if (result != SQLITE_OK) throw SqliteError(result, sqlite3_errmsg(_database));
  }

  sqlite3* _database;
  sqlite3_stmt* _statement = nullptr;
};

class Database {
 public:
  explicit Database(const std::string& path) {
    const int result = sqlite3_open(path.c_str(), &_handle);
    if (result != SQLITE_OK) {
      const SqliteError error(result, sqlite3_errmsg(_handle));
      sqlite3_close(_handle);
      throw error;
    }
  }
  ~Database() { sqlite3_close(_handle); }
  Database(const Database&) = delete;
  Database& operator=(const Database&) = delete;

  void Run(const char* sql) {
    Statement statement(_handle, sql);
    while (statement.Step()) {
    }
  }
  Statement Prepare(const char* sql) { return Statement(_handle, sql); }
  bool IsInTransaction() const { return !sqlite3_get_autocommit(_handle); }
  bool IsReadOnly() const { return sqlite3_db_readonly(_handle, "main") == 1; }
  // What it would be as one file, with what its log adds.
  std::string Content() const {
    sqlite3_int64 size = 0;
    unsigned char* bytes = sqlite3_serialize(_handle, "main", &size, 0);
    std::string content(reinterpret_cast<char*>(bytes), bytes ? size : 0);
    sqlite3_free(bytes);
    return content;
  }
  // Reads such a content in place of its own. It must outlive the database.
  void Show(std::string& content) {
    const auto size = static_cast<sqlite3_int64>(content.size());
    sqlite3_deserialize(_handle, "main", reinterpret_cast<unsigned char*>(content.data()), size, size,
                        SQLITE_DESERIALIZE_READONLY);
  }

 private:
  sqlite3* _handle = nullptr;
};

constexpr const char* kCreateTable =
    "CREATE TABLE IF NOT EXISTS entries (key TEXT PRIMARY KEY NOT NULL, value)";
constexpr size_t kPageSize = 4096;

// Says what the file is and that its table begins on the second page. Without it nothing else can be read, but
// it is the same in all our files.
std::string FirstPage() {
  Database sample(":memory:");
  sample.Run(kCreateTable);
  std::string page = sample.Content().substr(0, kPageSize);
  page.replace(28, 4, 4, '\0');  // the number of pages: as many as there are
  return page;
}

// The write-ahead log belongs to the file: without it the last transactions would be missing.
constexpr const char* kParts[] = {"", "-wal", "-shm"};

bool SetAside(const std::string& path, const std::string& keptPath) {
  std::error_code missing;
  for (const char* part : kParts) fs::rename(path + part, keptPath + part, missing);
  return !fs::exists(path);
}

struct TemporaryFolder {
  const fs::path path = fs::temp_directory_path() / fmt::format("gems-{}", std::random_device()());
  TemporaryFolder() { fs::create_directories(path); }
  ~TemporaryFolder() {
    std::error_code stays;
    fs::remove_all(path, stays);
  }
};

// Where damaged files are kept: the latest one, if there is one, and the next.
struct KeptPaths {
  std::string latest, next;
  explicit KeptPaths(const std::string& path) {
    int number = 0;
    do {
      latest = std::exchange(next, fmt::format("{}.damaged-{}", path, ++number));
    } while (fs::exists(next));
  }
};

constexpr std::chrono::seconds kPauseAfterFailure(2);

}  // namespace

// The database and the thread that writes to it.
class StoreFile {
 public:
  explicit StoreFile(std::string path) : _path(std::move(path)) {}

  ~StoreFile() {
    if (!_thread.joinable()) return;
    {
      std::lock_guard lock(_mutex);
      _isClosing = true;
    }
    _wake.notify_one();
    _thread.join();
  }

  // Reads everything, then starts the thread.
  Store::ByKey<Store::Value> Open() {
    auto values = Read();
    try {
      SetUp();  // at once, so that no other app takes a new file for its own
    } catch (const SqliteError& error) {
      if (error.IsInUse()) throw;  // else the first change tries again
    }
    _thread = std::thread([this] { WriteUntilClosed(); });
    return values;
  }
  // What is left in a damaged file. A lost page hides others, so each is read as if the table began there, and
  // from its end, too, for the rows behind the damage.
  Store::ByKey<Store::Value> Rescue() {
    const std::string firstPage = FirstPage();
    std::fstream(_path, std::ios::in | std::ios::out | std::ios::binary) << firstPage;
    Database damaged(_path);
    damaged.Run("PRAGMA locking_mode = EXCLUSIVE");  // else it needs room on the disk for a third file
    const std::string pages = damaged.Content();
    std::string content = pages;
    content.replace(0, kPageSize, firstPage);

    Store::ByKey<Store::Value> values;
    for (size_t page = pages.size() / kPageSize; page >= 2; --page) {
      content.replace(kPageSize, kPageSize, pages, (page - 1) * kPageSize, kPageSize);
      Database database(":memory:");
      database.Show(content);
      for (const char* sql : {"SELECT * FROM entries NOT INDEXED ORDER BY rowid",
                              "SELECT * FROM entries NOT INDEXED ORDER BY rowid DESC"}) {
        try {
          ReadAll(database, sql, values);
        } catch (const SqliteError&) {
          // Here is the damage, or a page without rows.
        }
      }
    }
    // Where a piece of the table was wiped, rows without a name or with zeros are left.
    std::erase_if(values, [](const auto& row) {
      const auto* text = std::get_if<std::string>(&row.second);
      return row.first.find_first_not_of('\0') == std::string::npos ||
             (text && text->find('\0') != std::string::npos);
    });
    return values;
  }
  // Even reading needs to write beside the file, so that is done elsewhere.
  Store::ByKey<Store::Value> ReadCopy() {
    const TemporaryFolder folder;
    const std::string copy = (folder.path / "copy.db").string();
    for (const char* part : {"", "-wal"}) {
      if (!fs::exists(_path + part)) continue;
      fs::copy_file(_path + part, copy + part);
      fs::permissions(copy + part, fs::perms::owner_write, fs::perm_options::add);
    }
    try {
      return StoreFile(copy).Read();
    } catch (const SqliteError& error) {
      if (!error.IsDamage()) throw;
      LogError("{} is damaged: {}", _path, error.what());
      return StoreFile(copy).Rescue();
    }
  }

  void Add(uint64_t frame, Store::Changes changes) {
    {
      std::lock_guard lock(_mutex);
      _newest = frame;
      Merge(_queued, std::move(changes));
    }
    _wake.notify_one();
  }

  uint64_t committed() {
    std::lock_guard lock(_mutex);
    return _committed;
  }

  // Returns after the frame was tried, whether it is on disk or not.
  bool WaitFor(uint64_t frame) {
    std::unique_lock lock(_mutex);
    _progress.wait(lock, [&] { return _tried >= frame; });
    return _committed >= frame;
  }

 private:
  Store::ByKey<Store::Value> Read() {
    auto database = std::make_unique<Database>(_path);
    // The window before this one may still be closing.
    database->Run("PRAGMA busy_timeout = 500");
    // Two running apps would overwrite each other's balance.
    database->Run("PRAGMA locking_mode = EXCLUSIVE");
    // Every commit reaches the disk itself: a phone can lose its power, and a purchase is reported as
    // finished once it is committed. Only the store's own thread waits for that.
    database->Run("PRAGMA synchronous = FULL");
    // A damaged log costs what hasn't gone on to the file itself yet: some ten rounds, not hundreds.
    database->Run("PRAGMA wal_autocheckpoint = 100");
    // What was deleted must not come back when a damaged file is read page by page.
    database->Run("PRAGMA secure_delete = ON");
    if (Statement check = database->Prepare("PRAGMA integrity_check(1)");
        check.Step() && check.Text(0) != "ok") {
      throw SqliteError(SQLITE_CORRUPT, check.Text(0));
    }
    // A wrong number in the file can forbid writing, too. Asked in this order: whoever opens and closes the file
    // ends the database's lock on it.
    if (database->IsReadOnly() && std::ofstream(_path, std::ios::app)) {
      throw SqliteError(SQLITE_CORRUPT, "it calls itself read-only");
    }

    Store::ByKey<Store::Value> values;
    const bool isSetUp = database->Prepare("SELECT * FROM sqlite_schema").Step();
    if (isSetUp) ReadAll(*database, "SELECT key, value FROM entries", values);
    _database = std::move(database);
    return values;
  }

  // Gives a new file its log and its table, as soon as the disk has room for them.
  void SetUp() {
    _database->Run("PRAGMA journal_mode = WAL");
    _database->Run(kCreateTable);
  }

  static void ReadAll(Database& database, const char* sql, Store::ByKey<Store::Value>& values) {
    Statement rows = database.Prepare(sql);
    while (rows.Step()) {
      Store::Value& value = values[rows.Text(0)];
      switch (rows.Type(1)) {
        case SQLITE_INTEGER: value = rows.Integer(1); break;
        case SQLITE_FLOAT: value = static_cast<float>(rows.Real(1)); break;
        default: value = rows.Text(1);
      }
    }
  }

  static void Merge(Store::Changes& into, Store::Changes newer) {
    if (into.empty()) return into.swap(newer);
    for (auto& [key, value] : newer) into.insert_or_assign(key, std::move(value));
  }

  // Frames that come in while the disk is busy are written together in the next transaction.
  void WriteUntilClosed() {
    Store::Changes unsaved;
    std::unique_lock lock(_mutex);
    const auto hasWork = [&] { return _isClosing || _tried < _newest; };
    while (true) {
      if (unsaved.empty()) {
        _wake.wait(lock, hasWork);
      } else {
        _wake.wait_for(lock, kPauseAfterFailure, hasWork);
      }
      if (_isClosing && _tried == _newest) return;
      const uint64_t frame = _newest;
      Merge(unsaved, std::exchange(_queued, {}));

      lock.unlock();
      const bool saved = Write(unsaved);
      if (saved) unsaved.clear();
      lock.lock();

      _tried = frame;
      if (saved) _committed = frame;
      _progress.notify_all();
    }
  }

  bool Write(const Store::Changes& changes) {
    if (changes.empty()) return true;
    try {
      SetUp();
      _database->Run("BEGIN");
      Statement put = _database->Prepare("INSERT OR REPLACE INTO entries VALUES (?, ?)");
      Statement erase = _database->Prepare("DELETE FROM entries WHERE key = ?");
      for (const auto& [key, value] : changes) {
        Statement& statement = value ? put : erase;
        statement.Bind(1, key);
        if (value) std::visit([&](const auto& content) { put.Bind(2, content); }, *value);
        statement.Run();
      }
      _database->Run("COMMIT");
      return true;
    } catch (const std::exception& error) {
      LogError("{}: {} changes are not saved yet: {}", _path, changes.size(), error.what());
      Rollback();
      return false;
    }
  }

  // A full disk may have ended the transaction already.
  void Rollback() {
    try {
      if (_database->IsInTransaction()) _database->Run("ROLLBACK");
    } catch (const std::exception& error) {
      LogError("{}: {}", _path, error.what());
    }
  }

  const std::string _path;
  std::unique_ptr<Database> _database;  // the thread's, once that runs

  std::mutex _mutex;
  std::condition_variable _wake, _progress;
  Store::Changes _queued;
  uint64_t _newest = 0, _tried = 0, _committed = 0;  // frames
  bool _isClosing = false;
  std::thread _thread;
};

Store::Store() = default;

Store::Store(const std::string& folder, std::string_view name) {
  std::error_code unwritable;  // told by the database as well
  fs::create_directories(folder, unwritable);
  const std::string path = fmt::format("{}/{}.db", folder, name);
  bool isNew = !fs::exists(path) || fs::is_empty(path);

  // Returns what stands in the way.
  const auto open = [&]() -> std::optional<SqliteError> {
    try {
      _file = std::make_unique<StoreFile>(path);
      _values = _file->Open();
      return std::nullopt;
    } catch (const SqliteError& error) {
      _file.reset();
      if (error.IsInUse()) throw std::runtime_error("This game is open in another window.");
      return error;
    }
  };
  auto obstacle = open();
  if (obstacle && obstacle->IsDamage()) {
    const std::string keptPath = KeptPaths(path).next;
    if (SetAside(path, keptPath)) {
      LogError("{} is damaged ({}); it is kept as {}", path, obstacle->what(), keptPath);
      _damagedFile = keptPath;
      isNew = true;
      obstacle = open();
    }
  }
  if (obstacle) {
    LogError("Nothing can be saved in {}: {}", path, obstacle->what());
    _lacksFile = true;
    if (!isNew) _values = StoreFile(path).ReadCopy();
  }
  // Also when the app was gone before this was saved.
  const std::string kept = _values.empty() ? KeptPaths(path).latest : "";
  if (kept.empty()) return;
  for (auto& [key, value] : StoreFile(kept).Rescue()) Set(key, std::move(value));
}

Store::~Store() { Flush(); }

const Store::Value* Store::Find(std::string_view key) const {
  const auto found = _values.find(key);
  return found == _values.end() ? nullptr : &found->second;
}

bool Store::Has(std::string_view key) const { return Find(key) != nullptr; }

std::string Store::GetText(std::string_view key, std::string_view fallback) const {
  const Value* value = Find(key);
  const auto* text = value ? std::get_if<std::string>(value) : nullptr;
  return text ? *text : std::string(fallback);
}

int64_t Store::GetInteger(std::string_view key, int64_t fallback) const {
  const Value* value = Find(key);
  const auto* number = value ? std::get_if<int64_t>(value) : nullptr;
  return number ? *number : fallback;
}

float Store::GetFloat(std::string_view key, float fallback) const {
  const Value* value = Find(key);
  const auto* number = value ? std::get_if<float>(value) : nullptr;
  return number ? *number : fallback;
}

void Store::SetText(std::string_view key, std::string text) { Set(key, std::move(text)); }
void Store::SetInteger(std::string_view key, int64_t number) { Set(key, number); }
void Store::SetFloat(std::string_view key, float number) { Set(key, number); }

void Store::Set(std::string_view key, Value value) {
  if (const Value* old = Find(key); old && *old == value) return;
  if (_file) _changes.insert_or_assign(std::string(key), value);
  _values.insert_or_assign(std::string(key), std::move(value));
}

void Store::Delete(std::string_view key) {
  const auto found = _values.find(key);
  if (found == _values.end()) return;
  if (_file) _changes.insert_or_assign(found->first, std::nullopt);
  _values.erase(found);
}

void Store::CommitFrame() {
  const bool isAwaited = !_waiting.empty() && _waiting.back().frame == _frame;
  if (_changes.empty() && !isAwaited) return;
  if (_file) _file->Add(_frame, std::exchange(_changes, {}));
  ++_frame;
}

bool Store::Flush() {
  if (!_file) {
    CommitFrame();
    return !_lacksFile;
  }
  // Also a frame without writes: earlier ones may still wait for a disk that was full.
  _file->Add(_frame, std::exchange(_changes, {}));
  return _file->WaitFor(_frame++);
}

void Store::OnCommitted(std::function<void()> callback) { _waiting.push_back({_frame, std::move(callback)}); }

void Store::Poll() {
  if (_waiting.empty() || _lacksFile) return;
  const uint64_t committed = _file ? _file->committed() : _frame - 1;
  const auto firstLater =
      std::find_if(_waiting.begin(), _waiting.end(), [&](const Waiting& w) { return w.frame > committed; });
  // Callbacks may wait for further frames.
  std::vector<Waiting> due(std::make_move_iterator(_waiting.begin()), std::make_move_iterator(firstLater));
  _waiting.erase(_waiting.begin(), firstLater);
  for (const Waiting& waiting : due) {
    Guarded("Store, after a commit", waiting.callback);
  }
}

}  // namespace gems
