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
#include "engine/render/Renderer.h"
#include "engine/render/SkirtCloth.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/EventsManager.h"
#include "game/core/Layers.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcEquip.h"
#include "game/npc/NpcPropController.h"
#include "game/npc/Slump.h"
#include "game/npc/Startled.h"
#include "game/npc/actions/ActionBase.h"
#include "game/player/cameras/GuestPlace.h"
#include "game/player/cameras/Keepsake.h"
#include "game/player/cameras/ShownThing.h"
#include "game/player/cameras/Vantage.h"

namespace {

using GuestPlace::Guest;
using GuestPlace::Seen;

// What it has below the ground doesn't count, nor what is beside those who stand or sit in it.
Guest ThingOf(const SceneObject& object) {
  Guest person{object};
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

std::vector<Framing::Ball> LastWord::Places() {
  std::vector<Framing::Ball> places;
  for (const LastWord* const guest : Guests()) {
    const float radius = guest->IsThing() ? ThingOf(guest->Object()).radius : Guest{guest->Object()}.radius;
    if (guest->hasBegun) places.push_back({guest->Object().Position(), radius});
  }
  return places;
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
  const Guest guest = IsThing() ? ThingOf(Object()) : Guest{Object()};
  const std::optional<Vec3> foot = GuestPlace::For(guest, dead, view, taken);
  if (!foot) {
    Object().SetActive(wasActive);
    return false;
  }
  // What he rode in or hung from may still be on its way.
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!IsThing() && mission && mission->NpcContainer) Object().SetParent(mission->NpcContainer.Get());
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
      // Others begin anywhere, but a photographer has his camera up when it flashes.
      if (step == 0 && Object().Child("Flash")) person->animator->Play(person->animator->StateName());
    }
    if (auto* const coat = person->animator->Bone(HumanBone::Hips)->Find<SkirtCloth>()) coat->HangAnew();
  }
  EventsManager::Instance().ThrowEvent(MissionEventType::触发事件, nullptr, &Object(), {"lastWord"});
}

void LastWord::OnFrame() {
  auto* const person = Object().Find<NpcController>();
  if (hasBegun && person) playback.Advance(animElement, *person, Time().Delta());
}
