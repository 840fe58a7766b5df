#include "game/player/cameras/Consequence.h"

#include <algorithm>
#include <iterator>
#include <span>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/CatchUp.h"
#include "engine/base/Clock.h"
#include "engine/render/Light.h"
#include "engine/render/RenderWorld.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/HitInfo.h"
#include "game/combat/IHitAble.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/npc/NpcCollider.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcGroup.h"
#include "game/npc/Slump.h"
#include "game/npc/props/PropAlert.h"
#include "game/npc/props/PropBomb.h"
#include "game/npc/props/PropDecorate.h"
#include "game/npc/props/PropLoad.h"
#include "game/npc/vehicles/VehicleController.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/Foresight.h"
#include "game/player/cameras/KillLens.h"
#include "game/player/cameras/PlaceSearch.h"
#include "game/player/cameras/SceneryShapes.h"

namespace {

constexpr float kChest = 1;
constexpr float kCloseUpSeconds = 0.4f;
constexpr float kSecondsOfSpared = 1.4f;

// Of the dead, wherever he lies by now.
Vec3 ChestOf(const SceneObject& target) {
  const auto* const person = target.Find<NpcController>();
  const bool mayLie = person && person->animator && !person->IsAlive();
  return mayLie ? person->animator->Bone(HumanBone::Chest)->Position() : target.Position() + Vec3::Up * kChest;
}

SceneObject& ThingToWatch(const HitInfo& hit) {
  const PropBase* const danger = Foresight::DangerOf(hit);
  return danger ? danger->Object() : hit.hitAble->CurTransform();
}

// Of a sign that topples: what it says.
Vec3 MiddleOf(const SceneObject& thing) {
  const auto* const sign = thing.Find<PropAlert>();
  return (sign && sign->centerPoint ? *sign->centerPoint : thing).Position();
}

// At the height of the chest of whom it would strike.
Vec3 LandingOf(const SceneObject& load) {
  constexpr float kHighest = 30;
  const Vec3 place = load.Position();
  const auto ground = Vantage::Obstacle(place, -Vec3::Up, kHighest, LayerMask::Of({Layer_Scene}));
  return place - Vec3::Up * std::max(ground.value_or(0) - kChest, 0.0f);
}

}  // namespace

Consequence::Consequence(const HitInfo& hit, std::vector<Ref<SceneObject>> reached, std::function<void(Vec3)> strike,
                         KillLens& lens, CameraBase& camera)
    : thing(&ThingToWatch(hit)),
      reached(std::move(reached)),
      strike(std::move(strike)),
      opensWay(!Foresight::LastArrivals().empty()),
      lens(lens),
      camera(camera),
      struckAt(thing.Get() == &hit.hitAble->CurTransform() ? hit.point : thing->Position()),
      shot(Normalize(hit.direction)) {
  const auto* const part = dynamic_cast<const NpcCollider*>(hit.hitAble.Get());
  if (!part) {
    if (const auto* const decorated = thing->Find<PropDecorate>()) spared = decorated->spares;
    return;
  }
  NpcController& person = *part->GetNpcCtrl();
  VehicleController* const vehicle = person.CurVehicle();
  if (vehicle && !IsUpright(*person.animator)) {
    if (vehicle->IsCar()) car = vehicle;
    LightUpDriver(person, hit.point);
  } else {
    struck = &person;
    hasSat = !IsUpright(*person.animator);
  }
}

Consequence::~Consequence() {
  Time().Release(camera);
  Destroy(lamp);
}

void Consequence::LightUpDriver(const NpcController& person, Vec3 pane) {
  constexpr float kRange = 1.7f;
  constexpr float kByDay = 0.9f;
  constexpr float kByNight = 2.2f;
  constexpr Color kColor{1, 0.88f, 0.72f, 1};
  constexpr float kTowardsPane = 0.6f;
  constexpr float kOverHim = 0.25f;
  SceneObject* const head = person.BoneNode(HumanBone::Head);
  if (!head) return;
  lamp = &head->AddChild("Lamp behind a pane");
  lamp->SetPosition(Lerp(head->Position(), pane, kTowardsPane) + Vec3::Up * kOverHim);
  Light& light = lamp->Add<Light>();
  light.kind = LightKind::Point;
  light.color = kColor;
  light.range = kRange;
  light.intensity = Lerp(kByDay, kByNight, Rendering().atmosphere.lamps);
}

void Consequence::Begin(Vec3 seenAt) {
  viewPoint = lens.ViewPoint();
  if (struck) {
    Framing::ClearForeground(lens.Position(), *struck);
  } else {
    place = PlaceToWatch();
  }
  for (const Ref<SceneObject>& one : reached) heightsAtFirst.push_back(one ? one->Position().y : 0);
  if (const MissionCtrl* const mission = MissionCtrl::Current()) {
    std::ranges::copy_if(mission->AllPropList, std::back_inserter(untouched),
                         [](const Ref<PropBase>& one) { return one && !one->IsTrigger(); });
  }
  std::exchange(strike, {})(seenAt);
}

// The thing, wherever it falls, and those whom it will reach. For a stage hand stands the load that the mission is
// about: where it will come down. Who was struck has been seen by then.
std::vector<Framing::Ball> Consequence::Subject() const {
  constexpr float kRadius = 0.9f;
  constexpr float kRadiusOfBoat = 1.7f;
  constexpr float kBeforeCar = 2.5f;  // metres: what it may crash into
  constexpr float kLongVehicle = 8;   // a train, of which one would see but a door
  if (spared && isAfar) return {{ChestOf(*spared), kRadius}};
  const bool isOverHim = struck && isAfar;
  std::vector<Framing::Ball> subject;
  constexpr float kFarFallen = 1.5f;  // whom a sign has struck off a rope is soon far below it
  if (!hasDone && !hasLeftIt && !isOverHim && !(isAfar && HasAnyFallen(kFarFallen))) {
    subject.push_back({HasBegun() && thing ? MiddleOf(*thing) : struckAt, kRadius});
  }
  for (const Ref<PropBase>& one : untouched) {
    if (isOverHim && IsFallingLoad(one)) subject.push_back({one->Object().Position(), kRadius});
  }
  const MissionCtrl* const mission = MissionCtrl::Current();
  const SceneObject* const load =
      mission && mission->backdrop && mission->backdrop->Find<PropBase>() ? mission->backdrop.Get() : nullptr;
  if (load && std::ranges::any_of(reached, Foresight::IsUnseen)) subject.push_back({LandingOf(*load), kRadius});
  if (car) {
    const Vec3 half = car->Object().Forward() * (WatchedDeed::SizeOf(car->Object()) / 2);
    const Vec3 middle = car->Object().Position() + Vec3::Up * kChest;
    subject.push_back({middle - half, kRadius});
    subject.push_back({middle + half + car->Object().Forward() * kBeforeCar, kRadius});
  }
  const bool isInPair = isOverHim && PullsWithOneOther();
  if (isInPair) subject.push_back({ChestOf(struck->Object()), kRadius});
  for (const Ref<SceneObject>& one : reached) {
    const bool isSeen = one && !Foresight::IsUnseen(one) && !(isOverHim && one.Get() == &struck->Object());
    if (!isSeen) continue;
    const float length = one->Find<VehicleController>() ? WatchedDeed::SizeOf(*one) : 0;
    if (length > kLongVehicle) subject.push_back({ChestOf(*one) - one->Forward() * (length / 2), kRadius});
    const Vec3 end = one->Forward() * (length > kLongVehicle ? length / 2 : 0);
    subject.push_back({ChestOf(*one) + end, isInPair ? kRadiusOfBoat : kRadius});
  }
  if (subject.empty()) subject.push_back({struck ? ChestOf(struck->Object()) : struckAt, kRadius});
  return subject;
}

// Low and near the first of them, with the thing above him.
Vec3 Consequence::PlaceToWatch() {
  constexpr float kNearest = 4.5f;
  constexpr float kRoomForNext = 1.5f;
  constexpr float kFarthest = 11;
  constexpr float kDistanceBySpan = 0.9f;
  constexpr float kTurns[] = {0, 30, -30, 60, -60, 90, -90, 130, -130};  // degrees, from where one has seen the hit
  constexpr float kElevations[] = {9, 17, 30};
  constexpr float kFromBelow[] = {-22, -34};  // one who stands high over the thing is watched from between the two
  constexpr float kHighOverIt = 4;
  constexpr float kDistanceFromBelow = 1.4f;
  constexpr float kCostOfDegree = 0.003f;
  constexpr float kCostOfHidden = 2;
  constexpr float kCostOfForeground = 1.5f;  // a parasol, over which one would look
  constexpr float kSlope = 0.5f;             // from the picture's middle to its upper edge, one metre before the lens
  constexpr float kRow = 7;                  // of drums: from one end, one wouldn't see the other
  constexpr float kInFront = 0.8f;           // or the thing would hide itself
  std::vector<Framing::Ball> subject = Subject();
  Vec3 middle = subject.back().center;
  float span = 0;
  for (const Framing::Ball& one : subject) span = std::max(span, Distance(one.center, middle));
  if (span > kRow) middle = Framing::MeanOf(subject);
  const float nearest = std::min(kNearest + kRoomForNext * static_cast<float>(reached.size() - 1), kFarthest);
  const auto* const trusted = thing ? thing->Find<PropDecorate>() : nullptr;
  const bool standsHigh = trusted && !trusted->fells.empty() && middle.y - subject.front().center.y > kHighOverIt;
  const float metres = Clamp((standsHigh ? kDistanceFromBelow : kDistanceBySpan) * span, nearest, kFarthest);
  if (!hasDone && !hasLeftIt && !isAfar) subject.front().center -= shot * kInFront;
  ShapeSceneryAround(middle, metres + span);
  // Who walks free shows her face.
  const SceneObject* const free = spared ? spared.Get() : hasDone ? reached.back().Get() : nullptr;
  const Quat towardsCamera = Quat::LookRotation(free ? Flat(free->Forward()) : Flat(lens.Position() - middle));
  std::vector<PlaceSearch::Candidate> candidates;
  const std::span<const float> elevations = standsHigh ? std::span<const float>(kFromBelow) : kElevations;
  for (const float degrees : kTurns) {
    for (const float elevation : elevations) {
      const Vec3 from = middle + towardsCamera * Quat::Euler(-elevation, degrees, 0) * Vec3::Forward * metres;
      const float worth = 1 - kCostOfDegree * (std::abs(degrees) + std::abs(elevation));
      if (Vantage::HasRoom(from)) candidates.push_back({from, worth});
    }
  }
  using Candidate = PlaceSearch::Candidate;
  const auto best = PlaceSearch::Best(
      candidates, -kInfinity,
      {[&](Candidate& one) { one.worth -= kCostOfHidden * (1 - Vantage::ShareSeen(one.place, subject)); },
       [&](Candidate& one) {
         const float nearer = Vantage::ShareOfForeground(one.place, middle, kSlope, lens.Aspect());
         one.worth -= kCostOfForeground * std::min(nearer, 1.0f);
       },
       [&](Candidate& one) {
         if (hasLeftIt && FilmStar{middle}.IsBehindSmoke(one.place)) one.worth -= kCostOfHidden;
       }});
  const Vec3 from = best ? best->place : lens.Position();
  const bool leadsToOthers = Dot(Cross(Vec3::Up, from - middle), Framing::MeanOf(subject) - middle) > 0;
  turn = leadsToOthers ? -1.0f : 1.0f;
  return from;
}

bool Consequence::Film(float seconds) {
  secondsShown += seconds;
  if (deed) secondsSinceDeed += seconds;
  KeepPace();
  if (!StaysNear()) {
    FilmFromAfar(seconds);
  } else if (struck) {
    FollowStruck(seconds);
  } else {
    constexpr float kZoom = 0.15f;  // a second: what is broken for good doesn't move
    lens.SetFieldOfView(lens.FieldOfView() * (1 - kZoom * std::min(seconds, 1.0f)));
    lens.LookAt(lens.Position(), viewPoint, 0, seconds);
  }
  constexpr float kSecondsOfBreak = 0.9f;  // then the player wants his scope: the way may not be clear yet
  constexpr float kSecondsOfFall = 1.7f;
  if (opensWay) return secondsShown < (struck ? kSecondsOfFall : spared ? kSecondsOfSpared : kSecondsOfBreak);
  const MissionState state = MissionCtrl::CurrentState();
  return StillHappens() || WatchArrival() || state == MissionState::KillCam || state == MissionState::Pass;
}

// One sees it break in slow motion, but waits for nothing: what only slips before it falls, does so at once.
void Consequence::KeepPace() {
  constexpr float kSecondsToFullPace = 0.8f;
  constexpr float kSlowest = 0.08f;
  constexpr float kSlowestOnPerson = 0.5f;  // he recoils before one's eyes, and is seen falling after the cut
  constexpr float kSlow = 0.5f;             // metres a second
  constexpr float kPaceOfBlast = 0.25f;
  constexpr float kPaceOfRelief = 0.9f;
  const float share = isAfar && speed < kSlow ? 1 : Clamp01(secondsShown / kSecondsToFullPace);
  const float pace = Lerp(struck ? kSlowestOnPerson : kSlowest, 1, share * share);
  const bool isBlast = deed && deed->IsBlast() && !deed->IsRunOver();
  const float fastest = isBlast ? kPaceOfBlast : spared ? kPaceOfRelief : 1;
  Time().Slow(camera, std::min(pace, fastest));
}

bool Consequence::StaysNear() const {
  constexpr float kLongestFall = 2;
  constexpr float kLongestFallOfSitter = 1.1f;
  if (isAfar || secondsShown < kCloseUpSeconds) return !isAfar;
  if (opensWay) return !spared;
  return struck && secondsShown < (hasSat ? kLongestFallOfSitter : kLongestFall) && !HasSpread();
}

bool Consequence::IsFallingLoad(const Ref<PropBase>& one) {
  constexpr float kInPicture = 7;  // metres
  return one && one->IsTrigger() && dynamic_cast<const PropLoad*>(one.Get()) &&
         Distance(one->Object().Position(), LandingOf(one->Object())) < kInPicture;
}

bool Consequence::HasSpread() const {
  constexpr float kFallen = 0.3f;
  const auto hasGoneOff = [](const Ref<PropBase>& one) {
    return one && one->IsTrigger() && (IsFallingLoad(one) || !dynamic_cast<const PropLoad*>(one.Get()));
  };
  if (std::ranges::any_of(untouched, hasGoneOff)) return true;
  for (std::size_t i = 0; i < heightsAtFirst.size(); ++i) {
    const auto* const person = reached[i] ? reached[i]->Find<NpcController>() : nullptr;
    const bool isOther = person && person != struck.Get();
    if (isOther && (!person->IsAlive() || reached[i]->Position().y < heightsAtFirst[i] - kFallen)) return true;
  }
  return false;
}

// What he has let go of drags the other away: without him in the picture, one wouldn't know why.
bool Consequence::PullsWithOneOther() const {
  constexpr float kRope = 14;  // metres
  constexpr int kBoth = 2;
  return struck && reached.size() == kBoth && std::ranges::all_of(reached, [this](const Ref<SceneObject>& one) {
           const auto* const group = one ? one->FindAbove<NpcGroup>() : nullptr;
           return group && Distance(one->Position(), struck->Object().Position()) < kRope;
         });
}

bool Consequence::HasAnyFallen(float metres) const {
  for (std::size_t i = 0; i < std::min(reached.size(), heightsAtFirst.size()); ++i) {
    if (reached[i] && reached[i]->Position().y < heightsAtFirst[i] - metres) return true;
  }
  return false;
}

void Consequence::FilmFromAfar(float seconds) {
  constexpr float kShareOfPicture = 0.85f;
  constexpr float kWidest = 68;
  constexpr float kGazeSpeed = 7;
  const bool isCut = !std::exchange(isAfar, true);
  if (isCut && (struck || spared)) place = PlaceToWatch();
  secondsAfar += seconds;
  LeaveSmoke();
  const std::vector<Framing::Ball> subject = Subject();
  if (isCut) heightFromAfar = subject.back().center.y;
  if (!isCut) GoRound(subject.back().center, seconds);
  const Vec3 middle = Framing::MiddleOf(subject, place);
  const float followed = isCut ? 1 : CatchUpShare(kGazeSpeed, seconds);
  viewPoint = Lerp(viewPoint, middle, followed);
  const float needed =
      Framing::FieldOfViewFor(subject, place, Quat::LookRotation(viewPoint - place), lens.Aspect(), kShareOfPicture);
  const float wanted = Clamp(needed, lens.usualFieldOfView, kWidest);
  lens.SetFieldOfView(Lerp(lens.FieldOfView(), wanted, followed));
  lens.LookAt(place, viewPoint, 0, seconds);
}

void Consequence::LeaveSmoke() {
  constexpr float kSecondsOfBlast = 0.9f;
  const auto* const drum = thing ? thing->Find<PropBomb>() : nullptr;
  if (hasLeftIt || deed || !drum || !drum->IsTrigger() || secondsAfar < kSecondsOfBlast) return;
  const auto isLeft = [](const Ref<SceneObject>& one) {
    const auto* const person = one ? one->Find<NpcController>() : nullptr;
    return person && person->IsAlive() && !person->invincible2All;
  };
  std::vector<Ref<SceneObject>> left;
  std::ranges::copy_if(reached, std::back_inserter(left), isLeft);
  if (left.empty()) return;
  hasLeftIt = true;
  reached = std::move(left);
  place = PlaceToWatch();
  viewPoint = Framing::MiddleOf(Subject(), place);
}

bool Consequence::HasShownDeed() const {
  constexpr float kSecondsOfBlast = 0.55f;
  constexpr float kSecondsToPass = 0.58f;   // from near by, one would see what rolls over him go through him
  constexpr float kHigh = 3;                // metres above whatever is below him
  constexpr float kSecondsInTheAir = 0.5f;  // before one falls with him
  if (!deed || !deed->target) return true;
  if (spared) return secondsShown > kSecondsOfSpared;
  if (deed->IsRunOver()) return secondsSinceDeed > kSecondsToPass;
  if (deed->IsBlast()) return secondsSinceDeed > kSecondsOfBlast;
  const bool isInTheAir = isAfar && deed->Person() &&
                          !Vantage::Obstacle(ChestOf(*deed->target), -Vec3::Up, kHigh, LayerMask::Of({Layer_Scene}));
  return isInTheAir ? secondsSinceDeed > kSecondsInTheAir : secondsShown > kCloseUpSeconds;
}

// The picture grows from where the bullet has struck him to all of him, and sinks with him.
void Consequence::FollowStruck(float seconds) {
  constexpr float kStepBack = 1.3f;  // metres
  constexpr float kSecondsBack = 0.9f;
  constexpr float kOverHips = 0.6f;
  constexpr float kSinkingSpeed = 5;
  constexpr float kGazeSpeed = 14;
  constexpr float kLensSpeed = 9;
  constexpr float kHead = 0.25f;
  constexpr float kLimb = 0.15f;
  constexpr float kShareOfPicture = 0.8f;
  constexpr float kWidest = 60;
  const auto at = [this](HumanBone bone) { return struck->animator->Bone(bone)->Position(); };
  const Vec3 hips = at(HumanBone::Hips);
  const Vec3 here = lens.Position();
  const Vec3 back =
      Normalize(Flat(here - hips)) * (secondsShown < kSecondsBack ? kStepBack / kSecondsBack * seconds : 0);
  const Vec3 down = Vec3::Up * (std::min(hips.y + kOverHips - here.y, 0.0f) * CatchUpShare(kSinkingSpeed, seconds));
  const Vec3 next = here + back + down;
  const Vec3 eye = Vantage::HasRoom(next) && Vantage::IsFree(next, hips) ? next : here;
  const float legs = Clamp01(secondsShown / kSecondsBack);
  const Framing::Ball body[] = {{at(HumanBone::Head), kHead},
                                {hips, kLimb},
                                {Lerp(hips, at(HumanBone::LeftFoot), legs), kLimb},
                                {Lerp(hips, at(HumanBone::RightFoot), legs), kLimb}};
  viewPoint = Lerp(viewPoint, Framing::MiddleOf(body, eye), CatchUpShare(kGazeSpeed, seconds));
  const float needed =
      Framing::FieldOfViewFor(body, eye, Quat::LookRotation(viewPoint - eye), lens.Aspect(), kShareOfPicture);
  lens.SetFieldOfView(Lerp(lens.FieldOfView(), std::min(needed, kWidest), CatchUpShare(kLensSpeed, seconds)));
  lens.LookAt(eye, viewPoint, 0, seconds);
}

// And nearer: a load that only slips at first would leave the picture without any movement. With whoever falls, it
// sinks to the ground: from above he would be a dot.
void Consequence::GoRound(Vec3 middle, float seconds) {
  constexpr float kHighest = 2.5f;  // metres over him
  constexpr float kSinking = 7;     // how eagerly, per second
  constexpr float kClearance = 0.6f;
  const float above = place.y - middle.y;
  if (above > kHighest && middle.y < heightFromAfar - kHighest / 2) {
    const Vec3 lower = place - Vec3::Up * ((above - kHighest) * CatchUpShare(kSinking, Time().Delta()));
    if (Vantage::HasRoom(lower) && Vantage::IsDrawnFree(place, lower - Vec3::Up * kClearance)) place = lower;
  }
  constexpr float kDegrees = 9;      // a second
  constexpr float kApproach = 0.2f;  // of the way, a second
  constexpr float kNearest = 4;      // metres
  const float approach = Distance(place, middle) > kNearest ? kApproach * std::min(seconds, 1.0f) : 0;
  const Vec3 next = middle + Quat::Euler(0, turn * kDegrees * seconds, 0) * (place - middle) * (1 - approach);
  if (Vantage::HasRoom(next) && Vantage::IsFree(next, middle)) place = next;
}

// A load slips before it falls, and hangs there for a moment. Of one man one has seen enough once he lies.
bool Consequence::StillHappens() {
  constexpr float kLongestPause = 3.2f;
  constexpr float kLongestPauseOfDead = 0.8f;
  constexpr float kLongest = 6;
  constexpr float kSlowest = 0.05f;  // metres a second
  Vec3 sum;
  for (const Framing::Ball& one : Subject()) sum += one.center;
  speed = Distance(std::exchange(lastSum, sum), sum) / std::max(Time().Delta(), Clock::kStepLength / 100);
  const bool isMoving = speed > kSlowest;
  secondsStill = isMoving ? 0 : secondsStill + Time().Delta();
  const bool isOneMan = reached.size() == 1 && (!thing || !reached.front() || thing->IsBelow(*reached.front()));
  return secondsStill < (isOneMan ? kLongestPauseOfDead : kLongestPause) && secondsShown < kLongest;
}

// One picture shows them all, or one waits for them in play.
bool Consequence::WatchArrival() {
  constexpr float kLongest = 10;        // seconds of the whole film
  constexpr float kFarthestApart = 30;  // metres
  if (hasDone) return secondsShown < kLongest;
  std::vector<Ref<SceneObject>> left = Foresight::LastArrivals();
  hasDone = !left.empty() && std::ranges::all_of(left, [&](const Ref<SceneObject>& one) {
    return Distance(one->Position(), left.front()->Position()) < kFarthestApart;
  });
  if (!hasDone) return false;
  reached = std::move(left);
  place = PlaceToWatch();
  viewPoint = Framing::MiddleOf(Subject(), place);
  return true;
}
