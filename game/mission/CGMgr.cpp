#include "game/mission/CGMgr.h"

#include "game/data/ConfigManager.h"

namespace {

struct RoleCutScenes {
  std::string_view role;
  std::string_view district1;
  std::string_view district2;
};

constexpr RoleCutScenes kRoleCutScenes[] = {
    {"1", "1008", "1003"}, {"2", "1009", "1004"}, {"3", "1010", "1005"}, {"4", "1011", "1006"}, {"5", "1012", "1007"},
};

}  // namespace

std::string CGMgr::GetSceneAdditive(std::string_view id) {
  const CGEntity* row = ConfigManager::Instance().GetCGEntity(id);
  return row ? row->addScene : "";
}

std::string CGMgr::GetRoleCGId(std::string_view roleId, std::string_view scene) {
  const auto* cutScenes = std::ranges::find(kRoleCutScenes, roleId, &RoleCutScenes::role);
  if (cutScenes == std::end(kRoleCutScenes)) return {};
  if (scene == "CJ_01_Sunny" || scene == "CJ_01_Night") return std::string(cutScenes->district1);
  if (scene == "CJ_02_Sunny" || scene == "CJ_02_Night") return std::string(cutScenes->district2);
  return {};
}
