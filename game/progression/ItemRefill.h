#pragma once

#include <string>
#include <string_view>

#include "engine/base/DateTime.h"
#include "engine/base/Event.h"
#include "game/progression/ItemType.h"

// Gives back one unit of an item every ten minutes while its count is below a cap, also while the game is closed. The
// common part of `PowerManager` and `TicketManager`.
//
// The wait starts anew whenever the count lands exactly on the cap. It runs on while the count is full, so the units
// that fell due meanwhile arrive after the next spend, one a frame.
class ItemRefill {
 public:
  static constexpr int kIntervalSeconds = 600;

  int maxNum;  // the cap; rewards may raise the count above it
  // For the status bars: raised whenever `StatusText` changes.
  Event<> statusChanged;

  // The time until the next unit, "09:59".
  std::string GetNextTime() const;
  // That; or the word for "full", or "+20" if so many more wait until there is room.
  std::string StatusText() const;

 protected:
  ItemRefill(ItemType type, std::string_view preferenceKey, int cap);

  // Nothing refills until the clock has been settled for the first time.
  void Begin(int cap);
  void Step();
  void OnItemChanged(ItemType changed, int count);
  int Count() const;

 private:
  static constexpr int kFull = -1;

  int Waiting() const;
  void WaitAnew();
  void SetNextGetTime(DateTime time);

  ItemType type;
  std::string_view preferenceKey;
  bool inited = false;
  DateTime nextGetTime;  // universal
  TimeSpan span;         // from `nextGetTime` to now: negative while a unit is awaited
  int shownSeconds = 0;  // what the status bars were last told; kFull and below when full
};
