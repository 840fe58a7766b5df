/*
 * Lists the contents of a loot box with the chance of each, in one section per quality, best
 * first. Which box it is comes from the shared `LootBoxes::IsSpecial`, so that flag must be set
 * before `Refresh` runs. Title, box skin, qualities and chances all follow from it. Closing leads
 * back to the box panel.
 */
#include "game/shop/boxes/BoxProbabilityPanel.h"

#include "engine/ui/Ui.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/ui/panels/CommonBoxPanel.h"

namespace {

constexpr int kQualitiesInABox = 3;

void ShowAmongOdds(ui::Panel& tile, const ItemSnatch& entry) {
  const LootBoxes& boxes = EquipmentManager::Instance().boxes;
  tile.Child<ui::Loader>("gloader_di").SetUrl(LootBoxes::GetItemUrl(entry.quality));
  // An entry is either an item, whose picture is found by name, or a piece of equipment, found by
  // id.
  tile.Child<ui::Loader>("icon").SetUrl(entry.IsItem() ? ItemManager::GetItemGetBoxUrl(NameOf(entry.item))
                                                       : EquipmentManager::GetUrl(entry.id));
  tile.Child<ui::Text>("title").SetText(FairyUIBase::NumConversion(entry.count));
  tile.Child<ui::Text>("text_probability").SetText(boxes.GetItemProbab(entry, boxes.IsSpecial));
}

}  // namespace

void BoxProbabilityPanel::OnInit() { GetChild("btn_close").SetClick(this, &BoxProbabilityPanel::Close); }

void BoxProbabilityPanel::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetChild<ui::List>("list_reward").ScrollToStart();
  GetTransition("show").Play();
}

void BoxProbabilityPanel::Refresh() const {
  const LootBoxes& boxes = EquipmentManager::Instance().boxes;
  GetChild<ui::Text>("text_title").SetTextId(boxes.IsSpecial ? "lottery_luxurybox" : "lottery_normalbox");
  // The flag serves as the page number: 0 for the normal box, 1 for the special one.
  GetChild("com_box").GetController("skin").SetPage(boxes.IsSpecial);

  // The sections count down from here, so the quality values must be consecutive. The number also
  // picks the page of the `quality` controller, whose pages must therefore follow the enum.
  const int best = static_cast<int>(boxes.IsSpecial ? EquipmentQuality::传说 : EquipmentQuality::史诗);
  ui::List& sections = GetChild<ui::List>("list_reward");
  sections.SetCount(kQualitiesInABox);
  for (int index = 0; index < kQualitiesInABox; ++index) {
    const auto quality = static_cast<EquipmentQuality>(best - index);
    const std::vector<ItemSnatch> entries =
        boxes.IsSpecial ? boxes.GetSpecialList(quality) : boxes.GetNormalList(quality);
    ui::Panel& section = sections.Row(index);
    section.GetController("quality").SetPage(best - index);
    ui::List& tiles = section.Child<ui::List>("list_reward");
    tiles.SetCount(std::ssize(entries));
    for (int place = 0; place < tiles.Count(); ++place) ShowAmongOdds(tiles.Row(place), entries[place]);
  }
}

// The odds panel is hidden before the box panel is shown, the mirror image of how that panel opens
// this one.
void BoxProbabilityPanel::Close() {
  HideCurPanel();
  ShowPanel(PanelName::CommonBoxPanel);
  PlaySound(UISound::Cancel);
}
