/*
 * Works the surveillance cameras, the drone's gatling and the photo camera, where the rifle plays
 * no part. Survey and Strafe first wait for their panel, then go round by round: gather the
 * targets that are left, choose one, and let a Follower turn the camera on it for a short glance.
 * Mark and Hack both run through Survey and differ only in the test that says who is still wanted.
 * Photograph waits for moments instead of choosing among people. Progress comes before each wait,
 * and a deed that gets nowhere ends by throwing from Idle or CheckPatience.
 */
#include <algorithm>

#include "app/script/ScriptedPlayer.h"
#include "app/script/Targets.h"
#include "app/script/View.h"
#include "app/script/Windows.h"
#include "app/script/marksman/Condition.h"
#include "app/script/marksman/Follower.h"
#include "app/script/marksman/Marksman.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/Wait.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Camera.h"
#include "engine/ui/stage/Probe.h"
#include "game/core/Layers.h"
#include "game/mission/MainController.h"
#include "game/mission/drone/UavGatling.h"
#include "game/mission/photo/PhotoJudgeCtrl.h"
#include "game/mission/photo/Viewfinder.h"
#include "game/mission/surveillance/MonitorMgr.h"
#include "game/npc/props/PropBase.h"
#include "game/player/PlayerController.h"
#include "game/player/weapons/WeaponController.h"

namespace {

constexpr float kRemoteGlance = 0.2f;  // seconds from one look round to the next

// Seconds after which he tries the next camera: when this one shows nobody whom he wants, and when it locks nobody.
constexpr float kEmptyCameraSeconds = 1.5f;
constexpr float kFruitlessCameraSeconds = 8;
constexpr float kLockingMetres = 25;

constexpr float kGatlingDegrees = 1.5f;  // so near a target he opens fire
constexpr float kGatlingHeat = 0.85f;    // and so hot he lets the gun get

// The follower's error must be no greater than this before he presses the shutter.
constexpr float kPhotoDegrees = 0.5f;

bool IsShown(std::string_view window) { return ui::FindShown(window) != nullptr; }

// Somebody who fits two patterns may be listed twice. That does no harm, as the callers only look
// for the best one or ask whether the list is empty.
std::vector<SceneObject*> AllLiving(const Marksman::Order& order) {
  std::vector<SceneObject*> all;
  for (const std::string& pattern : order.patterns) std::ranges::copy(LivingMatches(pattern), std::back_inserter(all));
  return all;
}

// The line stops a metre short of the point, so that scenery right around it doesn't count as an
// obstacle: at 20 m only the first 19 m must be free. Only the scene layer is asked, so people
// don't block a lock.
bool CanLock(Vec3 eye, const SceneObject& point) {
  return Distance(eye, point.Position()) < kLockingMetres &&
         !Physics().Between(eye, MoveTowards(point.Position(), eye, 1), LayerMask::Of({Layer_Scene}));
}

}  // namespace

// ---- Surveillance

void Marksman::Mark(const Order& order) {
  // Nothing is tapped here: holding the camera on a suspect is all he does for the lock. Survey
  // asks again in each round, so whoever is locked drops out of the list.
  Survey(order, [](const IMonitored& suspect) { return !MonitorMgr::Instance().WasLocked(suspect); });
}

void Marksman::Hack(const Order& order) {
  // This test also acts. Survey asks it for each matching device in each round, and when the
  // monitor has that device as its current target, he waits out his reaction and taps the launch
  // button. WasHacked is read again at the end, because time has passed since the first look.
  Survey(order, [this](const IMonitored& device) {
    const auto* const prop = dynamic_cast<const PropBase*>(&device);
    if (!prop) Fail("only props can be hacked");
    if (!prop->WasHacked() && MonitorMgr::Instance().curTarget.Get() == &device) {
      TakePicture(prop->Object().name);
      player.Advance(Condition::kReactionSeconds);
      TapIfReady(player, "MonitorPanel/btn_launch");
    }
    return !prop->WasHacked();
  });
}

void Marksman::Survey(const Order& order, const std::function<bool(const IMonitored&)>& isWanted) {
  for (Progress(); IsPlaying() && !IsShown("MonitorPanel");) Idle("no camera comes on");
  Follower follower(player);
  Ref<SceneObject> last;
  // In real seconds, like the glances below, so that both run by the same clock.
  double switchedAt = Time().Now(TimeBase::Real);
  while (IsPlaying() && IsShown("MonitorPanel")) {
    CheckPatience("no camera locks it");
    const Ref<Camera> camera = CameraThatSees(Layer_Npc);
    std::vector<SceneObject*> points;
    for (const SceneObject* const object : AllLiving(order)) {
      const IMonitored* const monitored = object->Find<IMonitored>();
      if (monitored && isWanted(*monitored) && monitored->GetCenterPoint()) {
        points.push_back(monitored->GetCenterPoint());
      }
    }
    // This is the normal end, when nobody is wanted any more. It also keeps the choice below from
    // an empty list, which std::ranges::min doesn't allow.
    if (points.empty() || !camera) break;

    const Vec3 eye = camera->Object().Position();
    // In a pair false sorts before true, so whoever can be locked goes first and distance decides
    // only among equals: a suspect in the open at 20 m is taken before one behind a wall at 5 m.
    const Ref point = std::ranges::min(points, {}, [eye](const SceneObject* one) {
      return std::pair(!CanLock(eye, *one), Distance(eye, one->Position()));
    });
    // The exchange stores the new point and compares the old one, so the follower keeps what it
    // has learnt from glance to glance and forgets it only when the point changes.
    if (std::exchange(last, point) != point) follower.Forget();

    // The limit is chosen anew in each round but counts from the last switch. If a suspect walks
    // out of reach after 3 s, the limit falls from 8 s to 1.5 s and he changes cameras at once.
    // Without a button to touch he stays with the camera he has. The drag is let go before the
    // tap.
    const float patience = CanLock(eye, *point) ? kFruitlessCameraSeconds : kEmptyCameraSeconds;
    if (Time().Now(TimeBase::Real) > switchedAt + patience && TouchSpotOf("MonitorPanel/btn_changer")) {
      follower.LetGo();
      TapIfReady(player, "MonitorPanel/btn_changer");
      switchedAt = Time().Now(TimeBase::Real);
      continue;
    }
    // Frames pass while he follows, and either the point or the camera may be gone after one of
    // them, so both are asked about before each step.
    for (const Wait glance = Wait::RealSeconds(kRemoteGlance); !glance.IsOver() && point && camera->IsRunning();) {
      follower.Follow(*camera, point->Position());
    }
  }
  if (IsShown("MonitorPanel")) TakePicture("camera");
}

// ---- The gatling

void Marksman::Strafe(const Order& order) {
  constexpr std::string_view kTrigger = "UAVShootPanel/btn_shoot";
  for (Progress(); IsPlaying() && !IsReady(kTrigger);) Idle("no gatling comes on");
  TakePicture("gatling");
  const Ref gatling = MissionCtrl::Current()->Object().FindBelow<UavGatling>();
  Follower follower(player);
  bool isFiring = false;
  // Remembers whether the finger is down, so that it is pressed once and released once however
  // often this is called. If the button can't be touched, isFiring stays false and the next call
  // tries again.
  const auto fire = [&](bool on) {
    const std::optional<Vec2> trigger = on && !isFiring ? TouchSpotOf(kTrigger) : std::nullopt;
    if (trigger) player.hand.Press(Hand::Finger::Second, *trigger);
    if (isFiring && !on) player.hand.Release(Hand::Finger::Second);
    isFiring = on && (isFiring || trigger);
  };

  while (IsPlaying() && IsShown("UAVShootPanel") && !AllLiving(order).empty()) {
    CheckPatience("he gets no clear shot");
    const Ref<Camera> camera = CameraThatSees(Layer_Npc);
    const Vec3 eye = camera->Object().Position();
    // Nearest means the smallest turn, not the shortest way: somebody 3 degrees aside at 80 m
    // comes before somebody 10 degrees aside at 20 m. Those of whom nothing is exposed are passed
    // over.
    std::optional<Spot> nearest;
    const auto turnTo = [&](const Spot& spot) { return Angle(camera->Object().Forward(), spot.Position() - eye); };
    for (SceneObject* const target : AllLiving(order)) {
      const std::optional<Spot> spot = Spot::MostExposed(*target, order.part, eye);
      if (spot && (!nearest || turnTo(*spot) < turnTo(*nearest))) nearest = spot;
    }

    follower.Forget();
    const Wait glance = Wait::RealSeconds(Condition::kReactionSeconds);
    while (!glance.IsOver() && nearest && nearest->anchor && camera->IsRunning()) {
      follower.Follow(*camera, nearest->Position());
      // Asked at each step of the glance, so he stops as soon as he drifts off or the gun gets too
      // hot, and goes on when both are right again. At 40 m, 1.5 degrees are about a metre.
      fire(follower.Error() < kGatlingDegrees && gatling->heat.Share() < kGatlingHeat);
    }
    // With nobody in sight the loop above doesn't run, so the trigger must be released here. The
    // frame that follows lets time pass even then; without it this loop would spin on the spot.
    if (!nearest) fire(false);
    player.Frames(1);
  }
  // The panel may close or the last target die in the middle of a burst, and the finger must not
  // stay down.
  fire(false);
}

// ---- Photos

void Marksman::Photograph(float seconds, int slips) {
  const Ref<MainController> mission = MainController::Instance;
  if (!mission || !mission->photoJudgeCtrl) Fail("this is no photo mission");
  const PlayerController& photographer = *PlayerController::Instance;
  if (ui::Slider* const zoom = SliderNamed("CameraFightPanel/slider_gun")) {
    // Three quarters of the way from the least to the greatest sight distance, as a share of 100:
    // with 10 and 50 it is (10 + 150) / 400 = 0.4.
    SlideTo(player, *zoom, static_cast<float>(mission->photoSightDisMin + 3 * mission->photoSightDisMax) / 400);
  }

  player.Advance(seconds);
  for (Progress(); IsPlaying();) {
    const std::vector<PhotoElement>& moments = mission->viewfinder->subjects;
    const auto wanted = std::ranges::find_if(
        moments, [&](const PhotoElement& moment) { return mission->photoJudgeCtrl->CheckPassElement(moment); });
    if (wanted == moments.end()) {
      // A slip is a photo taken on purpose while nothing wanted shows. It is used up only when the
      // shutter is ready.
      if (slips > 0 && IsReady("CameraFightPanel/btn_camerashot")) {
        --slips;
        TapIfReady(player, "CameraFightPanel/btn_camerashot");
        player.Advance(seconds);
      }
      Idle("no wanted subject shows itself");
      continue;
    }

    // A copy, because the finder's list changes as frames pass and the iterator may not outlive
    // that. The moment may be over by the time he has reacted; then the loop below is skipped and
    // he looks for another.
    const PhotoElement subject = *wanted;
    player.Advance(Condition::kReactionSeconds);
    Follower follower(player);
    while (IsPlaying() && std::ranges::count(moments, subject) > 0) {
      follower.Follow(*photographer.playerCamera, subject.obj->Descendant("chest")->Position());
      if (follower.Error() > kPhotoDegrees || !IsReady("CameraFightPanel/btn_camerashot")) continue;
      if (!mission->viewfinder->Frames(subject)) continue;  // the finder is dark
      TakePicture(subject.obj->name);
      TapIfReady(player, "CameraFightPanel/btn_camerashot");
      player.Advance(Condition::kReactionSeconds + seconds);
    }
  }
  // He may be gone by the end of the mission, and then the films are logged as 0.
  const PlayerController* const survivor = PlayerController::Instance.Get();
  Log::Info("photos: {0}, {1} of 100, with {2} s and {3} films left",
            mission->CurMissionState() == MissionState::Fail ? "lost" : "won", mission->photoJudgeCtrl->AverageScore(),
            ToInt(mission->missionTime), survivor && survivor->weaponCtrl ? survivor->weaponCtrl->CurBulletNum : 0);
}
