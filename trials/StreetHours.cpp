/*
 * Sets the district's scene when an hour's key is pressed; a sound that is already set plays on.
 */
#include "trials/StreetHours.h"

#include "engine/district/District.h"
#include "engine/input/InputState.h"

void StreetHours::OnFrame() {
  for (const StreetHour& hour : hours) {
    if (!Input().WasPressed(hour.key)) continue;
    District::Instance->SetScene(hour.scene);
    if (air->clip == hour.air) continue;
    air->clip = hour.air;
    air->Play();
  }
}
