#pragma once

#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

// Copies of one template, children of this pool's object. A copy is free while it is inactive.
class AsyncPool : public Component {
 public:
  // On a new child of `owner`, or a new root of the scene, with so many copies made at once.
  static AsyncPool& Init(SceneObject* owner, std::string name, std::string prefabPath, int count);

  // The first free copy, else a new one; still inactive. Null when the template is missing.
  SceneObject* GetObject();
  template <class T>
  T* GetObject() {
    SceneObject* const copy = GetObject();
    return copy ? copy->Find<T>() : nullptr;
  }

  // Puts a copy there, active, and hands it over: at once, or a frame later if the template has yet to be loaded.
  // Without a template the callback never runs.
  void CreateObjectAsync(Vec3 position, Quat rotation, std::function<void(SceneObject&)> callback = {});
  template <class T>
  void CreateObjectAsync(Vec3 position, Quat rotation, std::function<void(T*)> callback) {
    CreateObjectAsync(position, rotation, [callback](SceneObject& copy) { callback(copy.Find<T>()); });
  }

  // Forgets the copies and the template. The first leaves the copies where they are; the second destroys them,
  // wherever they are, and the pool's own object.
  void Clear();
  void Delete();

 private:
  SceneObject* Grow();
  Routine LoadTemplate(std::function<void()> loaded);

  std::string prefabPath;
  bool isLoaded = false;
  std::vector<Ref<SceneObject>> objects;
};
