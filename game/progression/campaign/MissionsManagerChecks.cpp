// How `MissionsManager` compares the player's gear with what a mission asks.
#include <algorithm>
#include <functional>

#include "game/core/DebugUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

// From this level on, `CheckWeaponAccordNextLevel` looks ahead to the next chapter.
constexpr int kLookAheadLevel = 30;
constexpr char kSpecialsIntroTip[] = "tip008";

const MissionEntity& DemandsOf(int chapter, int level) {
  // Static because the function returns a reference, which has to stay valid after the call when
  // there is no row. Its default values stand for a mission that asks nothing.
  static const MissionEntity kNoDemands;
  const MissionEntity* mission = ConfigManager::Instance().GetMissionEntity(chapter, level);
  return mission ? *mission : kNoDemands;
}

bool ArmourSuffices(const MissionEntity& mission) {
  return mission.equipHealth <= static_cast<float>(EquipmentManager::Instance().GetHPShow());
}

// Without guides the counters read -1.
bool IsUntold(const std::string& news) { return VariousTimesManager::Instance().GetGameTipTimes(news) == 0; }

}  // namespace

// Needs a current weapon, even though the stats are passed in: the weapon's level and its
// exemptions are read from `WeaponManager`. The stats come as a parameter so that the present and
// the fully upgraded weapon go through the same checks.
RequirementChecks MissionsManager::CheckGear(WeaponProperty stats, const MissionEntity& mission) const {
  const WeaponManager& weapons = WeaponManager::Instance();
  RequirementChecks checks = Requirements::CompareStats(PlayerRoleMgr::Instance().WithBuff(stats), mission);
  // Measured against the highest open chapter, not the chapter of the mission. A weapon of level 3
  // fails this even for a mission of chapter 1 until chapter 3 is open.
  checks[Requirement::WeaponLevel] = weapons.curWeaponData->weaponEntity->level <= GetPassMaxChapter();
  checks[Requirement::Armour] = ArmourSuffices(mission);
  const RequirementExemptions exemptions = weapons.GetFreeCheck();
  // Comes last, since the assignments above would overwrite an exemption. It can only turn a
  // failed check into a passed one, and it relies on both arrays having the same order.
  for (size_t index = 0; index < exemptions.size(); ++index) checks[index] = checks[index] || exemptions[index];
  return checks;
}

RequirementChecks MissionsManager::ContrastWeaponAndChapterData(int curChapter, int curLevel) const {
  const WeaponData& weapon = *WeaponManager::Instance().curWeaponData;
  const WeaponProperty& stats = *weapon.weaponProperty;
  const MissionEntity& mission = DemandsOf(curChapter, curLevel);
  DebugUtil::Log("基础：等级{0} {1}伤害{2} {3}范围{4} {5}倍镜{6} {7}弹夹{8} {9}稳定性{10} {11}",
                 weapon.weaponEntity->level, curChapter, stats.damage, mission.damage, stats.range, mission.range,
                 stats.zoomLevels, mission.maxZoom, stats.clipSize, mission.clipSize, stats.stability,
                 mission.stability);
  return CheckGear(stats, mission);
}

RequirementChecks MissionsManager::ContrastWeaponAndChapterData(const std::string& missionId) const {
  const MissionId id = MissionId::Parse(missionId);
  return ContrastWeaponAndChapterData(id.chapter, id.level);
}

RequirementChecks MissionsManager::ContrastWeaponMaxAndChapterData(int curChapter, int curLevel) const {
  const WeaponData& weapon = *WeaponManager::Instance().curWeaponData;
  // The best that the parts can give, to which the weapon's own values are added below. If its row
  // says damage 40 and the parts reach 25, 65 goes into `CheckGear`, where the role's buff is
  // still to come.
  WeaponProperty stats = weapon.GetWeaponMaxAttributeByComponentCategory();
  stats.damage += weapon.weaponEntity->damage;
  stats.range += weapon.weaponEntity->range;
  stats.clipSize += weapon.weaponEntity->clipSize;
  // Zoom and stability start from the present stats, so parts that are installed count twice for them.
  stats.zoomLevels += weapon.weaponProperty->zoomLevels;
  stats.stability += weapon.weaponProperty->stability;
  const MissionEntity& mission = DemandsOf(curChapter, curLevel);
  DebugUtil::Log("最大： 伤害{0} {1}范围{2} {3}弹夹{4} {5}稳定性{6}{7}", stats.damage, mission.damage, stats.range,
                 mission.range, stats.clipSize, mission.clipSize, stats.stability, mission.stability);
  return CheckGear(stats, mission);
}

WeaponChecks MissionsManager::ContrastNewWeaponAndChapterData(int chapter, int level,
                                                              const std::string& weaponId) const {
  using namespace Requirement;
  const auto weapon = WeaponManager::Instance().GetWeaponData(weaponId);
  // For an unknown weapon all checks are false, so it never counts as good enough.
  if (!weapon) return {};
  const RequirementChecks checks = Requirements::CompareStats(*weapon->weaponProperty, DemandsOf(chapter, level));
  const bool levelFits = weapon->weaponEntity->level <= GetPassMaxChapter();
  // The order has to follow the numbering in `Requirement`, because callers index the result with
  // it. Armour is left out, as it says nothing about the weapon.
  return {levelFits, checks[Damage], checks[Range], checks[Zoom], checks[Clip], checks[Stability]};
}

bool MissionsManager::CheckWeaponAccordLevel(const std::string& weaponId, const std::string& missionId) const {
  const MissionId id = MissionId::Parse(missionId);
  const WeaponChecks checks = ContrastNewWeaponAndChapterData(id.chapter, id.level, weaponId);
  // Starts at the first stat and so skips the weapon's level, which stands before it. A weapon too
  // high for the open chapters can still pass here.
  return std::all_of(checks.begin() + Requirement::Damage, checks.end(), std::identity());
}

bool MissionsManager::CheckWeaponAccordNextLevel(const std::string& weaponId) const {
  using namespace Requirement;
  const MissionId highest = HighestPassed();
  // With 2-29 as the highest passed level the weapon is measured against 2-30; from 2-30 on it is
  // measured against 3-1. If there is no such chapter, `DemandsOf` asks nothing and any known
  // weapon suffices.
  const MissionId next = highest.level < kLookAheadLevel ? highest.Next() : MissionId::Main(highest.chapter + 1, 1);
  const WeaponChecks checks = ContrastNewWeaponAndChapterData(next.chapter, next.level, weaponId);
  // Stability is not asked for here, unlike in `CheckWeaponAccordLevel`.
  return checks[Damage] && checks[Range] && checks[Zoom] && checks[Clip];
}

bool MissionsManager::NeedCheckEquipment(int curChapter, int curLevel) {
  return !ArmourSuffices(DemandsOf(curChapter, curLevel));
}

std::vector<WeaponClassify> MissionsManager::NowLevelNeedClassifyList(int curChapter, int curLevel) {
  return Requirements::RecommendedClasses(DemandsOf(curChapter, curLevel).recomWeapon);
}

WeaponClassify MissionsManager::NowLevelNeedClassify(int curChapter, int curLevel) {
  const auto classes = NowLevelNeedClassifyList(curChapter, curLevel);
  // Falling back on the current class makes `NeedChangeWeapon` answer false when a mission
  // recommends nothing.
  return classes.empty() ? WeaponManager::Instance().curClassify : classes.front();
}

bool MissionsManager::RecomIsEmpty(int curChapter, int curLevel) {
  return DemandsOf(curChapter, curLevel).recomWeapon.empty();
}

bool MissionsManager::NeedChangeWeapon(int curChapter, int curLevel) {
  const WeaponClassify needed = NowLevelNeedClassify(curChapter, curLevel);
  return needed != WeaponClassify::Camera && needed != WeaponManager::Instance().curClassify;
}

bool MissionsManager::NeedChangeWeaponUp(int curChapter, int curLevel) {
  const auto classes = NowLevelNeedClassifyList(curChapter, curLevel);
  // Leaves an empty list and a lone camera to `NeedChangeWeapon`, which lets both through. The
  // search below would find no match in an empty list and ask for a change.
  if (classes.size() <= 1) return NeedChangeWeapon(curChapter, curLevel);
  return std::ranges::find(classes, WeaponManager::Instance().curClassify) == classes.end();
}

std::vector<MapCheck> MissionsManager::CheckLevel(const RequirementChecks& checks, int chapter, int level) {
  return Requirements::List(checks, NowLevelNeedClassifyList(chapter, level), !NeedChangeWeaponUp(chapter, level));
}

SelectType MissionsManager::JudgeSelectType() const {
  // Asked first, so the untold special missions win over a boss who is due. Nothing here raises
  // the counter; until that happens, each call gives the same answer.
  if (CampaignRoute::AreSpecialsOpen() && IsUntold(kSpecialsIntroTip)) return SelectType::Special;
  const MissionEntity* const onMap = FairyUIManager::Instance().curmissionEntity;
  // Goes by the chapter of the mission chosen on the map, which may be an earlier one, and by the
  // farthest chapter when none is chosen.
  return DueBoss(onMap ? MissionId::Parse(onMap->id).chapter : CampaignRoute::FarthestChapter()) ? SelectType::Boss
                                                                                                 : SelectType::Main;
}

const MissionEntity* MissionsManager::DueBoss(int chapter) const {
  const MissionEntity* const boss = CampaignRoute::NextBoss(chapter);
  if (!boss || !CampaignRoute::CanBePlayed(*boss)) return nullptr;
  const RequirementChecks checks = ContrastWeaponAndChapterData(boss->id);
  const bool isNewAndBeatable = IsUntold(boss->id) && std::ranges::all_of(checks, std::identity());
  // Once only bosses are left, he is due whether or not the gear suffices or he was announced
  // before. Until then he must be both unannounced and beatable, so a single failed check leaves
  // the map on the main line.
  return CampaignRoute::AreOnlyBossesLeft(chapter) || isNewAndBeatable ? boss : nullptr;
}
