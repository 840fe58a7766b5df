#include "game/player/cameras/PlaceSearch.h"

#include <iterator>

#include "engine/scene/SceneObject.h"

namespace PlaceSearch {

using Framing::Ball;
using Framing::Subject;

std::optional<Vec3> Above(Subject body, float metres, Vec3 from, Move move, Vec3 gaze) {
  constexpr float kAboveTheBody = 0.3f;
  constexpr float kHipsAboveFeet = 0.8f;
  constexpr float kNearest = 1.3f;
  // Degrees. A glide that went farther round would pass over the falling body.
  constexpr float kBestElevation = 19;
  constexpr float kElevations[] = {kBestElevation, 30, 48, 66, 12};
  constexpr int kTurnStep = 20;
  constexpr int kWidestGlide = 80;
  constexpr float kRanges[] = {1, 0.6f};  // shares of the wish: where no camera fits, one may fit nearer
  // What a place is worth, against 1 for staying on the camera's side.
  constexpr float kWorthOfSight = 12;
  constexpr float kWorthOfRoom = 3;
  constexpr float kWorthOfProfile = 2.4f;
  constexpr float kWorthOfHeadEnd = 0.5f;
  constexpr float kWorthOfSameHeading = 5;  // or he would seem to turn round at the cut
  constexpr float kWorthOfFace = 10;
  constexpr float kFaceInProfile = 0.33f;  // the cosine of the angle from which one knows him; more is worth no more
  constexpr float kWorthOfElevation = 9;
  constexpr float kHigh = 30;            // degrees: from farther above one sees nothing but a floor
  constexpr float kCostOfHeight = 0.8f;  // for each degree more
  constexpr float kWorthOfWhole = 40;    // a lamp post crosses a fifteenth of him
  constexpr float kWorthOfFall = 2.5f;   // to be seen from half way

  const bool isGlide = move == Move::Glide;
  const Vec3 middle = Framing::MeanOf(body) + Vec3::Up * kAboveTheBody;
  const Vec3 along = Normalize(Flat(body.front().center - body.back().center));
  const Quat towardsCamera = Quat::LookRotation(Flat(from - middle));
  const Vec3 across = Cross(along, Vec3::Up);
  const float heading = Dot(across, towardsCamera * Vec3::Forward);
  std::vector<Candidate> candidates;
  const auto consider = [&](int turn, float elevation) {
    const Vec3 direction = towardsCamera * Quat::Euler(-elevation, static_cast<float>(turn), 0) * Vec3::Forward;
    const float most = Vantage::Obstacle(middle, direction, metres).value_or(metres) - 2 * Vantage::kClearance;
    for (const float range : kRanges) {
      const float room = std::min(most, range * metres);
      const Vec3 place = middle + direction * room;
      if (room < kNearest || !Vantage::HasRoom(place) || (isGlide && !Vantage::IsFree(from, place))) continue;
      const float towardsHead = Dot(Normalize(Flat(direction)), along);
      const float worth =
          kWorthOfHeadEnd * towardsHead + kWorthOfSameHeading * heading * Dot(across, Normalize(Flat(direction))) +
          kWorthOfFace * Clamp(Dot(gaze, direction), 0, kFaceInProfile) + kWorthOfRoom * room / metres -
          kWorthOfProfile * std::abs(towardsHead) - kWorthOfElevation * std::abs(elevation - kBestElevation) / 90 -
          kCostOfHeight * std::max(elevation - kHigh, 0.0f) - (isGlide ? static_cast<float>(std::abs(turn)) / 180 : 0);
      return candidates.push_back({place, worth});
    }
  };
  const int widest = isGlide ? kWidestGlide : 180;
  for (int turn = -widest; turn <= widest; turn += kTurnStep) {
    for (const float elevation : kElevations) consider(turn, elevation);
  }

  const Ball standing{body.back().center + Vec3::Up * kHipsAboveFeet};
  const auto best =
      Best(candidates, -kInfinity,
           {[&](Candidate& one) { one.worth -= kWorthOfSight * (1 - Vantage::ShareSeen(one.place, body)); },
            [&](Candidate& one) {
              if (isGlide) {
                one.worth -= kWorthOfFall * (1 - Vantage::ShareSeen(Lerp(from, one.place, 0.5f), {&standing, 1}));
              }
            },
            [&](Candidate& one) { one.worth -= kWorthOfWhole * Vantage::ShareCrossed(one.place, body); }});
  return best ? std::optional(best->place) : std::nullopt;
}

Vec3 Before(const SceneObject& person, float metres) {
  constexpr LayerMask kCover = LayerMask::Of({Layer_Scene, Layer_Prop, Layer_Vehicle, Layer_Collider});
  // From his eyes to his knees, and his shoulders: a post before one of them cuts him in two.
  constexpr Vec3 kParts[] = {{0, 1.65f, 0}, {0, 1.3f, 0},     {0, 1, 0},
                             {0, 0.55f, 0}, {0.3f, 1.35f, 0}, {-0.3f, 1.35f, 0}};
  constexpr float kMiddle = 1.15f;
  constexpr float kCostOfDegree = 0.004f;
  constexpr float kCostOfCrossed = 4;

  const Vec3 middle = person.Position() + Vec3::Up * kMiddle;
  std::vector<Candidate> candidates;
  for (const float elevation : {4.0f, 18.0f, 34.0f}) {
    for (const float turn : {20.0f, -20.0f, 45.0f, -45.0f, 70.0f, -70.0f}) {
      const Vec3 direction =
          Quat::LookRotation(Flat(person.Forward())) * Quat::Euler(-elevation, turn, 0) * Vec3::Forward;
      const Vec3 place = middle + direction * metres;
      if (Vantage::HasRoom(place, kCover)) candidates.push_back({place, -kCostOfDegree * (std::abs(turn) + elevation)});
    }
  }
  const auto countHidden = [&](Candidate& one) {
    for (const Vec3 local : kParts) {
      const Vec3 part = person.Position() + Quat::LookRotation(Flat(person.Position() - one.place)) * local;
      const Vec3 way = part - one.place;
      const bool isSeen =
          !Vantage::Obstacle(one.place, Normalize(way), Length(way), kCover) && Vantage::IsDrawnFree(one.place, part);
      if (!isSeen) --one.worth;
    }
  };
  const auto countPosts = [&person](Candidate& one) {
    one.worth -= kCostOfCrossed * Vantage::ShareOfBustCrossed(one.place, person);
  };
  const auto best = Best(candidates, -kInfinity, {countHidden, countPosts});
  return best ? best->place : middle + person.Forward() * metres;
}

}  // namespace PlaceSearch
