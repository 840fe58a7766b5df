#pragma once

#include <memory>

class SceneObject;

// The player in armour has the face of his lead: it is cut off the lead's figure, and goes with any suit.
namespace LeadHead {

// A template for `EquipmentManager::CreateSuitPlay`: his head below the hat of such a piece, or bare if there is none.
// What he has `over` his suit comes with it. Null while the lead's figure isn't loaded, and where the piece is a
// mask that hides the whole face.
std::unique_ptr<SceneObject> Below(const SceneObject* hat, const SceneObject* over = nullptr);

}  // namespace LeadHead
