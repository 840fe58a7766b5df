/*
 * Finds the prop under the point of fire and raises or withdraws its alert. `Update` casts a ray
 * at intervals and hands a changed result to `TurnTo`, which undoes the old alert and starts the
 * wait anew. In between, `Dwell` adds up the time on the current prop each frame until the alert
 * is raised. `propAlert` tells both whether there is something to undo.
 */
#include "game/hud/PropProbe.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/hud/FightPanel.h"
#include "game/npc/props/PropBase.h"
#include "game/npc/props/PropCollider.h"
#include "game/player/cameras/SightCtrl.h"
#include "game/progression/weapons/WeaponManager.h"

namespace {

constexpr float kSeekSeconds = 0.1f;
constexpr float kFarthestProp = 500;

// Whatever is nearer hides a prop.
PropBase* GetRayProp(const Camera& camera, const SightCtrl* sight) {
  const Ray ray = camera.ScreenPointToRay(camera.ScreenCenter() + (sight ? sight->GetShootOffset() : Vec2()));
  const std::optional<RayHit> hit = Physics().RayNearest(ray, kFarthestProp, WeaponManager::Instance().layerMask);
  const PropCollider* const collider = hit ? hit->object->Find<PropCollider>() : nullptr;
  return collider ? collider->GetProp() : nullptr;
}

}  // namespace

void PropProbe::Update(const Camera& camera, const SightCtrl* sight) {
  seekPropTimer += Time().Delta();
  if (seekPropTimer >= kSeekSeconds) {
    // Set to zero rather than reduced by the interval, so a long frame brings one cast, not
    // several.
    seekPropTimer = 0;
    // By identity, so that the tip of a prop that has been destroyed goes too.
    const Ref<PropBase> prop = GetRayProp(camera, sight);
    if (prop.Id() != curRayProp.Id()) TurnTo(prop.Get());
  }
  if (curRayProp && !propAlert) Dwell();
}

void PropProbe::TurnTo(PropBase* prop) {
  // The alert is undone before `curRayProp` changes, while the old prop can still be reached. The
  // HUD's tip goes even if that prop no longer exists.
  if (propAlert && FightPanel::Instance) FightPanel::Instance->ExitProp();
  if (propAlert && curRayProp) {
    curRayProp->HandleBrightness(!curRayProp->IsTrigger());
    curRayProp->HandleRadiusEffect(false);
  }
  curRayProp = prop;
  propAlert = false;
  lockPropTimer = 0;
}

void PropProbe::Dwell() {
  lockPropTimer += Time().Delta();
  const Ref<FightPanel> hud = FightPanel::Instance;
  // The time goes on counting while the HUD isn't ready, so the alert then comes without a new
  // wait.
  if (lockPropTimer < WeaponManager::Instance().ray2PropDuration || !hud || !hud->CheckTipCtrl()) return;

  propAlert = true;
  if (curRayProp->Entity) hud->AimProp(*curRayProp->Entity);
  curRayProp->HandleBrightness(false);
  curRayProp->HandleRadiusEffect(true);
}
