#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Service.h"

// A class of the operating system's side whose static functions are called by name, with texts in and out. Whatever it
// has to tell later comes through `Messages()`.
class PlatformClass : public Tracked {
 public:
  // Empty when the function gives nothing, or is unknown.
  virtual std::string CallStatic(std::string_view function, const std::vector<std::string>& arguments) = 0;
};

// The platform classes that this system has. Each is listed for as long as it lives.
class PlatformClassList : public Service<PlatformClassList> {
 public:
  void Add(std::string name, PlatformClass& platformClass) { classes[std::move(name)] = &platformClass; }

  // Null on a system without it.
  PlatformClass* Find(std::string_view name) const {
    const auto found = classes.find(name);
    return found == classes.end() ? nullptr : found->second.Get();
  }

 private:
  std::map<std::string, Ref<PlatformClass>, std::less<>> classes;
};

inline PlatformClassList& PlatformClasses() { return PlatformClassList::Current(); }
