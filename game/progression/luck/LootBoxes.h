#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/base/Curve.h"
#include "engine/base/DateTime.h"
#include "game/progression/luck/ItemSnatch.h"

enum class Popup;
struct EquipMentDatas;

// The two loot boxes that armour comes in, one of which is free now and then, and the older wheels. They belong
// to `EquipmentManager`, whose record keeps their counters, and whose data their pools.
class LootBoxes {
 public:
  static constexpr int kBoxesAtOnce = 10;
  static constexpr int kBoxesPerEpic = 10;  // special boxes, at the most

  explicit LootBoxes(EquipMentDatas& counters) : counters(counters) {}

  EquimentSnatchTreasure NormalList;
  EquimentSnatchTreasure SpecialList;
  // What comes before the pools: in the first normal boxes, and in the first special ones after each epic result.
  EquimentSnatchTreasure NormalPresupposeList;
  EquimentSnatchTreasure SpecialPresupposeList;
  int NormalDiamondCost = 0;
  int SpecialDiamondCost = 0;
  int SpecialDiamondTenCost = 0;
  float HideTime = 0;      // seconds after a visit to the boxes in which the free one isn't announced
  bool IsSpecial = false;  // which box the window of the odds shows

  // Opens a box, or ten special ones, and grants what is in them without a popup. The caller has paid.
  std::vector<ItemSnatch> GetRewardList(GetTreasureType type, bool ten);
  // Counts a box and draws for it; the second only draws, and from the pool.
  ItemSnatch GetPresupposeItem(GetTreasureType type);
  ItemSnatch GetTreasureByType(GetTreasureType type) const;
  int BoxesUntilEpic() const;
  // Whether a special box was ever opened.
  bool CheckGuidOut() const;
  // For developers: as if a special box had been opened.
  void AddGetTreasureTime();

  // Grants all but the blank, and gives them back with `isHave`. A new piece has no popup, and so no `closeAction`.
  static std::vector<ItemSnatch> CollectReward(const std::vector<ItemSnatch>& entries, Popup popup,
                                               const std::function<void()>& closeAction = {});
  // The code of what winning that piece now would bring.
  static std::string EquimentDuihuan(const std::string& id);
  // Late in the first chapter, some prizes of wheels and jackpot begin to grow with the campaign.
  static bool DoPrizesGrow();
  static bool CheckItemSnatchUncertain(const ItemSnatch& entry) { return entry.uncertain && DoPrizesGrow(); }
  static int GetUncertainReward(const ItemSnatch& entry);

  // ---- What the boxes hold

  std::vector<ItemSnatch> GetNormalList(EquipmentQuality quality) const;
  std::vector<ItemSnatch> GetSpecialList(EquipmentQuality quality) const;
  // "2.75%".
  std::string GetItemProbab(const ItemSnatch& entry, bool ispecal) const;
  static EquipmentQuality GetTopQuality(const std::vector<ItemSnatch>& entries);
  // The effect with which a box of these opens.
  static std::string GETLZPath(const std::vector<ItemSnatch>& entries);
  // The frames of an entry among the odds, of a drawn one, and of a reward.
  static std::string GetItemUrl(EquipmentQuality quality);
  static std::string GetBGItemURL(EquipmentQuality quality);
  static std::string GetRewardItemUrl(EquipmentQuality quality);

  // ---- The box for a video, on the device's clock

  // Counts it and begins its wait; whether that is over; what is left of it.
  void SetWatchAd();
  bool CanOpen() const { return UntilFreeBox() < TimeSpan(); }
  std::string SetTimeText() const;
  // On a new day its waits begin short again.
  void InitTime();
  // For the buttons that lead to the boxes.
  int NowBoxNum() const;
  bool RedPointShow() const { return BoxesHeld() > 0 || CanOpen(); }
  void SetAdHideTime();

  // ---- The two wheels of `SpinWindow`. A draw gives a place in the list, and grants nothing.

  std::vector<ItemSnatch> SpinNormalRewardList;
  std::vector<ItemSnatch> SpinSpecialRewardList;
  std::vector<int> Specialyushelist;  // the first results of the special wheel
  Curve SpinAnimationCurve;
  int GetSpinNormal() const;
  int GetSpinSpecial();
  void SaveSpecialTime();
  // Counts a video that was watched: so many bring the special wheel's top prize.
  void SaveAdsTime();

 private:
  static int BoxesHeld();
  TimeSpan UntilFreeBox() const;

  EquipMentDatas& counters;
  DateTime RedhideTime;  // until then `NowBoxNum` leaves out the free box

  DESCRIBE(LootBoxes, (), NormalList, SpecialList, NormalPresupposeList, SpecialPresupposeList, NormalDiamondCost,
           SpecialDiamondCost, SpecialDiamondTenCost, HideTime, SpinNormalRewardList, SpinSpecialRewardList,
           Specialyushelist, SpinAnimationCurve)
};
