#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <variant>
#include <vector>

#include "platform/base/Current.h"

namespace gems {

class StoreFile;

// Everything that outlives the app: texts and numbers under text keys, one database file per edition.
//
// A write can be read at once. What a frame has written becomes one transaction when the frame ends, so that
// a killed app finds all of a frame or nothing of it; the store's own thread does the writing, and no frame
// waits for a disk. All functions belong to the main thread.
class Store : public Current<Store> {
 public:
  // Opens FOLDER/NAME.db with what was last committed. A damaged file is kept beside it under another name,
  // and the store begins with what can be read of it. Where nothing can be written it begins with what is
  // there, and keeps all changes in memory only. Fails when the file is open in another running app, and when
  // there is one that can't be read: nobody should find a new game in the place of his own.
  Store(const std::string& folder, std::string_view name);
  // Keeps everything in memory only.
  Store();
  // Writes what is left, like Flush.
  ~Store();

  bool Has(std::string_view key) const;
  // A missing key, and one that holds another kind of value, gives the fallback.
  std::string GetText(std::string_view key, std::string_view fallback = {}) const;
  int64_t GetInteger(std::string_view key, int64_t fallback = 0) const;
  float GetFloat(std::string_view key, float fallback = 0) const;

  void SetText(std::string_view key, std::string text);
  void SetInteger(std::string_view key, int64_t number);
  void SetFloat(std::string_view key, float number);
  void Delete(std::string_view key);

  // Ends a frame: hands its writes to the store's thread.
  void CommitFrame();
  // Ends the frame and returns when everything is on disk: for the moments after which the app may be gone.
  // False when the disk refused; the writes are then kept and tried again with the next ones.
  bool Flush();

  // Calls back from the first Poll after everything written so far is on disk.
  void OnCommitted(std::function<void()> callback);
  void Poll();

  // Where the damaged file was put, if there was one.
  const std::optional<std::string>& damagedFile() const { return _damagedFile; }

 private:
  friend class StoreFile;

  using Value = std::variant<std::string, int64_t, float>;
  struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  template <typename T>
  using ByKey = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;
  // None deletes the key.
  using Changes = ByKey<std::optional<Value>>;

  struct Waiting {
    uint64_t frame;
    std::function<void()> callback;
  };

  const Value* Find(std::string_view key) const;
  void Set(std::string_view key, Value value);

  ByKey<Value> _values;
  Changes _changes;  // of this frame
  uint64_t _frame = 1;
  std::vector<Waiting> _waiting;  // in the order of their frames
  std::optional<std::string> _damagedFile;
  std::unique_ptr<StoreFile> _file;  // None: in memory only.
  bool _lacksFile = false;           // It should have one: nobody hears that anything is saved.
};

}  // namespace gems
