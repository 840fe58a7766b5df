#include "game/mission/films/CGShots.h"

#include <algorithm>

#include "engine/animation/SequencePlayer.h"
#include "engine/render/Camera.h"
#include "game/mission/CGCtrl.h"

void CGShots::OnLateFrame() {
  const CGCtrl* const cutScene = Object().FindAbove<CGCtrl>();
  const SequencePlayer* const sequence = Object().FindAbove<SequencePlayer>();
  Camera* const camera = Object().Find<Camera>();
  if (!cutScene || !sequence || !camera || shots.empty()) return;

  const float now = sequence->Seconds();
  const auto next = std::ranges::upper_bound(shots.begin() + 1, shots.end(), now, {}, &Shot::at);
  const Shot& shot = *std::prev(next);
  const float moving = (next == shots.end() ? cutScene->cgDuration : next->at) - shot.hold - shot.at;
  const float share = moving > 0 ? Eased(shot.ease, (now - shot.at) / moving) : 1;

  const SceneObject& space = shot.space ? *shot.space : cutScene->Object();
  Object().SetPosition(space.ToWorld(Lerp(shot.from, shot.to.value_or(shot.from), share)));
  Object().LookAt(space.ToWorld(Lerp(shot.look, shot.lookTo.value_or(shot.look), share)));
  Object().Turn(Quat::Euler(0, 0, shot.roll * (1 - share)));
  camera->fieldOfView = shot.fov;
}
