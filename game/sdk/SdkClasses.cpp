/*
 * Adds two classes of this folder to the registry passed in.
 */
#include "game/sdk/SdkClasses.h"

#include "engine/scene/ClassRegistry.h"
#include "game/sdk/QZSDKManager.h"
#include "game/sdk/SDKLinkUI.h"

void RegisterSdkClasses(ClassRegistry& classes) {
  classes.Add<QZSDKManager>();
  classes.Add<SDKLinkUI>();
}
