#pragma once

#include <string>
#include <string_view>

// Says which window is meant, by the name that its class and its file in content/windows have, too. Each window of
// content/windows/windows.txt has a generated header with its constant, as "game/ui/panels/LackItemWindow.h" has
// PanelName::LackItemWindow, so that a new one rebuilds nobody but those who open it.
struct PanelId {
  std::string_view name = "StartPanel";

  bool operator==(const PanelId&) const = default;
  auto operator<=>(const PanelId&) const = default;
};

inline std::string_view NameOf(PanelId panel) { return panel.name; }
inline std::string ToText(PanelId panel) { return std::string(panel.name); }
