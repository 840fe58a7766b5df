// How the player hands his view over to surveillance cameras or a drone, and takes it back.
#include <utility>

#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "game/player/PlayerController.h"
#include "game/player/pad/FPlayer.h"
#include "game/player/pad/UavBase.h"
#include "game/player/pad/UavMgr.h"

// The body is cloned once, below the camera, and kept for later use; the picture on the pad is set
// anew at each call.
FPlayer& PlayerController::BodyWithPad(PadPicType picture) {
  if (!fPlayer) fPlayer = CloneTemplate("Prefabs/Player/FPlayer", &playerCamera->Object())->Find<FPlayer>();
  fPlayer->CreatePad(picture);
  return *fPlayer;
}

void PlayerController::PlayEngineMonitorONAim(std::function<void()> callback) {
  BodyWithPad(PadPicType::START_MONITOR).EngineMonitorON(std::move(callback));
}

void PlayerController::PlayEngineMonitorOFFAim(std::function<void()> callback) {
  if (fPlayer) fPlayer->EngineMonitorOFF(std::move(callback));
}

// The picture comes from the drone, so m_Uav must be set before this is called.
void PlayerController::PlayEngineUAVAim(std::function<void()> callback) {
  BodyWithPad(m_Uav->GetPicType()).EngineUavON(std::move(callback));
}

void PlayerController::PlayEngineUAVOFFAim(std::function<void()> callback) {
  if (fPlayer) fPlayer->EngineUavOFF(std::move(callback));
}

// Asks for a change only when the drone's state differs, so repeated calls raise nothing.
void PlayerController::EngineUav(bool on) {
  if (m_Uav && m_Uav->isEngine != on) UavMgr::RaiseUavState(on);
}

// While the drone is running it is the target in place of the player's own object.
SceneObject& PlayerController::UnderFire() const { return m_Uav && m_Uav->isEngine ? m_Uav->Object() : Object(); }
