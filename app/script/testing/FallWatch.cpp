/*
 * Follows one man at a time from the bullet that kills him until the film cuts or the last shot
 * begins, and sums up how he was seen. A new death by bullet resets the totals, so Report must
 * come before it. Look runs after each frame and measures the rise of his hips every time, but
 * takes its other readings only ten times a second. Real time paces them, so slow motion doesn't
 * thin them out.
 */
#include "app/script/testing/FallWatch.h"

#include <algorithm>
#include <iterator>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Water.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/npc/NpcController.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/LastShot.h"
#include "game/player/cameras/Vantage.h"

namespace {

constexpr double kSecondsBetweenLooks = 0.1;
constexpr int kMostLooks = 25;
constexpr float kInPercent = 100;

// From 0 to 1.
float ShareShown(const NpcController& person, const Camera& view) {
  using enum HumanBone;
  // Each of the seven counts alike, so five in sight give 5/7, which the report shows as 71.
  constexpr HumanBone kParts[] = {Head, Chest, Hips, LeftHand, RightHand, LeftFoot, RightFoot};
  constexpr float kRadius = 0.08f;
  const auto isShown = [&](HumanBone bone) {
    const Framing::Ball part{Water::SurfaceOver(person.animator->Bone(bone)->Position()), kRadius};
    const Vec3 seen = view.WorldToViewportPoint(part.center);
    // What lies behind the camera has a negative z, yet its x and y could still fall inside the
    // picture.
    const bool isInside = seen.z > 0 && std::abs(seen.x - 0.5f) < 0.5f && std::abs(seen.y - 0.5f) < 0.5f;
    return isInside && Vantage::ShareOfDeadSeen(view.Object().Position(), {&part, 1}, person) > 0;
  };
  return static_cast<float>(std::ranges::count_if(kParts, isShown)) / static_cast<float>(std::size(kParts));
}

// Whether he lies with his feet towards the lens, which shortens him to soles and knees.
bool IsSeenFromSoles(const NpcController& person, const Camera& view) {
  constexpr float kLying = 0.6f;   // metres: his head is no higher than that over his feet
  constexpr float kEndOn = 0.82f;  // the cosine of the angle to his length
  const auto place = [&](HumanBone bone) { return person.animator->Bone(bone)->Position(); };
  const Vec3 feet = (place(HumanBone::LeftFoot) + place(HumanBone::RightFoot)) / 2;
  const Vec3 length = place(HumanBone::Head) - feet;
  // When his feet are nearer to the lens than his head, both directions point away from it and
  // their cosine nears 1; 0.82 allows about 35 degrees. Heights are dropped, so a camera above him
  // counts too.
  const Vec3 sight = place(HumanBone::Hips) - view.Object().Position();
  return length.y < kLying && Dot(Normalize(Flat(length)), Normalize(Flat(sight))) > kEndOn;
}

}  // namespace

FallWatch::FallWatch() {
  EngineNotifications::BehaviorAbleDie.Add(this, [this](IBehaviorAble* actor, HitType type) {
    auto* const person = actor->CurTransform().Find<NpcController>();
    if (type != HitType::Bullet || !person || person->invincible2All) return;
    fallen = person;
    // A film that already runs is taken as his; otherwise he counts as filmed once the state
    // KillCam is met.
    isFilmed = CameraBase::LiveStandIn() != nullptr;
    name = person->Object().name;
    shares.clear();
    looks = looksUntilLimp = 0;
    // The next three are starting values which the first reading replaces: no share is above 1,
    // and any height beats the infinities.
    least = 1;
    highest = -kInfinity;
    lowest = kInfinity;
    rise = fromSoles = 0;
    marks = {};
    isOver = false;
  });
  LastShot::Begun.Add(this, [this] { isOver = true; });
}

void FallWatch::Look() {
  const CameraBase* const film = CameraBase::LiveStandIn();
  const double now = Time().Now(TimeBase::Real);
  // Until the bullet has arrived, he only stands there.
  const bool isInFlight = MissionCtrl::CurrentState() == MissionState::KillCam;
  // This has to outlast the flight, since no look is taken before KillCam has passed.
  isFilmed = isFilmed || isInFlight;
  if (!fallen || !film || !isFilmed || isInFlight || isOver) return;
  // Done before the pause between looks is checked, because a short dip or jump could fall between
  // two of them.
  MeasureRise();
  if (now < nextLook) return;
  if (looks == 0) view = film->camera;
  // The first look fixes the camera. A different one later is a cut, which ends the record until
  // the next death.
  isOver = film->camera.Get() != view.Get();
  if (isOver) return;
  nextLook = now + kSecondsBetweenLooks;
  marks.Look(*fallen, kSecondsBetweenLooks);
  if (IsSeenFromSoles(*fallen, *film->camera)) fromSoles += kSecondsBetweenLooks;
  // The marks above go on, but the shares stop after 25 looks, about 2.5 s, and a man not limp by
  // then is reported with that time.
  if (looks == kMostLooks) return;
  ++looks;
  // Keeps the last look at which he was not yet limp: limp from the fourth on gives 3, reported as
  // 0.3 s.
  if (!fallen->IsLimp()) looksUntilLimp = looks;
  const float share = ShareShown(*fallen, *film->camera);
  least = std::min(least, share);
  shares += Format(" {0:f0}", share * kInPercent);
}

// Only what he does once he has come down counts: a blow may lift him.
void FallWatch::MeasureRise() {
  clip = fallen->curAnimId;
  constexpr float kDown = 0.5f;  // metres
  const Vec3 hips = fallen->animator->Bone(HumanBone::Hips)->Position();
  const SceneObject* const carrier = fallen->Object().Parent();  // a boat may rise with him
  const float height = carrier ? carrier->ToLocal(hips).y : hips.y;
  highest = std::max(highest, height);
  lowest = std::min(lowest, height);
  // Hips that sink from 1 m to 0.2 m and come back to 0.5 m give a rise of 0.3 m. If they have
  // sunk by no more than 0.5 m, nothing counts yet.
  if (highest - lowest > kDown) rise = std::max(rise, height - lowest);
}

void FallWatch::Report() const {
  // Without a look there is nothing to tell, and least would still claim 100 %.
  if (looks == 0) return;
  Log::Info(
      "fall: at least {0:f0} % of {1} are shown:{2}; he rises again by {3:f2} m; clip {4}, limp after {5:f1} s; "
      "seen from his soles for {6:f1} s",
      least * kInPercent, name, shares, rise, clip, static_cast<float>(looksUntilLimp) * kSecondsBetweenLooks,
      fromSoles);
  Log::Info(
      "fallen: {0} was on his head for {1:f1} s, upright on the ground for {2:f1} s, in others for {3:f1} s; at last "
      "{4:f2} m of air were below him, {5:f0} % of him in things, and he moved by {6:f1} m/s",
      name, marks.onHead, marks.sitting, marks.tangled, marks.repose.daylight, marks.repose.pierced * kInPercent,
      marks.speed);
}
