#pragma once

#include <string>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/AttributeprimeType.h"
#include "game/progression/EquipMentDatas.h"
#include "game/progression/IRewardKind.h"

// Normal, rare, epic, legendary.
NAMED_ENUM(EquipmentQuality, None = -1, 普通, 稀有, 史诗, 传说);

// The player's armour: the pieces he owns, and those he wears.
class EquipmentManager : public TSingleton<EquipmentManager>, public SaveAble<EquipMentDatas>, public IRewardKind {
 public:
  void OnCreate() override;
  EquipMentDatas Save() const override { return record; }
  void Load(std::optional<EquipMentDatas> stored) override;

  // Null for an unknown id.
  const EquipMentData* GetData(const std::string& id) const;
  bool CheckEquipmentIsUnlock(const std::string& id) const;
  // Does nothing for an unknown id.
  void UnlockEquipment(const std::string& id);
  static std::string GetEQName(const std::string& id);
  static EquipmentQuality GetEquimentQuality(const std::string& id);
  // The player's hit points with what he wears.
  int GetHPShow() const;
  // Summed over the pieces that he wears.
  float GetBonusByType(AttributeprimeType type) const;
  // The share by which rockets do more harm: something only in the whole snowman's suit.
  float EquipmentSuitRPGDamageGet() const;
  // Counts a video that was watched.
  void SaveAdsTime();

  // The bundles of a piece, of the worn pieces and of all.
  static std::string GetBundleName(const std::string& id);
  std::vector<std::string> GetBeEquipBundlesName() const;
  static std::vector<std::string> GetAllBundlesName();

  bool Grant(const GetRewardItem& reward) override;
  std::optional<RewardConversion> ConversionIfOwned(const std::string& id) override;

 private:
  EquipMentDatas record;
};
