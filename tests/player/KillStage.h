/*
 * Supplies the stage on which kill films are tested: a victim at the origin, a film cloned from a
 * template by name, and helpers that shoot, build walls and measure the picture. The constructor
 * makes the victim the mission's only target and raises the kill when the mission passes. Kill
 * then shoots him and hands the resulting hit to the film, after which the test moves time on.
 */
#pragma once

#include <algorithm>
#include <cmath>
#include <span>
#include <string_view>

#include "engine/animation/Animator.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Template.h"
#include "game/core/Layers.h"
#include "game/core/notifications/KillShow.h"
#include "game/core/notifications/MissionStateChanged.h"
#include "game/npc/HumanSkeleton.h"
#include "game/npc/NpcModelController.h"
#include "game/player/cameras/CameraKill.h"
#include "tests/support/PeopleStage.h"

// The first six ride with the bullet all the way.
inline constexpr std::string_view kFilms[] = {"Chase",    "Flank",   "Spiral", "Lead",    "Above",   "Dash",
                                              "Shoulder", "Orbit",   "Await",  "Unaware", "Wayside", "Behind",
                                              "Stride",   "Witness", "Ground", "Spotter"};
// Taken by position, so a film that leaves the bullet has to be listed after the sixth name.
inline constexpr std::span kRides = std::span(kFilms).first(6);

// A target at the origin who faces the sniper, and a mission that lets him fall when it is passed.
class KillStage : public PeopleStage {
 public:
  explicit KillStage(std::string_view shot = "Chase")
      : victim(Place()),
        film(CloneTemplate(Format("Prefabs/CameraKill/{0}", shot), &mission->Object())->Find<CameraKill>()) {
    mission->targets = {&victim};
    EngineNotifications::MissionStateChanged.Add(mission.Get(), [](MissionState, MissionState state) {
      if (state == MissionState::Pass) EngineNotifications::RaiseKill(true);
    });
  }

  // Declared before film, and so initialised first. Both need the mission, which the base class
  // has already set up.
  NpcController& victim;
  Ref<CameraKill> film;

  void Kill(HumanBone bone, float range = 100) {
    Advance(0.2);
    // Has to come before Show, which is given the victim's current hit. The eye is then put the
    // range away along positive z, at the height of the bone that was hit.
    Shoot(victim, bone, 1000);
    const Vec3 eye = victim.BoneNode(bone)->Position() + Vec3::Forward * range;
    film->Show(victim.npcModelCtrl->curHitInfo, eye, eye + Vec3{-0.09f, -0.14f, -0.9f});
  }
  void Wall(Vec3 center, Vec3 size) {
    SceneObject& wall = mission->Object().AddChild("Wall");
    wall.layer = Layer_Scene;
    wall.SetPosition(center);
    wall.Add<BoxCollider>().size = size;
  }
  bool IsPassed() const { return mission->CurMissionState() == MissionState::Pass; }
  float HeadHeight() const { return victim.BoneNode(HumanBone::Head)->Position().y; }
  // How far from the picture's middle that point is; 1 is its edge.
  float OffMiddle(Vec3 point, float aspect) const {
    const Vec3 seen = film->Object().ToLocal(point);
    // A point behind the lens would otherwise be mirrored into the picture by the division through
    // its depth. As infinity it fails every upper limit.
    if (seen.z <= 0) return kInfinity;
    // With a field of view of 60 degrees, a point 2 m ahead and 0.577 m up gives 0.577 / 2 / 0.577
    // = 0.5, half way to the upper edge.
    return std::max(std::abs(seen.x) / aspect, std::abs(seen.y)) / seen.z / std::tan(Radians(film->FieldOfView() / 2));
  }
  Vec3 At(std::string_view bone) const { return victim.animator->Bone(bone)->Position(); }
  bool ShowsBones() const {
    return victim.humanSkeleton && victim.humanSkeleton->Object().Child("bones")->Find<Renderer>()->IsEnabled();
  }
};
