// Banknotes, letters and leaves that fly. They are as sharp as what is as far away, and not as the street behind them.
#pragma blend alpha
#pragma twoSided
#pragma leavesDepth
#define CUT_OUT
#include "include/Flying.glsl"
