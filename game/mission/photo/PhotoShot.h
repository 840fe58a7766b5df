#pragma once

#include <memory>

#include "game/mission/photo/PhotoRules.h"

class Texture;
struct Image;

enum class PhotoError {
  None,
  Target,   // no subject was in sight
  Closer,   // one was, but the zoom lay below the mission's window
  Farther,  // or above it
  Frame,    // one was, but not in the frame
  Head,     // only without all of his head
  Hidden,   // his head or most of him was behind something, or somebody
  Taken,    // only one in the frame of whom no further picture is wanted
  Early,    // one was, but not in his moment
};

// What a press of the shutter has brought: a picture of a subject with its score, or the reason why there is none.
struct PhotoShot {
  std::shared_ptr<Texture> picture{};
  PhotoElement element{};
  Vec2 middle{};         // of what is seen of the subject, as shares of the screen
  float height = 0;      // that it fills, likewise
  bool isWhole = false;  // nothing of that lies outside the frame
  int score = 0;
  bool isWanted = false;  // it is one of those that the mission asks for
  PhotoError error = PhotoError::None;
};

// The part around the subject, square and no larger than a card, to be kept.
Image KeepsakeOf(const PhotoShot& shot);
