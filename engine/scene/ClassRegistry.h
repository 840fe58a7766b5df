#pragma once

#include <memory>
#include <string_view>
#include <typeindex>
#include <unordered_map>

#include "engine/base/Service.h"
#include "engine/base/TypeOf.h"
#include "engine/scene/SceneObject.h"
#include "engine/storage/ResourceCache.h"

// The classes that data may name, that can be cloned and whose functions can be called by name: components, and records
// that stand in lists of mixed kinds. Each room has one function that adds its own.
class ClassRegistry : public Service<ClassRegistry> {
 public:
  struct Entry {
    const RecordType* type = nullptr;
    Component& (*addTo)(SceneObject& object) = nullptr;  // null for a record
  };

  template <class... Ts>
  void Add() {
    (Add(EntryOf<Ts>()), ...);
  }

  // Null when there is none.
  const Entry* Find(std::string_view name) const;
  const Entry* Find(const std::type_info& id) const;

 private:
  template <class T>
  static Entry EntryOf() {
    if constexpr (std::derived_from<T, Component>) {
      return {&TypeOf<T>(), [](SceneObject& object) -> Component& { return object.Add<T>(); }};
    } else {
      return {&TypeOf<T>()};
    }
  }
  void Add(const Entry& entry);

  std::unordered_map<std::string_view, Entry> byName;
  std::unordered_map<std::type_index, Entry> byId;
};

inline ClassRegistry& Classes() { return ClassRegistry::Current(); }
