/*
 * Fills the slot tiles and figures in OnLanguageChange and the dressed model in ShowFigure, which
 * waits for the armour download. All values are read afresh from the managers, so the panel keeps
 * no copy that could go stale. The Open methods each hide this panel first and then show the next
 * one, with a record that says which slot to open or where the player came from. GoBack chooses
 * its target by the state that FairyUIManager holds.
 */
#include "game/arsenal/armour/EquipmentPanel.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/armour/ArmourTile.h"
#include "game/arsenal/armour/EquListItem.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/shop/boxes/BoxesEntry.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CommonBoxPanel.h"
#include "game/ui/panels/EquListPanel.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/panels/PVPMainPanel.h"
#include "game/ui/panels/PVPPanel.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/records/WayIn.h"

namespace {

// Those that health and attack don't include.
constexpr AttributeprimeType kFurtherBonuses[] = {AttributeprimeType::防御力提升, AttributeprimeType::暴击伤害百分比,
                                                  AttributeprimeType::代币掉落百分比提升};

// The slot number is also the value of BeWearingType, so the children's names must follow the
// order of that enum.
std::string SlotButton(int slot) { return Format("btn_slot{0}", slot); }

}  // namespace

void EquipmentPanel::OnInit() {
  GetChild("btn_back").SetClick(this, &EquipmentPanel::GoBack);
  GetChild("btn_hlemet").SetClick([this] { OpenList(BeWearingType::头部); });
  GetChild("btn_upgrade").SetClick([this] { OpenList(BeWearingType::头部); });
  GetChild("btn_boxes").SetClick(this, &EquipmentPanel::OpenBoxes);
  GetChild("btn_mode").SetClick(this, &EquipmentPanel::OpenModes);
  for (int slot = 0; slot < ArmourTile::kSlots; ++slot) {
    // The slot is captured by value, since the loop's variable is gone by the time of a click.
    GetChild(SlotButton(slot)).SetClick([this, slot] { OpenList(static_cast<BeWearingType>(slot)); });
  }
  // There is no figure yet. The view ignores swipes until ShowFigure has made one.
  FigureView::Of(GetChild<ui::Image>("com_figure/img_figure")).TakeGestures(GetChild("com_figure"));
}

void EquipmentPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  // The figure is built only in the callback, because dressing it needs the downloaded bundles.
  DownloadPage::Of(GetChild("com_figure/com_download")).Await(Download::OfArmour(), [this] { ShowFigure(); });
}

void EquipmentPanel::OnLanguageChange() {
  const EquipmentManager& armour = EquipmentManager::Instance();
  for (int slot = 0; slot < ArmourTile::kSlots; ++slot) {
    ArmourTile::ShowSlot(GetChild(SlotButton(slot)), static_cast<BeWearingType>(slot));
  }
  GetChild<ui::Text>("com_values/text_power").SetText(NumConversion(armour.GetAllFightPower()));
  GetChild<ui::Text>("com_values/com_health/text_num").SetText(NumConversion(armour.GetHPShow()));
  GetChild<ui::Text>("com_values/com_attack/text_num").SetText(NumConversion(armour.GetAttackShow()));
  ShowBonuses();
  BoxesEntry::Show(GetChild("btn_boxes"));
}

void EquipmentPanel::ShowFigure() {
  FigureView& view = FigureView::Of(GetChild<ui::Image>("com_figure/img_figure"));
  // Show has already told the figure the suit of its pieces. The Init below replaces that with
  // None, so it has to come after this call.
  EqimentPlayerCtrl& figure = view.Show(EquipmentManager::Instance().GetCurEquipmentEntityList());
  figure.EquipWeapon(WeaponManager::Instance().curWeaponID);
  figure.Init(SeriesType::None);  // here even the snowman stands to his weapon
  figure.ChangeState(EqimentPlayerCtrl::State::IDLE2);
}

void EquipmentPanel::ShowBonuses() {
  const EquipmentManager& armour = EquipmentManager::Instance();
  ui::List& list = GetChild<ui::List>("com_values/list_bonus");
  // Without this, each change of language would add the same rows again.
  list.ReturnAllToPool();
  for (const AttributeprimeType type : kFurtherBonuses) {
    const bool isDefence = type == AttributeprimeType::防御力提升;
    // Defence has a getter of its own, while the other two types come from the general sum of
    // bonuses.
    const float value = isDefence ? static_cast<float>(armour.GetDefenceShow()) : armour.GetBonusByType(type);
    // A bonus of zero gets no row, so the list may stay empty.
    if (value != 0) ArmourTile::ShowLine(list.AddRow(), type, value);
  }
  // The head piece speaks for the whole outfit: the text is that of its suit, or is cleared when
  // the check on that suit fails.
  const std::string head = armour.WornIn(BeWearingType::头部);
  GetChild<ui::Text>("com_values/text_suitbuff")
      .SetText(armour.CheckEquipSuitIsTrue(head) ? EquipmentManager::GetSuitEquipDesc(head) : "");
}

void EquipmentPanel::OpenList(BeWearingType slot) {
  PlaySound(UISound::Click);
  HideCurPanel();
  const auto item = std::make_shared<EquListItem>();
  item->slot = slot;
  FairyUIManager::Instance().ShowPanelNew(PanelName::EquListPanel, item);
}

void EquipmentPanel::OpenBoxes() {
  PlaySound(UISound::Click);
  HideCurPanel();
  FairyUIManager::Instance().ShowPanelNew(PanelName::CommonBoxPanel,
                                          std::make_shared<WayIn>(PanelName::EquipmentPanel));
}

void EquipmentPanel::OpenModes() {
  PlaySound(UISound::Click);
  HideCurPanel();
  FairyUIManager::Instance().ShowPanelNew(PanelName::PVPPanel, std::make_shared<WayIn>(PanelName::EquipmentPanel));
}

void EquipmentPanel::GoBack() {
  PlaySound(UISound::Cancel);
  HideCurPanel();
  FairyUIManager& windows = FairyUIManager::Instance();
  // None leads to the PVP main panel. With any other value the manager itself closes this screen.
  windows.to == ToEquimentPanel::None ? ShowPanel(PanelName::PVPMainPanel) : windows.HideEquimentPanel();
}
