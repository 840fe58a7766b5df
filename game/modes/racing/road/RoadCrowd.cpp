/*
 * Lines a stretch of roadside with cloned figures when the car draws near and destroys the object
 * once the car is well past. Every frame starts from the distance to the car along z. The first
 * frame in range fills the list of people, and the cheering and the leaps then work from that
 * list. Without a race or a car nothing happens.
 */
#include "game/modes/racing/road/RoadCrowd.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/tween/Tweener.h"
#include "game/core/GameObjectUtil.h"
#include "game/mission/scenery/Figure.h"
#include "game/modes/racing/RacingCtrl.h"
#include "game/modes/racing/car/RacingCarCtrl.h"
#include "game/npc/AnimId.h"

namespace {

constexpr float kSize = 1.28f;      // so that one sees them from the car; the zombies are no smaller
constexpr float kComesAhead = 190;  // while the fog still hides him
constexpr float kKeptBehind = 15;
constexpr float kCheersAhead = 75;
constexpr float kTooClose = 5;  // from his toes to the middle of the car
constexpr float kKerbDepth = 0.7f;
constexpr const char* kLeap = "1002";

}  // namespace

void RoadCrowd::OnFrame() {
  const Ref<RacingCtrl> race = RacingCtrl::Instance;
  if (!race || !race->carCtrl) return;
  const Vec3 car = race->carCtrl->Object().Position();
  const float ahead = Object().Position().z - car.z;
  if (ahead > kComesAhead + length) return;
  // Behind the finish the camera stays, and they wave after the winner.
  if (ahead < -kKeptBehind - length && RacingCtrl::IsSniping()) return Destroy(Object());
  if (present.empty()) Gather();

  // The distance is tested first, so the flag stays down until the car is near, and the sound then
  // starts once.
  if (ahead < kCheersAhead && !std::exchange(hasCheered, true)) {
    if (AudioSource* const cheers = Object().Find<AudioSource>()) cheers->Play();
  }
  for (Person& person : present) {
    const Vec3 way = person.body->Position() - car;
    // The floor of 1 keeps a standing car from dividing by zero. At 30 metres a second somebody 12
    // m ahead has 0.4 seconds left and leaps; at 20 m he has 0.67 and waits.
    const float seconds = way.z / std::max(race->carCtrl->Speed.z, 1.0f);
    if (person.isAtKerb && RacingCtrl::IsSniping() && seconds > 0 && seconds < 0.5f && std::abs(way.x) < kTooClose) {
      Leap(person);
    }
  }
}

void RoadCrowd::Gather() {
  std::vector<const SceneObject*> kinds;
  for (const SceneObject& kind : cast->Children()) kinds.push_back(&kind);
  // The seed comes from the place, so the same spot gets the same people again. Doubling z leaves
  // the last bit for the side: at z 100 the seeds are 200 and 201, and opposite crowds differ.
  RandomGenerator byPlace(RoundToInt(Object().Position().z) * 2 + (Object().Position().x > 0));
  for (int i = 0; i < people; ++i) {
    const SceneObject& kind = *kinds[byPlace.Index(kinds.size())];
    // Each person has a slot of his own and keeps off its edges. With 8 people on 14 m a slot is
    // 1.75 m, the first stands between -6.65 and -5.6, and neighbours are at least 0.7 m apart.
    const float along =
        ((static_cast<float>(i) + byPlace.Range(0.2f, 0.8f)) / static_cast<float>(people) - 0.5f) * length;
    const float back = i % 2 == 0 ? 0 : byPlace.Range(kKerbDepth, depth);
    SceneObject& body =
        GameObjectUtil::Clone(kind, &Object(), {along, 0, -back}, Vec3::One * (kSize * byPlace.Range(0.95f, 1.05f)),
                              {0, byPlace.Range(-35.0f, 35.0f), 0});
    for (Animator* const animator : body.FindAllBelow<Animator>()) animator->phase = byPlace.Value();
    present.push_back({&body, back < kKerbDepth});
  }
  GameObjectUtil::SetLayer(Object(), Object().layer);
}

void RoadCrowd::Leap(Person& person) {
  constexpr float kWay = 2.4f;
  constexpr float kSeconds = 0.45f;
  constexpr float kRecovers = 1;  // seconds, after which he cheers again
  // Cleared at once, or OnFrame would make him leap again in the next frame.
  person.isAtKerb = false;
  for (Animator* const animator : person.body->FindAllBelow<Animator>()) AnimId(kLeap).PlayOn(*animator);
  After(Wait::Seconds(kRecovers), [body = Ref(person.body)] {
    if (!body) return;
    for (Figure* const figure : body->FindAllBelow<Figure>()) figure->OnStart();
  });
  Tweens().LocalMove(*person.body, person.body->LocalPosition() + Vec3{0, 0, -kWay}, kSeconds).SetEase(Ease::OutQuad);
}
