#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/CostType.h"
#include "game/progression/GetRewardItem.h"
#include "game/progression/IRewardKind.h"
#include "game/progression/ItemDatas.h"
#include "game/progression/ItemType.h"

struct ShopEntity;

// Whether a grant opens the reward popup.
enum class Popup { No, Yes };

// Which of its texts `ItemManager::GetItemTypeString` gives.
enum class AmountText { Reward, Price, PriceOfSkippingTime };

// The player's currencies and countable items, and the one door through which anything is granted (see `RewardCode`).
// Every change is saved before anyone is told of it. Callbacks run inside the call.
class ItemManager : public TSingleton<ItemManager>, public SaveAble<ItemDatas> {
 public:
  using Callback = std::function<void()>;

  // ---- Counts

  // -1 for a kind that is neither in the Item table nor in the saved record; such a kind never changes.
  int GetItem(ItemType type) const;
  int GetCurrCount(ItemType type) const { return GetItem(type); }
  // What was won while the player had all the stamina that he can hold: as he spends, it fills up.
  int StaminaWaiting() const { return record.staminaWaiting; }
  void SetItem(ItemType type, int amount);
  // A negative amount spends. The count stays between 0 and the kind's cap.
  void AddItem(ItemType type, int amount, Popup popup = Popup::No);

  // What `Cost` asks, for a button that wants to know beforehand.
  bool CanAfford(ItemType type, int price) const;
  bool Cost(ItemType type, int num, CostType reason) { return Cost(type, num, {}, {}, reason); }
  bool Cost(ItemType type, int num, const Callback& success, const Callback& failure, CostType reason);
  // Charges both or neither.
  bool CostTwo(ItemType type1, ItemType type2, int num1, int num2, CostType reason, const Callback& success = {},
               const Callback& failure = {});

  // Opens the shortage window for what is missing of the price.
  void ShowLackItem(int price, ItemType type, Callback yesCallback = {});

  // ---- Rewards. A weapon or suit piece that is owned already is granted, and listed, as its worth in currency.
  // A malformed code is logged and ends its list. `onClose` runs when the popup closes, or at once when there is
  // nothing to list; never with `Popup::No`.

  void RegisterRewardKind(GetRewardType kind, IRewardKind* owner);

  void AddAllReward(std::string_view codes, Popup popup, Callback onClose = {});
  void AddAllReward(ItemType type, int count, Popup popup, Callback onClose = {});
  // Like `AddAllReward`; when the first code is converted, the popup says so.
  void AddReward(std::string_view codes, Popup popup, Callback onClose = {});
  // The same for a wheel, which has yet to turn to the prize: the popup waits for a call of what this gives back.
  Callback AddHiddenReward(std::string_view codes, Callback onClose = {});
  // Grants several codes or lists of codes, equal things summed, and shows one popup.
  void AddCollectReward(const std::vector<std::string>& rewards);
  // The same without the popup. Gives what the player really got.
  std::vector<GetRewardItem> GrantCollected(const std::vector<std::string>& rewards);
  // For whoever gives nothing in place of what is owned: the codes without it.
  std::string WithoutOwned(std::string_view codes) const;
  // Grants one reward as it stands. False, and logged, when it names nothing that can be granted.
  bool AddRewardByRewardType(const GetRewardItem& reward);
  // Shows the popup and grants nothing.
  void ShowRewardWindow(std::string_view codes, Callback onClose = {});

  // A malformed code is logged and gives a line without id and count.
  static GetRewardItem AnalysisCode(std::string_view code);
  static std::vector<GetRewardItem> GetCodeRewardList(std::string_view codes);

  // ---- Look-ups. Pictures and texts of an unknown kind are empty.

  // `None` for an unknown name.
  static ItemType GetItemType(std::string_view name);
  // Whether the status bar has a counter for the kind.
  static bool IsBox(ItemType type);
  static const ShopEntity* GetShopEntityByID(std::string_view id);
  // The agent mode's drop odds; 0 in every other mode.
  static int GetDropOdds(ItemType type);

  static std::string GetItemURL(std::string_view typeName);
  static std::string GetItemAniURL(std::string_view typeName);
  static std::string GetItemGetRewardUrl(std::string_view typeName);
  static std::string GetItemacAniIconURL(std::string_view typeName);
  static std::string GetItemacAniIconUrlByCode(std::string_view code);
  static std::string GetItemBGUrl(std::string_view typeName);
  static std::string GetItemGetBoxUrl(std::string_view typeName);
  static std::string GetItemLuckDraw(std::string_view typeName);
  static std::string GetRankIcon(std::string_view code);
  // The kind's display name.
  static std::string GetItemDesc(std::string_view typeName);
  // The display name of a currency that owned things are converted into.
  static std::string ZhuanhuaName(std::string_view currency);
  // An amount of a kind in words.
  static std::string GetItemTypeString(int amount, std::string_view typeName, AmountText form);

  ItemDatas Save() const override { return record; }
  void Load(std::optional<ItemDatas> stored) override;

 private:
  static void ShowRewards(std::vector<GetRewardItem> rewards, const std::string& explanation = {},
                          Callback onClose = {});

  IRewardKind* OwnerOf(GetRewardType kind) const;
  // None for what is not owned already.
  std::optional<RewardConversion> ConversionOf(const GetRewardItem& reward) const;
  std::vector<GetRewardItem> Grant(const std::vector<GetRewardItem>& rewards);

  ItemDatas record;
  std::map<GetRewardType, Ref<IRewardKind>> rewardKinds;

  DESCRIBE(ItemManager, (Component))
};
