#pragma once

#include "engine/base/Enum.h"

// How a movement spends its time. "In" starts gently, "Out" ends gently. Back and Elastic overshoot.
NAMED_ENUM(Ease, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
           OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc,
           InElastic, OutElastic, InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce);

inline constexpr Ease kDefaultEase = Ease::OutQuad;

// The share of the way after `share` of the time. Exactly 0 at and before the start, exactly 1 at and after the end.
float Eased(Ease ease, float share);
