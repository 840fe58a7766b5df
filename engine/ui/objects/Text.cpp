/*
 * Shows a literal string or the translation of an id through one TextLayout. Both ways end in
 * Show, and the setters for parts of the look copy the current look, change it and hand it to
 * SetLook. A new layout is asked for only when the TextLayout answers true to the new text or
 * look.
 */
#include "engine/ui/objects/Text.h"

#include "engine/ui/paint/Painter.h"
#include "engine/ui/stage/Stage.h"

namespace ui {

void Text::SetText(std::string_view text) {
  // Without this, the next Retranslate would put the old id's translation over the literal text.
  textId.clear();
  Show(text);
}

void Text::SetTextId(std::string_view id) {
  textId = id;
  Show(Ui().Translate(textId));
}

void Text::Retranslate() {
  if (!textId.empty()) Show(Ui().Translate(textId));
}

void Text::Show(std::string_view text) {
  if (layout.SetText(text)) InvalidateLayout();
}

void Text::SetLook(const TextLook& look) {
  if (layout.SetLook(look)) InvalidateLayout();
}

void Text::SetType(const TextLook& type) {
  TextLook look = Look();
  look.face = type.face;
  look.size = type.size;
  look.lineHeight = type.lineHeight;
  look.spacing = type.spacing;
  look.upperCase = type.upperCase;
  look.balanced = type.balanced;
  SetLook(look);
}

void Text::SetFontSize(float size) {
  TextLook look = Look();
  look.size = size;
  SetLook(look);
}

void Text::SetMarkup(bool markup) {
  TextLook look = Look();
  look.markup = markup;
  SetLook(look);
}

Vec2 Text::TextSize() {
  // Comes first, because the extent depends on the box that Arrange hands to the layout.
  UpdateLayout();
  const Rect extent = layout.Extent();
  return {extent.width, extent.height};
}

void Text::Arrange() { layout.SetBox({Box().width, Box().height}); }

void Text::PaintContent(Painter& painter, Color ink) const {
  if (Greyed()) painter.Grey();
  painter.DrawText({0, 0}, layout, color.value_or(ink));
}

}  // namespace ui
