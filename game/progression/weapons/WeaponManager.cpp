/*
 * Keeps the player's weapon records and the catalogue of weapons built on them, and answers
 * questions about owning, prices and offers. `Load` fills `upgradeDataPool` from the save and the
 * table; `Init` then builds `weaponDataPool` over the same shared records and selects a weapon, so
 * it has to come second. A change made through a weapon thus lands in the record that `Save`
 * writes out. Most queries walk the catalogue and find nothing before `Init`.
 */
#include "game/progression/weapons/WeaponManager.h"

#include <algorithm>

#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "game/core/ConstsHelper.h"
#include "game/core/GameMode.h"
#include "game/core/GameUtil.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/WeaponEquiped.h"
#include "game/data/ConfigManager.h"
#include "game/data/SaveManager.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/progression/VariousTimesManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/campaign/Requirements.h"
#include "game/progression/weapons/PartWaits.h"
#include "game/progression/weapons/UpgradeAdvisor.h"
#include "game/ui/WindowTexts.h"

namespace {

// The hundreds of an id are its type: 205 / 100 gives 2.
constexpr int kIdsOfOneType = 100;
constexpr char kWeaponWithFullScope[] = "205";
constexpr int kPlainestScope = 1;  // level 0 would be a step back from the borrowed rifle
constexpr char kMissionThatOpensSpecials[] = "Main_01_08";
// A weapon that is won a second time pays so many tenths of its price.
constexpr int kTenthsPaidBack = 6;

const auto& Rows() { return ConfigManager::Instance().lstWeaponEntity; }

bool CanPay(WeaponData::Price price) { return ItemManager::Instance().CanAfford(price.currency, price.amount); }

// Rifles can be offered from the start, other types only once the mission above has been won.
// Owned weapons, those out of use, the first weapon, the camera and festival weapons are left out.
bool CanBeOffered(const WeaponData& weapon) {
  const WeaponEntity& row = *weapon.weaponEntity;
  if (weapon.IsUnlock() || !row.use || row.id == ConstsHelper::FIRST_WEAPONID ||
      row.id == ConstsHelper::PHOTOGRAPH_CAMERA_ID) {
    return false;
  }
  if (WeaponManager::GetWeaponFestival(row) != Festival::Normal) return false;
  return weapon.WeaponTypeGet() == WeaponType::Sniper ||
         VariousTimesManager::Instance().GetMissionSuccessTimes(kMissionThatOpensSpecials) != 0;
}

// Of those that he owns; the tutorial's if he has none.
std::string StrongestRifle(const OrderedMap<std::string, std::shared_ptr<WeaponData>>& weapons) {
  std::string strongest = ConstsHelper::GUIDE_WEAPONID;
  float damage = 0;
  for (const auto& [id, weapon] : weapons) {
    const bool isOwnRifle = weapon->IsUnlock() && weapon->WeaponTypeGet() == WeaponType::Sniper;
    // Only a strictly higher damage replaces the choice, so of two equal rifles the earlier one
    // stays.
    if (!isOwnRifle || weapon->weaponProperty->damage <= damage) continue;
    strongest = id;
    damage = weapon->weaponProperty->damage;
  }
  return strongest;
}

}  // namespace

void WeaponManager::OnCreate() {
  ItemManager::Instance().RegisterRewardKind(GetRewardType::Weapon, this);
  EngineNotifications::GotServerTime.Add(this, [this] {
    for (const auto& [id, weapon] : weaponDataPool) {
      // Saves once for each weapon whose wait was changed.
      if (PartWaits::RestartIfTooLong(*weapon)) SaveInfo();
    }
  });
}

WeaponDatas WeaponManager::Save() const {
  WeaponDatas record{curWeaponID, {}, pushWeaponID, pushUpdatetime};
  // Copies each record, those of locked weapons included, since these carry the scope level passed
  // on to them.
  for (const auto& [id, saved] : upgradeDataPool) record.lstUpgradeData.push_back(*saved);
  return record;
}

void WeaponManager::Load(std::optional<WeaponDatas> stored) {
  if (stored) {
    // `TryAdd` keeps what is already there, so the old records have to go first for the stored
    // ones to count. If an id is stored twice, its first record wins.
    if (!stored->lstUpgradeData.empty()) upgradeDataPool.clear();
    for (UpgradeData& saved : stored->lstUpgradeData) {
      saved.ClampLevels();
      upgradeDataPool.TryAdd(saved.id, std::make_shared<UpgradeData>(saved));
    }
    curWeaponID = stored->curWeaponID;
    pushWeaponID = stored->pushWeaponID;
    pushUpdatetime = stored->pushUpdatetime;
  } else {
    curWeaponID = ConstsHelper::GUIDE_WEAPONID;
  }
  for (const WeaponEntity& row : Rows()) {
    // Gives weapons that the save doesn't know a locked record at level 0, and leaves stored ones
    // alone. A weapon out of use that has no stored record stays without one, and so can't be
    // unlocked.
    if (row.use) upgradeDataPool.TryAdd(row.id, std::make_shared<UpgradeData>(UpgradeData::AtLevel(row.id, 0)));
  }
  if (const auto scoped = GetUpgradeData(kWeaponWithFullScope)) scoped->scopeLevel = MAX_LEVEL;
  // Needs all records in place, as it compares the scopes across the whole pool.
  PassOnBestScope();
  SaveInfo();
}

// The first pass finds the best scope among the owned rifles, at least level 1; the second raises
// locked rifles to it and owned ones to level 1, and lowers none. With owned scopes at 0 and 3,
// the owned 0 becomes 1 and a locked 0 becomes 3. It doesn't save; its callers do.
void WeaponManager::PassOnBestScope() {
  const auto isRifle = [](const std::string& id) { return GetWeaponType(id) == WeaponType::Sniper; };
  int best = kPlainestScope;
  for (const auto& [id, saved] : upgradeDataPool) {
    if (saved->isUnlock && isRifle(id)) best = std::max(best, saved->scopeLevel);
  }
  for (const auto& [id, saved] : upgradeDataPool) {
    const int level = saved->isUnlock ? kPlainestScope : best;
    if (!isRifle(id) || saved->scopeLevel >= level) continue;
    saved->scopeLevel = level;
    // Before `Init` there is no weapon to refresh; it will be built from the raised record.
    if (const auto weapon = weaponDataPool.Find(id)) (*weapon)->UpdateData();
  }
}

void WeaponManager::Init() {
  for (const WeaponEntity& row : Rows()) {
    // Rows out of use get a weapon too, though perhaps one without a record. Weapons that are
    // already there stay the same objects if this runs again.
    weaponDataPool.TryAdd(row.id, std::make_shared<WeaponData>(row, GetUpgradeData(row.id)));
    if (row.use) GameUtil::AddDistinct(weaponBundleList, row.bundleName);
  }
  // The table may have lost the weapon since, or not have it yet.
  SelectWeapon(CheckWeaponExsist(curWeaponID) ? curWeaponID : StrongestRifle(weaponDataPool));
  // Comes after the loop, because it chooses from the finished catalogue.
  ArsenalPanelGetWeapon_Daily();
}

void WeaponManager::SaveInfo() { SaveManager::Instance().Save(*this); }

void WeaponManager::InitAllWeaponData() {
  for (const auto& [id, weapon] : weaponDataPool) {
    // `Load` may have put new records into the pool, so each weapon is tied to the current one
    // before its stats are worked out.
    weapon->upgradeData = GetUpgradeData(id);
    weapon->UpdateData();
  }
}

std::shared_ptr<WeaponData> WeaponManager::InitWeaponData(const std::string& id) const {
  const WeaponEntity* const row = GetWeaponEntity(id);
  // Has stats of its own but shares the saved record. An upgrade made through it raises the stored
  // level, while the catalogue's weapon keeps its old stats until its next `UpdateData`.
  return row ? std::make_shared<WeaponData>(*row, GetUpgradeData(id)) : nullptr;
}

std::shared_ptr<WeaponData> WeaponManager::InitWeaponData(const std::string& id, int level) const {
  const auto original = GetWeaponData(id);
  if (!original) return nullptr;
  // The copy still shares record and stats with the original. `UpdateData` with a level replaces
  // both pointers, which is what keeps the loan apart from the player's weapon.
  const auto loan = std::make_shared<WeaponData>(*original);
  loan->UpdateData(level);
  return loan;
}

std::shared_ptr<WeaponData> WeaponManager::GetWeaponData(const std::string& id) const {
  return weaponDataPool.ValueOr(id, nullptr);
}

std::shared_ptr<WeaponProperty> WeaponManager::GetWeaponProperty(const std::string& id) const {
  const auto weapon = GetWeaponData(id);
  return weapon ? weapon->weaponProperty : nullptr;
}

std::shared_ptr<UpgradeData> WeaponManager::GetUpgradeData(const std::string& id) const {
  return upgradeDataPool.ValueOr(id, nullptr);
}

const WeaponEntity* WeaponManager::GetWeaponEntity(const std::string& id) {
  return ConfigManager::Instance().GetWeaponEntity(id);
}

int WeaponManager::GetWeaponLevel(const std::string& id) {
  const WeaponEntity* const row = GetWeaponEntity(id);
  return row ? row->level : 1;
}

WeaponType WeaponManager::GetWeaponType(const std::string& id) {
  // The values of `WeaponType` have to match the hundreds of the ids.
  return static_cast<WeaponType>(ParseInt(id) / kIdsOfOneType);
}

WeaponClassify WeaponManager::GetWeaponClassify(const std::string& id) {
  const WeaponEntity* const row = GetWeaponEntity(id);
  return EnumFromName<WeaponClassify>(row ? row->weaponType : "").value_or(WeaponClassify::Sniper);
}

Festival WeaponManager::GetWeaponFestival(const WeaponEntity& row) { return static_cast<Festival>(row.festival); }

std::string WeaponManager::GetWeaponName(const std::string& id) {
  const WeaponEntity* const row = GetWeaponEntity(id);
  return row ? row->name : "";
}

std::string WeaponManager::GetWeaponIcon(const std::string& id) {
  const WeaponEntity* const row = GetWeaponEntity(id);
  return row ? WindowTexts::GetWeaponURl(row->icon) : "";
}

std::string WeaponManager::GetWeaponRewardIcon(const std::string& id) {
  const WeaponEntity* const row = GetWeaponEntity(id);
  return row ? row->getrewardIcon : "";
}

std::string WeaponManager::RandomRPG() {
  const auto specials =
      Rows().FindAll([](const WeaponEntity& row) { return row.use && GetWeaponType(row.id) == WeaponType::Special; });
  // The check for an empty list comes first, as there would be nothing to draw an index from.
  return specials.empty() ? "" : specials[Random().Index(specials.size())]->id;
}

void WeaponManager::SelectWeapon(const std::string& id) {
  const auto weapon = GetWeaponData(id);
  // An unknown id leaves the former selection as it was. Otherwise the three fields change
  // together before the save and the notice.
  if (!weapon) return;
  curWeaponID = id;
  curWeaponData = weapon;
  curClassify = GetWeaponClassify(id);
  SaveInfo();
  EngineNotifications::RaiseWeaponEquiped();
}

// Cuts off the fraction: 149.8 shows as 149. Like the two methods below, it needs a weapon to have
// been selected.
int WeaponManager::GetCurDamage() const { return static_cast<int>(GetCurWeaponProperty().damage); }

int WeaponManager::GetWeaponScopeId() const { return GetCurWeaponEntity()->scopeid; }

std::string WeaponManager::GetWeaponScopeIcon() const { return GetCurWeaponEntity()->scopeIcon; }

RequirementExemptions WeaponManager::ExemptionsOf(const WeaponEntity& row) {
  RequirementExemptions exemptions{};
  for (const std::string_view cell : SplitViews(row.excludeProperty, '|')) {
    // Each cell is an index into the exemptions: "0|3" sets the first and the fourth. Cells that
    // are no number become -1 and are skipped, as are indexes beyond the end.
    const int index = TryParse<int>(cell).value_or(-1);
    if (index >= 0 && index < std::ssize(exemptions)) exemptions[index] = true;
  }
  return exemptions;
}

float WeaponManager::GetHeadDamageBuff() {
  const GameMode& mode = CurrentMode();
  // Where the mode's rules don't let head shots grow, the bonus from equipment doesn't count
  // either.
  if (!mode.rules.headShotsGrow) return 0;
  return mode.Buff(FightAdditionType::爆头伤害提升) +
         EquipmentManager::Instance().GetBonusByType(AttributeprimeType::暴击伤害百分比);
}

// Asks the records and not the catalogue, so it already answers between `Load` and `Init`.
bool WeaponManager::CheckWeaponUnlock(const std::string& id) const {
  const auto saved = GetUpgradeData(id);
  return saved && saved->isUnlock;
}

void WeaponManager::UnlockWeapon(const std::string& id) {
  // The weapon's own method also saves and announces the change.
  if (const auto weapon = GetWeaponData(id)) return weapon->Unlock();
  // Before `Init`: the save that follows there carries it.
  if (const auto saved = GetUpgradeData(id)) saved->isUnlock = true;
}

std::string WeaponManager::GetHasMaxWeapon() const {
  std::string last;
  for (const auto& [id, weapon] : weaponDataPool) {
    // Later weapons overwrite earlier ones, so the place in the catalogue decides, not the damage.
    if (weapon->IsUnlock() && weapon->WeaponTypeGet() == WeaponType::Sniper) last = id;
  }
  return last;
}

void WeaponManager::ArsenalPanelGetWeapon_Daily() {
  const std::string today = DateTime::Now().ToString("yyyy-MM-dd");
  if (today == pushUpdatetime) return;

  std::vector<std::string> forAll;
  std::vector<std::string> forVips;
  for (const auto& [id, weapon] : weaponDataPool) {
    if (CanBeOffered(*weapon)) (weapon->IsVip() ? forVips : forAll).push_back(id);
  }
  // Weapons for VIPs get their turn only when no other is left to offer.
  const std::vector<std::string>& choice = forAll.empty() ? forVips : forAll;
  // Returns without noting the day, so the next call tries again; the former offer stays
  // meanwhile.
  if (choice.empty()) return;

  pushWeaponID = choice[Random().Index(choice.size())];
  pushUpdatetime = today;
  SaveInfo();
}

WeaponData::Price WeaponManager::PaidBack(const WeaponData& weapon) {
  // Divides before it multiplies, so the last digit of the price is lost: 1255 gives 125 * 6 =
  // 750. A price below 10 gives 0, and "5/40" therefore pays 24 diamonds.
  const auto share = [](int price) { return price / 10 * kTenthsPaidBack; };
  const auto [coin, diamond] = weapon.GetUnlockPrice();
  if (share(coin) != 0) return {ItemType::Coin, share(coin)};
  return {ItemType::Diamond, share(diamond)};
}

std::string WeaponManager::ReturnWeaponPrice(const std::string& id) const {
  const auto weapon = GetWeaponData(id);
  if (!weapon) return "";
  const WeaponData::Price price = PaidBack(*weapon);
  return RewardCode::Write(RewardCode::OfItem(price.currency, price.amount));
}

std::string WeaponManager::GetBetterDiamondRifle() const {
  const int farthest = CampaignRoute::FarthestChapter();
  std::string best;
  float damage = 0;
  for (const auto& [id, weapon] : weaponDataPool) {
    // `damage` is the bar set so far by owned and offered rifles alike; a rifle that only equals
    // it is passed over.
    if (weapon->WeaponTypeGet() != WeaponType::Sniper || weapon->weaponProperty->damage <= damage) continue;
    const auto [coins, diamonds] = weapon->GetUnlockPrice();
    const bool isOffered = weapon->weaponEntity->use && coins == 0 && diamonds > 0 && weapon->GetLevel() <= farthest;
    if (!weapon->IsUnlock() && !isOffered) continue;
    damage = weapon->weaponProperty->damage;
    // An owned rifle that raises the bar wipes out the candidate. With an offered 300, an owned
    // 400 and an offered 350 in this order, the result is empty.
    best = weapon->IsUnlock() ? "" : id;
  }
  return best;
}

std::string WeaponManager::GetDiamondWeapon(int chapter) const {
  for (const WeaponEntity* row : ConfigManager::Instance().GetWeaponEntitiesByLevel(chapter)) {
    // Relies on `Init` having put each row of the table into the catalogue. The first row that
    // fits is taken, in the order in which the chapter's rows are given.
    const WeaponData& weapon = *GetWeaponData(row->id);
    if (!weapon.IsVip() && !weapon.IsUnlock() && PaidBack(weapon).currency == ItemType::Diamond) return row->id;
  }
  return "";
}

bool WeaponManager::ReturnWeaponByChapter(int chapter, WeaponType type) const {
  return std::ranges::any_of(weaponDataPool, [&](const auto& entry) {
    const WeaponData& weapon = *entry.second;
    const bool fits = weapon.weaponEntity->use && weapon.GetLevel() == chapter && weapon.WeaponTypeGet() == type;
    // An owned weapon counts whatever the player can pay; for others the price in coins is asked
    // if there is one, else that in diamonds.
    return fits && (weapon.IsUnlock() || CanPay(weapon.UnlockPrice()));
  });
}

bool WeaponManager::CheckCurrCanUpgradeWeapon(const RequirementChecks& levelCheck, const MissionEntity& mission) const {
  const auto proposals = UpgradeAdvisor::Propose(*curWeaponData, levelCheck, mission);
  // The price can be read without a check because `Propose` lists only parts that have a next
  // level. The first proposal is the most pressing one, and cheaper ones behind it don't count.
  return !proposals.empty() && CanPay(*curWeaponData->NextLevelPrice(proposals.front().category));
}

bool WeaponManager::Grant(const GetRewardItem& reward) {
  UnlockWeapon(reward.id);
  // Reports whether the weapon is owned now, so an id without a record gives false and one that
  // was owned before gives true.
  return CheckWeaponUnlock(reward.id);
}

std::optional<RewardConversion> WeaponManager::ConversionIfOwned(const std::string& id) {
  const auto weapon = GetWeaponData(id);
  // No conversion for a weapon that the player still lacks.
  if (!weapon || !weapon->IsUnlock()) return std::nullopt;
  const WeaponData::Price price = PaidBack(*weapon);
  return RewardConversion{GetWeaponName(id), price.currency, price.amount};
}
