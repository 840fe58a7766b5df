/*
 * Carries a move from the loading window to its end. OnStart clears what the last place left and
 * starts one of two routines, for a mission or for the menus. Each waits for a load request,
 * passes its percentage to the bar and then raises MissionEntitiesLoaded, which this object
 * listens to itself. The handler empties the pools and leads to Close, which takes the window down
 * and destroys the object. A mission that fails to load skips the notification and starts a move
 * to the map instead.
 */
#include "game/flow/LoadingController.h"

#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include "game/core/AudioManager.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/core/LoadingSceneManager.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"
#include "game/data/PlayerPrefsMgr.h"
#include "game/data/rows/MissionEntity.h"
#include "game/effects/EffectManager.h"
#include "game/flow/LevelLoadMgr.h"
#include "game/menus/stage/PreviewMgr.h"
#include "game/npc/CurvesController.h"
#include "game/npc/PoolManager.h"
#include "game/progression/ItemManager.h"
#include "game/progression/armour/EquipmentManager.h"
#include "game/progression/campaign/MissionsManager.h"
#include "game/ui/ActivityLoadingPanel.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/LoadingPanel.h"
#include "game/ui/panels/ActivityLoadingPanel.h"
#include "game/ui/panels/FailedWindow.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/GunModePanel.h"
#include "game/ui/panels/GunPanel.h"
#include "game/ui/panels/HomePanel.h"
#include "game/ui/panels/MapPanel.h"
#include "game/ui/panels/MonitorPanel.h"
#include "game/ui/panels/NewVictoryPanel.h"
#include "game/ui/panels/PartsPanel.h"
#include "game/ui/panels/ZhuangTaiLanWindow.h"

namespace {

constexpr float kOfferDelay = 0.5f;

// They are bound to the mission that is left.
constexpr PanelName::Id kMissionWindows[] = {PanelName::FightPanel, PanelName::MonitorPanel, PanelName::FailedWindow,
                                             PanelName::NewVictoryPanel};

// Asked anew at each call, unlike the fee and the message, which OnCreate copies.
bool LeadsToMission() { return LoadingSceneManager::Instance().loadType == SceneLoadType::Scene; }

// Without a LoadingPanel the percentage is dropped, so the routines can run behind another loading
// window too.
void ShowPercent(int percent) {
  if (LoadingPanel::Instance) LoadingPanel::Instance->SetLoadBar(percent);
}

// The test of the row must stay before the calls that dereference it: outside the campaign there
// may be none.
bool SpinsTakeOffersPlace() {
  const GameController& game = GameController::Instance();
  const MissionEntity* const mission = CurrentMode().CampaignRow();
  return game.missionType == MissionType::Main && FairyUIManager::Instance().uiType == SelectType::Main && mission &&
         MissionsManager::GetNextMissionEntityHaveSpins(mission) &&
         PlayerPrefsMgr::Instance().GetSpinisOver_Home(*mission) &&
         MissionsManager::Instance().CheckMissionPass(mission->id);
}

void OpenMenus(PanelName::Id panel) {
  FairyUIManager& windows = FairyUIManager::Instance();
  MissionsManager& missions = MissionsManager::Instance();
  windows.ShowPanelNew(PanelName::ZhuangTaiLanWindow);
  windows.LoadPackage(UIPackageName::Map);
  if (panel == PanelName::GunPanel || panel == PanelName::PartsPanel) windows.ShowPanelNew(PanelName::GunModePanel);
  // SpinsTakeOffersPlace reads this further down, so it judges by the new selection and not by the
  // one from before the move.
  windows.uiType = missions.JudgeSelectType();
  windows.ShowPanelNew(panel);

  if (panel == PanelName::MapPanel && !SpinsTakeOffersPlace()) {
    // Copied now, because the mission type may be another one when the delay of half a second is
    // over.
    const MissionType played = GameController::Instance().missionType;
    missions.After(Wait::RealSeconds(kOfferDelay), [played] { MissionsManager::Instance().TryPushVipOrAD(played); });
  }
  PreviewMgr::HandlePreviewsPause(panel != PanelName::HomePanel);
}

}  // namespace

void LoadingController::OnCreate() {
  feePaid = LoadingSceneManager::Instance().feePaid;
  messageId = LoadingSceneManager::Instance().messageId;
  // The object has to outlive the scene that is replaced, or its routine would end halfway through
  // the load.
  Objects().MakePersistent(Object());
}

void LoadingController::OnStart() {
  // Tied before either routine starts, since this notification is what takes the loading window
  // down.
  EngineNotifications::MissionEntitiesLoaded.Add(this, &LoadingController::OnEntitiesLoaded);

  // The verdict ends a mission's loops, but not an alarm that its last bullet sets off afterwards.
  AudioManager::Instance().StopSounds();
  FairyUIManager& windows = FairyUIManager::Instance();
  const ModeRules& rules = CurrentMode().rules;
  window = rules.loadingWindow;
  windows.ShowPanelNew(window);
  if (!rules.hudOutlastsLoads) {
    for (const PanelName::Id panel : kMissionWindows) windows.DestroyPanel(panel);
  }
  EquipmentManager::Instance().ClearMeshStatePool();
  StartRoutine(LeadsToMission() ? EnterMission() : EnterMenus());
}

Routine LoadingController::EnterMission() {
  AudioManager::Instance().StopMusic_UI();
  const LoadRequest request = LevelLoadMgr::Instance().LoadAsync();
  co_await FollowLoad(request, &ShowPercent);
  if (request->HasFailed) {
    GiveUpMission();
  } else {
    EngineNotifications::RaiseMissionEntitiesLoaded();
  }
}

// Without their stage the menus still work.
Routine LoadingController::EnterMenus() {
  const LoadRequest request = PreviewMgr::Instance().LoadPreviewsAsync();
  co_await FollowLoad(request, &ShowPercent);
  // A failure is only logged here: the notification is still raised and the panel still opens.
  if (request->HasFailed) Log::Error("预览场景加载失败。");

  EngineNotifications::RaiseMissionEntitiesLoaded();
  OpenMenus(LoadingSceneManager::Instance().panelName);
  if (!messageId.empty()) FairyUIManager::Instance().ShowTipWindow(messageId);
  if (!request->HasFailed) Log::Info("预览场景加载完成。");
}

void LoadingController::GiveUpMission() {
  Log::Error("关卡加载失败。");
  // This controller goes first, because TurnBack begins another move, which gets a controller of
  // its own.
  Destroy(Object());
  TurnBack(feePaid);
}

void LoadingController::TurnBack(EntryFee fee) {
  // With an amount of 0 nothing was paid, so no item is added.
  if (fee.amount > 0) ItemManager::Instance().AddItem(fee.type, fee.amount);
  LoadingSceneManager::Instance().LoadUI(PanelName::MapPanel, LoadingSceneManager::kFailureText);
}

// The controllers of some modes raise the notification themselves, before the bar is full.
void LoadingController::OnEntitiesLoaded() {
  PoolManager::Instance().ClearPool();
  EffectManager::Instance().ClearPool();
  CurvesController::Instance().ClearCurveElements();
  if (LeadsToMission()) PreviewMgr::Instance().HandlePreviewsClose();

  if (window == PanelName::ActivityLoadingPanel && ActivityLoadingPanel::self) {
    // The panel fills its bar before it calls back. The controller may be gone by then, so the
    // callback holds a Ref and tests it instead of relying on a bare pointer.
    ActivityLoadingPanel::self->SetBarComplete([controller = Ref(this)] {
      if (controller) controller->Close();
    });
  } else {
    Close();
  }
}

void LoadingController::Close() {
  FairyUIManager& windows = FairyUIManager::Instance();
  if (LeadsToMission()) {
    windows.HideAllGameOutPanel();
  } else {
    windows.HideAllGameIn();
  }
  // This is the window that OnStart showed, even if the mode has changed since.
  windows.DestroyPanel(window);
  if (LeadsToMission()) return Destroy(Object());
  // The windows that open in this frame still belong to the move.
  After(Wait::NextFrame(), [this] { Destroy(Object()); });
}
