#pragma once

#include "game/arsenal/armour/EqimentPlayerCtrl.h"

namespace ui {
class Image;
class Object;
}  // namespace ui

// A figure in armour, from head to foot, in an image of a window. It has a stage of its own, which runs while the image
// is on show and ends with it.
class FigureView : public Component {
 public:
  static FigureView& Of(ui::Image& image);

  // Dresses the figure, which is made at the first call, and tells it its suit. The bundles must be there. A `head`
  // takes the place of the suit's.
  EqimentPlayerCtrl& Show(const EquipmentList& pieces, const SceneObject* head = nullptr);
  // In all that a model has on, its head included.
  EqimentPlayerCtrl& Show(const SceneObject& model);
  // Null before the first suit.
  EqimentPlayerCtrl* Figure() const { return figure.Get(); }
  // Swipes on the area turn the figure.
  void TakeGestures(ui::Object& area);

  void OnEnable() override;

 private:
  EqimentPlayerCtrl& Present(SceneObject* model, SeriesType suit);
  void SetUp(SceneObject& model);

  Ref<ui::Image> image;
  Ref<EqimentPlayerCtrl> figure;
  int place = 0;  // of its stage, in the row of all; from 1
};
