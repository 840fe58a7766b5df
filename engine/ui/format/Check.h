#pragma once

#include <functional>
#include <string>

namespace ui {

// Builds every skin, component and row of content/windows once, so that each mistake is logged with file and line.
// `isTextId` knows the ids that "@id" may name.
void CheckWindows(const std::function<bool(const std::string&)>& isTextId);

}  // namespace ui
