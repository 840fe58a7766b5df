/*
 * Puts one board at a time under the place: the old children go first, then a coloured template is
 * cloned, set to one side or the middle, laid flat and handed its course.
 */
#include "game/modes/target/TargetSpawn.h"

#include "engine/base/Random.h"
#include "engine/scene/Template.h"

namespace {

bool TossCoin() { return Random().Range(0, 2) == 0; }

}  // namespace

void TargetSpawn::CreateTarget(BoardColor color, std::string name, TargetBase::Course course, bool isLively) {
  ClearChild();
  SceneObject* const board = CloneTemplate(Format("Prefabs/PropModel/Target_{0}", NameOf(color)), &Object());
  target = board ? board->Find<TargetBase>() : nullptr;
  if (!target) return;

  // A lively board skips the coin, but where `moveDis` is 0 it stands still too.
  const bool moves = isLively ? moveDis > 0 : CheckTargetMove();
  board->name = std::move(name);
  board->SetLocalPosition({0, 0, !moves ? 0 : TossCoin() ? moveDis : -moveDis});
  board->SetLocalAngles({0, 0, TargetBase::kLyingDegrees});
  course.slideSeconds = moves ? moveDuration : 0;
  target->Init(std::move(course));
}

void TargetSpawn::HideTarget() const {
  if (target) target->ChangeState(TargetBase::State::Hide);
}

bool TargetSpawn::CheckTargetMove() const {
  return targetMode == TargetMode::Move || (targetMode == TargetMode::Both && TossCoin());
}
