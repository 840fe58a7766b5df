/*
 * Darkens the rifle's view for a while and shows the mission's living targets through walls, as a
 * small state machine. UseGps starts it from IDLE, OnFrame moves the brightness or the timer, and
 * ChangeState does what belongs to the start of each state. The targets are collected once in
 * OnStart, so both Handle methods work on that list. Once a camera films the end, the gadget goes
 * on without its own camera.
 */
#include "game/player/cameras/Gps.h"

#include "engine/base/Clock.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameObjectUtil.h"
#include "game/core/Layers.h"
#include "game/core/notifications/Gps.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/effects/PostEffect_BSC.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/player/PlayerController.h"
#include "game/player/cameras/CameraGps.h"
#include "game/player/cameras/CameraPlayer.h"

namespace {

constexpr float kDimSaturation = 0.5f;
constexpr float kDarkest = 0.18f;  // enough of the city is left to see where the targets stand

NpcModelController* ModelOf(const Ref<NpcController>& npc) { return npc ? npc->npcModelCtrl.Get() : nullptr; }

}  // namespace

void Gps::Init(PlayerController& player) {
  playerCtrl = &player;
  if (CameraPlayer* const sniperCamera = player.PlayerCameraCtrl()) cameraGps->Init(*sniperCamera);
}

void Gps::OnStart() {
  EngineNotifications::MissionStateChanged.Add(this, &Gps::MissionStateChanged);
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  for (const Ref<NpcController>& npc : mission->AllNpcList) {
    if (npc && mission->CheckKillTarget(npc.Get())) targetNpcList.push_back(npc);
  }
}

void Gps::UseGps() {
  if (state != State::IDLE) return;
  ++usedCount;
  ChangeState(State::ENTER);
}

void Gps::OnFrame() {
  const float seconds = Time().Delta();
  switch (state) {
    case State::IDLE: return;
    case State::ENTER:
      // The brightness has no reset: each use starts from the 1 at which the last one ended. With
      // the default speeds and duration, a use takes about three seconds, one for each state.
      brightness = MoveTowards(brightness, 0, seconds * engineONSpeed);
      if (brightness <= 0) ChangeState(State::RUNNING);
      break;
    case State::RUNNING:
      runningTimer += seconds;
      if (runningTimer >= runningDuration) ChangeState(State::EXIT);
      break;
    case State::EXIT:
      brightness = MoveTowards(brightness, 1, seconds * engineOFFSpeed);
      if (brightness >= 1) ChangeState(State::IDLE);
      break;
  }
  // It comes after the switch, so the frame that returns to IDLE also turns the effect off. From
  // the next frame on, OnFrame leaves before it gets here.
  Dim();
}

void Gps::ChangeState(State newState) {
  state = newState;
  switch (state) {
    case State::ENTER:
      cameraGps->SetLive(!cameraRetired);
      HandleTargetsHighlight(true);
      HandleTargetsVisible(true);
      break;
    case State::RUNNING: runningTimer = 0; break;
    // The glow ends as the light starts to come back, but the targets keep their layer until IDLE.
    case State::EXIT: HandleTargetsHighlight(false); break;
    case State::IDLE:
      HandleTargetsVisible(false);
      cameraGps->SetLive(false);
      // Raised last, when the living targets are back on their usual layer and the gadget's camera
      // is off.
      EngineNotifications::RaiseGps(true);
      break;
  }
}

void Gps::Dim() {
  const CameraPlayer* const sniperCamera = playerCtrl ? playerCtrl->PlayerCameraCtrl() : nullptr;
  PostEffect_BSC* const effect = sniperCamera ? sniperCamera->Object().Find<PostEffect_BSC>() : nullptr;
  if (!effect) return;
  effect->SetEnabled(state != State::IDLE);
  // Half way, at a brightness of 0.5, the effect gets 0.18 + 0.82 * 0.5 = 0.59. The saturation
  // doesn't fade with it, but changes at once.
  effect->brightness = Lerp(kDarkest, 1.0f, brightness);
  effect->saturation = state == State::IDLE ? 1 : kDimSaturation;
}

void Gps::HandleTargetsHighlight(bool on) {
  for (const Ref<NpcController>& npc : targetNpcList) {
    NpcModelController* const model = ModelOf(npc);
    if (!model || !npc->IsAlive()) continue;
    if (on) {
      model->HighlightON();
    } else {
      model->HighlightOFF();
    }
  }
}

void Gps::HandleTargetsVisible(bool throughWalls) {
  for (const Ref<NpcController>& npc : targetNpcList) {
    NpcModelController* const model = ModelOf(npc);
    if (!model || !npc->IsAlive()) continue;
    if (model->smr_Threshold) {
      GameObjectUtil::SetLayer(model->smr_Threshold->Object(), throughWalls ? Layer_Display : Layer_Npc);
    }
    model->SwitchEquipsLayer(!throughWalls);
  }
}

// Its camera has the depth of theirs, and would draw the victim a second time, as seen from the rifle.
void Gps::MissionStateChanged(MissionState, MissionState curState) {
  if (!CameraBase::FilmsEnd(curState)) return;
  // Nothing here takes this back, so ENTER won't make the camera live again in a later use.
  cameraRetired = true;
  cameraGps->SetLive(false);
}
