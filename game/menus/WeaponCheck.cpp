#include "game/menus/WeaponCheck.h"

#include "game/core/AudioManager.h"
#include "game/core/TestNeed.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/MissionStart.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/BOSSPanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/records/TipItem.h"
#include "game/ui/records/WuqiKuWindowItem.h"

namespace {

GunCheckType ShortfallOf(const TipItem& tip, MissionId id) {
  if (!tip.gunCheck[Requirement::WeaponLevel]) return GunCheckType::LaterChapter;
  if (!Requirements::StatsSuffice(tip.gunCheck)) {
    return Requirements::StatsSuffice(tip.maxgunCheck) ? GunCheckType::NeedsUpgrades : GunCheckType::OutOfReach;
  }
  return MissionsManager::NeedChangeWeaponUp(id.chapter, id.level) ? GunCheckType::OtherClass : GunCheckType::None;
}

void LeadToGunList(const TipItem& tip, MissionId id) {
  const auto list = std::make_shared<WuqiKuWindowItem>();
  list->SetWeapontype(WeaponManager::Instance().CheckWeaponSpecial() ? WeaponType::Special : WeaponType::Sniper);
  list->startGame = true;
  list->levelCheck = tip.gunCheck;
  list->curChapter = id.chapter;
  list->curLevel = id.level;
  list->yesAction = tip.yesAction;

  FairyUIManager& windows = FairyUIManager::Instance();
  windows.HidePanelNew(PanelName::MapPanel);
  windows.HidePanelNew(PanelName::BOSSPanel);
  windows.ShowGunList(TiaoZhuanType::ChooseToShowGun, list);
}

}  // namespace

bool WeaponCheck::HoldsUp(const MissionEntity& mission) {
  if (TestNeed::Instance().checkLevel || MissionsManager::GetMissType(&mission) != MissionType::Main) return false;

  const MissionsManager& missions = MissionsManager::Instance();
  const MissionId id = MissionId::Parse(mission.id);
  const auto tip = std::make_shared<TipItem>();
  tip->entity = &mission;
  tip->isBoss = id.IsBoss();
  tip->classify = mission.recomWeapon;
  tip->gunCheck = missions.ContrastWeaponAndChapterData(id.chapter, id.level);
  tip->maxgunCheck = missions.ContrastWeaponMaxAndChapterData(id.chapter, id.level);
  tip->gunCheckType = ShortfallOf(*tip, id);
  tip->yesAction = [&mission] { MissionStart::PayAndLoad(mission); };
  if (tip->gunCheckType == GunCheckType::None) return false;

  AudioManager::Instance().PlaySound(UISound::Click);
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.curmissionEntity = &mission;  // the way back finds it chosen
  if (tip->gunCheckType == GunCheckType::NeedsUpgrades) {
    LeadToGunList(*tip, id);
  } else {
    windows.ShowLevelTipPanel(tip);
  }
  return true;
}
