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
  // Once there are no more, what windows show of people and guns, as at a mission's end. Says whether it added any.
  bool AddModelTo(DrawList& list);

 private:
  struct Part {
    Material material;
    const Mesh* shape = nullptr;  // or loose triangles

    void AddTo(DrawList& list) const;
  };

  void Prepare();

  std::vector<Part> parts;
  std::vector<Part> models;
  std::map<unsigned, std::size_t> drawnOn;  // how many on each framebuffer
  std::size_t drawnModels = 0;
  bool hasEffectsLeft = true;
  Mesh point;
  Mesh pointOfBody;
};
