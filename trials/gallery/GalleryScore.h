#pragma once

#include "engine/base/Event.h"
#include "engine/scene/TSingleton.h"

// A manager: made when it is first asked for, with its data from content/managers, and kept through all scenes.
class GalleryScore : public TSingleton<GalleryScore> {
 public:
  int mostPoints = 0;  // that the board can show

  Event<> Changed;

  int Points() const;
  void Add(int points);

  DESCRIBE(GalleryScore, (Component), mostPoints)
};
