#pragma once

#include <cmath>

// For what follows something softly: the share of the way that it makes up in so many seconds. Two short frames come to
// the same as one long one. The greater the rate, the sooner it is there.
inline float CatchUpShare(float rate, float seconds) { return 1 - std::exp(-rate * seconds); }
