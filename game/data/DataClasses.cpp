/*
 * Adds the bundle listener, the bundles manager and the parameter manager to the caller's registry
 * in one call.
 */
#include "game/data/DataClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/data/AppBundleUtilsListener.h"
#include "game/data/BundlesManager.h"
#include "game/data/ParameterManager.h"

void RegisterDataClasses(ClassRegistry& classes) {
  classes.Add<AppBundleUtilsListener>();
  classes.Add<BundlesManager>();
  classes.Add<ParameterManager>();
}
