/*
 * Shows one jackpot prize enlarged. DoShowAnimation takes the prize from the window's argument,
 * picks a page of the "shows" controller by its kind, and lets the download piece call ShowWeapon
 * or ShowSuit when a model is wanted. The texts come from the same stored prize in
 * OnLanguageChange.
 */
#include "game/activities/luck/DescWindow.h"

#include "engine/ui/Ui.h"
#include "game/activities/luck/DescWindowItem.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/arsenal/stage/GunView.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/luck/LotteryManager.h"
#include "game/ui/pieces/DownloadPage.h"

void DescWindow::OnInit() {
  GetChild("btn_close").SetClick([this] { Dismiss(); });
}

void DescWindow::DoShowAnimation() {
  const auto item = Argument<DescWindowItem>();
  // Without an argument there is no prize to read, so the window closes itself before anything is
  // drawn.
  if (!item) return DestoryCurPanel();
  prize = item->Item;
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();

  ui::Controller& shows = GetController("shows");
  DownloadPage& download = DownloadPage::Of(GetChild("com_download"));
  if (prize.isWeapon) {
    shows.SetPage(shows.FindPage("weapon"));
    download.Await(Download::OfWeapon(prize.id), [this] { ShowWeapon(); });
  } else if (prize.IsPiece() && !EquipmentManager::IsModifier(prize.id)) {
    // A modifier fails this test even where IsPiece holds, and so falls through to the picture,
    // which waits for no download.
    shows.SetPage(shows.FindPage("suit"));
    download.Await(Download::OfArmour(), [this] { ShowSuit(); });
  } else {
    shows.SetPage(shows.FindPage("picture"));
    GetChild<ui::Loader>("icon").SetUrl(LotteryManager::GetURL(prize));
  }
}

void DescWindow::OnLanguageChange() {
  GetChild<ui::Text>("text_name").SetText(LotteryManager::GetItemName(prize));
  GetChild<ui::Text>("text_desc")
      .SetTextId(prize.isWeapon    ? "luckydraw_special1"
                 : prize.IsPiece() ? "luckydraw_special2"
                                   : "luckydraw_box");
}

void DescWindow::ShowWeapon() {
  GunView& view = GunView::Of(GetChild<ui::Image>("Ggraph_Mode/img_gun"));
  view.pinch = false;
  view.Show(prize.id, true, GunPanelType::BlueWeaponRecomWindow, false);
  view.TakeGestures(GetChild("Ggraph_Mode"));
}

void DescWindow::ShowSuit() {
  FigureView& view = FigureView::Of(GetChild<ui::Image>("Ggraph_Mode/img_figure"));
  // The prize's id stands for its whole suit here: the figure wears the full list, not the single
  // piece.
  view.Show(EquipmentManager::Instance().GetSuitList(prize.id)).ChangeState(EqimentPlayerCtrl::State::IDLE);
  view.TakeGestures(GetChild("Ggraph_Mode"));
}
