/*
 * Reads the device's API level from the Android NDK, and falls back to 0 when the result isn't
 * positive.
 */
#include "game/sdk/LAndroidHelper.h"

#ifdef __ANDROID__
#include <android/api-level.h>

#include "engine/base/Log.h"
#endif

int LAndroidHelper::getAndroidSystemVersion() {
#ifdef __ANDROID__
  const int level = android_get_device_api_level();
  if (level > 0) {
    Log::Info("安卓版本: {0}", level);
    return level;
  }
  Log::Error("安卓版本 Exctption: the system tells no API level");
#endif
  return 0;
}
