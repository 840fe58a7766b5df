/*
 * Fills the children of ready-made tiles with what EquipmentManager knows of a piece, a slot or an
 * attribute. Nothing is kept here, so a tile shows a change only when it is drawn again. ShowSlot
 * builds on Show and adds what belongs to the slot.
 */
#include "game/arsenal/armour/ArmourTile.h"

#include "engine/ui/Ui.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/ui/FairyUIBase.h"

namespace ArmourTile {

void Show(ui::Panel& tile, const std::string& id) {
  const EquipmentManager& armour = EquipmentManager::Instance();
  // The pages run one ahead of the qualities: quality 0 is page 1.
  tile.GetController("quality").SetPage(static_cast<int>(EquipmentManager::GetEquimentQuality(id)) + 1);
  tile.Child<ui::Loader>("gloader_di").SetUrl(EquipmentManager::GetEquimentQualityIcon(id, id.empty()));
  tile.Child<ui::Loader>("icon").SetUrl(EquipmentManager::GetUrl(id));
  tile.Child<ui::Text>("title").SetText(Format(FairyUIBase::TranslateText("status_level"), armour.GetDataLevel(id)));
  tile.Child<ui::Label>("lab_ac").SetTitle(ToText(armour.GetEquipFightPower(id)));
}

void ShowSlot(ui::Panel& tile, BeWearingType slot) {
  const EquipmentManager& armour = EquipmentManager::Instance();
  // The id may be empty here, and Show passes that on when it asks for the frame.
  Show(tile, armour.WornIn(slot));
  tile.Child<ui::Loader>("gloader_empty").SetUrl(EquipmentManager::GetLockUrl(TypeFor(slot)));
  tile.Child("img_new").SetVisible(armour.ReturnEquimentHaveNew(TypeFor(slot)));
}

// Slots and types share their numbers up to the modifiers. A higher slot is cut back to that type,
// so both modifier slots draw on the same pieces.
EquimentType TypeFor(BeWearingType slot) { return std::min(static_cast<EquimentType>(slot), EquimentType::修改器); }

void ShowLine(ui::Panel& line, AttributeprimeType type, float value) {
  line.Child<ui::Loader>("icon").SetUrl(EquipmentManager::GetPrimeUrl(type));
  line.Child<ui::Text>("title").SetText(EquipmentManager::GetPrimeUrlDesc(type));
  line.Child<ui::Text>("text_num").SetText(EquipmentManager::PrimeDescGet(value, type));
}

}  // namespace ArmourTile
