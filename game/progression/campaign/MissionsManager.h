#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionDatas.h"
#include "game/progression/campaign/MissionId.h"
#include "game/progression/campaign/Requirements.h"

class SceneObject;
enum class SelectType;
struct MissionEntity;
struct PvpEntity;
struct TargetEntity;
struct WantedManEntity;

// How the map shows a chapter.
struct MissionSprite {
  int currChapterid = 0;
  std::string url;       // the city's picture
  std::string lang_key;  // the text id of its name
  std::string lightframeUrl;

  DESCRIBE(MissionSprite, (), currChapterid, url, lang_key, lightframeUrl)
};

// Keeps what the player has passed in the campaign (ask `CampaignRoute` how far that leads him), and compares his gear
// with what a mission asks. A mission that is unknown counts as neither passed nor shown, has no row and asks nothing.
class MissionsManager : public TSingleton<MissionsManager>, public SaveAble<MissionDatas> {
 public:
  static constexpr const char* kLevelFolder = "Bundles/MissionPrefabs/";

  using Rows = std::vector<const MissionEntity*>;
  using Names = std::vector<std::string>;

  std::vector<MissionSprite> missionSpriteList;
  std::string chooseChapterAndLevel = "1_0";  // last chosen on the map in this run; level 0: none
  bool sugarPushReady = false;                // a candy offer is due; the window that shows it clears this

  MissionDatas Save() const override;
  void Load(std::optional<MissionDatas> stored) override;
  void Init();

  // ---- Passes. Under `TestNeed::testLevel` all count as passed, except for the form that takes an id.
  bool CheckMissionPass(int chapter, int level, MissionType type = MissionType::Main) const;
  bool CheckMissionPass(const std::string& missionId) const;
  // Whether the level before is passed.
  bool CheckMissionLastPass(int chapter, int level, MissionType type = MissionType::Main) const;
  bool CheckMissionLastPass(const std::string& missionId) const;
  // Whether the notice of a pass has been shown.
  bool CheckMissionShow(const std::string& missionId) const;
  bool CheckMissionPrograssPass(int chapter, int level, MissionType type = MissionType::Main) const;
  void SetMissionShow(const std::string& missionId);
  void SetMissionPrograssShow(int chapter, int level, MissionType type = MissionType::Main);
  // For the victory windows: records the pass and, in a main mission, moves the campaign on.
  void RegisterMainPass(const std::string& missionId, bool pass = true);

  // ---- How far the player has come. Ask `CampaignRoute`; each of these counts something else.
  // The highest chapter that is open on the map. The record keeps no chapters, so it is stored by itself.
  int GetPassMaxChapter() const;
  int GetMaxChapter() const { return GetPassMaxChapter(); }
  void SetPassMaxChapter(int chapter);
  // The highest level of the main line that is passed, in any chapter; the very first level before any is.
  const MissionEntity* GetMaxUnlockedLevel() const;
  void SetMaxUnlockedLevel(const std::string& missionId);
  // Only ever moves it forward.
  void SaveMaxUnlockedLevel(int curChapter, int curLevel);
  // The number of the level after that one; 1 after a chapter's last.
  int GetMaxLevel() const;
  // The level of the main line that was won last, which may be a replay; and the same for side missions.
  MissionId GetLastPlayChapterAndLevel() const;
  MissionId GetLastPlaySideChapterAndLevel() const;
  void SaveLastPlayChapterAndLevel(int chapter, int level);
  void SaveLastPlaySideChapterAndLevel(int chapter, int level);
  // Chooses the mission on which the map opens after this one. The last boss opens the next chapter here.
  void SetMissionEntity(MissionId passed);
  // The chapter's first level that is not passed, or its last.
  static const MissionEntity* GetMissionMaxEntity(int chapter) { return CampaignRoute::SuggestedMission(chapter); }
  // Its number, among the levels that the record knows; 0 when it knows none.
  int GetMaxLevelByChapter(int chapter) const;
  // How many of the chapter's levels are passed in a row from the first.
  int GetNowChapterMaxLevel(int chapter) const;

  // ---- Counters
  // Campaign missions and special missions that were started.
  int MainLevelCount() const;
  void SetMainLevelCount(int count);
  int SpecialLevelCount() const;
  void SetSpecialLevelCount(int count);
  int GetLevelPlayCount(const std::string& missionId) const;
  // Adds one.
  void SetLevelPlayCount(const std::string& missionId);

  // ---- Bosses
  static bool IsBoss(std::string_view missionId);
  static Rows GetBossEntity(int bossChapter);
  // The first boss that is not beaten, or the last one.
  static const MissionEntity* GetChapterBossMaxLevel(int chapter) { return CampaignRoute::SuggestedBoss(chapter); }
  // How many are beaten in a row, 0 to 5; and the share of all that are beaten, 0 to 1.
  int GetNowChapterShow(int chapter) const;
  float GetCurChapterBossPassValue(int chapter) const;
  // Opens the boss window for the first victory that it has not shown yet, unless it is showing one. Ask again at
  // `BossPanelShowAction`.
  void BossCheckShow();

  // ---- Special missions
  Rows GetSpecialsByChapter(int chapter) const;
  // Each of a chapter's is drawn once before any comes again. Null when it has none.
  const MissionEntity* GetSpecialRandom(int chapter);

  // ---- Look-ups
  static MissionType GetMissType(const MissionEntity* mission);
  static int GetMissionChapter(const MissionEntity* mission);
  // The numbers by which logs and analytics know a mission; 0 without a row.
  static int GetLevel(const MissionEntity* mission);
  static int GetLevel(const PvpEntity* match);
  static int GetLevel(const TargetEntity* range);
  // What the first level of the highest open chapter pays, and what the highest passed level pays.
  int GetNowChapter1Reward() const;
  int GetDynamicReward() const;
  static bool GetNextMissionEntityHaveSpins(const MissionEntity* mission);
  static std::array<std::string, 3> GetMissionPhotoUrl(std::string_view photoStr);
  // Who is wanted in a boss's mission.
  static const WantedManEntity* BossOf(const MissionEntity& mission);
  // Pictures of a chapter; empty when it has none.
  static std::string GetMissionLevelIcon(int chapter);
  std::string GetCityUrl(int chapter) const;
  std::string GetFrameUrl(int chapter) const;
  // Null when the template is missing, or its bundle is not loaded.
  static SceneObject* GetLevelPrefabByName(const std::string& levelName);
  static SceneObject* GetMainOrSpecialLevelPrefab(const std::string& missionId);

  // ---- What a main mission asks of the player's gear
  // The current weapon with such stats, as it is, and fully upgraded; with the lead role's buff and the weapon's
  // exemptions.
  RequirementChecks CheckGear(WeaponProperty stats, const MissionEntity& mission) const;
  RequirementChecks ContrastWeaponAndChapterData(int curChapter, int curLevel) const;
  RequirementChecks ContrastWeaponAndChapterData(const std::string& missionId) const;
  RequirementChecks ContrastWeaponMaxAndChapterData(int curChapter, int curLevel) const;
  // Any weapon, without buff and exemptions.
  WeaponChecks ContrastNewWeaponAndChapterData(int chapter, int level, const std::string& weaponId) const;
  // Whether the five stats suffice; the weapon's level and the armour don't count.
  static bool WeaponCheckLevelMax(const RequirementChecks& checks) { return Requirements::StatsSuffice(checks); }
  bool CheckWeaponAccordLevel(const std::string& weaponId, const std::string& missionId) const;
  bool CheckWeaponAccordNextLevel(const std::string& weaponId) const;
  static bool NeedCheckEquipment(int curChapter, int curLevel);
  // The recommended classes of weapon. Where one is asked for, it is the first, or else the current weapon's.
  static std::vector<WeaponClassify> NowLevelNeedClassifyList(int curChapter, int curLevel);
  static WeaponClassify NowLevelNeedClassify(int curChapter, int curLevel);
  static bool RecomIsEmpty(int curChapter, int curLevel);
  // Whether the current weapon is not of the first recommended class; and whether it is of none of them. A mission
  // that asks for the camera alone hands it out.
  static bool NeedChangeWeapon(int curChapter, int curLevel);
  static bool NeedChangeWeaponUp(int curChapter, int curLevel);
  // The list of requirements that the map shows.
  static std::vector<MapCheck> CheckLevel(const RequirementChecks& checks, int chapter, int level);
  // The tab on which the map opens: the next mission's, but once that of the money missions, and of each new boss for
  // whom the player has all he needs.
  SelectType JudgeSelectType() const;
  // The one who is then shown; null when the way leads on without him.
  const MissionEntity* DueBoss(int chapter) const;

  // ---- The bundles that each mode needs, each named once
  static Names GetMissionBundlesName(const std::string& missionId);
  static Names GetTargetBundlesName();
  static Names GetTowerBundlesName();
  static Names GetRacingBundlesName(const std::string& missionId);
  static Names GetAgentNormalBundlesName(int region);
  static Names GetAgentLoopBundlesName();
  static Names GetPvpBundlesName();
  // The scenes at all their times of day.
  static Names GetAgentScenesByRandom(const Names& scenes);

  // ---- The offer on returning from a mission. It never covers a tip or the rating window.
  void TryPushVipOrAD(MissionType missionType);
  // For a video, unless he has had all of today's.
  static void OfferCandy();
  static bool CheckGuideTip();

 private:
  MissionId HighestPassed() const;
  const MissionEntity* MissionAfter(MissionId passed) const;

  OrderedMap<std::string, MissionData> missionDataPool;
  Rows specialList;
  Rows randomSpecialList;  // of one chapter: those not drawn yet

  DESCRIBE(MissionsManager, (Component), missionSpriteList)
};
