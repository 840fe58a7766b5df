#pragma once

// All that the code of a window needs of the toolkit. content/windows/README.md describes the windows' files.

#include "engine/ui/format/PackageRegistry.h"
#include "engine/ui/motion/Tweens.h"
#include "engine/ui/objects/Button.h"
#include "engine/ui/objects/Graph.h"
#include "engine/ui/objects/List.h"
#include "engine/ui/objects/Loader.h"
#include "engine/ui/objects/Slider.h"
#include "engine/ui/objects/Text.h"
#include "engine/ui/stage/Stage.h"
