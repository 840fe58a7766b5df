#pragma once

#include <string>
#include <vector>

namespace ui {
class Panel;
}

// Sets a window that is open in English in each language in turn, and gives a line for every text that is cut off, runs
// out of its box or into another text, or shrinks below reading size. A box that shows one text of a series, like a
// mission's briefing, is tried with the longest of that series. The window is left as it was.
std::vector<std::string> ProofreadInEveryLanguage(ui::Panel& window);
