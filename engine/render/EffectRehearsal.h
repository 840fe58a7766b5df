#pragma once

#include <vector>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/gl/State.h"

class DrawList;

// Drivers finish building a program when it first draws on a kind of target. For effects that would be at the first
// shot, and for the X-ray in the middle of the last one's film. So each draws nothing once, beforehand.
class EffectRehearsal {
 public:
  // Adds them to the first list that is drawn to this target after another.
  void AddTo(DrawList& list, const gl::Target& target);
  // What windows show of people and guns, as at a mission's end. Says whether it was still to be done.
  bool AddModelsTo(DrawList& list);

 private:
  void Prepare();

  std::vector<Material> effects;
  std::vector<Material> things;
  std::vector<Material> people;
  std::vector<Material> xRay;  // of both
  Material portrait;
  bool haveModelsCome = false;
  Mesh point;
  Mesh pointOfBody;
  unsigned drawnOn = 0;  // a framebuffer
};
