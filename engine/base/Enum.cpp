/*
 * Takes the names and values of an enum's members from the source text of its definition and finds
 * them by linear search.
 */
#include "engine/base/Enum.h"

#include <algorithm>
#include <stdexcept>

#include "engine/base/Text.h"

EnumTable::EnumTable(std::string_view source) {
  // Counts on as the language does: "None, CG, Paused = 5, Done" gives 0, 1, 5 and 6.
  int value = 0;
  for (const std::string_view entry : SplitViews(source, ',')) {
    const std::size_t equals = entry.find('=');
    if (equals != std::string_view::npos && !FromText(entry.substr(equals + 1), value)) {
      throw std::logic_error(Format("the value of the enum member '{0}' is no decimal literal", entry));
    }
    const std::string_view name = Trim(entry.substr(0, equals));
    // The names are views into source, which must outlive the table. An empty entry, as after a
    // trailing comma, is dropped.
    if (!name.empty()) members.push_back({name, value++});
  }
}

std::string_view EnumTable::NameOf(int value) const {
  const auto found = std::ranges::find(members, value, &Member::value);
  return found == members.end() ? std::string_view() : found->name;
}

std::optional<int> EnumTable::ValueOf(std::string_view name) const {
  const auto found = std::ranges::find(members, name, &Member::name);
  return found == members.end() ? std::nullopt : std::optional(found->value);
}
