#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace gems {

// Raises an error when the bytes are damaged or cut off, or when the content would be larger than the limit:
// a few bytes can unpack to gigabytes.
std::string BrotliDecompress(std::string_view bytes, size_t limit = size_t{256} << 20);

// As small as possible, which takes its time: for files made at build time.
std::string BrotliCompress(std::string_view content);

}  // namespace gems
