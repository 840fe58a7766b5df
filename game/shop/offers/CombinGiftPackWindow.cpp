/*
 * Shows the pack whose id comes with the window's record, and has a second button that leads to
 * the gifts in the shop instead.
 */
#include "game/shop/offers/CombinGiftPackWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/LoadingSceneManager.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/data/rows/ShopEntity.h"
#include "game/sdk/QZSDKManager.h"
#include "game/ui/panels/ShopPanel.h"
#include "game/ui/panels/SignPanel.h"
#include "game/ui/records/CombinPackWindowBase.h"
#include "game/ui/records/ShopPanelItem.h"

namespace {

// Row ids with the key of the text for "text_kind"; for a row that isn't listed, `Fill` leaves
// that text as it is.
constexpr std::pair<std::string_view, std::string_view> kPackTexts[] = {
    {"30", "novice_desc"}, {"31", "veteran_desc"}, {"32", "treasure_desc"}};

}  // namespace

void CombinGiftPackWindow::OnInit() {
  OfferWindow::OnInit();
  GetChild("btn_store").SetClick(this, &CombinGiftPackWindow::GoToShop);
}

void CombinGiftPackWindow::Fill() {
  const auto item = Argument<CombinPackWindowBase>();
  const NewShopEntity* const row = item ? ConfigManager::Instance().GetNewShopEntityById(item->giftId) : nullptr;
  // A missing record and an unknown id end alike: the window closes before anything is written or
  // presented.
  if (!row) return DestoryCurPanel();
  Write("text_title", TranslateText(row->name));
  Write("text_desc", TranslateText(row->desc));
  for (const auto& [id, text] : kPackTexts) {
    if (id == row->id) Write("text_kind", TranslateText(text));
  }
  Present(Deal::Of(*row));
}

void CombinGiftPackWindow::GoToShop() {
  PlaySound(UISound::Click);
  DestoryCurPanel();
  HidePanel(PanelName::SignPanel);
  // The two windows are closed by now, so they stay closed even when the shop isn't entered. The
  // click is logged only when it is.
  if (LoadingSceneManager::IsLoading() || FairyUIManager::Instance().PanelIsShow(PanelName::ShopPanel)) return;
  QZSDKManager::Instance().ClickLog(PageType::MainScreen, ButtonType::Shop);
  FairyUIManager::Instance().EnterShop(ShopPanelItem::kGifts);
}
