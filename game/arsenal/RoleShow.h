#pragma once

#include "engine/render/Camera.h"
#include "engine/scene/Component.h"

class PlayerNv;
struct PlayerRoleEntity;

namespace ui {
class Image;
}

// A small studio far from any scene, in which the current lead stands for a window.
class RoleShow : public Component {
 public:
  Ref<Camera> camera;
  Ref<SceneObject> rolePoint;
  Color rimColor{0, 0, 0, 0};  // on the outline, where lamps alone would not show on dark clothes

  Ref<PlayerNv> curRole;  // absent while the lead has no model

  // For that window, and as long as it lasts.
  static RoleShow* Open(SceneObject& window, std::string_view studio = "Prefabs/RoleCamera");
  // In place of the figure that stands there. Without a role, the current lead.
  void InitRole(const PlayerRoleEntity* role = nullptr);
  // Starts the camera, with as many pixels as the image has on the screen.
  void ShowIn(ui::Image& image);

  DESCRIBE(RoleShow, (Component), camera, rolePoint, rimColor)
};
