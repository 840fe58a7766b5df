#include "game/modes/racing/car/CameraRacing.h"

#include <algorithm>

#include "engine/base/CatchUp.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Bend.h"
#include "engine/tween/Tweener.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/modes/racing/car/RadialBlur.h"
#include "game/modes/racing/road/RacingSceneCtrl.h"

namespace {

constexpr float kNearPlane = 0.1f;
constexpr float kLowRoof = 1.5f;  // metres; over a higher one it looks from so much higher up
constexpr Vec3 kPivot{0, 1, 0};   // the car, from the rig
constexpr float kWatchRate = 6;
constexpr float kZoomRate = 5;
constexpr float kFaintestBlur = 0.001f;
constexpr float kFlies = 1;         // metres above the road, where it looks at the car as closely as at one that stands
constexpr float kMostAbove = 0.5f;  // metres; or a falling car would leave its picture
constexpr float kLean = 2.2f;       // degrees at full steering, into the bend

// The faster, the more of the road's bumps one feels.
constexpr float kSmoothRide = 30;
constexpr float kRoughRide = 90;
constexpr float kBump = 0.4f;  // degrees
constexpr float kBumpsPerMetre = 0.9f;

Quat Bumps(float speed, float place) {
  const float strength = kBump * InverseLerp(kSmoothRide, kRoughRide, speed);
  return Quat::Euler({strength * std::sin(place * kBumpsPerMetre), 0, strength * std::sin(place * kBumpsPerMetre / 2)});
}

float EasedTo(float from, float to, float rate) { return Lerp(from, to, CatchUpShare(rate, Time().Delta())); }

}  // namespace

void CameraRacing::OnCreate() {
  CameraBase::OnCreate();
  Instance = this;
  root = Object().Parent();
  seat = &root->AddChild("Seat");
  seat->SetLocalPose(t_Default->LocalPosition(), t_Default->LocalRotation());
  jolt = &root->AddChild("Jolt");
  radialBlur = &Object().FindOrAdd<RadialBlur>();
  radialBlur->blurFactor = 0;
  radialBlur->SetEnabled(false);
  bend = &Object().FindOrAdd<Bend>();
}

void CameraRacing::Init(RacingCarCtrl* car) {
  targetCar = car;
  const BoxCollider* const body = car ? car->Object().Find<BoxCollider>() : nullptr;
  if (!body) return;
  const Vec3 lift{0, std::max(0.0f, body->size.y - kLowRoof), 0};
  for (const Ref<SceneObject>& place : {t_Default, t_Burst}) place->SetLocalPosition(place->LocalPosition() + lift);
  seat->SetLocalPosition(t_Default->LocalPosition());
}

void CameraRacing::OnStart() {
  SetClippingPanels(kNearPlane, RacingCtrl::GetViewDis());
  if (RacingSceneCtrl::Instance) RacingSceneCtrl::Instance->Init(*root);
}

void CameraRacing::OnLateFrame() {
  if (!targetCar) return;
  const MissionState state = RacingCtrl::CurrentState();
  const bool isUnderWay = state == MissionState::Sniping && targetCar->Object().Position().z > 0;
  // A pause begins before the frame's last steps are shown.
  if (isUnderWay || state == MissionState::Fail || state == MissionState::Paused) FollowCar();
  if (state == MissionState::Pass) WatchCar();
  const Quat lean = Quat::Euler({0, 0, targetCar->IsDriving() ? -targetCar->CurSteering().offset * kLean : 0});
  const bool isOnRoad = targetCar->State == RacingCarCtrl::CarState::Running;
  const Quat bumps = isOnRoad ? Bumps(targetCar->Speed.z, targetCar->Object().Position().z) : Quat();
  const Quat round = SwingIn(state);
  const Vec3 place = kPivot + round * (seat->LocalPosition() - kPivot) - Vec3::Up * Drop();
  const Vec3 eye = root->Position() + place;
  FollowRoad(eye);
  Object().SetLocalPose(place, AlongRoad(eye) * round * seat->LocalRotation() * jolt->LocalRotation() * lean * bumps);

  const bool flies = targetCar->Object().Position().y > kFlies;
  const float wanted = state == MissionState::Pass
                           ? FieldOfViewOfWinner()
                           : fieldOfViewBySpeed.Evaluate(targetCar->IsDriving() && !flies ? targetCar->Speed.z : 0);
  SetFieldOfView(EasedTo(FieldOfView(), wanted, kZoomRate));
  FadeBlur();
}

// During the briefing it looks at the car from aside and below, and swings round behind it as that sets off.
Quat CameraRacing::SwingIn(MissionState state) {
  constexpr float kSeconds = 1.5f;
  constexpr Vec3 kAside{-9, 42, 0};  // degrees
  if (state == MissionState::Sniping) swing = std::max(swing - Time().Delta() / kSeconds, 0.0f);
  return Quat::Euler(kAside * (swing * swing * (3 - 2 * swing)));
}

void CameraRacing::FollowCar() {
  const Vec3 rig = root->Position();
  const Vec3 car = targetCar->Object().Position();
  const float height = std::min(EasedTo(rig.y, car.y, SmoothTimeY), car.y + kMostAbove);
  root->SetPosition({EasedTo(rig.x, car.x, SmoothTimeX), height, car.z});
}

void CameraRacing::FollowRoad(Vec3 eye) {
  const RoadJourney& journey = RacingCtrl::Instance->journey;
  const float start = std::floor((eye.z - RoadJourney::kStart) / Bend::kStep) * Bend::kStep + RoadJourney::kStart;
  Bend::Ways ways;
  for (int i = 0; i < Bend::kPlaces; ++i) ways[i] = journey.WayAt(start + static_cast<float>(i) * Bend::kStep);
  bend->Follow(eye, start, ways);
  if (const Ref<RacingSceneCtrl> scene = RacingSceneCtrl::Instance) {
    constexpr float kEndOfFog = 250;
    scene->heading = Degrees(bend->AtEye().heading);
    scene->rise = (bend->Shown({0, eye.y, eye.z + kEndOfFog}) - eye).y / kEndOfFog;
  }
}

// It looks into the bend and up the hill that lie ahead, and leans with the road, so the horizon tilts.
Quat CameraRacing::AlongRoad(Vec3 eye) const {
  constexpr float kLooksAhead = 42;  // metres
  const Vec3 ahead = bend->Shown(eye + Vec3::Forward * kLooksAhead) - eye;
  return Quat::LookRotation(ahead) * Quat::Euler({0, 0, Degrees(std::atan(bend->AtEye().lean))});
}

Vec3 CameraRacing::Shown(Vec3 point) const { return bend->Shown(point); }

void CameraRacing::WatchCar() {
  constexpr Vec3 kAboveHim{0, 1.9f, 0};  // shows less of the road, and more of the salute
  constexpr float kAside = 1.7f;         // metres that he is to the left, where the result leaves him in view
  const Vec3 rig = root->Position();
  root->SetPosition({EasedTo(rig.x, targetCar->Object().Position().x, SmoothTimeX), rig.y, rig.z});
  const Vec3 car = bend->Shown(targetCar->Object().Position() + kAboveHim) - seat->Position();
  const Vec3 aside = Normalize(Cross(Vec3::Up, car)) * kAside;
  const Quat toCar = Inverse(AlongRoad(seat->Position())) * Quat::LookRotation(car + aside);
  seat->SetRotation(Slerp(seat->Rotation(), toCar, CatchUpShare(kWatchRate, Time().Delta())));
  ChangeRadialBlurState(RadialBlurState::OFF);  // a burst over the line never ends
}

// It zooms in on him, or he would be a dot by the time the result is shown.
float CameraRacing::FieldOfViewOfWinner() const {
  constexpr float kMetresInView = 6.0f;  // from the lower edge of the picture to the upper one, at the car
  const float distance = Length(targetCar->Object().Position() - seat->Position());
  return std::min(Degrees(2 * std::atan2(kMetresInView / 2, distance)), fieldOfViewBySpeed.Evaluate(0));
}

void CameraRacing::ShakeRotation(ShakeLevel level) {
  const auto shake = std::ranges::find(shakeParamList, level, &ShakeParam::shakeLevel);
  if (level == ShakeLevel::NONE || shake == shakeParamList.end() || Tweens().IsTweening(*jolt)) return;
  Tweens().ShakeRotation(*jolt, shake->ShakeRotationTime, shake->CameraShakeRotation);
}

void CameraRacing::Land() {
  sinceLanding = 0;
  ShakeRotation(ShakeLevel::LEVEL_3);
}

float CameraRacing::Drop() {
  constexpr float kDeepest = 0.8f;  // metres
  constexpr float kCalming = 6;
  constexpr float kRocking = 14;
  sinceLanding += Time().Delta();
  return kDeepest * std::exp(-kCalming * sinceLanding) * std::sin(kRocking * sinceLanding);
}

void CameraRacing::ChangeRadialBlurState(RadialBlurState state) {
  blurState = state;
  if (state == RadialBlurState::ON) radialBlur->SetEnabled(true);
}

void CameraRacing::FadeBlur() {
  const bool isOn = blurState == RadialBlurState::ON;
  float& factor = radialBlur->blurFactor;
  factor = EasedTo(factor, isOn ? maxBlurFactor : minBlurFactor, smoothTimeBlur);
  if (isOn || factor > minBlurFactor + kFaintestBlur) return;
  factor = minBlurFactor;
  radialBlur->SetEnabled(false);
}

void CameraRacing::UpdateCameraTrans(RunningMode mode) {
  const bool isNormal = mode == RunningMode::Normal;
  MoveTo(isNormal ? *t_Default : *t_Burst, isNormal ? ease2Normal : ease2Burst);
}

void CameraRacing::MoveTo(const SceneObject& anchor, Ease ease) {
  Tweens().KillAll(*seat);
  Tweens().LocalMove(*seat, anchor.LocalPosition(), t_Duration).SetEase(ease);
  Tweens().LocalRotate(*seat, anchor.LocalAngles(), t_Duration).SetEase(ease);
}

void CameraRacing::ShowRunningMode(RunningMode mode) {
  ChangeRadialBlurState(mode == RunningMode::Burst ? RadialBlurState::ON : RadialBlurState::OFF);
  UpdateCameraTrans(mode);
}
