/*
 * Shows the six slots, the pieces that fit the chosen one, and the player's figure wearing his
 * armour. The member slot is the window's own state: Choose sets it, and Refresh redraws slots and
 * cards from it and from EquipmentManager. A tap on a card opens another window, and the changes
 * come back as events: one redraws, one celebrates a newly worn piece, and one asks which modifier
 * has to give way. The figure is drawn apart from the cards, since its models may still have to be
 * downloaded.
 */
#include "game/arsenal/armour/EquListPanel.h"

#include "engine/ui/Ui.h"
#include "game/arsenal/armour/ArmourTile.h"
#include "game/arsenal/armour/EquListItem.h"
#include "game/arsenal/armour/EqupmentItem.h"
#include "game/arsenal/armour/FigureView.h"
#include "game/core/notifications/ChangeEquipAnimatonCallback.h"
#include "game/core/notifications/ChangeXGQCallback.h"
#include "game/core/notifications/EquipmentCallback.h"
#include "game/data/rows/EquipmentEntity.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/weapons/WeaponManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/EquipmentPanel.h"
#include "game/ui/panels/EquipmentUpgradeWinow.h"
#include "game/ui/panels/EquipmentWindow.h"
#include "game/ui/pieces/DownloadPage.h"
#include "game/ui/records/EquipmentWindowItem.h"

namespace {

// The pages of a card's "state".
enum CardPage { kLocked, kOwned, kBetter, kWorn };

// The rows of the replacement question follow this order, so row 0 stands for the first modifier
// slot.
constexpr BeWearingType kModifierSlots[] = {BeWearingType::修改器1, BeWearingType::修改器2};

FigureView& FigureOf(const FairyUIBase& window) {
  return FigureView::Of(window.GetChild<ui::Image>("com_figure/img_figure"));
}

// With his weapon on his back, so that it hides nothing.
EqimentPlayerCtrl& ShowPlayerIn(const FairyUIBase& window) {
  EqimentPlayerCtrl& figure = FigureOf(window).Show(EquipmentManager::Instance().GetCurEquipmentEntityList());
  figure.InitWeapon(WeaponManager::Instance().curWeaponID);
  return figure;
}

// What is worn comes first; of two modifiers, the one in this slot.
std::vector<std::string> PiecesFor(BeWearingType slot) {
  const EquipmentManager& armour = EquipmentManager::Instance();
  const EquimentType type = ArmourTile::TypeFor(slot);
  // With b worn in this modifier slot, a in the other, and c and d in the list, the result is b,
  // a, c, d. For the other types only the worn piece goes ahead of the list.
  std::vector<std::string> ids{armour.WornIn(slot)};
  for (const BeWearingType other : kModifierSlots) {
    if (type == EquimentType::修改器 && other != slot) ids.push_back(armour.WornIn(other));
  }
  for (const EquipMentData& piece : armour.GetTypeOfEqipmentList(type)) ids.push_back(piece.id);
  // Done at the end, so it covers the worn ids as well as the listed ones. The code after this can
  // take it that each id has a piece behind it.
  std::erase_if(ids, std::not_fn(&EquipmentManager::CheckEquipExsist));
  return ids;
}

CardPage PageOf(const std::string& id) {
  const EquipmentManager& armour = EquipmentManager::Instance();
  // The order decides where several hold: worn wins over everything, and a piece is compared as
  // better only once it is known to be unlocked.
  if (armour.IsWorn(id)) return kWorn;
  if (!armour.CheckEquipmentIsUnlock(id)) return kLocked;
  return armour.CheckEquiment(id) ? kBetter : kOwned;
}

void Preview(const std::string& id) {
  const auto item = std::make_shared<EquipmentWindowItem>();
  item->id = id;
  // Read without a check: the id comes from a card, and PiecesFor lets only existing pieces become
  // cards.
  item->suit = EquipmentManager::GetEntity(id)->Series;
  item->SuitLsit = EquipmentManager::Instance().GetSuitList(id);
  // Only a modifier brings its own picture; for other pieces the url stays as the record has it.
  if (EquipmentManager::IsModifier(id)) item->url = EquipmentManager::GetUrl(id);
  FairyUIManager::Instance().ShowPanelNew(PanelName::EquipmentWindow, item);
}

}  // namespace

void EquListPanel::OnInit() {
  GetChild("btn_back").SetClick(this, &EquListPanel::GoBack);
  GetChild("com_replace/btn_cancel").SetClick([this] {
    PlaySound(UISound::Cancel);
    GetChild("com_replace").SetVisible(false);
  });
  ui::List& slots = GetChild<ui::List>("list_slot");
  // The slot rows are made and given their clicks once, here. Refresh only redraws them, and
  // relies on the row number being the number of the slot.
  slots.SetCount(ArmourTile::kSlots);
  for (int index = 0; index < slots.Count(); ++index) {
    slots.Row(index).SetClick([this, index] {
      PlaySound(UISound::Click);
      Choose(static_cast<BeWearingType>(index));
    });
  }
  FigureOf(*this).TakeGestures(GetChild("com_figure"));
}

void EquListPanel::OnAddEvent() {
  EngineNotifications::EquipmentCallback.Add(this, &EquListPanel::Refresh);
  EngineNotifications::ChangeEquipAnimatonCallback.Add(this, &EquListPanel::OnWorn);
  EngineNotifications::ChangeXGQCallback.Add(this, &EquListPanel::AskWhichModifier);
}

void EquListPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
  GetChild("com_replace").SetVisible(false);
  const auto item = Argument<EquListItem>();
  // Opened without an argument, it returns to the slot chosen last.
  Choose(item ? item->slot : slot);
  // Slots and cards are already drawn by now; only the figure waits for the models.
  DownloadPage::Of(GetChild("com_figure/com_download")).Await(Download::OfArmour(), [this] {
    ShowPlayerIn(*this).ChangeState(EqimentPlayerCtrl::State::IDLE);
  });
}

void EquListPanel::Refresh() {
  GetChild<ui::Label>("com_power").SetTitle(NumConversion(EquipmentManager::Instance().GetAllFightPower()));
  ui::List& slots = GetChild<ui::List>("list_slot");
  for (int index = 0; index < slots.Count(); ++index) {
    ArmourTile::ShowSlot(slots.Row(index), static_cast<BeWearingType>(index));
  }
  // Set on each redraw, because the slot can also change without a tap on this list, through the
  // argument or a newly worn piece.
  slots.SetSelectedIndex(static_cast<int>(slot));

  const std::vector<std::string> ids = PiecesFor(slot);
  ui::List& cards = GetChild<ui::List>("list_piece");
  cards.SetCount(static_cast<int>(ids.size()));
  for (int index = 0; index < cards.Count(); ++index) {
    ShowPiece(cards.Row(index), ids[index]);
    // The id is copied into the click, since the list of ids ends with this function. The clicks
    // are set anew each time because a row may now stand for another piece.
    cards.Row(index).SetClick([this, id = ids[index]] { Open(id); });
  }
}

void EquListPanel::ShowPiece(ui::Panel& card, const std::string& id) {
  ArmourTile::Show(card, id);
  card.GetController("state").SetPage(PageOf(id));
  card.Child<ui::Text>("text_name").SetText(EquipmentManager::GetEQName(id));
  card.Child("img_new").SetVisible(EquipmentManager::Instance().TheEquipmentISNew(id));
}

void EquListPanel::Choose(BeWearingType chosen) {
  // Has to be set before Refresh, which takes the pieces from it.
  slot = chosen;
  Refresh();
  GetChild<ui::List>("list_piece").ScrollToStart();
  GetTransition("change").Play();
}

void EquListPanel::Open(const std::string& id) {
  PlaySound(UISound::Click);
  // A locked piece can only be looked at, and keeps its mark as new.
  if (PageOf(id) == kLocked) return Preview(id);

  EquipmentManager& armour = EquipmentManager::Instance();
  const auto item = std::make_shared<EqupmentItem>();
  item->id = id;
  item->IsBeWear = armour.IsWorn(id);
  // Cleared before the redraw below, so that the card comes out without its mark.
  armour.SetEquipmetNewIsFalse(id);
  FairyUIManager::Instance().ShowPanelNew(PanelName::EquipmentUpgradeWinow, item);
  // Stays last: it gives the cards new clicks, and id may refer to the string held by the click
  // that is now running.
  Refresh();
}

void EquListPanel::OnWorn(int wornSlot) {
  // The event can come while the window is hidden; then there is no sound and the chosen slot
  // stays.
  if (!mainUI->IsShown()) return;
  PlaySound(UISound::GunEquiped);
  // Goes to the slot that received the piece, which need not be the one on view.
  Choose(static_cast<BeWearingType>(wornSlot));
  GetTransition("worn").Play();
  // No figure to move yet. The callback given at the show draws it when the download is done, with
  // what is worn by then.
  if (DownloadPage::Of(GetChild("com_figure/com_download")).IsDownloading()) return;

  using enum EqimentPlayerCtrl::State;
  EqimentPlayerCtrl& figure = ShowPlayerIn(*this);
  // Read after the figure has been dressed again. Without a series there is no turn of a suit to
  // play, so it just spins.
  figure.ChangeState(figure.curType == SeriesType::None ? SPIN : SPECAIL);
}

void EquListPanel::AskWhichModifier() {
  // Read once and copied into both clicks, so the answer concerns the piece that was asked about
  // even if the selection has moved on.
  const std::string newcomer = ToText(EquipmentManager::Instance().SelectItemID);
  ui::Panel& question = GetChild("com_replace");
  question.Child<ui::Text>("text_info")
      .SetText(Format(TranslateText("equip_replace_info"), EquipmentManager::GetEQName(newcomer)));
  ui::List& cards = question.Child<ui::List>("list_worn");
  cards.SetCount(std::ssize(kModifierSlots));
  for (int index = 0; index < cards.Count(); ++index) {
    // These cards look like those of the main list, but a tap on one names the modifier to be
    // replaced instead of opening it.
    ShowPiece(cards.Row(index), EquipmentManager::Instance().WornIn(kModifierSlots[index]));
    cards.Row(index).SetClick([this, newcomer, index] {
      GetChild("com_replace").SetVisible(false);
      // The window does not redraw itself here; it leaves that to the events it listens to.
      EquipmentManager::Instance().ChangeXiugaiqi(newcomer, kModifierSlots[index]);
    });
  }
  question.SetVisible(true);
  question.GetTransition("show").Play();
}

void EquListPanel::GoBack() {
  PlaySound(UISound::Cancel);
  HideCurPanel();
  ShowPanel(PanelName::EquipmentPanel);
}
