#pragma once

#include <algorithm>
#include <vector>

// The first element whose `field` has that value, or null.
template <class List, class Field>
auto* FindBy(List& list, Field field, const auto& value) {
  const auto found = std::ranges::find(list, value, field);
  return found == std::ranges::end(list) ? nullptr : &*found;
}

// Drops every element whose `field` is that of an earlier one.
template <class Element, class Field>
void KeepFirstOfEach(std::vector<Element>& list, Field Element::*field) {
  std::vector<Element> kept;
  for (Element& element : list) {
    if (!FindBy(kept, field, element.*field)) kept.push_back(std::move(element));
  }
  list = std::move(kept);
}
