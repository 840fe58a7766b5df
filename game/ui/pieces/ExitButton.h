#pragma once

#include <functional>
#include <string_view>

class FairyUIBase;

// A button that leads from one screen to another.
namespace ExitButton {

// Its click sounds, hides the window, and runs `open`.
void Bind(FairyUIBase& window, std::string_view button, std::function<void()> open);

}  // namespace ExitButton
