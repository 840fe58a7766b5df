#include "attic/player/CameraSky.h"

#include "engine/scene/SceneObject.h"
#include "game/player/cameras/CameraMove.h"
#include "game/player/cameras/CameraPlayer.h"

void CameraSky::OnCreate() {
  CameraBase::OnCreate();
  SetClippingPanels(0.1f, 10000);
  SetCameraDepth(CameraDepth::kSky);
}

void CameraSky::OnLateFrame() {
  const Ref<CameraPlayer> sniper = CameraPlayer::Instance;
  if (!sniper) return;
  const CameraBase* source = LiveStandIn();
  if (!source) source = sniper->IsLive() ? sniper.Get() : static_cast<CameraBase*>(CameraMove::Instance.Get());
  // If none of them is live, the sky keeps its last view.
  if (source && source->IsLive()) Follow(*source);
}
