/*
 * Keeps each registered class under its type id and under its name, for lookups from live objects
 * and from data.
 */
#include "engine/scene/ClassRegistry.h"

#include "engine/base/Log.h"

const ClassRegistry::Entry* ClassRegistry::Find(std::string_view name) const {
  const auto found = byName.find(name);
  return found == byName.end() ? nullptr : &found->second;
}

const ClassRegistry::Entry* ClassRegistry::Find(const std::type_info& id) const {
  const auto found = byId.find(id);
  return found == byId.end() ? nullptr : &found->second;
}

void ClassRegistry::Add(const Entry& entry) {
  byId.emplace(entry.type->id, entry);
  // The first class keeps a name; a later one of that name is found by its id alone.
  const Entry& named = byName.emplace(entry.type->name, entry).first->second;
  if (named.type != entry.type) Log::Error("Two registered classes are called {0}", entry.type->name);
}
