/*
 * Marks its object as persistent once, when the component is created.
 */
#include "game/core/DontDestroyGameObject.h"

#include "engine/scene/World.h"

void DontDestroyGameObject::OnCreate() { Objects().MakePersistent(Object()); }
