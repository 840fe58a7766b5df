#pragma once

#include <algorithm>

// The first element whose `field` has that value, or null.
template <class List, class Field>
auto* FindBy(List& list, Field field, const auto& value) {
  const auto found = std::ranges::find(list, value, field);
  return found == std::ranges::end(list) ? nullptr : &*found;
}
