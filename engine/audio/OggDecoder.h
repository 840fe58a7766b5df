#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

struct OggVorbis_File;

// Turns Ogg Vorbis into 16-bit samples, piece by piece. The bytes must outlive it.
class OggDecoder {
 public:
  explicit OggDecoder(std::string_view bytes);
  ~OggDecoder();
  OggDecoder(const OggDecoder&) = delete;
  OggDecoder& operator=(const OggDecoder&) = delete;

  // False unless the bytes are a sound of one or two channels; nothing else may be called then.
  bool IsOpen() const;

  int Channels() const;
  int SampleRate() const;
  double Seconds() const;

  size_t Read(std::span<int16_t> samples);  // interleaved; fewer than asked for only at the end
  void Seek(double seconds);

 private:
  static size_t ReadBytes(void* into, size_t size, size_t count, void* self);
  static int SeekBytes(void* self, int64_t offset, int origin);
  static long TellBytes(void* self);

  std::string_view bytes;
  size_t position = 0;
  std::unique_ptr<OggVorbis_File> file;
};
