#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/render/Image.h"
#include "tools/show/ShowOptions.h"

class Camera;
class Game;
class SceneObject;

// It is given by its number.
bool IsCutScene(std::string_view subject);

// Sets a subject up in the game's own engine and takes its pictures.
class Studio {
 public:
  Studio(Game& game, const ShowOptions& options) : game(game), options(options) {}

  // One for each moment and side. None, with the reason in the log, when the subject can't be shown.
  std::vector<Image> Photograph(const std::string& subject);

 private:
  std::vector<Image> PhotographScene(const std::string& name);
  std::vector<Image> PhotographMission(const std::string& id);
  std::vector<Image> PhotographCutScene(const std::string& id);
  std::vector<Image> PhotographWindow(const std::string& name);
  std::vector<Image> PhotographTemplate(const SceneObject& original);

  // Plays from now on, and stops at each of the moments.
  void AtEachMoment(const std::function<void()>& look);
  bool Animate(SceneObject& subject) const;
  bool SetSky() const;
  Camera& AddCamera() const;
  // In place of all others.
  Camera& TakeOverView() const;
  // After another mission as the game itself goes on, which is quicker than a new start.
  bool Play(const std::string& id);
  // Something in a mission, from near: lit from over the photographer's shoulder, before a town that is out of focus.
  Image Portray(const SceneObject& subject, Side side);
  void Aim(Camera& camera, const Bounds& bounds, Side side) const;
  Image TakePicture();
  Image TakePicture(const Camera& surveyor);

  Game& game;
  const ShowOptions& options;
};
