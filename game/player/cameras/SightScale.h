#pragma once

#include <string>

// A tidy step, a power of ten times a power of two, that divides `baseValue` into fewer than `maxCount` whole steps.
// 1 when there is none.
float GetGradStepValue(float baseValue, int maxCount);
// Up to the next multiple of half a step.
float DiscretizeTop(float value, float step);
// As the reticle prints it: "150", "2.5", and never "0.6000001".
std::string SightNumber(float value);

// One of the reticle's two scales: feet downwards, or wind sideways.
struct SightScale {
  float baseValue = 0;    // what lies at the reticle's rim
  float step = 1;         // between two numbered marks
  float maxZoomStep = 1;  // readings of the wind are rounded to half of this, whatever the zoom

  int MarkCount() const;
  // How far from the centre a value lies, as a share of the radius.
  float ShareOf(float value) const { return baseValue > 0 ? value / baseValue : 0; }

  bool operator==(const SightScale&) const = default;
};
