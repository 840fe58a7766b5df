#pragma once

#include <functional>
#include <vector>

#include "engine/scene/TSingleton.h"

// The windows that open by themselves over the home screen: rewards that wait, offers, a request. One comes at each
// visit, together with the screen: it never slips under a finger that has found its button.
//
// What is due by its own saved state stands in the lists of HomePopups.cpp. All else is handed to `Add`.
class HomePopups : public TSingleton<HomePopups> {
 public:
  void OnCreate() override;
  void OnApplicationPause(bool paused) override;

  // For one of the next visits. Not kept when the game ends.
  void Add(std::function<void()> open);
  // As the screen comes up: opens what is due first, if anything is. At the start of a sitting, only a new level is.
  void Greet();

  // Opens that request if a victory has made it due and it has not been shown since, and says whether it was.
  static bool AskForRating();

 private:
  double sittingSince = 0;
  std::vector<std::function<void()>> added;
};
