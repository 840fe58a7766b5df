#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "game/mission/photo/PhotoRules.h"

struct PhotoShot;
enum class PhotoError;

// What the player sees through his camera: which subjects there are, how well one is framed, and the picture. It sits
// on him in a mission with the camera.
class Viewfinder : public Component {
 public:
  std::vector<PhotoElement> subjects;  // who is worth a picture right now
  std::optional<int> zoom;             // as the HUD's slider has it, 0 to 100; none before the HUD opens

  void OnStart() override;

  // The shutter. The first subject in the frame leaves the list if the zoom is right; then the game stands still until
  // the caller lets time run again, and the callback comes a frame later. A miss is told at once.
  void TakeShot(std::function<void(const PhotoShot&)> callback);
  // Lets time run again.
  void PutAwayPicture();
  bool Frames(const PhotoElement& subject) const;
  // 0 for one who isn't in the frame.
  int ScoreOf(const PhotoElement& subject) const;
  bool IsZoomRight() const;

 private:
  void PhotoValidCallback(SceneObject* object, int id, bool valid);
  PhotoError WhatIsWrongWithFrame(const PhotoElement& subject) const;
  PhotoError WhatIsWrongWithZoom() const;
  PhotoError WhyNobodyIsFramed() const;
  bool IsOnScreen(const PhotoElement& subject) const;

  std::vector<PhotoElement> photographed;
};
