#include "game/player/cameras/LastWord.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/render/Renderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/EventsManager.h"
#include "game/core/Water.h"
#include "game/npc/NpcController.h"
#include "game/npc/Slump.h"
#include "game/npc/Startled.h"
#include "game/npc/Support.h"
#include "game/npc/actions/ActionBase.h"
#include "game/player/cameras/Keepsake.h"
#include "game/player/cameras/PlaceSearch.h"
#include "game/player/cameras/Vantage.h"

namespace {

constexpr float kHeight = 1.9f;  // with a hat
constexpr float kRadius = 0.35f;

// In halves of the picture's height, from its middle.
Vec3 Seen(Vec3 point, const Keepsake::View& view) {
  const Vec3 seen = Inverse(view.rotation) * (point - view.place);
  const float depth = std::max(seen.z, 0.05f);
  return {seen.x / (view.slope * depth), seen.y / (view.slope * depth), seen.z};
}

bool IsFree(Vec3 foot, const SceneObject& guest) {
  constexpr float kHeights[] = {0.55f, 1.3f};
  constexpr LayerMask kOthers = kSolidToTheDead | LayerMask::Of({Layer_Dead, Layer_Npc, Layer_Display});
  return std::ranges::all_of(kHeights, [&](float height) {
    std::vector<Ref<Collider>> touched;
    Physics().SphereAll(foot + Vec3::Up * height, kRadius, kOthers, touched);
    return std::ranges::all_of(touched, [&](const Ref<Collider>& part) { return part->Object().IsBelow(guest); });
  });
}

// From low down one wouldn't see the ground between the two.
bool SeemsToStandOn(const NpcController& dead, Vec3 foot, const Keepsake::View& view) {
  constexpr float kThickness = 0.14f;
  using enum HumanBone;
  constexpr HumanBone kParts[] = {Head, Chest, Hips, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot};
  const Vec3 seen = Seen(foot, view);
  return std::ranges::any_of(kParts, [&](HumanBone bone) {
    const Vec3 part = dead.animator->Bone(bone)->Position();
    const Vec3 top = Seen(part + Vec3::Up * kThickness, view);
    return std::abs(top.x - seen.x) < kRadius / (view.slope * top.z) && top.y > seen.y;
  });
}

// Behind the legs of the dead, as large as can be, and not behind one who has come before.
std::optional<Vec3> PlaceFor(const SceneObject& guest, const NpcController& dead, const Keepsake::View& view,
                             const std::vector<Vec3>& taken) {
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
  const auto best =
      PlaceSearch::Best(places, -kInfinity,
                        {[&](PlaceSearch::Candidate& one) {
                           const auto below = Physics().RayNearest({one.place + Vec3::Up * kAbove, -Vec3::Up},
                                                                   2 * kAbove, kGroundOfTheDead);
                           if (below) one.place = below->point;
                           refuse(one, !below || std::abs(below->point.y - hips.y) > kMostStep ||
                                           Water::Covers(one.place) || Water::IsSurface(one.place));
                         },
                         [&](PlaceSearch::Candidate& one) {
                           const Vec3 crown = Seen(one.place + Vec3::Up * kHeight, view);
                           refuse(one, crown.y > kFrame || std::ranges::any_of(taken, [&](Vec3 other) {
                                         return std::abs(Seen(other, view).x - crown.x) < kApart;
                                       }));
                         },
                         [&](PlaceSearch::Candidate& one) { refuse(one, SeemsToStandOn(dead, one.place, view)); },
                         [&](PlaceSearch::Candidate& one) { refuse(one, !IsFree(one.place, guest)); },
                         [&](PlaceSearch::Candidate& one) {
                           constexpr float kParts[] = {1, 1.65f};
                           refuse(one, !std::ranges::all_of(kParts, [&](float height) {
                                    const Vec3 part = one.place + Vec3::Up * height;
                                    return Vantage::IsFree(view.place, part) && Vantage::IsDrawnFree(view.place, part);
                                  }));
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

std::vector<LastWord*> Guests() {
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return {};
  std::vector<LastWord*> guests = mission->Object().FindAllBelow<LastWord>();
  std::erase_if(guests, [](const LastWord* guest) {
    return !guest->Object().IsActiveInHierarchy() || guest->Object().layer == Layer_Dead;
  });
  return guests;
}

}  // namespace

bool LastWord::IsAwaited() { return !Guests().empty(); }

bool LastWord::Give(const NpcController& dead, const Keepsake::View& view) {
  std::vector<Vec3> taken;
  for (LastWord* const guest : Guests()) {
    if (guest->NeedsSeat()) {
      if (!SitsInPicture(guest->Object(), view)) continue;
    } else {
      const std::optional<Vec3> place = PlaceFor(guest->Object(), dead, view, taken);
      if (!place) continue;
      guest->Object().SetPose(*place, Quat::LookRotation(Flat(view.place - *place)));
    }
    taken.push_back(guest->Object().Position());
    guest->Begin();
  }
  return !taken.empty();
}

bool LastWord::NeedsSeat() const {
  constexpr std::array<std::string_view, 5> kSitting = {"611", "612", "613", "615", "649"};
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
    person->curAnimId.clear();  // a fright may have shown another
    // By his hat one knows him, which a fright may have cost him.
    EventsManager::Instance().ThrowEvent(MissionEventType::展示装备, nullptr, &Object(), person->defaultEquips);
    // He may have been left out of an earlier picture.
    for (Renderer* const part : person->animator->Object().FindAllBelow<Renderer>()) part->SetEnabled(true);
  }
  EventsManager::Instance().ThrowEvent(MissionEventType::触发事件, nullptr, &Object(), {"lastWord"});
}

void LastWord::OnFrame() {
  auto* const person = Object().Find<NpcController>();
  if (hasBegun && person) playback.Advance(animElement, *person, Time().Delta());
}
