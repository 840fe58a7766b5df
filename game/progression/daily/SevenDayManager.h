#pragma once

#include <functional>
#include <optional>

#include "engine/base/DateTime.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"

struct SevenDayEntity;

// The saved record of `SevenDayManager`.
struct SevenDayData {
  int signInDay = 1;    // whose reward is next; 8 when all are claimed
  DateTime signInTime;  // of the last claim
  bool IsReset = false;

  DESCRIBE(SevenDayData, (), signInDay, signInTime, IsReset)
};

// The sign-in: seven rewards, one a calendar day. A day that is left out loses nothing.
class SevenDayManager : public TSingleton<SevenDayManager>, public SaveAble<SevenDayData> {
 public:
  static constexpr int kDays = 7;

  enum class DayState { Claimable, Claimed, ToCome };

  SevenDayData Save() const override { return record; }
  void Load(std::optional<SevenDayData> stored) override;

  // Whether a day has begun since the last claim. Never once the week is over.
  bool NeedSignIn() const;
  bool GetCanSign() const { return NeedSignIn(); }
  bool RedPointShow() const { return record.signInDay == 1 || NeedSignIn(); }
  bool IsOver() const { return record.signInDay > kDays; }
  DayState StateOf(int day) const;

  // Makes today's reward due, if there is one.
  void GetSevenDayReward();
  // Claims the reward that is due; without one, nothing happens.
  void HideSevenDayPanel(std::function<void()> onPopupClosed = {});
  // Begins the week anew, once in a player's life.
  void SetReset();

 private:
  SevenDayData record;
  const SevenDayEntity* sevenDayEntity = nullptr;  // due, and not yet claimed

  DESCRIBE(SevenDayManager, (Component))
};
