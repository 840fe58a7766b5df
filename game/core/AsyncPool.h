#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

// Copies of one template, children of this pool's object. A copy is free while it is inactive.
class AsyncPool : public Component {
 public:
  // On a new child of `owner`, with so many copies made at once.
  static AsyncPool& Init(SceneObject& owner, std::string name, std::string prefabPath, int count);

  // The first free copy, else a new one; still inactive. Null when the template is missing.
  SceneObject* GetObject();
  template <class T>
  T* GetObject() {
    SceneObject* const copy = GetObject();
    return copy ? copy->Find<T>() : nullptr;
  }

 private:
  SceneObject* Grow();

  std::string prefabPath;
  std::vector<Ref<SceneObject>> objects;
};
