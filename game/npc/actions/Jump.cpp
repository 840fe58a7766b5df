/*
 * Carries an actor along a curve through a middle point to an end point, then holds a landing pose
 * if the entry has one. The curve does the moving and calls `Land`, and `LogicWork` only times the
 * pause.
 */
#include "game/npc/actions/Jump.h"

#include "game/core/Water.h"
#include "game/npc/CurvesController.h"
#include "game/npc/IBehaviorAble.h"

// A pause after the landing that another action has broken off never ends, and doesn't count.
bool Jump::IsUnderWay() const { return current && current->stage == Stage::Work && (!Entry().landed || IsActive()); }

bool Jump::Prepare() {
  if (!ActionBase::Prepare()) return false;
  return (Entry().middlePoint && Entry().endPoint) || Refuse("Jump points null!");
}

void Jump::BeginWork() {
  JumpAction& entry = Entry();
  // Left over from an earlier jump, these would end the new one in the air.
  entry.landed = false;
  entry.timer = 0;
  behaviorAble->ChangeAnim(entry.jumpAnimId);
  behaviorAble->SetShadowVisable(false);
  const auto land = [self = Ref(this), &entry] {
    if (self) self->Land(entry);
  };
  SceneObject& body = behaviorAble->CurTransform();
  CurvesController::Instance().DoCurve(body, body.Position(), entry.middlePoint->Position(), entry.endPoint->Position(),
                                       entry.jumpTime, land);
}

void Jump::Land(JumpAction& entry) {
  // One who was shot in the air has not arrived anywhere.
  if (!behaviorAble->IsAlive()) return;
  behaviorAble->SetShadowVisable(!Water::Covers(behaviorAble->CurTransform().Position()));
  // The pause needs both a time and an animation; with either missing he finishes on landing.
  if (entry.endWaitTime > 0 && !entry.endAnimId.empty()) {
    entry.landed = true;
    behaviorAble->ChangeAnim(entry.endAnimId);
  } else {
    Finish(entry);
  }
}

void Jump::LogicWork() {
  JumpAction& entry = Entry();
  if (entry.landed && RunsOut(entry.timer, entry.endWaitTime)) Finish(entry);
}

void Jump::Finish(JumpAction& entry) {
  Complete(entry);
  // By now another action may have taken him over, and that one must not be cleared.
  if (behaviorAble->CurAction() == this) behaviorAble->SetCurAction(nullptr);
}
