/*
 * Turns a parameter into a point on the curve: PlaceAt looks it up in a table of measured
 * distances and gives a place counted in points, LocalAt evaluates the curve there, and the
 * object's transform carries the result into the world. The table makes the pace even, and
 * Distances renews it when the points or `closed` have changed. Paths of fewer than two points
 * must be turned away before PlaceAt or LocalAt is reached.
 */
#include "engine/physics/Spline.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/SceneObject.h"

namespace {

constexpr int kSamplesInSegment = 32;

float PlaceOfSample(size_t sample) { return static_cast<float>(sample) / kSamplesInSegment; }

// Finds the two samples around the wanted distance and goes between them in proportion. With
// distances 0, 1 and 3, a parameter of 0.5 wants 1.5, a quarter of the way from sample 1 to sample
// 2, so the place is 1.25 / 32.
float PlaceAt(float parameter, const std::vector<float>& way) {
  const float wanted = Clamp01(parameter) * way.back();
  // Leaving the first and last entries out of the search keeps both neighbours inside the table.
  const auto after = std::upper_bound(way.begin() + 1, way.end() - 1, wanted);
  const auto before = after - 1;
  // Points that coincide give equal distances, which must not be divided by.
  const float within = *after > *before ? (wanted - *before) / (*after - *before) : 0;
  return PlaceOfSample(before - way.begin()) + within / kSamplesInSegment;
}

}  // namespace

float WrapParameter(float parameter, SplineWrap wrap) {
  switch (wrap) {
    case SplineWrap::Repeat: return Repeat(parameter, 1);
    case SplineWrap::PingPong: return PingPong(parameter, 1);
    case SplineWrap::Clamp: break;
  }
  return Clamp01(parameter);
}

Vec3 Spline::PositionAt(float parameter) const {
  if (points.size() < 2) return Object().ToWorld(points.empty() ? Vec3::Zero : points.front());
  return Object().ToWorld(LocalAt(PlaceAt(parameter, Distances())));
}

Vec3 Spline::DirectionAt(float parameter) const {
  constexpr float kNudge = 0.001f;
  const SplineWrap wrap = closed ? SplineWrap::Repeat : SplineWrap::Clamp;
  const float at = Clamp01(parameter);
  return Normalize(PositionAt(WrapParameter(at + kNudge, wrap)) - PositionAt(WrapParameter(at - kNudge, wrap)));
}

Quat Spline::OrientationAt(float parameter) const { return Quat::LookRotation(DirectionAt(parameter)); }

float Spline::PathLength() const {
  float length = 0;
  for (size_t sample = 1; sample < Distances().size(); ++sample) {
    length += Distance(Object().ToWorld(LocalAt(PlaceOfSample(sample - 1))),
                       Object().ToWorld(LocalAt(PlaceOfSample(sample))));
  }
  return length;
}

float Spline::NearestParameter(Vec3 point, int passes, float step) const {
  constexpr float kRefinement = 10;
  constexpr float kFinestFirstStep = 1e-4f;
  step = std::max(kFinestFirstStep, step);
  if (points.size() < 2) return 0;

  // Some two hundred tries, in every frame of whatever follows the path: so in its own space, and measured once.
  const Vec3 local = Object().ToLocal(point);
  const std::vector<float>& way = Distances();
  const auto distanceAt = [&](float parameter) { return Distance(LocalAt(PlaceAt(parameter, way)), local); };

  float best = 0;
  float bestDistance = distanceAt(best);
  float from = 0;
  int intervals = CeilToInt(1 / step);
  for (int pass = 0; pass <= passes; ++pass) {
    for (int i = 0; i <= intervals; ++i) {
      const float parameter = Clamp01(from + static_cast<float>(i) * step);
      const float distance = distanceAt(parameter);
      if (distance < bestDistance) {
        best = parameter;
        bestDistance = distance;
      }
    }
    // The next pass covers one old step to either side: around 0.4 with a step of 0.01, it tries
    // 0.39 to 0.41 in steps of 0.001.
    from = best - step;
    step /= kRefinement;
    intervals = ToInt(2 * kRefinement);
  }
  return best;
}

// A Catmull-Rom curve. An open path goes straight on beyond its ends.
Vec3 Spline::LocalAt(float place) const {
  const int count = static_cast<int>(points.size());
  const auto point = [&](int index) -> Vec3 {
    if (closed) return points[(index + count) % count];
    if (index < 0) return 2.0f * points[0] - points[1];
    return index < count ? points[index] : 2.0f * points[count - 1] - points[count - 2];
  };
  // The very end belongs to the last segment, with t at 1: place 3 on an open path of four points
  // is in segment 2.
  const int segment = std::min(ToInt(place), closed ? count - 1 : count - 2);
  const float t = place - static_cast<float>(segment);
  const Vec3 span = point(segment + 1) - point(segment);
  const Vec3 startTangent = (point(segment + 1) - point(segment - 1)) / 2.0f;
  const Vec3 endTangent = (point(segment + 2) - point(segment)) / 2.0f;
  // The correction to the straight line vanishes where t is 0 or 1, so the curve passes through
  // the points themselves.
  return point(segment) + span * t + ((startTangent - span) * (1 - t) - (endTangent - span) * t) * t * (1 - t);
}

const std::vector<float>& Spline::Distances() const {
  if (measuredPoints == points && measuredClosed == closed) return distances;
  measuredPoints = points;
  measuredClosed = closed;
  distances.assign(1, 0.0f);
  if (points.size() < 2) return distances;

  // A closed path has one more segment, from the last point back to the first: three points give
  // 64 samples when open and 96 when closed, besides the zero at the start.
  const size_t segments = closed ? points.size() : points.size() - 1;
  for (size_t sample = 1; sample <= segments * kSamplesInSegment; ++sample) {
    distances.push_back(distances.back() +
                        Distance(LocalAt(PlaceOfSample(sample - 1)), LocalAt(PlaceOfSample(sample))));
  }
  return distances;
}
