/*
 * Draws the candy shop's grid and sends its clicks on to other windows. The panel keeps no data of
 * its own: RefreshList() reads the rows and the candy again on each language change and each
 * RefreshSugarShop notification. Buying goes through SugarShopMgr and a piece still owed through
 * EquipChooseWindow. Both end in that notification, which brings the cards up to date.
 */
#include "game/activities/candy/SugarShopPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/core/notifications/RefreshSugarShop.h"
#include "game/core/notifications/ZhuangtaiHandler.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/data/rows/SugarShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/festivals/SugarShopMgr.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CommonBoxPanel.h"
#include "game/ui/panels/EquipChooseWindow.h"
#include "game/ui/panels/EquipmentWindow.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/pieces/RewardTile.h"
#include "game/ui/records/EquipmentWindowItem.h"
#include "game/ui/records/SugarShopBuyTipWindowItem.h"

namespace {

constexpr int kFillers = 3;  // empty cards, which close the grid

// The pages of a card's "buttontype".
enum CardPage { kOnSale, kSoldOut, kToClaim };

CardPage PageOf(const SugarShopEntity& row) {
  const SugarShopMgr& shop = SugarShopMgr::Instance();
  if (shop.IsOnSale(row)) return kOnSale;
  // A row off sale is either paid for or held back by CheckStoreDataHaveTime(). Only a paid row
  // with RewardType set and no mark from CheckGet() still owes a piece. It gets kToClaim, so a
  // choice that was cut short can be taken up again from the card.
  const bool isPaid = !shop.CheckStoreDataHaveTime(row);
  return row.RewardType && isPaid && !shop.CheckGet(row.id) ? kToClaim : kSoldOut;
}

void PreviewSuit() {
  AudioManager::Instance().PlaySound(UISound::Click);
  const auto preview = std::make_shared<EquipmentWindowItem>();
  preview->id = SugarShopMgr::kSuitPiece;
  preview->SuitLsit = EquipmentManager::Instance().GetSuitList(preview->id);
  // Without an entity for the piece, the preview opens with its suit field as the record was
  // created.
  if (const EquipmentEntity* const piece = EquipmentManager::GetEntity(preview->id)) preview->suit = piece->Series;
  FairyUIManager::Instance().ShowPanelNew(PanelName::EquipmentWindow, preview);
}

}  // namespace

void SugarShopPanel::OnInit() {
  GetChild("btn_return").SetClick(this, &SugarShopPanel::GoBack);
  GetChild("btn_sugarnumber").SetClick(this, &SugarShopPanel::ToggleInfo);
  GetChild("bg_mask").SetClick([] { EngineNotifications::RaiseZhuangTaiAction(); });
}

void SugarShopPanel::OnAddEvent() {
  // Purchases and claims happen in other windows, and this is how their results reach the grid.
  EngineNotifications::RefreshSugarShop.Add(this, &SugarShopPanel::RefreshList);
  EngineNotifications::ZhuangtaiHandler.Add(this, &SugarShopPanel::HideInfo);
}

void SugarShopPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}

void SugarShopPanel::RefreshList() {
  const std::vector<const SugarShopEntity*> rows = SugarShopMgr::Instance().SortedRows();
  ui::List& list = GetChild<ui::List>("list_goods");
  // Ten rows make 13 cards, of which those at 10, 11 and 12 are fillers.
  list.SetCount(static_cast<int>(rows.size()) + kFillers);
  for (int index = 0; index < list.Count(); ++index) {
    const bool isFiller = index >= std::ssize(rows);
    list.Row(index).GetController("filling").SetPage(isFiller);
    // A filler has no entry in `rows`, so reading one for it would run past the end.
    if (!isFiller) ShowCard(list.Row(index), *rows[index]);
  }
  GetChild<ui::Text>("btn_sugarnumber/text_sugernumber")
      .SetText(NumConversion(ItemManager::Instance().GetItem(ItemType::Candy)));
}

void SugarShopPanel::ShowCard(ui::Panel& card, const SugarShopEntity& row) {
  const SugarShopMgr& shop = SugarShopMgr::Instance();
  const GetRewardItem reward = ItemManager::AnalysisCode(row.rewardCode);
  card.GetController("quality").SetPage(RewardTile::QualityOf(reward));
  // The enumerators serve as page numbers: 0 on sale, 1 sold out, 2 to claim. Their order must
  // match the controller's pages.
  card.GetController("buttontype").SetPage(PageOf(row));
  card.GetController("timeslimit").SetPage(shop.GetLastTime(row) > 0);
  card.Child<ui::Loader>("Gloader_icon").SetUrl(row.rewardUrl);
  card.Child<ui::Text>("text_title").SetText(SugarShopMgr::GetTitleDesc(row));
  card.Child<ui::Text>("text_buytime").SetText(Format(TranslateText("market_left"), shop.GetLastTime(row)));

  // A row with RewardType set offers a choice of pieces, so it shows no weapon tier whatever its
  // code says.
  const bool isWeapon = !row.RewardType && reward.getRewardType == GetRewardType::Weapon;
  ui::Text& tier = card.Child<ui::Text>("text_guntier");
  tier.SetVisible(isWeapon);
  if (isWeapon) tier.SetText(Format(TranslateText("shop_gunlevel"), WeaponManager::GetWeaponLevel(reward.id)));

  PriceButton::Show(card.Child("btn_buy"), ItemType::Candy, shop.GetDataPrice(row));
  // The handlers keep a reference to the row. The vector in RefreshList() holds only pointers, so
  // it may go, but the rows themselves must outlive the cards.
  card.Child("btn_buy").SetClick([this, &row] { Buy(row); });
  // Opens the choice directly, without a price or a purchase window, and wraps the row in the
  // record that EquipChooseWindow expects as its argument.
  card.Child("btn_exchange").SetClick([&row] {
    PlaySound(UISound::Click);
    FairyUIManager::Instance().ShowPanelNew(PanelName::EquipChooseWindow,
                                            std::make_shared<SugarShopBuyTipWindowItem>(row));
  });
  // PreviewSuit() shows the one suit of kSuitPiece, which concerns only the rows that offer its
  // pieces.
  card.Child("btn_info").SetVisible(row.RewardType);
  card.Child("btn_info").SetClick([] { PreviewSuit(); });
}

void SugarShopPanel::Buy(const SugarShopEntity& row) const {
  PlaySound(UISound::Click);
  // No candy is spent here. The check only decides between going on with the row and telling the
  // player that candy is lacking.
  if (ItemManager::Instance().CanAfford(ItemType::Candy, SugarShopMgr::Instance().GetDataPrice(row))) {
    SugarShopMgr::CheckRewardTurn(row);
  } else {
    ShowTip(TranslateText("codetext_lackcandy"));
  }
}

void SugarShopPanel::ToggleInfo() {
  PlaySound(UISound::Click);
  if (GetChild("com_sugarshopinfo").IsShown()) return HideInfo();
  GetTransition("infoshow").Play();
}

void SugarShopPanel::HideInfo() {
  ui::Transition& hide = GetTransition("infohide");
  // Does nothing if the info is already hidden, and doesn't start the transition over if a second
  // click comes while it plays.
  if (GetChild("com_sugarshopinfo").IsShown() && !hide.IsPlaying()) hide.Play();
}

void SugarShopPanel::GoBack() {
  PlaySound(UISound::Cancel);
  HideCurPanel();
  FairyUIManager& windows = FairyUIManager::Instance();
  // The route is shared state, set by the screen that opened the shop. ChrisCharacterWindow sets
  // HomeToSugar, for example, which has no case here and so leads to the home panel by default.
  switch (windows.tiaoZhuanType) {
    case TiaoZhuanType::SupplyToSugar: return ShowPanel(PanelName::CommonBoxPanel);
    case TiaoZhuanType::WuqiToSugar: return windows.ShowWeaponLibrary(TiaoZhuanType::WuqiToSugar, WeaponType::Special);
    // Also when a visit to another screen has changed the route: no way back may end on an empty screen.
    default: return ShowPanel(PanelName::HomePanel);
  }
}
