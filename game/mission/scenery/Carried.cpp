/*
 * Copies the carrier's position and rotation in each late frame; if none is found, the object
 * stays where it is.
 */
#include "game/mission/scenery/Carried.h"

#include "engine/base/Log.h"
#include "engine/scene/World.h"

void Carried::OnStart() {
  carrier = Objects().FindObject(by);
  if (!carrier) Log::Error("The scene has no {0} to carry {1}", by, Object().name);
}

void Carried::OnLateFrame() {
  if (!carrier) return;
  Object().SetPosition(carrier->Position());
  Object().SetRotation(carrier->Rotation());
}
