/*
 * Decides when the player is due the weapon FIRST_WEAPONID and gives it to him; as IsDue asks for
 * it to be locked still, HandOver ends its own condition.
 */
#include "game/arsenal/guns/FirstRifle.h"

#include "game/core/ConstsHelper.h"
#include "game/core/TestNeed.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/GetGunPanel.h"
#include "game/ui/records/GetGunPanelItem.h"

namespace FirstRifle {

bool IsDue() {
  return !TestNeed::Instance().noGuid && !WeaponManager::Instance().CheckWeaponUnlock(ConstsHelper::FIRST_WEAPONID) &&
         CampaignRoute::IsPassed(1, CampaignRoute::kOpeningLevels);
}

void HandOver() {
  // Unlocked before the window opens, so that the weapon is already his when it is presented.
  WeaponManager::Instance().UnlockWeapon(ConstsHelper::FIRST_WEAPONID);
  const auto gift = std::make_shared<GetGunPanelItem>();
  gift->gunID = ConstsHelper::FIRST_WEAPONID;
  FairyUIManager::Instance().ShowPanelNew(PanelName::GetGunPanel, gift);
}

}  // namespace FirstRifle
