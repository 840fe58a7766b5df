/*
 * Draws one row per configured sign-in day and lets the player claim today's. The state of the
 * days belongs to SevenDayManager; the window keeps only a flag that the button was pressed, and
 * Refresh redraws the rest from the manager. Closing after a claim goes back to the home window
 * and queues one sales offer there, chosen by the farthest chapter reached.
 */
#include "game/activities/signin/SignPanel.h"

#include <algorithm>
#include <array>

#include "engine/ui/Ui.h"
#include "game/arsenal/WeaponPurchase.h"
#include "game/core/notifications/GotServerTime.h"
#include "game/core/notifications/SevenAction.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/data/rows/SevenDayEntity.h"
#include "game/menus/HomePopups.h"
#include "game/progression/ItemManager.h"
#include "game/progression/campaign/CampaignRoute.h"
#include "game/progression/daily/SevenDayManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/shop/Deal.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/BlueWeaponRecomWindow.h"
#include "game/ui/panels/CombinGiftPackWindow.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/records/CombinPackWindowBase.h"
#include "game/ui/records/recomWeaponbase.h"

namespace {

// The NewShop rows that are offered in the first chapters. The chapter after them is offered a rifle.
constexpr std::array kPacksOfChapters{"30", "31", "32"};
// One past the packs above. OfferByChapter tests it first, so a fourth pack in the array would not
// be reached unless this number moved too.
constexpr int kChapterOfRifleOffer = 4;

bool IsOwnedWeapon(const GetRewardItem& reward) {
  return reward.getRewardType == GetRewardType::Weapon && WeaponManager::Instance().CheckWeaponUnlock(reward.id);
}

void OfferPack(const std::string& rowId) {
  const NewShopEntity* const row = ConfigManager::Instance().GetNewShopEntityById(rowId);
  // An unknown row, or a price the player cannot pay, ends the offer without a word.
  if (!row || !Deal::Of(*row).IsAffordable()) return;
  // One owned weapon among the rewards is enough to withhold the whole pack; rewards of other
  // types do not count.
  if (std::ranges::any_of(ItemManager::GetCodeRewardList(row->code), IsOwnedWeapon)) return;
  const auto pack = std::make_shared<CombinPackWindowBase>();
  pack->giftId = rowId;
  FairyUIManager::Instance().ShowPanelNew(PanelName::CombinGiftPackWindow, pack);
}

void OfferRifle(int chapter) {
  const auto rifle = std::make_shared<recomWeaponbase>();
  rifle->id = WeaponPurchase::WithinReach(chapter);
  if (!rifle->id.empty()) FairyUIManager::Instance().ShowPanelNew(PanelName::BlueWeaponRecomWindow, rifle);
}

void OfferByChapter() {
  const int chapter = CampaignRoute::FarthestChapter();
  if (chapter == kChapterOfRifleOffer) {
    OfferRifle(chapter);
  } else if (chapter >= 1 && chapter <= std::ssize(kPacksOfChapters)) {
    // Chapters count from 1: chapter 1 takes index 0, row "30", and chapter 3 takes row "32".
    // Chapter 0 and those from 5 on get no offer.
    OfferPack(kPacksOfChapters[chapter - 1]);
  }
}

void ShowSignInDay(int index, ui::Panel& row) {
  const int day = index + 1;
  // The index is in range because Refresh sets the row count from this same list.
  RewardTile::Show(row.Child("tile"), ConfigManager::Instance().lstSevenDayEntity[index].code);
  row.Child<ui::Text>("text_day").SetText(Format(FairyUIBase::TranslateText("signin_day"), day));
  // The number of the state is the number of the page, so the skin's pages must keep the order of
  // that enum.
  row.GetController("getdaily").SetPage(static_cast<int>(SevenDayManager::Instance().StateOf(day)));
  row.GetController("last").SetPage(day == SevenDayManager::kDays ? 1 : 0);
}

}  // namespace

void SignPanel::OnInit() {
  GetChild<ui::List>("box/list_common").SetRenderer(&ShowSignInDay);
  GetChild("box/btn_recievedaily").SetClick(this, &SignPanel::Claim);
  GetChild("box/btn_quit").SetClick(this, &SignPanel::Close);
  GetChild("box/btn_daily").SetClick([this] {
    PlaySound(UISound::Click);
    GetTransition("change").Stop();
    GetTransition("change").Play();
  });
}

// Midnight may come while it is open.
void SignPanel::OnAddEvent() {
  EngineNotifications::GotServerTime.Add(this, [this] {
    // Comes before Refresh, which draws what the manager then holds.
    SevenDayManager::Instance().GetSevenDayReward();
    Refresh();
  });
}

void SignPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  // Cleared at each show, so that a claim made at an earlier one brings no second offer.
  giftrecommend = false;
}

void SignPanel::Refresh() {
  GetChild<ui::List>("box/list_common").SetCount(static_cast<int>(ConfigManager::Instance().lstSevenDayEntity.size()));
  const SevenDayManager& week = SevenDayManager::Instance();
  GetChild<ui::Text>("box/btn_daily/text_dailydesc").SetTextId(week.IsOver() ? "sign_over" : "sign_dailydesc");
  GetChild("box/btn_recievedaily").SetEnabled(week.GetCanSign());
}

void SignPanel::Claim() {
  PlaySound(UISound::Click);
  // The manager goes first: whoever listens to SevenAction, and the Refresh below, should find the
  // state that the claim leaves.
  SevenDayManager::Instance().HideSevenDayPanel();
  giftrecommend = true;
  EngineNotifications::RaiseSevenAction();
  Refresh();
}

void SignPanel::Close() {
  PlaySound(UISound::Cancel);
  HideCurPanel();
  ShowPanel(PanelName::HomePanel);
  // A free function is queued, so it needs nothing of this window, and the chapter is looked up
  // only when it runs.
  if (giftrecommend) HomePopups::Instance().Add(&OfferByChapter);
}
