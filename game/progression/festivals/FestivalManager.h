#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/base/Flags.h"
#include "engine/base/Math.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"

struct FestivalGift {
  std::string rewardCode;

  DESCRIBE(FestivalGift, (), rewardCode)
};

// The saved record of `FestivalManager`.
struct FestivalDatas {
  // For each day of the autumn event: whether its task is done, and whether its gift is claimed.
  Flags HalloTaskCompletelist;
  Flags halloRewardGetlist;
  int GetRewardTime = 0;  // the present day, from 0
  DateTime LastGetTime;   // when a task was last done
  bool TodayJoinHall = false;
  DateTime joinhallTime;
  bool TodayTaskComplete = false;  // never set; a part of the stored form

  DESCRIBE(FestivalDatas, (), HalloTaskCompletelist, halloRewardGetlist, GetRewardTime, LastGetTime, TodayJoinHall,
           joinhallTime, TodayTaskComplete)
};

// The autumn and the winter event. Autumn has a gift for each day on which a photo mission is won; a day without a win
// is not lost. The end dates only feed countdowns: both events go on after them.
class FestivalManager : public TSingleton<FestivalManager>, public SaveAble<FestivalDatas> {
 public:
  using Callback = std::function<void()>;

  // ---- Authored

  std::vector<FestivalGift> HallweenGiftList;  // one for each day
  std::vector<int> halloScareProlist;          // the weights of the scares that may follow a ghost's picture
  // The weights of the two boxes that a photo mission may bring.
  int photoFirstRewardLuxxPro = 0;
  int photoFirstRewardNormalPro = 0;
  // Autumn's launcher, which swings between two orientations, and its suit: the pieces' ids, joined by "*".
  std::string Halloweaponid;
  float HallRpgScale = 1;
  Vec3 HallRpgRotateStartAngles;
  Vec3 HallRpgRotateEndAngles;
  float HalloRpgRotateSeconds = 1;
  std::string HalloweenEquipmentPath;
  Vec3 halloweenScale = Vec3::One;
  Vec3 halloweenRotate;
  // Winter's two figures, on their turntable.
  Vec3 snowmanScale = Vec3::One;
  Vec3 SnowmanEulerAngles;
  Vec3 fatherChristmasScale = Vec3::One;
  Vec3 fatherChristmasAngles;
  float RotateValue = 0;  // degrees in a sixtieth of a second

  FestivalDatas Save() const override { return record; }
  void Load(std::optional<FestivalDatas> stored) override;

  // What is left of the events; negative after their ends.
  static TimeSpan GetHalloGiftEndTime();
  static TimeSpan GetChristmasEndTime();

  // ---- Autumn's days. One that doesn't exist is neither done nor claimed.

  int DayCount() const { return static_cast<int>(HallweenGiftList.size()); }
  int GetRewardTime() const { return record.GetRewardTime; }
  bool IsTaskComplete(int day) const;
  bool IsClaimed(int day) const;
  bool CanClaim(int day) const { return IsTaskComplete(day) && !IsClaimed(day); }
  bool HasGiftToClaim() const;
  bool GetNowDayTaskComplete() const { return IsTaskComplete(record.GetRewardTime); }
  // Nothing is left to do today; nothing is left at all.
  bool HalloweenPanelRewardIsGet() const { return GetNowDayTaskComplete() && !HasGiftToClaim(); }
  bool AllTaskIsNotOver() const;

  // Begins the next day if the present one's task was done before today; and in autumn a new round, if all gifts of the
  // last one are claimed.
  void CheckRefresh();
  // For developers: the same without waiting.
  void TestAddDay();
  void SetTaskComplete();
  // Grants and shows the day's gift, and runs `action` at once. Whether it is due is the caller's question.
  void GetHallReward(int day, const Callback& action = {});
  static void GetReward(const FestivalGift& gift, Callback closeAction = {});

  bool TodayJoinHall() const { return record.TodayJoinHall; }
  void SaveTodayJoinHall();
  void CheckJoinHallTime();

  // ---- Photo missions

  // Grants a box: for the first win of all a luxury box, else a drawn one. A call of what this gives back shows it.
  Callback GetPhotoFirstReward(bool isfirst) const;
  // Draws a scare; 0 when there are none.
  int GetHalloPlayAni() const;

 private:
  void BeginRound();

  FestivalDatas record;

  DESCRIBE(FestivalManager, (Component), HallweenGiftList, halloScareProlist, photoFirstRewardLuxxPro,
           photoFirstRewardNormalPro, Halloweaponid, HallRpgScale, HallRpgRotateStartAngles, HallRpgRotateEndAngles,
           HalloRpgRotateSeconds, HalloweenEquipmentPath, halloweenScale, halloweenRotate, snowmanScale,
           SnowmanEulerAngles, fatherChristmasScale, fatherChristmasAngles, RotateValue)
};
