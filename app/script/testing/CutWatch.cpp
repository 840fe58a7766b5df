/*
 * Keeps the last frame of a film about a dead person, with the eye, the things around him and the
 * places of his limbs, and compares it with the new one when the picture has jumped. Two events
 * tell it whom to watch: a hit that kills, and the beginning of the last shot, which counts as a
 * cut in itself. Look has Shown gather each frame and Compare turn differences into slips, weighed
 * by how large they are in the picture. Report logs the largest of them.
 */
#include "app/script/testing/CutWatch.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <utility>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/notifications/BehaviorAbleDie.h"
#include "game/effects/EffectController.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/player/cameras/CameraBase.h"
#include "game/player/cameras/LastShot.h"
#include "game/player/cameras/LastWord.h"
#include "game/player/cameras/Vantage.h"

namespace {

constexpr float kHand = 0.1f;  // metres: as wide as one
constexpr float kLimb = 0.3f;

}  // namespace

CutWatch::CutWatch() {
  EngineNotifications::BehaviorAbleDie.Add(this, [this](IBehaviorAble* actor, HitType) {
    auto* const person = actor->CurTransform().Find<NpcController>();
    if (!person || person->invincible2All) return;
    fallen = person;
    hitAt = Time().Now(TimeBase::Game);
    // Keeps the first frame of this film from being compared with one of somebody else's.
    last = {};
  });
  LastShot::Begun.Add(this, [this](NpcController& person) {
    fallen = &person;
    // Makes the next two frames be compared even if the eye hardly moves between them.
    isCut = true;
  });
}

void CutWatch::Look() {
  const CameraBase* const film = CameraBase::LiveStandIn();
  if (!fallen || !film || MissionCtrl::CurrentState() == MissionState::KillCam) {
    // Forgotten whenever no film is on, so that frames from before and after a gap never meet.
    last = {};
    return;
  }
  Frame now = Shown(*film->camera);
  constexpr float kJump = 1;  // metres
  // An eye that moves farther than this from one frame to the next has been cut, while a gliding
  // one is left alone.
  const bool hasJumped = isCut || Distance(last.eye.place, now.eye.place) > kJump;
  if (!last.limbs.empty() && hasJumped) Compare(last, now);
  last = std::move(now);
  isCut = false;
}

float CutWatch::Eye::SizeOf(const Thing& thing) const {
  const Vec3 seen = Inverse(rotation) * (thing.middle - place);
  const float reach = slope * seen.z;
  if (seen.z <= 0 || std::abs(seen.y) > reach || std::abs(seen.x) > reach * aspect) return 0;
  return Vantage::IsDrawnFree(place, thing.middle) ? thing.size / (2 * reach) : 0;
}

CutWatch::Frame CutWatch::Shown(const Camera& view) const {
  constexpr float kReach = 4;  // metres
  constexpr float kReachOfPeople = 14;
  constexpr float kLargest = 3;
  using enum HumanBone;
  Frame frame;
  const float slope = std::tan(Radians(view.fieldOfView / 2));
  frame.eye = {view.Object().Position(), view.Object().Rotation(), slope, view.Aspect()};
  // Compare relies on this order: hips first, then head.
  for (const HumanBone bone : {Hips, Head, LeftHand, RightHand, LeftFoot, RightFoot}) {
    frame.limbs.push_back(fallen->animator->Bone(bone)->Position());
  }
  for (Renderer* const part : MissionCtrl::Current()->Object().FindAllBelow<Renderer>()) {
    const Bounds box = part->WorldBounds();
    const float size = Length(box.Size());
    const SceneObject& object = part->Object();
    // His body is left to the limbs, but what he carries counts among the things, as it may vanish
    // or jump by itself.
    const bool isOwn = object.IsBelow(fallen->Object()) && !object.FindAbove<NpcEquip>();
    if (isOwn || object.FindAbove<EffectController>() || object.name == "shadow") continue;
    const float reach = object.FindAbove<NpcController>() ? kReachOfPeople : kReach;
    // Large things are left out, and so are those too far from his hips, with a longer reach for
    // people. A part that is switched off is left out too, and thus counts as gone.
    if (!part->IsEnabled() || size > kLargest || Distance(box.Center(), frame.limbs.front()) > reach) continue;
    const SceneObject* const holder = object.Parent();
    frame.things.push_back({part, Format("{0}/{1}", holder ? holder->name : "", object.name), box.Center(), size});
  }
  return frame;
}

void CutWatch::Compare(const Frame& before, const Frame& after) {
  constexpr float kLeastSize = 0.05f;
  const std::string moment =
      Format("{0} after {1:f1} s", isCut ? "last picture" : "cut", Time().Now(TimeBase::Game) - hitAt);
  const auto note = [&](std::string story, float size) {
    // Drops what fills no more than a twentieth of the picture's height.
    if (size > kLeastSize) slips.push_back({Format("{0} {1}", moment, story), size});
  };
  const auto like = [](const Frame& frame, const Thing& thing) {
    // Matched by the part itself, as several things may bear the same name.
    return std::ranges::find(frame.things, thing.part.Get(), [](const Thing& other) { return other.part.Get(); });
  };
  for (const Thing& thing : before.things) {
    const auto now = thing.part ? like(after, thing) : after.things.end();
    if (now == after.things.end()) {
      // The smaller of both views counts: what fills 0.3 of the old picture but lies outside the
      // new one gets 0, since nobody could miss it there.
      note(thing.name + " is gone", std::min(before.eye.SizeOf(thing), after.eye.SizeOf(thing)));
    } else if (Distance(now->middle, thing.middle) > kHand && !thing.part->Object().FindAbove<NpcController>()) {
      note(Format("{0} jumps by {1:f1} m", thing.name, Distance(now->middle, thing.middle)),
           std::min(before.eye.SizeOf(thing), std::max(after.eye.SizeOf(thing), after.eye.SizeOf(*now))));
    }
  }
  for (const Thing& thing : after.things) {
    const bool isGuest = thing.part->Object().FindAbove<LastWord>();  // who is meant to come with the cut
    if (isGuest || like(before, thing) != before.things.end()) continue;
    note(thing.name + " is new", std::min(before.eye.SizeOf(thing), after.eye.SizeOf(thing)));
  }
  // As if he had turned round.
  constexpr float kAcross = 0.4f;  // metres
  const auto across = [](const Frame& frame) {
    // How far the head lies to the right of the hips in the picture, or to the left if negative.
    return (Inverse(frame.eye.rotation) * (frame.limbs[1] - frame.limbs[0])).x;
  };
  // A made-up thing of one metre at his hips, to ask whether he was in view at all.
  const bool wasShown = before.eye.SizeOf({.middle = before.limbs[0], .size = 1}) > 0;
  const bool isReversed = across(before) * across(after) < 0;
  // Both sides must be clear, as a body that points at the eye changes sides with a small turn:
  // 0.5 and -0.6 are noted, 0.5 and -0.3 aren't.
  if (wasShown && isReversed && std::min(std::abs(across(before)), std::abs(across(after))) > kAcross) {
    note("his head is on the other side", 0.9f);
  }
  // However he has been moved or turned.
  float bent = 0;
  // Distances between his limbs stay the same when the whole body is moved or turned, so the
  // largest change among all pairs tells how differently he lies.
  for (std::size_t one = 0; one < before.limbs.size(); ++one) {
    for (std::size_t other = 0; other < one; ++other) {
      const float metres = Distance(before.limbs[one], before.limbs[other]);
      bent = std::max(bent, std::abs(metres - Distance(after.limbs[one], after.limbs[other])));
    }
  }
  const float way = Distance(before.limbs.front(), after.limbs.front());
  if (bent > kLimb || way > kLimb)
    note(Format("he lies elsewhere by {0:f1} m, and otherwise by {1:f1} m", way, bent), 1);
}

void CutWatch::Report() const {
  constexpr std::size_t kMost = 8;
  // Sorted in a copy, as the report changes nothing. Slips of equal size keep the order in which
  // they came.
  std::vector<Slip> sorted = slips;
  std::ranges::stable_sort(sorted, std::greater(), &Slip::size);
  for (std::size_t i = 0; i < std::min(sorted.size(), kMost); ++i) {
    Log::Info("cut: {0:f2} {1}", sorted[i].size, sorted[i].story);
  }
}
