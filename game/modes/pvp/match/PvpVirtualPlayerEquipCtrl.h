#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Color.h"
#include "engine/scene/SceneObject.h"
#include "game/progression/armour/EquipTypes.h"
#include "game/progression/modes/PvpCamp.h"

class NpcInvincible;

// What a participant wears, on a clone of "Prefabs/Player/Skin/Player_Virtual_New" under his body: his outfit, the
// colour that tells his side, and the shield of a new life. The outfit takes the place of the body's own mesh, on the
// same bones. So what is seen is also what is hit, is outlined, and falls.
class PvpVirtualPlayerEquipCtrl : public Component {
 public:
  Ref<NpcInvincible> invincibleCtrl;
  // The shades in which a side dresses. Their alpha says how little of the suit's own colours is left.
  std::vector<Color> alliedColors;
  std::vector<Color> enemyColors;

  // Before the body's controller is set up. Without pieces he keeps the clothes of his model. The shade goes by his
  // name.
  void Init(const EquipmentList& pieces, PvpCamp camp, const std::string& nickname);
  // For a figure that is no participant's body: gives its clothes the shade that he has in the match.
  static void DyeFigure(SceneObject& figure, PvpCamp camp, const std::string& nickname);

  // Face, build and outfit, which go by his name, too.
  static const SceneObject* FigureOf(const std::string& nickname);
  // The player's: his lead's, below a helmet but not below a mere cap, so that he knows himself. Over a mere jacket he
  // has a chest rig, while armour shows what he has bought. Null in a mask.
  static std::unique_ptr<SceneObject> OwnHead(const EquipmentList& suit);

 private:
  void Dye(Color color, float pattern) const;

  DESCRIBE(PvpVirtualPlayerEquipCtrl, (Component), invincibleCtrl, alliedColors, enemyColors)
};
