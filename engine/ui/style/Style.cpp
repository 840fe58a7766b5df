/*
 * Reads the house style from JSON into tables by name and answers lookups in them. Style::Load
 * fills a new Style through StyleReader, which resolves names by the same Find methods that
 * callers use later; what is read early can thus be named by what comes after. A name that isn't
 * found while reading is logged and gives a default value, and loading goes on. Blend mixes two
 * control looks by a share from 0 to 1.
 */
#include "engine/ui/style/Style.h"

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"
#include "engine/storage/Json.h"
#include "engine/storage/ResourceCache.h"

namespace ui {

class StyleReader {
 public:
  StyleReader(Style& style, const std::string& path) : style(style), path(path) {}

  void Read(const Json& root) {
    // The order matters: shadows and controls look up colours, and controls also radii and
    // shadows, so those tables must be filled first. A colour can name one that was read before
    // it.
    for (const auto& [name, color] : root["colour"].AsMap()) style.colors[name] = ReadColor(color["value"]);
    for (const auto& [name, length] : root["space"].AsMap()) style.spaces[name] = length.AsFloat();
    // Comes after the loop and so replaces a space called "edge" there.
    style.spaces["edge"] = root["canvas"]["edge"].AsFloat();
    for (const auto& [name, length] : root["radius"].AsMap()) style.radii[name] = length.AsFloat();
    for (const auto& [name, length] : root["border"].AsMap()) style.borders[name] = length.AsFloat();
    for (const auto& [name, type] : root["type"].AsMap()) style.types[name] = ReadType(type);
    for (const auto& [name, shadow] : root["shadow"].AsMap()) {
      style.shadows[name] = {
          {shadow["x"].AsFloat(), shadow["y"].AsFloat()}, shadow["blur"].AsFloat(), ReadColor(shadow["colour"])};
    }
    for (const auto& [name, control] : root["control"].AsMap()) {
      if (control.IsMap()) style.controls[name] = ReadControl(control);
    }
    for (const auto& [name, motion] : root["motion"].AsMap()) {
      style.motions[name] = {motion["seconds"].AsFloat(), motion["ease"].AsText()};
    }
  }

 private:
  // `found` is what the style has under that name, if anything.
  template <class Found>
  auto Require(const Found& found, const Json& name) const {
    if (!found) Log::Error("{0}: nothing is called {1}", path, name.Write());
    // Serves optionals and pointers alike; a missing name gives a default-built value of the same
    // type.
    return found ? *found : std::remove_cvref_t<decltype(*found)>();
  }

  Color ReadColor(const Json& name) const { return Require(style.FindColor(name.AsText()), name); }

  static TextLook ReadType(const Json& type) {
    TextLook look;
    look.face = type["font"].AsText() == "title" ? Typeface::Title : Typeface::Text;
    look.size = type["size"].AsFloat(look.size);
    look.lineHeight = type["line"].AsFloat(look.size) / look.size;
    look.spacing = type["spacing"].AsFloat();
    look.upperCase = type["case"].AsText() == "upper";
    look.balanced = type["wrap"].AsText() == "balanced";
    return look;
  }

  ControlLook ReadControl(const Json& control) const {
    StateLook normal;
    normal.box.radius = Require(style.FindRadius(control["radius"].AsText()), control["radius"]);
    if (const Json* ink = control.Find("ink")) normal.ink = ReadColor(*ink);
    // The looks build on one another: radius and ink first, then the changes of "normal", and each
    // state below starts from that result and needs to give only what differs.
    normal = Changed(normal, control["normal"]);

    ControlLook look;
    for (const ControlState state : EnumValues<ControlState>()) {
      look.states[static_cast<size_t>(state)] = Changed(normal, control[ToLower(NameOf(state))]);
    }
    look.size = {control["width"].AsFloat(), control["height"].AsFloat()};
    look.type = control["type"].AsText();
    return look;
  }

  StateLook Changed(StateLook look, const Json& changes) const {
    if (const Json* fill = changes.Find("fill")) {
      look.box.fill = ReadColor((*fill)[size_t{0}]);
      look.box.fillEnd = ReadColor((*fill)[size_t{1}]);
    }
    if (const Json* color = changes.Find("border_colour")) look.box.borderColor = ReadColor(*color);
    if (const Json* color = changes.Find("rim_colour")) look.box.rim.color = ReadColor(*color);
    if (const Json* shadow = changes.Find("shadow")) {
      look.box.shadow = Require(style.FindShadow(shadow->AsText()), *shadow);
    }
    if (const Json* ink = changes.Find("ink")) look.ink = ReadColor(*ink);
    // Numbers fall back to the value already there, so that a missing entry changes nothing.
    look.box.border = changes["border"].AsFloat(look.box.border);
    look.box.rim.height = changes["rim"].AsFloat(look.box.rim.height);
    look.scale = changes["scale"].AsFloat(look.scale);
    look.drop = changes["drop"].AsFloat(look.drop);
    return look;
  }

  Style& style;
  const std::string& path;
};

namespace {

std::optional<float> FindLength(const OrderedMap<std::string, float>& named, std::string_view text) {
  const float* length = named.Find(text);
  // Names go first, and other text is read as a number: "12" gives 12 unless something is called
  // so.
  return length ? *length : TryParse<float>(text);
}

// By their shares of the opacity, so that a colour fades in without passing through black.
Color BlendColors(Color from, Color to, float t) {
  const float alpha = Lerp(from.a, to.a, t);
  // Weighs each colour by its part in the opacity. From fully transparent to opaque white at t =
  // 0.5, alpha is 0.5 and the weight of white 1 * 0.5 / 0.5 = 1: pure white at half opacity. If
  // both are transparent, `to` is taken and nothing is divided by 0.
  return (alpha > 0 ? Lerp(from, to, to.a * t / alpha) : to).WithAlpha(alpha);
}

}  // namespace

StateLook Blend(const StateLook& from, const StateLook& to, float t) {
  if (t <= 0) return from;
  // Starts as a copy of `to`, so what isn't blended below, such as radius and gradient, jumps to
  // its new value as soon as t exceeds 0.
  StateLook look = to;
  if (t >= 1) return look;
  look.box.fill = BlendColors(from.box.fill, to.box.fill, t);
  look.box.fillEnd = BlendColors(from.box.fillEnd, to.box.fillEnd, t);
  look.box.border = Lerp(from.box.border, to.box.border, t);
  look.box.borderColor = BlendColors(from.box.borderColor, to.box.borderColor, t);
  look.box.rim = {Lerp(from.box.rim.height, to.box.rim.height, t),
                  BlendColors(from.box.rim.color, to.box.rim.color, t)};
  look.box.shadow = {Lerp(from.box.shadow.offset, to.box.shadow.offset, t),
                     Lerp(from.box.shadow.blur, to.box.shadow.blur, t),
                     BlendColors(from.box.shadow.color, to.box.shadow.color, t)};
  look.ink = BlendColors(from.ink, to.ink, t);
  look.scale = Lerp(from.scale, to.scale, t);
  look.drop = Lerp(from.drop, to.drop, t);
  return look;
}

std::shared_ptr<const Style> Style::Get() { return Resources().Load<Style>("art/ui/style.json"); }

std::shared_ptr<Style> Style::Load(const std::string& path) {
  auto style = std::make_shared<Style>();
  if (const std::optional<Json> root = Json::Parse(Files().Read(path).value_or(""))) {
    StyleReader(*style, path).Read(*root);
  } else {
    Log::Error("{0} is missing or is no JSON", path);
  }
  return style;
}

std::optional<Color> Style::FindColor(std::string_view text) const {
  if (text.starts_with('#')) return TryParse<Color>(text);
  const size_t slash = text.find('/');
  const Color* color = colors.Find(text.substr(0, slash));
  if (!color) return std::nullopt;
  if (slash == std::string_view::npos) return *color;
  const std::optional<float> percent = TryParse<float>(text.substr(slash + 1));
  // The share replaces the colour's own opacity: "name/50" gives alpha 0.5, "name/150" is held to
  // 1, and a share that is no number gives no colour.
  return percent ? std::optional(color->WithAlpha(Clamp01(*percent / 100))) : std::nullopt;
}

std::optional<float> Style::FindSpace(std::string_view text) const { return FindLength(spaces, text); }

std::optional<float> Style::FindRadius(std::string_view text) const { return FindLength(radii, text); }

std::optional<float> Style::FindBorder(std::string_view text) const { return FindLength(borders, text); }

const TextLook* Style::FindType(std::string_view name) const { return types.Find(name); }

const Shadow* Style::FindShadow(std::string_view name) const { return shadows.Find(name); }

const ControlLook* Style::FindControl(std::string_view name) const { return controls.Find(name); }

const Motion* Style::FindMotion(std::string_view name) const { return motions.Find(name); }

}  // namespace ui
