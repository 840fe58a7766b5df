#pragma once

#include <string_view>

#include "engine/base/Event.h"
#include "engine/scene/TSingleton.h"

// Calls methods once a frame with the frame's game time, also while their object is hidden:
//
//   UpdateManager::AddUpdate("MapPanel", this, &MapPanel::CountDown);
//
// They run in the order added; a change made during the calls counts from the next frame. The label is for the reader:
// a call is known by its object and method.
class UpdateManager : public TSingleton<UpdateManager> {
 public:
  template <class T, class Method>
  static void AddUpdate(std::string_view /*label*/, T* target, Method method) {
    Instance().onUpdate.Add(target, method);
  }

  // Removes the last such call. It creates no updater, so it may be called while the game is shutting down.
  template <class T, class Method>
  static void RemoveUpdate(std::string_view /*label*/, T* target, Method method) {
    if (HasInstance()) Instance().onUpdate.Remove(target, method);
  }

  static float Delta();

  void OnFrame() override;

 private:
  Event<float> onUpdate;
};
