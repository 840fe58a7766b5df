#pragma once

#include <string>
#include <string_view>

// Says which window is meant, by the name that its class and its file in content/windows have, too. Each window of
// content/windows/windows.txt has a generated header with its constant, as "game/ui/panels/LackItemWindow.h" has
// PanelName::LackItemWindow, so that a new one rebuilds nobody but those who open it.
namespace PanelName {

struct Id {
  std::string_view name = "StartPanel";

  bool operator==(const Id&) const = default;
  auto operator<=>(const Id&) const = default;
};

inline std::string_view NameOf(Id panel) { return panel.name; }
inline std::string ToText(Id panel) { return std::string(panel.name); }

}  // namespace PanelName
