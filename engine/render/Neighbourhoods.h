#pragma once

class MeshRenderer;

// Splits a mesh of loose things that are strewn over a town, like all its lamps, and gives each square of so many
// metres a renderer of its own on the same object. So only those in view are drawn, and far ones are thinned. Each
// thing stays whole. Smaller meshes stay as they are.
void SplitIntoNeighbourhoods(MeshRenderer& renderer, float metres);
