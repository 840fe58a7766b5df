#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/DateTime.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/luck/ItemSnatch.h"

// The saved record of `LotteryManager`.
struct LotteryDatas {
  int NineGetTime = 0;  // prizes for nine draws that were ever claimed
  // Today's milestones that are claimed, and today's draws.
  bool threeget = false;
  bool sixget = false;
  bool nineget = false;
  int GetTimes = 0;
  DateTime startTime;  // of the last draw or claim
  DateTime NineTime;   // of the last claim for nine draws
  bool firstGet = false;

  DESCRIBE(LotteryDatas, (), NineGetTime, threeget, sixget, nineget, GetTimes, startTime, NineTime, firstGet)
};

// The daily jackpot: a light runs round a marquee of prizes, and three, six and nine draws in a day bring more. What is
// due at the day's end is paid then.
class LotteryManager : public TSingleton<LotteryManager>, public SaveAble<LotteryDatas> {
 public:
  // Each is the number of draws that it asks for.
  enum class Milestone { Three = 3, Six = 6, Nine = 9 };
  static constexpr Milestone kMilestones[] = {Milestone::Three, Milestone::Six, Milestone::Nine};

  std::vector<ItemSnatch> HorseLempList;  // the marquee
  Curve HorseLempCurve;
  std::vector<ItemSnatch> threeRewardlist;
  std::vector<ItemSnatch> sixRewardlist;

  void OnCreate() override;
  LotteryDatas Save() const override { return record; }
  void Load(std::optional<LotteryDatas> stored) override;
  void GotServerTimeCallback();

  // ---- The marquee

  int GetTimes() const { return record.GetTimes; }
  void SetEverDayFirstWatch();
  // Draws where the light stops.
  int GetEndLemp() const;
  // Grants that prize, counts the draw, and gives back what opens the popup once the light has stopped.
  std::function<void()> GetReward(int index);

  // ---- Milestones. Whether one may be claimed is the caller's question.

  bool IsClaimed(Milestone milestone) const;
  bool IsClaimable(Milestone milestone) const;
  bool RedPointShow() const;
  void GetThreeReward() { ClaimFromPool(record.threeget, threeRewardlist); }
  void GetSixReward() { ClaimFromPool(record.sixget, sixRewardlist); }
  // Grants two different prizes of the pool.
  static void GetTimesReward(const std::vector<ItemSnatch>& pool);
  // A weapon the first time, a piece of armour the second, and from then on boxes.
  void GetNineReward();
  // The next of those three; blank once each has been given.
  ItemSnatch GetNineItemSnatch() const;
  // Whether the last such claim was today.
  bool IsNowDay() const;

  // Today's prize for nine draws, claimed or not: itself, its picture, its name, and whether it is the weapon.
  ItemSnatch TodaysNinePrize() const;
  std::string GetNineRewardUrl() const;
  std::string GetRewardName() const;
  bool IsBirdGet() const { return TodaysNinePrize().isWeapon; }

  // ---- Any prize

  static std::string GetCode(const ItemSnatch& prize);
  static std::string GetURL(const ItemSnatch& prize);
  // On the marquee.
  static std::string GetJackURL(const ItemSnatch& prize);
  static std::string GetItemName(const ItemSnatch& prize);

 private:
  // What the milestones that are due bring, each a code or a list of them. They count as claimed.
  std::vector<std::string> TakeClaimable();
  void ClaimFromPool(bool& isClaimed, const std::vector<ItemSnatch>& pool);
  static std::string DrawFromPool(std::vector<ItemSnatch> pool);
  int NineClaimsBeforeToday() const { return record.NineGetTime - (record.nineget ? 1 : 0); }

  LotteryDatas record;

  DESCRIBE(LotteryManager, (Component), HorseLempList, HorseLempCurve, threeRewardlist, sixRewardlist)
};
