/*
 * Changes the state of the running mission and leads out of it, to the menus or into another run.
 * It keeps nothing of its own; it works through the current mission, the window manager and the
 * loader. A restart runs in a fixed order: payment, windows, state, load.
 */
#include "game/results/MissionExit.h"

#include "engine/ui/objects/Label.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/CardUsed.h"
#include "game/progression/ItemManager.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CameraFightPanel.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/FightingPanel.h"
#include "game/ui/panels/HuodongTipInfoPanel.h"
#include "game/ui/panels/KillNodePanel.h"
#include "game/ui/panels/MonitorPanel.h"
#include "game/ui/panels/RacingFightPanel.h"
#include "game/ui/panels/UAVShootPanel.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"
#include "game/ui/records/ActionItem.h"

namespace {

// They would outlast the load and stand over the next briefing, bound to a mission that is gone.
constexpr PanelName::Id kLeftOvers[] = {PanelName::FightPanel,          PanelName::FightingPanel,
                                        PanelName::MonitorPanel,        PanelName::UAVShootPanel,
                                        PanelName::RacingFightPanel,    PanelName::KillNodePanel,
                                        PanelName::HuodongTipInfoPanel, PanelName::ZhuangTaiLanWindow};

}  // namespace

namespace MissionExit {

void SetState(MissionState state) {
  if (MissionCtrl* const mission = MissionCtrl::Current()) mission->SetCurMissionState(state);
}

void StartWithCards() {
  // The cards are announced whether or not a mission is there; only the change of state a frame
  // later needs one.
  EngineNotifications::RaiseCardUsed();
  if (MissionCtrl* const mission = MissionCtrl::Current()) {
    mission->After(Wait::Frames(1), [mission] { mission->SetCurMissionState(MissionState::Sniping); });
  }
}

void ToMenus(PanelName::Id panel) {
  // The state goes to None before the load is asked for, as it does in Restart.
  SetState(MissionState::None);
  LoadingSceneManager::Instance().LoadUI(panel);
}

void ClearWindows() {
  FairyUIManager& windows = FairyUIManager::Instance();
  for (const PanelName::Id panel : kLeftOvers) {
    // Windows that are not on show are passed over, so this can be called at any point of a
    // mission.
    if (windows.GetPanelVisible(panel)) windows.HidePanelNew(panel);
  }
  // This one is destroyed instead of hidden, and without asking whether it is visible.
  windows.DestroyPanel(PanelName::CameraFightPanel);
}

void PresentPrice(ui::Label& tag, int price) {
  tag.SetTitle(ToText(price));
  // The text is set in any case, so a price of 0 or less hides a tag that already reads correctly.
  tag.SetVisible(price > 0);
}

bool Restart(EntryFee fee) {
  // Only a fee in Power is booked under the main line's reason; one in another currency is booked
  // as None.
  const CostType reason = fee.type == ItemType::Power ? CostType::主线 : CostType::None;
  // Payment comes first: a refusal returns here while windows, state and scene are still
  // untouched.
  if (!ItemManager::Instance().Cost(fee.type, fee.amount, reason)) return false;
  ClearWindows();
  SetState(MissionState::None);
  LoadingSceneManager::Instance().LoadScene(fee);
  return true;
}

void OfferStamina(const std::function<void()>& retry) {
  FairyUIManager::Instance().ShowPowerWindow(std::make_shared<ActionItem>(retry));
}

}  // namespace MissionExit
