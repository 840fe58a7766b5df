/*
 * Gives an object materials of its own once somebody wants to change them, and keeps the world's
 * list of enabled renderers. The copies replace the shared materials in `sharedMaterials` itself.
 */
#include "engine/render/Renderer.h"

#include "engine/render/RenderWorld.h"
#include "engine/scene/SceneObject.h"

const std::vector<std::shared_ptr<Material>>& Renderer::Materials() {
  ownMaterials.resize(sharedMaterials.size());
  for (std::size_t index = 0; index < sharedMaterials.size(); ++index) {
    std::shared_ptr<Material>& material = sharedMaterials[index];
    // A slot that was given another material since then no longer matches its weak pointer, and is
    // copied anew. An empty slot gets a default material.
    if (material && ownMaterials[index].lock() == material) continue;
    material = material ? std::make_shared<Material>(*material) : std::make_shared<Material>();
    ownMaterials[index] = material;
  }
  return sharedMaterials;
}

Material& Renderer::OwnMaterial() {
  if (sharedMaterials.empty()) sharedMaterials.emplace_back();
  return *Materials().front();
}

void Renderer::SetMaterial(std::shared_ptr<Material> material) {
  if (sharedMaterials.empty()) sharedMaterials.emplace_back();
  sharedMaterials.front() = std::move(material);
}

bool Renderer::IsOn(LayerMask layers) const { return layers.Has(Object().layer); }

void Renderer::OnEnable() { Rendering().renderers.push_back(this); }

void Renderer::OnDisable() { std::erase(Rendering().renderers, this); }
