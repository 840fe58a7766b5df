/*
 * Plays a short view of a felled opponent in slowed time. `Watch` fixes the camera's place and
 * slows the world, `OnLateFrame` follows the body and narrows the picture, and `End` gives back
 * time, camera and interruption. Its own timing runs on real seconds, or the slower pace would
 * stretch it.
 */
#include "game/modes/pvp/match/FallenRival.h"

#include <cmath>
#include <utility>

#include "engine/animation/HumanBone.h"
#include "engine/base/CatchUp.h"
#include "engine/base/Clock.h"
#include "engine/input/InputState.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/notifications/PlayInterrupted.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/PlaceSearch.h"

namespace {

constexpr float kSeconds = 1.25f;
constexpr float kUntilTap = 0.35f;  // ends it
constexpr float kPace = 0.6f;
constexpr float kMetres = 3.6f;
constexpr float kHalfPicture = 1.05f;  // metres about him
constexpr float kCloser = 0.2f;        // a second
constexpr float kGazeRate = 9;

Vec3 MiddleOf(const NpcController& person) {
  const SceneObject* const trunk = person.BoneNode(HumanBone::Spine);
  return trunk ? trunk->Position() : person.Object().Position() + Vec3::Up;
}

}  // namespace

void FallenRival::OnStart() { camera = Object().Find<Camera>(); }

void FallenRival::Watch(NpcController& victim) {
  camera = Object().Find<Camera>();
  // Another victim during a running view restarts it without a second notice, since `End` raises
  // the opposite one only once.
  if (!rival) EngineNotifications::RaisePlayInterrupted(true);
  rival = &victim;
  seconds = 0;
  place = PlaceSearch::Before(victim.Object(), kMetres);
  gaze = MiddleOf(victim);
  Time().Slow(*this, kPace);
  camera->SetEnabled(true);
}

void FallenRival::OnLateFrame() {
  if (!rival) return;
  seconds += Time().RealDelta();
  const bool isLeft = seconds > kUntilTap && Input().IsTapped();
  if (seconds > kSeconds || isLeft || !MissionCtrl::IsSniping()) return End();
  gaze = Lerp(gaze, MiddleOf(*rival), CatchUpShare(kGazeRate, Time().RealDelta()));
  Object().SetPose(place, Quat::LookRotation(gaze - place));
  // The picture narrows from 1.05 metres to each side to about 0.82 after 1.25 seconds. At a
  // distance of 3.6 metres the first angle is about 32.5 degrees.
  const float half = kHalfPicture * std::exp(-kCloser * seconds);
  camera->fieldOfView = 2 * Degrees(std::atan(half / Distance(place, gaze)));
}

void FallenRival::End() {
  // A repeated call, such as the one from `OnDestroy` after a normal end, stops here.
  if (!std::exchange(rival, nullptr)) return;
  Time().Release(*this);
  if (camera) camera->SetEnabled(false);
  EngineNotifications::RaisePlayInterrupted(false);
}
