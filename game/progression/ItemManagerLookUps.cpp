/*
 * Answers questions about item kinds for display and drop rolls, reading the config tables and
 * leaving the player's counts alone. Picture look-ups run through `Cell`, which takes one column
 * of the row whose id is the kind's name; those that start from a reward code first cut the id out
 * with `IdInCode`. Texts go from a kind to a text id and then through `Translated`. A missing row
 * or text id travels along this path as an empty string, so callers need no separate check.
 */
#include "engine/base/Scalar.h"
#include "game/core/ConstsHelper.h"
#include "game/core/DebugUtil.h"
#include "game/core/GameMode.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/ItemEntity.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

// The member pointer picks the column. The text is copied out, so the result does not depend on
// the row staying in place.
std::string Cell(std::string_view typeName, std::string ItemEntity::*column) {
  const ItemEntity* const row = ConfigManager::Instance().GetItemEntityById(typeName);
  return row ? row->*column : std::string();
}

// Takes the second field: a code split into "a", "Coin" and "5" gives "Coin". The view points into
// the text of `code`, so it must not outlive that text.
std::string_view IdInCode(std::string_view code) {
  const std::vector<std::string_view> fields = SplitViews(code, '_');
  return fields.size() > 1 ? fields[1] : std::string_view();
}

// An empty id skips the language table; that is how the `default` cases of the switches below end
// as empty text.
std::string Translated(const std::string& textId) {
  return textId.empty() ? std::string() : FairyUIManager::Instance().GetLanguageStr(textId);
}

// A kind without a case here, such as Candy, has no reward text.
const char* RewardTextId(ItemType type) {
  switch (type) {
    case ItemType::Diamond: return "signin_diamonds";
    case ItemType::Coin: return "signin_cash";
    case ItemType::Power: return "signin_power";
    case ItemType::Ticket: return "signin_ticket";
    case ItemType::Token: return "signin_token";
    case ItemType::AirdropBox: return "signin_airdropbox";
    case ItemType::LuxuryBox: return "signin_luxurybox";
    default: return "";
  }
}

// Only diamonds word the two price forms differently. Power and Ticket never get this far, as
// `GetItemTypeString` answers for them first.
const char* PriceTextId(ItemType type, AmountText form) {
  switch (type) {
    case ItemType::Diamond:
      return form == AmountText::PriceOfSkippingTime ? "popup_upgrade_desc02" : "popup_diamonbuy_desc";
    case ItemType::Coin: return "popup_cashbuy_desc";
    case ItemType::Token: return "popup_tokenbuy_desc";
    default: return "";
  }
}

// The bonus is added to the odds as points, not multiplied: a bonus of 5 raises them by 5.
int CoinDropBonus() {
  const float bonus = CurrentMode().Buff(FightAdditionType::钞票掉落增加);
  if (bonus > 0) DebugUtil::Log("钞票掉落概率增加{0}%", bonus);
  return ToInt(bonus);
}

}  // namespace

ItemType ItemManager::GetItemType(std::string_view name) {
  // An unknown name and the name "None" give the same answer. `AddRewardByRewardType` needs to
  // tell them apart and so asks `EnumFromName` itself.
  return EnumFromName<ItemType>(name).value_or(ItemType::None);
}

bool ItemManager::IsBox(ItemType type) {
  return type == ItemType::Diamond || type == ItemType::Coin || type == ItemType::Power || type == ItemType::Token;
}

const ShopEntity* ItemManager::GetShopEntityByID(std::string_view id) {
  return ConfigManager::Instance().GetShopEntityById(id);
}

int ItemManager::GetDropOdds(ItemType type) {
  // Comes first, so that the buff is neither read nor logged in modes without a bag.
  if (!CurrentMode().rules.hasBag) return 0;
  switch (type) {
    case ItemType::Diamond: return ConstsHelper::AGENT_DIAMOND_DROP_ODDS;
    case ItemType::Token: return ConstsHelper::AGENT_TOKEN_DROP_0DDS;
    case ItemType::Coin: return ConstsHelper::AGENT_COIN_DROP_ODDS + CoinDropBonus();
    default: return 0;
  }
}

std::string ItemManager::GetItemURL(std::string_view typeName) { return Cell(typeName, &ItemEntity::icon); }

std::string ItemManager::GetItemAniURL(std::string_view typeName) { return Cell(typeName, &ItemEntity::aniIcon); }

std::string ItemManager::GetItemGetRewardUrl(std::string_view typeName) { return GetItemAniURL(typeName); }

std::string ItemManager::GetItemacAniIconURL(std::string_view typeName) {
  return Cell(typeName, &ItemEntity::acAniIcon);
}

std::string ItemManager::GetItemacAniIconUrlByCode(std::string_view code) {
  return GetItemacAniIconURL(IdInCode(code));
}

std::string ItemManager::GetItemBGUrl(std::string_view typeName) { return Cell(typeName, &ItemEntity::rewardIcon); }

std::string ItemManager::GetItemGetBoxUrl(std::string_view typeName) { return Cell(typeName, &ItemEntity::spinicon); }

std::string ItemManager::GetItemLuckDraw(std::string_view typeName) { return Cell(typeName, &ItemEntity::luckyDraw); }

std::string ItemManager::GetRankIcon(std::string_view code) { return Cell(IdInCode(code), &ItemEntity::rankBgIcon); }

std::string ItemManager::GetItemDesc(std::string_view typeName) {
  return Translated(Cell(typeName, &ItemEntity::name));
}

// Fills the last place of the sentence that `AddHiddenReward` builds about a conversion.
std::string ItemManager::ZhuanhuaName(std::string_view currency) {
  switch (GetItemType(currency)) {
    case ItemType::Coin: return Translated("pvp_shop_title02");
    case ItemType::Diamond: return Translated("pvp_shop_title03");
    case ItemType::Token: return Translated("medals_name");
    default: return {};
  }
}

std::string ItemManager::GetItemTypeString(int amount, std::string_view typeName, AmountText form) {
  const ItemType type = GetItemType(typeName);
  // Must precede the two fixed words below: as a reward, Power and Ticket do have a text with the
  // amount, but as a price they are named without it.
  if (form == AmountText::Reward) return Format(Translated(RewardTextId(type)), amount);
  if (type == ItemType::Power) return "体力";
  if (type == ItemType::Ticket) return "门票";
  return Format(Translated(PriceTextId(type, form)), amount);
}
