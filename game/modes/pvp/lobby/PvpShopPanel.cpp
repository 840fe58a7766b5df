/*
 * Lists the goods of the token shop with their stock and price, and sells them. OnLanguageChange
 * draws the whole list, and the replies to a board's renewal and to a purchase both end there.
 * ShowCard fills one row from its PvpShopEntity and binds its button. When the season clock calls
 * back, the ended boards are asked for again.
 */
#include "game/modes/pvp/lobby/PvpShopPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/ZhuangtaiHandler.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/PvpShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/modes/PvpShopManager.h"
#include "game/progression/modes/RankMgr.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/pieces/SeasonClock.h"

void PvpShopPanel::OnInit() {
  GetChild("graph_hudtouch").SetClick([] { EngineNotifications::RaiseZhuangTaiAction(); });
  GetChild("btn_close").SetClick([this] {
    PlaySound(UISound::Cancel);
    HideCurPanel();
    FairyUIManager::Instance().HidePvpShopPanel();
  });
}

void PvpShopPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  ReadEndedBoards();
  GuidManager::Instance().ShowGameTipOnce("tip024", [] { GuidManager::Instance().ShowGameTipWindow("tip025"); });
}

void PvpShopPanel::OnLanguageChange() {
  const auto& rows = ConfigManager::Instance().lstPvpShopEntity.GetList();
  ui::List& list = GetChild<ui::List>("list_all");
  // One row for each entity, in the same order, so one index serves both lists.
  list.SetCount(static_cast<int>(rows.size()));
  for (int index = 0; index < list.Count(); ++index) ShowCard(list.Row(index), rows[index]);
  SeasonClock::Show(GetChild("com_season"), RankMode::PVP_Solo, [this] { ReadEndedBoards(); });
}

// Only a board's reply restocks the shop, and who comes from the special modes has read none.
void PvpShopPanel::ReadEndedBoards() {
  // Both boards are renewed, though the clock follows Solo's period alone.
  for (const RankMode mode : {RankMode::PVP_Solo, RankMode::PVP_Multi}) {
    RankMgr::RenewPeriod(mode, [shop = Ref(this)] {
      // The reply may come after the shop is gone; the Ref is then empty and nothing is drawn.
      if (shop) shop->OnLanguageChange();
    });
  }
}

void PvpShopPanel::ShowCard(ui::Panel& card, const PvpShopEntity& row) {
  const GetRewardItem reward = ItemManager::AnalysisCode(row.code);
  const bool isOnSale = PvpShopManager::IsOnSale(row);
  card.GetController("quality").SetPage(RewardTile::QualityOf(reward));
  card.GetController("stock").SetPage(isOnSale ? 0 : 1);
  card.Child<ui::Loader>("Gloader_icon").SetUrl(RewardTile::PictureOf(reward));
  card.Child<ui::Text>("text_title").SetTextId(row.name);
  // A weapon counts as 1 while it is on sale and as 0 afterwards; other goods show what GetLeft
  // reports.
  const int left = PvpShopManager::IsWeapon(row) ? static_cast<int>(isOnSale) : PvpShopManager::GetLeft(row);
  card.Child<ui::Text>("text_desc").SetText(Format(TranslateText("pvp_shop_last"), left));

  ui::Panel& button = card.Child("btn_buy");
  if (isOnSale) {
    PriceButton::Show(button, ItemType::Token, PvpShopManager::GetPrice(row));
  } else {
    PriceButton::ShowWords(button, TranslateText("sellOut_key"));
  }
  button.SetEnabled(isOnSale);
  // Captures the row by reference, not as a copy, so the row must outlive this click handler.
  button.SetClick([shop = Ref(this), &row] {
    PlaySound(UISound::Click);
    // Redrawing the whole list after the purchase brings stock, price and button up to date
    // together.
    PvpShopManager::BuyPvpShopEntity(row, [shop] {
      if (shop) shop->OnLanguageChange();
    });
  });
}
