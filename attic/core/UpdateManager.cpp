/*
 * Raises `onUpdate` with the same Delta() that callers can read.
 */
#include "attic/core/UpdateManager.h"

#include "engine/base/Clock.h"

float UpdateManager::Delta() { return Time().Delta(); }

void UpdateManager::OnFrame() { onUpdate.RaiseGuarded("A call of UpdateManager", Delta()); }
