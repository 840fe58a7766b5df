/*
 * Leads a mission from creation to its end by listening to notifications and moving the mission
 * state. OnCreate subscribes, OnStart makes the cameras, and Begin runs once both the start and
 * the loading of the entities are done. Each reported change of state reaches
 * MissionStateChangedCallback, which compares old and new to settle the accounts, hold or release
 * time, and steer music, sounds and the pause window. Leaving the mission sets the state to None,
 * and loading a UI scene destroys the controller's object.
 */
#include "game/mission/MissionDirector.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/render/RenderWorld.h"
#include "game/core/AudioManager.h"
#include "game/core/EventsManager.h"
#include "game/core/GameController.h"
#include "game/core/GameMode.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/SceneLoadType.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/core/notifications/EnterLoading.h"
#include "game/core/notifications/LeaveMission.h"
#include "game/core/notifications/MissionEntitiesLoaded.h"
#include "game/core/notifications/MissionFail.h"
#include "game/core/notifications/MissionPass.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/core/notifications/PhotoFail.h"
#include "game/core/notifications/PhotoPass.h"
#include "game/core/notifications/ShootEnter.h"
#include "game/effects/EffectManager.h"
#include "game/mission/CGMgr.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/PoolManager.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/weapons/WeaponController.h"
#include "game/sdk/GameEvents.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CGMaskPanel.h"
#include "game/ui/panels/CameraFightPanel.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/StopPanel.h"

namespace {

// Null when there is no template.
template <class Camera>
Camera* CloneOneOf(const std::vector<Ref<SceneObject>>& templates, SceneObject& mission, std::string holderName) {
  if (templates.empty()) return nullptr;
  // With one seed, too, missions are filmed in different ways.
  RandomGenerator chance(Random().Bits() ^ std::hash<std::string>()(mission.name));
  const SceneObject* const drawn = templates[chance.Index(templates.size())].Get();
  if (!drawn) return nullptr;
  return GameObjectUtil::Clone(*drawn, &mission.AddChild(std::move(holderName))).Find<Camera>();
}

}  // namespace

MissionDirector* MissionDirector::Current() { return dynamic_cast<MissionDirector*>(MissionCtrl::Current()); }

void MissionDirector::OnCreate() {
  MissionCtrl::OnCreate();
  PoolManager::Instance().ClearPool();
  EffectManager::Instance().ClearPool();

  // Stands apart from the callback below, so a held verdict is dropped on None even if a mode
  // overrides that callback without calling this base.
  EngineNotifications::MissionStateChanged.Add(this, [this](MissionState /*oldState*/, MissionState curState) {
    if (curState == MissionState::None) heldVerdict.reset();
  });
  // A pointer to a virtual method calls the mode's override, so a mode need not subscribe again
  // for it.
  EngineNotifications::MissionStateChanged.Add(this, &MissionDirector::MissionStateChangedCallback);
  EventsManager::Instance().NotifEvent.Add(this, &MissionDirector::HandleNotifEvent);
  EngineNotifications::MissionPass.Add(this, &MissionDirector::MissionPassCallback);
  EngineNotifications::MissionFail.Add(this, &MissionDirector::MissionFailCallback);
  EngineNotifications::BehaviorAbleDie.Add(this, &MissionDirector::BehaviorAbleDieCallback);
  EngineNotifications::MissionEntitiesLoaded.Add(this, &MissionDirector::MissionEntitiesLoadedCallback);
  EngineNotifications::MissionEntitiesLoaded.Add(this, [this] {
    entitiesLoaded = true;
    BeginWhenReady();
  });
  EngineNotifications::PhotoPass.Add(this, &MissionDirector::PhotoPassCallback);
  EngineNotifications::PhotoFail.Add(this, &MissionDirector::PhotoFailCallback);
  EngineNotifications::LeaveMission.Add(this, &MissionDirector::LeaveMissionCallback);
  EngineNotifications::EnterLoading.Add(this, &MissionDirector::EnterLoadingCallback);
  EngineNotifications::ShootEnter.Add(this, &MissionDirector::ShootNumAdd);
}

void MissionDirector::OnStart() {
  // The cameras must be there before Begin can run, since Conclude looks at them to choose the
  // next state.
  InitKillOrDeathCamera();
  if (_applyCustomFog) {
    RenderWorld::Current().fog = {
        .enabled = true, .color = _fogColor, .start = _fogStartDistance, .end = _fogEndDistance};
  }
  started = true;
  BeginWhenReady();
}

// Otherwise the loading window would hide the beginning, and its end would clear what already runs.
void MissionDirector::BeginWhenReady() {
  // begun is touched only when both flags are set, and it turns true before Begin is entered. If
  // OnStart comes first, entitiesLoaded is still false and nothing happens; the notification then
  // calls Begin, and a second one finds begun true.
  if (started && entitiesLoaded && !std::exchange(begun, true)) Begin();
}

void MissionDirector::PlayOpeningCG(int id) {
  // The callbacks may run after the controller is gone, so they hold a Ref and test it instead of
  // using a bare this.
  const Ref self = this;
  const auto showMask = [id] { CGMgr::Instance().ShowMaskPanel(id); };
  const auto goOn = [self] {
    if (!self) return;
    FairyUIManager::Instance().HidePanelNew(PanelName::CGMaskPanel);
    self->SetCurMissionState(MissionState::Briefing);
    CGMgr::Instance().Clear();
  };
  const auto closeCurtain = [self, goOn] {
    // goOn is handed to the curtain, not called here, so Briefing waits for it.
    if (self) CGMgr::ShowCGPanel(Curtain::OpensByItself, goOn);
  };
  CGMgr::Instance().PlayCG(id, CGMoment::Opening, showMask, closeCurtain);
}

void MissionDirector::InitKillOrDeathCamera() {
  // Takes away the holder that CloneOneOf added, which is the parent as long as the camera sits on
  // the root of its template.
  if (cameraKill) Destroy(*cameraKill->Object().Parent());
  if (cameraDeath) Destroy(*cameraDeath->Object().Parent());
  // A flag without templates leaves the camera null, and Conclude then goes on to the death camera
  // or to Pass.
  if (showKillCam) cameraKill = CloneOneOf<CameraKill>(lstCamKill, Object(), "Kill");
  if (showDeathCam) cameraDeath = CloneOneOf<CameraDeath>(lstCamDeath, Object(), "Death");
}

void MissionDirector::OnDestroy() {
  // Puts the fog back to its defaults, not to what it was before OnStart.
  if (_applyCustomFog) RenderWorld::Current().fog = {};
}

void MissionDirector::TakeUpWeapon() {
  const PlayerController* const player = PlayerCtrl();
  if (!player) return;
  FairyUIManager::Instance().ShowPanelNew(CheckPlayerPhoto() ? PanelName::CameraFightPanel : PanelName::FightPanel);
  if (player->weaponCtrl) player->weaponCtrl->Ready2Idle();
}

float MissionDirector::HitPointsOf(const NpcController& npc) const { return npc.maxHp; }

MissionCaption MissionDirector::Caption() const {
  const GameMode::Title title = CurrentMode().MissionTitle();
  if (title.nameId.empty()) return {};
  return {.name = FairyUIBase::TranslateText(title.nameId),
          .description = FairyUIBase::TranslateText(title.descriptionId)};
}

void MissionDirector::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  using enum MissionState;
  const auto moved = [&](MissionState from, MissionState to) { return oldState == from && curState == to; };
  constexpr MissionState kVerdicts[] = {KillCam, DeathCam, Pass, Fail};
  // Only a step out of Sniping settles. Sniping to KillCam pays the win at once, and KillCam to
  // Pass does not match, so the end of the film does not pay again.
  if (oldState == Sniping && std::ranges::count(kVerdicts, curState) > 0) Settle(/*won=*/curState != Fail);
  // Whatever state follows Paused, the hold on time must end, also when the mission is left from
  // the pause.
  if (oldState == Paused) Time().Release(*this);
  if (moved(Briefing, Sniping)) {
    PlayMusic();
    EventsManager::Instance().ThrowEvent(MissionEventType::关卡开始);
    BeginPlay();
    const GameController& game = GameController::Instance();
    if (game.useFirebaseLog) GameEvents::sendGameStart(game.GetMissionLevel());
  } else if (moved(Sniping, Paused)) {
    Time().Hold(*this);
    PauseMusic();
    PauseSounds();
    FairyUIManager::Instance().ShowPanelNew(PauseWindow());
  } else if (moved(Paused, Sniping)) {
    UnPauseMusic();
    UnPauseSounds();
  } else if (moved(Paused, None)) {
    StopSounds();
  } else if (moved(Sniping, Fail) || moved(Sniping, KillCam) || moved(Sniping, Pass) || moved(DeathCam, Pass)) {
    // Sniping to DeathCam is not among these steps, so music and sounds are left alone during that
    // film and stop at its step to Pass.
    PauseMusic();
    StopSounds();
  }
}

PanelName::Id MissionDirector::PauseWindow() const { return PanelName::StopPanel; }

// The state callback goes through these virtual methods, so a mode can change what is heard and
// keep the order of steps.
void MissionDirector::PauseMusic() { AudioManager::Instance().PauseMusic_Game(); }

void MissionDirector::UnPauseMusic() { AudioManager::Instance().UnPauseMusic_Game(); }

void MissionDirector::StopMusic() { AudioManager::Instance().StopMusic_Game(); }

void MissionDirector::PauseSounds() { AudioManager::Instance().PauseSounds(); }

void MissionDirector::UnPauseSounds() { AudioManager::Instance().UnPauseSounds(); }

void MissionDirector::StopSounds() { AudioManager::Instance().StopSounds(); }

// From Paused this also releases time and stops the sounds, by way of the state callback.
void MissionDirector::LeaveMissionCallback() { SetCurMissionState(MissionState::None); }

void MissionDirector::EnterLoadingCallback(SceneLoadType type) {
  if (type == SceneLoadType::Ui) Destroy(Object());
}
