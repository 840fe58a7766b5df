#pragma once

namespace LAndroidHelper {

// The system's API level on Android; 0 on other systems and when it cannot be read.
int getAndroidSystemVersion();

}  // namespace LAndroidHelper
