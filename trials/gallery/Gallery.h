#pragma once

#include <deque>
#include <vector>

#include "engine/scene/Component.h"
#include "trials/gallery/GalleryFigure.h"

namespace ui {
class Panel;
}

// A fairground booth, `--scene gallery`: figures ride by, and a tap or the space key knocks over the foremost. It is
// the smallest whole that uses each of the engine's ideas once, and is meant to be copied from.
class Gallery : public Component {
 public:
  struct Entrance {
    Ref<GalleryFigure> figure;  // of a template
    float pause = 1;            // game seconds until the next

    DESCRIBE(Entrance, (), figure, pause)
  };

  std::vector<Entrance> parade;  // repeats
  Ref<SceneObject> rail;
  float speed = 1;

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

 private:
  Routine RunParade();
  void KnockForemost();
  void OnKnocked(const GalleryFigure& figure);
  void ShowPoints();

  std::deque<Ref<IKnockable>> standing;
  Ref<ui::Panel> board;

  DESCRIBE(Gallery, (Component), parade, rail, speed)
};
