#pragma once

#include <functional>
#include <vector>

#include "engine/scene/TSingleton.h"

namespace ui {
class Object;
}

// The windows that open by themselves over the home screen: rewards that wait, offers, a request. One comes at each
// visit, once the player has let the screen rest for a while; so whoever taps gets what he has tapped for, and whoever
// closes a window gets the screen below it.
//
// What is due by its own saved state stands in the list of HomePopups.cpp. All else is handed to `Add`.
class HomePopups : public TSingleton<HomePopups> {
 public:
  void OnCreate() override;
  void OnApplicationPause(bool paused) override;

  // For one of the next visits. Not kept when the game ends.
  void Add(std::function<void()> open);
  // Waits until a player rests, with that part of the screen free, and opens what is due first, if anything is.
  Routine AttendVisit(ui::Object& part);

  // Opens that request if a victory has made it due and it has not been shown since, and says whether it was.
  static bool AskForRating();

 private:
  void OpenFirst();

  double sittingSince = 0;
  std::vector<std::function<void()>> added;
};
