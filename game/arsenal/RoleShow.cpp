#include "game/arsenal/RoleShow.h"

#include "engine/render/RenderTexture.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"
#include "game/core/GameObjectUtil.h"
#include "game/data/ConfigManager.h"
#include "game/menus/stage/PlayerNv.h"
#include "game/progression/PlayerRoleMgr.h"

void RoleShow::InitRole() {
  if (curRole) Destroy(curRole->Object());
  const PlayerRoleEntity* const role =
      ConfigManager::Instance().GetPlayerRoleEntity(PlayerRoleMgr::Instance().curPlayerId);
  curRole = role ? PlayerNv::Create(*role, rolePoint.Get()) : nullptr;
  if (curRole) GameObjectUtil::SetLayer(curRole->Object(), "Layer_GameRole");
}

void RoleShow::ShowIn(ui::Image& image) {
  const Vec2 pixels = Ui().RootToTouch(image.Size()) - Ui().RootToTouch({0, 0});
  camera->targetTexture->Resize(CeilToInt(std::abs(pixels.x)), CeilToInt(std::abs(pixels.y)));
  camera->SetEnabled(true);
  image.SetTexture(camera->targetTexture);
}
