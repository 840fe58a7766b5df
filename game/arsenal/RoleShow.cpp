#include "game/arsenal/RoleShow.h"

#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "game/core/GameObjectUtil.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/progression/PlayerRoleMgr.h"
#include "game/ui/pieces/ModelView.h"

void RoleShow::InitRole() {
  if (curRole) Destroy(curRole->Object());
  const PlayerRoleEntity* const role = PlayerRoleMgr::Instance().GetCurPlayerRoleEntity();
  curRole = role ? PlayerNv::Create(*role, rolePoint.Get()) : nullptr;
  if (curRole) GameObjectUtil::SetLayer(curRole->Object(), "Layer_GameRole");
}

void RoleShow::ShowIn(ui::Image& image) { ModelView::Of(image).Film(*camera); }
