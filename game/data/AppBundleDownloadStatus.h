#pragma once

#include "engine/base/Enum.h"

// How the delivery of an asset pack stands. The numbers are the codes of the pack service's messages.
NAMED_ENUM(AppBundleDownloadStatus, UNKNOWN, PENDING, DOWNLOADING, TRANSFERRING, COMPLETED, FAILED, CANCELED,
           WAITING_FOR_WIFI, NOT_INSTALLED);
