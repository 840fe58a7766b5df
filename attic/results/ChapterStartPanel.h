#pragma once

#include <functional>

#include "game/ui/FairyUIBase.h"

struct MissionEntity;

struct ChapterStartPanelItem : ActionItemBase {
  std::function<void()> closeAction;             // may be empty
  const MissionEntity* missionEntity = nullptr;  // names the three; null when no chapter follows
  bool isMax = false;                            // the last chapter is over: the first of them is unknown
};

// The posters of the next chapter's three wanted men. It closes by itself when its show has run.
class ChapterStartPanel : public FairyUIBase {
 public:
  void DoShowAnimation() override;
};
