/*
 * Fills the pieces that the errand windows share: reward tiles, a weapon card and the duration
 * text. The functions keep no state and write straight into the panel or list they are given, so
 * the caller's skin must have children with the names used here.
 */
#include "game/homebase/entrust/ErrandPieces.h"

#include "engine/ui/Ui.h"
#include "game/progression/ItemManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/pieces/Countdown.h"

namespace ErrandPieces {

void ShowRewards(ui::List& list, const EntrustTask& task) {
  // Tiles are added one at a time below, so without this the rewards of the last drawing would
  // stay in the list.
  list.ReturnAllToPool();
  for (const std::string& code : task.RewardCodes) {
    ui::Panel& tile = list.AddRow();
    // The page comes from the errand's level, so all tiles of one errand look alike whatever the
    // reward is.
    tile.GetController("leveltype").SetPage(task.taskLevel);
    tile.Child<ui::Text>("text_number").SetText(FairyUIBase::NumConversion(ItemManager::AnalysisCode(code).getCount));
    tile.Child<ui::Loader>("gloader_icon").SetUrl(HomeManager::GetUpgradeUrl(code));
  }
}

void ShowWeapon(ui::Panel& card, const std::string& weaponId) {
  card.Child<ui::Loader>("gloader_gun").SetUrl(WeaponManager::GetWeaponIcon(weaponId));
  card.Child<ui::Text>("text_name").SetText(WeaponManager::GetWeaponName(weaponId));
  card.Child<ui::Text>("text_level")
      .SetText(Format(FairyUIBase::TranslateText("house_level"), WeaponManager::GetWeaponLevel(weaponId)));
  const std::shared_ptr<WeaponData> weapon = WeaponManager::Instance().GetWeaponData(weaponId);
  // A weapon without data gets page 0, the same as one whose unlock price has no diamonds.
  card.GetController("level").SetPage(weapon && weapon->GetUnlockPrice().diamond != 0 ? 1 : 0);
}

std::string DurationOf(const EntrustTask& task) {
  // A taskCompleteTime of 4500 seconds is one hour and a quarter, "01:15:00".
  return Countdown::TextOf(TimeSpan::FromSeconds(task.taskCompleteTime));
}

}  // namespace ErrandPieces
