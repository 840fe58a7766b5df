/*
 * Shrinks a sign so that its scale is at most 0.13 of the picture's height at its place: 0.65
 * where that is 5 metres.
 */
#include "game/player/effects/KeepSmall.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/player/cameras/CameraPlayer.h"

float KeepSmall(SceneObject& sign, float usual) {
  constexpr float kOfPicture = 0.13f;
  const Ref<CameraPlayer> view = CameraPlayer::Instance;
  // Without a camera the sign keeps the scale it has.
  if (!view) return usual;
  const float height = view->HeightAt(Distance(view->Object().Position(), sign.Position()));
  const float scale = std::min(usual, kOfPicture * height);
  sign.SetLocalScale(Vec3::One * scale);
  return scale;
}
