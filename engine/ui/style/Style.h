#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/base/Describe.h"
#include "engine/base/OrderedMap.h"
#include "engine/ui/style/Looks.h"

namespace ui {

NAMED_ENUM(ControlState, Normal, Pressed, Selected, Disabled);

// A control in one state: its box, the colour of its title and icon, its scale, and how far it is pushed down.
struct StateLook {
  BoxLook box;
  Color ink = kWhite;
  float scale = 1;
  float drop = 0;
};

// Part of the way between two states, for the short fade when a control is pressed or selected.
StateLook Blend(const StateLook& from, const StateLook& to, float t);

// A kind of control: "primary", "secondary", "leave", "collect", "icon", "hud", "fire", "card", "panel", "bar".
struct ControlLook {
  std::array<StateLook, 4> states;  // a state that the style doesn't list looks like the normal one
  Vec2 size{0, 0};                  // 0 where the style leaves it open
  std::string type;                 // the type of its title; empty where the style leaves it open

  const StateLook& In(ControlState state) const { return states[static_cast<size_t>(state)]; }
};

struct Motion {
  float seconds = 0;
  std::string ease;  // "quad_out", "cubic_in", "sine_io", "linear"
};

// The visual language, read from art/ui/style.json: colours, type, shadows, controls and motion by name.
// A name that the style lacks gives none and logs nothing: the caller knows the file and line to blame.
class Style : public Asset {
 public:
  static std::shared_ptr<const Style> Get();
  static std::shared_ptr<Style> Load(const std::string& path);

  // "primary", "#C9F24B", "#070B10B8", or a name with an opacity in percent: "ink/60".
  std::optional<Color> FindColor(std::string_view text) const;
  // A number, or a name: "m" of the spaces, "panel" of the radii, "hair" of the borders.
  std::optional<float> FindSpace(std::string_view text) const;
  std::optional<float> FindRadius(std::string_view text) const;
  std::optional<float> FindBorder(std::string_view text) const;
  const TextLook* FindType(std::string_view name) const;
  const Shadow* FindShadow(std::string_view name) const;
  const ControlLook* FindControl(std::string_view name) const;
  const Motion* FindMotion(std::string_view name) const;

 private:
  friend class StyleReader;

  OrderedMap<std::string, Color> colors;
  OrderedMap<std::string, float> spaces;
  OrderedMap<std::string, float> radii;
  OrderedMap<std::string, float> borders;
  OrderedMap<std::string, TextLook> types;
  OrderedMap<std::string, Shadow> shadows;
  OrderedMap<std::string, ControlLook> controls;
  OrderedMap<std::string, Motion> motions;
};

}  // namespace ui
