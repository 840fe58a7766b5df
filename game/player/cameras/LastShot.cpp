#include "game/player/cameras/LastShot.h"

#include <algorithm>
#include <span>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/CatchUp.h"
#include "engine/render/MeshRenderer.h"
#include "engine/tween/TweenAnimation.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/GameManager.h"
#include "game/effects/PostEffect_Bokeh.h"
#include "game/npc/LetFall.h"
#include "game/npc/NpcController.h"
#include "game/npc/RestingLimbs.h"
#include "game/player/cameras/Keepsake.h"
#include "game/player/cameras/LastTouch.h"
#include "game/player/cameras/LastWord.h"
#include "game/player/cameras/LyingFigure.h"
#include "game/player/cameras/SetDressing.h"
#include "game/player/cameras/Vantage.h"

namespace {

using Extent = LastShotPlace::Extent;

// Of half the picture, with the place above him: the first at which he fits. Who hangs over a rail is as tall as it.
constexpr float kBelow[] = {0.34f, 0.2f, 0.06f};
constexpr float kBelowCompany[] = {0.5f, 0.38f};  // who is to stand behind him
// From higher up: in the middle, he would leave the picture nothing but a floor.
constexpr float kBelowPlace[] = {0.64f, 0.5f, 0.34f, 0.2f, 0.06f};
constexpr float kBelowIfHanging = -0.1f;
constexpr float kHighestLyingTrunk = 0.65f;  // over his feet

constexpr float kDefocus = 0.2f;
constexpr float kLastDrift = 5.5f;
constexpr float kDriftWithCompany = 2;  // who or what is behind him stays in the picture
constexpr float kLastDriftStart = 1.5f;
constexpr float kSecondsToComeNear = 2.4f;  // for as long as one sees him: a still picture would be dull
constexpr float kSharpnessOfStop = 1.6f;
constexpr float kSecondsOfGlide = 1.9f;
constexpr float kWiderBeforeBackdrop = 0.18f;
constexpr float kLastDriftLookAhead = 2;  // seconds
constexpr float kFollowSpeed = 6;
constexpr float kSecondsUntilNextLook = 0.8f;
constexpr float kFromHeadOfBust = 0.3f;
constexpr HumanBone kEnds[] = {HumanBone::Head, HumanBone::LeftHand, HumanBone::RightHand, HumanBone::LeftFoot,
                               HumanBone::RightFoot};
constexpr HumanBone kEndsOfBust[] = {HumanBone::Head, HumanBone::LeftUpperArm, HumanBone::RightUpperArm,
                                     HumanBone::Hips};

std::span<const HumanBone> Ends(Extent extent) {
  if (extent == Extent::Bust) return kEndsOfBust;
  return kEnds;
}

float HeadingOfCarrier(const NpcController& person) {
  const SceneObject* const carrier = person.Object().Parent();
  return carrier ? carrier->Rotation().EulerAngles().y : 0;
}

Vec3 PlaceOfCarrier(const NpcController& person) {
  const SceneObject* const carrier = person.Object().Parent();
  return carrier ? carrier->Position() : Vec3::Zero;
}

// Of his head, the crown.
Vec3 EndAt(const NpcController& person, HumanBone bone) {
  constexpr float kToCrown = 0.22f;
  const Vec3 place = person.animator->Bone(bone)->Position();
  return bone == HumanBone::Head ? place + PointsTo(person, bone, Vec3::Up) * kToCrown : place;
}

// Or a boat at anchor would roll away from below him.
void StillDeck(const NpcController& person) {
  for (const SceneObject* above = person.Object().Parent(); above; above = above->Parent()) {
    for (TweenAnimation* const swell : above->FindAll<TweenAnimation>()) swell->Pause();
  }
}

}  // namespace

LastShot::LastShot(NpcController& person, CameraBase& camera, const LastShotPlace& place)
    : person(&person),
      camera(&camera),
      lens(&camera.Object().FindOrAdd<PostEffect_Bokeh>()),
      extent(place.extent),
      watched(Watched()),
      offset(place.place - watched),
      leastSize(place.size),
      carrierHeading(HeadingOfCarrier(person)),
      carrierPlace(PlaceOfCarrier(person)),
      hasCompany(LastWord::IsAwaited()) {
  FrameHim();
  ChooseDrift();
  drift = wantedDrift;
  nextLook = kSecondsUntilNextLook;
  LightUp(person, camera, watched, offset);
  StillDeck(person);
}

// He must fit at last, too.
void LastShot::FrameHim() {
  constexpr float kStep = 1.07f;
  constexpr float kMostGrowth = 2.2f;
  constexpr float kMostForCompany = 1.12f;
  constexpr float kMostForBackdrop = 1.6f;
  constexpr float kHigh = 0.33f;  // for each metre aside
  constexpr float kHighest = 0.8f;
  const float above = offset.y / Length(Flat(offset));
  const bool isHigh = above > kHigh && above < kHighest;
  const std::span<const float> heights = hasCompany ? std::span<const float>(kBelowCompany)
                                         : isHigh   ? std::span<const float>(kBelowPlace)
                                                    : std::span<const float>(kBelow);
  const auto fits = [&] {
    Pan();
    return std::ranges::any_of(heights, [this](float wanted) {
      below = wanted;
      return IsWholeInView();
    });
  };
  left = 0;
  const auto widen = [&] {
    for (size = leastSize; !fits() && size < kMostGrowth * leastSize;) size *= kStep;
  };
  widen();
  // For a hand or a foot right before the lens he needn't be small.
  constexpr float kMostForLimbs = 1.6f;
  if (extent == Extent::Whole && size > kMostForLimbs * leastSize && !LyingFigure(*person).IsSitting()) {
    const Vec3 place = watched + offset;
    extent = Extent::Bust;
    watched = Watched();
    offset = place - watched;
    widen();
  }
  // The legs of who sits come towards the lens.
  if (!IsWholeInView()) below = LyingFigure(*person).IsSitting() ? heights.back() : heights.front();
  const float largestForCompany = kMostForCompany * size;
  for (; hasCompany && !HasRoomForCompany() && size < largestForCompany; Pan()) size *= kStep;
  const float nearest = size;
  for (; !HasRoomForBackdrop() && size < kMostForBackdrop * nearest; Pan()) size *= kStep;
  if (!HasRoomForBackdrop()) size = nearest;
  atLast = ViewFromPlace();
}

void LastShot::GlideFrom(Vec3 eye, Quat gaze, float fieldOfView) {
  constexpr float kFarthestRound = 80;  // degrees
  constexpr float kNearest = 0.9f;      // metres
  constexpr float kMostForeground = 0.04f;
  constexpr float kPartsOfWay[] = {0.2f, 0.4f, 0.6f, 0.8f};
  if (hasMoved || LastWord::IsAwaited() || Keepsake::IsAwaited(*person)) return;
  glide = {eye - watched, gaze, fieldOfView};
  person->Object().FindOrAdd<RestingLimbs>().secondsToSink = 0.5f;
  const auto isClear = [&, before = eye](float part) mutable {
    const Vec3 place = watched + OffsetOnGlide(part);
    return Length(place - watched) > kNearest && Vantage::HasRoom(place) &&
           Vantage::IsFree(std::exchange(before, place), place) &&
           LastShotPlace::ShareOfForeground(place, watched, size) < kMostForeground;
  };
  if (Angle(Flat(glide->offset), Flat(offset)) > kFarthestRound || !std::ranges::all_of(kPartsOfWay, isClear)) {
    return glide.reset();
  }
  approach = {};
  since = Framing::Since::Before;
  blur = lens->defocus / kDefocus;
}

// Round him, and not past him.
Vec3 LastShot::OffsetOnGlide(float part) const {
  return Normalize(Lerp(Normalize(glide->offset), Normalize(offset), part)) *
         Lerp(Length(glide->offset), Length(offset), part);
}

LastShot::View LastShot::ViewFromPlace() const {
  const MissionCtrl* const mission = MissionCtrl::Current();
  const bool keepsDistance = mission && mission->backdrop;  // or its sign would leave the picture
  const Vec3 fromHim = OffsetOnWay(left);
  const float wider = std::max(approach.wider * left, keepsDistance ? kWiderBeforeBackdrop : 0);
  const float slope = size * (1 + wider) * LastShotPlace::kHalfHeight / Length(fromHim);
  const Vec3 angles = Quat::LookRotation(-fromHim).EulerAngles();
  const float feet = person->animator->Bone(HumanBone::LeftFoot)->Position().y;
  const float wanted = watched.y - feet < kHighestLyingTrunk ? below : kBelowIfHanging;
  const float lowered = wanted * Length(Flat(fromHim)) / Length(fromHim);  // from above there is no horizon
  return {Quat::Euler(angles.x - Degrees(std::atan(lowered * slope)), angles.y + pan, 0), slope};
}

// He lies across the middle.
void LastShot::Pan() {
  const Vec3 fromHim = OffsetOnWay(left);
  if (fromHim.y > Length(Flat(fromHim))) return;  // looking down, it would only turn the picture
  const Quat level = Quat::LookRotation(-Flat(fromHim));
  float first = kInfinity;
  float last = -kInfinity;
  for (const HumanBone bone : Ends(extent)) {
    const Vec3 part = Inverse(level) * (EndAt(*person, bone) - watched - fromHim);
    if (part.z <= 0) continue;
    first = std::min(first, part.x / part.z);
    last = std::max(last, part.x / part.z);
  }
  if (first <= last) pan = Degrees(std::atan((first + last) / 2));
}

// Neither his head nor a hand or a foot may touch the frame; of a bust, only his head.
bool LastShot::IsWholeInView() const {
  constexpr float kFrame = 0.92f;
  constexpr float kMargin = 0.08f;  // metres: a hat, or a shoe
  const View view = ViewFromPlace();
  const std::span<const HumanBone> ends = Ends(extent);
  return std::ranges::all_of(extent == Extent::Bust ? ends.first(1) : ends, [&](HumanBone bone) {
    const Vec3 part = Inverse(view.rotation) * (EndAt(*person, bone) - watched - offset);
    const float reach = kFrame * view.slope * part.z;
    return part.z > 0 && std::abs(part.y) < reach - kMargin &&
           std::abs(part.x) < reach * camera->camera->Aspect() - kMargin;
  });
}

// For one who stands right behind him. Nobody can in a picture from above.
bool LastShot::HasRoomForCompany() const {
  constexpr float kBehind = 4.6f;  // metres: he is to look smaller
  constexpr float kFrame = 0.93f;
  constexpr float kHeight = 2.15f;
  if (offset.y > Length(Flat(offset))) return true;
  const View view = ViewFromPlace();
  const Vec3 crown = Normalize(-Flat(offset)) * kBehind + Vec3::Up * kHeight;
  const Vec3 seen = Inverse(view.rotation) * (crown - offset);
  return seen.y < kFrame * view.slope * seen.z;
}

// A sign can't be read without its end.
bool LastShot::HasRoomForBackdrop() const {
  constexpr float kWidest = 14;  // metres: of a house, a part will do
  constexpr float kFrame = 0.94f;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission || !mission->backdrop) return true;
  const View view = ViewFromPlace();
  const float reach = kFrame * view.slope * camera->camera->Aspect();
  for (const MeshRenderer* const part : mission->backdrop->FindAllBelow<MeshRenderer>()) {
    const Bounds bounds = part->WorldBounds();
    if (Length(Flat(bounds.Size())) > kWidest) return true;
    for (const Vec3 corner : {bounds.min, bounds.max, Vec3{bounds.min.x, bounds.min.y, bounds.max.z},
                              Vec3{bounds.max.x, bounds.min.y, bounds.min.z}}) {
      const Vec3 seen = Inverse(view.rotation) * (corner - watched - offset);
      if (seen.z > 0 && std::abs(seen.x) > reach * seen.z) return false;
    }
  }
  return true;
}

Vec3 LastShot::Watched() const {
  return extent == Extent::Bust ? LyingFigure::TrunkOf(*person, kFromHeadOfBust) : LyingFigure::TrunkOf(*person);
}

// On a ship that turns, or in a balloon that sinks, the camera is on board.
void LastShot::GoWithCarrier() {
  const float heading = HeadingOfCarrier(*person);
  offset = Quat::Euler(0, heading - std::exchange(carrierHeading, heading), 0) * offset;
  const Vec3 place = PlaceOfCarrier(*person);
  watched += place - std::exchange(carrierPlace, place);
}

bool LastShot::Film(float passed) {
  if (!person) return false;
  const bool isFirst = std::exchange(isNew, false);
  if (isFirst) {
    Begun(*person);
    LastTouch::Begin(*person, watched + offset, since == Framing::Since::Cut);
  }
  const auto view = [&] {
    return Keepsake::View{watched + offset, atLast.rotation, atLast.slope, camera->camera->Aspect()};
  };
  // What he has dropped lies where it has fallen, if one has seen it fall.
  if (since == Framing::Since::Cut) {
    if (isFirst) KeepBehind(*person, watched + offset);
    if (hasCompany && !LastWord::Give(*person, view())) {
      hasCompany = false;
      FrameHim();
    }
    Keepsake::Lay(*person, view());
    Keepsake::ClearHats(*person, view());
    SetDressing::ShadeThings(*person);
  }
  seconds += passed;
  GoWithCarrier();
  const auto* const tableau = person->Object().Find<Tableau>();
  const bool isInPlace = !tableau || !tableau->IsComingDown();
  if (isInPlace) watched = Lerp(watched, Watched(), CatchUpShare(kFollowSpeed, passed));
  drift = Lerp(drift, wantedDrift, CatchUpShare(kLastDriftStart, passed));
  offset = Quat::Euler(0, drift * passed, 0) * offset;
  constexpr float kSecondsUntilNextWatch = 0.1f;
  nextWatch -= passed;
  if (nextWatch <= 0) {
    nextWatch = kSecondsUntilNextWatch;
    Bystanders::HoldBack(*person, watched + offset);
  }
  nextLook -= passed;
  if (nextLook <= 0) {
    nextLook = kSecondsUntilNextLook;
    // What only flies past, as a piece of a wreck does, is gone at the second look.
    constexpr float kSecondsUntilSecondLook = 0.3f;
    const bool isHidden = LyingFigure(*person).ShareSeen(watched + offset) < LastShotPlace::kLeastOfHimSeen / 2;
    if (std::exchange(wasHidden, isHidden) && isHidden) {
      lens->defocus = 0;
      return false;
    }
    if (isHidden) nextLook = kSecondsUntilSecondLook;
    if (wantedDrift != 0) ChooseDrift();
  }

  const auto show = [&](float partOfWay) {
    left = partOfWay;
    if (isInPlace) Pan();
    const View view = ViewFromPlace();
    camera->SetFieldOfView(2 * Degrees(std::atan(view.slope)));
    camera->Object().SetPose(watched + OffsetOnWay(left), view.rotation);
  };
  // The camera comes nearer: whom the picture holds at last may stay.
  show(0);
  if (!glide) {
    Framing::CloseSet(*camera->camera, person->Object(), since);
    if (since == Framing::Since::Cut) {
      bystanders.Return(*person, view());
      ChooseApproach();
    }
    since = Framing::Since::Before;
  }
  // It stays as it is: one would see no reason why a background went out of focus.
  if (isFirst) {
    wantedBlur = IsBackdropFar() ? 1 : 0;
    if (!glide) blur = wantedBlur;
  }
  show(std::pow(1 - Clamp01(seconds / kSecondsToComeNear), kSharpnessOfStop));
  if (glide) {
    const float share = SmoothStep(seconds / kSecondsOfGlide);
    camera->Object().SetPose(watched + OffsetOnGlide(share), Slerp(glide->gaze, camera->Object().Rotation(), share));
    camera->SetFieldOfView(Lerp(glide->fieldOfView, camera->FieldOfView(), share));
    Framing::CloseSet(*camera->camera, person->Object(), Framing::Since::Before);
  }
  Focus(passed);
  Print(*camera, EndAt(*person, HumanBone::Head), glide ? seconds / kSecondsOfGlide : 1);
  return true;
}

// It goes on as long as nothing comes between the two.
void LastShot::ChooseDrift() {
  const LyingFigure figure(*person);
  const Vec3 eye = watched + offset;
  const float crossed = figure.ShareCrossed(eye);
  const float foreground = LastShotPlace::ShareOfForeground(eye, watched, size);
  const float covered = figure.ShareOfFaceCovered(eye);
  const auto placeAfter = [&](float degrees, float time) {
    return watched + Quat::Euler(0, degrees * time, 0) * offset;
  };
  // A post is so thin that it may stand between here and there.
  const auto staysInSight = [&](float degrees) {
    constexpr int kSteps = 8;
    for (int step = 1; step <= kSteps; ++step) {
      if (figure.ShareSeen(placeAfter(degrees, kLastDriftLookAhead * step / kSteps)) < 1) return false;
    }
    return true;
  };
  const auto isGood = [&](float degrees) {
    const Vec3 place = placeAfter(degrees, kLastDriftLookAhead);
    return Vantage::HasRoom(place) && staysInSight(degrees) && figure.ShareOfFaceCovered(place) <= covered &&
           figure.ShareCrossed(place) <= crossed &&
           LastShotPlace::ShareOfForeground(place, watched, size) <= foreground;
  };
  if (wantedDrift != 0) {
    if (!isGood(wantedDrift)) wantedDrift = 0;
    return;
  }
  const float fastest = hasCompany || Keepsake::IsAwaited(*person) ? kDriftWithCompany : kLastDrift;
  for (const float wanted : {-fastest, fastest}) {
    if (isGood(wanted)) wantedDrift = wanted;
  }
}

bool LastShot::IsBackdropFar() const {
  constexpr float kHeights[] = {0.35f, 0.7f};  // of half the picture, above its middle
  constexpr int kColumns = 4;                  // on each side
  constexpr float kFar = 3;                    // by his distance
  if (hasCompany || GameManager::Instance().PictureQuality() == PictureQualityType::Low) return false;
  // What the picture is about besides him must be as sharp.
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (mission && (mission->backdrop || mission->keepsake)) return false;
  const View view = ViewFromPlace();
  const Vec3 place = watched + offset;
  const float reach = kFar * Length(offset);
  for (const float height : kHeights) {
    for (int column = -kColumns; column <= kColumns; ++column) {
      const float aside = static_cast<float>(column) / kColumns * camera->camera->Aspect();
      const Vec3 way = Normalize(view.rotation * Vec3{aside * view.slope, height * view.slope, 1});
      if (Vantage::Obstacle(place, way, reach) || !Vantage::IsDrawnFree(place, place + way * reach)) return false;
    }
  }
  return true;
}

void LastShot::Focus(float seconds) {
  constexpr float kRadius = 1.5f;  // metres
  constexpr float kBlurSpeed = 2;
  blur = MoveTowards(blur, wantedBlur, kBlurSpeed * seconds);
  const float flatness = Length(Flat(offset)) / Length(offset);  // from above, all is equally far away
  lens->defocus = kDefocus * flatness * flatness * blur;
  lens->focus = Distance(camera->Object().Position(), watched);  // it may still be on its way there
  lens->focusReach = kRadius;
  lens->focusShare = 1;
  lens->ripple = 0;
}
