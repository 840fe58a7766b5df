/*
 * Drops an actor along a curve and ends the action when the curve calls `Land`. While
 * `CurvesController` moves the body, `LogicWork` only turns it.
 */
#include "game/npc/actions/Drop.h"

#include "engine/base/Clock.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/CurvesController.h"
#include "game/npc/NpcController.h"
#include "game/npc/TorsoBlow.h"

namespace {

constexpr float kLandingForce = 90;

}  // namespace

void Drop::Init(ActionEntry& /*entry*/) {
  for (EventCue& cue : triggerEvents) cue.Bind(Object());
  for (EventCue& cue : completeEvents) cue.Bind(Object());
  if (originAnimId.empty()) originWaitTime = 0;
}

bool Drop::Prepare() { return IsRunning() && (endPoint || Refuse("Drop point null!")); }

void Drop::BeginWork() {
  behaviorAble->ChangeAnim(dropAnimId);
  behaviorAble->SetShadowVisable(false);
  // The curve may outlast this component, so the callback holds a `Ref` and checks it first.
  const auto land = [self = Ref(this)] {
    if (self) self->Land();
  };
  SceneObject& body = behaviorAble->CurTransform();
  // He leaves what carried him, and what may go on moving.
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (npcCtrl && mission && mission->NpcContainer) body.SetParent(mission->NpcContainer.Get());
  const Vec3 start = body.Position();
  const Vec3 end = endPoint->Position();
  // The middle point lies above the end at the starting height: from (0, 10, 0) to (4, 0, 0) it is
  // (4, 10, 0). So he first moves outwards and then falls ever more steeply.
  CurvesController::Instance().DoCurve(body, start, {end.x, start.y, end.z}, end, dropTime, land);
}

void Drop::LogicWork() {
  if (npcCtrl && npcCtrl->IsLimp()) return;
  const float degrees = behaviorAble->CurRotateSpeed() * Time().Delta();
  behaviorAble->CurTransform().Turn(Quat::AngleAxis(degrees, Vec3::Forward), Space::World);
}

// The ground stops his feet, and he is flung down over them.
void Drop::Land() {
  constexpr Vec3 kDown{0, -0.5f, 0};
  if (npcCtrl && !endAnimId.empty()) {
    Blow blow = TorsoBlow(*npcCtrl, npcCtrl->curHp, kLandingForce, HitType::Drop);
    blow.point = npcCtrl->Object().Position();
    // Forward (0, 0, 1) becomes (0, -0.5, 1), which points about 27 degrees below the horizon.
    blow.direction = Normalize(Normalize(Flat(npcCtrl->Object().Forward())) + kDown);
    npcCtrl->OnHit(blow);
  }
  // Asked after the blow, so that a man killed by the landing gets no shadow back.
  behaviorAble->SetShadowVisable(behaviorAble->IsAlive());
  behaviorAble->ChangeAnim(endAnimId);
  Complete(*this);
}
