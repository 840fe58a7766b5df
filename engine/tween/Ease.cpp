#include "engine/tween/Ease.h"

#include <array>
#include <cmath>

#include "engine/base/Scalar.h"

namespace {

template <int Exponent>
float Power(float t) {
  return std::pow(t, static_cast<float>(Exponent));
}

float Sine(float t) { return 1 - std::cos(t * kPi / 2); }

float Exponential(float t) {
  constexpr float kDoublings = 10;
  return std::exp2(kDoublings * (t - 1));
}

float Circular(float t) { return 1 - std::sqrt(1 - t * t); }

float Elastic(float t) {
  constexpr float kPeriod = 0.3f;
  return Exponential(t) * std::cos((t - 1) * 2 * kPi / kPeriod);
}

float Back(float t) {
  constexpr float kPull = 1.70158f;  // goes back by a tenth of the way
  return t * t * ((kPull + 1) * t - kPull);
}

// A dropped ball, played backwards: each hop lasts half as long as the one before and is a quarter as high.
float Bounce(float t) {
  constexpr float kFallsInAll = 2.75f;  // the whole, measured in the time of the first fall
  const float time = (1 - t) * kFallsInAll;
  float apex = 0;
  float halfHop = 1;
  while (time > apex + halfHop) {
    apex += halfHop + halfHop / 2;
    halfHop /= 2;
  }
  return halfHop * halfHop - (time - apex) * (time - apex);
}

// The "In" form of each family, in the order of `Ease`. The other two forms are mirrored from it.
constexpr std::array kFamilies = {&Sine,        &Power<2>, &Power<3>, &Power<4>, &Power<5>,
                                  &Exponential, &Circular, &Elastic,  &Back,     &Bounce};
enum Form { In, Out, InOut, FormCount };

}  // namespace

float Eased(Ease ease, float share) {
  if (!(share > 0)) return 0;
  if (share >= 1) return 1;
  if (ease == Ease::Linear) return share;

  const auto index = static_cast<size_t>(ease) - static_cast<size_t>(Ease::InSine);
  const auto in = kFamilies.at(index / FormCount);
  switch (index % FormCount) {
    case In: return in(share);
    case Out: return 1 - in(1 - share);
    default: return share < 0.5f ? in(2 * share) / 2 : 1 - in(2 - 2 * share) / 2;
  }
}
