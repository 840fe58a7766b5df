/*
 * Runs the seven-day sign-in from one saved record. A claim takes two steps: GetSevenDayReward
 * looks up the due row and keeps a pointer to it, then HideSevenDayPanel moves signInDay on and
 * grants the row. NeedSignIn holds back the next day until the date has changed.
 */
#include "game/progression/daily/SevenDayManager.h"

#include "game/core/TimeMgr.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/SevenDayEntity.h"
#include "game/progression/ItemManager.h"

void SevenDayManager::Load(std::optional<SevenDayData> stored) {
  record = stored.value_or(SevenDayData());
  if (!stored) SaveManager::Instance().Save(*this);
}

bool SevenDayManager::NeedSignIn() const {
  return !IsOver() && TimeMgr::ContrastTwoDateTime(TimeMgr::Instance().NowTime(), record.signInTime);
}

SevenDayManager::DayState SevenDayManager::StateOf(int day) const {
  if (day < record.signInDay) return DayState::Claimed;
  return day == record.signInDay && NeedSignIn() ? DayState::Claimable : DayState::ToCome;
}

void SevenDayManager::GetSevenDayReward() {
  if (!RedPointShow()) return;
  sevenDayEntity = ConfigManager::Instance().GetSevenDayEntityById(ToText(record.signInDay));
}

void SevenDayManager::HideSevenDayPanel(std::function<void()> onPopupClosed) {
  // Emptied at once, so a second call grants nothing until GetSevenDayReward has found a due row
  // again.
  const SevenDayEntity* const due = std::exchange(sevenDayEntity, nullptr);
  if (!due) return;
  ++record.signInDay;
  record.signInTime = TimeMgr::Instance().NowTime();
  SaveManager::Instance().Save(*this);
  ItemManager::Instance().AddReward(due->code, Popup::Yes, std::move(onPopupClosed));
}

void SevenDayManager::SetReset() {
  if (record.IsReset) return;
  record = SevenDayData();
  // Set after the replacement, which would clear it.
  record.IsReset = true;
  SaveManager::Instance().Save(*this);
}
