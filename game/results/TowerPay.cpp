/*
 * Writes one night's result onto a tower panel: the gifts left, the candy paid, and the day's
 * totals against their caps. The night itself supplies the first two and TowerDefenseMgr the
 * totals. It keeps nothing between calls, so a change in the figures needs another call.
 */
#include "game/results/TowerPay.h"

#include "engine/ui/Ui.h"
#include "game/core/ConstsHelper.h"
#include "game/hud/GiftStars.h"
#include "game/hud/GiftStock.h"
#include "game/mission/MissionDirector.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/ui/FairyUIManager.h"

namespace {

std::string DaysTotal(int paid, int cap) {
  // Reaching the cap is enough for the red: 50 of 50 is red, 49 of 50 is pale.
  return Format("[color={0}]{1}/{2}[/color]", paid >= cap ? "#F85555" : "#D6E1F1", paid, cap);
}

}  // namespace

void TowerPay::Present(const MissionDirector& night, ui::Panel& panel) {
  const TowerDefenseMgr& tower = TowerDefenseMgr::Instance();
  const int giftsLeft = night.Earnings().giftsLeft;
  // The page, the stars and the number all come from the one count, so they cannot disagree.
  panel.GetController("stock").SetPage(static_cast<int>(StockOf(giftsLeft)));
  GiftStars::Show(panel.Child("com_stars"), giftsLeft);
  panel.Child<ui::Text>("text_giftsleft").SetText(ToText(giftsLeft));
  panel.Child<ui::Text>("text_short").SetText(Format(FairyUIManager::GetLanguageStr("tower_short"), kGiftsToHold));
  panel.Child<ui::Text>("text_sugarget").SetText(Format("+{0}", night.payout.candy));
  panel.Child<ui::Text>("text_daycandynumber")
      .SetText(DaysTotal(tower.TodayCandyNum(), ConstsHelper::TowerDefenseMaxCandy));
  panel.Child<ui::Text>("text_daymoneynumber")
      .SetText(DaysTotal(tower.TodayMoneyNum(), ConstsHelper::TowerDefenseMaxMoney));
}
