#pragma once

#include "engine/base/Ref.h"

// A part of the running game that free functions hand out: `Time()`, `Physics()`. Whoever constructs one makes it the
// current one until it is destroyed: normally the Engine, but a test may make just the services that it needs.
template <class T>
class Service : public Tracked {
 public:
  static T& Current() { return static_cast<T&>(*current); }
  static bool Exists() { return static_cast<bool>(current); }

 protected:
  Service() : previous(current) { current = this; }
  ~Service() override {
    if (current == this) current = previous;
  }

 private:
  inline static Ref<Service> current;
  Ref<Service> previous;
};
