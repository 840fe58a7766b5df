/*
 * Builds a district from the files of a named scene and hands its light to the renderer. SetScene
 * finds the files, reads the atmosphere, and rebuilds scenery, colliders and places only when the
 * picture file differs from the one in place. Instance is the district whose light, lamps and
 * mirror level the renderer gets; OnEnable claims that role and OnDisable passes it on. Places
 * must be read before Build, which takes the sea level and the lamps from them.
 */
#include "engine/district/District.h"

#include "engine/base/Log.h"
#include "engine/district/Glazing.h"
#include "engine/district/LampPools.h"
#include "engine/district/Turf.h"
#include "engine/effects/DrivenSnow.h"
#include "engine/model/ModelFile.h"
#include "engine/physics/MeshCollider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/RenderWorld.h"
#include "engine/render/Scenery.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/storage/ResourceCache.h"

namespace {

constexpr float kStreetLevel = 0.25f;  // above all pavements

struct SceneFiles {
  std::string picture;
  std::string collision;
  std::string places;
  std::string sky;
};

// Sorts by path: town_col.glb is the collision, town.glb the picture, and among the rest a path
// containing /sky_ is the sky. A later file of a kind replaces an earlier one, and a kind not
// found stays empty.
SceneFiles FilesOf(const std::string& scene) {
  SceneFiles files;
  for (const ResourceFile& file : Resources().Locate(scene, "scene")) {
    if (file.path.ends_with(".glb")) {
      (file.path.ends_with("_col.glb") ? files.collision : files.picture) = file.path;
    } else {
      (file.path.find("/sky_") != std::string::npos ? files.sky : files.places) = file.path;
    }
  }
  return files;
}

std::string TagOf(const ModelFile::Node& node) {
  if (node.name.starts_with("ground")) return "Tag_Ground";
  return node.name.starts_with("glass") ? "Tag_Glass" : "Tag_Building";
}

void AddColliders(const ModelFile& file, SceneObject& parent) {
  for (const ModelFile::Node& node : file.nodes) {
    if (node.shape == ModelFile::kNone) continue;
    SceneObject& object = parent.AddChild(node.name);
    object.tag = TagOf(node);
    object.SetLocalPose(node.position, node.rotation);
    object.SetLocalScale(node.scale);
    for (const ModelFile::Part& part : file.shapes[node.shape].parts) {
      // Each part of the shape gets its own collider on the node's object, so they share its tag
      // and pose.
      object.Add<MeshCollider>().mesh = std::make_shared<CollisionMesh>(part.positions, part.indices);
    }
  }
}

void AddBackdrop(const ModelFile& file, SceneObject& object) {
  for (auto& [surface, mesh] : SurfacesOf(file)) {
    mesh.Finish();
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    renderer.mesh = std::make_shared<Mesh>(std::move(mesh));
    renderer.SetMaterial(Material::ForSurface(surface));
    renderer.castShadows = false;
  }
}

// The first water place decides; minus infinity means there is no sea.
float SeaLevelOf(const Places& places) {
  const std::span<const Place> seas = places.List("water");
  return seas.empty() ? -kInfinity : seas.front().position.y;
}

}  // namespace

std::optional<Places> District::ReadPlaces(const std::string& scene) { return Places::Read(FilesOf(scene).places); }

void District::OnCreate() {
  if (!scene.empty()) SetScene(scene);
}

bool District::SetScene(const std::string& newScene) {
  const SceneFiles files = FilesOf(newScene);
  const std::optional<Atmosphere> light = files.sky.empty() ? std::nullopt : Atmosphere::Read(files.sky);
  if (!light) {
    Log::Error("There is no scene {0} with a sky", newScene);
    return false;
  }

  scene = newScene;
  atmosphere = *light;
  if (files.picture != builtPicture) {
    places = files.places.empty() ? Places() : Places::Read(files.places).value_or(Places());
    Build(files.picture, files.collision);
  }
  // A district that is not in charge only stores its light, and OnEnable applies it later.
  if (Instance == this) ApplyLight();
  return true;
}

void District::Build(const std::string& pictureFile, const std::string& collisionFile) {
  Destroy(built);
  built = &Object().AddChild("Scenery");
  // Remembered even if the picture is not loaded, as when nothing can be drawn, so that another
  // time of day still does not rebuild the colliders.
  builtPicture = pictureFile;

  if (!collisionFile.empty()) {
    if (const auto collision = ModelFile::Load(collisionFile)) AddColliders(*collision, *built);
  }
  // The picture is nearly all of the loading time, and nothing but drawing needs it.
  const std::shared_ptr<ModelFile> picture = Rendering().CanDraw() ? ModelFile::Load(pictureFile) : nullptr;
  // The colliders stand by now, so they do not depend on the picture.
  if (!picture) return;
  // A backdrop gets no Scenery, so SightAlong returns the full length for it.
  if (collisionFile.empty()) {
    AddBackdrop(*picture, *built);
  } else {
    Scenery& scenery = built->Add<Scenery>();
    scenery.Build(*picture, SeaLevelOf(places));
    scenery.Add(LampPoolsOf(places.Lamps(), scenery), std::make_shared<Material>("LampPool"));
    windows = &built->Add<Glazing>();
    built->AddChild("Snow").Add<DrivenSnow>();
    built->AddChild("Turf").Add<Turf>();
  }
}

float District::SightAlong(const Ray& ray, float length, ClearPanes panes) {
  const Scenery* const picture = Instance && Instance->built ? Instance->built->Find<Scenery>() : nullptr;
  return picture ? picture->Trace(ray, length, panes) : length;
}

void District::ApplyLight() const {
  Rendering().atmosphere = atmosphere;
  Rendering().lamps = places.Lamps();
  const float sea = SeaLevelOf(places);
  // Water sets the mirror's height. Without any, wet streets mirror at 0.25 and dry ones leave the
  // level at minus infinity.
  Rendering().mirrorLevel = sea == -kInfinity && atmosphere.wet > 0 ? kStreetLevel : sea;
}

void District::OnEnable() {
  Instance = this;
  ApplyLight();
}

void District::OnDisable() {
  if (Instance.Reach() != this) return;
  Instance = nullptr;
  for (District* other : Objects().FindAll<District>()) {
    // Going through the other's OnEnable makes it Instance and applies its light. Only when no
    // other is running are the renderer's values reset below.
    if (other != this && other->IsRunning()) return other->OnEnable();
  }
  Rendering().atmosphere = {};
  Rendering().lamps.clear();
  Rendering().mirrorLevel = -kInfinity;
}
