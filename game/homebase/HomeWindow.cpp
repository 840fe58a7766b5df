/*
 * Gives the home base's windows their common behaviour: redrawing only while shown, buttons that
 * sound before they act, and the drawing of levels, costs and coins. The drawing helpers fill the
 * panel they are given and keep nothing, so a Refresh can call them again on the same pieces.
 */
#include "game/homebase/HomeWindow.h"

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/HomeItemEntity.h"
#include "game/progression/ItemManager.h"
#include "game/progression/home/HomeManager.h"

namespace {

// The pages of "colorType".
enum LevelPage { kReached, kNext, kLater };

// An id without a home item row takes its text from ItemManager instead.
std::string CurrencyName(const GetRewardItem& price) {
  const HomeItemEntity* const row = ConfigManager::Instance().GetHomeItemEntityByID(price.id);
  return row ? FairyUIBase::TranslateText(row->name) : ItemManager::GetItemDesc(price.id);
}

// A `cost_row`: what is held of one price, and what is needed.
void ShowCostRow(ui::Panel& row, std::string_view code) {
  const HomeManager& home = HomeManager::Instance();
  const GetRewardItem price = ItemManager::AnalysisCode(code);
  row.Child<ui::Loader>("gloader_cost").SetUrl(HomeManager::GetUpgradeUrl(code));
  row.Child<ui::Text>("text_name").SetText(CurrencyName(price));
  row.Child<ui::Text>("text_ownednumber").SetText(FairyUIBase::NumConversion(home.GetHeld(code).value_or(0)) + "/");
  row.Child<ui::Text>("text_number").SetText(FairyUIBase::NumConversion(price.getCount));
  row.GetController("numberColor").SetPage(home.EntrustLevelCanUp(code) ? 1 : 0);
}

}  // namespace

void HomeWindow::DoShowAnimation() {
  FairyUIBase::DoShowAnimation();
  GetTransition("show").Play();
}

void HomeWindow::RefreshIfShown() {
  // A notification can arrive while the window is hidden; the next show draws it anyway.
  if (mainUI->IsShown()) Refresh();
}

void HomeWindow::OnTap(ui::Object& button, UISound sound, std::function<void()> action) {
  // The handler keeps the action, so whatever the action captures must live as long as the button
  // can be tapped.
  button.SetClick([sound, action = std::move(action)] {
    AudioManager::Instance().PlaySound(sound);
    action();
  });
}

void HomeWindow::ClosesOn(ui::Object& button) {
  OnTap(button, UISound::Cancel, [this] { HideCurPanel(); });
}

void HomeWindow::GoTo(PanelName::Id other) const {
  // In this order: a window that is hidden may pause the stage that the other one resumes.
  HideCurPanel();
  ShowPanel(other);
}

std::string HomeWindow::LevelText(int level) { return Format(TranslateText("house_level"), level); }

void HomeWindow::ShowLevelRow(ui::Panel& row, int level, std::string_view desc, int reached) {
  row.Child<ui::Text>("text_level").SetText(LevelText(level));
  row.Child<ui::Text>("text_desc").SetText(desc);
  // With 3 reached, levels 1 to 3 get kReached, level 4 gets kNext, and 5 and above get kLater.
  row.GetController("colorType").SetPage(level <= reached ? kReached : level == reached + 1 ? kNext : kLater);
}

void HomeWindow::ShowCosts(ui::Panel& levels, const std::vector<std::string>& codes) {
  ui::List& costs = levels.Child<ui::List>("list_cost");
  // The rows of the last call go back first, or the costs would pile up with every refresh.
  costs.ReturnAllToPool();
  for (const std::string& code : codes) ShowCostRow(costs.AddRow(), code);
  levels.GetController("short").SetPage(HomeManager::Instance().CanPay(codes) ? 0 : 1);
}

void HomeWindow::ShowBlackCoins(ui::Panel& purse) {
  purse.Child<ui::Text>("text_number").SetText(NumConversion(HomeManager::Instance().GetItem(HomeItemType::BlackCoin)));
}
