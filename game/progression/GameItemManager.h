#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/GameItemData.h"
#include "game/progression/IRewardKind.h"

// The player's stock of in-mission props, by kind and level, and the level of each kind that he takes into missions.
// Every change is saved at once.
class GameItemManager : public TSingleton<GameItemManager>, public SaveAble<GameItemData>, public IRewardKind {
 public:
  using Callback = std::function<void()>;

  void OnCreate() override;

  // A negative count spends, and is not checked against the stock: `Cost` does that.
  void AddItem(GameItemType type, int level, int count);
  // The same by a code such as "Prop_Gps_1_5". A malformed one is logged and changes nothing.
  void AddItem(std::string_view code);
  void Cost(GameItemType type, int level, int count, const Callback& success, const Callback& failure);

  int GetCountByLevel(GameItemType type, int level) const;
  // The highest level that was ever held, even if it is used up; 0 when none was.
  int getTypeMaxLevel(GameItemType type) const;
  bool HaveGameItem(GameItemType type) const { return getTypeMaxLevel(type) > 0; }
  int GetHaveItemMaxLevelCount(GameItemType type) const { return GetCountByLevel(type, getTypeMaxLevel(type)); }

  // The level chosen in the prepare window; 0 until one is chosen.
  int GameItemCurLevel(GameItemType type) const;
  void SetGameItemCurLevel(GameItemType type, int level);

  // The kind's picture for reward popups.
  static std::string GetGameItemUrl(std::string_view typeName);

  bool Grant(const GetRewardItem& reward) override;
  GameItemData Save() const override { return record; }
  void Load(std::optional<GameItemData> stored) override;

 private:
  const GameItem* Find(GameItemType type) const;
  GameItem& FindOrAdd(GameItemType type);

  GameItemData record;

  DESCRIBE(GameItemManager, (Component))
};
