#pragma once

#include <optional>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/LayerMask.h"
#include "game/core/Layers.h"
#include "game/npc/PathGrid.h"

// Where fleeing people can run: a grid around this object, sampled once, when the mission's objects have loaded. A cell
// is blocked when a ball of its size touches something, so the object belongs higher above the ground than
// `nodeRadius`.
class PathController : public Component {
 public:
  inline static Ref<PathController> Instance;

  float gridLength = 40;  // along x
  float gridWidth = 40;   // along z
  float nodeRadius = 0.5f;
  LayerMask layerMask = LayerMask::Of({Layer_Scene, Layer_Building, Layer_Prop});

  void OnCreate() override;

  // Before the sampling nothing is free, and there are no paths.
  bool CheckAbleThrough(Vec3 position) const { return grid && grid->IsFree(position); }
  std::vector<Vec3> GetPath(Vec3 start, Vec3 end) const;

 private:
  void BuildGrid();

  std::optional<PathGrid> grid;

  DESCRIBE(PathController, (Component), gridLength, gridWidth, nodeRadius, layerMask)
};
