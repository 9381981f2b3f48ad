#pragma once

#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "platform/draw/Pixels.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace gems {

class Batch;

// Pictures, shapes and letters side by side on a few large textures. When they are full, what has not been
// drawn for the longest time makes room.
class Atlas {
 public:
  static constexpr int kPageSize = 2048;
  static constexpr int kLargest = kPageSize - 8;  // in both directions

  // Names a picture in the atlas; it goes stale when the picture has made room for others.
  using Slot = uint64_t;
  static constexpr Slot kNone = 0;

  // So many columns and rows of a picture show nothing. Figures are put together from parts as large as the
  // whole.
  struct Margins {
    int16_t left = 0, top = 0, right = 0, bottom = 0;
  };

  // Coordinates are texture coordinates of the picture without the pixel that surrounds it.
  struct Place {
    float left, top, right, bottom;
    uint32_t lastUsed;
    uint16_t page;
    int16_t x, y, width, height;
    bool ready;  // off while its pixels are still being made
    Margins margins;
  };

  Atlas(SDL_Renderer* renderer, Batch& batch);
  ~Atlas();
  Atlas(const Atlas&) = delete;

  void NextFrame() { ++_frame; }
  uint32_t frame() const { return _frame; }

  // One pixel of surroundings is stored as well, so that edges are smooth when they lie between pixels:
  // transparent, or for pictures that repeat the opposite edge.
  Slot Add(const Pixels& pixels, bool repeats = false);
  // The same for pictures that take a while: they are made all at once on several threads, when Finish is
  // called. That waits for them, but no longer than `patience`; what comes later is empty until then.
  std::optional<std::chrono::milliseconds> patience;
  Slot AddLater(int width, int height, bool repeats, std::function<Pixels()> make);
  void Finish();
  // Where the picture is, or nothing when it has gone. What is used in a frame stays at least until the next.
  const Place* Use(Slot slot) {
    const uint32_t index = static_cast<uint32_t>(slot);
    if (index >= _entries.size() || _entries[index].generation != static_cast<uint32_t>(slot >> 32))
      return nullptr;
    _entries[index].place.lastUsed = _frame;
    return &_entries[index].place;
  }

  bool Holds(Slot slot) const {
    const uint32_t index = static_cast<uint32_t>(slot);
    return index < _entries.size() && _entries[index].generation == static_cast<uint32_t>(slot >> 32);
  }

  SDL_Texture* Texture(int page) const { return _pages[page].texture; }
  int pageCount() const { return static_cast<int>(_pages.size()); }
  // Every page has a white spot, so plain colours need no texture of their own.
  static constexpr float kWhite = 2.0f / kPageSize;

 private:
  struct Entry {
    Place place;
    uint32_t generation = 0;  // 0: unused
  };
  // Pages are divided into shelves from top to bottom, and shelves into spans from left to right.
  struct Span {
    int x, width;
    bool free;
  };
  struct Shelf {
    int y, height;
    std::vector<Span> spans;
    bool empty() const { return spans.size() == 1 && spans[0].free; }
  };
  struct Page {
    SDL_Texture* texture;
    std::vector<Shelf> shelves;
  };
  struct Spot {
    int page, x, y;
  };

  struct Later {
    Slot slot;
    bool repeats;
    std::function<Pixels()> make;
    Pixels pixels;
    Margins margins;
    bool uploaded = false, cleared = false;
  };
  struct Workshop;

  Slot Reserve(int width, int height);
  void Upload(Slot slot, const Pixels& pixels, bool repeats);
  void Clear(Slot slot);
  void AddPage();
  bool FindSpot(int width, int height, Spot& spot);
  Spot MakeSpot(int width, int height);
  void Remove(Entry& entry);
  bool RemoveOldest(uint32_t unusedFrames);

  SDL_Renderer* _renderer;
  Batch& _batch;
  uint32_t _frame = 1, _lastGeneration = 0, _waitedIn = 0;
  std::vector<Page> _pages;
  std::vector<Entry> _entries;
  std::vector<uint32_t> _unusedEntries;
  std::vector<uint8_t> _upload;
  std::vector<Later> _later;
  std::vector<std::unique_ptr<Workshop>> _workshops;
};

// Changes straight alpha into what the atlas and the painter's other textures store.
void Premultiply(uint8_t* pixels, size_t count);

}  // namespace gems
