#pragma once

#include <string>

#include "tools/show/ShowOptions.h"

namespace ui {
class Panel;
}

// Whether the subject is a file of content/windows: "Common/TipWindow", or just "TipWindow".
bool IsWindow(const std::string& subject);

// Puts it on the stage as its file describes it, without its class, and as the options say. None, with the reason in
// the log, when they name what it doesn't have.
ui::Panel* StageWindow(const std::string& subject, const ShowOptions& options);
