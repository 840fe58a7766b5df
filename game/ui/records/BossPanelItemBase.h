#pragma once

#include <functional>

#include "game/ui/records/ActionItemBase.h"

struct MissionEntity;

// What `BOSSPanel` is opened with.
struct BossPanelItemBase : ActionItemBase {
  const MissionEntity* bossEntity = nullptr;
  int bossChapter = 0;
  int curlevel = 0;
  bool pass = false;  // the boss has just been beaten: the window plays the victory
  std::function<void()> yesAction;
};
