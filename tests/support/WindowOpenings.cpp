/*
 * Knows what each window needs before it can be shown. Openings maps a panel to a function that
 * opens it with a fitting record, to the place where it belongs, and to the mission to play there;
 * a panel without an entry gets defaults. A test goes to the place with GoToPlaceOf and then calls
 * OpenWindow, in that order, because the functions ask the managers and tables of the running game
 * for their contents. BuiltWindows lists the panels that have a class to show.
 */
#include "tests/support/WindowOpenings.h"

#include "game/activities/luck/DescWindowItem.h"
#include "game/homebase/HomeRecords.h"
#include "game/menus/boards/UseDescWindowItem.h"

#include <algorithm>
#include <map>
#include <stdexcept>

#include "attic/arsenal/WeaponTipWindowItem.h"
#include "attic/results/ChapterOverPanel.h"
#include "attic/results/ChapterStartPanel.h"
#include "engine/scene/ClassRegistry.h"
#include "game/arsenal/armour/EqupmentItem.h"
#include "game/core/GameController.h"
#include "game/core/GameManager.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/RacingEntity.h"
#include "game/hud/windGuidBase.h"
#include "game/modes/pvp/PvpRecords.h"
#include "game/progression/CardEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/home/HomeManager.h"
#include "game/progression/modes/RankMgr.h"
#include "game/shop/boxes/GetrewardItem.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/PanelTable.h"
#include "game/ui/panels/ActivityWarningWindow.h"
#include "game/ui/panels/ActivityWeaponWindow.h"
#include "game/ui/panels/AnnoWindow.h"
#include "game/ui/panels/BMBuyWindow.h"
#include "game/ui/panels/BOSSPanel.h"
#include "game/ui/panels/BlueWeaponRecomWindow.h"
#include "game/ui/panels/BuyTipPanel.h"
#include "game/ui/panels/CameraFightPanel.h"
#include "game/ui/panels/ChapterOverPanel.h"
#include "game/ui/panels/ChapterStartPanel.h"
#include "game/ui/panels/ChooseGunWindow.h"
#include "game/ui/panels/CombinGiftPackWindow.h"
#include "game/ui/panels/ConfirmWindow.h"
#include "game/ui/panels/DescWindow.h"
#include "game/ui/panels/DiamondWindow.h"
#include "game/ui/panels/EquipChooseWindow.h"
#include "game/ui/panels/EquipmentUpgradeWinow.h"
#include "game/ui/panels/EquipmentWindow.h"
#include "game/ui/panels/GPSWindow.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/GetGunPanel.h"
#include "game/ui/panels/GetLeadPanel.h"
#include "game/ui/panels/GetRewardPanel.h"
#include "game/ui/panels/GetRewardWindow.h"
#include "game/ui/panels/GuidPanel.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/LackGpsWindow.h"
#include "game/ui/panels/LackItemWindow.h"
#include "game/ui/panels/LevelTipPanel.h"
#include "game/ui/panels/LibaoNewWindow.h"
#include "game/ui/panels/LibaoWindow.h"
#include "game/ui/panels/MoneyWindow.h"
#include "game/ui/panels/NewFailPanel.h"
#include "game/ui/panels/NewSpinPanel.h"
#include "game/ui/panels/PartsPanel.h"
#include "game/ui/panels/PreparePanel.h"
#include "game/ui/panels/PvpAccomplishWindow.h"
#include "game/ui/panels/PvpShopBuyTipWindow.h"
#include "game/ui/panels/RacingFightPanel.h"
#include "game/ui/panels/RacingPauseWindow.h"
#include "game/ui/panels/RandomAttWindow.h"
#include "game/ui/panels/RefreshWindow.h"
#include "game/ui/panels/ShortageWindow.h"
#include "game/ui/panels/SkipTimeWindow.h"
#include "game/ui/panels/SugarShopBuyTipWindow.h"
#include "game/ui/panels/SupplyBoxOpenPanel.h"
#include "game/ui/panels/TaskGunWindow.h"
#include "game/ui/panels/TipWindow.h"
#include "game/ui/panels/UpDiscountWindow.h"
#include "game/ui/panels/UserDetailWindow.h"
#include "game/ui/panels/WeaponTipPanel.h"
#include "game/ui/panels/WeaponWindow.h"
#include "game/ui/panels/WindWindow.h"
#include "game/ui/records/AnnoWindowItem.h"
#include "game/ui/records/AvtivityWaringItem.h"
#include "game/ui/records/BossPanelItemBase.h"
#include "game/ui/records/BuyActionItem.h"
#include "game/ui/records/CombinPackWindowBase.h"
#include "game/ui/records/EquipmentWindowItem.h"
#include "game/ui/records/GetGunPanelItem.h"
#include "game/ui/records/GetLeadPanelBase.h"
#include "game/ui/records/GetRewardWindowItem.h"
#include "game/ui/records/NewSpinPanelItem.h"
#include "game/ui/records/PvpShopBuyTipWindowItem.h"
#include "game/ui/records/SugarShopBuyTipWindowItem.h"
#include "game/ui/records/TipItem.h"
#include "game/ui/records/UpDiscountWindowItem.h"
#include "game/ui/records/WeaponWindowItem.h"
#include "game/ui/records/recomWeaponbase.h"
#include "tests/support/RaceDriver.h"

namespace {

// An Opening left at its defaults, as for a window that isn't in the table, means ShowPanelNew
// without a record, the place of the panel's layer, and the mission Main_01_01.
struct Opening {
  std::function<void(PanelName::Id)> open = {};
  std::optional<WindowPlace> place = {};  // if not that of its layer
  std::string mission = "Main_01_01";
};

FairyUIManager& Manager() { return FairyUIManager::Instance(); }

// The record is made when the window opens, not when the table is built, so fill may ask the
// managers of a running game. Each opening gets a fresh one, and without fill it keeps its
// defaults.
template <class Record>
Opening With(std::function<void(Record&)> fill = {}) {
  return {[fill](PanelName::Id panel) {
    const auto record = std::make_shared<Record>();
    if (fill) fill(*record);
    Manager().ShowPanelNew(panel, record);
  }};
}

// For windows that need a call of their own: the function names the panel itself, and the id is
// dropped.
Opening By(std::function<void()> open) {
  return {[open](PanelName::Id) { open(); }};
}

// These constants name no function, so OpenWindow shows their panels the plain way, once the game
// is at the place.
const Opening kInAMission{.place = WindowPlace::Mission};
const Opening kInARace{.place = WindowPlace::Race};
const Opening kWithAnExtraTask{.place = WindowPlace::Mission, .mission = "Main_01_02"};

// Serves both reward windows. Codes of different sorts side by side make the list show its
// different entries in a single opening.
void ListOneOfEachKind(GetRewardWindowItem& item) {
  item.listGetRewardItems = ItemManager::GetCodeRewardList(
      "Item_Coin_500,Item_Diamond_5,Item_Power_1,Item_Ticket_1,Item_Token_9,Item_AirdropBox_1,Item_LuxuryBox_1,"
      "Item_Candy_3,Weapon_102_1,Car_102_1,Prop_Gps_1_2,HomeItem_Chip_3,Role_2_1");
}

void PreviewTheSnowman(EquipmentWindowItem& item) {
  item.id = "12";
  item.suit = 6;
  // The suit list is asked for by id, so the id is set first.
  item.SuitLsit = EquipmentManager::Instance().GetSuitList(item.id);
}

void OpenTenBoxes(GetrewardItem& item) {
  item.isten = true;
  // The rewards come from the game's own boxes, so the panel shows what that code yields rather
  // than a list made up here.
  item.ItemList = EquipmentManager::Instance().boxes.GetRewardList(GetTreasureType::特殊夺宝, true);
}

std::shared_ptr<TipItem> Question() { return std::make_shared<TipItem>(TipItem{.info = "900", .itemInfo = "Tarn"}); }

void WarnOfEveryStat(PanelName::Id warning) {
  const auto tip = std::make_shared<TipItem>();
  tip->entity = ConfigManager::Instance().GetMissionEntity(1, 10);
  tip->gunCheckType = GunCheckType::OutOfReach;
  // ShowPanelNew takes no record here: the tip is left with the manager, and must be there before
  // the window opens.
  Manager().tipItem = tip;
  Manager().ShowPanelNew(warning);
}

void NameTheFirstBoss(BossPanelItemBase& item) {
  item.bossEntity = ConfigManager::Instance().GetMissionEntity(1, 36);
  item.bossChapter = 1;
}

void AwaitTheChapterReward() {
  GameManager::Instance().SetMapAdsTime();
  Manager().ShowPanelNew(PanelName::SkipTimeWindow);
}

void OfferTwoPacks(PanelName::Id panel) {
  const ShopEntity* const row = ItemManager::GetShopEntityByID("18");
  // Both offers are the same shop row, and the functions are empty, so nothing happens through
  // them if a button is pressed. As with tipItem, the record must be with the manager before the
  // window opens.
  Manager().buyActionItem = std::make_shared<BuyActionItem>(BuyActionItem{{}, [] {}, 10, 50, [] {}, row, row});
  Manager().ShowPanelNew(panel);
}

void OfferTheSuitRow(PanelName::Id panel) {
  const SugarShopEntity& row = ConfigManager::Instance().lstSugarShopEntity.GetList().front();
  Manager().ShowPanelNew(panel, std::make_shared<SugarShopBuyTipWindowItem>(row));
}

void OpenAStrangersFile(PanelName::Id panel) {
  // Parsed from empty data, so that no real standings are needed. The mode for the record is read
  // from the player, so the two agree.
  const Player stranger = RankMgr::ParsePlayer({}, RankMode::PVP_Solo, false);
  Manager().ShowPanelNew(panel, std::make_shared<UseDescWindowItem>(stranger, stranger.rankMode));
}

void PointAtAButton() {
  // The guide needs something to point at, so a window with a button is opened first and its
  // btn_yes handed over.
  GuidManager::Instance().ShowGuidPanel_New(Manager().ShowPanelNew(PanelName::ConfirmWindow)->GetChild("btn_yes"));
}

// The mission has not really failed, so the window has no reason to give, and would keep its tip to itself.
void FailWithATip(PanelName::Id panel) {
  ui::Panel& goals = Manager().ShowPanelNew(panel)->GetChild("com_confirmgoal");
  // Both texts are set by id, and the tip is that of Main_01_02, the mission in which the table
  // opens this window.
  goals.Child<ui::Text>("text_reason").SetTextId("popup_lose_desc01");
  goals.Child<ui::Label>("label_tip").SetTitleId("Main_01_02_tip");
  goals.Child("label_tip").SetVisible(true);
}

// In the order of the alphabet.
std::map<PanelName::Id, Opening> Openings() {
  // An entry fills only the parts that differ from the defaults: GuidPanel brings just a function,
  // LackGpsWindow just a place, and NewFailPanel a function, a place and the mission Main_01_02.
  // The functions don't run until OpenWindow calls them, so the table can be built merely to look
  // up a place.
  return {
      {PanelName::ActivityWarningWindow, With<AvtivityWaringItem>()},
      {PanelName::ActivityWeaponWindow,
       By([] { Manager().ShowWeaponTrial(MissionType::Agent, std::make_shared<WeaponTrial>(202, 4), false, false); })},
      {PanelName::AnnoWindow, With<AnnoWindowItem>([](auto& item) { item.rewardCode = "Item_Coin_500"; })},
      {PanelName::BlueWeaponRecomWindow, With<recomWeaponbase>([](auto& item) { item.id = "104"; })},
      {PanelName::BOSSPanel, With<BossPanelItemBase>(NameTheFirstBoss)},
      {PanelName::BMBuyWindow, By([] {
         // The record is built from the first item that the home shop has at level 1, so that
         // level must offer one.
         FairyUIBase::ShowPanel(PanelName::BMBuyWindow,
                                std::make_shared<BuyBmWindowItem>(*HomeManager::GetShopDataByLevel(1).front()));
       })},
      {PanelName::BuyTipPanel, By([] { Manager().ShowTipPane(Question()); })},
      {PanelName::CameraFightPanel, {.place = WindowPlace::Mission, .mission = "Photo_01_01"}},
      {PanelName::ChapterOverPanel, With<ChapterOverPanelItem>([](auto& item) {
         item.manEntity = ConfigManager::Instance().GetWantedManEntity("1004");
       })},
      {PanelName::ChapterStartPanel, With<ChapterStartPanelItem>([](auto& item) {
         item.missionEntity = ConfigManager::Instance().GetMissionEntity(2, 30);
       })},
      {PanelName::ChooseGunWindow, By([] {
         // An empty task will do, as the weapons to choose from are given beside it.
         const std::vector<std::string> weapons{"101", "107", "201"};
         FairyUIBase::ShowPanel(PanelName::ChooseGunWindow,
                                std::make_shared<ChooseGunItem>(EntrustTaskData(), weapons));
       })},
      {PanelName::DescWindow, By([] {
         FairyUIBase::ShowPanel(PanelName::DescWindow,
                                std::make_shared<DescWindowItem>(ItemSnatch{.isWeapon = true, .id = "205"}));
       })},
      {PanelName::EquipChooseWindow, {OfferTheSuitRow}},
      {PanelName::EquipmentUpgradeWinow, With<EqupmentItem>([](auto& item) { item.id = "13"; })},
      {PanelName::EquipmentWindow, With<EquipmentWindowItem>(PreviewTheSnowman)},
      {PanelName::CombinGiftPackWindow, With<CombinPackWindowBase>([](auto& item) { item.giftId = "30"; })},
      {PanelName::DiamondWindow, {OfferTwoPacks}},
      {PanelName::GameTipWindow, By([] { GuidManager::Instance().ShowGameTipWindow("tip001"); })},
      {PanelName::GetGunPanel, With<GetGunPanelItem>([](auto& item) { item.gunID = "107"; })},
      {PanelName::GetLeadPanel, With<GetLeadPanelBase>([](auto& item) { item.id = "2"; })},
      {PanelName::GetRewardPanel, With<GetRewardWindowItem>(ListOneOfEachKind)},
      {PanelName::GetRewardWindow, With<GetRewardWindowItem>(ListOneOfEachKind)},
      {PanelName::GPSWindow, By([] { Manager().ShowUseGpsWindow(Question()); })},
      {PanelName::GuidPanel, By(PointAtAButton)},
      {PanelName::GunPanel, By([] { Manager().ShowWuQiKuPanel("201"); })},
      {PanelName::LackGpsWindow, kInAMission},
      {PanelName::LackItemWindow, By([] { ItemManager::Instance().ShowLackItem(4500, ItemType::Coin); })},
      {PanelName::LevelTipPanel, {WarnOfEveryStat}},
      {PanelName::LibaoNewWindow, By([] { Manager().ShowShopInfoWindow(*ItemManager::GetShopEntityByID("22")); })},
      {PanelName::LibaoWindow, By([] { Manager().ShowShopInfoWindow(*ItemManager::GetShopEntityByID("20")); })},
      {PanelName::MoneyWindow, {OfferTwoPacks}},
      {PanelName::NewFailPanel, {FailWithATip, WindowPlace::Mission, kWithAnExtraTask.mission}},
      {PanelName::NewSpinPanel, With<NewSpinPanelItem>([](auto& item) { item.chapter = item.level = 1; })},
      {PanelName::PartsPanel, By([] { Manager().ShowShengJiPanel(TiaoZhuanType::WeaponToUpgrade, "101"); })},
      {PanelName::PreparePanel, kWithAnExtraTask},
      {PanelName::RacingFightPanel, kInARace},
      {PanelName::RacingPauseWindow, kInARace},
      {PanelName::RandomAttWindow, {[](PanelName::Id panel) {
         // No mission is chosen for this window, so the mission type is set by hand before it
         // opens.
         GameController::Instance().missionType = MissionType::Target;
         Manager().ShowPanelNew(panel);
       }}},
      {PanelName::PvpAccomplishWindow, With<PvpResultItem>([](auto& item) { item.mode = PvpMode::Solo; })},
      {PanelName::PvpShopBuyTipWindow, With<PvpShopBuyTipWindowItem>([](auto& item) { item.code = "Item_Coin_500"; })},
      {PanelName::RefreshWindow, With<RefreshWindowItem>()},
      {PanelName::ShortageWindow, {WarnOfEveryStat}},
      {PanelName::SkipTimeWindow, By(AwaitTheChapterReward)},
      {PanelName::SugarShopBuyTipWindow, {OfferTheSuitRow}},
      {PanelName::SupplyBoxOpenPanel, With<GetrewardItem>(OpenTenBoxes)},
      {PanelName::TaskGunWindow, By([] {
         FairyUIBase::ShowPanel(PanelName::TaskGunWindow,
                                std::make_shared<TaskGunWindowItem>(*HomeManager::Instance().GetEntrustTask().at(0)));
       })},
      {PanelName::TipWindow, By([] { Manager().ShowTipWindow("noDia_desc"); })},
      {PanelName::UpDiscountWindow,
       With<UpDiscountWindowItem>([](auto& item) { item.updiscountCategory = ComponentCategory::ammo; })},
      {PanelName::UserDetailWindow, {OpenAStrangersFile}},
      {PanelName::WeaponTipPanel, With<WeaponTipWindowItem>()},
      {PanelName::WeaponWindow, With<WeaponWindowItem>([](auto& item) { item.weaponID = "104"; })},
      {PanelName::WindWindow, With<windGuidBase>()},
  };
}

// A panel counts as built if its name is registered with an addTo; an entry without one isn't
// enough.
bool HasClass(PanelName::Id panel) {
  const ClassRegistry::Entry* const entry = Classes().Find(NameOf(panel));
  return entry && entry->addTo;
}

bool BelongsToAMission(PanelName::Id panel) {
  // The panel must have a row in PanelTable, since the result of the search is used as it is. A
  // row without a layer compares unequal to both, and so doesn't belong to a mission.
  const std::optional<GComNodeType> layer = std::ranges::find(PanelTable(), panel, &PanelRow::panel)->layer;
  return layer == GComNodeType::FrontInGame || layer == GComNodeType::FrontInGameTip;
}

}  // namespace

std::vector<PanelName::Id> BuiltWindows() {
  // Keeps a game running while the registry is read, and ends it on return.
  const GameTest game;
  std::vector<PanelName::Id> built;
  for (const PanelRow& row : PanelTable()) {
    if (HasClass(row.panel)) built.push_back(row.panel);
  }
  return built;
}

// The entry's place wins, then the panel's layer, and the rest open from the menus.
// CameraFightPanel is in a mission by its entry. The layer is looked up even when the entry
// decides, as the argument of value_or is worked out in any case, so the panel needs its row in
// PanelTable either way.
WindowPlace PlaceOf(PanelName::Id panel) {
  return Openings()[panel].place.value_or(BelongsToAMission(panel) ? WindowPlace::Mission : WindowPlace::Menus);
}

void GoToPlaceOf(GameTest& game, PanelName::Id panel) {
  const WindowPlace place = PlaceOf(panel);
  // Openings builds a new table with each call, so asking for an unlisted panel adds the default
  // entry only to a temporary copy.
  if (place == WindowPlace::Mission) return game.PlayMission(Openings()[panel].mission);
  if (place == WindowPlace::Race) {
    StartRace(game, ConfigManager::Instance().lstRacingEntity.GetList().front().id);
    return;
  }
  LoadingSceneManager::Instance().LoadUI(PanelName::HomePanel);
  // The wait is the ten seconds that AdvanceUntil grants by default. Running out of them throws,
  // so that no window is opened while the menus are still loading.
  if (!game.AdvanceUntil([] { return !LoadingSceneManager::IsLoading(); })) {
    throw std::runtime_error("the menus don't load");
  }
}

void OpenWindow(PanelName::Id panel) {
  // The function is copied out, because the table it comes from is a temporary that is gone by the
  // time it is called. Where there is none, as for ConfirmWindow, the panel is shown without a
  // record.
  if (const auto open = Openings()[panel].open) return open(panel);
  Manager().ShowPanelNew(panel);
}
