#pragma once

#include <string>

#include "engine/district/Places.h"
#include "engine/render/ClearPanes.h"
#include "engine/scene/Component.h"

class Glazing;

// Sets up a "scene" of the resource table below its object, which must stand at the origin: the picture, colliders
// tagged "Tag_Ground", "Tag_Building" and "Tag_Glass", places, and the light of its time of day. All of it is on the
// object's layer. A scene without collision, like the hills around the road, is a backdrop that moves with the object.
//
//   <object name="District" layer="Layer_Scene"><District scene="CJ_01_Dusk"/></object>
class District : public Component {
 public:
  // The one that was enabled last; its light is the world's. When it goes, another that is left takes its place.
  inline static Ref<District> Instance;

  const std::string& Scene() const { return scene; }
  // At any time. Between two times of day of one district only the light changes. If there is no such scene, it logs,
  // changes nothing and says so.
  bool SetScene(const std::string& newScene);

  // Null without a picture.
  Glazing* Windows() const { return windows.Get(); }
  // How far one sees along the ray before what is drawn of the town ends it; at most that length.
  static float SightAlong(const Ray& ray, float length, ClearPanes panes = ClearPanes::Stop);
  const Places& GetPlaces() const { return places; }
  // Of any scene, without building it. Logs and gives none if there are none.
  static std::optional<Places> ReadPlaces(const std::string& scene);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Build(const std::string& pictureFile, const std::string& collisionFile);
  void ApplyLight() const;

  std::string scene;
  std::string builtPicture;
  Ref<SceneObject> built;
  Ref<Glazing> windows;
  Places places;
  Atmosphere atmosphere;

  DESCRIBE(District, (Component), scene)
};
