/*
 * Turns a reward, or the code that stands for it, into a quality page, a picture and a count on
 * one tile. ItemManager parses the codes, and each parsed reward goes through the same Show, which
 * asks QualityOf, PictureOf and CountOf. These three switch over the reward's type independently,
 * so a new type needs a case in each. Without one its tile has quality 0, no picture and no count.
 */
#include "game/ui/pieces/RewardTile.h"

#include <algorithm>
#include <array>

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/data/rows/GameItemEntity.h"
#include "game/data/rows/HomeItemEntity.h"
#include "game/data/rows/ItemEntity.h"
#include "game/data/rows/PlayerRoleEntity.h"
#include "game/data/rows/RacingCarEntity.h"
#include "game/data/rows/WeaponEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/RewardCode.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/WindowTexts.h"

namespace {

constexpr int kRare = 1;
constexpr int kEpic = 2;
constexpr int kLegendary = 3;

// The frames that the column `rewardIcon` names above the rare one.
constexpr std::string_view kEpicFrame = "ui://ixnu9pqkif931si4ojx";
constexpr std::string_view kLegendaryFrame = "ui://ixnu9pqkif931si4ojw";

// The counts at which a heap grows.
using HeapSteps = std::array<int, 3>;
constexpr HeapSteps kCoinHeaps{200, 1500, 10000};
constexpr HeapSteps kDiamondHeaps{5, 20, 100};

// The column comes as a pointer to a member, so that one null check serves the rows of all tables.
// The text is returned as a copy.
template <class Row>
std::string CellOf(const Row* row, const std::string Row::*column) {
  return row ? row->*column : std::string();
}

int HeapOf(int count, const HeapSteps& steps) {
  // Gives the number of steps that `count` has reached, from 0 to 3: 199 coins give 0, 200 give 1,
  // 1500 give 2, and 10000 or more give 3. The steps must ascend, because upper_bound relies on
  // their order.
  return static_cast<int>(std::ranges::upper_bound(steps, count) - steps.begin());
}

std::string ItemPicture(const GetRewardItem& item) {
  // Only coins and diamonds look at the count; the other items have one picture for any amount.
  switch (ItemManager::GetItemType(item.id)) {
    case ItemType::Coin: return Format("goods/coin_{0}", HeapOf(item.getCount, kCoinHeaps));
    case ItemType::Diamond: return Format("goods/diamond_{0}", HeapOf(item.getCount, kDiamondHeaps));
    case ItemType::Power: return "goods/stamina";
    case ItemType::Ticket: return "goods/ticket";
    case ItemType::Token: return "goods/token";
    case ItemType::AirdropBox: return "goods/supply_box";
    case ItemType::LuxuryBox: return "goods/luxury_box";
    case ItemType::Candy: return "goods/candy";
    case ItemType::None: break;
  }
  return {};
}

int QualityOfFrame(std::string_view frame) {
  if (frame == kLegendaryFrame) return kLegendary;
  // Any other frame counts as rare, an empty one included. So items and weapons range from 1 to 3,
  // and one without a row is shown as rare, not as normal.
  return frame == kEpicFrame ? kEpic : kRare;
}

}  // namespace

namespace RewardTile {

void Show(ui::Panel& tile, const GetRewardItem& reward) {
  tile.GetController("quality").SetPage(QualityOf(reward));
  tile.Child<ui::Loader>("gloader_icon").SetUrl(PictureOf(reward));
  tile.Child<ui::Text>("title").SetText(CountOf(reward));
}

void Show(ui::Panel& tile, std::string_view code) { Show(tile, ItemManager::AnalysisCode(code)); }

void ShowAll(ui::List& tiles, std::string_view codes) {
  const std::vector<GetRewardItem> rewards = ItemManager::GetCodeRewardList(codes);
  // The rows are set up first, so that below a tile and its reward share an index.
  tiles.SetCount(std::ssize(rewards));
  for (int index = 0; index < tiles.Count(); ++index) Show(tiles.Row(index), rewards[index]);
}

std::string PictureOf(const GetRewardItem& reward) {
  const ConfigManager& tables = ConfigManager::Instance();
  const std::string& id = reward.id;
  switch (reward.getRewardType) {
    using enum GetRewardType;
    case Item: return ItemPicture(reward);
    case Equipment: return CellOf(tables.GetEquipmentEntity(id), &EquipmentEntity::url);
    case Car: return CellOf(tables.GetRacingCarEntity(id), &RacingCarEntity::icon);
    case Prop: return CellOf(tables.lstGameItemEntity.First(id), &GameItemEntity::rewardIcon);
    case HomeItem: return CellOf(tables.GetHomeItemEntityByID(id), &HomeItemEntity::rewardIcon);
    case Role: return CellOf(tables.GetPlayerRoleEntity(id), &PlayerRoleEntity::rolePhoto);
    case Weapon: {
      const WeaponEntity* const row = tables.lstWeaponEntity.First(id);
      // A weapon's cell isn't a picture's address yet: WindowTexts makes one of it, and is asked
      // only if there is a row.
      return row ? WindowTexts::GetWeaponURl(row->getrewardIcon) : std::string();
    }
    // Of this type only what belongs to the pass has a picture, and CountOf draws the same line.
    case Other: return RewardCode::IsOfPass(reward) ? "icons/pass" : "";
    default: return {};
  }
}

std::string CountOf(const GetRewardItem& reward) {
  switch (reward.getRewardType) {
    using enum GetRewardType;
    case Item:
    case Weapon:
    case Prop:
    case HomeItem: return "×" + FairyUIBase::NumConversion(reward.getCount);
    // These are shown as single pieces, whatever getCount says.
    case Equipment:
    case Car:
    case Role: return "×1";
    // Points of the pass are added to a total, hence the plus: 50 of them read "+50".
    case Other: return RewardCode::IsOfPass(reward) ? Format("+{0}", reward.getCount) : "";
    default: return {};
  }
}

int QualityOf(const GetRewardItem& reward) {
  const ConfigManager& tables = ConfigManager::Instance();
  switch (reward.getRewardType) {
    using enum GetRewardType;
    case Item: return QualityOfFrame(CellOf(tables.lstItemEntity.First(reward.id), &ItemEntity::rewardIcon));
    case Weapon: return QualityOfFrame(CellOf(tables.lstWeaponEntity.First(reward.id), &WeaponEntity::rewardIcon));
    case Equipment: {
      const EquipmentEntity* const row = tables.GetEquipmentEntity(reward.id);
      // The cell is read as a number and held to the four pages, so a 5 in the table shows as 3. A
      // missing row gives 0.
      return row ? std::clamp(ParseInt(ToText(row->quality)), 0, kLegendary) : 0;
    }
    // Levels start at 1 and pages at 0: level 1 gives 0 and level 4 gives 3, as does any level
    // above. Level 0 stays at 0.
    case Prop: return std::clamp(reward.level - 1, 0, kLegendary);
    case Car: return kEpic;
    case Role: return kLegendary;
    default: return 0;
  }
}

}  // namespace RewardTile
