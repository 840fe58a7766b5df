#pragma once

#include <string_view>

namespace ui {
class Graph;
}

namespace WindowEffect {

// Starts the effect of that template in the graph, at 100 units a metre, in place of the one that it holds.
void Play(ui::Graph& graph, std::string_view templatePath);

}  // namespace WindowEffect
