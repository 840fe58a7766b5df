/*
 * Holds the table of tags that become objects, each with a factory, a test for bound classes and
 * default attributes. The Expander lays these defaults beneath skin and own attributes, and the
 * Builder makes the object. A tag that isn't listed gives null, which the Builder reports and the
 * Expander leaves as it stands.
 */
#include "engine/ui/format/Elements.h"

#include <algorithm>

#include "engine/ui/objects/Button.h"
#include "engine/ui/objects/Graduation.h"
#include "engine/ui/objects/Graph.h"
#include "engine/ui/objects/List.h"
#include "engine/ui/objects/Loader.h"
#include "engine/ui/objects/Slider.h"
#include "engine/ui/objects/Text.h"
#include "engine/ui/objects/TextField.h"

namespace ui {
namespace {

using Implied = decltype(Element::implied);

template <class T>
Element Of(std::string_view tag, Implied implied = {}) {
  // The lambda captures nothing, so it converts to the plain function pointer that `make` is.
  return {tag, []() -> std::unique_ptr<Object> { return std::make_unique<T>(); }, IsA<T>, std::move(implied)};
}

Element Arranging(std::string_view tag, Implied implied) {
  Element element = Of<Panel>(tag, std::move(implied));
  element.arrangesOnly = true;
  return element;
}

// The default skin is the shared one named like the tag: a button looks for the skin "button".
template <class T>
Element Skinned(std::string_view tag) {
  Element element = Of<T>(tag);
  element.hasDefaultSkin = true;
  return element;
}

}  // namespace

const Element* FindElement(std::string_view tag) {
  // Built at the first call and never changed, so the returned pointers stay valid while the
  // program runs.
  static const std::vector<Element> kElements{
      Of<Panel>("window", {{"width", "fill"}, {"height", "fill"}}),
      Of<Panel>("panel"),
      Arranging("row", {{"layout", "row"}}),
      Arranging("column", {{"layout", "column"}}),
      Arranging("grid", {{"layout", "grid"}}),
      Arranging("group", {{"width", "fill"}, {"height", "fill"}}),
      Of<Graph>("graph"),
      Of<Text>("text", {{"type", "body"}}),
      Of<Text>("rich", {{"type", "body"}, {"markup", "true"}}),
      Of<Loader>("image", {{"opaque", "auto"}}),
      Of<Loader>("icon", {{"opaque", "auto"}, {"width", "32"}, {"height", "32"}, {"optional", "true"}}),
      Of<Loader>("loader"),
      Of<Graduation>("ruler", {{"color", "line_hi"}}),
      Of<Graduation>("dial", {{"color", "line_hi"}, {"ticks", "60"}}),
      Of<Label>("label"),
      Skinned<Button>("button"),
      Skinned<ProgressBar>("progress"),
      Skinned<Slider>("slider"),
      Skinned<TextField>("field"),
      Of<List>("list", {{"layout", "column"}}),
  };
  const auto found = std::ranges::find(kElements, tag, &Element::tag);
  return found == kElements.end() ? nullptr : &*found;
}

}  // namespace ui
