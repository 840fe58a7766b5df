// Progress through the campaign. The look-ups, the checks of the player's gear and the names of bundles have files of
// their own beside this one.
#include "game/progression/campaign/MissionsManager.h"

#include "engine/base/Text.h"
#include "engine/storage/Preferences.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameController.h"
#include "game/core/GameUtil.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/BossPanelShowAction.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/progression/TaskMgr.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/modes/TowerDefenseMgr.h"
#include "game/sdk/QZSDKManager.h"
#include "game/sdk/UPlayerUtils.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/AdsSugarWindow.h"
#include "game/ui/panels/BOSSPanel.h"
#include "game/ui/panels/EvaluationWindow.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/records/BossPanelItemBase.h"

using ConstsHelper::MaxBossLevelCount;
using ConstsHelper::MaxChapterCount;
using ConstsHelper::MaxLevelCount;

namespace {

// Plain preferences.
constexpr char kMaxChapterKey[] = "KEY_PASSMAXCHAPTER";
constexpr char kLastPlayKey[] = "KEY_LASTPLAY_CHAPTERANDLEVEL";
constexpr char kLastPlaySideKey[] = "KEY_LASTPLAY_SIDE_CHAPTERANDLEVEL";
constexpr char kPlayCountKey[] = "KEY_PLAYCOUNT";
// Encoded ones.
constexpr char kMainCountKey[] = "LevelMainCounts";
constexpr char kSpecialCountKey[] = "LevelSpecialCounts";

constexpr int kCandyOffersADay = 2;

constexpr std::pair<std::string_view, StreamEventType> kMilestones[] = {
    {"Main_01_10", StreamEventType::pass_level_10},
    {"Main_01_20", StreamEventType::pass_level_20},
    {"Main_01_35", StreamEventType::pass_level_35},
};

// Compares whole ids, so only the zero-padded form that `MissionId::Text` writes can match;
// "Main_1_10" would report nothing.
void ReportMilestone(std::string_view missionId) {
  for (const auto& [id, event] : kMilestones) {
    if (id == missionId) QZSDKManager::Instance().SendStreamEvent(event);
  }
}

const MissionEntity* RowOf(MissionId id) { return ConfigManager::Instance().GetMissionEntity(id.Text()); }

// The stored text holds just the two numbers, as in "1_12", so a type is put in front to make it
// parse. Side missions go through here too, and their result therefore also carries the type Main.
MissionId ReadChapterAndLevel(std::string_view key, std::string_view fallback) {
  return MissionId::Parse("Main_" + Prefs().GetString(key, fallback));
}

// Writes the numbers without padding, which `ReadChapterAndLevel` accepts because it reads them as
// numbers. The flush stores the change at once.
void WriteChapterAndLevel(std::string_view key, int chapter, int level) {
  Prefs().SetString(key, Format("{0}_{1}", chapter, level));
  Prefs().Flush();
}

// Hides before it raises: `BossCheckShow` does nothing while a victory is on show, so a listener
// that asks it for the next one needs this window gone first.
void CloseBossPanel() {
  FairyUIManager::Instance().HidePanelNew(PanelName::BOSSPanel, {}, HideMode::Destroy);
  EngineNotifications::RaiseBossPanelShowAction(false);
}

}  // namespace

// ---- The record

MissionDatas MissionsManager::Save() const {
  // The keys of the pool are not stored by themselves. Each entry carries its own `missionId`,
  // from which `Load` builds them again.
  MissionDatas record;
  for (const auto& [id, entry] : missionDataPool) record.lstMissionData.push_back(entry);
  return record;
}

void MissionsManager::Load(std::optional<MissionDatas> stored) {
  // Adding keeps the entry that an id has already.
  if (stored) {
    for (const MissionData& entry : stored->lstMissionData) missionDataPool.TryAdd(entry.missionId, entry);
  }
  // Runs after the stored entries, so that saved progress wins and only open missions without an
  // entry get a fresh one. A mission that is not open gets none here, and `RegisterMainPass` and
  // `SetMissionShow` change nothing in the record for an id without an entry.
  for (const MissionEntity& row : ConfigManager::Instance().lstMissionEntity) {
    if (row.open) missionDataPool.TryAdd(row.id, MissionData{row.id});
  }
  SaveManager::Instance().Save(*this);
}

// Meant to run once, after the mission table is filled: it appends without clearing, so a second
// call would list each special mission twice. The list keeps addresses of the table's rows, which
// must stay where they are from then on.
void MissionsManager::Init() {
  for (const MissionEntity& row : ConfigManager::Instance().lstMissionEntity) {
    if (row.open && GetMissType(&row) == MissionType::Special) specialList.push_back(&row);
  }
  DebugUtil::Log("Register MissionEntity Complete!");
}

// ---- Passes

bool MissionsManager::CheckMissionPass(int chapter, int level, MissionType type) const {
  return TestNeed::Instance().testLevel || CheckMissionPass(MissionId{type, chapter, level}.Text());
}

bool MissionsManager::CheckMissionPass(const std::string& missionId) const {
  const MissionData* entry = missionDataPool.Find(missionId);
  return entry && entry->pass;
}

bool MissionsManager::CheckMissionLastPass(int chapter, int level, MissionType type) const {
  // Stays within the chapter: for level 1 of chapter 2 it asks about "Main_02_00", not about the
  // end of chapter 1.
  return CheckMissionPass(chapter, level - 1, type);
}

// Goes through the form with numbers, so under `testLevel` this is true, although
// `CheckMissionPass` with an id ignores that switch.
bool MissionsManager::CheckMissionLastPass(const std::string& missionId) const {
  const MissionId id = MissionId::Parse(missionId);
  return CheckMissionLastPass(id.chapter, id.level, id.type);
}

bool MissionsManager::CheckMissionShow(const std::string& missionId) const {
  const MissionData* entry = missionDataPool.Find(missionId);
  return entry && entry->show;
}

bool MissionsManager::CheckMissionPrograssPass(int chapter, int level, MissionType type) const {
  return CheckMissionShow(MissionId{type, chapter, level}.Text());
}

void MissionsManager::SetMissionShow(const std::string& missionId) {
  MissionData* entry = missionDataPool.Find(missionId);
  // Only the first showing changes the record, so repeated calls cost no further save.
  if (entry && !entry->show) {
    entry->show = true;
    SaveManager::Instance().Save(*this);
  }
}

void MissionsManager::SetMissionPrograssShow(int chapter, int level, MissionType type) {
  SetMissionShow(MissionId{type, chapter, level}.Text());
}

// Works in two halves. The first updates the record and depends on the id alone; the second moves
// the campaign on and depends on the mode that `GameController` is in. A replay normally skips the
// first half but still goes through the second.
void MissionsManager::RegisterMainPass(const std::string& missionId, bool pass) {
  MissionData* entry = missionDataPool.Find(missionId);
  // An entry that is passed already stays so: replaying it neither reports the milestone nor
  // advances the task again, and a later call with `pass` false can't take the pass away.
  if (entry && !entry->pass) {
    ReportMilestone(missionId);
    entry->pass = pass;
    TaskMgr::Instance().RegisterTask(TaskType::主线关推进数, 1);
    SaveManager::Instance().Save(*this);
  }
  if (GameController::Instance().missionType != MissionType::Main) return;
  const MissionId id = MissionId::Parse(missionId);
  VariousTimesManager& counters = VariousTimesManager::Instance();
  counters.SetMissionSuccessUpDiscountTimes(VariousTimesManager::GetMissionId(id.chapter, id.level));
  SetMissionEntity(id);
  // Bosses, levels 36 to 40, are kept out of both marks. `GetMaxLevel` and `MissionAfter` count on
  // from the highest level and expect it to lie on the main line.
  if (id.level <= MaxLevelCount) {
    SaveLastPlayChapterAndLevel(id.chapter, id.level);
    SaveMaxUnlockedLevel(id.chapter, id.level);
  }
  counters.SetMissionSuccessTimes(missionId);
}

// ---- How far the player has come

int MissionsManager::GetPassMaxChapter() const { return Prefs().GetInt(kMaxChapterKey, 1); }

void MissionsManager::SetPassMaxChapter(int chapter) {
  // A chapter past the last is ignored. A lower one is not: it overwrites the stored value, so the
  // caller decides whether the mark may move. `SetMissionEntity` calls this only to go one chapter
  // up.
  if (chapter <= MaxChapterCount) {
    Prefs().SetInt(kMaxChapterKey, chapter);
    Prefs().Flush();
  }
}

// Before anything is stored this names level 1 of chapter 1, though it may not be passed yet. A
// caller to whom that matters has to ask `CheckMissionPass` as well, as `MissionAfter` does.
MissionId MissionsManager::HighestPassed() const {
  return MissionId::Parse(UPlayerUtils::GetString(ConstsHelper::MAX_UNLOCKLEVEL_KEY, "Main_01_01"));
}

const MissionEntity* MissionsManager::GetMaxUnlockedLevel() const { return RowOf(HighestPassed()); }

void MissionsManager::SetMaxUnlockedLevel(const std::string& missionId) {
  UPlayerUtils::Save(ConstsHelper::MAX_UNLOCKLEVEL_KEY, missionId);
}

void MissionsManager::SaveMaxUnlockedLevel(int curChapter, int curLevel) {
  const MissionId highest = HighestPassed();
  // Pairs compare by chapter first and by level only within the same chapter. With 2-5 stored, a
  // replay of 1-35 leaves 2-5 in place, while 2-6 or 3-1 replaces it.
  const auto [chapter, level] = std::max(std::pair(highest.chapter, highest.level), std::pair(curChapter, curLevel));
  SetMaxUnlockedLevel(MissionId::Main(chapter, level).Text());
}

int MissionsManager::GetMaxLevel() const {
  const int level = HighestPassed().level;
  // From level 12 the answer is 13. From 35 it is 1, since the next level of the main line belongs
  // to another chapter; the chapter itself is not part of the result.
  return level < MaxLevelCount ? level + 1 : 1;
}

MissionId MissionsManager::GetLastPlayChapterAndLevel() const { return ReadChapterAndLevel(kLastPlayKey, "1_1"); }

MissionId MissionsManager::GetLastPlaySideChapterAndLevel() const {
  return ReadChapterAndLevel(kLastPlaySideKey, "1_51");
}

void MissionsManager::SaveLastPlayChapterAndLevel(int chapter, int level) {
  WriteChapterAndLevel(kLastPlayKey, chapter, level);
}

void MissionsManager::SaveLastPlaySideChapterAndLevel(int chapter, int level) {
  WriteChapterAndLevel(kLastPlaySideKey, chapter, level);
}

// Sets `curmissionEntity`, which `JudgeSelectType` reads later to find the chapter on the map.
// Outside a main mission, or above the last boss level, the earlier choice stays.
void MissionsManager::SetMissionEntity(MissionId passed) {
  if (GameController::Instance().missionType != MissionType::Main || passed.level > MaxBossLevelCount) return;
  FairyUIManager& windows = FairyUIManager::Instance();
  const int nextChapter = passed.chapter + 1;
  // Only the last boss of the highest open chapter opens a new one. Beating 2-40 while chapter 2
  // is the highest opens chapter 3 and puts the map on 3-1. Beating 1-40 again at that point, or
  // the last boss of the final chapter, goes to `MissionAfter` instead.
  if (passed.level == MaxBossLevelCount && passed.chapter == GetPassMaxChapter() && nextChapter <= MaxChapterCount) {
    windows.SetNewChapterTip();
    SetPassMaxChapter(nextChapter);
    windows.curmissionEntity = RowOf(MissionId::Main(nextChapter, 1));
  } else {
    windows.curmissionEntity = MissionAfter(passed);
  }
}

// The order of the cases matters: bosses have to be sorted out first, because their levels lie
// above `MaxLevelCount` and would otherwise be taken for the end of the main line. Then 12 leads
// to 13, and 35 in the highest open chapter stays where it is.
const MissionEntity* MissionsManager::MissionAfter(MissionId passed) const {
  if (passed.IsBoss()) return CampaignRoute::SuggestedMission(passed.chapter);
  if (passed.level < MaxLevelCount) return RowOf(passed.Next());
  if (passed.chapter == GetPassMaxChapter()) return RowOf(passed);
  // The end of an earlier chapter was played again: back to where the player had got to.
  const MissionId highest = HighestPassed();
  // Steps on only from a level that is really passed, as `HighestPassed` may name 1-1 before it is
  // won. From level 35 it doesn't step on either, since 36 would be a boss.
  const bool goesOn = CheckMissionPass(highest.Text()) && highest.level < MaxLevelCount;
  return RowOf(goesOn ? highest.Next() : highest);
}

int MissionsManager::GetMaxLevelByChapter(int chapter) const {
  if (TestNeed::Instance().testLevel) return MaxLevelCount;
  // Levels without an entry are skipped. With 1 to 4 passed and 5 not, the answer is 5; with all
  // passed it is 35, because the last level ends the search in either case.
  for (int level = 1; level <= MaxLevelCount; ++level) {
    const MissionData* entry = missionDataPool.Find(MissionId::Main(chapter, level).Text());
    if (entry && (!entry->pass || level == MaxLevelCount)) return level;
  }
  return 0;
}

// Stops at the first gap: with levels 1, 2 and 4 passed the result is 2. Under `testLevel` each
// check succeeds and the loop runs up to `MaxLevelCount`.
int MissionsManager::GetNowChapterMaxLevel(int chapter) const {
  int passed = 0;
  while (passed < MaxLevelCount && CheckMissionPass(chapter, passed + 1)) ++passed;
  return passed;
}

// ---- Counters

int MissionsManager::MainLevelCount() const { return UPlayerUtils::GetInt(kMainCountKey); }

void MissionsManager::SetMainLevelCount(int count) {
  UPlayerUtils::Save(kMainCountKey, count);
  // The guide log hangs on the value that is set, so setting 1 or 2 once more logs that step once
  // more.
  if (count == 1 || count == 2) QZSDKManager::Instance().GuideLogNew(count == 1 ? "8" : "14");
}

int MissionsManager::SpecialLevelCount() const { return UPlayerUtils::GetInt(kSpecialCountKey); }

void MissionsManager::SetSpecialLevelCount(int count) { UPlayerUtils::Save(kSpecialCountKey, count); }

int MissionsManager::GetLevelPlayCount(const std::string& missionId) const {
  return Prefs().GetInt(kPlayCountKey + missionId);
}

void MissionsManager::SetLevelPlayCount(const std::string& missionId) {
  Prefs().SetInt(kPlayCountKey + missionId, GetLevelPlayCount(missionId) + 1);
  Prefs().Flush();
}

// ---- Bosses

int MissionsManager::GetNowChapterShow(int chapter) const {
  const Rows bosses = GetBossEntity(chapter);
  // The position of the first boss still standing equals the number beaten before him. With the
  // first, second and fourth beaten this gives 2; with all beaten the search ends at the end of
  // the list and gives its size.
  const auto standing = std::ranges::find_if_not(bosses, [this](auto* boss) { return CheckMissionPass(boss->id); });
  return static_cast<int>(standing - bosses.begin());
}

float MissionsManager::GetCurChapterBossPassValue(int chapter) const {
  // Counts every beaten boss, with or without gaps, unlike `GetNowChapterShow`: the first, second
  // and fourth of five give 3 / 5 = 0.6. The cast comes before the division, which would otherwise
  // drop the fraction.
  const auto beaten =
      std::ranges::count_if(GetBossEntity(chapter), [this](auto* boss) { return CheckMissionPass(boss->id); });
  const float share = static_cast<float>(beaten) / ConstsHelper::ChaptetBossLevelCount;
  DebugUtil::Log("当前关卡进度：{0}", share);
  return share;
}

void MissionsManager::BossCheckShow() {
  FairyUIManager& windows = FairyUIManager::Instance();
  const auto shown = windows.LastRecord<BossPanelItemBase>(PanelName::BOSSPanel);
  // Only a window that is showing a victory holds the next one back. The last record alone is not
  // enough, as it can outlast the window, and a boss window opened for another purpose has `pass`
  // unset.
  if (shown && shown->pass && windows.PanelIsShow(PanelName::BOSSPanel)) return;
  for (const MissionEntity& row : ConfigManager::Instance().lstMissionEntity) {
    const MissionId id = MissionId::Parse(row.id);
    // Takes the first match in the order of the table and returns after it, so one call opens at
    // most one window. Nothing here marks the boss as shown; until `SetMissionShow` has done so,
    // he is found again.
    if (id.IsBoss() && CheckMissionPass(row.id) && !CheckMissionShow(row.id)) {
      auto notice = std::make_shared<BossPanelItemBase>();
      notice->bossEntity = &row;
      notice->bossChapter = id.chapter;
      notice->curlevel = id.level;
      notice->pass = true;
      notice->yesAction = CloseBossPanel;
      windows.ShowPanelNew(PanelName::BOSSPanel, notice);
      return;
    }
  }
}

// ---- Special missions

MissionsManager::Rows MissionsManager::GetSpecialsByChapter(int chapter) const {
  // Works on a copy, because the erasing below would otherwise take the other chapters out of the
  // shared list.
  Rows rows = specialList;
  std::erase_if(rows, [chapter](const MissionEntity* row) { return GetMissionChapter(row) != chapter; });
  return rows;
}

const MissionEntity* MissionsManager::GetSpecialRandom(int chapter) {
  // Refills when all are drawn or when the chapter changes, which drops what was left of the
  // former chapter. The test for empty must come first, since `front` needs an element. With three
  // missions, the fourth draw starts a new round and may repeat the third.
  if (randomSpecialList.empty() || GetMissionChapter(randomSpecialList.front()) != chapter) {
    randomSpecialList = GetSpecialsByChapter(chapter);
  }
  if (randomSpecialList.empty()) return nullptr;
  const MissionEntity* drawn = GameUtil::TakeRandom(randomSpecialList);
  DebugUtil::Log("特殊随机{0} {1}", drawn->id, randomSpecialList.size());
  return drawn;
}

// ---- The offer on returning from a mission

void MissionsManager::TryPushVipOrAD(MissionType missionType) {
  // An offer that meets an open tip or rating window is dropped, not put off: `sugarPushReady`
  // isn't set either.
  if (CheckGuideTip()) return;
  if (missionType == MissionType::Main || missionType == MissionType::Special) {
    // Only notes that an offer is due, whereas after a tower mission the window opens straight
    // away. Other modes bring no offer.
    sugarPushReady = true;
  } else if (missionType == MissionType::Tower) {
    OfferCandy();
  }
}

void MissionsManager::OfferCandy() {
  // With a limit of two, counts of 0 and 1 still bring the offer and 2 ends it.
  if (TowerDefenseMgr::Instance().ShowAdsTime() >= kCandyOffersADay) return;
  FairyUIManager::Instance().ShowPanelNew(PanelName::AdsSugarWindow);
}

bool MissionsManager::CheckGuideTip() {
  const FairyUIManager& windows = FairyUIManager::Instance();
  return windows.PanelIsShow(PanelName::GameTipWindow) || windows.PanelIsShow(PanelName::EvaluationWindow);
}
