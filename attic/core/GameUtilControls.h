#pragma once

#include <memory>
#include <string>

#include "engine/base/Enum.h"

class Texture;

namespace ui {
class Image;
class Slider;
class Text;
}  // namespace ui

// What stands for the letters that are still to come while a text is written in.
NAMED_ENUM(ScrambleMode, None, All, Uppercase, Lowercase, Numerals);

// Setters for controls that may be missing: null is ignored.
namespace GameUtil {

// With `seconds` above 0 it is written in letter by letter, in real time. Markup takes no time, and is never cut.
void SetText(ui::Text* label, const std::string& text, float seconds = 0, ScrambleMode scramble = ScrambleMode::None);
void SetSliderValue(ui::Slider* slider, float value);
void SetImage(ui::Image* image, std::shared_ptr<Texture> sprite);

}  // namespace GameUtil
