#pragma once

#include "engine/base/DateTime.h"
#include "engine/base/Service.h"

// The device's date and time: what DateTime::Now() reads.
class WallClock : public Service<WallClock> {
 public:
  enum class Source {
    System,  // the operating system's clock
    Frames,  // starts at one fixed noon and moves with the engine's real time alone, so that runs repeat
  };

  explicit WallClock(Source source);

  DateTime UtcNow() const;

  // As a player changes the device's clock; it runs on from there. A time of unspecified kind is local.
  void Set(DateTime now);
  void Skip(TimeSpan span) { shift += span; }

  // Called by the engine with each frame's real duration.
  void OnFrame(double realSeconds);

 private:
  Source source;
  TimeSpan shift;  // from the system's clock, or from the fixed start
};

inline WallClock& DeviceClock() { return WallClock::Current(); }
