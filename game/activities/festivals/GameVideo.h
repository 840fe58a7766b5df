#pragma once

#include <string>

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace ui {
class Image;
}

// The film of a launcher at work, played on a stage of its own: it fires, the rocket flies and bursts, and so on until
// the stage is destroyed. Its template is GameVideo.
class GameVideo : public Component {
 public:
  Ref<Camera> camera;
  Ref<SceneObject> launcher;  // holds the model, and recoils
  Ref<SceneObject> rocket;    // inactive, at the muzzle; each shot is a copy
  Ref<SceneObject> target;
  std::string blast;  // the template of the effect there
  int shootAudioIndex = 0;

  void Play(const std::string& weaponId, ui::Image& screen);

 private:
  Routine KeepFiring();

  DESCRIBE(GameVideo, (Component), camera, launcher, rocket, target, blast, shootAudioIndex)
};
