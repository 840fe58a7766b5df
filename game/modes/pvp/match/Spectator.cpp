#include "game/modes/pvp/match/Spectator.h"

#include <algorithm>

#include "engine/district/District.h"
#include "engine/render/Camera.h"
#include "game/modes/pvp/match/PvpMultiCtrl.h"
#include "game/modes/pvp/match/PvpMultiVirtualPlayerCtrl.h"
#include "game/player/cameras/PlaceSearch.h"

namespace {

constexpr float kFieldOfView = 50;
constexpr float kFieldOfFight = 32;  // with the mate in the picture, also when he ducks
constexpr float kLookDown = 8;       // degrees: whom he fights is above the middle, some forty metres away
constexpr Vec3 kShoulder{0.9f, 1.75f, 0};
constexpr Vec3 kChest{0, 1.2f, 0};
constexpr Vec3 kBack{0, 0.08f, -1};
constexpr float kMetresBack = 4.2f;
constexpr float kLensFromWall = 0.3f;
constexpr float kTurnSpeed = 2.5f;  // the share of what is left of a turn that a second takes

constexpr float kFromBest = 3.1f;
constexpr Vec3 kChestOfBest{0, 1.4f, 0};
constexpr float kAboveChest = 0.2f;
constexpr float kCloserBy = 0.12f;  // the share of the way to him that a second takes

// How far one sees past him to both sides, in metres.
float ViewBeyond(Vec3 place, Vec3 chest) {
  constexpr float kFar = 60;
  float metres = 0;
  for (const float aside : {-24.0f, -12.0f, 12.0f, 24.0f}) {
    metres += District::SightAlong({place, Quat::Euler(0, aside, 0) * Normalize(Flat(chest - place))}, kFar) / 4;
  }
  return metres;
}

}  // namespace

void Spectator::OnStart() {
  camera = Object().Find<Camera>();
  camera->fieldOfView = kFieldOfView;
}

// With none left he stays where he is.
void Spectator::WatchNext() {
  std::vector<Ref<PvpMultiVirtualPlayerCtrl>> others = PvpMultiCtrl::Instance->virtualPlayerCtrlList;
  const auto present = std::ranges::find(others, mate);
  if (present != others.end()) std::ranges::rotate(others, present + 1);
  const auto next = std::ranges::find_if(others, [](const Ref<PvpMultiVirtualPlayerCtrl>& other) {
    return other->camp == PvpCamp::Allied && other->IsAlive();
  });
  mate = next == others.end() ? nullptr : next->Get();
  watchedFoe = nullptr;
  if (mate) heading = mate->Object().Rotation();
}

// He may have to turn his back on it: whoever holds a window has only a room behind him. So does who stands behind a
// cover, above all behind flowers.
void Spectator::Honour(SceneObject& person) {
  constexpr LayerMask kWalls = LayerMask::Of({Layer_Scene});
  constexpr float kTurns[] = {25, -25, 50, -50};
  constexpr float kKnee = 0.55f;
  constexpr float kOfCovered = 0.1f;  // how much a view counts in which one sees only half of him
  const Vec3 chest = person.Position() + kChestOfBest;
  const Vec3 knee = person.Position() + Vec3::Up * kKnee;
  float widest = 0;
  Quat bestRotation = person.Rotation();
  for (const float facing : {0.0f, 180.0f}) {
    const Quat rotation = person.Rotation() * Quat::Euler(0, facing, 0);
    for (const float turn : kTurns) {
      const Vec3 place =
          chest + Vec3::Up * kAboveChest + rotation * Quat::Euler(0, turn, 0) * Vec3::Forward * kFromBest;
      const bool isFree = Vantage::HasRoom(place, kWalls) && Vantage::IsDrawnFree(place, chest) &&
                          !Vantage::Obstacle(place, Normalize(chest - place), Distance(place, chest), kWalls);
      const bool isWhole = isFree && !Vantage::Obstacle(place, Normalize(knee - place), Distance(place, knee), kWalls);
      const float view = isFree ? ViewBeyond(place, chest) * (isWhole ? 1 : kOfCovered) : 0;
      if (view <= widest) continue;
      widest = view;
      bestRotation = rotation;
      beforeHim = place;
    }
  }
  best = &person;
  Object().Find<Camera>()->fieldOfView = kFieldOfView;
  person.SetRotation(bestRotation);
  // At the height of his eyes, if anything lets him be seen from there.
  if (widest == 0) beforeHim = PlaceSearch::Before(person, kFromBest);
  ShowBest();
}

void Spectator::ShowBest() {
  const Vec3 chest = best->Position() + kChestOfBest;
  const Vec3 place = Lerp(beforeHim, chest, kCloserBy * honourSeconds);
  Object().SetPose(place, Quat::LookRotation(chest - place));
}

void Spectator::OnLateFrame() {
  if (best) {
    honourSeconds += Time().Delta();
    return ShowBest();
  }
  if (!mate || !mate->IsAlive()) WatchNext();
  if (!mate) return;
  const Vec3 feet = mate->Object().Position();
  const SceneObject* const foe = mate->killTarget.Get();
  const Quat toFight =
      foe ? Quat::LookRotation(foe->Position() + kChest - feet - kShoulder.y * Vec3::Up) : mate->Object().Rotation();
  const float share = std::min(kTurnSpeed * Time().Delta(), 1.0f);
  heading = Slerp(heading, toFight, share);
  camera->fieldOfView = Lerp(camera->fieldOfView, foe ? kFieldOfFight : kFieldOfView, share);
  if (foe && watchedFoe != foe) {
    watchedFoe = foe;
    const auto seesBoth = [&](float side) {
      const Vec3 place = PlaceBehind(toFight, side);
      return Vantage::IsDrawnFree(place, feet + kChest) &&
             Vantage::IsDrawnFree(place, foe->Position() + Vec3::Up * kShoulder.y);
    };
    shoulderWanted = !seesBoth(1) && seesBoth(-1) ? -1.0f : 1.0f;
  }
  shoulder = Lerp(shoulder, shoulderWanted, share);
  Object().SetPose(PlaceBehind(heading, shoulder), heading * Quat::Euler(kLookDown, 0, 0));
}

Vec3 Spectator::PlaceBehind(Quat way, float side) const {
  const Vec3 start = mate->Object().Position() + way * Vec3{side * kShoulder.x, kShoulder.y, 0};
  const Vec3 back = way * Normalize(kBack);
  const std::optional<float> wall =
      Vantage::Obstacle(start, back, kMetresBack + kLensFromWall, LayerMask::Of({Layer_Scene}));
  return start + back * (wall ? std::max(*wall - kLensFromWall, 0.0f) : kMetresBack);
}
