/*
 * Decides which cards the home screen shows, building fresh lists on every call and keeping no
 * state of its own. Both lists stay empty until mission 6 of the first chapter is passed. Offers
 * begin with a rifle recommendation, then come the daily packs and at most one of the one-time
 * packs. Festival cards depend on the calendar and on what the festival, weapon and lottery
 * managers report.
 */
#include "game/menus/HomeOffers.h"

#include "game/core/TimeMgr.h"
#include "game/data/rows/ShopEntity.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/festivals/FestivalManager.h"
#include "game/progression/luck/LotteryManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/shop/offers/DayDiamondWindow.h"
#include "game/shop/offers/DayMoneyWindow.h"
#include "game/shop/offers/ExclusiveWindow.h"
#include "game/shop/offers/LibaoExWindow.h"
#include "game/shop/offers/TolvaneWindow.h"
#include "game/ui/panels/ChrisCharacterWindow.h"
#include "game/ui/panels/DayDiamondWindow.h"
#include "game/ui/panels/DayMoneyWindow.h"
#include "game/ui/panels/ExclusiveWindow.h"
#include "game/ui/panels/HalloweenGiftWindow.h"
#include "game/ui/panels/HalloweenSignWindow.h"
#include "game/ui/panels/JackPotWindow.h"
#include "game/ui/panels/LibaoExWindow.h"
#include "game/ui/panels/LibaoNewWindow.h"
#include "game/ui/panels/LibaoWindow.h"
#include "game/ui/panels/RecommendPanel.h"
#include "game/ui/panels/TolvaneWindow.h"
#include "game/ui/records/LibaoWindowItem.h"

namespace {

constexpr int kOffersAfterLevel = 6;  // of the first chapter

struct HomePack {
  std::string_view row;  // of the Shop table
  PanelName::Id window;
};

constexpr HomePack kDailyPacks[] = {{DayDiamondWindow::kRow, PanelName::DayDiamondWindow},
                                    {DayMoneyWindow::kRow, PanelName::DayMoneyWindow}};
// Each is offered when the one before it is gone.
constexpr HomePack kOncePacks[] = {
    {"20", PanelName::LibaoWindow},
    {"21", PanelName::LibaoWindow},
    {LibaoExWindow::kRow, PanelName::LibaoExWindow},
    {"22", PanelName::LibaoNewWindow},
    {ExclusiveWindow::kRow, PanelName::ExclusiveWindow},
    {TolvaneWindow::kRow, PanelName::TolvaneWindow},
};

// A month and a day as one number: 1130 is the last of November.
int DayOfSeason() {
  const DateTime now = TimeMgr::Instance().NowTime();
  return now.Month() * 100 + now.Day();
}

// Both ends count: 1 October gives 1001, 30 November gives 1130. From 15 November on this overlaps
// with winter, so both can be true.
bool IsAutumn() { return DayOfSeason() >= 1001 && DayOfSeason() <= 1130; }
// The range wraps over the new year, hence `||` where autumn has `&&`: 20 December gives 1220 and
// passes the first test, 5 January gives 105 and passes the second.
bool IsWinter() { return DayOfSeason() >= 1115 || DayOfSeason() <= 110; }

// False if it is bought, or the player has its rifle or its suit.
bool AddIfOnSale(std::vector<HomeOffer>& offers, const HomePack& pack) {
  const ShopEntity* const row = ItemManager::GetShopEntityByID(pack.row);
  // A pack without a row counts as not on sale, so the chain of one-time packs moves on to the
  // next.
  if (!row) return false;
  const Deal deal = Deal::Of(*row);
  if (deal.isBought) return false;
  const auto record = std::make_shared<LibaoWindowItem>();
  // The row travels with the card, so one window can serve several packs, as LibaoWindow does for
  // rows 20 and 21.
  record->shopEntity = row;
  offers.push_back({pack.window, row->name, deal.picture, record});
  return true;
}

}  // namespace

std::vector<HomeOffer> DueHomeOffers() {
  std::vector<HomeOffer> offers;
  if (!CampaignRoute::IsPassed(1, kOffersAfterLevel)) return offers;
  if (const std::string rifle = WeaponManager::Instance().GetBetterDiamondRifle(); !rifle.empty()) {
    offers.push_back({PanelName::RecommendPanel, "home_offer_rifle", WeaponManager::GetWeaponIcon(rifle)});
  }
  for (const HomePack& pack : kDailyPacks) AddIfOnSale(offers, pack);
  // Stops at the first pack that is on sale: with 20 bought and 21 not, only 21 gets a card.
  for (const HomePack& pack : kOncePacks) {
    if (AddIfOnSale(offers, pack)) break;
  }
  return offers;
}

std::vector<HomeOffer> DueHomeFestivals() {
  if (!CampaignRoute::IsPassed(1, kOffersAfterLevel)) return {};
  const FestivalManager& festival = FestivalManager::Instance();
  std::vector<HomeOffer> cards;
  // A waiting gift can stand in for the season, but not for the first condition.
  if (!festival.AllTaskIsNotOver() && (IsAutumn() || festival.HasGiftToClaim())) {
    cards.push_back(
        {PanelName::HalloweenSignWindow, "halloween_title", "goods/pumpkin", {}, festival.HasGiftToClaim()});
  }
  if (IsAutumn() && !WeaponManager::Instance().CheckWeaponUnlock(festival.Halloweaponid)) {
    cards.push_back(
        {PanelName::HalloweenGiftWindow, "RPG5_name", WeaponManager::GetWeaponIcon(festival.Halloweaponid)});
  }
  // This card and the next don't depend on the season for being added, so past the campaign gate
  // the list is never empty.
  cards.push_back({PanelName::ChrisCharacterWindow, IsWinter() ? "chrisevent_title" : "title_sugarshop",
                   IsWinter() ? "equip/snowman_head" : "goods/candy"});
  cards.push_back(
      {PanelName::JackPotWindow, "jackpot_title", "goods/coin_3", {}, LotteryManager::Instance().RedPointShow()});
  return cards;
}
