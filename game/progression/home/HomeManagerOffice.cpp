/*
 * Works out the desks and the level of the errands' office. Numbers come from the authored record
 * of the present level, plus the desks bought.
 */
#include "game/core/ConstsHelper.h"
#include "game/core/notifications/EntrustLevelAction.h"
#include "game/progression/FindBy.h"
#include "game/progression/home/HomeManager.h"
#include "game/ui/WindowTexts.h"

const EntrustLevel& HomeManager::LevelRecord(int level) const {
  // Static because the function returns a reference, which must outlive the call.
  static const EntrustLevel kNone;
  const EntrustLevel* const found = FindBy(entrustLevels, &EntrustLevel::level, level);
  return found ? *found : kNone;
}

int HomeManager::NowHaveTaskNum() const {
  return curEntrustLevel().FreeEntrustNum + curEntrustLevel().unlockEntrustNum;
}

int HomeManager::CanUseTaskNum() const { return curEntrustLevel().FreeEntrustNum + record.unlockEntrustCount; }

// An errand occupies its desk until it is claimed, even when its time is up. With 2 free desks and
// 1 bought, a third errand can start but a fourth cannot.
bool HomeManager::TaskNumCanStartGame() const { return CanUseTaskNum() > std::ssize(GetEntrustOnTask()); }

int HomeManager::GetPrice() const {
  const auto bought = static_cast<size_t>(record.unlockEntrustCount);
  return bought < unlockEntrustPrices.size() ? unlockEntrustPrices[bought] : 0;
}

void HomeManager::UnlockEntrustCount() {
  if (record.unlockEntrustCount >= ConstsHelper::ENTRUST_UNLOCKMAXCOUNT) return;
  ++record.unlockEntrustCount;
  AnnounceTasks();
}

void HomeManager::UpgradeEntrustLevel() {
  if (EntrustLevelIsMaxLevel() || !CanUpgrade()) return;
  // Paid before the level rises, since curEntrustLevel would otherwise give the next level's
  // price.
  for (const std::string& code : curEntrustLevel().upgradeList) CostCurrUpgrade(code);
  ++record.entrustLevel;
  // Tops up to the new level's number: 6 wanted and 4 present draws 2. A negative difference draws
  // none.
  RefreshTask(curEntrustLevel().refreshTaskNum - static_cast<int>(record.entrustTaskDatas.size()));
  Store();
  EngineNotifications::RaiseEntrustLevelAction();
}

std::string HomeManager::GetLevelDesc(int level) const {
  const std::string& id = LevelRecord(level).desc;
  return id.empty() ? "" : WindowTexts::GetLanguageStr(id);
}
