#pragma once

#include <memory>

#include "engine/scene/TSingleton.h"

class Material;

// The pictures in speech bubbles, by their ids in the Emoji table. Each is read when it is first shown.
class EmojiMgr : public TSingleton<EmojiMgr> {
 public:
  // None, and a line in the log, for an unknown id.
  std::shared_ptr<Material> GetMaterial(int id) const;
};
