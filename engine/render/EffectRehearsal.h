#pragma once

#include <cstddef>
#include <map>
#include <vector>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/gl/State.h"

class DrawList;

// Drivers finish building a program when it first draws on a kind of target. For effects that would be at the first
// shot, and for the X-ray in the middle of the last one's film. So each draws nothing once, beforehand. A picture gets
// only one of them: without a graphics card each takes up to half a second on the game's first start.
class EffectRehearsal {
 public:
  // Adds the next one that this target still lacks.
  void AddTo(DrawList& list, const gl::Target& target);
  // What windows show of people and guns, as at a mission's end. Says whether it was still to be done.
  bool AddModelsTo(DrawList& list);

 private:
  struct Part {
    Material material;
    const Mesh* shape = nullptr;  // or loose triangles
    int copies = 1;
  };

  void Prepare();

  std::vector<Part> parts;
  std::map<unsigned, std::size_t> drawnOn;  // how many on each framebuffer
  Material portrait;
  bool haveModelsCome = false;
  Mesh point;
  Mesh pointOfBody;
};
