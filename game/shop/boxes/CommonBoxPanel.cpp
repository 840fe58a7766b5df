/*
 * Sells and opens loot boxes. Each button first settles the payment, in boxes held, diamonds or a
 * video, and only then calls `GetReward`, which draws the contents and hands them to the opening
 * panel. `Refresh` derives prices and labels from what the player holds, so it runs again after
 * every draw. Box prices, timers and the choice of odds live in the shared `LootBoxes`, while the
 * panel itself remembers only where it was entered from.
 */
#include "game/shop/boxes/CommonBoxPanel.h"

#include "engine/ui/Ui.h"
#include "game/core/TestNeed.h"
#include "game/core/notifications/GetTreasureAction.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/sdk/AdPosition.h"
#include "game/sdk/QZSDKManager.h"
#include "game/shop/boxes/GetrewardItem.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidManager.h"
#include "game/ui/panels/BoxProbabilityPanel.h"
#include "game/ui/panels/SupplyBoxOpenPanel.h"
#include "game/ui/pieces/PriceButton.h"
#include "game/ui/records/WayIn.h"

namespace {

constexpr int kTenBoxes = LootBoxes::kBoxesAtOnce;

int Held(ItemType box) { return ItemManager::Instance().GetItem(box); }

// Returns whether the amount was taken; callers must not give a reward on false.
bool Pay(ItemType type, int amount) { return ItemManager::Instance().Cost(type, amount, CostType::None); }

// Both the label in `Refresh` and the payment in `OpenSpecial` ask this, so that the button takes
// as many boxes as it shows.
bool HoldsTenSpecials() { return Held(ItemType::LuxuryBox) >= kTenBoxes; }

}  // namespace

void CommonBoxPanel::OnInit() {
  GetChild("btn_open").SetClick(this, &CommonBoxPanel::OpenNormal);
  GetChild("btn_free").SetClick(this, &CommonBoxPanel::OpenFree);
  GetChild("btn_one").SetClick(this, &CommonBoxPanel::OpenSpecial);
  GetChild("btn_ten").SetClick(this, &CommonBoxPanel::OpenTen);
  GetChild("btn_info").SetClick([this] { OpenOdds(true); });
  GetChild("btn_info_airdorp").SetClick([this] { OpenOdds(false); });
  GetChild("btn_return").SetClick(this, &CommonBoxPanel::GoBack);
}

void CommonBoxPanel::OnAddEvent() { EngineNotifications::GetTreasureAction.Add(this, &CommonBoxPanel::Refresh); }

void CommonBoxPanel::DoShowAnimation() {
  // Without a `WayIn` the former value stays. That matters on the way back from the odds panel,
  // which passes no argument.
  if (const auto way = Argument<WayIn>()) cameFrom = way->from;
  EquipmentManager::Instance().boxes.InitTime();
  EquipmentManager::Instance().boxes.SetAdHideTime();
  FairyUIBase::DoShowAnimation();
  ShowTranstion("show", TimeBase::Game);
  // On the first visit the guide waits for the tip's callback; on later ones it is checked at
  // once. Doing both would start it under the tip.
  const bool isFirstVisit = GuidManager::Instance().ShowGameTipOnce("tip029", [window = Ref(this)] {
    if (window) window->CheckGuid();
  });
  if (!isFirstVisit) CheckGuid();
}

void CommonBoxPanel::Refresh() {
  const LootBoxes& boxes = EquipmentManager::Instance().boxes;
  ShowPrice("btn_open", ItemType::AirdropBox, 1, boxes.NormalDiamondCost);
  // With 12 luxury boxes the button asks for 10 and is titled as a ten-draw; with 9 it asks for
  // one; with none it shows the diamond price of one.
  ShowPrice("btn_one", ItemType::LuxuryBox, HoldsTenSpecials() ? kTenBoxes : 1, boxes.SpecialDiamondCost);
  GetChild<ui::Button>("btn_one").SetTitleId(HoldsTenSpecials() ? "lottery_tendraw" : "lottery_oncedraw");
  PriceButton::Show(GetChild("btn_ten"), ItemType::Diamond, boxes.SpecialDiamondTenCost);
  GetChild<ui::Text>("btn_desc").SetText(Format(TranslateText("lottery_basicbonus"), boxes.BoxesUntilEpic()));
  SetBtnFree();
}

// A box in hand goes before diamonds. With 3 boxes held the price is given in boxes and the badge
// says 3; with none the price is in diamonds and the badge is hidden.
void CommonBoxPanel::ShowPrice(std::string_view button, ItemType box, int boxes, int diamonds) const {
  ui::Panel& price = GetChild(button);
  const bool isHeld = Held(box) > 0;
  PriceButton::Show(price, isHeld ? box : ItemType::Diamond, isHeld ? boxes : diamonds);
  price.Child<ui::Label>("remain").SetTitle(ToText(Held(box)));
  price.Child("remain").SetVisible(isHeld);
}

void CommonBoxPanel::SetBtnFree() const {
  const LootBoxes& boxes = EquipmentManager::Instance().boxes;
  ui::Button& button = GetChild<ui::Button>("btn_free");
  // While the free box isn't ready, the button is disabled and its title shows the time text in
  // place of the video label.
  const bool isReady = boxes.CanOpen();
  button.SetEnabled(isReady);
  button.SetTitle(isReady ? TranslateText("ADS") : boxes.SetTimeText());
  button.Child("remain").SetVisible(isReady);
}

// To the first luxury box, as soon as one is held.
void CommonBoxPanel::CheckGuid() {
  const TestNeed& switches = TestNeed::Instance();
  if (EquipmentManager::Instance().boxes.CheckGuidOut() || switches.noGuid || !switches.openGuidEquip ||
      Held(ItemType::LuxuryBox) <= 0) {
    return;
  }
  // When the guided step calls back, the return button starts an endless effect, which `GoBack`
  // has to stop.
  GuidManager::Instance().ShowGuidPanel_New(
      GetChild("btn_one"), [this] { GetChild("btn_return").GetTransition("Image_Effect").PlayEndless(); });
}

void CommonBoxPanel::OpenNormal() {
  PlaySound(UISound::Click);
  // The same order as in `ShowPrice`: a held box is used first, and diamonds are charged only when
  // there is none.
  if (Held(ItemType::AirdropBox) > 0) {
    if (!Pay(ItemType::AirdropBox, 1)) return ShowTip(TranslateText("普通箱子不足"));
  } else if (!PayDiamonds(EquipmentManager::Instance().boxes.NormalDiamondCost, StreamEventType::rare_box_1)) {
    return;
  }
  GetReward(GetTreasureType::普通夺宝, false);
}

void CommonBoxPanel::OpenFree() {
  PlaySound(UISound::Click);
  QZSDKManager::Instance().ShowAdAndVideo(AdPosition::kLootBox, [window = Ref(this)] {
    if (!window) return;
    QZSDKManager::Instance().SendStreamEvent(StreamEventType::rare_box_ad);
    EquipmentManager::Instance().boxes.InitTime();
    EquipmentManager::Instance().boxes.SetWatchAd();
    window->GetReward(GetTreasureType::普通夺宝, false);
  });
}

void CommonBoxPanel::OpenSpecial() {
  PlaySound(UISound::Click);
  // Read before paying, because payment changes the answer: of 12 boxes 2 are left, and the draw
  // would shrink from ten to one.
  const bool ten = HoldsTenSpecials();
  GuidManager::Instance().HideGuidPanel_New();
  // Without a luxury box `ten` is false, so the diamond branch pays for a single draw.
  const bool isPaid = Held(ItemType::LuxuryBox) > 0 ? Pay(ItemType::LuxuryBox, ten ? kTenBoxes : 1)
                                                    : PayDiamonds(EquipmentManager::Instance().boxes.SpecialDiamondCost,
                                                                  StreamEventType::luxury_box_1);
  if (isPaid) GetReward(GetTreasureType::特殊夺宝, ten);
}

void CommonBoxPanel::OpenTen() {
  PlaySound(UISound::Click);
  // This button is always paid in diamonds, even if luxury boxes are held.
  if (PayDiamonds(EquipmentManager::Instance().boxes.SpecialDiamondTenCost, StreamEventType::luxury_box_10)) {
    GetReward(GetTreasureType::特殊夺宝, true);
  }
}

// On a shortage this opens the window for the missing diamonds itself, so callers just stop. The
// purchase event is sent only after the diamonds are taken.
bool CommonBoxPanel::PayDiamonds(int price, StreamEventType purchase) {
  if (!Pay(ItemType::Diamond, price)) {
    ItemManager::Instance().ShowLackItem(price, ItemType::Diamond);
    return false;
  }
  QZSDKManager::Instance().SendStreamEvent(purchase);
  return true;
}

// Expects the price to be settled already. The contents are drawn here and passed on, so the
// opening panel receives a finished result.
void CommonBoxPanel::GetReward(GetTreasureType type, bool ten) {
  const auto opened = std::make_shared<GetrewardItem>();
  opened->ItemList = EquipmentManager::Instance().boxes.GetRewardList(type, ten);
  opened->isten = ten;
  opened->type = type;
  FairyUIManager::Instance().ShowPanelNew(PanelName::SupplyBoxOpenPanel, opened);
  Refresh();
}

void CommonBoxPanel::OpenOdds(bool ofSpecial) {
  PlaySound(UISound::Click);
  // Set this before the odds panel is shown, since that panel reads it to decide which box to
  // list.
  EquipmentManager::Instance().boxes.IsSpecial = ofSpecial;
  HideCurPanel();
  ShowPanel(PanelName::BoxProbabilityPanel);
}

void CommonBoxPanel::GoBack() {
  PlaySound(UISound::Cancel);
  HideCurPanel();
  // Guide and endless effect are both ended here, as either may still be running when the player
  // leaves.
  GuidManager::Instance().HideGuidPanel_New();
  GetChild("btn_return").GetTransition("Image_Effect").Stop();
  ShowPanel(cameFrom);
}
