#include "game/progression/ItemRefill.h"

#include "engine/base/Math.h"
#include "engine/storage/Preferences.h"
#include "game/core/TimeMgr.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

DateTime OneIntervalAfter(DateTime time) { return time.AddSeconds(ItemRefill::kIntervalSeconds); }

}  // namespace

ItemRefill::ItemRefill(ItemType type, std::string_view preferenceKey, int cap)
    : maxNum(cap), type(type), preferenceKey(preferenceKey) {}

std::string ItemRefill::GetNextTime() const {
  return Format("{0:D2}:{1:D2}", span.Duration().Minutes(), span.Duration().Seconds());
}

std::string ItemRefill::StatusText() const {
  return Count() >= maxNum ? FairyUIManager::Instance().GetLanguageStr("Energy_max") : GetNextTime();
}

void ItemRefill::Begin(int cap) {
  if (inited) return;
  inited = true;
  maxNum = cap;
  if (!FromText(Prefs().GetString(preferenceKey), nextGetTime)) {
    SetNextGetTime(OneIntervalAfter(TimeMgr::Instance().NowTime()));
  }
}

void ItemRefill::Step() {
  if (!inited) return;
  const DateTime now = TimeMgr::Instance().NowTime();
  // A clock that was wrong and has been put right must not stop the refill.
  if (nextGetTime > OneIntervalAfter(now)) SetNextGetTime(OneIntervalAfter(now));

  if (Count() < maxNum) {
    if (now > nextGetTime) {
      SetNextGetTime(OneIntervalAfter(nextGetTime));
      ItemManager::Instance().AddItem(type, 1);
    }
    span = now - nextGetTime;
  }

  const int seconds = Count() < maxNum ? ToInt(span.Duration().TotalSeconds()) : kFull;
  if (std::exchange(shownSeconds, seconds) != seconds) statusChanged();
}

void ItemRefill::OnItemChanged(ItemType changed, int count) {
  if (changed == type && count == maxNum) SetNextGetTime(OneIntervalAfter(TimeMgr::Instance().NowTime()));
}

int ItemRefill::Count() const { return ItemManager::Instance().GetItem(type); }

void ItemRefill::SetNextGetTime(DateTime time) {
  nextGetTime = time;
  Prefs().SetString(preferenceKey, ToText(time));
  Prefs().Flush();
}
