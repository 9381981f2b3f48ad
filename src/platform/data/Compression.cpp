/*
 * Packs and unpacks whole Brotli streams in memory; unpacking goes piece by piece, so that the
 * limit is checked before a piece is added.
 */
#include "platform/data/Compression.h"

#include <brotli/decode.h>
#include <brotli/encode.h>

#include <memory>
#include <stdexcept>

namespace gems {

std::string BrotliDecompress(std::string_view bytes, size_t limit) {
  const std::unique_ptr<BrotliDecoderState, decltype(&BrotliDecoderDestroyInstance)> decoder(
      BrotliDecoderCreateInstance(nullptr, nullptr, nullptr), &BrotliDecoderDestroyInstance);
  const auto* input = reinterpret_cast<const uint8_t*>(bytes.data());
  size_t inputLeft = bytes.size();
  std::string content;
  while (true) {
    size_t unused = 0;
    // Without an output buffer the decoder keeps its output inside until it is taken below. When
    // it has to stop for that, the loop simply runs again.
    const BrotliDecoderResult result =
        BrotliDecoderDecompressStream(decoder.get(), &inputLeft, &input, &unused, nullptr, nullptr);
    if (result == BROTLI_DECODER_RESULT_ERROR) throw std::runtime_error("Damaged Brotli data");

    size_t length = 0;
    const uint8_t* output = BrotliDecoderTakeOutput(decoder.get(), &length);
    // The subtraction cannot wrap, since content never grows beyond the limit; a sum of both sizes
    // could.
    if (length > limit - content.size()) throw std::runtime_error("Brotli data unpacks to more than allowed");
    content.append(reinterpret_cast<const char*>(output), length);

    if (result == BROTLI_DECODER_RESULT_SUCCESS && !BrotliDecoderHasMoreOutput(decoder.get())) return content;
    // All input was handed over at once, so a wish for more means that the stream stops early.
    if (result == BROTLI_DECODER_RESULT_NEEDS_MORE_INPUT) throw std::runtime_error("Brotli data is cut off");
  }
}

std::string BrotliCompress(std::string_view content) {
  size_t size = BrotliEncoderMaxCompressedSize(content.size());
  std::string bytes(size, '\0');
  const bool done = BrotliEncoderCompress(BROTLI_MAX_QUALITY, BROTLI_MAX_WINDOW_BITS, BROTLI_MODE_TEXT,
                                          content.size(), reinterpret_cast<const uint8_t*>(content.data()),
                                          &size, reinterpret_cast<uint8_t*>(bytes.data()));
  if (!done) throw std::runtime_error("Brotli compression failed");
  // The encoder has replaced the worst-case size by the length it really used.
  bytes.resize(size);
  return bytes;
}

}  // namespace gems
