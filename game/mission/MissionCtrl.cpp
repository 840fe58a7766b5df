/*
 * Carries what the modes' controllers share, from creation to the end of the mission. OnCreate
 * subscribes to the notifications, OnStart sets up cameras and fog, and the later of OnStart and
 * MissionEntitiesLoaded lets the mode's Begin run, once. From then on control passes through
 * SetCurMissionState: it raises a notification that comes back to MissionStateChangedCallback,
 * where time, sound, windows and accounts follow the move. Leaving sets the state to None, and
 * loading the UI destroys the object.
 */
#include "game/mission/MissionCtrl.h"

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
#include "game/mission/CGMgr.h"
#include "game/mission/PoolManager.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/CameraKill.h"
#include "game/player/effects/EffectManager.h"
#include "game/player/weapons/WeaponController.h"
#include "game/sdk/GameEvents.h"
#include "game/ui/FairyUIBase.h"
#include "game/ui/FairyUIManager.h"
#include "game/ui/panels/CGMaskPanel.h"
#include "game/ui/panels/CameraFightPanel.h"
#include "game/ui/panels/FightPanel.h"
#include "game/ui/panels/StopPanel.h"

namespace {

// Two tests: the cast gives null for an empty slot or another class of card, then the type must
// match as well.
template <class Card>
Card* CardOfType(CardEntity* card, typename Card::Type type) {
  Card* const ofKind = dynamic_cast<Card*>(card);
  return ofKind && ofKind->type == type ? ofKind : nullptr;
}

// Null when there is no template.
template <class Camera>
Camera* CloneOneOf(const std::vector<Ref<SceneObject>>& templates, SceneObject& mission, std::string holderName) {
  if (templates.empty()) return nullptr;
  // With one seed, too, missions are filmed in different ways.
  RandomGenerator chance(Random().Bits() ^ std::hash<std::string>()(mission.name));
  // Index needs at least one template, hence the early return above. The drawn entry may itself be
  // an empty reference.
  const SceneObject* const drawn = templates[chance.Index(templates.size())].Get();
  if (!drawn) return nullptr;
  return GameObjectUtil::Clone(*drawn, &mission.AddChild(std::move(holderName))).Find<Camera>();
}

}  // namespace

MissionCtrl* MissionCtrl::Current() { return GameController::Instance().missionCtrl.Get(); }

MissionState MissionCtrl::CurrentState() { return Current() ? Current()->curMissionState : MissionState::None; }

void MissionCtrl::OnCreate() {
  GameController::Instance().missionCtrl = this;
  if (!PlayerContainer) PlayerContainer = Object().Child("Player-Container");
  if (!NpcContainer) NpcContainer = Object().Child("Npc-Container");
  PoolManager::Instance().ClearPool();
  EffectManager::Instance().ClearPool();

  // Pointers to virtual members call the mode's override, so a mode overrides these callbacks and
  // needn't subscribe again.
  EngineNotifications::MissionStateChanged.Add(this, &MissionCtrl::MissionStateChangedCallback);
  EventsManager::Instance().NotifEvent.Add(this, &MissionCtrl::HandleNotifEvent);
  EngineNotifications::MissionPass.Add(this, &MissionCtrl::MissionPassCallback);
  EngineNotifications::MissionFail.Add(this, &MissionCtrl::MissionFailCallback);
  EngineNotifications::BehaviorAbleDie.Add(this, &MissionCtrl::BehaviorAbleDieCallback);
  EngineNotifications::MissionEntitiesLoaded.Add(this, &MissionCtrl::MissionEntitiesLoadedCallback);
  // Separate from the virtual callback above, so a mode that overrides that one without calling
  // the base still gets to begin.
  EngineNotifications::MissionEntitiesLoaded.Add(this, [this] {
    entitiesLoaded = true;
    BeginWhenReady();
  });
  EngineNotifications::PhotoPass.Add(this, &MissionCtrl::PhotoPassCallback);
  EngineNotifications::PhotoFail.Add(this, &MissionCtrl::PhotoFailCallback);
  EngineNotifications::LeaveMission.Add(this, &MissionCtrl::LeaveMissionCallback);
  EngineNotifications::EnterLoading.Add(this, &MissionCtrl::EnterLoadingCallback);
  EngineNotifications::ShootEnter.Add(this, &MissionCtrl::ShootNumAdd);
}

void MissionCtrl::OnStart() {
  // Cameras and fog come before BeginWhenReady, because Begin runs inside that call if the
  // entities are already loaded.
  InitKillOrDeathCamera();
  if (_applyCustomFog) {
    RenderWorld::Current().fog = {
        .enabled = true, .color = _fogColor, .start = _fogStartDistance, .end = _fogEndDistance};
  }
  started = true;
  BeginWhenReady();
}

// Otherwise the loading window would hide the beginning, and its end would clear what already runs.
void MissionCtrl::BeginWhenReady() {
  // The exchange stands last on purpose: `&&` stops at the first false, so `begun` is set only
  // when both conditions hold. Placed first, it would use up the one chance on the earlier call.
  if (started && entitiesLoaded && !std::exchange(begun, true)) Begin();
}

void MissionCtrl::PlayOpeningCG(int id) {
  // The callbacks below hold a reference instead of `this`, since the mission can be destroyed
  // before they are called.
  const Ref self = this;
  const auto showMask = [id] { CGMgr::Instance().ShowMaskPanel(id); };
  const auto goOn = [self] {
    if (!self) return;
    FairyUIManager::Instance().HidePanelNew(PanelName::CGMaskPanel);
    self->SetCurMissionState(MissionState::Briefing);
    CGMgr::Instance().Clear();
  };
  const auto closeCurtain = [self, goOn] {
    if (self) CGMgr::ShowCGPanel(Curtain::OpensByItself, goOn);
  };
  CGMgr::Instance().PlayCG(id, CGMoment::Opening, showMask, closeCurtain);
}

void MissionCtrl::InitKillOrDeathCamera() {
  // What goes is the parent of the camera's object: for a camera on its template's root, the
  // holder that CloneOneOf added. Without this, a second call would leave the old holder beside
  // the new one.
  if (cameraKill) Destroy(*cameraKill->Object().Parent());
  if (cameraDeath) Destroy(*cameraDeath->Object().Parent());
  if (showKillCam) cameraKill = CloneOneOf<CameraKill>(lstCamKill, Object(), "Kill");
  if (showDeathCam) cameraDeath = CloneOneOf<CameraDeath>(lstCamDeath, Object(), "Death");
}

void MissionCtrl::OnDestroy() {
  // Only a mission that set its own fog resets it; otherwise the fog isn't this object's to touch.
  if (_applyCustomFog) RenderWorld::Current().fog = {};
}

void MissionCtrl::SetCurMissionState(MissionState state) {
  // Setting the same state again raises nothing, so listeners hear real moves only.
  if (state == curMissionState) return;
  // A verdict still waiting for play to go on must not outlive the mission it was given in.
  if (state == MissionState::None) heldVerdict.reset();
  // The exchange is done before the call, so listeners already read the new state: from Briefing
  // to Sniping they are told (Briefing, Sniping) while CurMissionState says Sniping. Nothing may
  // follow this line that counts on `state`, as a listener can have moved it on.
  EngineNotifications::RaiseMissionStateChanged(std::exchange(curMissionState, state), state);
}

void MissionCtrl::TakeUpWeapon() {
  const PlayerController* const player = PlayerCtrl();
  if (!player) return;
  FairyUIManager::Instance().ShowPanelNew(CheckPlayerPhoto() ? PanelName::CameraFightPanel : PanelName::FightPanel);
  if (player->weaponCtrl) player->weaponCtrl->Ready2Idle();
}

// Holds time under `interruption`, while the state Paused holds it under the controller itself, so
// each release names its own hold.
void MissionCtrl::PauseGame() { Time().Hold(interruption); }

void MissionCtrl::UnPauseGame() { Time().Release(interruption); }

WeaponTrial* MissionCtrl::GetWeaponTrial() const { return dynamic_cast<WeaponTrial*>(CardEquiped.get()); }

FightAddition* MissionCtrl::GetFightAdd(FightAdditionType type) const {
  return CardOfType<FightAddition>(CardEquiped.get(), type);
}

SettlementAddition* MissionCtrl::GetSettlementAdd(SettlementAdditionType type) const {
  return CardOfType<SettlementAddition>(CardEquiped.get(), type);
}

float MissionCtrl::HitPointsOf(const NpcController& npc) const { return npc.maxHp; }

MissionCaption MissionCtrl::Caption() const {
  const GameMode::Title title = CurrentMode().MissionTitle();
  // The name decides: without it the description is dropped too.
  if (title.nameId.empty()) return {};
  return {.name = FairyUIBase::TranslateText(title.nameId),
          .description = FairyUIBase::TranslateText(title.descriptionId)};
}

void MissionCtrl::MissionStateChangedCallback(MissionState oldState, MissionState curState) {
  using enum MissionState;
  const auto moved = [&](MissionState from, MissionState to) { return oldState == from && curState == to; };
  constexpr MissionState kVerdicts[] = {KillCam, DeathCam, Pass, Fail};
  // Runs before the branches below, and before the rest of an override that calls this base first,
  // so the accounts are settled when a result window opens. Only moves out of Sniping count:
  // Sniping to KillCam settles a win, and KillCam to Pass doesn't settle it again.
  if (oldState == Sniping && std::ranges::count(kVerdicts, curState) > 0) Settle(/*won=*/curState != Fail);
  // Outside the chain below because it holds for every way out of Paused. Leaving from the pause
  // window would otherwise keep time held.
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
    // KillCam to Pass is absent because entering KillCam has already silenced the mission.
    // DeathCam is the other way round: play goes on sounding through it, and the silence comes
    // with Pass.
    PauseMusic();
    StopSounds();
  }
}

PanelName::Id MissionCtrl::PauseWindow() const { return PanelName::StopPanel; }

void MissionCtrl::PauseMusic() { AudioManager::Instance().PauseMusic_Game(); }

void MissionCtrl::UnPauseMusic() { AudioManager::Instance().UnPauseMusic_Game(); }

void MissionCtrl::StopMusic() { AudioManager::Instance().StopMusic_Game(); }

void MissionCtrl::PauseSounds() { AudioManager::Instance().PauseSounds(); }

void MissionCtrl::UnPauseSounds() { AudioManager::Instance().UnPauseSounds(); }

void MissionCtrl::StopSounds() { AudioManager::Instance().StopSounds(); }

// Goes through the setter so that listeners hear of the leaving and can clear up.
void MissionCtrl::LeaveMissionCallback() { SetCurMissionState(MissionState::None); }

void MissionCtrl::EnterLoadingCallback(SceneLoadType type) {
  // Other kinds of loading leave the mission standing. Destroying it also leads to OnDestroy,
  // which resets a custom fog.
  if (type == SceneLoadType::Ui) Destroy(Object());
}
