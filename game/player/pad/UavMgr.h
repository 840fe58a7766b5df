#pragma once

#include "engine/base/Event.h"

// What the drone, its gun, its HUD and the mission tell each other.
struct UavMgr {
  // The player has taken the controls, or let them go.
  inline static Event<bool> UavState;
  // The zoom bar, 0 to 1.
  inline static Event<float> GatlingCameraFovChanged;
  // In every frame: the share of full heat, and whether the gun is overheated.
  inline static Event<float, bool> GatlingEnergyChanged;
  // The gatling's task is done.
  inline static Event<> Pass;

  static void RaiseUavState(bool open) { UavState(open); }
  static void RaiseGatlingCameraFovChanged(float value) { GatlingCameraFovChanged(value); }
  static void RaiseGatlingEnergyChanged(float progress, bool overHeat) { GatlingEnergyChanged(progress, overHeat); }
  static void RaisePass() { Pass(); }
};
