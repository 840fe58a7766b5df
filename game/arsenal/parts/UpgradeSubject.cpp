/*
 * Decides which weapon and which mission an upgrade window deals with. The route and the record
 * are consulted first; the equipped weapon and the mission last chosen or played fill the gaps.
 */
#include "game/arsenal/parts/UpgradeSubject.h"

#include "game/core/DebugUtil.h"
#include "game/data/ConfigManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/records/ShengjiPanelItem.h"

namespace {

const MissionEntity* MissionLastChosen() {
  const MissionsManager& missions = MissionsManager::Instance();
  MissionId id = MissionId::Parse("Main_" + missions.chooseChapterAndLevel);
  // A level of 0 means that no usable choice was parsed, so the last played mission takes its
  // place.
  if (id.level == 0) id = missions.GetLastPlayChapterAndLevel();
  DebugUtil::Log("检测的章节和关卡{0} {1}", id.chapter, id.level);
  return ConfigManager::Instance().GetMissionEntity(id.chapter, id.level);
}

}  // namespace

UpgradeSubject UpgradeSubject::Of(const ShengjiPanelItem* record) {
  const FairyUIManager& windows = FairyUIManager::Instance();
  const WeaponManager& weapons = WeaponManager::Instance();
  const bool bringsWeapon = windows.tiaoZhuanType == TiaoZhuanType::WeaponToUpgrade;
  const auto brought = bringsWeapon ? weapons.GetWeaponData(windows.selectWeaponId) : nullptr;
  // The equipped weapon also steps in when the brought id finds no data. The raw pointer passes on
  // no ownership.
  return {(brought ? brought : weapons.curWeaponData).get(), record ? record->entity : MissionLastChosen()};
}
