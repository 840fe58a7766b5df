#pragma once

#include <array>
#include <functional>

#include "game/menus/ItemCounter.h"
#include "game/ui/FairyUIBase.h"

struct RewardShowItem;

// The counters of coins, diamonds and tokens beside the status bar, which opens and closes this window with itself;
// and all that flies to the bar or from it.
class ZhuangtaiWindow : public FairyUIBase {
 public:
  inline static Ref<ZhuangtaiWindow> instance;

  void OnInit() override;
  void OnAddEvent() override;
  void DoShowAnimation() override;
  void OnFrame() override;

  // Lets the stamina that a mission costs fly to the button that starts it, or to the middle of the screen. The
  // callback runs once, also if this window is hidden or destroyed meanwhile.
  void StartMissionOpen(std::function<void()> callback, ui::Object* button = nullptr);

 private:
  static constexpr std::array kItems = {ItemType::Token, ItemType::Coin, ItemType::Diamond};

  ui::Panel& CounterOf(ItemType type) const;
  ui::Object* IconOf(ItemType type) const;
  // Unfolds what the currency is good for, for a few seconds.
  void TapCounter(ItemType type);
  void FoldDetails();
  void RefreshCounters();
  void FlyRewards();
  void Fly(const RewardShowItem& reward, ui::Object& goal, float delay);
  ui::Object& MakeFlier(const std::string& url, Vec2 position);

  std::array<ItemCounter, kItems.size()> counters;
};
