#include "game/mission/scenery/Weather.h"

#include "engine/district/District.h"

void Weather::OnStart() {
  if (District::Instance) District::Instance->SetScene(scene);
}
