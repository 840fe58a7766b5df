/*
 * Looks at the mission's people twice in a second of game time and casts rays from their waists,
 * to find those whom the scenery doesn't carry or hold back. Each look compares a person with his
 * place at the look before and with those already seen in this one. Faults are counted by person
 * and kind, and Remark logs one when its count reaches kLooksForLasting. Look needs a current
 * mission.
 */
#include "app/script/testing/CrowdWatch.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Layers.h"
#include "game/mission/scenery/Carried.h"
#include "game/npc/NpcController.h"
#include "game/npc/actions/Climb.h"
#include "game/npc/actions/Drop.h"
#include "game/npc/actions/Jump.h"

namespace {

constexpr float kLookSeconds = 0.5f;
constexpr int kLooksForLasting = 4;
// Metres.
constexpr float kWaist = 1;
constexpr float kHighestStep = 0.25f;
constexpr float kHighestSeat = 0.6f;
constexpr float kLongestStride = 5;  // more is a jump to the start of a route
constexpr float kElbowRoom = 0.4f;

// Leaves out those whose feet needn't be on the ground, as they climb, jump, drop, ride or are
// carried.
bool IsOnFoot(const NpcController& person) {
  const ActionBase* const action = person.CurAction();
  const bool isAloft =
      dynamic_cast<const Climb*>(action) || dynamic_cast<const Jump*>(action) || dynamic_cast<const Drop*>(action);
  const SceneObject& body = person.Object();
  const bool isStageHand = person.toolMan && person.invincible2All;
  return person.IsAlive() && body.IsActiveInHierarchy() && !isAloft && !isStageHand && !person.CurVehicle() &&
         !body.FindAbove<Carried>();
}

}  // namespace

void CrowdWatch::Look() {
  if (Time().Now(TimeBase::Game) < nextLook) return;
  nextLook = Time().Now(TimeBase::Game) + kLookSeconds;

  const LayerMask solids = LayerMask::Of({Layer_Scene, Layer_Ground, Layer_Building, Layer_Prop, Layer_Vehicle});
  std::map<std::string, Vec3> places;
  for (const Ref<NpcController>& person : MissionCtrl::Current()->AllNpcList) {
    if (!person || !IsOnFoot(*person)) continue;
    const Vec3 feet = person->Object().Position();
    const Vec3 waist = feet + Vec3::Up * kWaist;
    // The ray is 1.25 metres long, so he floats if nothing solid is within 0.25 below his feet. A
    // hit more than 0.6 above them means that he is sunk.
    const std::optional<RayHit> ground = Physics().RayNearest({waist, -Vec3::Up}, kWaist + kHighestStep, solids);
    if (!ground) Remark(*person, "floats");
    if (ground && ground->point.y > feet.y + kHighestSeat) Remark(*person, "is sunk");

    const auto last = lastPlaces.find(person->Name());
    const float stride = last == lastPlaces.end() ? 0 : Distance(last->second, feet);
    // Less is standing still. Whoever wasn't on foot at the last look has no place there and a
    // stride of 0, so a climb over a wall isn't taken for a walk through it.
    if (stride > 0.1f && stride < kLongestStride) {
      const bool isBlocked = Physics().Between(last->second + Vec3::Up * kWaist, waist, solids).has_value();
      // A wall is passed in a single look, so this counts for all the looks a remark needs.
      for (int look = 0; isBlocked && look < kLooksForLasting; ++look) Remark(*person, "walks through something");
    }
    // Holds only those seen earlier in this look, so each pair is met once.
    for (const auto& [other, place] : places) {
      if (Distance(place, feet) < kElbowRoom) Remark(*person, "is inside " + other);
    }
    places[person->Name()] = feet;
  }
  lastPlaces = std::move(places);
}

// Once, and not for what is over in a moment.
void CrowdWatch::Remark(const NpcController& person, const std::string& fault) {
  const std::string remark = Format("{0} {1}", person.Name(), fault);
  // Counts looks in all, not in a row, and logs at exactly the fourth, so later ones stay silent.
  if (++faultyLooks[remark] != kLooksForLasting) return;
  const Vec3 at = person.Object().Position();
  Log::Info("remark: {0} at {1:f1} {2:f1} {3:f1}", remark, at.x, at.y, at.z);
}
