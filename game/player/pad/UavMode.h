#pragma once

#include "engine/base/Enum.h"

// Which of a drone's attachments has the screen.
NAMED_ENUM(UavMode, None, Monitor, Gatling);
