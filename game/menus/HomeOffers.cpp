#include "game/menus/HomeOffers.h"

#include "game/progression/campaign/MissionsManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"

namespace {

constexpr char kRecommendedRifle[] = "104";
constexpr int kRifleOfferAfterLevel = 6;  // of the first chapter

}  // namespace

std::vector<HomeOffer> DueHomeOffers() {
  std::vector<HomeOffer> offers;
  if (MissionsManager::Instance().CheckMissionPass(1, kRifleOfferAfterLevel) &&
      !WeaponManager::Instance().CheckWeaponUnlock(kRecommendedRifle)) {
    offers.push_back({PanelName::RecommendPanel, "home_offer_rifle", WeaponManager::GetWeaponIcon(kRecommendedRifle)});
  }
  std::erase_if(offers, [](const HomeOffer& offer) { return !FairyUIManager::HasWindow(offer.window); });
  return offers;
}
