/*
 * Turns the id into text, as 12 into "12", finds its row and loads the material named there. A
 * missing row and a failed load end alike, in the log line and a null.
 */
#include "game/effects/EmojiMgr.h"

#include "engine/render/Material.h"
#include "engine/storage/ResourceCache.h"
#include "game/core/DebugUtil.h"
#include "game/data/ConfigManager.h"
#include "game/data/rows/EmojiEntity.h"

std::shared_ptr<Material> EmojiMgr::GetMaterial(int id) const {
  const EmojiEntity* const row = ConfigManager::Instance().lstEmojiEntity.First(std::to_string(id));
  std::shared_ptr<Material> material = row ? LoadAsset<Material>("Materials/Emoji/" + row->material) : nullptr;
  if (!material) DebugUtil::LogError("Emoji id null:{0}", id);
  return material;
}
