#include "game/npc/Adrift.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <functional>
#include <optional>
#include <utility>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Ragdoll.h"
#include "engine/physics/Rigidbody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "game/combat/MissionCtrl.h"
#include "game/core/Water.h"
#include "game/effects/EffectController.h"
#include "game/effects/EffectManager.h"
#include "game/npc/Corpse.h"
#include "game/npc/KillMgr.h"
#include "game/npc/NpcController.h"
#include "game/npc/NpcModelController.h"
#include "game/npc/RestingHead.h"
#include "game/npc/props/PropLoad.h"

namespace {

using enum HumanBone;

constexpr float kSecondsToComeUp = 1.5f;

// Below a point, and no farther than that. An open sea stops nothing, and bears only who floats.
std::optional<Vec3> SurfaceBelow(const NpcController& person, Vec3 above, float reach) {
  const auto ground = Physics().RayNearest({above, -Vec3::Up}, reach, kGroundOfTheDead);
  if (ground && ground->object->FindAbove<PropLoad>()) return std::nullopt;  // as that goes down, it takes him along
  if (const auto surface = ground ? Water::SurfaceOn(ground->point) : std::nullopt) return surface;
  const Vec3 lowest = ground ? ground->point : above - Vec3::Up * reach;
  const bool isInSea = person.Object().Find<Floats>() && Water::Covers(lowest);
  return isInSea ? std::optional(Water::SurfaceOver(lowest) - Vec3::Up * Water::kWaves) : std::nullopt;
}

// On the water below his hips, if they are no higher than that over it, or in it.
std::optional<Vec3> WaterBelow(const NpcController& person, float highest) {
  constexpr float kDeepest = 1;
  const Vec3 above = person.animator->Bone(Hips)->Position() + Vec3::Up * kDeepest;
  return SurfaceBelow(person, above, kDeepest + highest);
}

// With some of it about him: at the rim there are ladders.
bool IsOverWater(const NpcController& person) {
  constexpr float kHeight = 1;
  constexpr float kRoom = 0.45f;
  const Vec3 hips = person.animator->Bone(Hips)->Position();
  return std::ranges::all_of(std::array{Head, Hips, LeftHand, RightHand, LeftFoot, RightFoot}, [&](HumanBone part) {
    const Vec3 place = person.animator->Bone(part)->Position();
    const Vec3 above = place + Normalize(Flat(place - hips)) * kRoom + Vec3::Up * kHeight;
    return SurfaceBelow(person, above, 2 * kHeight).has_value();
  });
}

constexpr HumanBone kLimbsAfloat[] = {Head,         Chest,         Hips,     LeftHand, RightHand,
                                      LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot};

// The limbs of others who float or stand in the water.
std::vector<Vec3> LimbsOfOthersInWater(const NpcController& person) {
  std::vector<Vec3> limbs;
  const MissionCtrl* const mission = MissionCtrl::Current();
  if (!mission) return limbs;
  for (const NpcController* const other : mission->Object().FindAllBelow<NpcController>()) {
    if (other == &person || other->invincible2All || !other->animator) continue;
    if (!other->Object().Find<Adrift>() && !Water::Covers(other->Object().Position())) continue;
    for (const HumanBone part : kLimbsAfloat) limbs.push_back(other->animator->Bone(part)->Position());
  }
  return limbs;
}

bool IsClearOf(const std::vector<Vec3>& others, const NpcController& person) {
  constexpr float kApart = 0.55f;  // metres: his feet reach beyond their joints
  return std::ranges::none_of(kLimbsAfloat, [&](HumanBone part) {
    const Vec3 place = person.animator->Bone(part)->Position();
    return std::ranges::any_of(others, [&](Vec3 limb) { return Length(Flat(limb - place)) < kApart; });
  });
}

// On his back, or the waterline would cut through his face. Who falls on his front turns over as he comes up.
void LayOnWater(const NpcController& person, Vec3 place) {
  const Vec3 leaning = Flat(person.animator->Bone(Head)->Position() - person.animator->Bone(Hips)->Position());
  const Repose& repose = *std::ranges::find(Repose::All(), Held::ByWater, &Repose::held);
  const bool isMirrored = std::hash<std::string>()(person.Name()) % 2 == 1;
  const Vec3 towardsHead = leaning == Vec3::Zero ? -person.Object().Forward() : Normalize(leaning);
  LaidBody body(person);
  const auto lay = [&](Vec3 shift, float degrees) {
    body.Lay(isMirrored ? repose.Mirrored() : repose, place + shift, Quat::Euler(0, degrees, 0) * towardsHead);
  };
  // By an edge, or by another, he drifts away from it.
  for (const std::vector<Vec3>& others : {LimbsOfOthersInWater(person), std::vector<Vec3>()}) {
    for (const float metres : {0.0f, 0.4f, 0.8f, 1.2f, 1.6f, 2.2f}) {
      for (const float side : {0.0f, 60.0f, -60.0f, 120.0f, -120.0f, 180.0f}) {
        for (const float degrees : {0.0f, 35.0f, -35.0f, 80.0f, -80.0f}) {
          lay(Quat::Euler(0, side, 0) * towardsHead * metres, degrees);
          if (IsClearOf(others, person) && IsOverWater(person)) return;
        }
      }
    }
  }
  lay(Vec3::Zero, 0);
}

// None while a clip lays him down.
Vec3 SpeedOfFall(const NpcController& person) {
  constexpr float kFastest = 3.5f;  // metres a second, or he would dive to the bottom
  const auto* const hips = person.animator->Bone(Hips)->Find<Rigidbody>();
  if (!hips || !person.npcModelCtrl->Limbs().IsLimp()) return Vec3::Zero;
  return hips->velocity * std::min(kFastest / std::max(Length(hips->velocity), kTinyLength), 1.0f);
}

void SetOnAllHeWears(const NpcController& person, const char* property, float value) {
  for (SkinnedMeshRenderer* const part : person.Object().FindAllBelow<SkinnedMeshRenderer>()) {
    for (const std::shared_ptr<Material>& cloth : part->Materials()) {
      if (cloth) cloth->SetFloat(property, value);
    }
  }
}

// One sees through the surface what of him, and of what he wears, is below it.
void ShowInWater(const NpcController& person, Vec3 surface) {
  SetOnAllHeWears(person, "_Afloat", 1);
  // A pool tells people its level by itself.
  if (Water::Covers(surface)) SetOnAllHeWears(person, "_SeaLevel", surface.y);
  for (MeshRenderer* const thing : person.Object().FindAllBelow<MeshRenderer>()) {
    for (const std::shared_ptr<Material>& material : thing->Materials()) {
      if (!material) continue;  // after an X-ray it gets its plain look back, and keeps these
      material->SetFloat("_Afloat", 1);
      material->SetFloat("_SeaLevel", surface.y);
    }
  }
}

// By the edge of a pool it spreads less, or it would lie on the tiles.
float ShareOfBloodIn(Vec3 water) {
  constexpr float kReach = 1.4f;  // metres
  constexpr float kLeast = 0.4f;
  constexpr float kStep = 0.9f;
  constexpr int kDirections = 8;
  if (!Water::IsSurface(water)) return 1;  // at sea
  float share = 1;
  for (int i = 0; i < kDirections; ++i) {
    const Vec3 way = Quat::Euler(0, 360.0f * static_cast<float>(i) / kDirections, 0) * Vec3::Forward * kReach;
    while (share > kLeast && !Water::IsSurface(water + way * share)) share *= kStep;
  }
  return share;
}

}  // namespace

Adrift* Adrift::Begin(NpcController& person, float highest) {
  if (auto* const before = person.Object().Find<Adrift>()) return before;
  const std::optional<Vec3> place = WaterBelow(person, highest);
  if (!place) return nullptr;
  auto& adrift = person.Object().Add<Adrift>();
  adrift.from = BonePlaces::Of(*person.animator);
  LayOnWater(person, *place);
  adrift.to = BonePlaces::Of(*person.animator);
  adrift.chestAfloat = person.animator->Bone(Chest)->Position();
  adrift.from.Restore();
  adrift.speed = SpeedOfFall(person);
  LaidBody::HoldStill(person);
  adrift.surface = *place;
  adrift.stoodInWater = person.animator->Bone(Hips)->Position().y < place->y;
  ShowInWater(person, *place);
  return &adrift;
}

// Who stood in the water stirs it only as his head and shoulders come down.
void Adrift::SplashOnceDown() {
  constexpr std::string_view kSplash = "208";
  constexpr float kSplashSeconds = 6;
  constexpr float kSplashSize = 0.7f;
  constexpr std::string_view kRings = "206";
  constexpr std::string_view kBlood = "209";
  constexpr float kLapping = 0.07f;  // metres: what lies lower, the waves hide
  constexpr float kEndless = 0;
  constexpr float kHeadTouches = 0.35f;  // metres from the water to that
  constexpr float kHipsTouch = 0.2f;
  const auto* const person = Object().Find<NpcController>();
  if (!surface || !person) return;
  const bool isHeadDown = person->animator->Bone(Head)->Position().y < surface->y + kHeadTouches;
  const bool areHipsDown = person->animator->Bone(Hips)->Position().y < surface->y + kHipsTouch;
  if (!isHeadDown && (stoodInWater || !areHipsDown)) return;
  EffectManager& effects = EffectManager::Instance();
  const Vec3 chest = person->animator->Bone(Chest)->Position();
  const Vec3 struck{chest.x, surface->y, chest.z};  // by now he is somewhere else than when he began to fall
  effects.PlayEffect(kSplash, nullptr, struck, Vec3::Zero, kSplashSize, kSplashSeconds);
  EffectController* const rings = effects.PlayEffect(kRings, nullptr, struck, Vec3::Zero, 1, kEndless);
  if (rings) rings->Object().SetParent(&Object());
  const HitType type = person->CurHitType();
  if (KillMgr::ShowsBlood() && (type == HitType::Bullet || type == HitType::Npc)) {
    const Vec3 wound{chestAfloat.x, surface->y + kLapping, chestAfloat.z};
    const float share = ShareOfBloodIn({wound.x, surface->y, wound.z});
    EffectController* const blood = effects.PlayEffect(kBlood, nullptr, wound, Vec3::Zero, share, kEndless);
    if (blood) blood->Object().SetParent(&Object());
  }
  surface.reset();
}

bool Adrift::Take(NpcController& person) {
  constexpr float kFallen = 0.35f;  // metres from the water to his hips
  return Begin(person, kFallen) != nullptr;
}

bool Adrift::TakeAtOnce(NpcController& person) {
  constexpr float kFalling = 1.5f;
  Adrift* const adrift = Begin(person, kFalling);
  if (!adrift) return false;
  adrift->seconds = std::max(adrift->seconds, kSecondsToComeUp);
  adrift->SoakClothes(kSecondsToComeUp);
  adrift->OnLateFrame();
  return true;
}

// He plunges in as fast as he fell, and comes up again more and more slowly.
Vec3 Adrift::PlaceAfter(float passed) const {
  const float part = std::min(passed / kSecondsToComeUp, 1.0f);
  const Vec3 plunge = speed * (kSecondsToComeUp * part * (1 - part) * (1 - part));
  return Lerp(from.place, to.place, SmoothStep(part)) + plunge;
}

void Adrift::OnLateFrame() {
  seconds += Time().Delta();
  const float risen = SmoothStep(seconds / kSecondsToComeUp);
  for (std::size_t i = 0; i < to.turns.size(); ++i) {
    const auto& [bone, turn] = to.turns[i];
    if (bone) bone->SetLocalRotation(Slerp(from.turns[i].second, turn, risen));
  }
  if (to.hips) to.hips->SetPosition(PlaceAfter(seconds));
  SinkArms();
  SplashOnceDown();
  if (!surface) SoakClothes(Time().Delta());
  Rock();
  // In the first frame after a cut, a head that was turned then has had its turn already.
  if (auto* const head = Object().Find<RestingHead>()) head->OnLateFrame();
}

// A raised one would stand stiffly out of the foam as he plunges in.
void Adrift::SinkArms() const {
  constexpr float kSeconds = 0.35f;
  constexpr float kSteepest = 0.15f;  // the sine of the angle to the water
  constexpr float kOutwards = 0.3f;   // of one that points straight up
  const auto* const person = Object().Find<NpcController>();
  if (!person) return;
  const auto at = [person](HumanBone bone) { return person->animator->Bone(bone)->Position(); };
  for (const auto& [shoulder, hand] : {std::pair{LeftUpperArm, LeftHand}, std::pair{RightUpperArm, RightHand}}) {
    const Vec3 way = Normalize(at(hand) - at(shoulder));
    if (way.y <= kSteepest) continue;
    const Vec3 outwards = Normalize(Flat(at(shoulder) - at(Chest)));
    const Vec3 lying = Normalize(Normalize(Flat(way)) + outwards * kOutwards) + Vec3::Up * kSteepest;
    SceneObject& arm = *person->animator->Bone(shoulder);
    const Quat turn = Quat::FromTo(way, Normalize(lying));
    arm.SetRotation(Slerp(Quat(), turn, SmoothStep(seconds / kSeconds)) * arm.Rotation());
  }
}

void Adrift::SoakClothes(float passed) {
  constexpr float kSeconds = 0.7f;
  const auto* const person = Object().Find<NpcController>();
  if (!person || soaked == 1) return;
  soaked = MoveTowards(soaked, 1, passed / kSeconds);
  SetOnAllHeWears(*person, "_Soaked", soaked);
}

// Each part in its own time.
void Adrift::Rock() const {
  constexpr float kBob = 0.025f;  // metres
  constexpr float kDegrees = 6;
  constexpr HumanBone kLoose[] = {LeftUpperArm,  RightUpperArm, LeftLowerArm,
                                  RightLowerArm, LeftUpperLeg,  RightUpperLeg};
  const auto wave = [this](float period) { return std::sin(2 * kPi * seconds / period); };
  const auto* const person = Object().Find<NpcController>();
  if (!person || !to.hips) return;
  to.hips->SetPosition(to.hips->Position() + Vec3::Up * (kBob * wave(3.7f)));
  to.hips->SetRotation(Quat::Euler(kDegrees / 3 * wave(4.3f), 0, kDegrees / 2 * wave(5.1f)) * to.hips->Rotation());
  float period = 2.9f;
  for (const HumanBone part : kLoose) {
    SceneObject* const bone = person->animator->Bone(part);
    // Along the surface, rather than into it.
    const Vec3 sway{kDegrees / 3 * wave(period), kDegrees * wave(period + 1), 0};
    if (bone) bone->SetRotation(Quat::Euler(sway.x, sway.y, sway.z) * bone->Rotation());
    period += 0.35f;
  }
}
