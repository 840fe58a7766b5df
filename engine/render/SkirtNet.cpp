/*
 * Lays a net of knots round the body, in rows from the waist down to the lowest cloth, and hangs
 * each place of the cloth on the knots about it. `Lay` measures a girth for each row, half an
 * ellipse before the body and half behind it, and puts the knots on that. `HangOn` goes back from
 * a place to its row and column through the same girths, so both ways must keep to the same turns.
 */
#include "engine/render/SkirtNet.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/render/Worn.h"

namespace {

constexpr float kLongGown = 0.75f;
constexpr int kFewestColumns = 6;
constexpr float kShortestCoat = 0.35f;  // that opens
constexpr float kEdge = 0.015f;         // where a coat's first column is, round the body

// 0 to 1 round the body, from its front. A coat has a column along either edge.
float TurnOfColumn(const SkirtPattern& pattern, int column) {
  const auto count = static_cast<float>(pattern.columns);
  // With 10 columns these are 0.05, 0.15 and so on to 0.95, so none is right in front.
  if (!pattern.Opens()) return (static_cast<float>(column) + 0.5f) / count;
  return Lerp(kEdge, 1 - kEdge, static_cast<float>(column) / (count - 1));
}

// Which column is there; a fraction between two of them.
float ColumnAt(const SkirtPattern& pattern, float turn) {
  const auto count = static_cast<float>(pattern.columns);
  // May be below 0: a turn of 0.02 with 10 columns gives -0.3, between the last column and the
  // first, and `KnotAt` wraps it.
  if (!pattern.Opens()) return turn * count - 0.5f;
  // Clamped, so that cloth at the front edge of a coat is not held by both halves.
  return Clamp01(InverseLerp(kEdge, 1 - kEdge, turn)) * (count - 1);
}

}  // namespace

float SkirtNet::Girth::TurnOf(Vec3 place) const {
  return Repeat(std::atan2(place.x / side, place.z / (place.z > 0 ? front : back)) / (2 * kPi), 1);
}

float SkirtNet::Girth::OutOf(Vec3 place) const {
  return Length(Vec2{place.x / side, place.z / (place.z > 0 ? front : back)});
}

Vec3 SkirtNet::Girth::PlaceAt(float turn, float height) const {
  const float ahead = std::cos(turn * 2 * kPi);
  return {side * std::sin(turn * 2 * kPi), height, ahead * (ahead > 0 ? front : back)};
}

const SkirtNet::Girth& SkirtNet::GirthAt(float height) const {
  return girths[Clamp(RoundToInt((Worn::kWaist - height) / step), 0, static_cast<int>(girths.size()) - 1)];
}

std::optional<SkirtNet> SkirtNet::Lay(SkirtPattern& pattern, const std::vector<Vec3>& outside, bool isCoat) {
  const float length = Worn::kWaist - std::ranges::min(outside, {}, &Vec3::y).y;
  const bool isLong = length > kLongGown;
  const auto room = static_cast<int>(Mesh::kMaxBones - pattern.firstBone);
  pattern.rows = isLong ? 6 : 5;
  // Only rows below the first need bones: 5 rows of 10 columns take 40, and so do 6 of 8.
  pattern.columns = std::min(isLong ? 8 : 10, room / (pattern.rows - 1));
  if (pattern.columns < kFewestColumns) return std::nullopt;

  SkirtNet net;
  net.step = length / static_cast<float>(pattern.rows - 1);
  pattern.opening = pattern.rows;
  if (isCoat && length > kShortestCoat) {
    // The first row at or below the last button: if that is 0.25 under the waist and rows are 0.2
    // apart, 1.25 gives row 2.
    pattern.opening = CeilToInt((Worn::kWaist - SkirtPattern::kLastButton) / net.step);
  }
  for (int row = 0; row < pattern.rows; ++row) {
    const float height = Worn::kWaist - net.step * static_cast<float>(row);
    Girth& girth = net.girths.emplace_back();
    for (const Vec3 place : outside) {
      // More than half a step either way, so the bands of two rows overlap and no place falls
      // between them.
      if (std::abs(place.y - height) > 0.6f * net.step + 0.02f) continue;
      girth.side = std::max(girth.side, std::abs(place.x));
      girth.front = std::max(girth.front, place.z);
      girth.back = std::max(girth.back, -place.z);
    }
    for (int column = 0; column < pattern.columns; ++column) {
      pattern.knots.push_back(girth.PlaceAt(TurnOfColumn(pattern, column), height));
    }
  }
  return net;
}

BoneWeights SkirtNet::HangOn(const SkirtPattern& pattern, Vec3 place, bool isOverlap) const {
  // Stops short of the last row, so that there is always one below. At 0.5 under the waist, with
  // steps of 0.2, this is 2.5: row 2 and row 3 share alike.
  const float down = Clamp((Worn::kWaist - place.y) / step, 0, static_cast<float>(pattern.rows - 1) - 0.001f);
  const int row = static_cast<int>(down);
  const float below = down - static_cast<float>(row);
  const Girth& girth = GirthAt(place.y);
  std::vector<std::pair<float, std::uint8_t>> shares;
  const auto add = [&](int onRow, int column, float weight) {
    shares.emplace_back(weight, static_cast<std::uint8_t>(pattern.BoneOf(pattern.KnotAt(onRow, column))));
  };
  if (girth.OutOf(place) < 0.3f) {  // the middle of what closes it below
    const int nearest = std::max(RoundToInt(down), 1);
    // With 10 columns these are 0, 3, 5 and 8, about evenly round.
    for (const int quarter : {0, 1, 2, 3}) add(nearest, (quarter * pattern.columns + 2) / 4, 0.25f);
    return BoneWeights::Of(std::move(shares));
  }
  // The overlap is where x is 0 or less, whose own turn would lead to the last column; 0 ties it
  // to the first.
  const float along = isOverlap ? 0 : ColumnAt(pattern, girth.TurnOf(place));
  const int column = static_cast<int>(std::floor(along));
  const float past = along - std::floor(along);
  add(row + 1, column, below * (1 - past));
  add(row + 1, column + 1, below * past);
  if (row > 0) {
    add(row, column, (1 - below) * (1 - past));
    add(row, column + 1, (1 - below) * past);
  } else {
    // The first row has no bones, and `BoneOf` would give one of the body's: so its share goes to
    // the hips.
    shares.emplace_back(1 - below, static_cast<std::uint8_t>(pattern.joints.hips));
  }
  return BoneWeights::Of(std::move(shares));
}
