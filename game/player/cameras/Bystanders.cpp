/*
 * Carries living people over a cut in the picture of a death. The constructor notes whom the
 * camera shows, with those of their renderers that are on. Return takes the ones who have no noted
 * renderer on any more, seeks a place for each, turns him to the dead and switches the noted
 * renderers on again. HoldBack uses none of this state: it ends the flight of runners at a certain
 * distance from the dead or from the line of view.
 */
#include "game/player/cameras/Bystanders.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/npc/NpcController.h"
#include "game/npc/PasserBy.h"
#include "game/npc/Slump.h"
#include "game/npc/actions/Flee.h"
#include "game/player/cameras/GuestPlace.h"
#include "game/player/cameras/Keepsake.h"
#include "game/player/cameras/LastWord.h"
#include "game/player/cameras/Vantage.h"

namespace {

// Holds for a person without renderers, too, since none_of is true of an empty list.
bool IsLeftOut(const SceneObject& person) {
  return std::ranges::none_of(person.FindAllBelow<Renderer>(), &Renderer::IsEnabled);
}

// As long as it lives, nobody whom the picture leaves out is in the way of those who come back into it.
class OthersAside {
 public:
  OthersAside() {
    constexpr float kAway = 100;  // metres below
    const MissionCtrl* const mission = MissionCtrl::Current();
    if (!mission) return;
    for (NpcController* const other : mission->Object().FindAllBelow<NpcController>()) {
      if (!other->IsAlive() || other->CurVehicle() || !IsLeftOut(other->Object())) continue;
      places.emplace_back(&other->Object(), other->Object().Position());
      other->Object().SetPosition(places.back().second - Vec3::Up * kAway);
    }
  }
  ~OthersAside() {
    // Runs on every way out of the scope, so whoever wasn't passed to LetStay gets his old
    // position back.
    for (const auto& [person, place] : places) person->SetPosition(place);
  }
  OthersAside(const OthersAside&) = delete;
  OthersAside& operator=(const OthersAside&) = delete;

  // Where he is now.
  void LetStay(const SceneObject& person) {
    // Forgets the old position, or the destructor would take him away from the place he has just
    // been given.
    std::erase_if(places, [&](const auto& one) { return one.first == &person; });
  }

 private:
  // Plain pointers: nobody in this list may be destroyed while the object lives.
  std::vector<std::pair<SceneObject*, Vec3>> places;
};

}  // namespace

Bystanders::Bystanders(const Camera& camera, const NpcController& dead) {
  constexpr float kFar = 14;  // metres: nobody misses who is a speck
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const Vec3 eye = camera.Object().Position();
  for (NpcController* const other : mission->Object().FindAllBelow<NpcController>()) {
    const bool mayStandElsewhere = other != &dead && other->IsAlive() && !other->invincible2All && other->animator &&
                                   !other->CurVehicle() && IsUpright(*other->animator);
    const SceneObject* const chest = mayStandElsewhere ? other->animator->Bone(HumanBone::Chest) : nullptr;
    if (!chest) continue;
    const Vec3 seen = camera.WorldToViewportPoint(chest->Position());
    // The viewport runs from 0 to 1: a chest at x 0.9 is 0.4 from the middle and inside, one at
    // 1.1 is outside. The test of z drops whoever is behind the lens.
    const bool isInside =
        seen.z > 0 && seen.z < kFar && std::abs(seen.x - 0.5f) < 0.5f && std::abs(seen.y - 0.5f) < 0.5f;
    if (!isInside || !Vantage::IsDrawnFree(eye, chest->Position())) continue;
    Person person{other, {}};
    for (Renderer* const part : other->Object().FindAllBelow<Renderer>()) {
      // Only what is on now is noted, so that Return doesn't switch on a part that was hidden
      // before the cut.
      if (part->IsEnabled()) person.parts.emplace_back(part);
    }
    if (!person.parts.empty()) people.push_back(std::move(person));
  }
}

void Bystanders::Return(const NpcController& dead, const Keepsake::View& view) const {
  constexpr float kRadius = 0.35f;      // metres
  constexpr float kMostNearest = 4.5f;  // behind the dead
  constexpr float kFarthest = 13;
  const Vec3 hips = dead.animator->Bone(HumanBone::Hips)->Position();
  std::vector<Framing::Ball> taken = LastWord::Places();
  const auto isShown = [](const Person& person) {
    return std::ranges::any_of(person.parts, [](const Ref<Renderer>& part) { return part && part->IsEnabled(); });
  };
  // All who are still shown are entered before the first search, so the order in `people` doesn't
  // matter to it.
  for (const Person& person : people) {
    if (person.somebody && isShown(person)) taken.push_back({person.somebody->Object().Position(), kRadius});
  }
  std::vector<const Person*> missing;
  for (const Person& person : people) {
    if (person.somebody && !isShown(person)) missing.push_back(&person);
  }
  // Lives until the method returns. Whoever finds no place then goes back to where he was, still
  // hidden.
  OthersAside aside;
  for (const Person* const person : missing) {
    SceneObject& body = person->somebody->Object();
    GuestPlace::Guest guest{body};
    // Who stood 3 metres away is sought a place from 3 metres on, who stood 9 away from 4.5,
    // unless the guest's own minimum is larger than his distance. Flat drops the height, so it
    // doesn't matter that `aside` may have lowered him.
    guest.nearest = Clamp(Length(Flat(body.Position() - hips)), guest.nearest, kMostNearest);
    guest.farthest = kFarthest;
    const std::optional<Vec3> foot = GuestPlace::For(guest, dead, view, taken);
    if (!foot) continue;
    body.SetPose(*foot, Quat::LookRotation(Flat(hips - *foot)));
    aside.LetStay(body);
    // The next guest must find this place occupied.
    taken.push_back({*foot, kRadius});
    for (const Ref<Renderer>& part : person->parts) {
      if (part) part->SetEnabled(true);
    }
  }
}

void Bystanders::HoldBack(const NpcController& dead, Vec3 eye) {
  constexpr char kShrinksBack[] = "645";
  constexpr float kReach = 4.8f;    // metres from the dead, or from the way between him and the lens
  constexpr float kAtEdge = 0.85f;  // farther in, he would bar the view: he runs on
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return;
  const Vec3 hips = dead.animator->Bone(HumanBone::Hips)->Position();
  const Vec3 way = Flat(eye - hips);
  for (const PasserBy* const one : mission->Object().FindAllBelow<PasserBy>()) {
    auto* const runner = one->Object().Find<NpcController>();
    // Without a living runner this is null, and the cast below gives null for it, so he is skipped
    // like anyone who isn't fleeing.
    const Ref<ActionBase> flight = runner && runner->IsAlive() ? runner->CurAction() : nullptr;
    if (!dynamic_cast<const Flee*>(flight.Get())) continue;
    const Vec3 from = Flat(one->Object().Position() - hips);
    // From the runner to the closest point of the way, whose share is clamped to stay between hips
    // and lens. With a way of (4, 0) and him at (2, 4.5), the share is 8 / 16 and the result (0,
    // -4.5): 4.5 metres, within the band of 4.08 to 4.8.
    const Vec3 nearest = way * Clamp01(Dot(from, way) / Dot(way, way)) - from;
    const float metres = Length(nearest);
    if (metres > kReach || metres < kAtEdge * kReach || Dot(one->Object().Forward(), nearest) < 0) continue;
    runner->SetCurAction(nullptr);
    flight->Exit();
    runner->ChangeAnim(kShrinksBack);
  }
}
