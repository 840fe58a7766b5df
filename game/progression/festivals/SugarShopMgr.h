#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"

struct SugarShopEntity;

struct SugarShopData {
  std::string id;    // of its row
  int Gettime = 0;   // how often it was bought
  bool Get = false;  // the suit row's piece is claimed

  DESCRIBE(SugarShopData, (), id, Gettime, Get)
};

// The saved record of `SugarShopMgr`. Nothing ever resets it.
struct SugarShopDatas {
  std::vector<SugarShopData> sugarDataslist;

  DESCRIBE(SugarShopDatas, (), sugarDataslist)
};

// What has been bought in the candy shop. A row grants its code; the suit row (`RewardType`) is paid for first, and
// waits until one piece of the snowman's suit is chosen.
class SugarShopMgr : public TSingleton<SugarShopMgr>, public SaveAble<SugarShopDatas> {
 public:
  static constexpr char kSuitPiece[] = "12";  // any piece of the suit on offer

  SugarShopDatas Save() const override { return record; }
  void Load(std::optional<SugarShopDatas> stored) override;

  // The table in the order of the shop: the suit while it is to be had, what is on sale, what is sold out.
  std::vector<const SugarShopEntity*> SortedRows() const;
  static std::string GetTitleDesc(const SugarShopEntity& row);
  // Of the next purchase; of a sold-out row, the last price.
  int GetDataPrice(const SugarShopEntity& row) const;
  // The purchases that are left; negative for a row without a limit.
  int GetLastTime(const SugarShopEntity& row) const;
  bool CheckStoreDataHaveTime(const SugarShopEntity& row) const;
  // Up to its limit, but never what the player owns already.
  bool IsOnSale(const SugarShopEntity& row) const;
  bool CheckGet(std::string_view id) const { return DataOf(id).Get; }

  // Asks the player whether to buy the row.
  static void CheckRewardTurn(const SugarShopEntity& row);
  // Counts a purchase.
  void AddEntity(std::string_view id);
  // Marks the suit row's piece as claimed.
  void ChangeGet(std::string_view id);

 private:
  SugarShopData DataOf(std::string_view id) const;

  SugarShopDatas record;
};
