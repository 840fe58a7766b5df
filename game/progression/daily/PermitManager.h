#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/daily/PermitDatas.h"

struct PermitEntity;

enum class PermitType { Normal, Special };

// One of the up to three things that a level of the pass gives, each claimed by itself.
struct PermitReward {
  const PermitEntity* level = nullptr;
  PermitType type = PermitType::Normal;
  bool isdouble = false;  // the second of two special ones
  std::string code;
};

// The game pass: a season of thirty days, in which collected tasks bring points, and points levels with rewards. What
// is not claimed by its end is paid then.
class PermitManager : public TSingleton<PermitManager>, public SaveAble<PermitDatas> {
 public:
  static constexpr int kPointsPerLevel = 100;

  void OnCreate() override;
  PermitDatas Save() const override { return record; }
  void Load(std::optional<PermitDatas> stored) override;

  // ---- Points and levels

  int Point() const { return record.point; }
  DateTime EndTime() const { return record.endTime; }
  void SetPoint(int add);
  // Opens the special track until the season ends.
  void Unlock();

  int GetNowLevel() const;
  int GetNextPoint() const;
  static int GetMaxLevel();
  static int GetMaxPoint();
  bool IsAtTop() const { return record.point >= GetMaxPoint(); }
  static const std::vector<PermitEntity>& GetPassRewardList();

  // ---- Rewards

  static std::vector<PermitReward> RewardsOf(const PermitEntity& level);
  bool IsReached(const PermitEntity& level) const;
  // Or owned already: the pass gives nothing in the place of such a thing.
  bool IsClaimed(const PermitReward& reward) const;
  // Only marks it: the caller grants.
  void RewardCollect(const PermitReward& reward);
  // Marks and grants all that can be claimed, in one popup.
  void CollectAllReward();
  bool IsHaveCanGet() const { return !Claimable().empty(); }

  // ---- Whether a task waits to be collected. Not at the pass's top, where points bring nothing.

  bool DayHaveCanGet() const;
  bool WeekHaveCanGet() const;

 private:
  void CheckGamePassTimeEnd();
  void PayOutSeason();
  void BeginSeason();
  void AddMissingLevels();
  std::vector<PermitReward> Claimable() const;
  // Marks all that can be claimed, and gives its codes.
  std::vector<std::string> TakeClaimable();
  void Mark(const PermitReward& reward);

  PermitDatas record;

  DESCRIBE(PermitManager, (Component))
};
