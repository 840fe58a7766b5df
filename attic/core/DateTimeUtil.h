#pragma once

#include <cstdint>

#include "engine/base/DateTime.h"

namespace DateTimeUtil {

// Seconds since 1970, as the device's local time.
inline DateTime TimeStampToDateTime(std::int64_t seconds) { return DateTime::FromUnixSeconds(seconds).ToLocalTime(); }

}  // namespace DateTimeUtil
