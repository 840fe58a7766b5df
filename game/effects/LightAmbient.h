#pragma once

#include "game/effects/LightBase.h"

// Lifts people, props and vehicles out of their surroundings; under night vision it makes them shine.
class LightAmbient : public LightBase {
 public:
  bool selfParam = false;  // keep the authored colour and intensity in every scene

  void OnCreate() override;

 private:
  void NightVisionCallback(bool open);

  Color defaultColor;
  float defaultIntensity = 1;

  DESCRIBE(LightAmbient, (LightBase), selfParam)
};
