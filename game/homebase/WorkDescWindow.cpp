/*
 * Draws the workbench's levels with the price of the next one, and carries out the upgrade. OnInit
 * finds the box and wires the buttons and the row renderer, so it has to run before Refresh, which
 * fills in what depends on the current level. An upgrade pays, raises the level and then calls
 * Refresh itself.
 */
#include "game/homebase/WorkDescWindow.h"

#include <algorithm>

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/WorkBenchEntity.h"
#include "game/progression/home/HomeManager.h"

namespace {

// The levels that stay in sight above the one that is reached.
constexpr int kLevelsBehind = 2;

}  // namespace

void WorkDescWindow::OnInit() {
  box = &GetChild("label_workdesc");
  ClosesOn(box->Child("btn_quit"));
  OnTap(box->Child("btn_upgrade"), UISound::Click, [this] { UpgradeWorkBenchLevel(); });
  box->Child<ui::List>("list_desc").SetRenderer([](int level, ui::Panel& row) {
    const WorkBenchEntity& bench = ConfigManager::Instance().lstWorkBenchEntity[level];
    // The row index is passed on as the level unchanged, so row 0 stands for level 0.
    ShowLevelRow(row, level, TranslateText(bench.desc), HomeManager::Instance().workBenchLevel());
  });
}

void WorkDescWindow::Refresh() {
  const HomeManager& home = HomeManager::Instance();
  box->Child<ui::Text>("text_level").SetText(LevelText(home.workBenchLevel()));
  ui::List& levels = box->Child<ui::List>("list_desc");
  levels.SetCount(std::ssize(ConfigManager::Instance().lstWorkBenchEntity));
  // At level 5 the list scrolls to row 3; at level 1 the difference is -1 and is raised to row 0.
  levels.ScrollToRow(std::max(home.workBenchLevel() - kLevelsBehind, 0));

  ShowCosts(*box, home.GetUpgradePriceList());
  box->GetController("max").SetPage(home.WorkBenchIsMaxLevel() ? 1 : 0);
  box->Child("btn_upgrade").SetVisible(!home.WorkBenchIsMaxLevel());
}

void WorkDescWindow::UpgradeWorkBenchLevel() {
  HomeManager& home = HomeManager::Instance();
  const std::vector<std::string> price = home.GetUpgradePriceList();
  // The whole price is checked before the loop charges its first code, so a shortage leaves
  // nothing half paid.
  if (!home.CanPay(price)) return ShowTip(TranslateText("升级所需材料不足"));
  for (const std::string& code : price) home.CostCurrUpgrade(code);
  home.UpgradeWorkBenchLevel();
  Refresh();
  box->GetTransition("raised").Play();
}
