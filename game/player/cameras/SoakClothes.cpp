#include "game/player/cameras/SoakClothes.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/render/Mesh.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/combat/HitInfo.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/player/cameras/KillVictim.h"

namespace {

const SceneObject& TrunkBoneNextTo(Vec3 place, const Animator& figure) {
  using enum HumanBone;
  const SceneObject* const bones[] = {figure.Bone(Hips), figure.Bone(Spine), figure.Bone(Chest), figure.Bone(Head)};
  return **std::ranges::min_element(bones, {},
                                    [place](const SceneObject* bone) { return Distance(bone->Position(), place); });
}

}  // namespace

Routine SoakClothes(const KillVictim& victim) {
  constexpr float kSeconds = 7;
  constexpr float kFirstRadius = 0.028f;
  constexpr float kLastRadius = 0.1f;
  constexpr float kLastRadiusOnFace = 0.045f;
  const NpcController* const person = victim.person.Get();
  SkinnedMeshRenderer* const skin = person && person->npcModelCtrl ? person->npcModelCtrl->GetEnableSMR() : nullptr;
  if (!skin || !skin->mesh || !victim.fleshWound) co_return;
  // Where the X-ray has shown the bullet, which may be a hand's breadth from where it struck.
  const Vec3 struck = (victim.xRay ? victim.hit->hitPoint : victim.fleshWound)->Position();
  const SceneObject* const part =
      victim.xRay ? &TrunkBoneNextTo(struck, *person->animator) : victim.fleshWound->Parent();
  const auto bone = std::ranges::find(skin->bones, part, &Ref<SceneObject>::Get);
  if (bone == skin->bones.end()) co_return;

  const Mat4 toRest = Inverse((*bone)->WorldMatrix() * skin->mesh->bindPoses[bone - skin->bones.begin()]);
  const Vec3 wound = toRest.TransformPoint(struck);
  const Vec3 shot = Normalize(toRest.TransformVector(victim.shot));
  const float last = victim.area == HitArea::Head ? kLastRadiusOnFace : kLastRadius;
  const std::vector<std::shared_ptr<Material>> clothes = skin->Materials();
  float seconds = 0;
  while (seconds < kSeconds) {
    const float radius = Lerp(kFirstRadius, last, std::sqrt(seconds / kSeconds));
    for (const std::shared_ptr<Material>& cloth : clothes) {
      cloth->SetVector("_Wound", {wound.x, wound.y, wound.z, radius});
      cloth->SetVector("_Shot", {shot.x, shot.y, shot.z, 0});
    }
    co_await Wait::NextFrame();
    if (Time().Scale() > 0) seconds += Time().RealDelta();
  }
}
