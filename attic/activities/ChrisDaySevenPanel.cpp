/*
 * Adds a second reward to the day cards and keeps the board from being closed until its opening
 * animation has ended.
 */
#include "attic/activities/ChrisDaySevenPanel.h"

#include "engine/ui/Ui.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/SevenDayEntity.h"
#include "game/progression/ItemManager.h"

void ChrisDaySevenPanel::OnLanguageChange() {
  DaySevenPanel::OnLanguageChange();
  for (const SevenDayEntity& day : ConfigManager::Instance().lstSevenDayEntity) {
    const std::vector<GetRewardItem> rewards = ItemManager::GetCodeRewardList(day.code);
    // The amount is read from index 1, so two rewards are needed. Other days keep the card that
    // the base has filled.
    if (rewards.size() < 2) continue;
    ui::Panel& candy = GetChild(Format("box/btn_{0}/com_candy", day.id));
    candy.SetVisible(true);
    candy.Child<ui::Text>("text_candynumber").SetText(Format("+{0}", rewards[1].getCount));
  }
}

void ChrisDaySevenPanel::Enter() {
  AllowClosing(false);
  GetTransition("show").Play([this] { AllowClosing(true); });
}
