/*
 * Judges whether the weapon in hand will do for a mission and where the player goes if it won't.
 * TipOnWeapon compares weapon and mission and returns a filled tip, or null if nothing is short.
 * Suffices just asks for that null, while HoldsUp acts on the tip and opens the workbench, the gun
 * list or a warning. The yesAction in tip and gun list calls PayAndLoad directly, which is why no
 * second check follows.
 */
#include "game/menus/WeaponCheck.h"

#include "game/arsenal/parts/UpgradeLesson.h"
#include "game/core/AudioManager.h"
#include "game/core/TestNeed.h"
#include "game/data/rows/MissionEntity.h"
#include "game/menus/MissionStart.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/BOSSPanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/records/ShengjiPanelItem.h"
#include "game/ui/records/TipItem.h"
#include "game/ui/records/WuqiKuWindowItem.h"

namespace {

// The first shortfall found wins: the weapon level outranks the stats, and the stats outrank the
// class. Stats that are too low now but suffice at the maximum give NeedsUpgrades; if even the
// maximum is too low, the result is OutOfReach.
GunCheckType ShortfallOf(const TipItem& tip, MissionId id) {
  if (!tip.gunCheck[Requirement::WeaponLevel]) return GunCheckType::LaterChapter;
  if (!Requirements::StatsSuffice(tip.gunCheck)) {
    return Requirements::StatsSuffice(tip.maxgunCheck) ? GunCheckType::NeedsUpgrades : GunCheckType::OutOfReach;
  }
  return MissionsManager::NeedChangeWeaponUp(id.chapter, id.level) ? GunCheckType::OtherClass : GunCheckType::None;
}

// Null when the weapon in hand will do.
std::shared_ptr<TipItem> TipOnWeapon(const MissionEntity& mission) {
  // With the test switch on, or for a type other than Main, the weapon passes without any
  // comparison.
  if (TestNeed::Instance().checkLevel || MissionsManager::GetMissType(&mission) != MissionType::Main) return nullptr;

  const MissionsManager& missions = MissionsManager::Instance();
  const MissionId id = MissionId::Parse(mission.id);
  auto tip = std::make_shared<TipItem>();
  tip->entity = &mission;
  tip->isBoss = id.IsBoss();
  tip->classify = mission.recomWeapon;
  tip->gunCheck = missions.ContrastWeaponAndChapterData(id.chapter, id.level);
  tip->maxgunCheck = missions.ContrastWeaponMaxAndChapterData(id.chapter, id.level);
  // Reads both checks, so they have to be filled in before this.
  tip->gunCheckType = ShortfallOf(*tip, id);
  // Holds the mission by reference, so the mission must outlive the tip.
  tip->yesAction = [&mission] { MissionStart::PayAndLoad(mission); };
  return tip->gunCheckType == GunCheckType::None ? nullptr : tip;
}

void LeaveMap(const MissionEntity& mission) {
  FairyUIManager& windows = FairyUIManager::Instance();
  windows.curmissionEntity = &mission;  // the way back finds it chosen
  windows.HidePanelNew(PanelName::MapPanel);
  windows.HidePanelNew(PanelName::BOSSPanel);
}

}  // namespace

bool WeaponCheck::Suffices(const MissionEntity& mission) { return !TipOnWeapon(mission); }

bool WeaponCheck::HoldsUp(const MissionEntity& mission) {
  const std::shared_ptr<TipItem> tip = TipOnWeapon(mission);
  if (!tip) return false;

  AudioManager::Instance().PlaySound(UISound::Click);
  FairyUIManager& windows = FairyUIManager::Instance();
  // Asked before the kind of shortfall is looked at, so upgrades that the player can pay for take
  // precedence over the gun list and the warning.
  if (AffordableUpgrades(mission)) {
    LeaveMap(mission);
    windows.ShowPartsForMission(mission, UpgradeAtOnce::Yes);
  } else if (tip->gunCheckType == GunCheckType::NeedsUpgrades) {
    OpenGunList(mission);
  } else {
    // The warning leaves the map open; the other two ways hide it through LeaveMap.
    windows.curmissionEntity = &mission;
    windows.ShowLevelTipPanel(tip);
  }
  // The player has been sent elsewhere, so the caller must not start the mission itself.
  return true;
}

std::optional<UpgradePlan> WeaponCheck::AffordableUpgrades(const MissionEntity& mission) {
  if (MissionsManager::GetMissType(&mission) != MissionType::Main || UpgradeLesson::IsUnfinished()) return std::nullopt;
  // A weapon below the required level gets no plan.
  if (!MissionsManager::Instance().ContrastWeaponAndChapterData(mission.id)[Requirement::WeaponLevel]) {
    return std::nullopt;
  }
  std::optional<UpgradePlan> plan = UpgradeAdvisor::PlanFor(mission);
  // A plan without steps has nothing to improve, and one that the coins don't cover in full is
  // dropped, not cut down.
  const bool helps = plan && !plan->steps.empty() && ItemManager::Instance().CanAfford(ItemType::Coin, plan->price);
  return helps ? plan : std::nullopt;
}

void WeaponCheck::OpenGunList(const MissionEntity& mission) {
  const MissionId id = MissionId::Parse(mission.id);
  const auto list = std::make_shared<WuqiKuWindowItem>();
  list->SetWeapontype(WeaponManager::Instance().CheckWeaponSpecial() ? WeaponType::Special : WeaponType::Sniper);
  list->startGame = true;
  list->levelCheck = MissionsManager::Instance().ContrastWeaponAndChapterData(mission.id);
  list->curChapter = id.chapter;
  list->curLevel = id.level;
  list->yesAction = [&mission] { MissionStart::PayAndLoad(mission); };
  // The list is complete before the map is hidden, and the map is hidden before the list opens.
  LeaveMap(mission);
  FairyUIManager::Instance().ShowGunList(TiaoZhuanType::ChooseToShowGun, list);
}
