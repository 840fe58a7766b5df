#pragma once

#include <filesystem>

#include "tools/pack/PackedFolder.h"

// Thins all models that have been packed, for the distance: while a place opens, there is no time for it.
void PackThinnedModels(const std::filesystem::path& data, PackedFolder& packed);
