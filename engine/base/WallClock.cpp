#include "engine/base/WallClock.h"

#include <chrono>

namespace {

DateTime SystemTime() {
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, TimeSpan::kTicksPerSecond>>;
  const auto sinceEpoch = std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch());
  return DateTime::FromUnixSeconds(0) + TimeSpan::FromTicks(sinceEpoch.count());
}

// A Wednesday far from the end of its day, week and month, and from any festival.
DateTime FixedStart() { return DateTime(2025, 5, 14, 12).ToUniversalTime(); }

}  // namespace

WallClock::WallClock(Source source) : source(source) {}

DateTime WallClock::UtcNow() const { return (source == Source::System ? SystemTime() : FixedStart()) + shift; }

void WallClock::Set(DateTime now) { Skip(now.ToUniversalTime() - UtcNow()); }

void WallClock::OnFrame(double realSeconds) {
  if (source == Source::Frames) Skip(TimeSpan::FromSeconds(realSeconds));
}
