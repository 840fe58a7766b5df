#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/effects/ParticleStream.h"

class SceneObject;

// The effects of a tab-separated file with one row for each stream of particles. The pictures lie beside it, and so
// does particles.py, which explains the columns.
class EffectTable : public Asset {
 public:
  // Faulty rows are logged and left out.
  static std::shared_ptr<EffectTable> Load(const std::string& file);

  // A tree for a template; null when there is no such effect. The root's first child carries one stream, and the
  // others hang below that child, so that it moves and plays them all. A stream named by a path hangs there instead.
  std::unique_ptr<SceneObject> Build(std::string_view effect) const;

 private:
  struct Row {
    std::string effect;
    std::string name;
    std::vector<std::string> pictures;  // files, of which each play shows one; none for a light
    int layer = 0;                      // by its blend: higher ones are drawn over lower ones
    ParticleStream stream;
  };

  void AddSystem(const Row& row, SceneObject& object) const;
  // Of the largest particles of its effect that are drawn as these are: what gives way to the lens shrinks as a whole.
  float ShareOfLargest(const Row& row) const;

  std::vector<Row> rows;
};
