#pragma once

#include <memory>
#include <vector>

#include "engine/base/Random.h"
#include "engine/render/Mesh.h"

// How a thing breaks.
struct Breakage {
  int pieces = 8;
  float thickness = 0.02f;               // metres: of a drum's sheet, or of the stone that comes off with a face
  Vec4 inside{0.05f, 0.045f, 0.04f, 1};  // linear, where one sees into it
  float bend = 0;                        // per metre: how much a piece curls up
  float share = 1;                       // of the pieces, by lot; the others aren't made
  bool splinters = false;                // as glass does: into flat shards of that colour, whose alpha is 1 at the edge
                                         // to 1 at their edges
};

struct Fragment {
  std::shared_ptr<Mesh> mesh;  // around its own middle
  Vec3 middle;                 // in the whole mesh
};

// Tears a mesh into ragged pieces of its own surface, about as large as each other, each with a back and a rim.
std::vector<Fragment> BreakUp(const Mesh& whole, const Breakage& how, RandomGenerator& chance);
