#pragma once

#include <vector>

#include "game/homebase/HomeWindow.h"

struct BlackMarketShopEntity;

// The black market: the goods of one of its levels, for black coins, and the time until it is restocked.
class BlackPanel : public HomeWindow {
 public:
  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;

 private:
  void Refresh() override;
  void RenderTab(int level, ui::Panel& tab);
  void ItemRender_Shop(int index, ui::Panel& row);

  std::vector<const BlackMarketShopEntity*> curLevelEntites;
  int curSelectLevel = 0;
};
