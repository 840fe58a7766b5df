#include "game/progression/modes/TowerDefenseMgr.h"

#include "game/core/EngineNotifications.h"
#include "game/core/GameUtil.h"
#include "game/core/TimeMgr.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"

void TowerDefenseMgr::OnCreate() {
  EngineNotifications::GotServerTime.Add(this, &TowerDefenseMgr::GotServerTimeCallback);
}

void TowerDefenseMgr::Load(std::optional<TowerData> stored) {
  if (stored) {
    record = std::move(*stored);
    return;
  }
  record.prevPlayDate = DateTime::MinValue().ToString("yyyy-MM-dd");
  SaveManager::Instance().Save(*this);
}

void TowerDefenseMgr::Init() {
  for (const TowerDefenseEntity& row : ConfigManager::Instance().lstTowerEntity) {
    if (row.open) towerList.push_back(&row);
  }
}

void TowerDefenseMgr::SetAdsTime() {
  ++record.showAdsTime;
  SaveManager::Instance().Save(*this);
}

std::vector<std::string> TowerDefenseMgr::GetScenesName() {
  return GameUtil::Distinct(ConfigManager::Instance().lstTowerEntity, &TowerDefenseEntity::scene);
}

void TowerDefenseMgr::GotServerTimeCallback() {
  if (!TimeMgr::ContrastTwoDateTime(TimeMgr::Instance().NowTime(), GameUtil::ToDateTime(record.prevPlayDate))) return;
  record = {.playTimes = record.playTimes, .prevPlayDate = record.prevPlayDate};
  SaveManager::Instance().Save(*this);
}
