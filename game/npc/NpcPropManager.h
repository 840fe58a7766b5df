#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/base/OrderedMap.h"
#include "engine/scene/TSingleton.h"
#include "game/npc/NpcModel.h"

// What the NpcProp table says about holding things: which node of which build holds a prop, and in which animations.
class NpcPropManager : public TSingleton<NpcPropManager> {
 public:
  struct NpcEquipElement {
    std::string propId;
    std::string propContainer;  // the name of a node of the body
    std::vector<std::string> propAnims;
  };

  struct NpcTransElement {
    Vec3 pos;
    Vec3 eulerAngle;
    Vec3 scale;
  };

  // Once, at boot.
  void Init();

  // Empty for a build that holds nothing.
  std::span<const NpcEquipElement> GetEquipElements(NpcModel model) const;
  // Null when that build doesn't show the prop in that animation.
  const NpcEquipElement* FindSlot(NpcModel model, std::string_view propId, std::string_view animId) const;
  // Where the table has none, the prop sits as its template has it.
  static std::optional<NpcTransElement> GetTransElement(NpcModel model, std::string_view propId);

 private:
  OrderedMap<NpcModel, std::vector<NpcEquipElement>> npcEquipElements;
};
