#include <algorithm>

#include "game/npc/NpcController.h"
#include "game/player/cameras/CameraDeath.h"
#include "game/player/cameras/Vantage.h"

// Where it stands: right beside who is struck down, where it has filmed until now, or as the deed wishes.

namespace {

constexpr float kSwing = 3;  // degrees a second round him
constexpr float kSwingSeconds = 4;
constexpr float kSwingToSaved = 8;  // he only stands there: the camera has to move

}  // namespace

bool CameraDeath::FindOffset(Vec3 wish) {
  constexpr float kRoomOfVessel = 2.5f;  // a pot, a crate or a cab round the target
  for (const float vessel : {0.0f, kRoomOfVessel}) {
    const FilmStar star = deed.Star(watched, vessel);
    ownRoom = star.ownRoom;
    offset = star.OffsetWithFreeSight(wish);
    if (offset != Vec3::Zero) return true;
  }
  return false;
}

void CameraDeath::TakePlace(Vec3 wish) {
  followed = watched;
  if (!FindOffset(wish)) offset = wish;
  Object().SetPosition(watched + offset);

  // Of who is saved one sees more and more of the face.
  const bool leavesHisFront = Dot(Cross(Vec3::Up, offset), deed.target->Forward()) < 0;
  const bool isSaved = deed.manner == Manner::Saved;
  const float most = isSaved ? kSwingToSaved : kSwing;
  const float first = isSaved && leavesHisFront ? -most : most;
  for (const float wanted : {first, -first, 0.0f}) {
    swing = deed.manner == Manner::AsPhotographed ? 0 : wanted;
    const Vec3 end = PlaceAfter(kSwingSeconds);
    if (Vantage::HasRoom(end) && Star().ShareInSight(end) == 1) break;
  }
}

Vec3 CameraDeath::PlaceAfter(float seconds) const { return followed + Quat::Euler(0, swing * seconds, 0) * offset; }

// A film of how it came to that goes on from where it is, if that is near. Of who is saved one must see the relief.
bool CameraDeath::GoOnFrom(std::optional<Vec3> eye, Vec3 wish) {
  constexpr float kNearest = 0.8f;  // by the distance that it wishes
  constexpr float kFarthest = 1.8f;
  const float share = eye ? Distance(*eye, watched) / Length(wish) : 0;
  const bool maySeeItFromThere = deed.manner != Manner::Buried && deed.manner != Manner::Saved;
  if (!maySeeItFromThere || IsHigh(eye) || share <= kNearest || share >= kFarthest) return false;
  TakePlace(*eye - watched);
  constexpr float kFarthestStep = 1;  // metres: perhaps it is smoke that one would see from there
  return Distance(Object().Position(), *eye) < kFarthestStep;
}

// From above, who falls off a ladder is a dot on a pavement.
bool CameraDeath::IsHigh(std::optional<Vec3> eye) const {
  constexpr float kSteepest = 0.42f;  // the sine of the angle
  return eye && eye->y - watched.y > kSteepest * Distance(*eye, watched);
}

// One sees who it is, and what strikes him down. Then the camera backs away from the blast, if there is one.
bool CameraDeath::BeginNear(std::optional<Vec3> eye, Vec3 wish) {
  constexpr float kToPerson = 3.3f;  // metres
  constexpr float kFarthestFromHim = 6.5f;
  constexpr float kToVehicle = 0.5f;  // by the distance that it wishes
  constexpr float kStepBack = 1.2f;
  constexpr float kNearBy = 1.6f;
  constexpr float kHeights[] = {0.14f, 0.35f, 0.7f};  // by the distance on the ground
  constexpr float kLeastSeen = 0.7f;
  if (deed.isLoss || !deed.IsStruckDown()) return false;
  const bool isOnHim = deed.IsBodyInOpen();
  const float metres = isOnHim ? kToPerson : kToVehicle * Length(wish);
  const auto towards = [](Vec3 side, float height, float distance) {
    return Normalize(Normalize(Flat(side)) + Vec3::Up * height) * distance;
  };
  FilmStar star = deed.Star(watched, 0);
  if (isOnHim) star.gaze = deed.AwayFromBlasts(watched).value_or(Vantage::GazeOf(*deed.Person()));
  const bool isThere =
      eye && !IsHigh(eye) && Distance(*eye, watched) < kNearBy * metres && star.ShareInSight(*eye) > kLeastSeen;
  const Vec3 first = isThere ? *eye - watched : star.OffsetWithFreeSight(towards(wish, kHeights[0], metres));
  if (first == Vec3::Zero) return false;
  const Vec3 place = watched + first;
  const float farthest = !deed.IsBlast() ? kStepBack * Length(first)
                         : isOnHim       ? std::min(Length(wish), kFarthestFromHim)
                                         : Length(wish);
  for (const float height : kHeights) {
    const Vec3 away = towards(first, height, farthest);
    const Vec3 last = watched + away;
    if (!Vantage::HasRoom(last) || !Vantage::IsFree(place, last) || star.ShareInSight(last) < kLeastSeen) continue;
    followed = watched;
    offset = away;
    swing = 0;
    Object().SetPosition(place);
    return true;
  }
  return false;
}
