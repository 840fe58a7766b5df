#include "game/progression/modes/TargetManager.h"

#include "game/core/GameUtil.h"
#include "game/data/ConfigManager.h"

std::vector<std::string> TargetManager::GetScenesName() {
  return GameUtil::Distinct(ConfigManager::Instance().lstTargetEntity, &TargetEntity::scene);
}
