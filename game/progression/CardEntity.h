#pragma once

#include <string>

#include "engine/base/Describe.h"
#include "engine/base/Enum.h"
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

  DESCRIBE(CardEntity, (), quality, url)
};

// A weapon lent for one mission.
struct WeaponTrial : CardEntity {
  WeaponTrial() = default;
  WeaponTrial(int id, int level) : id(id), level(level) {}

  int id = 0;
  int level = 0;  // of its parts

  DESCRIBE(WeaponTrial, (CardEntity), id, level)
};

// A bonus during the fight.
struct FightAddition : CardEntity {
  using Type = FightAdditionType;

  FightAddition() = default;
  FightAddition(Type type, float value) : type(type), value(value) {}

  Type type = Type::自身伤害提升;
  float value = 0;
  int odds = 0;  // its weight in a draw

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
