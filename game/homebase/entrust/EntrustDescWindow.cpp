/*
 * Lists what each level of the errands' office gives and offers the upgrade. The upgrade button
 * only calls HomeManager; the redraw and the "raised" animation follow when EntrustLevelAction is
 * raised. OnInit sets box, which the handler and Refresh both rely on.
 */
#include "game/homebase/entrust/EntrustDescWindow.h"

#include "engine/ui/Ui.h"
#include "game/core/notifications/EntrustLevelAction.h"
#include "game/progression/home/HomeManager.h"

void EntrustDescWindow::OnInit() {
  box = &GetChild("label_entrustdesc");
  // Hiding waits for the end of the "close" transition; hiding at once would cut the animation
  // off.
  OnTap(box->Child("btn_quit"), UISound::Cancel, [this] { GetTransition("close").Play([this] { HideCurPanel(); }); });
  OnTap(box->Child("btn_upgrade"), UISound::Click, [] { HomeManager::Instance().UpgradeEntrustLevel(); });
  box->Child<ui::List>("list_desc").SetRenderer([](int index, ui::Panel& row) {
    const HomeManager& home = HomeManager::Instance();
    // Levels count from 1 and the rows and entrustLevels from 0: row 0 shows level 1 and reads
    // entrustLevels[0].
    ShowLevelRow(row, index + 1, home.GetLevelDesc(index + 1), home.entrustLevel());
    const EntrustLevel& level = home.entrustLevels[index];
    row.Child<ui::Text>("text_more")
        .SetText(Format(TranslateText("errand_level_gives"), level.refreshTaskNum, level.FreeEntrustNum));
  });
}

void EntrustDescWindow::OnAddEvent() {
  EngineNotifications::EntrustLevelAction.Add(this, [this] {
    RefreshIfShown();
    box->GetTransition("raised").Play();
  });
}

void EntrustDescWindow::Refresh() {
  const HomeManager& home = HomeManager::Instance();
  const bool isAtMaximum = home.EntrustLevelIsMaxLevel();
  box->Child<ui::Text>("text_level").SetText(LevelText(home.entrustLevel()));
  box->Child<ui::List>("list_desc").SetCount(std::ssize(home.entrustLevels));
  box->GetController("max").SetPage(isAtMaximum ? 1 : 0);
  box->Child("btn_upgrade").SetVisible(!isAtMaximum);
  // At the highest level an empty list is passed, so no costs of a further upgrade are asked for.
  ShowCosts(*box, isAtMaximum ? std::vector<std::string>{} : home.curEntrustLevel().upgradeList);
}
