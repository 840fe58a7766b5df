#pragma once

// What both loading screens go by.
namespace LoadingBar {

// Progress beyond this is not shown: a bar that is full has finished.
inline constexpr int kLastShownPercent = 95;
// Of game time: how long the full bar is seen.
inline constexpr float kCompleteSeconds = 0.1f;

}  // namespace LoadingBar
