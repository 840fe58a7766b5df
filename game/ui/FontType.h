#pragma once

#include "engine/base/Enum.h"

// Font1 is the face of titles and numbers, Font2 that of sentences.
NAMED_ENUM(FontType, Font1, Font2);
