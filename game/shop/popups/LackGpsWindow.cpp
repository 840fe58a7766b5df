/*
 * Offers locators for a video or in a pack from the shop. Both ways go through `Delivery`, which
 * hides the window, grants the goods and passes `closeAction` on to the reward popup; `Close` runs
 * that action without a grant. The buttons are bound once in `OnInit`, while the action changes
 * with each showing.
 */
#include "game/shop/popups/LackGpsWindow.h"

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/NewShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/ShopManager.h"
#include "game/sdk/QZSDKManager.h"
#include "game/shop/Deal.h"
#include "game/ui/records/LackGpsBase.h"

namespace {

constexpr std::string_view kLocatorPackRow = "33";
constexpr const char* kLocatorsForAVideo = "Prop_Gps_1_2";

// The number is read from the reward code itself, so the label can't differ from what is granted.
void ShowLocatorCount(ui::Panel& slot, std::string_view code) {
  slot.Child<ui::Text>("text_number").SetText(Format("x{0}", ItemManager::AnalysisCode(code).getCount));
}

}  // namespace

void LackGpsWindow::OnInit() {
  GetChild("btn_close").SetClick(this, &LackGpsWindow::Close);

  ShowLocatorCount(GetChild("com_ads"), kLocatorsForAVideo);
  GetChild("com_ads/btn_buy").SetClick([this] {
    PlaySound(UISound::Click);
    // `Delivery` is called at the press and not in `OnInit`, since it copies the `closeAction` of
    // the current showing.
    QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kGpsShortage, Delivery(kLocatorsForAVideo));
  });

  const NewShopEntity* const pack = ConfigManager::Instance().GetNewShopEntityById(kLocatorPackRow);
  ui::Panel& slot = GetChild("com_gift");
  // Without the row the pack's slot is hidden, and the video remains on offer.
  slot.SetVisible(pack != nullptr);
  if (!pack) return;
  ShowLocatorCount(slot, pack->code);
  slot.Child<ui::Loader>("gloader_icon").SetUrl(ShopManager::GetShopIconByShopId(pack->id));
  Deal::Of(*pack).ShowPrice(slot.Child("btn_buy"));
  slot.Child("btn_buy").SetClick([this, pack] {
    PlaySound(UISound::Click);
    QZSDKManager::Instance().BuyShopEntity(*pack, Delivery(pack->code));
  });
}

void LackGpsWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  const auto item = Argument<LackGpsBase>();
  // Set even without a record, or the action of an earlier showing would run again.
  closeAction = item ? item->closeAction : nullptr;
  GetTransition("show").Play();
}

std::function<void()> LackGpsWindow::Delivery(std::string code) {
  // The callback may come when the window is gone. It therefore holds its own copies of the code
  // and the action, and the goods are granted whether or not `window` is still there.
  return [window = Ref(this), code = std::move(code), then = closeAction] {
    if (window) window->HideCurPanel();
    ItemManager::Instance().AddAllReward(code, Popup::Yes, then);
  };
}

void LackGpsWindow::Close() {
  PlaySound(UISound::Cancel);
  HideCurPanel();
  // The member is emptied before the action runs, so a second close can't run it again.
  if (const auto then = std::exchange(closeAction, {})) then();
}
