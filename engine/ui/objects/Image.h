#pragma once

#include "engine/ui/objects/Panel.h"

class Texture;

namespace ui {

class Picture;

// A picture, a box or both, of which a part may be filled: also bars and rings.
class Image : public Panel {
 public:
  const std::shared_ptr<const Picture>& GetPicture() const { return picture; }
  void SetPicture(std::shared_ptr<const Picture> newPicture);
  // One made at run time, or one that a camera draws into; null clears.
  virtual void SetTexture(std::shared_ptr<Texture> texture);

  const std::optional<Color>& GetColor() const { return color; }
  void SetColor(std::optional<Color> tint) { Restyle(color, tint); }  // none: icons take the ink of what they stand on
  void SetFit(Fit newFit) { Restyle(fit, newFit); }
  float Zoom() const { return zoom; }
  void SetZoom(float newZoom) { Restyle(zoom, newZoom); }  // of a picture that covers its box, within that
  void SetMirrored(bool newMirrored) { Restyle(mirrored, newMirrored); }

  float FillAmount() const { return fill.amount; }
  void SetFillAmount(float amount);  // held in 0 to 1
  void SetFillDirection(FillDirection direction) { Restyle(fill.direction, direction); }

 protected:
  Vec2 MeasureContent(float width) override;
  void PaintFace(Painter& painter, const BoxLook& box, Color ink) const override;
  bool IsOpaqueByNature() const override { return false; }
  bool IsEmpty() const override { return !picture && Children().empty(); }

 private:
  std::shared_ptr<const Picture> picture;
  std::optional<Color> color;
  Fit fit = Fit::Contain;
  float zoom = 1;
  bool mirrored = false;
  Fill fill;
};

}  // namespace ui
