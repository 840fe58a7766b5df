#pragma once

#include <vector>

#include "engine/scene/TSingleton.h"

// The ghost festival.
class FestivalManager : public TSingleton<FestivalManager> {
 public:
  std::vector<int> halloScareProlist;  // the weights of the scares that may follow a ghost's picture

  // Draws one of them; 0 when there are none.
  int GetHalloPlayAni() const;

  DESCRIBE(FestivalManager, (Component), halloScareProlist)
};
