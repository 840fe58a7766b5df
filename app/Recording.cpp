/*
 * Writes sound to a WAV file as floating-point samples in two channels. The constructor writes a
 * header that has no sizes yet and gives the mixer a recording device. Add then asks that device
 * for as much sound as the frame lasted and appends it, and the destructor goes back to the start
 * to fill in the sizes.
 */
#include "app/Recording.h"

#include <bit>
#include <cstdint>
#include <stdexcept>

#include "engine/audio/AudioDevice.h"
#include "engine/audio/AudioMixer.h"
#include "engine/base/Text.h"

namespace {

constexpr int kChannels = 2;

// As its fields lie in the file.
struct WavHeader {
  char riff[4] = {'R', 'I', 'F', 'F'};
  std::uint32_t fileSize = 0;
  char wave[4] = {'W', 'A', 'V', 'E'};
  char format[4] = {'f', 'm', 't', ' '};
  std::uint32_t formatSize = 16;
  std::uint16_t kind = 3;  // floating point
  std::uint16_t channels = kChannels;
  std::uint32_t rate = AudioDevice::kSampleRate;
  std::uint32_t bytesPerSecond = AudioDevice::kSampleRate * kChannels * sizeof(float);
  std::uint16_t bytesPerMoment = kChannels * sizeof(float);
  std::uint16_t bits = 8 * sizeof(float);
  char data[4] = {'d', 'a', 't', 'a'};
  std::uint32_t dataSize = 0;
};
// WAV files hold their numbers with the low byte first, and Write copies them straight from
// memory.
static_assert(std::endian::native == std::endian::little);

template <class T>
void Write(std::ofstream& file, const T* values, std::size_t count) {
  file.write(reinterpret_cast<const char*>(values), static_cast<std::streamsize>(count * sizeof(T)));
}

}  // namespace

Recording::Recording(const std::string& path) : file(path, std::ios::binary) {
  std::unique_ptr<AudioDevice> opened = AudioDevice::OpenRecorder();
  const WavHeader header;
  Write(file, &header, 1);
  if (!file || !opened) throw std::runtime_error(Format("The sound can't be recorded to {0}", path));
  // The mixer owns the device from the next line on, so the plain pointer has to be taken before
  // the move.
  device = opened.get();
  Audio().SetDevice(std::move(opened));
}

// The sizes are known only now.
Recording::~Recording() {
  WavHeader header;
  header.dataSize = static_cast<std::uint32_t>(file.tellp()) - sizeof header;
  // This size leaves out the first 8 bytes, the mark and the size itself: 1000 bytes of sound
  // behind the 44 of the header give 1036.
  header.fileSize = header.dataSize + sizeof header - 8;
  file.seekp(0);
  Write(file, &header, 1);
}

void Recording::Add(double seconds) {
  due += seconds;
  // At a rate of 44100, say, 1/64 of a second is 689.0625 moments: 689 are written, and the rest
  // stays in `due` for a later frame, so that the sound keeps up with the frames.
  const auto moments = static_cast<std::size_t>(due * AudioDevice::kSampleRate);
  due -= static_cast<double>(moments) / AudioDevice::kSampleRate;
  samples.resize(moments * kChannels);
  device->Record(samples);
  Write(file, samples.data(), samples.size());
}
