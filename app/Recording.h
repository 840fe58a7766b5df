#pragma once

#include <fstream>
#include <memory>
#include <string>
#include <vector>

class AudioDevice;

// Writes down what an off-screen run sounds like, as a WAV file: frame by frame, so that it fits the game's own time.
class Recording {
 public:
  // Opens the game's sound device. Throws when the file can't be written.
  explicit Recording(const std::string& path);
  ~Recording();

  void Add(double seconds);  // of what is to be heard since the last frame

 private:
  std::ofstream file;
  AudioDevice* device = nullptr;  // the mixer's
  std::vector<float> samples;
  double due = 0;  // seconds of sound that no whole sample has covered yet
};
