#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/base/Curve.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/LayerMask.h"
#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/IRewardKind.h"
#include "game/progression/campaign/Requirements.h"
#include "game/progression/weapons/Festival.h"
#include "game/progression/weapons/WeaponClassify.h"
#include "game/progression/weapons/WeaponData.h"
#include "game/progression/weapons/WeaponDisplayPos.h"

class AudioClip;
class Material;
class ShopItemSetting;
class WeaponController;

// The icons of one part in the upgrade window.
struct WeaponIcon {
  std::string snipericon;
  std::string RPGicon;

  DESCRIBE(WeaponIcon, (), snipericon, RPGicon)
};

// The catalogue of weapons, which of them the player owns, the one he carries, and their models and sounds.
// An id that the Weapon table lacks gives null, false or an empty text, and can be neither selected nor unlocked.
//
// All that concerns models and sounds is in WeaponManagerModels.cpp.
class WeaponManager : public TSingleton<WeaponManager>, public SaveAble<WeaponDatas>, public IRewardKind {
 public:
  using ComponentCategory = ::ComponentCategory;
  using WeaponData = ::WeaponData;
  using WeaponProperty = ::WeaponProperty;

  static constexpr int MAX_LEVEL = WeaponData::kMaxLevel;

  // ---- Authored

  std::vector<WeaponIcon> weaponIconList;
  bool applyRPGLock = false;      // a launcher forgets its `target` when the scope goes down
  float ray2PropDuration = 0.5f;  // seconds for which the sight must rest on a prop before its tip shows
  LayerMask layerMask;            // what that ray sees
  float rayBloodDis = 1;          // metres behind a body within which a wall gets blood on it
  Color highlightColor;           // of a part that has just been upgraded
  float highlightValue = 0.3f;
  Curve highlightCurve;
  float highlightSpeed = 1;
  float GunPanelAniInterval = 0.1f;  // seconds between the rows of the arsenal's list as they appear

  // ---- To be read

  // The weapon that the player carries; `SelectWeapon` changes all three.
  std::string curWeaponID;
  std::shared_ptr<WeaponData> curWeaponData;
  WeaponClassify curClassify = WeaponClassify::Sniper;
  std::string pushWeaponID;  // the day's offer
  OrderedMap<std::string, std::shared_ptr<WeaponData>> weaponDataPool;
  std::vector<std::string> weaponBundleList;

  void OnCreate() override;
  WeaponDatas Save() const override;
  void Load(std::optional<WeaponDatas> stored) override;
  void Init();
  void SaveInfo();

  // ---- The catalogue

  // Works all stats out anew: after a mission.
  void InitAllWeaponData();
  // A new one from the tables and what the player has made of it. It is not in the catalogue.
  std::shared_ptr<WeaponData> InitWeaponData(const std::string& id) const;
  // A weapon on loan, with all parts at that level. It is not in the catalogue, and never saved.
  std::shared_ptr<WeaponData> InitWeaponData(const std::string& id, int level) const;
  std::shared_ptr<WeaponData> GetWeaponData(const std::string& id) const;
  std::shared_ptr<WeaponProperty> GetWeaponProperty(const std::string& id) const;
  std::shared_ptr<UpgradeData> GetUpgradeData(const std::string& id) const;

  static const WeaponEntity* GetWeaponEntity(const std::string& id);
  static bool CheckWeaponExsist(const std::string& id) { return GetWeaponEntity(id) != nullptr; }
  static int GetWeaponLevel(const std::string& id);  // its chapter; 1 without a row
  static WeaponType GetWeaponType(const std::string& id);
  static WeaponClassify GetWeaponClassify(const std::string& id);  // Sniper where the table names no kind
  static Festival GetWeaponFestival(const WeaponEntity& row);
  static std::string GetWeaponName(const std::string& id);
  static std::string GetWeaponIcon(const std::string& id);
  static std::string GetWeaponRewardIcon(const std::string& id);
  // Any special weapon in use.
  static std::string RandomRPG();

  // ---- The weapon that he carries

  // Whether he owns it is not asked.
  void SelectWeapon(const std::string& id);
  // Replaces only that: neither the id nor anything saved.
  void SetCurWeaponData(std::shared_ptr<WeaponData> data) { curWeaponData = std::move(data); }
  const WeaponEntity* GetCurWeaponEntity() const { return curWeaponData->weaponEntity; }
  const WeaponProperty& GetCurWeaponProperty() const { return *curWeaponData->weaponProperty; }
  std::shared_ptr<UpgradeData> GetCurUpgradeData() const { return curWeaponData->upgradeData; }
  int GetCurDamage() const;
  int GetWeaponScopeId() const;
  std::string GetWeaponScopeIcon() const;
  bool CheckWeaponSpecial() const { return curWeaponData->WeaponTypeGet() == WeaponType::Special; }
  bool CheckWeaponRPG() const { return curClassify == WeaponClassify::Rpg; }
  // The requirements from which it is excused.
  RequirementExemptions GetFreeCheck() const { return ExemptionsOf(*GetCurWeaponEntity()); }
  static RequirementExemptions ExemptionsOf(const WeaponEntity& row);
  // The percentage that a hit on the head deals more, in the running mission.
  static float GetHeadDamageBuff();

  // ---- Owning, buying and upgrading

  // Rifles that he doesn't own yet will come with his best scope, so that none is a step back when he buys it.
  void PassOnBestScope();

  bool CheckWeaponUnlock(const std::string& id) const;
  void UnlockWeapon(const std::string& id);
  // The last sniper rifle of the table that he owns.
  std::string GetHasMaxWeapon() const;
  // Picks the day's offer among the weapons that he lacks, once a day.
  void ArsenalPanelGetWeapon_Daily();
  // What a weapon pays when it is won a second time, and costs in an offer; the second as a reward code.
  static WeaponData::Price PaidBack(const WeaponData& weapon);
  std::string ReturnWeaponPrice(const std::string& id) const;
  // The weakest weapon of that chapter that is sold for diamonds alone and that he lacks.
  std::string GetDiamondWeapon(int chapter) const;
  // Of the rifles that are sold for diamonds alone, up to the farthest chapter, the hardest-hitting one that surpasses
  // all of his; empty when there is none.
  std::string GetBetterDiamondRifle() const;
  // Whether he owns, or can pay for, a weapon of that chapter and type.
  bool ReturnWeaponByChapter(int chapter, WeaponType type) const;
  // Whether he can pay for the first part that `UpgradeAdvisor` proposes for his weapon.
  bool CheckCurrCanUpgradeWeapon(const RequirementChecks& levelCheck, const MissionEntity& mission) const;

  bool Grant(const GetRewardItem& reward) override;
  std::optional<RewardConversion> ConversionIfOwned(const std::string& id) override;

  // ---- Models and sounds

  // A template, to be cloned; null when it can't be had.
  static SceneObject* GetWeaponPrefab(const std::string& id, WeaponDisplayPos pos);
  static SceneObject* GetShopWeapon(const std::string& id) { return GetWeaponPrefab(id, WeaponDisplayPos::Shop); }
  SceneObject* GetCurShopWeapon() const { return GetShopWeapon(curWeaponID); }
  static std::string GetShopWeaponName(const std::string& id);
  static SceneObject* GetBullet_CameraKill();
  static std::shared_ptr<AudioClip> GetShootClip(const std::string& id);

  // Puts a display model at its resting pose. Without a setting, these take the model's own.
  static void UpdateWeaponWithItem(SceneObject& model, const ShopItemSetting* setting = nullptr);
  // These fit the attachments, on the layer of their mount points. To the gun of a mission: those of `data`, or of the
  // player's own weapon. To a display model: the player's own, one of them, or all at one level.
  static void UpdateComponent(WeaponController& gun, const UpgradeData* data);
  void UpdateComponent(WeaponController& gun) const;
  void UpdateComponent(SceneObject& model, const ShopItemSetting* setting = nullptr) const;
  void UpdateComponent(const ShopItemSetting& setting, ComponentCategory category) const;
  static void UpdateComponent(SceneObject& model, int level, const ShopItemSetting* setting = nullptr);

  // Lets the materials glow for a moment. Without materials nothing happens, and `done` is not called.
  void PlayUpgradeHighlight(std::vector<std::shared_ptr<Material>> materials, std::function<void()> done);

 private:
  Routine Highlight(std::vector<std::shared_ptr<Material>> materials, std::function<void()> done);

  OrderedMap<std::string, std::shared_ptr<UpgradeData>> upgradeDataPool;
  std::string pushUpdatetime;

  DESCRIBE(WeaponManager, (Component), weaponIconList, applyRPGLock, ray2PropDuration, layerMask, rayBloodDis,
           highlightColor, highlightValue, highlightCurve, highlightSpeed, GunPanelAniInterval)
};
