/*
 * Keeps the three prop slots and their shared list in step with the levels stored in
 * GameItemManager. A press on a slot leads to OpenList, which fills the list through RenderLevel;
 * a press on a row leads to Choose, which stores the level, repaints the slot and closes the list.
 * Bind must come first, as the other methods reach the panel through `window`.
 */
#include "game/results/PropChooser.h"

#include "engine/ui/Ui.h"
#include "game/core/AudioManager.h"
#include "game/progression/GameItemManager.h"

namespace {

constexpr int kLevels = GamelevelItem::kHighestLevel;
constexpr int kListClosed = 0;
constexpr GameItemType kProps[] = {GameItemType::Bullet, GameItemType::Shield, GameItemType::Gps};
// Slot indexes this by the enum's value, so the order must follow GameItemType, with Bullet at 0.
constexpr std::string_view kSlotPaths[] = {"label_prop/btn_bullet", "label_prop/btn_shield", "label_prop/btn_gps"};
constexpr std::string_view kListPath = "label_prop/list_propchoose";

// Counts levels, not pieces: five props of level 1 and none of the others give 1.
int CountHeldLevels(GameItemType type) {
  int held = 0;
  for (int level = 1; level <= kLevels; ++level) held += GameItemManager::Instance().GetCountByLevel(type, level) > 0;
  return held;
}

// Picture and count of a slot, or of a row of the list. Says whether any is held.
bool PresentStock(ui::Panel& panel, std::string_view counter, GameItemType type, int level) {
  const int count = GameItemManager::Instance().GetCountByLevel(type, level);
  panel.Child<ui::Loader>("gloader_icon").SetUrl(GameItemManager::GetGameItemUrl(NameOf(type)));
  panel.Child<ui::Text>(counter).SetText(ToText(count));
  return count > 0;
}

}  // namespace

void PropChooser::Bind(ui::Panel& briefing) {
  window = &briefing;
  for (const GameItemType type : kProps) Slot(type).SetClick([this, type] { OpenList(type); });
  window->Child("ggraph_touch").SetClick([this] { CloseList(); });
  window->Child<ui::List>(kListPath).SetRenderer(this, &PropChooser::RenderLevel);
}

void PropChooser::Reset() {
  GameItemManager& props = GameItemManager::Instance();
  for (const GameItemType type : kProps) {
    // Stored before the slot is painted, because PresentSlot reads the level back from the
    // manager.
    props.SetGameItemCurLevel(type, props.getTypeMaxLevel(type));
    PresentSlot(type);
  }
  CloseList();
}

ui::Panel& PropChooser::Slot(GameItemType type) const { return window->Child(kSlotPaths[static_cast<int>(type)]); }

void PropChooser::PresentSlot(GameItemType type) const {
  ui::Panel& slot = Slot(type);
  const int level = GameItemManager::Instance().GameItemCurLevel(type);
  const int emptyPage = PresentStock(slot, "text_number", type, level) ? 0 : 1;
  slot.GetController("levelState").SetPage(level);
  slot.GetController("propShow").SetPage(emptyPage);
  slot.GetController("cornerMarkColor").SetPage(emptyPage);
}

void PropChooser::OpenList(GameItemType type) {
  // Clears the mark of a slot whose list was open. It precedes the test below, so a press on a
  // prop with fewer than two held levels still closes another prop's list.
  CloseList();
  if (CountHeldLevels(type) < 2) return;
  // RenderLevel reads this, so it must be set before the list gets its rows.
  selectType = type;
  Slot(type).GetController("cornerMarkState").SetPage(1);
  window->Child<ui::List>(kListPath).SetCount(kLevels);
  // Page 0 is the closed list, hence the shift by one: Bullet, at 0, opens page 1.
  window->GetController("propChooseState").SetPage(static_cast<int>(type) + 1);
}

void PropChooser::CloseList() const {
  window->GetController("propChooseState").SetPage(kListClosed);
  for (const GameItemType type : kProps) Slot(type).GetController("cornerMarkState").SetPage(0);
}

void PropChooser::RenderLevel(int index, ui::Panel& row) {
  // The highest level comes first: row 0 is kLevels, and the last row, kLevels - 1, is level 1.
  const int level = kLevels - index;
  const bool isHeld = PresentStock(row, "title", selectType, level);
  row.GetController("listLevelState").SetPage(level);
  row.GetController("chooseOne").SetPage(level == GameItemManager::Instance().GameItemCurLevel(selectType) ? 1 : 0);
  row.GetController("numberState").SetPage(isHeld ? 0 : 1);
  row.SetClick([this, level] { Choose(level); });
}

void PropChooser::Choose(int level) {
  GameItemManager& props = GameItemManager::Instance();
  // Levels that are not held have rows too. A press on one changes nothing and leaves the list
  // open.
  if (props.GetCountByLevel(selectType, level) <= 0) return;
  AudioManager::Instance().PlaySound(UISound::Click);
  props.SetGameItemCurLevel(selectType, level);
  PresentSlot(selectType);
  Slot(selectType).GetTransition("propChange").Play();
  CloseList();
}
