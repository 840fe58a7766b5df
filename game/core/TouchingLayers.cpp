#include "game/core/TouchingLayers.h"

#include <initializer_list>

#include "game/core/Layers.h"

LayerTable TouchingLayers() {
  LayerTable table;
  const auto allow = [&](int layer, std::initializer_list<int> others) {
    for (const int other : others) table.Allow(layer, other);
  };

  for (const int scenery : {Layer_Scene, Layer_Ground, Layer_Building, Layer_Default}) {
    allow(scenery, {Layer_Npc, Layer_Dead, Layer_Display, Layer_NpcEquip, Layer_Prop, Layer_Vehicle, Layer_Missile,
                    Layer_Player, Layer_PlayerJump, Layer_Obstacle, Layer_ObstaclePass});
  }
  allow(Layer_Npc, {Layer_Prop, Layer_Vehicle});
  allow(Layer_Dead, {Layer_Dead, Layer_Vehicle});
  // Furniture, which bullets pass. The kill camera shows its victim on the layer of the foreground.
  allow(Layer_Collider, {Layer_Dead, Layer_Display, Layer_NpcEquip});
  allow(Layer_Missile, {Layer_Vehicle, Layer_Prop, Layer_Npc, Layer_Missile, Layer_Player});

  // The race. A car in the air flies over obstacles, and drives through the dead.
  allow(Layer_Player, {Layer_Obstacle, Layer_ObstaclePass, Layer_Npc});
  allow(Layer_PlayerJump, {Layer_ObstaclePass, Layer_Npc});
  allow(Layer_Npc, {Layer_Obstacle, Layer_ObstaclePass});
  return table;
}
