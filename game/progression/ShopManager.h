#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/GameItemType.h"
#include "game/progression/ShopData.h"
#include "game/progression/ShopTypes.h"

struct NewShopEntity;

// What the player has bought in the shop, today and for good. Every change is saved at once.
class ShopManager : public TSingleton<ShopManager>, public SaveAble<ShopData> {
 public:
  static constexpr std::string_view kDailyDiamondsRow = "15";

  // A row that is sold once or once a day, or the day's free diamonds, were bought, or a new day has begun.
  Event<> offersChanged;

  void OnCreate() override;

  // The dot of the home screen's sign-in.
  static bool HaveRedPoint();

  // Whether the ice breaker, the launcher's pack and the crate of locators have been bought.
  bool PobingIsUnlock() const { return record.PobingIsUnlock; }
  bool RpgIsUnlock() const { return record.RpgIsUnlock; }
  bool GpsUnlock() const { return record.gpsIsUnlcok; }
  void SetPobingIsUnlock(bool unlocked) { Set(record.PobingIsUnlock, unlocked); }
  void SetRpgIsUnlock(bool unlocked) { Set(record.RpgIsUnlock, unlocked); }
  void SetGpsUnlock(bool unlocked) { Set(record.gpsIsUnlcok, unlocked); }
  // Whether the player has bought the interstitials away.
  bool AdsUnlock() const { return record.adsUnlock; }
  void SetAdsUnlock(bool unlocked) { Set(record.adsUnlock, unlocked); }

  void SaveGPTime();
  void SaveDayDisItemAndWeaponID(std::vector<std::string> ids);

  // Today's free claims of the daily diamonds.
  int FreeAdsDiamond() const { return record.FreeAdsDiamond; }
  void SaveDiamondCount();
  // Whether that row is those diamonds, and needs no video now.
  bool IsFreeToday(std::string_view rowId) const { return rowId == kDailyDiamondsRow && FreeAdsDiamond() == 0; }

  // By the ids of the Shop table.
  bool GetDayBuyShopId(const std::string& id) const;
  bool GetOnceBuyShopId(const std::string& id) const;
  void SaveDayBuyShopId(const std::string& id) { Remember(record.dayBuyShopId, id); }
  void SaveOnceBuyShopId(const std::string& id) { Remember(record.onceBuyShopId, id); }

  // In table order.
  static std::vector<const NewShopEntity*> GetShopEntityByType(ShopType category);
  static std::vector<const NewShopEntity*> GetShopEntityByGameItem(GameItemType prop);
  // Null, and logged, if the shop doesn't sell it.
  static const NewShopEntity* GetShopEntityByPropLevel(GameItemType prop, int level);
  // The smallest pack of a currency that holds the amount, and the next larger one. The largest pack stands in for
  // either where there is none; both are null only for an empty category.
  static std::pair<const NewShopEntity*, const NewShopEntity*> GetPacksCovering(ShopType currency, int amount);

  // A row's picture, which may follow the chapter that the player has reached. Empty for an unknown id.
  static std::string GetShopIconByShopId(std::string_view id);
  // That of the pack nearest in size, the earlier of two as near. Empty for a category without rows.
  static std::string GetItemUrlByCount(std::string_view typeName, int count);

  ShopData Save() const override { return record; }
  void Load(std::optional<ShopData> stored) override;

 private:
  void BeginDayIfNew();
  void Set(bool& flag, bool value);
  void Remember(std::vector<std::string>& bought, const std::string& id);

  ShopData record;

  DESCRIBE(ShopManager, (Component))
};
