#pragma once

#include "game/ui/FairyUIBase.h"

struct KillTipElement;

// The kill feed, one entry at a time, and the numbers that fly off hits.
class KillNodePanel : public FairyUIBase {
 public:
  void OnAddEvent() override;

 private:
  void KillItemCallBack(const KillTipElement& element);
  // `screenPoint` is in pixels from the top left.
  void HurtNumShow(int damage, bool critical, const Vec3& screenPoint);

  Ref<ui::Panel> curKillTipItem;
};
