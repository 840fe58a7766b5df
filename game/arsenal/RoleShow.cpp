/*
 * Clones a studio into a window, stands a lead's model in it and films it for an image. Open comes
 * first and may give null; after it, InitRole can be called again to change the figure.
 */
#include "game/arsenal/RoleShow.h"

#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "game/core/GameObjectUtil.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/ui/pieces/ModelView.h"

RoleShow* RoleShow::Open(SceneObject& window, std::string_view studio) {
  SceneObject* const copy = CloneTemplate(std::string(studio), &window);
  return copy ? copy->Find<RoleShow>() : nullptr;
}

void RoleShow::InitRole(const PlayerRoleEntity* role) {
  // The old figure goes before the new one is sought, so without a role or model the place stays
  // empty.
  if (curRole) Destroy(curRole->Object());
  if (!role) role = PlayerRoleMgr::Instance().GetCurPlayerRoleEntity();
  curRole = role ? PlayerNv::Create(*role, rolePoint.Get()) : nullptr;
  if (!curRole) return;
  GameObjectUtil::SetLayer(curRole->Object(), "Layer_GameRole");
  for (SkinnedMeshRenderer* const body : curRole->Object().FindAllBelow<SkinnedMeshRenderer>()) {
    body->OwnMaterial().SetColor("_FresnerColor", rimColor);
  }
}

void RoleShow::ShowIn(ui::Image& image) { ModelView::Of(image).FilmCalmly(*camera); }
