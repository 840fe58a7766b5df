#include "game/results/TowerPay.h"

#include "engine/ui/Ui.h"
#include "game/core/ConstsHelper.h"
#include "game/hud/GiftStock.h"
#include "game/mission/MissionCtrl.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/results/Settlement.h"
#include "game/ui/FairyUIManager.h"

namespace {

std::string DaysTotal(int paid, int cap) {
  return Format("[color={0}]{1}/{2}[/color]", paid >= cap ? "#F85555" : "#D6E1F1", paid, cap);
}

}  // namespace

TowerPay TowerPay::Grant() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  TowerPay pay{.giftsLeft = mission ? mission->Earnings().giftsLeft : 0};
  TowerDefenseMgr& tower = TowerDefenseMgr::Instance();
  tower.SucessWindowSet();
  tower.GetTowerDefenseCandy(pay.giftsLeft, pay.coins, pay.candy);
  const bool isHeld = mission && StockOf(pay.giftsLeft) != GiftStock::Few;
  if (isHeld && tower.RegisterHeld(mission->GetMissionID())) {
    pay.bonus = 2 * Settlement::Reckon({.reward = MissionsManager::Instance().GetDynamicReward()}, 0).Total();
    ItemManager::Instance().AddItem(ItemType::Coin, pay.bonus);
  }
  return pay;
}

void TowerPay::Present(ui::Panel& panel) const {
  const TowerDefenseMgr& tower = TowerDefenseMgr::Instance();
  panel.GetController("stock").SetPage(static_cast<int>(StockOf(giftsLeft)));
  panel.Child<ui::Text>("text_giftsleft").SetText(ToText(giftsLeft));
  panel.Child<ui::Text>("text_short").SetText(Format(FairyUIManager::GetLanguageStr("tower_short"), kGiftsToHold));
  panel.Child<ui::Text>("text_sugarget").SetText(Format("+{0}", candy));
  panel.Child<ui::Text>("text_daycandynumber")
      .SetText(DaysTotal(tower.TodayCandyNum(), ConstsHelper::TowerDefenseMaxCandy));
  panel.Child<ui::Text>("text_daymoneynumber")
      .SetText(DaysTotal(tower.TodayMoneyNum(), ConstsHelper::TowerDefenseMaxMoney));
}
