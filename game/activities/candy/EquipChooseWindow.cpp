/*
 * Lets the player pick one piece of a suit and turns the pick into a reward. UpdateEquipList()
 * draws the cards anew after each click and language change, with UnlockEquipID as the choice
 * between them. Claim() marks the shop's row as collected, adds the piece and leaves the refresh
 * and the closing to a callback.
 */
#include "game/activities/candy/EquipChooseWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/RefreshSugarShop.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/data/rows/SugarShopEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/festivals/SugarShopMgr.h"
#include "game/ui/records/SugarShopBuyTipWindowItem.h"

void EquipChooseWindow::OnInit() { GetChild("btn_claim").SetClick(this, &EquipChooseWindow::Claim); }

void EquipChooseWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}

void EquipChooseWindow::UpdateEquipList() {
  const EquipmentManager& armour = EquipmentManager::Instance();
  const EquipmentList pieces = armour.GetSuitList(SugarShopMgr::kSuitPiece);
  ui::List& list = GetChild<ui::List>("list_equip");
  list.SetCount(static_cast<int>(pieces.size()));
  for (int index = 0; index < list.Count(); ++index) {
    const EquipmentEntity& piece = *pieces[index];
    ui::Button& card = list.Row(index).As<ui::Button>();
    card.Child<ui::Loader>("gloader_equip").SetUrl(piece.url);
    card.Child<ui::Text>("text_piece").SetTextId(piece.equipName);
    card.Child<ui::Text>("text_owned").SetVisible(armour.CheckEquipmentIsUnlock(piece.id));
    card.SetSelected(piece.id == UnlockEquipID);
    // The handler refers to the entity itself, not to the local `pieces`, so the entity must
    // outlive the card.
    card.SetClick([this, &piece] {
      PlaySound(UISound::Click);
      UnlockEquipID = piece.id;
      UpdateEquipList();
    });
  }
  // Page 0 while nothing is chosen, page 1 afterwards.
  GetController("choosestate").SetPage(!UnlockEquipID.empty());
}

// The mark is stored with the piece, not when its popup closes: a game that ends in between must not owe another.
void EquipChooseWindow::Claim() {
  SugarShopMgr& shop = SugarShopMgr::Instance();
  const auto item = Argument<SugarShopBuyTipWindowItem>();
  // A second click finds the row already marked and gives nothing more.
  if (!item || UnlockEquipID.empty() || shop.CheckGet(item->entity->id)) return;
  PlaySound(UISound::Click);
  shop.ChangeGet(item->entity->id);
  // For the piece "12" the code is "Equipment_12_1".
  ItemManager::Instance().AddReward(Format("Equipment_{0}_1", UnlockEquipID), Popup::Yes,
                                    [window = Ref<EquipChooseWindow>(this)] {
                                      EngineNotifications::RaiseSugarShopAction();
                                      // The window may be gone when the callback runs, hence the
                                      // reference that is tested first.
                                      if (window) window->Dismiss(UISound::Click);
                                    });
}
