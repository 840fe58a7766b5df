#pragma once

#include <map>
#include <string>

#include "engine/scene/Component.h"
#include "game/data/AppBundleUtils.h"

// Receives the pack service's messages on a permanent object of its own, and passes them to the listeners.
class AppBundleUtilsListener : public Component {
 public:
  static AppBundleUtilsListener& newListener();

  // Called by name with {"packName":text,"code":status,"msg":text}. Anything else is dropped.
  void OnMessage(const std::string& message);

  std::map<std::string, AppBundleUtils::Listener> listenerMap;  // by pack
  AppBundleUtils::Listener globalListener;

  DESCRIBE(AppBundleUtilsListener, (Component), OnMessage)
};
