#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/luck/Spin.h"

// The two wheels that some missions end with. The normal one pays its prizes again and again. The special one pays each
// once; when all are won the next of its kind takes over, and the last one repeats.
class SpinManager : public TSingleton<SpinManager>, public SaveAble<PlayerSpins> {
 public:
  using Callback = std::function<void()>;
  static constexpr int kSlots = 8;

  std::vector<Spin> normalSpinsList;
  std::vector<SpinList> SpeciaSpinList;
  Curve SpinCurve;

  PlayerSpins Save() const override { return record; }
  void Load(std::optional<PlayerSpins> stored) override;

  // Opens all slots: those of that special wheel while loading, else those of the one after it.
  void SetEmptySpinList(int index, bool loading);
  const std::vector<Spin>& GetNowSpecialList() const { return SpeciaSpinList.at(WheelIndex()).list; }
  bool IsWon(int slot) const;

  // These draw a slot, and grant nothing.
  int GetNormalRewardId() const;
  int GetSpecialReward();
  // These grant, and give back what opens the popup: the prize is the player's before the wheel turns to it.
  static Callback GetNormalReward(const Spin& entry, int chapter, Callback closeAction);
  Callback GetSpinSpecialReward(int slot, int chapter, Callback closeAction);

  // "×500".
  static std::string GetNormalReward(const Spin& entry, int chapter);
  std::string GetRewardText(int slot, int chapter) const { return GetNormalReward(SpecialSlot(slot), chapter); }
  static std::string GetNormalUrl(const Spin& entry);
  std::string GetSpinUrl(int slot) const { return GetNormalUrl(SpecialSlot(slot)); }

 private:
  int WheelIndex() const;
  const Spin& SpecialSlot(int slot) const { return GetNowSpecialList().at(slot); }

  PlayerSpins record;

  DESCRIBE(SpinManager, (Component), normalSpinsList, SpeciaSpinList, SpinCurve)
};
