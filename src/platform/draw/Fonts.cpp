/*
 * Turns characters into placed glyphs and glyphs into white bitmaps, with HarfBuzz for the placing
 * and FreeType for the drawing. A face is an index into one growing list: the project's own fonts
 * come first, and others are appended when a character is found in none of those loaded so far.
 * Glyph numbers mean something only together with the face that they were shaped with, so both
 * have to go on to the drawing. The buffer, the stroker and the size set in a face are shared by
 * all calls.
 */
#include "platform/draw/Fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <stdexcept>
#include <unordered_map>

#include "platform/base/Log.h"

namespace gems {
namespace {

// The value of a Font is used as an index into these, so their order has to match it.
constexpr const char* kOwnFonts[] = {"/usr/share/fonts/opentype/dosis/Dosis-ExtraBold.otf",
                                     "/usr/share/fonts/opentype/dosis/Dosis-Bold.otf"};
constexpr const char* kFirstOthers[] = {"/usr/share/fonts/truetype/noto/NotoSans-Bold.ttf",
                                        "/usr/share/fonts/truetype/dejavu/DejaVuSans-Bold.ttf",
                                        "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc",
                                        "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf"};
constexpr const char* kOtherFolder = "/usr/share/fonts/truetype/noto";

struct LoadedFace {
  FT_Face face;
  hb_font_t* shaper;
};

// Three passes of a moving mean come close to a Gaussian blur.
void Blur(std::vector<uint8_t>& alpha, int width, int height, float deviation) {
  // At least one pixel to each side, so even a tiny deviation blurs a little.
  const int reach = std::max(1, static_cast<int>(std::lround(deviation)));
  std::vector<int> line;
  // Blurs one row (step 1) or one column (step of a whole width) in place. It reads from a copy
  // with zeros at both ends, as values already written must not count again.
  const auto pass = [&](size_t start, size_t step, int count) {
    line.assign(size_t(count + 2 * reach + 1), 0);
    for (int i = 0; i < count; ++i) line[size_t(i + reach)] = alpha[start + size_t(i) * step];
    int sum = 0;
    for (int i = 0; i < 2 * reach; ++i) sum += line[size_t(i)];
    for (int i = 0; i < count; ++i) {
      sum += line[size_t(i + 2 * reach)];
      // The window reaches equally far to both sides, and adding half its size rounds to the
      // nearest. With a reach of 1, the values 0, 255, 0 give (255 + 1) / 3 = 85 in the middle.
      alpha[start + size_t(i) * step] = static_cast<uint8_t>((sum + reach) / (2 * reach + 1));
      sum -= line[size_t(i)];
    }
  };
  for (int round = 0; round < 3; ++round) {
    for (int y = 0; y < height; ++y) pass(size_t(y) * size_t(width), 1, width);
    for (int x = 0; x < width; ++x) pass(size_t(x), size_t(width), height);
  }
}

}  // namespace

struct Fonts::Library {
  FT_Library freetype = nullptr;
  FT_Stroker stroker = nullptr;
  hb_buffer_t* buffer = hb_buffer_create();
  std::vector<LoadedFace> faces;
  std::vector<std::string> otherFiles;        // the last one is loaded next
  std::unordered_map<uint32_t, Face> others;  // characters that the project's fonts lack

  bool Load(const std::string& file) {
    FT_Face face;
    if (FT_New_Face(freetype, file.c_str(), 0, &face) != 0) return false;
    hb_blob_t* blob = hb_blob_create_from_file(file.c_str());
    // The same file and the same index as for FreeType, so that a glyph number from shaping fits
    // the face that draws it.
    hb_face_t* shaperFace = hb_face_create(blob, 0);
    faces.push_back({face, hb_font_create(shaperFace)});
    // The font holds its own reference to the face, and the face one to the blob; only ours are
    // given up here.
    hb_face_destroy(shaperFace);
    hb_blob_destroy(blob);
    return true;
  }

  void ListOthers() {
    std::error_code none;
    for (const auto& entry : std::filesystem::directory_iterator(kOtherFolder, none)) {
      const std::string name = entry.path().filename();
      if (name.starts_with("NotoSans") && name.ends_with("-Bold.ttf")) otherFiles.push_back(entry.path());
    }
    // Files are taken from the back, so all is stored in reverse: the preferred ones come out
    // first, in their written order, then those of the folder alphabetically.
    std::ranges::sort(otherFiles, std::greater());
    otherFiles.insert(otherFiles.end(), std::rbegin(kFirstOthers), std::rend(kFirstOthers));
  }
  bool LoadNextOther() {
    // A file that can't be opened is dropped for good, and the next one gets its turn.
    while (!otherFiles.empty()) {
      const std::string file = std::move(otherFiles.back());
      otherFiles.pop_back();
      if (Load(file)) return true;
    }
    return false;
  }
};

Fonts& Fonts::Get() {
  static Fonts fonts;
  return fonts;
}

Fonts::Fonts() : _library(std::make_unique<Library>()) {
  FT_Init_FreeType(&_library->freetype);
  FT_Stroker_New(_library->freetype, &_library->stroker);
  for (const char* file : kOwnFonts)
    if (!_library->Load(file)) throw std::runtime_error(std::string("the font is missing: ") + file);
  _library->ListOthers();
}

Fonts::~Fonts() {
  // The shaper's font and the faces go before the library that the faces belong to.
  for (const LoadedFace& face : _library->faces) {
    hb_font_destroy(face.shaper);
    FT_Done_Face(face.face);
  }
  hb_buffer_destroy(_library->buffer);
  FT_Stroker_Done(_library->stroker);
  FT_Done_FreeType(_library->freetype);
}

bool Fonts::Has(Face face, uint32_t character) const {
  return FT_Get_Char_Index(_library->faces[face].face, character) != 0;
}

Fonts::Face Fonts::FaceFor(Font font, uint32_t character) {
  const Face own = static_cast<Face>(font);
  if (Has(own, character)) return own;
  const auto known = _library->others.find(character);
  if (known != _library->others.end()) return known->second;
  Face found = own;
  // Looks through the other fonts already loaded, then loads one more whenever the list is used
  // up. Each success appends exactly one face, so the index is valid again.
  for (size_t face = std::size(kOwnFonts); found == own; ++face) {
    if (face == _library->faces.size() && !_library->LoadNextOther()) break;
    if (Has(static_cast<Face>(face), character)) found = static_cast<Face>(face);
  }
  // Also remembered if no font has the character; otherwise each request would search them all
  // again.
  return _library->others[character] = found;
}

bool Fonts::Shape(Face face, std::span<const uint32_t> text, Spacing spacing, std::vector<Shaped>& result) {
  hb_font_t* shaper = _library->faces[face].shaper;
  hb_buffer_t* buffer = _library->buffer;
  hb_buffer_clear_contents(buffer);
  const int length = static_cast<int>(text.size());
  // Each character gets its index in the text as its cluster, which later tells which character a
  // glyph came from.
  hb_buffer_add_codepoints(buffer, text.data(), length, 0, length);
  hb_buffer_guess_segment_properties(buffer);
  // Letters of one word may have different colours, and a counter must not jump when two letters join.
  const hb_feature_t features[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, ~0u},
                                   {HB_TAG('k', 'e', 'r', 'n'), 0, 0, ~0u}};
  // The count picks from the front of the list: ligatures are always off, kerning only for even
  // spacing.
  hb_shape(shaper, buffer, features, spacing == Spacing::Even ? 2 : 1);

  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
  // Positions are in units of the font; divided by its units per em they fit any size. An advance
  // of 500 with 1000 units becomes 0.5, which is 10 pixels at size 20.
  const float unit = 1 / float(hb_face_get_upem(hb_font_get_face(shaper)));
  result.clear();
  for (unsigned i = 0; i < count; ++i)
    result.push_back({glyphs[i].codepoint, glyphs[i].cluster, float(positions[i].x_offset) * unit,
                      float(positions[i].y_offset) * unit, float(positions[i].x_advance) * unit});
  // True for text such as Arabic or Hebrew, whose glyphs come in the order on the screen, with the
  // last character first.
  return HB_DIRECTION_IS_BACKWARD(hb_buffer_get_direction(buffer));
}

Fonts::Drawing Fonts::Draw(Face index, uint32_t glyph, float size, float shift, float outline, float blur) {
  FT_Face face = _library->faces[index].face;
  // FreeType counts in 64ths, and at 72 dpi a point is a pixel: size 20 becomes 1280. Never less
  // than 1, as a size of 0 isn't a usable one.
  FT_Set_Char_Size(face, 0, std::max<FT_F26Dot6>(std::lround(size * 64), 1), 72, 72);
  FT_Glyph shape;
  if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return {};
  if (FT_Get_Glyph(face->glyph, &shape) != 0) return {};
  if (outline > 0) {
    FT_Stroker_Set(_library->stroker, std::lround(outline * 64), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    // Takes the outer border, so the result is the glyph grown by the outline, filled inside. It
    // replaces the glyph it was made from.
    FT_Glyph_StrokeBorder(&shape, _library->stroker, false, true);
  }
  // A shift by parts of a pixel goes into the rendering itself: 0.5 becomes 32.
  FT_Vector origin{std::lround(shift * 64), 0};
  if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, &origin, true) != 0) {
    FT_Done_Glyph(shape);
    return {};
  }

  const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(shape);
  const FT_Bitmap& bitmap = drawn->bitmap;
  // Room for the blur to run out. A blur of 4 has a deviation of 2, so three passes spread by 6
  // pixels, and the margin is 8.
  const int margin = blur > 0 ? static_cast<int>(std::ceil(blur * 1.5f)) + 2 : 0;
  const int width = static_cast<int>(bitmap.width) + 2 * margin,
            height = static_cast<int>(bitmap.rows) + 2 * margin;
  Drawing drawing;
  if (bitmap.width > 0 && bitmap.rows > 0) {
    std::vector<uint8_t> alpha(size_t(width) * size_t(height));
    // Rows of the bitmap lie a pitch apart, which may differ from its width.
    for (int y = 0; y < static_cast<int>(bitmap.rows); ++y)
      std::copy_n(bitmap.buffer + y * bitmap.pitch, bitmap.width,
                  alpha.begin() + std::ptrdiff_t(y + margin) * width + margin);
    if (blur > 0) Blur(alpha, width, height, blur / 2);
    drawing.pixels = Pixels(width, height);
    std::ranges::fill(drawing.pixels.bytes, uint8_t{255});
    for (size_t i = 0; i < alpha.size(); ++i) drawing.pixels.bytes[i * 4 + 3] = alpha[i];
    // The margin moves the corner outwards: left grows to the right, but top is measured upwards
    // from the baseline, hence the plus.
    drawing.left = drawn->left - margin;
    drawing.top = drawn->top + margin;
  }
  FT_Done_Glyph(shape);
  return drawing;
}

}  // namespace gems
