/*
 * Small helpers without state of their own: they read values out of text, draw random numbers,
 * format download sizes and sample curves. Text with the wrong number of parts gives a zero vector
 * or country "0". The curve functions build on each other: `GenerateSplinePoints` makes a
 * `HermiteSegment` for each pair of neighbours, with tangents from `TangentAt`.
 */
#include "game/core/GameUtil.h"

#include <algorithm>
#include <numeric>

#include "engine/base/Device.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"

namespace GameUtil {
namespace {

constexpr int kLastCountry = 53;
constexpr float kDefaultSplineStep = 0.01f;

// A stretch of a cubic curve, given by its ends and their tangents.
struct HermiteSegment {
  Vec3 start;
  Vec3 startTangent;
  Vec3 end;
  Vec3 endTangent;

  // Gives `start` at 0 and `end` at 1. At 0.5 it is half of each end, plus an eighth of the start
  // tangent, minus an eighth of the end tangent.
  Vec3 Point(float t) const {
    const float t2 = t * t;
    const float t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * start + (t3 - 2 * t2 + t) * startTangent + (3 * t2 - 2 * t3) * end +
           (t3 - t2) * endTangent;
  }

  // The length of the derivative of `Point`: how far the curve moves per unit of `t`.
  float Speed(float t) const {
    const float t2 = t * t;
    return Length((6 * t2 - 6 * t) * (start - end) + (3 * t2 - 4 * t + 1) * startTangent +
                  (3 * t2 - 2 * t) * endTangent);
  }
};

// The mean slope between both neighbours; an end point has just one. Values 0, 2, 6 give 2, 3, 4.
// Needs at least two points, or the divisor is 0.
Vec3 TangentAt(std::span<const Vec3> points, size_t index) {
  const size_t before = index == 0 ? 0 : index - 1;
  const size_t after = std::min(index + 1, points.size() - 1);
  return (points[after] - points[before]) / static_cast<float>(after - before);
}

}  // namespace

int ToInt(std::string_view text) { return ParseInt(text); }

// Commas count as thousands separators: "1,250" is 1250. The vector functions split at commas
// before they call this.
float ToFloat(std::string_view text) { return ParseFloat(Replace(text, ",", "")); }

bool ToBool(std::string_view text) { return ParseBool(text); }

DateTime ToDateTime(std::string_view text) { return DateTime::Parse(text); }

Vec2 ToVector2(std::string_view text) {
  const auto parts = Split(text, ',');
  return parts.size() == 2 ? Vec2{ToFloat(parts[0]), ToFloat(parts[1])} : Vec2();
}

Vec3 ToVector3(std::string_view text) {
  std::string bare(text);
  std::erase_if(bare, [](char letter) { return letter == '(' || letter == ')'; });
  const auto parts = Split(bare, ',');
  return parts.size() == 3 ? Vec3{ToFloat(parts[0]), ToFloat(parts[1]), ToFloat(parts[2])} : Vec3();
}

std::vector<std::string> ToListString(std::string_view text) { return Split(text, ','); }

// Without a '*' the search gives `npos`, and the whole text is kept.
std::string ToNickName(std::string_view text) { return std::string(text.substr(0, text.find('*'))); }

std::string ToCountryID(std::string_view text) {
  const auto parts = Split(text, '*');
  // "Ann*12" gives "12"; "Ann*60" is beyond the last country and gives "0", as does text without a
  // '*'.
  const int country = parts.size() > 1 ? TryParse<int>(parts[1]).value_or(-1) : -1;
  return country >= 0 && country <= kLastCountry ? parts[1] : "0";
}

int GetRandom(int min, int max) { return Random().Range(min, max); }

std::vector<int> GetRandom(int count, int minNum, int maxNum) {
  // No more numbers than the range holds, or the loop would never end: 10 from 3 to 7 gives the
  // four numbers 3 to 6. The 64-bit difference can't overflow. A count or range of zero or less
  // gives an empty list.
  const std::int64_t possible = std::min<std::int64_t>(count, std::int64_t{maxNum} - minNum);
  std::vector<int> drawn;
  while (std::ssize(drawn) < possible) {
    const int number = GetRandom(minNum, maxNum);
    if (std::ranges::find(drawn, number) == drawn.end()) drawn.push_back(number);
  }
  return drawn;
}

// An index's chance is its share of the sum. Weights 1, 3, 6 with a draw of 4 make sums of 1, 4
// and 10, and only 10 exceeds 4: index 2. Weights must not be negative.
int Odds(std::span<const int> weights) {
  const int draw = GetRandom(0, std::accumulate(weights.begin(), weights.end(), 0));
  int sum = 0;
  for (int index = 0; index < std::ssize(weights); ++index) {
    sum += weights[index];
    if (sum > draw) return index;
  }
  // Also the answer for an empty list.
  return 0;
}

void AddDistinct(std::vector<std::string>& names, std::string_view name) {
  if (!name.empty() && std::ranges::find(names, name) == names.end()) names.emplace_back(name);
}

std::string FormatBytes(std::int64_t done, std::int64_t total) {
  constexpr std::int64_t kKilo = 1024;
  constexpr std::int64_t kMega = kKilo * kKilo;
  // Counts whole units of the next smaller kind.
  const auto inUnit = [=](std::string_view unit, std::int64_t smaller) {
    // 1572864 of 3145728 bytes are 1536 and 3072 whole KB, shown as "1.50 MB / 3.00 MB". The total
    // alone picks the unit, so both numbers share it.
    return Format("{0:0.00} {2} / {1:0.00} {2}", static_cast<double>(done / smaller) / kKilo,
                  static_cast<double>(total / smaller) / kKilo, unit);
  };
  if (done < 0 || total < 0) return {};
  // A unit is used from its half on.
  if (total < kKilo / 2) return Format("{0}B / {1} B", done, total);
  if (total < kMega / 2) return inUnit("KB", 1);
  return total < kMega * kKilo / 2 ? inUnit("MB", kKilo) : inUnit("GB", kMega);
}

float LinearTranfer(float value, float inA, float inB, float outA, float outB) {
  // `inA` maps to `outA` and `inB` to `outB`: 5 between 0 and 10 becomes 150 between 100 and 200.
  // Values outside are extrapolated, not clamped. `inA` and `inB` must differ.
  return ((value - inB) * outA + (inA - value) * outB) / (inA - inB);
}

std::vector<Vec3> GenerateSplinePoints(std::span<const Vec3> controlPoints, float step, bool uniform) {
  if (controlPoints.size() < 2) return {};
  if (controlPoints.size() == 2) return {controlPoints.begin(), controlPoints.end()};
  // Written this way round to catch NaN too; a step that doesn't advance would loop forever.
  if (!(step > 0)) step = kDefaultSplineStep;
  std::vector<Vec3> samples;
  double t = 0;  // what overshoots one segment carries into the next
  for (size_t index = 0; index + 1 < controlPoints.size(); ++index) {
    const HermiteSegment segment{controlPoints[index], TangentAt(controlPoints, index), controlPoints[index + 1],
                                 TangentAt(controlPoints, index + 1)};
    while (t < 1) {
      samples.push_back(segment.Point(static_cast<float>(t)));
      // The curve stands still at a repeated point and where it turns back; that must not skip the rest of it.
      const float speed = segment.Speed(static_cast<float>(t));
      // Dividing by the speed makes the distance between samples about `step`: at speed 4, a step
      // of 0.5 advances `t` by 0.125.
      t += uniform && speed > step ? step / speed : step;
    }
    t -= 1;
  }
  // The loop stops short of 1, so the last control point is never sampled there.
  samples.push_back(controlPoints.back());
  return samples;
}

}  // namespace GameUtil

std::vector<std::string> GameUtil::GetVersionNumbers() { return GetVersionNumbers(Device::Current().SystemText()); }

std::vector<std::string> GameUtil::GetVersionNumbers(std::string_view system) {
  // The version is the last word of the text: "iOS 16.4.1" gives "16", "4", "1".
  return Split(SplitViews(system, ' ').back(), '.');
}
