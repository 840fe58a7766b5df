/*
 * Adds the seconds since the last look to each total whose sign of a bad fall holds now, while
 * speed and repose keep only the latest look.
 */
#include "app/script/testing/FallMarks.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/core/Water.h"
#include "game/npc/NpcController.h"
#include "game/npc/Support.h"

void FallMarks::Look(const NpcController& person, float seconds) {
  constexpr float kUpsideDown = -0.6f;  // the height of his back's direction
  constexpr float kUpright = 0.8f;
  constexpr float kSeat = 0.35f;  // metres, of his hips above the ground
  const Vec3 hips = person.animator->Bone(HumanBone::Hips)->Position();
  const Vec3 head = person.animator->Bone(HumanBone::Head)->Position();
  const float back = Normalize(head - hips).y;
  if (back < kUpsideDown) onHead += seconds;
  const bool isDry = !Water::Covers(person.Object().Position());
  // A man whose hips hang more than 0.35 m over the ground is not counted as sitting.
  if (back > kUpright && isDry && Physics().RayNearest({hips, -Vec3::Up}, kSeat, kGroundOfTheDead)) sitting += seconds;
  repose = ReposeMarks::Of(person);
  if (repose.tangled > 0) tangled += seconds;
  // The faster of the two counts: 0.05 m in a look of 0.1 s gives 0.5 m/s. The old places must be
  // read before they are replaced.
  speed = std::max(Distance(hips, places[0]), Distance(head, places[1])) / seconds;
  places = {hips, head};
}
