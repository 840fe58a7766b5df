#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Enum.h"
#include "game/core/ConstsHelper.h"
#include "game/progression/FightAdditionType.h"

NAMED_ENUM(CardQuality,
           蓝色,   // blue
           紫色,   // purple
           金色);  // gold

NAMED_ENUM(SettlementAdditionType,
           金币加成,         // more coins
           获得钻石,         // diamonds
           获得体力,         // stamina
           挑战不消耗体力);  // free entry

// A card that the player takes into a mission. Its class tells its kind.
struct CardEntity : Record {
  CardQuality quality = CardQuality::蓝色;
  std::string url;  // its picture

  // How often it has been used in the agent's present run. Setting it raises `BuffShowRefresh`.
  int UsedTimes() const { return usedTimes; }
  void SetUsedTimes(int times);

 private:
  int usedTimes = 0;

  DESCRIBE(CardEntity, (), quality, url)
};

using CardList = std::vector<std::shared_ptr<CardEntity>>;

// A weapon lent for one mission, or for some rooms of an agent's run.
struct WeaponTrial : CardEntity {
  WeaponTrial() = default;
  WeaponTrial(int id, int level) : id(id), level(level) {}

  int id = 0;
  int level = 0;                                      // of its parts
  int rooms = ConstsHelper::AGENT_TRIAL_LEVEL_LIMIT;  // for which an agent has it

  // Whether an agent must give it back before the next room.
  bool IsUsedUp() const { return UsedTimes() >= rooms; }

  DESCRIBE(WeaponTrial, (CardEntity), id, level, rooms)
};

// A bonus during the fight.
struct FightAddition : CardEntity {
  using Type = FightAdditionType;

  // The card is dealt only to who holds one of those that it relates to, and the likelier the more he holds.
  struct RelateSet {
    int id = 0;  // a place in `CardMgr::agentFightList`
    int oddsAdd = 0;
  };

  FightAddition() = default;
  FightAddition(Type type, float value) : type(type), value(value) {}

  Type type = Type::自身伤害提升;
  float value = 0;
  int odds = 0;  // its weight in a draw

  // ---- Of the agent's cards only

  bool disposable = false;  // it counts until the next card is taken
  std::vector<RelateSet> relatesSet;
  int cardType = 0;      // how its value is written: see `CardMgr::BagCardValueGet`
  std::string cardDesc;  // a text's id
  bool showOn = false;   // in the HUD's strip of buffs

  bool IsUsedUp() const { return disposable && UsedTimes() > 0; }

  DESCRIBE(FightAddition, (CardEntity), type, value, odds)
};

// A bonus at the end of the mission, or its stamina back.
struct SettlementAddition : CardEntity {
  using Type = SettlementAdditionType;

  Type type = Type::金币加成;
  float value = 0;
  int odds = 0;  // its weight in a draw

  DESCRIBE(SettlementAddition, (CardEntity), type, value, odds)
};
