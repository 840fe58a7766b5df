/*
 * Caps a sign at 0.13 of the height of view at its place: where that is 4, a usual 1 becomes 0.52.
 * With no height to go by, the sign is left as it is.
 */
#include "game/effects/KeepSmall.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "game/combat/IPlayer.h"

float KeepSmall(SceneObject& sign, float usual) {
  constexpr float kOfPicture = 0.13f;
  const Ref<IPlayer> player = IPlayer::Current;
  const float height = player ? player->HeightOfView(sign.Position()) : 0;
  if (height == 0) return usual;
  const float scale = std::min(usual, kOfPicture * height);
  sign.SetLocalScale(Vec3::One * scale);
  return scale;
}
