/*
 * Chooses the spacing of the reticle's marks, and rounds and prints the values that belong to
 * them.
 */
#include "game/player/cameras/SightScale.h"

#include "engine/base/Scalar.h"
#include "engine/base/Text.h"

float GetGradStepValue(float baseValue, int maxCount) {
  if (!(baseValue > 0) || !std::isfinite(baseValue) || maxCount < 1) return 1;

  constexpr double kLeastUnits = 4;
  double unit = std::pow(10.0, std::trunc(std::log10(static_cast<double>(baseValue))));
  // A coarse unit would leave too few marks. For 240 and at most 10, 100 gives way to 10, which is
  // then doubled to 40, for 6 steps.
  if (baseValue / unit < kLeastUnits) unit /= 10;

  auto step = static_cast<float>(unit);
  while (ToInt(baseValue / step) >= maxCount) step *= 2;
  return step;
}

float DiscretizeTop(float value, float step) {
  // With a step of 1, 2.1 goes up to 2.5, while 2.5 stays.
  const float half = step / 2;
  return half * std::ceil(value / half);
}

int SightScale::MarkCount() const { return ToInt(baseValue / step); }

std::string SightNumber(float value) {
  constexpr double kFinest = 1000;
  return ToText(static_cast<float>(std::round(value * kFinest) / kFinest));
}
