#pragma once

#include "engine/base/Vector.h"

// The second tap of a double one must not press what the first has brought about. For half a second the place of a
// click takes no other, if a new control has come up there.
namespace ui::DoubleTap {

// The same for a control that stays, but means something else now: what was bought has another price.
void Guard();
// Whether a tap at that point of the root counts for nothing.
bool IsGuarded(Vec2 point);

}  // namespace ui::DoubleTap
