/*
 * Lets the Vorbis library read from a block of memory as if it were a file. The library calls back
 * into three static functions, which find the decoder through the pointer given at opening and
 * share its position. Reading samples and seeking in time go through the library and so end up
 * there.
 */
#include "engine/audio/OggDecoder.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <bit>
#include <cstdio>

OggDecoder::OggDecoder(std::string_view bytes) : bytes(bytes), file(std::make_unique<OggVorbis_File>()) {
  const ov_callbacks callbacks{&ReadBytes, &SeekBytes, nullptr, &TellBytes};
  // A failed open leaves nothing to clear, so dropping the file keeps the destructor from trying.
  if (ov_open_callbacks(this, file.get(), nullptr, 0, callbacks) != 0) file.reset();
}

OggDecoder::~OggDecoder() {
  if (file) ov_clear(file.get());
}

bool OggDecoder::IsOpen() const { return file && Channels() <= 2; }

int OggDecoder::Channels() const { return ov_info(file.get(), -1)->channels; }

int OggDecoder::SampleRate() const { return static_cast<int>(ov_info(file.get(), -1)->rate); }

double OggDecoder::Seconds() const { return ov_time_total(file.get(), -1); }

size_t OggDecoder::Read(std::span<int16_t> samples) {
  constexpr int kBigEndian = std::endian::native == std::endian::big;
  constexpr int kSigned = 1;
  size_t filled = 0;
  while (filled < samples.size()) {
    const std::span<int16_t> rest = samples.subspan(filled);
    // One call decodes a packet at most, often less than asked for, hence the loop.
    const long byteCount = ov_read(file.get(), reinterpret_cast<char*>(rest.data()),
                                   static_cast<int>(rest.size_bytes()), kBigEndian, sizeof(int16_t), kSigned, nullptr);
    // Zero is the end; an error is negative and ends the reading too.
    if (byteCount <= 0) break;
    filled += static_cast<size_t>(byteCount) / sizeof(int16_t);
  }
  return filled;
}

void OggDecoder::Seek(double seconds) { ov_time_seek(file.get(), seconds); }

size_t OggDecoder::ReadBytes(void* into, size_t size, size_t count, void* self) {
  auto& decoder = *static_cast<OggDecoder*>(self);
  // The copy stops at the end of the bytes by itself, but would throw from a position beyond it,
  // which SeekBytes refuses.
  const size_t copied = decoder.bytes.copy(static_cast<char*>(into), size * count, decoder.position);
  decoder.position += copied;
  return copied / size;
}

int OggDecoder::SeekBytes(void* self, int64_t offset, int origin) {
  auto& decoder = *static_cast<OggDecoder*>(self);
  const auto size = static_cast<int64_t>(decoder.bytes.size());
  if (origin == SEEK_CUR) offset += static_cast<int64_t>(decoder.position);
  if (origin == SEEK_END) offset += size;
  if (offset < 0 || offset > size) return -1;
  decoder.position = static_cast<size_t>(offset);
  return 0;
}

long OggDecoder::TellBytes(void* self) { return static_cast<long>(static_cast<OggDecoder*>(self)->position); }
