/*
 * Works out the camera afresh in each late frame from the sequence's time alone: it finds the
 * running shot, blends its ends, and sets place, direction, lens and focus. No state is kept
 * between frames.
 */
#include "game/mission/films/CGShots.h"

#include <algorithm>

#include "engine/animation/SequencePlayer.h"
#include "game/mission/CGCtrl.h"
#include "game/player/cameras/CameraCG.h"

namespace {

constexpr float kDefocusOfMetre = 0.09f;  // while the picture is a metre high where it looks
constexpr float kMostDefocus = 0.16f;

}  // namespace

void CGShots::OnLateFrame() {
  const CGCtrl* const cutScene = Object().FindAbove<CGCtrl>();
  const SequencePlayer* const sequence = Object().FindAbove<SequencePlayer>();
  auto* const film = Object().Find<CameraCG>();
  if (!cutScene || !sequence || !film || shots.empty()) return;

  const float now = sequence->Seconds();
  // Needs the shots sorted by time. The search begins at the second, so the first also serves any
  // time before its own start.
  const auto next = std::ranges::upper_bound(shots.begin() + 1, shots.end(), now, {}, &Shot::at);
  const Shot& shot = *std::prev(next);
  // A shot at 4 with a hold of 1, cut at 9, moves for 4 seconds and then stands still.
  const float moving = (next == shots.end() ? cutScene->cgDuration : next->at) - shot.hold - shot.at;
  const float share = moving > 0 ? Eased(shot.ease, (now - shot.at) / moving) : 1;

  const SceneObject& space = shot.space ? *shot.space : cutScene->Object();
  const Vec3 aim = space.ToWorld(Lerp(shot.look, shot.lookTo.value_or(shot.look), share));
  Object().SetPosition(space.ToWorld(Lerp(shot.from, shot.to.value_or(shot.from), share)));
  Object().LookAt(aim);
  // After LookAt, which sets the whole rotation and would undo the roll.
  Object().Turn(Quat::Euler(0, 0, shot.roll * (1 - share)));
  film->SetFieldOfView(shot.fov);
  const float height = film->HeightAt(Distance(Object().Position(), aim));
  // A picture 1 m high gets 0.09; one of 0.5 m would get 0.18 and is held at 0.16.
  film->Film(shot.fov, shot.defocus.value_or(std::min(kDefocusOfMetre / height, kMostDefocus)));
}
