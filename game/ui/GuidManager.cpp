/*
 * Opens tips and runs the guide's steps. A tip goes to its window as a record with the table row
 * and the closing action. A step lives in GuidPanel, reached through its static instance, so that
 * text and ending do nothing while no step is up.
 */
#include "game/ui/GuidManager.h"

#include "engine/base/Log.h"
#include "game/data/ConfigManager.h"
#include "game/progression/VariousTimesManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/GuidPanel.h"
#include "game/ui/panels/GameTipWindow.h"
#include "game/ui/panels/GuidPanel.h"
#include "game/ui/records/GameTipWindowItem.h"

void GuidManager::ShowGameTipWindow(const std::string& tipId, std::function<void()> closeAction) {
  const GameTipEntity* const tip = ConfigManager::Instance().GetGameTipEntity(tipId);
  if (!tip) {
    Log::Error("There is no tip {0}", tipId);
    // Whoever waits for the tip to be closed goes on even without one.
    if (closeAction) closeAction();
    return;
  }
  auto item = std::make_shared<GameTipWindowItem>();
  item->tipEntity = tip;
  item->closeAction = std::move(closeAction);
  FairyUIManager::Instance().ShowPanelNew(PanelName::GameTipWindow, item);
}

bool GuidManager::ShowGameTipOnce(const std::string& tipId, std::function<void()> closeAction) {
  VariousTimesManager& counters = VariousTimesManager::Instance();
  if (counters.GetGameTipTimes(tipId) != 0) return false;
  // Counted before it is shown, so an unknown id is counted too and also returns true.
  counters.SetGameTipTimes(tipId);
  ShowGameTipWindow(tipId, std::move(closeAction));
  return true;
}

void GuidManager::ShowGuidPanel_New(ui::Object& object, const std::function<void()>& showAction, GuidFinger finger,
                                    const std::function<void()>& setAction, std::function<void()> escapeAction) {
  // Puts the former object back and destroys its window; the new one starts with no taps counted.
  HideGuidPanel_New();
  FairyUIManager::Instance().ShowPanelNew(PanelName::GuidPanel);
  if (GuidPanel::instance) GuidPanel::instance->PointAt(object, finger, std::move(escapeAction));
  // These follow PointAt, so that either action can already set the text of the step.
  if (showAction) showAction();
  if (setAction) setAction();
}

void GuidManager::SetGuidText(std::string_view text) {
  if (GuidPanel::instance) GuidPanel::instance->SetGuidText(text);
}

void GuidManager::HideGuidPanel_New() {
  if (GuidPanel::instance) GuidPanel::instance->End();
}
