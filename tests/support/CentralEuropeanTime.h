#pragma once

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

// As long as it lives, the device is an hour east of Greenwich, and two in summer.
class CentralEuropeanTime {
 public:
  CentralEuropeanTime() {
    if (const char* zone = std::getenv("TZ")) usualZone = zone;
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
  }

  ~CentralEuropeanTime() {
    usualZone ? setenv("TZ", usualZone->c_str(), 1) : unsetenv("TZ");
    tzset();
  }

  CentralEuropeanTime(const CentralEuropeanTime&) = delete;
  CentralEuropeanTime& operator=(const CentralEuropeanTime&) = delete;

 private:
  std::optional<std::string> usualZone;
};
