#pragma once

#include "engine/ui/format/Blueprint.h"
#include "engine/ui/motion/PageRule.h"

namespace ui {

// What gives objects of that class the attribute's value. Empty, with a report, when they have no such attribute or
// it has no such value.
Setter ReadAttribute(const Object& object, const Blueprint::Attribute& attribute);

// What takes the attribute back, for pages on which no `when` sets it. Empty for one that such objects don't have.
Setter ResetAttribute(const Object& object, std::string_view name);

}  // namespace ui
