/*
 * Draws the prizes of two weighted wheels, builds their reward codes, labels and icons, and keeps
 * the record of special slots already won. Drawing and granting are separate steps:
 * GetSpecialReward picks among the open slots, and GetSpinSpecialReward then grants the slot it is
 * given, marks it and saves. The slot that completes a wheel also moves the record on. A special
 * slot's id and its place in the wheel have to agree, since the draw returns the id while the
 * grant uses it as an index.
 */
#include "game/progression/luck/SpinManager.h"

#include <algorithm>

#include "engine/base/Scalar.h"
#include "game/data/SaveManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/luck/WeightedPick.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/WindowTexts.h"

namespace {

int AmountOf(const Spin& entry, int chapter) {
  if (!entry.incremental || !LootBoxes::DoPrizesGrow()) return entry.Count;
  return entry.Count + static_cast<int>(entry.everChapter * static_cast<float>(chapter - 1) * entry.Count);
}

std::string CodeOf(const Spin& entry, int chapter) {
  switch (entry.Type) {
    case SpinType::Item: return Format("Item_{0}_{1}", entry.rewardType, AmountOf(entry, chapter));
    case SpinType::Equipment:
    case SpinType::Weapon: return Format("{0}_{1}_1", entry.Type, entry.rewardId);
    case SpinType::None: break;
  }
  return {};
}

}  // namespace

void SpinManager::Load(std::optional<PlayerSpins> stored) {
  if (!stored) return SetEmptySpinList(0, true);
  record = std::move(*stored);
  // Else a damaged record could pay a slot without marking it.
  record.spinsavedatalist.resize(kSlots);
  // Only the lower bound is applied here; the upper one depends on the wheel list and is left to
  // WheelIndex.
  record.SpecialTime = std::max(record.SpecialTime, 0);
}

void SpinManager::SetEmptySpinList(int index, bool loading) {
  record.spinsavedatalist.clear();
  for (int slot = 0; slot < kSlots; ++slot) record.spinsavedatalist.push_back({.Spinid = slot});
  // With three wheels, finishing index 1 leads to 2, and finishing 2 stays at 2.
  record.SpecialTime = loading ? index : std::min<int>(index + 1, std::ssize(SpeciaSpinList) - 1);
  SaveManager::Instance().Save(*this);
}

// An update may have taken wheels away.
int SpinManager::WheelIndex() const { return std::min<int>(record.SpecialTime, std::ssize(SpeciaSpinList) - 1); }

bool SpinManager::IsWon(int slot) const {
  return slot >= 0 && slot < std::ssize(record.spinsavedatalist) && record.spinsavedatalist[slot].owned;
}

int SpinManager::GetNormalRewardId() const { return WeightedPick(normalSpinsList, &Spin::weight).value_or(0); }

int SpinManager::GetSpecialReward() {
  std::vector<Spin>& wheel = SpeciaSpinList.at(WheelIndex()).list;
  const auto openWeight = [this](const Spin& slot) { return IsWon(slot.id) ? 0 : slot.weight; };
  const int open = TotalWeight(wheel, openWeight);
  const int won = TotalWeight(wheel, &Spin::weight) - open;
  // In whole numbers, so only the last open slot inherits the others' weight. It keeps that for this run.
  for (Spin& slot : wheel) {
    // The division gives 1 only for a slot that holds all the open weight, else 0. With weights
    // 10, 20 and 70 and only the first open, it rises by 90 to 100; with the first two open, 10 /
    // 30 and 20 / 30 are 0 and nothing changes.
    if (open > 0) slot.weight += won * (openWeight(slot) / open);
  }
  const std::optional<int> picked = WeightedPick(wheel, openWeight);
  return picked ? wheel[*picked].id : 0;
}

SpinManager::Callback SpinManager::GetNormalReward(const Spin& entry, int chapter, Callback closeAction) {
  return ItemManager::Instance().AddHiddenReward(CodeOf(entry, chapter), std::move(closeAction));
}

SpinManager::Callback SpinManager::GetSpinSpecialReward(int slot, int chapter, Callback closeAction) {
  // Has to come first: the slot is looked up in the current wheel, which SetEmptySpinList below
  // may replace.
  Callback reveal = GetNormalReward(SpecialSlot(slot), chapter, std::move(closeAction));
  record.spinsavedatalist.at(slot).owned = true;
  if (std::ranges::all_of(record.spinsavedatalist, &playerSpinSaveData::owned)) {
    SetEmptySpinList(record.SpecialTime, false);
  }
  SaveManager::Instance().Save(*this);
  return reveal;
}

std::string SpinManager::GetNormalReward(const Spin& entry, int chapter) {
  return "×" + FairyUIBase::NumConversion(AmountOf(entry, chapter));
}

std::string SpinManager::GetNormalUrl(const Spin& entry) {
  if (!entry.url.empty()) return entry.Type == SpinType::Weapon ? WindowTexts::GetWeaponURl(entry.url) : entry.url;
  switch (entry.Type) {
    case SpinType::Item: return ItemManager::GetItemGetRewardUrl(NameOf(entry.rewardType));
    case SpinType::Equipment: return EquipmentManager::GetUrl(ToText(entry.rewardId));
    case SpinType::Weapon: return WeaponManager::GetWeaponIcon(ToText(entry.rewardId));
    case SpinType::None: break;
  }
  return {};
}
