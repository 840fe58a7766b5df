#pragma once

#include "engine/ui/objects/Object.h"
#include "engine/ui/text/TextLayout.h"

namespace ui {

// A line or paragraph, as large as it needs unless it is given a size. Its look says whether it reads markup.
class Text : public Object {
 public:
  const std::string& GetText() const { return layout.Text(); }
  void SetText(std::string_view text);
  // Shows the translation of that id, and follows the language until another text is set.
  void SetTextId(std::string_view id);
  const std::string& TextId() const { return textId; }

  const TextLook& Look() const { return layout.Look(); }
  void SetLook(const TextLook& look);
  void SetType(const TextLook& type);  // its face, size, line height, spacing and case alone
  void SetFontSize(float size);
  void SetMarkup(bool markup);
  const std::optional<Color>& GetColor() const { return color; }
  void SetColor(std::optional<Color> newColor) { Restyle(color, newColor); }  // none: the ink of what it stands on

  // What the letters take up, after wrapping and shrinking.
  Vec2 TextSize();

  bool Yields(Axis axis) const override { return axis == Axis::X || Look().fit == TextFit::Wrap; }
  void Retranslate() override;

 protected:
  Vec2 MeasureContent(float width) override { return layout.Measure(width); }
  void Arrange() override;
  void PaintContent(Painter& painter, Color ink) const override;
  bool IsEmpty() const override { return GetText().empty(); }

 private:
  void Show(std::string_view text);

  TextLayout layout;
  std::string textId;
  std::optional<Color> color;
};

}  // namespace ui
