// What `MissionsManager` reads from the tables and from its own data.
#include "engine/base/Text.h"
#include "engine/scene/Template.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameUtil.h"
#include "game/data/BundledTemplate.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/MissionEntity.h"
#include "game/data/rows/PvpEntity.h"
#include "game/progression/campaign/LevelCode.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/modes/PvpMode.h"

namespace {

// Ordered by chapter from 1: the entry at index 0 belongs to chapter 1, the tenth to chapter 10.
// `GetMissionLevelIcon` takes its upper bound from the size, so an appended entry serves the next
// chapter without another change.
constexpr std::string_view kChapterIcons[] = {
    "ui://vk2f2eo8rhfq57v", "ui://vk2f2eo8rhfq57w", "ui://vk2f2eo8rhfq57x", "ui://vk2f2eo8rhfq57y",
    "ui://vk2f2eo8rhfq57z", "ui://vk2f2eo8rhfq580", "ui://vk2f2eo8rhfq581", "ui://vk2f2eo8rhfq582",
    "ui://vk2f2eo8rhfq583", "ui://vk2f2eo8rhfq584",
};

// A null mission gives a default `MissionId`, so the getters built on this need no null check of
// their own.
MissionId IdOf(const MissionEntity* mission) { return mission ? MissionId::Parse(mission->id) : MissionId(); }

// The column names a currency and an amount: "Coin,500".
int RewardAmount(const MissionEntity* mission) {
  if (!mission) return 0;
  const auto parts = Split(mission->rewards, ',');
  // Exactly two parts are accepted: "Coin,500" gives 500, while a column with no comma or with a
  // second one gives 0. The currency's name is not looked at.
  return parts.size() == 2 ? GameUtil::ToInt(parts[1]) : 0;
}

MissionSprite SpriteOf(const std::vector<MissionSprite>& sprites, int chapter) {
  // The first entry for a chapter wins. A chapter without one gives a default `MissionSprite`, so
  // the callers read its default urls and never touch the end iterator.
  const auto found = std::ranges::find(sprites, chapter, &MissionSprite::currChapterid);
  return found == sprites.end() ? MissionSprite() : *found;
}

}  // namespace

bool MissionsManager::IsBoss(std::string_view missionId) { return MissionId::Parse(missionId).IsBoss(); }

MissionsManager::Rows MissionsManager::GetBossEntity(int bossChapter) {
  Rows bosses;
  for (const MissionEntity& row : ConfigManager::Instance().lstMissionEntity) {
    const MissionId id = MissionId::Parse(row.id);
    // The result points into the config table instead of copying rows, so it is valid only as long
    // as that table's rows stay where they are.
    if (id.chapter == bossChapter && id.IsBoss()) bosses.push_back(&row);
  }
  return bosses;
}

MissionType MissionsManager::GetMissType(const MissionEntity* mission) { return IdOf(mission).type; }

int MissionsManager::GetMissionChapter(const MissionEntity* mission) { return IdOf(mission).chapter; }

// Only main missions get a code worked out from chapter and level. Special missions share one
// code, and the remaining types get `kNone`.
int MissionsManager::GetLevel(const MissionEntity* mission) {
  const MissionId id = IdOf(mission);
  if (id.type == MissionType::Main) return LevelCode::OfMain(id.chapter, id.level);
  return id.type == MissionType::Special ? LevelCode::kSpecial : LevelCode::kNone;
}

// The row stores its mode as a plain number, hence the casts. A null match fails both tests and
// ends at `kNone`, as does a mode that is neither of the two.
int MissionsManager::GetLevel(const PvpEntity* match) {
  if (match && match->mode == static_cast<int>(PvpMode::Solo)) return LevelCode::kPvpSolo;
  return match && match->mode == static_cast<int>(PvpMode::Multi) ? LevelCode::kPvpTeam : LevelCode::kNone;
}

int MissionsManager::GetLevel(const TargetEntity* range) { return range ? LevelCode::kTarget : LevelCode::kNone; }

int MissionsManager::GetNowChapter1Reward() const {
  // Reads the reward of level 1 in the chapter that `GetPassMaxChapter` gives. If the table has no
  // such row, `RewardAmount` turns the null into 0.
  return RewardAmount(ConfigManager::Instance().GetMissionEntity(GetPassMaxChapter(), 1));
}

int MissionsManager::GetDynamicReward() const { return RewardAmount(GetMaxUnlockedLevel()); }

bool MissionsManager::GetNextMissionEntityHaveSpins(const MissionEntity* mission) {
  const MissionId id = IdOf(mission);
  const MissionEntity* next = ConfigManager::Instance().GetMissionEntity(id.chapter, id.level + 1);
  // The row is looked up first, but it counts only below `MaxLevelCount`: from that level on the
  // answer is false, even if the table has a row with the next number.
  return id.level < ConstsHelper::MaxLevelCount && next && !next->getSpin.empty();
}

std::array<std::string, 3> MissionsManager::GetMissionPhotoUrl(std::string_view photoStr) {
  std::array<std::string, 3> photos;
  // The result has three names whatever the column holds. "7|8" becomes 7, 8, 1001, and a fourth
  // name is dropped by the `min` below. An empty column skips the copy, so all three defaults
  // stay.
  photos.fill("1001");
  if (!photoStr.empty()) {
    const auto named = Split(photoStr, '|');
    std::copy_n(named.begin(), std::min(named.size(), photos.size()), photos.begin());
  }
  return photos;
}

const WantedManEntity* MissionsManager::BossOf(const MissionEntity& mission) {
  // Only the first name counts here. A mission with an empty `wantedManId` therefore looks up
  // "1001", the default of `GetMissionPhotoUrl`.
  return ConfigManager::Instance().GetWantedManEntity(GetMissionPhotoUrl(mission.wantedManId).front());
}

std::string MissionsManager::GetMissionLevelIcon(int chapter) {
  // Both bounds are needed before the subtraction: chapter 1 reads index 0 and chapter 10 index 9,
  // while 0 and 11 give an empty string.
  return chapter >= 1 && chapter <= std::ssize(kChapterIcons) ? std::string(kChapterIcons[chapter - 1]) : "";
}

std::string MissionsManager::GetCityUrl(int chapter) const { return SpriteOf(missionSpriteList, chapter).url; }

std::string MissionsManager::GetFrameUrl(int chapter) const {
  return SpriteOf(missionSpriteList, chapter).lightframeUrl;
}

SceneObject* MissionsManager::GetLevelPrefabByName(const std::string& levelName) {
  return LoadBundledTemplate(kLevelFolder, levelName);
}

SceneObject* MissionsManager::GetMainOrSpecialLevelPrefab(const std::string& missionId) {
  const MissionEntity* mission = ConfigManager::Instance().GetMissionEntity(missionId);
  // The level's name stands in the mission's row, so an unknown id ends here with null and no
  // template is asked for.
  return mission ? GetLevelPrefabByName(mission->level) : nullptr;
}
