/*
 * Gives each camera role its layer mask, built up in steps so that kStage lies within kFight and
 * kFight within kWorld; a layer added to a narrower mask reaches the wider ones too.
 */
#include "game/player/cameras/CameraType.h"

#include "game/core/Layers.h"

std::optional<LayerMask> CullingMaskOf(CameraType type) {
  constexpr LayerMask kStage = LayerMask::Of({Layer_Npc, Layer_Prop, Layer_Vehicle, Layer_Scene, Layer_Particle});
  constexpr LayerMask kFight = kStage | LayerMask::Of({Layer_Dead, Layer_NpcEquip});
  constexpr LayerMask kWorld = kFight | LayerMask::Of({Layer_Missile});

  switch (type) {
    case CameraType::Player:
    case CameraType::Move:
    case CameraType::Monitor:
    case CameraType::UavMonitor:
    case CameraType::UavGatling: return kWorld;
    case CameraType::Kill: return kFight;
    // Adds Layer_Sky to the world's layers, which the other roles with kWorld leave out.
    case CameraType::Racing:
      return kWorld | LayerMask::Of({Layer_Building, Layer_Player, Layer_Obstacle, Layer_PlayerJump, Layer_ObstaclePass,
                                     Layer_Sky});
    case CameraType::ScenePreview: return kStage | LayerMask::Of({Layer_Player});
    case CameraType::CG: return LayerMask::Of({Layer_Scene, Layer_CG});
    case CameraType::Weapon: return LayerMask::Of({Layer_Weapon});
    case CameraType::CrossHair: return LayerMask::Of({Layer_CrossHair});
    case CameraType::Sky: return LayerMask::Of({Layer_Sky});
    case CameraType::Special: return LayerMask::Of({Layer_Special});
    case CameraType::Gps: return LayerMask::Of({Layer_Display});
    // No value is not an empty mask: it tells the caller that this table has no layers for the
    // role.
    case CameraType::None:
    case CameraType::UI: break;
  }
  return std::nullopt;
}
