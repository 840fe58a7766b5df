/*
 * Reads the whole compressed file into memory and opens a decoder on it once, to prove it playable
 * and learn its length.
 */
#include "engine/audio/AudioClip.h"

#include "engine/audio/OggDecoder.h"
#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"

std::shared_ptr<AudioClip> AudioClip::Load(const std::string& path) {
  const std::vector<ResourceFile>& files = Resources().Locate(path, "sound");
  if (files.empty()) return nullptr;

  std::string bytes = Files().Read(files.front().path).value_or("");
  const OggDecoder decoder(bytes);
  // A length of zero, below zero or NaN fails too, since playing takes times modulo it.
  if (!decoder.IsOpen() || !(decoder.Seconds() > 0)) {
    Log::Error("{0} is missing, or no Ogg Vorbis sound of one or two channels", files.front().path);
    return nullptr;
  }
  return std::make_shared<AudioClip>(std::move(bytes), static_cast<float>(decoder.Seconds()));
}
