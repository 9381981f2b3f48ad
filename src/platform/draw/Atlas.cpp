/*
 * Packs pictures into shelves on texture pages and takes back the room of those not drawn lately.
 * Add reserves a place and uploads at once; AddLater only reserves, and Finish gives what has
 * gathered to a Workshop, whose threads make the pixels while the uploads stay on the caller's
 * thread. A slot carries the generation of its entry, so pixels that arrive after their picture
 * was removed are dropped. Spots on a page include a border of one pixel on each side, which is
 * why sizes grow by 2.
 */
#include "platform/draw/Atlas.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <cstring>
#include <mutex>
#include <stdexcept>
#include <thread>
#include <utility>

#include "platform/draw/Batch.h"

namespace gems {
namespace {

constexpr int kPageLimit = 6;              // 16 MB each
constexpr uint32_t kIdleFrames = 20 * 60;  // unused for so long: goes before a new page is made

// Few different heights, so that a place can be taken over by others.
int ShelfHeight(int height) {
  // Rounds up to steps of 4, 16 or 64: 30 becomes 32, 70 becomes 80 and 300 becomes 320.
  const int step = height <= 64 ? 4 : height <= 256 ? 16 : 64;
  return std::min((height + step - 1) / step * step, Atlas::kPageSize);
}

Atlas::Margins MarginsOf(const Pixels& pixels) {
  const auto isEmpty = [&](int x, int y, int stepX, int stepY, int count) {
    for (int i = 0; i < count; ++i)
      if (pixels.At(x + i * stepX, y + i * stepY)[3] != 0) return false;
    return true;
  };
  const auto count = [](int most, const auto& isEmptyAt) {
    int empty = 0;
    while (empty < most && isEmptyAt(empty)) ++empty;
    return static_cast<int16_t>(empty);
  };
  const int width = pixels.width, height = pixels.height;
  Atlas::Margins margins;
  margins.top = count(height, [&](int i) { return isEmpty(0, i, 1, 0, width); });
  // A picture that is empty throughout gets no margins at all. Past this line some pixel shows, so
  // the other three counts stop before the full size.
  if (margins.top == height) return {};
  margins.bottom = count(height, [&](int i) { return isEmpty(0, height - 1 - i, 1, 0, width); });
  margins.left = count(width, [&](int i) { return isEmpty(i, 0, 0, 1, height); });
  margins.right = count(width, [&](int i) { return isEmpty(width - 1 - i, 0, 0, 1, height); });
  return margins;
}

}  // namespace

void Premultiply(uint8_t* pixels, size_t count) {
  for (uint8_t* p = pixels; p != pixels + count * 4; p += 4) {
    const int alpha = p[3];
    if (alpha == 255) continue;
    // Adding 127 rounds to the nearest: 200 at alpha 128 gives 25727 / 255 = 100.
    for (int i = 0; i < 3; ++i) p[i] = static_cast<uint8_t>((p[i] * alpha + 127) / 255);
  }
}

Atlas::Atlas(SDL_Renderer* renderer, Batch& batch) : _renderer(renderer), _batch(batch) { AddPage(); }

Atlas::~Atlas() {
  for (const Page& page : _pages) SDL_DestroyTexture(page.texture);
}

// The white spot's span belongs to no entry, so it is never freed, and its shelf never counts as
// empty or merges with the one below.
void Atlas::AddPage() {
  SDL_Texture* texture =
      SDL_CreateTexture(_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, kPageSize, kPageSize);
  if (!texture) throw std::runtime_error(std::string("no memory for pictures: ") + SDL_GetError());
  _batch.Prepare(texture);
  // Nothing around the white spot: it must not show at the edge of the pictures beside it.
  Pixels white(5, 5);
  for (int y = 0; y < 4; ++y) std::memset(white.At(0, y), 255, 4 * 4);
  const SDL_Rect corner{0, 0, white.width, white.height};
  SDL_UpdateTexture(texture, &corner, white.bytes.data(), white.width * 4);
  // The first shelf is the white spot's.
  _pages.push_back(
      {texture,
       {{0, 5, {{0, 5, false}, {5, kPageSize - 5, true}}}, {5, kPageSize - 5, {{0, kPageSize, true}}}}});
}

Atlas::Slot Atlas::Add(const Pixels& pixels, bool repeats) {
  const Slot slot = Reserve(pixels.width, pixels.height);
  Upload(slot, pixels, repeats);
  return slot;
}

Atlas::Slot Atlas::AddLater(int width, int height, bool repeats, std::function<Pixels()> make) {
  const Slot slot = Reserve(width, height);
  if (slot == kNone) return slot;
  // Without patience Finish waits until the pixels are there, so the place counts as ready from
  // the start.
  _entries[static_cast<uint32_t>(slot)].place.ready = !patience;
  _later.push_back({slot, repeats, std::move(make), {}});
  return slot;
}

// Makes some pictures at once; whoever waits for them is told of each.
struct Atlas::Workshop {
  explicit Workshop(std::vector<Later> all) : pictures(std::move(all)), made(pictures.size()) {
    const size_t count = std::min<size_t>(pictures.size(), std::max(1u, std::thread::hardware_concurrency()));
    for (size_t i = 0; i < count; ++i) threads.emplace_back([this] { Work(); });
  }

  // No further picture is begun; the threads finish the one in hand and are joined when their
  // vector is destroyed.
  ~Workshop() { next = pictures.size(); }

  // The counter gives each picture to one thread, so its pixels are written without the lock. Its
  // mark in made is set afterwards under the lock, and Finish touches the pixels only once IsMade
  // has seen that mark; in another order it could upload a half-made picture.
  void Work() {
    for (size_t i; (i = next++) < pictures.size();) {
      pictures[i].pixels = pictures[i].make();
      if (!pictures[i].repeats) pictures[i].margins = MarginsOf(pictures[i].pixels);
      std::lock_guard lock(mutex);
      made[i] = true;
      ++madeCount;
      changed.notify_one();
    }
  }
  void Wait(const std::optional<std::chrono::steady_clock::time_point>& until) {
    std::unique_lock lock(mutex);
    const auto isDone = [this] { return madeCount == pictures.size(); };
    until ? static_cast<void>(changed.wait_until(lock, *until, isDone)) : changed.wait(lock, isDone);
  }
  bool IsMade(size_t picture) {
    std::lock_guard lock(mutex);
    return made[picture];
  }

  std::vector<Later> pictures;
  std::atomic<size_t> next = 0;
  std::mutex mutex;
  std::condition_variable changed;
  std::vector<bool> made;
  size_t madeCount = 0;
  std::vector<std::jthread> threads;  // last: they end before the rest goes
};

void Atlas::Finish() {
  if (!_later.empty()) _workshops.push_back(std::make_unique<Workshop>(std::exchange(_later, {})));
  if (_workshops.empty()) return;
  // Once a frame, however often something is drawn in it.
  std::optional<std::chrono::steady_clock::time_point> until;
  // All workshops share one deadline. With a patience of 8 ms, the first call in a frame that
  // finds work waits up to 8 ms, and later calls in that frame only collect what is already made.
  if (patience) {
    until = std::chrono::steady_clock::now();
    if (std::exchange(_waitedIn, _frame) != _frame) *until += *patience;
  }
  std::erase_if(_workshops, [&](const std::unique_ptr<Workshop>& workshop) {
    workshop->Wait(until);
    bool isDone = true;
    for (size_t i = 0; i < workshop->pictures.size(); ++i) {
      Later& picture = workshop->pictures[i];
      if (picture.uploaded) continue;
      if (workshop->IsMade(i)) {
        Upload(picture.slot, picture.pixels, picture.repeats);
        // Upload ignores a stale slot by itself, but this write needs its own check: the entry may
        // belong to another picture by now.
        if (Holds(picture.slot))
          _entries[static_cast<uint32_t>(picture.slot)].place.margins = picture.margins;
        if (picture.cleared) _batch.ForgetStills();  // it has been drawn empty
        picture.uploaded = true;
        picture.pixels = {};
      } else {
        isDone = false;
        if (!std::exchange(picture.cleared, true)) Clear(picture.slot);
      }
    }
    return isDone;
  });
}

// What was there before must not be seen.
void Atlas::Clear(Slot slot) {
  if (!Holds(slot)) return;
  const Place& place = _entries[static_cast<uint32_t>(slot)].place;
  const int width = place.width + 2, height = place.height + 2;
  _upload.assign(size_t(width) * size_t(height) * 4, 0);
  const SDL_Rect area{place.x, place.y, width, height};
  SDL_UpdateTexture(Texture(place.page), &area, _upload.data(), width * 4);
}

Atlas::Slot Atlas::Reserve(int width, int height) {
  if (width <= 0 || height <= 0 || width > kLargest || height > kLargest) return kNone;
  // Comes before the choice of an entry, since making room may remove pictures and put their
  // entries into _unusedEntries.
  const Spot spot = MakeSpot(width + 2, height + 2);
  if (_unusedEntries.empty()) {
    _unusedEntries.push_back(static_cast<uint32_t>(_entries.size()));
    // This may move all entries, so pointers from Use don't survive it.
    _entries.emplace_back();
  }
  const uint32_t index = _unusedEntries.back();
  _unusedEntries.pop_back();
  Entry& entry = _entries[index];
  entry.generation = ++_lastGeneration;
  const float texel = 1.0f / kPageSize;
  entry.place = {.left = float(spot.x + 1) * texel,
                 .top = float(spot.y + 1) * texel,
                 .right = float(spot.x + 1 + width) * texel,
                 .bottom = float(spot.y + 1 + height) * texel,
                 .lastUsed = _frame,
                 .page = static_cast<uint16_t>(spot.page),
                 .x = static_cast<int16_t>(spot.x),
                 .y = static_cast<int16_t>(spot.y),
                 .width = static_cast<int16_t>(width),
                 .height = static_cast<int16_t>(height),
                 .ready = true,
                 .margins = {}};
  return uint64_t{entry.generation} << 32 | index;
}

void Atlas::Upload(Slot slot, const Pixels& pixels, bool repeats) {
  const Place* place = Use(slot);
  if (!place) return;
  const int width = place->width + 2, height = place->height + 2;
  // A rasteriser may round a size differently.
  const int givenWidth = std::min<int>(pixels.width, place->width);
  const int givenHeight = std::min<int>(pixels.height, place->height);
  _upload.assign(size_t(width) * size_t(height) * 4, 0);
  const auto row = [&](int y) { return &_upload[size_t(y) * size_t(width) * 4]; };
  for (int y = 0; y < givenHeight; ++y) std::memcpy(row(y + 1) + 4, pixels.At(0, y), size_t(givenWidth) * 4);
  // Missing columns repeat the last given one, then the edges wrap: a picture 10 wide has a buffer
  // of 12, where column 0 copies column 10 and column 11 copies column 1. The outer rows come
  // after the columns, so that the corners wrap too.
  if (repeats) {
    for (int y = 1; y < height - 1; ++y) {
      for (int x = givenWidth; x < width - 2; ++x) std::memcpy(row(y) + (x + 1) * 4, row(y) + x * 4, 4);
      std::memcpy(row(y), row(y) + (width - 2) * 4, 4);
      std::memcpy(row(y) + (width - 1) * 4, row(y) + 4, 4);
    }
    std::memcpy(row(0), row(height - 2), size_t(width) * 4);
    std::memcpy(row(height - 1), row(1), size_t(width) * 4);
  }
  if (_batch.premultiplied()) Premultiply(_upload.data(), size_t(width) * size_t(height));
  const SDL_Rect area{place->x, place->y, width, height};
  SDL_UpdateTexture(Texture(place->page), &area, _upload.data(), width * 4);
  _entries[static_cast<uint32_t>(slot)].place.ready = true;
}

// Goes from the mildest step to the hardest: free room, then pictures idle for 1200 frames, then,
// at the page limit, those not used in this frame or the last. In frame 100 one last used in 98
// may go, one from 99 stays. The limit gives way when pictures in use fill all pages.
Atlas::Spot Atlas::MakeSpot(int width, int height) {
  Spot spot;
  if (FindSpot(width, height, spot)) return spot;
  while (RemoveOldest(kIdleFrames))
    if (FindSpot(width, height, spot)) return spot;
  if (pageCount() >= kPageLimit) {
    while (RemoveOldest(2))
      if (FindSpot(width, height, spot)) return spot;
  }
  AddPage();
  // This finds room on the new page at the latest: Reserve lets through at most 2042 with the
  // border, and a free shelf of 2048 by 2043 is there.
  FindSpot(width, height, spot);
  return spot;
}

// Takes the first page with a match, and on it the lowest shelf that fits. A spot 30 high rounds
// to 32: a shelf in use may be 30 to 32 high, but not 48, which would waste room.
bool Atlas::FindSpot(int width, int height, Spot& spot) {
  const int wanted = ShelfHeight(height);
  for (int index = 0; index < pageCount(); ++index) {
    std::vector<Shelf>& shelves = _pages[size_t(index)].shelves;
    Shelf* best = nullptr;
    for (Shelf& shelf : shelves) {
      // A shelf in use serves what is nearly as high; an empty one serves all.
      if (shelf.height < height || (!shelf.empty() && shelf.height > wanted)) continue;
      if (best && best->height <= shelf.height) continue;
      if (std::ranges::any_of(shelf.spans,
                              [&](const Span& span) { return span.free && span.width >= width; }))
        best = &shelf;
    }
    if (!best) continue;

    if (best->empty() && best->height > wanted) {
      // Cuts the empty shelf in two: of 2043 rows at y 5 the spot keeps 32, and the other 2011
      // become an empty shelf at 37.
      const Shelf rest{best->y + wanted, best->height - wanted, {{0, kPageSize, true}}};
      best->height = wanted;
      // The insertion may move the shelves, so best is found again as the one before the new
      // shelf.
      best = &*shelves.insert(shelves.begin() + (best - shelves.data()) + 1, rest) - 1;
    }
    const auto span =
        std::ranges::find_if(best->spans, [&](const Span& s) { return s.free && s.width >= width; });
    spot = {index, span->x, best->y};
    const Span rest{span->x + width, span->width - width, true};
    span->width = width, span->free = false;
    if (rest.width > 0) best->spans.insert(span + 1, rest);
    return true;
  }
  return false;
}

// Removes the one that has been unused for the longest time, if that is long enough.
bool Atlas::RemoveOldest(uint32_t unusedFrames) {
  Entry* oldest = nullptr;
  for (Entry& entry : _entries) {
    // The unsigned difference stays right when the frame counter wraps around.
    if (entry.generation == 0 || _frame - entry.place.lastUsed < unusedFrames) continue;
    if (!oldest || entry.place.lastUsed < oldest->place.lastUsed) oldest = &entry;
  }
  if (!oldest) return false;
  Remove(*oldest);
  return true;
}

// Joins free neighbours at once, so that no two free spans lie side by side; Shelf::empty relies
// on that, as it looks for a single free span. The right neighbour goes first, because erasing it
// leaves span valid.
void Atlas::Remove(Entry& entry) {
  std::vector<Shelf>& shelves = _pages[entry.place.page].shelves;
  const auto shelf = std::ranges::find(shelves, int{entry.place.y}, &Shelf::y);
  std::vector<Span>& spans = shelf->spans;
  auto span = std::ranges::find(spans, int{entry.place.x}, &Span::x);
  span->free = true;
  if (span + 1 != spans.end() && span[1].free) {
    span->width += span[1].width;
    spans.erase(span + 1);
  }
  if (span != spans.begin() && span[-1].free) {
    span[-1].width += span->width;
    spans.erase(span);
  }
  // Empty shelves join in the same way, which makes room for high pictures again: 32 rows at 5 and
  // 2011 at 37 become 2043 at 5.
  if (shelf->empty()) {
    auto merged = shelf;
    if (merged + 1 != shelves.end() && merged[1].empty()) {
      merged->height += merged[1].height;
      shelves.erase(merged + 1);
    }
    if (merged != shelves.begin() && merged[-1].empty()) {
      merged[-1].height += merged->height;
      shelves.erase(merged);
    }
  }
  _batch.ForgetStills();  // another picture may lie there soon
  entry.generation = 0;
  // The index comes from the address, so entry must be an element of _entries and not a copy.
  _unusedEntries.push_back(static_cast<uint32_t>(&entry - _entries.data()));
}

}  // namespace gems
