#include "game/progression/modes/AgentMgr.h"

#include "engine/base/Text.h"
#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"

namespace {

void AddScenesOfPath(std::vector<std::string>& scenes, std::string_view path) {
  for (const std::string_view point : SplitViews(path, '-')) {
    for (const AgentEntity* level : ConfigManager::Instance().GetAgentEntities(point)) {
      GameUtil::AddDistinct(scenes, level->scene);
    }
  }
}

}  // namespace

std::vector<std::string> AgentMgr::GetScenesNameNormal(int region) const {
  const auto element = std::ranges::find(normals, region, &NormalElement::region);
  if (element == normals.end()) return {};
  std::vector<std::string> scenes;
  for (const std::string_view place : SplitViews(element->paths, '-')) {
    const int index = ParseInt(place);
    if (index < std::ssize(pathList)) AddScenesOfPath(scenes, pathList[index]);
  }
  return scenes;
}

std::vector<std::string> AgentMgr::GetScenesNameLoop() {
  return GameUtil::Distinct(ConfigManager::Instance().lstAgentEntity, &AgentEntity::scene);
}
