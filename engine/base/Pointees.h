#pragma once

#include <cstddef>
#include <memory>
#include <vector>

// Lets a loop see the things in a list of owning pointers, and not the pointers. The list must not change meanwhile.
template <class T>
class Pointees {
 public:
  struct Iterator {
    const std::unique_ptr<T>* at;

    T& operator*() const { return **at; }
    void operator++() { ++at; }
    bool operator==(const Iterator&) const = default;
  };

  explicit Pointees(const std::vector<std::unique_ptr<T>>& list) : list(list) {}

  Iterator begin() const { return {list.data()}; }
  Iterator end() const { return {list.data() + list.size()}; }

 private:
  const std::vector<std::unique_ptr<T>>& list;
};
