/*
 * Runs a countdown that adds units of one item up to a cap and survives restarts because the next
 * due time is kept in the preferences. `Begin` restores that time, `Step` hands out due units and
 * raises `statusChanged`, and `OnItemChanged` restarts the wait. Each change of the due time
 * during play goes through `SetNextGetTime`, which also stores it.
 */
#include "game/progression/ItemRefill.h"

#include "engine/base/Math.h"
#include "engine/storage/Preferences.h"
#include "game/core/TimeMgr.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr TimeSpan kInterval = TimeSpan::FromTicks(ItemRefill::kIntervalSeconds * TimeSpan::kTicksPerSecond);

}  // namespace

// The key is kept as a view, so its characters must outlive this object, as those of a literal do.
ItemRefill::ItemRefill(ItemType type, std::string_view preferenceKey, int cap)
    : maxNum(cap), type(type), preferenceKey(preferenceKey) {}

std::string ItemRefill::GetNextTime() const {
  return Format("{0:D2}:{1:D2}", span.Duration().Minutes(), span.Duration().Seconds());
}

std::string ItemRefill::StatusText() const {
  if (Count() < maxNum) return GetNextTime();
  const int waiting = Waiting();
  return waiting > 0 ? Format("+{0}", waiting) : FairyUIManager::Instance().GetLanguageStr("Energy_max");
}

void ItemRefill::Begin(int cap) {
  // Later calls are ignored entirely, their cap included.
  if (inited) return;
  inited = true;
  maxNum = cap;
  if (!FromText(Prefs().GetString(preferenceKey), nextGetTime)) WaitAnew();
  nextGetTime = nextGetTime.ToUniversalTime();
}

void ItemRefill::Step() {
  if (!inited) return;
  const TimeMgr& clock = TimeMgr::Instance();
  // Handing the field to its own setter is for the sake of storing it.
  if (clock.RestartIfTooLong(nextGetTime, kInterval)) SetNextGetTime(nextGetTime);

  if (Count() < maxNum) {
    if (clock.UtcNow() > nextGetTime) {
      // Moved on by one interval from the old due time, not from now, so no waiting time is lost:
      // if it is 25 minutes past and there is room, three steps give a unit each and leave 5
      // minutes to wait. It precedes `AddItem` so that a fresh wait set by `OnItemChanged` during
      // that call is not overwritten.
      SetNextGetTime(nextGetTime + kInterval);
      ItemManager::Instance().AddItem(type, 1);
    }
    span = clock.UtcNow() - nextGetTime;
  }

  // Full states map below zero and cannot be mistaken for a countdown: nothing waiting gives -1,
  // 20 waiting units give -21. A change in the waiting amount thus raises the event too.
  const int seconds = Count() < maxNum ? ToInt(span.Duration().TotalSeconds()) : kFull - Waiting();
  if (std::exchange(shownSeconds, seconds) != seconds) statusChanged();
}

void ItemRefill::OnItemChanged(ItemType changed, int count) {
  if (changed == type && count == maxNum) WaitAnew();
}

int ItemRefill::Waiting() const { return type == ItemType::Power ? ItemManager::Instance().StaminaWaiting() : 0; }

int ItemRefill::Count() const { return ItemManager::Instance().GetItem(type); }

void ItemRefill::WaitAnew() { SetNextGetTime(TimeMgr::Instance().UtcNow() + kInterval); }

void ItemRefill::SetNextGetTime(DateTime time) {
  nextGetTime = time;
  Prefs().SetString(preferenceKey, ToText(time));
  Prefs().Flush();
}
