// Writes all sounds of the app into a folder: make_sounds <folder>

#include <cmath>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <iostream>

#include "Score.h"

namespace gems::sounds {
namespace {

// Writes the lowest byte first, as WAV files need it: 44100 in four bytes becomes 44 AC 00 00 in
// hex.
void Put(std::ostream& out, uint32_t number, int bytes) {
  for (int i = 0; i < bytes; ++i) out.put(static_cast<char>(number >> 8 * i));
}

bool Write(const std::filesystem::path& path, const Wave& wave) {
  const auto bytes = static_cast<uint32_t>(wave.samples.size() * 2);
  std::ofstream out(path, std::ios::binary);
  out << "RIFF";
  // This size counts what follows it: the 44 bytes of header less the first 8, plus the samples.
  Put(out, 36 + bytes, 4);
  out << "WAVEfmt ";
  Put(out, 16, 4);
  Put(out, 1, 2);  // plain samples
  Put(out, 1, 2);  // one channel
  Put(out, kSampleRate, 4);
  Put(out, kSampleRate * 2, 4);
  Put(out, 2, 2);
  Put(out, 16, 2);
  out << "data";
  Put(out, bytes, 4);
  // Negative samples wrap to a large unsigned number whose low two bytes are the right 16-bit
  // value. Samples must lie within -1 to 1, which Master's peak limit ensures.
  for (float sample : wave.samples) Put(out, static_cast<uint32_t>(std::lround(sample * 32767)), 2);
  // Also false if the file could not be opened.
  return out.good();
}

int WriteAll(const std::filesystem::path& folder) {
  std::filesystem::create_directories(folder);
  std::vector<Sound> sounds = Effects();
  sounds.push_back({"MusicLoop", Music()});
  sounds.push_back({"MusicFastLoop", FastMusic()});
  for (Sound& sound : sounds) {
    const std::filesystem::path path = folder / (std::string(sound.name) + ".wav");
    // The first failure ends the run, and files already written stay.
    if (Write(path, Master(std::move(sound.wave)))) continue;
    std::cerr << "Cannot write " << path << "\n";
    return 1;
  }
  return 0;
}

}  // namespace
}  // namespace gems::sounds

int main(int count, char** arguments) {
  if (count == 2) return gems::sounds::WriteAll(arguments[1]);
  std::cerr << "Usage: make_sounds <folder>\n";
  return 2;
}
