/*
 * Previews armour that the player need not own, in one of two forms: with an empty url the pieces
 * stand on a turning figure, otherwise the url gives a picture. DoShowAnimation stores the record
 * in shown, and all the other methods read it from there, so it must come first. Both buttons play
 * the closing transition and destroy the window only when that has ended.
 */
#include "game/arsenal/armour/EquipmentWindow.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/armour/ArmourTile.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CommonBoxPanel.h"
#include "game/ui/panels/EquListPanel.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/records/WayIn.h"

namespace {

// Setup, showing and hiding all go through this one path, so they reach the same view and the same
// figure.
FigureView& PreviewOf(const FairyUIBase& window) {
  return FigureView::Of(window.GetChild<ui::Image>("Ggraph_Mode/img_figure"));
}

}  // namespace

void EquipmentWindow::OnInit() {
  GetChild("btn_get").SetClick(this, &EquipmentWindow::OpenBoxes);
  GetChild("btn_close").SetClick(this, &EquipmentWindow::Close);
  PreviewOf(*this).TakeGestures(GetChild("Ggraph_Mode"));
}

void EquipmentWindow::DoShowAnimation() {
  if (const auto item = Argument<EquipmentWindowItem>()) shown = *item;
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();

  const bool hasFigure = shown.url.empty();
  GetController("shows").SetPage(hasFigure ? 0 : 1);
  // An empty url is set too, so that the picture of an earlier piece does not stay in the loader.
  GetChild<ui::Loader>("Gloader_icon").SetUrl(shown.url);
  // A picture needs no bundles, so nothing is awaited for it.
  if (!hasFigure) return;
  DownloadPage::Of(GetChild("Ggraph_Mode/com_download")).Await(Download::OfArmour(), [this] { ShowFigure(); });
}

void EquipmentWindow::DoHideAnimation() {
  // There is no figure if the window has shown only pictures, or was closed before the download
  // was done.
  if (EqimentPlayerCtrl* const figure = PreviewOf(*this).Figure()) figure->ChangeState(EqimentPlayerCtrl::State::NONE);
  FairyUIBase::DoHideAnimation();
}

void EquipmentWindow::OnLanguageChange() {
  const EquipmentEntity* const row = EquipmentManager::GetEntity(shown.id);
  if (!row) return;
  const bool hasFigure = shown.url.empty();
  // A figure may also wear pieces without a suit number. It then keeps its list of pieces but is
  // titled with the name of the one piece.
  const bool isSuit = hasFigure && shown.suit != EquipmentWindowItem::kNoSuit;
  GetController("c1").SetPage(isSuit ? 0 : 1);
  // A picture stands for a single piece, so its list is just that piece's row.
  SetList(hasFigure ? shown.SuitLsit : EquipmentList{row});
  ShowValues();
  // Suit 3 puts the text of suit_3 into the sentence of suit_desc.
  GetChild<ui::Text>("text_desc")
      .SetText(isSuit ? Format(TranslateText("suit_desc"), TranslateText(Format("suit_{0}", shown.suit)))
                      : EquipmentManager::GetEQName(shown.id));
  GetChild<ui::Text>("text_about").SetText(EquipmentManager::GetEQDesc(shown.id));
  GetChild("suit buff").SetVisible(EquipmentManager::CheckEquipSeries(shown.id));
  GetChild<ui::Text>("text_suitbuff").SetText(EquipmentManager::GetSuitEquipDesc(shown.id));

  // No box holds what belongs to a festival.
  GetController("festival").SetPage(hasFigure ? row->Festival : 0);
  // This looks at the piece alone. A festival piece shown as a picture stays on page 0 above, yet
  // has no button either.
  GetChild("btn_get").SetVisible(row->Festival == 0);
}

void EquipmentWindow::ShowFigure() {
  PreviewOf(*this).Show(shown.SuitLsit).ChangeState(EqimentPlayerCtrl::State::SPECAIL);
}

void EquipmentWindow::ShowValues() const {
  ui::List& list = GetChild<ui::List>("list_value");
  list.ReturnAllToPool();
  // These are the values of the piece with shown.id, not a sum over the suit.
  for (const propertyStr& value : EquipmentManager::Instance().GetEquiment_Allproperty_List(shown.id)) {
    ArmourTile::ShowLine(list.AddRow(), value.type, value.nowPrime);
  }
}

void EquipmentWindow::SetList(const EquipmentList& pieces) const {
  ui::List& list = GetChild<ui::List>("list_desc");
  list.SetCount(static_cast<int>(pieces.size()));
  // SetCount has matched the rows to the pieces, so the index fits both. The entries are
  // dereferenced unchecked and must not be null.
  for (int index = 0; index < list.Count(); ++index) {
    const EquipmentEntity& piece = *pieces[index];
    ui::Panel& line = list.Row(index);
    line.Child<ui::Text>("title").SetText(Format("{0}.", index + 1));
    line.Child<ui::Loader>("icon").SetUrl(piece.url);
    line.Child<ui::Text>("text_name").SetTextId(piece.equipName);
    line.Child<ui::Text>("text_owned").SetVisible(EquipmentManager::Instance().CheckEquipmentIsUnlock(piece.id));
  }
}

void EquipmentWindow::OpenBoxes() {
  PlaySound(UISound::Click);
  GetTransition("close").Play([this] {
    DestoryCurPanel();
    FairyUIManager& windows = FairyUIManager::Instance();
    // The preview can lie over the list or over the armour screen. Whichever it is gets hidden,
    // and is handed to the boxes as the way in.
    const PanelName::Id below =
        windows.PanelIsShow(PanelName::EquListPanel) ? PanelName::EquListPanel : PanelName::EquipmentPanel;
    HidePanel(below);
    windows.ShowPanelNew(PanelName::CommonBoxPanel, std::make_shared<WayIn>(below));
  });
}

void EquipmentWindow::Close() {
  PlaySound(UISound::Cancel);
  GetTransition("close").Play([this] { DestoryCurPanel(); });
}
