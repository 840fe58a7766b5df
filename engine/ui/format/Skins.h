#pragma once

#include <string_view>

#include "engine/ui/format/Blueprint.h"

namespace ui {

class PackageRegistry;

// The root of a file or a shared skin, with all skins, parts and shared transitions in it filled in.
Blueprint ApplySkins(Blueprint root, PackageRegistry& packages, std::string_view package);

}  // namespace ui
