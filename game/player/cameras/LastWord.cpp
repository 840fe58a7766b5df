#include "game/player/cameras/LastWord.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/effects/ParticleSystem.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Renderer.h"
#include "engine/render/SkirtCloth.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/EventsManager.h"
#include "game/core/Layers.h"
#include "game/core/Water.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/NpcPropController.h"
#include "game/npc/Slump.h"
#include "game/npc/Startled.h"
#include "game/npc/Support.h"
#include "game/npc/actions/ActionBase.h"
#include "game/player/cameras/Keepsake.h"
#include "game/player/cameras/PlaceSearch.h"
#include "game/player/cameras/ShownThing.h"
#include "game/player/cameras/Vantage.h"

namespace {

struct Guest {
  const SceneObject& object;
  float height;
  float radius;
};

Guest PersonOf(const SceneObject& object) {
  constexpr float kHeight = 1.9f;  // with a hat
  constexpr float kRadius = 0.35f;
  return {object, kHeight, kRadius};
}

// What it has below the ground doesn't count, nor what is beside those who stand or sit in it.
Guest ThingOf(const SceneObject& object) {
  Guest person = PersonOf(object);
  if (const auto* const inside = object.FindBelow<NpcController>()) {
    constexpr float kOverHead = 0.3f;  // from its bone, with a hat
    const SceneObject* const head = inside->BoneNode(HumanBone::Head);
    if (head) person.height = head->Position().y + kOverHead - object.Position().y;
    return person;
  }
  const Bounds bounds = ShownThing::BoundsOf(object);
  if (bounds.IsEmpty()) return person;
  const Vec3 size = bounds.Size();
  return {object, bounds.max.y - object.Position().y, std::max(size.x, size.z) / 2};
}

// In halves of the picture's height, from its middle.
Vec3 Seen(Vec3 point, const Keepsake::View& view) {
  const Vec3 seen = Inverse(view.rotation) * (point - view.place);
  const float depth = std::max(seen.z, 0.05f);
  return {seen.x / (view.slope * depth), seen.y / (view.slope * depth), seen.z};
}

bool IsFree(Vec3 foot, const Guest& guest) {
  constexpr float kShares[] = {0.29f, 0.68f};  // of his height
  constexpr float kOverGround = 0.2f;
  constexpr LayerMask kOthers = kSolidToTheDead | LayerMask::Of({Layer_Dead, Layer_Npc, Layer_Display});
  return std::ranges::all_of(kShares, [&](float share) {
    std::vector<Ref<Collider>> touched;
    const float height = std::max(share * guest.height, guest.radius + kOverGround);
    Physics().SphereAll(foot + Vec3::Up * height, guest.radius, kOthers, touched);
    return std::ranges::all_of(touched,
                               [&](const Ref<Collider>& part) { return part->Object().IsBelow(guest.object); });
  });
}

// From low down one wouldn't see the ground between the two.
bool SeemsToStandOn(const NpcController& dead, Vec3 foot, float radius, const Keepsake::View& view) {
  constexpr float kThickness = 0.14f;
  using enum HumanBone;
  constexpr HumanBone kParts[] = {Head, Chest, Hips, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot};
  const Vec3 seen = Seen(foot, view);
  return std::ranges::any_of(kParts, [&](HumanBone bone) {
    const Vec3 part = dead.animator->Bone(bone)->Position();
    const Vec3 top = Seen(part + Vec3::Up * kThickness, view);
    return std::abs(top.x - seen.x) < radius / (view.slope * top.z) && top.y > seen.y;
  });
}

// Of a thing there, how much he would hide who stands before it: from 0 to 1.
float ShareHidden(const Bounds& box, Vec3 foot, float radius, const Keepsake::View& view) {
  constexpr float kWidest = 6;  // metres: of a house, a part will do
  if (box.IsEmpty()) return 0;
  const Vec3 thing = Seen(box.Center(), view);
  const Vec3 guest = Seen(foot, view);
  const float width = Length(Flat(box.Size()));
  if (width > kWidest || thing.z < guest.z) return 0;
  const float reach = width / 2 / (view.slope * thing.z) + radius / (view.slope * guest.z);
  return Clamp01(1 - std::abs(thing.x - guest.x) / reach);
}

// Behind the legs of the dead, as large as can be, and not behind one who has come before.
std::optional<Vec3> PlaceFor(const Guest& guest, const NpcController& dead, const Keepsake::View& view,
                             const std::vector<Framing::Ball>& taken) {
  constexpr float kNearest = 1.2f;  // metres behind the dead
  constexpr float kFarthest = 7;
  constexpr float kStepBehind = 0.4f;
  constexpr float kWidest = 0.72f;  // of half the picture
  constexpr int kColumns = 6;       // on each side
  constexpr float kBestAside = 0.4f;
  constexpr float kFrame = 0.93f;
  constexpr float kApart = 0.42f;  // in halves of the picture's height
  constexpr float kAbove = 1;
  constexpr float kMostStep = 0.3f;
  const Vec3 hips = dead.animator->Bone(HumanBone::Hips)->Position();
  const Vec3 head = dead.animator->Bone(HumanBone::Head)->Position();
  const Vec3 ahead = Normalize(Flat(view.rotation * Vec3::Forward));
  const Vec3 right = Cross(Vec3::Up, ahead);
  const float toDead = Dot(hips - view.place, ahead);
  const float towardsLegs = Seen(hips, view).x > Seen(head, view).x ? 1 : -1;
  const MissionCtrl* const mission = MissionCtrl::Current();
  const Bounds named = mission && mission->backdrop ? ShownThing::BoundsOf(*mission->backdrop) : Bounds();
  std::vector<PlaceSearch::Candidate> places;
  for (float behind = kNearest; behind <= kFarthest; behind += kStepBehind) {
    for (int column = -kColumns; column <= kColumns; ++column) {
      const float aside = static_cast<float>(column) / kColumns * kWidest;
      const float depth = toDead + behind;
      const Vec3 place = view.place + ahead * depth + right * (aside * view.aspect * view.slope * depth);
      places.push_back({{place.x, hips.y, place.z}, -behind / 4 - std::abs(aside * towardsLegs - kBestAside)});
    }
  }
  const auto refuse = [](PlaceSearch::Candidate& one, bool isBad) {
    if (isBad) one.worth = -kInfinity;
  };
  const auto groundAt = [](Vec3 place) {
    return Physics().RayNearest({place + Vec3::Up * kAbove, -Vec3::Up}, 2 * kAbove, kGroundOfTheDead);
  };
  // Beside who lies there, the top of a parked car is no place to stand.
  const auto belowDead = groundAt(hips);
  const bool isOnGround = belowDead && belowDead->object->tag == Tag_Ground;
  const auto best = PlaceSearch::Best(
      places, -kInfinity,
      {[&](PlaceSearch::Candidate& one) {
         const auto below = groundAt(one.place);
         if (below) one.place = below->point;
         refuse(one, !below || std::abs(below->point.y - hips.y) > kMostStep || Water::Covers(one.place) ||
                         Water::IsSurface(one.place) || (isOnGround && below->object->tag == Tag_Building));
       },
       [&](PlaceSearch::Candidate& one) {
         // Rather with what he may hold up.
         constexpr float kRaised = 1.25f;
         constexpr float kWorthOfRaised = 1;
         if (Seen(one.place + Vec3::Up * (kRaised * guest.height), view).y > kFrame) one.worth -= kWorthOfRaised;
         one.worth -= ShareHidden(named, one.place, guest.radius, view);
         const Vec3 crown = Seen(one.place + Vec3::Up * guest.height, view);
         const float half = guest.radius / (view.slope * crown.z);
         const bool isWhole = crown.y < kFrame && std::abs(crown.x) + half < view.aspect;
         refuse(one, !isWhole || std::ranges::any_of(taken, [&](const Framing::Ball& other) {
                  const Vec3 seen = Seen(other.center, view);
                  const float halfOfOther = other.radius / (view.slope * seen.z);
                  return std::abs(seen.x - crown.x) < std::max(kApart, half + halfOfOther);
                }));
       },
       [&](PlaceSearch::Candidate& one) { refuse(one, SeemsToStandOn(dead, one.place, guest.radius, view)); },
       [&](PlaceSearch::Candidate& one) { refuse(one, !IsFree(one.place, guest)); },
       [&](PlaceSearch::Candidate& one) {
         constexpr float kShares[] = {0.53f, 0.87f};
         constexpr float kSlender = 0.45f;
         constexpr float kEdge = 0.85f;
         const auto isSeen = [&](Vec3 part) {
           return Vantage::IsFree(view.place, part) && Vantage::IsDrawnFree(view.place, part);
         };
         const Vec3 toEdge = guest.radius < kSlender ? Vec3::Zero : right * (kEdge * guest.radius);
         refuse(one, !std::ranges::all_of(kShares, [&](float share) {
                  const Vec3 part = one.place + Vec3::Up * (share * guest.height);
                  return isSeen(part + toEdge) && (toEdge == Vec3::Zero || isSeen(part - toEdge));
                }));
       },
       [&](PlaceSearch::Candidate& one) {
         constexpr float kCostOfPost = 0.7f;
         if (Vantage::HasPostAbove(view.place, one.place + Vec3::Up * guest.height)) one.worth -= kCostOfPost;
       }});
  return best ? std::optional(best->place) : std::nullopt;
}

bool SitsInPicture(const SceneObject& guest, const Keepsake::View& view) {
  constexpr float kFrame = 0.8f;
  const auto* const person = guest.Find<NpcController>();
  if (!person || !person->animator || !IsSeated(*person->animator)) return false;
  const Vec3 head = person->animator->Bone(HumanBone::Head)->Position();
  const Vec3 seen = Seen(head, view);
  return seen.z > 0 && std::abs(seen.x) < kFrame * view.aspect && std::abs(seen.y) < kFrame &&
         Vantage::IsDrawnFree(view.place, head);
}

// Of whom one would see no more than an arm or a head.
bool IsBehindAny(Vec3 foot, const std::vector<Framing::Ball>& others, const Keepsake::View& view) {
  constexpr float kShoulders = 0.6f;  // metres
  const Vec3 seen = Seen(foot, view);
  return seen.z > 0 && std::ranges::any_of(others, [&](const Framing::Ball& other) {
           const Vec3 before = Seen(other.center, view);
           return std::abs(before.x - seen.x) < kShoulders / (view.slope * std::min(before.z, seen.z));
         });
}

// Also what he only holds in another pose, or it would appear there alone.
void Hide(const SceneObject& person) {
  for (Renderer* const part : person.FindAllBelow<Renderer>(Inactive::Include)) part->SetEnabled(false);
}

// He may have been left out of an earlier picture, with what is to burst about him.
void ShowBody(const NpcController& person) {
  for (Renderer* const part : person.animator->Object().FindAllBelow<Renderer>()) part->SetEnabled(true);
  for (ParticleSystem* const part : person.Object().FindAllBelow<ParticleSystem>()) part->SetEnabled(true);
}

std::vector<LastWord*> Guests() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return {};
  std::vector<LastWord*> guests = mission->Object().FindAllBelow<LastWord>(Inactive::Include);
  std::erase_if(guests, [](const LastWord* guest) {
    const auto* const person = guest->Object().Find<NpcController>();
    return person && !(guest->Object().IsActiveInHierarchy() && person->IsAlive());
  });
  return guests;
}

}  // namespace

bool LastWord::IsAwaited() { return !Guests().empty(); }

bool LastWord::Give(const NpcController& dead, const Keepsake::View& view) {
  std::vector<Framing::Ball> taken;
  std::vector<LastWord*> others;
  {
    GuestsAside aside;
    for (LastWord* const guest : Guests()) {
      if (guest->Come(dead, view, taken)) {
        aside.LetStay(*guest);
      } else if (!guest->IsThing()) {
        others.push_back(guest);
      }
    }
  }
  for (const LastWord* const other : others) {
    if (IsBehindAny(other->Object().Position(), taken, view)) Hide(other->Object());
  }
  return !taken.empty();
}

GuestsAside::GuestsAside() {
  constexpr float kAway = 100;  // metres below
  for (LastWord* const guest : Guests()) {
    if (guest->NeedsSeat()) continue;
    places.emplace_back(guest, guest->Object().Position());
    guest->Object().SetPosition(places.back().second - Vec3::Up * kAway);
  }
}

GuestsAside::~GuestsAside() {
  for (const auto& [guest, place] : places) guest->Object().SetPosition(place);
}

void GuestsAside::LetStay(const LastWord& guest) {
  std::erase_if(places, [&](const auto& one) { return one.first == &guest; });
}

bool LastWord::IsThing() const { return !Object().Find<NpcController>(); }

bool LastWord::Come(const NpcController& dead, const Keepsake::View& view, std::vector<Framing::Ball>& taken) {
  if (NeedsSeat()) {
    if (!SitsInPicture(Object(), view)) return false;
    taken.push_back({Object().Position(), 0});
    Begin();
    return true;
  }
  const bool wasActive = Object().IsActive();
  Object().SetActive(true);
  const Guest guest = IsThing() ? ThingOf(Object()) : PersonOf(Object());
  const std::optional<Vec3> foot = PlaceFor(guest, dead, view, taken);
  if (!foot) {
    Object().SetActive(wasActive);
    return false;
  }
  Object().SetPose(*foot, Quat::LookRotation(Flat(view.place - *foot)));
  taken.push_back({*foot, guest.radius});
  if (IsThing()) {
    Show();
  } else {
    Begin();
  }
  return true;
}

void LastWord::Show() {
  if (!std::exchange(hasBegun, true)) {
    const Quat upright = Object().Rotation();
    Object().SetRotation({});
    const Bounds bounds = ShownThing::BoundsOf(Object());
    const Vec3 middle = bounds.Center() - Object().Position();
    if (!ShownThing::Travels(Object())) {
      ShownThing::AddSoftShadow(Object(), {middle.x, 0, middle.z}, bounds.Size());
    }
    Object().SetRotation(upright);
    for (const NpcController* const person : Object().FindAllBelow<NpcController>()) ShowBody(*person);
    ShownThing::SetGoing(Object());
  }
  EventsManager::Instance().ThrowEvent(MissionEventType::触发事件, nullptr, &Object(), {"lastWord"});
}

bool LastWord::NeedsSeat() const {
  constexpr std::array<std::string_view, 8> kSitting = {"611", "612", "613", "615", "649", "651", "652", "653"};
  return !animElement.animParams.empty() && std::ranges::count(kSitting, animElement.animParams.front().id) > 0;
}

void LastWord::Begin() {
  hasBegun = true;
  for (ActionBase* const action : Object().FindAll<ActionBase>()) Destroy(*action);
  if (auto* const fright = Object().Find<Startled>()) Destroy(*fright);
  if (auto* const person = Object().Find<NpcController>(); person && person->animator) {
    // The sight of the dead is no news to him.
    person->affectedPanicLevel = PanicLevel::None;
    person->keepsStill = true;
    person->curAnimId.clear();  // a fright may have shown another, and cost him his camera
    for (NpcPropController* const hand : Object().FindAllBelow<NpcPropController>()) hand->TakeAgain();
    // Who has got up doesn't bring the chair along on which he sat.
    if (!NeedsSeat() && IsSeated(*person->animator)) {
      for (SceneObject& thing : Object().Children()) {
        if (thing.layer == Layer_Scene) thing.SetActive(false);
      }
    }
    // By his hat one knows him, which a fright may have cost him. It doesn't lie there as well.
    if (const MissionCtrl* const mission = MissionCtrl::Current()) {
      for (const NpcEquip* const piece : mission->Object().FindAllBelow<NpcEquip>()) {
        if (piece->IsLostBy(*person)) piece->Object().SetActive(false);
      }
    }
    EventsManager::Instance().ThrowEvent(MissionEventType::展示装备, nullptr, &Object(), person->defaultEquips);
    ShowBody(*person);
    // The picture begins with a cut, so he is in the midst of it.
    constexpr int kSteps = 16;
    constexpr float kStep = 0.1f;  // seconds
    for (int step = 0; step < kSteps; ++step) {
      playback.Advance(animElement, *person, kStep);
      person->animator->Update(kStep);
    }
    if (auto* const coat = person->animator->Bone(HumanBone::Hips)->Find<SkirtCloth>()) coat->HangAnew();
  }
  EventsManager::Instance().ThrowEvent(MissionEventType::触发事件, nullptr, &Object(), {"lastWord"});
}

void LastWord::OnFrame() {
  auto* const person = Object().Find<NpcController>();
  if (hasBegun && person) playback.Advance(animElement, *person, Time().Delta());
}
