#pragma once

#include <string>

// How long a search for opponents seems to take: 2 to 4 seconds.
class SearchClock {
 public:
  enum class Due { Nothing, Request, GivingUp };

  static constexpr float overtimeDuration = 30;

  void Start();
  // The request falls due once; giving up in every step from the limit on.
  Due Step(float seconds);
  // "00 : 07"
  std::string Text() const;

 private:
  float matchingTime = 0;
  float randomTime = 0;   // when the request is due
  bool enterGame = true;  // it is still to be made
};
