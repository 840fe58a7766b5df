/*
 * Destroys the object that a graph holds, clones a template under the graph's host, scales the
 * clone up and hands it to the graph.
 */
#include "game/ui/pieces/WindowEffect.h"

#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "engine/ui/Ui.h"

void WindowEffect::Play(ui::Graph& graph, std::string_view templatePath) {
  constexpr float kUnitsPerMetre = 100;
  if (SceneObject* const earlier = graph.Held()) Destroy(*earlier);
  if (SceneObject* const effect = CloneTemplate(templatePath, &graph.Host())) {
    effect->SetLocalScale(Vec3::One * kUnitsPerMetre);
    graph.Hold(*effect);
  }
}
