#include "game/ui/FairyUIManager.h"

#include "engine/storage/Preferences.h"
#include "game/activities/GetRewardWindowItem.h"
#include "game/arsenal/GetGunPanelItem.h"
#include "game/core/ConstsHelper.h"
#include "game/data/ConfigManager.h"

void FairyUIManager::ShowPanelNew(PanelName panel, std::shared_ptr<ActionItemBase> record) {
  requests[panel] = {TimesShown(panel) + 1, true, std::move(record)};
}

void FairyUIManager::HidePanelNew(PanelName panel, const std::function<void()>& action, HideMode) {
  if (action) action();
  requests[panel].shown = false;
}

void FairyUIManager::ShowGetRewardWindow(const std::shared_ptr<GetRewardWindowItem>& item) {
  const auto& rewards = item->listGetRewardItems;
  if (rewards.size() != 1 || rewards.front().getRewardType != GetRewardType::Weapon) {
    return ShowPanelNew(PanelName::GetRewardPanel, item);
  }
  auto gun = std::make_shared<GetGunPanelItem>();
  gun->gunID = rewards.front().id;
  gun->closeAction = item->closeAction;
  ShowPanelNew(PanelName::GetGunPanel, gun);
}

std::string FairyUIManager::GetLanguageStr(std::string_view id) {
  const LanguageEntity* row = ConfigManager::Instance().GetLanguageEntity(id);
  return row ? row->EN : std::string(id);
}

void FairyUIManager::SetNewChapterTip() {
  Prefs().SetInt(ConstsHelper::TIP_UNLOCKCHAPTER_KEY, 1);
  Prefs().Flush();
}
