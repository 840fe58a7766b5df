#pragma once

#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <utility>
#include <vector>

// A map that is walked in the order of insertion, and so the same way in every run. Look-ups are linear: it is meant
// for the game's maps of some dozen entries. Adding and removing move the values, as in a vector.
template <class Key, class Value>
class OrderedMap {
 public:
  using Entry = std::pair<Key, Value>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Entry> list) : entries(list) {}

  // Null when absent.
  Value* Find(const auto& key) { return const_cast<Value*>(std::as_const(*this).Find(key)); }
  const Value* Find(const auto& key) const {
    const auto found = std::ranges::find_if(entries, [&](const Entry& entry) { return entry.first == key; });
    return found == entries.end() ? nullptr : &found->second;
  }
  bool Contains(const auto& key) const { return Find(key) != nullptr; }
  Value ValueOr(const auto& key, Value fallback) const {
    const Value* const found = Find(key);
    return found ? *found : std::move(fallback);
  }

  // Appends a default value when the key is new.
  Value& operator[](const Key& key) {
    Value* const found = Find(key);
    return found ? *found : entries.emplace_back(key, Value()).second;
  }
  // Leaves the value of a known key as it is, and then says false.
  bool TryAdd(const Key& key, Value value) {
    if (Contains(key)) return false;
    entries.emplace_back(key, std::move(value));
    return true;
  }
  bool Remove(const auto& key) {
    const auto found = std::ranges::find_if(entries, [&](const Entry& entry) { return entry.first == key; });
    if (found == entries.end()) return false;
    entries.erase(found);
    return true;
  }

  void clear() { entries.clear(); }
  bool empty() const { return entries.empty(); }
  std::size_t size() const { return entries.size(); }
  auto begin() { return entries.begin(); }
  auto end() { return entries.end(); }
  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }
  bool operator==(const OrderedMap&) const = default;

 private:
  std::vector<Entry> entries;
};
