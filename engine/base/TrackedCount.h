#pragma once

#include <cstdint>

// How many `Tracked` things exist in this process: objects, components, parts of windows. For finding leaks.
std::uint32_t CountTracked();
