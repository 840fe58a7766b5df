#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/scene/TSingleton.h"
#include "game/data/ISaveAble.h"
#include "game/progression/IRewardKind.h"
#include "game/progression/armour/EquipMentDatas.h"
#include "game/progression/armour/EquipTypes.h"
#include "game/progression/luck/LootBoxes.h"

class Mesh;
class SkinnedMeshRenderer;

// The player's armour: the pieces he owns, the four and two modifiers that he wears, what they do for him, and the
// figure that they make. An id without a record counts as a piece of level 0 that isn't owned, and nothing changes it.
class EquipmentManager : public TSingleton<EquipmentManager>, public SaveAble<EquipMentDatas>, public IRewardKind {
 public:
  // What everybody owns and begins in, by `EquimentType`.
  static constexpr std::array<std::string_view, 4> kDefaultPieces{"1", "101", "201", "301"};
  static constexpr int kPiecesOfSuit = kDefaultPieces.size();

  LootBoxes boxes{record};  // how he wins them
  std::string TolvaneCode;  // what the offer of the dancer's suit grants
  std::string TestEquId;
  int SelectItemID = 0;  // the modifier that was to be worn while both slots were taken

  void OnCreate() override;
  EquipMentDatas Save() const override { return record; }
  void Load(std::optional<EquipMentDatas> stored) override;

  // ---- Owning

  // Null for an unknown id.
  const EquipMentData* GetData(const std::string& id) const;
  bool CheckEquipmentIsUnlock(const std::string& id) const;
  void UnlockEquipment(const std::string& id);
  void UnlcokTolvane();
  bool Grant(const GetRewardItem& reward) override;
  std::optional<RewardConversion> ConversionIfOwned(const std::string& id) override;
  // Whether a legendary piece is.
  bool HaveLengue() const;
  // What an owned piece of that quality pays when it is won again.
  static std::pair<ItemType, int> GetDuihuanUrl(EquipmentQuality quality);

  bool TheEquipmentISNew(const std::string& id) const;
  bool ReturnEquimentHaveNew(EquimentType type) const;
  void SetEquipmetNewIsFalse(const std::string& id);
  void SetNew(EquimentType type) { MarkOwned(type, true); }
  void SetNewFalse(EquimentType type) { MarkOwned(type, false); }

  // ---- Wearing. Whether the piece is owned is the caller's question.

  // With two modifiers on, a third only becomes `SelectItemID` and raises `ChangeXGQCallback`.
  void SetChange(const std::string& id);
  void ChangeXiugaiqi(const std::string& id, BeWearingType slot);
  // Where such a piece would go without a question: `None` for a third modifier.
  BeWearingType SetWear(EquimentType type) const;
  // Empty for a free slot.
  std::string WornIn(BeWearingType slot) const;
  bool IsWorn(const std::string& id) const;
  EquipmentList GetCurEquipmentEntityList() const;
  // As other players are told of it: "1*101*201*301*414".
  std::string GetCurEquipments() const;
  // Those that aren't worn: the owned first, then by quality, then by fight power.
  std::vector<EquipMentData> GetTypeOfEqipmentList(EquimentType type) const;

  // ---- Levels

  static int GetMaxLevel(const std::string& id);
  int GetDataLevel(const std::string& id) const;
  bool IsMaxLevel(const std::string& id) const { return GetDataLevel(id) >= GetMaxLevel(id); }
  // Of the next level; nothing at the highest.
  EquipPrice GetUpgradePrice(const std::string& id) const;
  // The caller has paid.
  void UpgradeEquipment(const std::string& id);

  // ---- What pieces do: EquipmentManagerValues.cpp

  // A piece's own values, the main one first; the extras that its level has reached; both.
  std::vector<propertyStr> GetEquiment_Allproperty_List(const std::string& id) const;
  std::vector<propertyStr> GetEquimentExtraList(const std::string& id) const;
  std::vector<propertyStr> GetAllList(const std::string& id) const;
  // Reached or not.
  static std::vector<ExtraPrime> GetExtraPrime(const std::string& id);
  // Summed over the worn pieces; 5 % is 5.
  float GetBonusByType(AttributeprimeType type) const;
  // Of a wearer who has so many of his own.
  float HitPointsOf(float own) const;
  int GetHPShow() const;
  // All that holds harm back, percentages included; and what is left of the harm.
  int GetDefenceShow() const;
  float DamageThrough(float damage) const;
  int GetAttackShow() const;
  int GetEquipFightPower(const std::string& id) const;
  // Of the weapon and all that is worn.
  int GetAllFightPower() const;
  // Whether it has more fight power than a piece whose place it could take.
  bool CheckEquiment(const std::string& id) const;

  static SeriesType GetSeriesType(const std::string& id);
  // `None` unless four of them are one suit.
  static SeriesType GetSeriesType(const EquipmentList& pieces);
  SeriesType WornSeries() const { return GetSeriesType(GetCurEquipmentEntityList()); }
  // Whether the piece's suit has a bonus; whether that suit is worn whole; how many of its pieces are.
  static bool CheckEquipSeries(const std::string& id);
  bool CheckEquipSuitIsTrue(const std::string& id) const { return GetSeriesType(id) == WornSeries(); }
  int CheckNowhaveSertype(const std::string& id) const;
  // The piece's whole suit; if it has none, the piece and the clothes that are worn in the other slots.
  EquipmentList GetSuitList(const std::string& id) const;
  // The share by which the snowman's rockets do more harm.
  float EquipmentSuitRPGDamageGet() const;
  // The share by which more tokens are won: Santa Claus's, and those of single pieces.
  float EquipmentSuitTokenGetAdd() const;

  // ---- Rows, words and pictures: EquipmentManagerLookUps.cpp

  // `None` for what is no number, or in no range.
  static EquimentType GetEquimentType(std::string_view id);
  static bool IsModifier(std::string_view id) { return GetEquimentType(id) == EquimentType::修改器; }
  // An unknown piece is stood in for by the first of its type; null when there is none.
  static const EquipmentEntity* GetEntity(const std::string& id);
  static const EquipmentEntity* GetDefaultEntity(const std::string& id);
  static bool CheckEquipExsist(const std::string& id);
  static EquipmentQuality GetEquimentQuality(const std::string& id);
  static std::string GetEQName(const std::string& id);
  static std::string GetEQDesc(const std::string& id);
  static std::string GetSuitEquipDesc(const std::string& id);
  // "25", "4%".
  static std::string PrimeDescGet(float value, AttributeprimeType type);
  static std::string GetPrimeUrlDesc(AttributeprimeType type);

  static std::string GetUrl(const std::string& id);
  static std::string GetPrimeUrl(AttributeprimeType type);
  // The sign of a piece's slot, and that of an empty slot.
  static std::string GetEquipSuitUrl(const std::string& id);
  static std::string GetLockUrl(EquimentType type);
  // The frame of a piece, or of an empty slot.
  static std::string GetEquimentQualityIcon(const std::string& id, bool isEmpty);

  static std::string GetBundleName(const std::string& id);
  static std::vector<std::string> GetBundlesName(const std::vector<std::string>& ids);
  std::vector<std::string> GetBeEquipBundlesName() const { return GetBundlesName(WornIds()); }
  static std::vector<std::string> GetAllBundlesName();

  // ---- Figures: EquipmentManagerModels.cpp

  // Dresses `player`, whose bones must have the names of people's, or else a new figure; null if none can be made.
  // Of two pieces for one slot the later counts. A slot without a piece, or without its model, gets the default.
  // A `head` takes the place of the suit's.
  SceneObject* CreateSuitPlay(const EquipmentList& pieces, SceneObject* player = nullptr,
                              const SceneObject* head = nullptr);
  // Puts on all that a model has on, its head included.
  SceneObject* CreateFigure(const SceneObject& model, SceneObject* player = nullptr);
  SceneObject* InitPlayer() { return CreateSuitPlay(GetCurEquipmentEntityList()); }
  // Of a text like `GetCurEquipments`'s, in which "0" is an empty place.
  SceneObject* GetPlayerSuitPlayer(const std::string& suit) { return CreateSuitPlay(GetSuitPieces(suit)); }
  static EquipmentList GetSuitPieces(const std::string& suit);
  // The same text, or a fixed suit if it names clothes that don't exist.
  static std::string GetEquipFix(const std::string& suit);
  // One of "2,102|3,103,203", filled up to four pieces.
  static EquipmentList GetRandomSuit(const std::string& suits);
  // Empty for what is no clothing.
  static std::string GetDefaultEquip(const std::string& id);
  // Figures that are left keep their meshes.
  void ClearMeshStatePool() { meshCombinePool.clear(); }

  // ---- For developers

  void TestAddEquimentLevel() { UpgradeEquipment(TestEquId); }
  void UnlockEquip() { UnlockEquipment(TestEquId); }
  void MaxEqument();
  void UnlockAllEquiment();
  void SetReBeEquipmentList();

 private:
  // A merged mesh. It is free again when the skeleton that shows it is gone.
  struct MeshState {
    std::shared_ptr<Mesh> mesh;
    Ref<SceneObject> relate;
  };

  EquipMentData* FindData(const std::string& id);
  std::vector<std::string> WornIds() const;
  void PutOn(const std::string& id, BeWearingType slot);
  void MarkOwned(EquimentType type, bool isNew);
  void SaveAndTell();

  void CombineObject(SceneObject& skeleton, std::span<const SkinnedMeshRenderer* const> renderers);
  MeshState& MeshStateFor(const SceneObject& skeleton);

  EquipMentDatas record;
  std::vector<MeshState> meshCombinePool;

  DESCRIBE(EquipmentManager, (Component), boxes, TolvaneCode, TestEquId)
};
