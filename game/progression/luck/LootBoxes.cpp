/*
 * Draws, grants and describes the prizes of the two loot boxes, times the free box and picks
 * places on the two wheels. Opening runs from `GetRewardList` through `GetPresupposeItem`, which
 * counts the box and prefers a preset, to `GetTreasureByType`, which draws by weight, and ends in
 * `CollectReward`. The counters live in the record of `EquipmentManager`, so a change to them has
 * to be followed by a save of that manager. The wheels only yield a place: granting the prize and
 * calling `SaveSpecialTime` and `SaveAdsTime` are left to the caller.
 */
#include "game/progression/luck/LootBoxes.h"

#include <algorithm>
#include <array>

#include "engine/base/Text.h"
#include "game/core/TimeMgr.h"
#include "game/data/SaveManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/luck/WeightedPick.h"
#include "game/ui/WindowTexts.h"

namespace {

using Prizes = std::vector<ItemSnatch>;
using ByQuality = std::array<std::string_view, 4>;

constexpr int kBoxWithLegend = 30;      // of all special boxes, for a player who has no legendary piece
constexpr int kVideosForTopPrize = 30;  // of the special wheel
constexpr int kLevelBeforeGrowth = 30;  // of the first chapter
constexpr int kGrownAmountsStep = 100;
// After the first free box of a day, the second, and each further one. Only so many are announced.
constexpr std::array kFreeBoxWaits{300, 600, 1800};

EquipmentManager& Armour() { return EquipmentManager::Instance(); }

// `belongs` may be a lambda or a pointer to a member function, since the ranges algorithm can
// invoke either.
Prizes Those(const Prizes& pool, auto belongs) {
  Prizes those;
  std::ranges::copy_if(pool, std::back_inserter(those), belongs);
  return those;
}

Prizes OfQuality(const Prizes& pool, EquipmentQuality quality) {
  return Those(pool, [quality](const ItemSnatch& entry) { return entry.quality == quality; });
}

bool IsLegendaryClothing(const ItemSnatch& entry) {
  return entry.quality == EquipmentQuality::传说 && entry.IsPiece() && !EquipmentManager::IsModifier(entry.id);
}

// Without a pick the result is blank, which sends `GetTreasureByType` to the full pool and which
// `CollectReward` drops.
ItemSnatch DrawFrom(const Prizes& pool) {
  const std::optional<int> picked = WeightedPick(pool, &ItemSnatch::probilty);
  return picked ? pool[*picked] : ItemSnatch();
}

// `number` includes the box just opened: 1 waits 300 seconds, 2 waits 600, and 3 or more wait
// 1800.
TimeSpan WaitAfterFreeBox(int number) {
  return TimeSpan::FromSeconds(kFreeBoxWaits[std::clamp<int>(number, 1, kFreeBoxWaits.size()) - 1]);
}

std::string ForQuality(EquipmentQuality quality, const ByQuality& names) {
  // A negative quality turns into a huge index, so one comparison guards both ends; such a quality
  // gives an empty string.
  const auto index = static_cast<size_t>(quality);
  return index < names.size() ? std::string(names[index]) : std::string();
}

}  // namespace

// ---- Opening

Prizes LootBoxes::GetRewardList(GetTreasureType type, bool ten) {
  const bool isSpecial = type == GetTreasureType::特殊夺宝;
  // Only the special box comes in tens; for the normal one nothing is counted or granted.
  if (ten && !isSpecial) return {};
  Prizes drawn(ten ? kBoxesAtOnce : 1);
  for (ItemSnatch& entry : drawn) {
    entry = GetPresupposeItem(type);
    // Reset inside the loop, so that the later boxes of the same ten count from zero again.
    if (isSpecial && entry.IsEpicOrBetter()) counters.SpecialGetTreasureTime = 0;
  }
  // The reset above comes after the save in `GetPresupposeItem`, so the counters are written once
  // more before the prizes are granted.
  SaveManager::Instance().Save(Armour());
  return CollectReward(drawn, Popup::No);
}

ItemSnatch LootBoxes::GetPresupposeItem(GetTreasureType type) {
  if (type == GetTreasureType::None) return {};
  const bool isSpecial = type == GetTreasureType::特殊夺宝;
  if (isSpecial) ++counters.SpecialyusheCount;
  // `place` is the count before this box, while the counter already includes it. The tenth special
  // box since an epic one has place 9, and `GetTreasureByType` sees 10.
  const int place = isSpecial ? counters.SpecialGetTreasureTime++ : counters.NormalGetTreasureTime++;
  SaveManager::Instance().Save(Armour());
  const Prizes& presets = (isSpecial ? SpecialPresupposeList : NormalPresupposeList).ItemList;
  // A preset takes precedence over the promises, as `GetTreasureByType` isn't asked then.
  return place < std::ssize(presets) ? presets[place] : GetTreasureByType(type);
}

ItemSnatch LootBoxes::GetTreasureByType(GetTreasureType type) const {
  if (type == GetTreasureType::None) return {};
  if (type == GetTreasureType::普通夺宝) return DrawFrom(NormalList.ItemList);

  Prizes promised;
  // Only box 30 itself qualifies, not the ones after it. A legendary piece is also epic or better,
  // so this draw satisfies the promise of the branch below as well.
  if (counters.SpecialyusheCount == kBoxWithLegend && !Armour().HaveLengue()) {
    promised = Those(SpecialList.ItemList, IsLegendaryClothing);
  } else if (counters.SpecialGetTreasureTime != 0 && counters.SpecialGetTreasureTime % kBoxesPerEpic == 0) {
    promised = Those(SpecialList.ItemList, &ItemSnatch::IsEpicOrBetter);
  }
  const ItemSnatch entry = DrawFrom(promised);
  // With no promise, or with one that no entry of the pool fits, the draw above was blank and the
  // whole pool decides.
  return entry.IsBlank() ? DrawFrom(SpecialList.ItemList) : entry;
}

int LootBoxes::BoxesUntilEpic() const { return kBoxesPerEpic - counters.SpecialGetTreasureTime; }

bool LootBoxes::CheckGuidOut() const { return counters.SpecialyusheCount > 0; }

void LootBoxes::AddGetTreasureTime() {
  // Moves only the count towards the next epic, not `SpecialyusheCount`, which `CheckGuidOut` and
  // the legendary promise read.
  ++counters.SpecialGetTreasureTime;
  SaveManager::Instance().Save(Armour());
}

// ---- Granting

Prizes LootBoxes::CollectReward(const Prizes& entries, Popup popup, const std::function<void()>& closeAction) {
  ItemManager& items = ItemManager::Instance();
  Prizes results = Those(entries, [](const ItemSnatch& entry) { return !entry.IsBlank(); });
  for (ItemSnatch& entry : results) {
    // Asked entry by entry, because unlocks in this loop matter: of two equal new pieces in one
    // batch, the first is unlocked and the second pays its worth.
    entry.isHave = entry.IsPiece() && Armour().CheckEquipmentIsUnlock(entry.id);
    if (entry.isHave) {
      items.AddAllReward(EquimentDuihuan(entry.id), popup, closeAction);
    } else if (entry.IsPiece()) {
      Armour().UnlockEquipment(entry.id);
    } else {
      // Amounts grow only with a popup; `GetRewardList` asks for none, so its boxes pay the plain
      // count.
      items.AddReward(entry.Code(popup == Popup::Yes ? GetUncertainReward(entry) : entry.count), popup, closeAction);
    }
  }
  return results;
}

std::string LootBoxes::EquimentDuihuan(const std::string& id) {
  // A piece not yet owned gives its own code, such as "Equipment_3_1" for the id 3.
  const std::optional<RewardConversion> worth = Armour().ConversionIfOwned(id);
  return worth ? RewardCode::Write(RewardCode::OfItem(worth->currency, worth->amount)) : ItemSnatch{.id = id}.Code(1);
}

bool LootBoxes::DoPrizesGrow() { return CampaignRoute::IsPassed(1, kLevelBeforeGrowth); }

int LootBoxes::GetUncertainReward(const ItemSnatch& entry) {
  if (!CheckItemSnatchUncertain(entry)) return entry.count;
  const auto reward = static_cast<float>(MissionsManager::Instance().GetNowChapter1Reward());
  const int amount = static_cast<int>(entry.uncertainTimes * reward);
  // Not rounding: a small remainder is made up, and a large one is dropped.
  const int rest = amount % kGrownAmountsStep;
  // 1230 leaves 30 and becomes 1300; 1250 and 1270 both become 1200; 1200 stays as it is.
  return amount - rest + (rest != 0 && rest < kGrownAmountsStep / 2 ? kGrownAmountsStep : 0);
}

// ---- What the boxes hold

Prizes LootBoxes::GetNormalList(EquipmentQuality quality) const { return OfQuality(NormalList.ItemList, quality); }

Prizes LootBoxes::GetSpecialList(EquipmentQuality quality) const { return OfQuality(SpecialList.ItemList, quality); }

std::string LootBoxes::GetItemProbab(const ItemSnatch& entry, bool ispecal) const {
  const auto percentOf = [&entry](const Prizes& pool) {
    const int total = TotalWeight(pool, &ItemSnatch::probilty);
    // A pool without any weight shows 0 instead of dividing by zero.
    return total > 0 ? static_cast<float>(entry.probilty) / static_cast<float>(total) * 100 : 0;
  };
  const Prizes& pool = (ispecal ? SpecialList : NormalList).ItemList;
  float chance = percentOf(pool);
  // One special box in ten is drawn from the epic and the legendary alone.
  constexpr float kPromisedShare = 1.0f / kBoxesPerEpic;
  if (ispecal && entry.quality >= EquipmentQuality::稀有) chance *= 1 - kPromisedShare;
  // Take an epic entry of weight 5, in a pool of 200 of which the epic and better make up 50. Its
  // 2.5% shrinks to 2.25%, and a tenth of its 10% among those 50 brings it to 3.25%.
  if (ispecal && entry.IsEpicOrBetter()) chance += percentOf(Those(pool, &ItemSnatch::IsEpicOrBetter)) * kPromisedShare;
  return Format("{0:F2}%", chance);
}

EquipmentQuality LootBoxes::GetTopQuality(const Prizes& entries) {
  EquipmentQuality top = EquipmentQuality::普通;
  for (const ItemSnatch& entry : entries) top = std::max(top, entry.quality);
  return top;
}

std::string LootBoxes::GETLZPath(const Prizes& entries) {
  return ForQuality(GetTopQuality(entries), {"Baoxiang_green", "Baoxiang_blue", "Baoxiang_purple", "Baoxiang01"});
}

std::string LootBoxes::GetItemUrl(EquipmentQuality quality) {
  return ForQuality(quality, {"ui://dbglzfg7bu621si4p2l", "ui://dbglzfg7r6s21si4opy", "ui://dbglzfg7r6s21si4opx",
                              "ui://dbglzfg7r6s21si4opw"});
}

std::string LootBoxes::GetBGItemURL(EquipmentQuality quality) {
  return ForQuality(quality, {"ui://dbglzfg7eyzy1si4p53", "ui://dbglzfg7eyzy1si4p53", "ui://dbglzfg7eyzy1si4p52",
                              "ui://dbglzfg7eyzy1si4p51"});
}

std::string LootBoxes::GetRewardItemUrl(EquipmentQuality quality) {
  return ForQuality(quality, {"ui://ixnu9pqkivef1si4ocd", "ui://ixnu9pqkivef1si4ocd", "ui://ixnu9pqkif931si4ojx",
                              "ui://ixnu9pqkif931si4ojw"});
}

// ---- The free box

TimeSpan LootBoxes::UntilFreeBox() const {
  // Despite its name, `lastWatchAdTime` holds the moment at which the next free box is due, so
  // this turns negative once the wait is over.
  return DateTime::Parse(counters.lastWatchAdTime).ToUniversalTime() - DateTime::UtcNow();
}

void LootBoxes::SetWatchAd() {
  // Counted first, because the wait is chosen by the new number.
  ++counters.WatchAdTime;
  counters.lastWatchAdTime = ToText(DateTime::UtcNow() + WaitAfterFreeBox(counters.WatchAdTime));
  SaveManager::Instance().Save(Armour());
}

std::string LootBoxes::SetTimeText() const {
  const TimeSpan left = UntilFreeBox();
  // Minutes and seconds are enough, as the longest wait is half an hour.
  return Format(WindowTexts::GetLanguageStr("lottery_time"), left.Minutes(), left.Seconds());
}

void LootBoxes::InitTime() {
  if (counters.WatchAdTime == 0) return;
  // Takes off the same wait that `SetWatchAd` added, to get back the time of opening. A first box
  // opened at 23:58 is due at 00:03, yet it belongs to the day before.
  const DateTime lastOpened = DateTime::Parse(counters.lastWatchAdTime) - WaitAfterFreeBox(counters.WatchAdTime);
  if (lastOpened.ToLocalTime().Date() == DateTime::Today()) return;
  // A due time in the distant past lets `CanOpen` hold at once.
  counters.lastWatchAdTime = ToText(DateTime::MinValue());
  counters.WatchAdTime = 0;
  SaveManager::Instance().Save(Armour());
}

int LootBoxes::BoxesHeld() {
  const ItemManager& items = ItemManager::Instance();
  return items.GetItem(ItemType::AirdropBox) + items.GetItem(ItemType::LuxuryBox);
}

int LootBoxes::NowBoxNum() const {
  // After the third free box of a day this stays false, although `CanOpen` and `RedPointShow`
  // still report a free one.
  const bool announcesFreeBox =
      CanOpen() && counters.WatchAdTime < std::ssize(kFreeBoxWaits) && RedhideTime < TimeMgr::Instance().NowTime();
  return BoxesHeld() + (announcesFreeBox ? 1 : 0);
}

// Must use the clock that `NowBoxNum` compares with. The time isn't part of the saved record.
void LootBoxes::SetAdHideTime() { RedhideTime = TimeMgr::Instance().NowTime().AddSeconds(HideTime); }

// ---- The wheels of `SpinWindow`

int LootBoxes::GetSpinNormal() const { return WeightedPick(SpinNormalRewardList, &ItemSnatch::probilty).value_or(0); }

int LootBoxes::GetSpinSpecial() {
  // Place 0 is given out once for the videos; `isget` then lets later draws pass on to the lists
  // below.
  if (counters.adstime >= kVideosForTopPrize && !counters.isget) {
    counters.isget = true;
    SaveManager::Instance().Save(Armour());
    return 0;
  }
  // `specialSpinTime` is only read here, so the same preset place comes back until
  // `SaveSpecialTime` is called.
  if (counters.specialSpinTime < std::ssize(Specialyushelist)) return Specialyushelist[counters.specialSpinTime];
  return WeightedPick(SpinSpecialRewardList, &ItemSnatch::probilty).value_or(0);
}

void LootBoxes::SaveAdsTime() {
  ++counters.adstime;
  SaveManager::Instance().Save(Armour());
}

void LootBoxes::SaveSpecialTime() {
  ++counters.specialSpinTime;
  SaveManager::Instance().Save(Armour());
}
