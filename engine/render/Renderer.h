#pragma once

#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/Material.h"
#include "engine/scene/Component.h"
#include "engine/scene/LayerMask.h"

class DrawList;
class Mesh;
class Scenery;

// Base of all that cameras draw. It is drawn while it is enabled and its object active, by the cameras whose mask
// has its object's layer. A derived class that overrides `OnEnable` or `OnDisable` calls these too.
class Renderer : public Component {
 public:
  // One for each sub-mesh. Other objects use them too: to change this object alone, go through `Materials`.
  std::vector<std::shared_ptr<Material>> sharedMaterials;
  bool castShadows = true;
  bool mayBeSubject = true;  // shadows are sharpest around what a picture is about

  // The object's own copies, made on first use.
  const std::vector<std::shared_ptr<Material>>& Materials();
  // The first of `Materials`; a plain lit one is added if there is none.
  Material& OwnMaterial();
  // Replaces the first material.
  void SetMaterial(std::shared_ptr<Material> material);

  bool IsOn(LayerMask layers) const;
  virtual bool CastsShadows() const { return castShadows; }

  // A box around all that it draws, in the world.
  virtual Bounds WorldBounds() const = 0;
  // The same as boxes that fit more closely, where it consists of many things.
  virtual void AddBoxes(std::vector<Bounds>& boxes) const { boxes.push_back(WorldBounds()); }
  // Hands in what it draws. Called for each camera that sees it, and for the sun's shadows.
  virtual void Submit(DrawList& list) = 0;
  virtual Scenery* AsScenery() { return nullptr; }
  // All that it draws, if only its object can move that.
  virtual const Mesh* RigidMesh() const { return nullptr; }

  void OnEnable() override;
  void OnDisable() override;

 private:
  std::vector<std::weak_ptr<Material>> ownMaterials;

  DESCRIBE(Renderer, (Component), sharedMaterials, castShadows)
};
