/*
 * Reports level data with which the drone's task can't be finished, or with which its gun could
 * decide the rifle's part. `CheckDrone` chooses between the checks for a gatling and for a camera.
 * Both work on the course, a row of points sampled along the drone's path, and test the targets
 * from there. Nothing in the level is changed; complaints go to the controller's element.
 */
#include "game/mission/drone/DroneCheck.h"

#include <algorithm>
#include <cmath>

#include "engine/storage/XmlFile.h"
#include "game/core/ConstsHelper.h"
#include "game/mission/MainController.h"
#include "game/mission/Viewpoint.h"
#include "game/mission/drone/CameraUavGatling.h"
#include "game/mission/drone/UavGatling.h"
#include "game/npc/NpcController.h"
#include "game/player/pad/UavBase.h"

namespace {

// Where the drone comes by, about a metre apart.
std::vector<Vec3> CourseOf(const UavBase& drone) {
  // The drone's own position comes first, so the course is never empty. `CheckSize` takes a
  // minimum over it and relies on that.
  std::vector<Vec3> course = {drone.Object().Position()};
  const auto flyTo = [&](Vec3 to) {
    const Vec3 from = course.back();
    // A leg of 2.5 m gets 3 steps, at a third, two thirds and the end. A leg of no length gets 0
    // steps, so there is neither a division by zero nor a doubled point.
    const float steps = std::ceil(Distance(from, to));
    for (float step = 1; step <= steps; ++step) course.push_back(Lerp(from, to, step / steps));
  };
  for (const UavBase::PathElement& element : drone.pathElements) flyTo(element.point);
  // A loop closes at the first path element, not at the place where the drone started.
  if (drone.moveType == UavMoveType::Loop && drone.CheckPath()) flyTo(drone.pathElements.front().point);
  return course;
}

class DroneChecker {
 public:
  // Keeps references to the controller and the campaign, so it must not outlive them. `CheckDrone`
  // uses it only as a temporary.
  DroneChecker(const XmlElement& controller, const MainController& campaign, const UavBase& drone)
      : controller(controller), campaign(campaign), gun(drone.uavGatling.Get()), course(CourseOf(drone)) {}

  void CheckCamera() const {
    if (campaign.monitorPassElements.empty()) ReportEndless("MonitorPassElement");
    for (const MonitorPassElement& rule : campaign.monitorPassElements) {
      for (const Ref<SceneObject>& target : rule.Targets) {
        if (target) CheckSize(*target, ConstsHelper::FOVMin_Monitor.back());
      }
    }
  }

  void CheckGatling() const {
    const auto& rules = campaign.gatlingPassElements;
    const auto isEmpty = [](const GatlingPassElement& rule) { return rule.Targets.empty(); };
    // The judge ignores deaths while it has no elements, so without a rule the pass would never be
    // raised.
    if (rules.empty() || std::ranges::any_of(rules, isEmpty)) ReportEndless("GatlingPassElement");

    // Inactive actors are visited too. A listed target takes the first branch, so he isn't
    // reported as within reach even if his death also decides the mission.
    campaign.Object().Walk(Inactive::Include, [&](SceneObject& object) {
      if (!object.Find<IBehaviorAble>()) return;
      const auto listsHim = [&](const GatlingPassElement& rule) { return Lists(rule.Targets, object); };
      if (std::ranges::any_of(rules, listsHim)) {
        CheckTarget(object);
      } else if (DeathDecides(object)) {
        CheckSafe(object);
      }
    });
  }

 private:
  void ReportEndless(std::string_view rule) const {
    controller.Report("without a <{0}> and its Targets the player never leaves the drone", rule);
  }

  void CheckSize(const SceneObject& target, float fieldOfView) const {
    // The target looks largest from the nearest point of the course. If it is too small there, it
    // is too small from everywhere.
    const Vec3 nearest = std::ranges::min(course, {}, [&](Vec3 eye) { return Distance(eye, target.Position()); });
    Viewpoint{"the drone's camera", nearest, fieldOfView}.CheckSize(controller, target);
  }

  void CheckTarget(const SceneObject& target) const {
    CheckSize(target, ConstsHelper::FOVMin_Gatling.back());
    for (const Vec3 stop : Viewpoint::StopsOf(target)) {
      // Each stop must be within reach by itself. Only the place where the target stands now is
      // excused, if a way leads him or his carrier into reach.
      const bool isHit = Reaches(stop, 0) || (stop == target.Position() && ComesWithinReach(target));
      if (!isHit) controller.Report("the gatling can't turn to {0} at {1}", target.name, ToText(stop));
    }
    if (IsBystander(target)) controller.Report("{0} would die as a bystander: list him in the rule kill", target.name);
  }

  // Who waits out of reach is brought by a way of his own, or of what carries him.
  bool ComesWithinReach(const SceneObject& target) const {
    // Climbs from the target through its parents, so the way of a vehicle he sits in counts as his
    // own.
    for (const SceneObject* mover = &target; mover; mover = mover->Parent()) {
      if (std::ranges::any_of(Viewpoint::WaysOf(*mover), [&](Vec3 point) { return Reaches(point, 0); })) return true;
    }
    return false;
  }

  void CheckSafe(const SceneObject& actor) const {
    // The splash counts as well: it is enough that the gun can be aimed to within `bulletRadius`
    // of a stop.
    const auto isHit = [&](Vec3 stop) { return Reaches(stop, gun->bulletRadius); };
    if (std::ranges::any_of(Viewpoint::StopsOf(actor), isHit)) {
      controller.Report("the gatling can reach {0}, who belongs to the rifle's part", actor.name);
    }
  }

  bool IsBystander(const SceneObject& actor) const {
    const NpcController* const person = actor.Find<NpcController>();
    // An actor without an `NpcController` is never a bystander, and nobody is unless the campaign
    // has a fail element of this type.
    return person && !campaign.CheckKillTarget(person) &&
           std::ranges::count(campaign.failElements, MissionFailType::非目标死亡, &FailElement::type) > 0;
  }

  bool DeathDecides(const SceneObject& actor) const {
    const auto listsHim = [&](const auto& rule) { return Lists(rule.Targets, actor); };
    return IsBystander(actor) || std::ranges::any_of(campaign.passElements, listsHim) ||
           std::ranges::any_of(campaign.failElements, listsHim);
  }

  // Whether the gun, somewhere on its course, can be turned to within so many metres of the point.
  bool Reaches(Vec3 point, float margin) const {
    // `gun` must not be null here. Only `CheckGatling` leads to this method, and `CheckDrone`
    // calls that only for a drone with a gatling.
    const CameraUavGatling& camera = *gun->cameraUavGatling;
    const Vec3 ahead = camera.Object().Angles();
    return std::ranges::any_of(course, [&](Vec3 eye) {
      const Vec3 way = point - eye;
      const Vec3 wanted = Quat::LookRotation(way).EulerAngles();
      // The limits apply to the turn away from the camera's present angles, taken the short way
      // round. With `ahead.y` at 350 and `wanted.y` at 20 the turn is 30; a range that ends at 25
      // leaves 375, which is the same heading as 15.
      const Vec3 nearest = Quat::Euler(ahead.x + camera.verticalRange.Clamped(DeltaAngle(ahead.x, wanted.x)),
                                       ahead.y + camera.horizontalRange.Clamped(DeltaAngle(ahead.y, wanted.y)), 0) *
                           Vec3::Forward;
      constexpr float kRounding = 0.01f;
      // Measures how far the closest possible line of fire passes from the point. A point 100 m
      // away and 1 degree beyond the limits is missed by about 1.75 m: out of reach with a margin
      // of 0, within reach with one of 2. For a point behind the line the dot product is negative
      // and is raised to 0, so the miss is the whole distance.
      return Distance(nearest * std::max(Dot(nearest, way), 0.0f), way) <= margin + kRounding;
    });
  }

  const XmlElement& controller;
  const MainController& campaign;
  const UavGatling* gun;  // null on a drone with a camera
  std::vector<Vec3> course;
};

}  // namespace

void CheckDrone(const XmlElement& controller, const MainController& campaign) {
  const UavBase* const drone = campaign.Object().FindBelow<UavBase>();
  if (drone && campaign.CheckMonitorMode()) controller.Report("a level has a monitorList or a drone, not both");

  if (drone && drone->uavGatling) {
    DroneChecker(controller, campaign, *drone).CheckGatling();
    return;
  }
  if (!campaign.gatlingPassElements.empty()) controller.Report("a <GatlingPassElement> needs a drone with a gatling");
  // Only a drone without a gatling gets here. `gun` is null then, and `CheckCamera` doesn't use
  // it.
  if (drone) DroneChecker(controller, campaign, *drone).CheckCamera();
}
