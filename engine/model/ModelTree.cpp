/*
 * Turns a model file into a tree of scene objects in two passes. The first makes the objects from
 * the top down and notes each under its node's index; the second adds colliders and renderers, and
 * finds the bones of skins through those notes. Meshes are built when a node first asks for them
 * and then shared within the tree. An Animator comes last, and only when the whole file is built.
 */
#include "engine/model/ModelTree.h"

#include <map>

#include "engine/animation/Animator.h"
#include "engine/model/ModelFile.h"
#include "engine/model/ModelMesh.h"
#include "engine/physics/BoxCollider.h"
#include "engine/render/Material.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SkinnedMeshRenderer.h"
#include "engine/scene/SceneObject.h"

namespace {

// The soft dark patch under cars and people.
constexpr std::string_view kShadowSurface = "shadow";

class TreeBuilder {
 public:
  explicit TreeBuilder(const ModelFile& file) : file(file), objects(file.nodes.size()) {}

  // Parents come before their children, and each child is filled in after it hangs in the tree.
  // The root can be passed in as well, and then takes over the node's name, pose and active state.
  void Build(int index, SceneObject& object) {
    const ModelFile::Node& node = file.nodes[index];
    objects[index] = &object;
    object.name = node.name;
    object.SetLocalPose(node.position, node.rotation);
    object.SetLocalScale(node.scale);
    object.SetActive(!node.hidden);
    for (int child : node.children) Build(child, object.AddChild({}));
  }

  // When all objects stand, since skins refer to them.
  void AddShapes() {
    for (size_t index = 0; index < objects.size(); ++index) {
      const ModelFile::Node& node = file.nodes[index];
      // With a named node only the branch below it has objects, so the others are passed over.
      if (!objects[index] || node.shape == ModelFile::kNone) continue;
      if (node.IsCollision()) {
        AddBox(node, *objects[index]);
      } else {
        AddRenderer(node, *objects[index]);
      }
    }
  }

 private:
  // The box spans the vertices of all parts in the node's own space: corners at (-1, 0, -2) and
  // (1, 1, 2) give the center (0, 0.5, 0) and the size (2, 1, 4). A shape without vertices gets no
  // collider.
  void AddBox(const ModelFile::Node& node, SceneObject& object) const {
    Bounds bounds;
    for (const ModelFile::Part& part : file.shapes[node.shape].parts) {
      for (Vec3 position : part.positions) bounds.Include(position);
    }
    if (bounds.IsEmpty()) return;
    BoxCollider& box = object.Add<BoxCollider>();
    box.SetEnabled(false);
    box.center = bounds.Center();
    box.size = bounds.Size();
  }

  void AddRenderer(const ModelFile::Node& node, SceneObject& object) {
    Renderer* renderer = nullptr;
    if (node.skin == ModelFile::kNone) {
      MeshRenderer& plain = object.Add<MeshRenderer>();
      plain.mesh = MeshOfNode(node);
      renderer = &plain;
    } else {
      SkinnedMeshRenderer& skinned = object.Add<SkinnedMeshRenderer>();
      skinned.mesh = MeshOfNode(node);
      // Keep the order of the skin's joints, since vertices and bind poses refer to bones by their
      // place in it.
      for (int joint : file.skins[node.skin].joints) skinned.bones.push_back(objects[joint]);
      renderer = &skinned;
    }
    for (const ModelFile::Part& part : file.shapes[node.shape].parts) {
      // BuildMesh makes no piece of this part, so a material for it would have no sub-mesh to go
      // with.
      if (part.material == ModelFile::kUnderneath) continue;
      renderer->sharedMaterials.push_back(Material::ForSurface(part.material));
      // One such part is enough to stop the whole renderer from casting shadows.
      if (part.material == kShadowSurface) renderer->castShadows = false;
    }
  }

  // Nodes of one shape, such as wheels, share a mesh and so are drawn together.
  const std::shared_ptr<Mesh>& MeshOfNode(const ModelFile::Node& node) {
    // The skin belongs to the key because its bind poses are stored in the mesh. A shared mesh
    // bears the name of the node that asked first.
    std::shared_ptr<Mesh>& mesh = meshes[{node.shape, node.skin}];
    if (!mesh) mesh = BuildMesh(file, node);
    return mesh;
  }

  const ModelFile& file;
  std::vector<SceneObject*> objects;  // by node; null outside the part that is built
  std::map<std::pair<int, int>, std::shared_ptr<Mesh>> meshes;
};

// Tells whether the root can stand in for this node. A file without any shapes counts as a
// skeleton, and its top node stays an object of its own below the root.
bool OnlyGroups(const ModelFile& file, const ModelFile::Node& node) {
  const bool isUnmoved = node.position == Vec3::Zero && node.rotation == Quat() && node.scale == Vec3::One;
  const bool isSkeleton = file.shapes.empty();
  return isUnmoved && !isSkeleton && node.shape == ModelFile::kNone && !node.hidden;
}

}  // namespace

std::unique_ptr<SceneObject> BuildModelTree(const ModelFile& file, std::string_view nodeName) {
  auto root = std::make_unique<SceneObject>();
  TreeBuilder builder(file);
  if (!nodeName.empty()) {
    const int node = file.FindNode(nodeName);
    if (node == ModelFile::kNone) return nullptr;
    builder.Build(node, *root);
  } else if (file.roots.size() == 1 && OnlyGroups(file, file.nodes[file.roots.front()])) {
    builder.Build(file.roots.front(), *root);
  } else {
    for (int node : file.roots) builder.Build(node, root->AddChild({}));
  }
  builder.AddShapes();

  // A file with skins but no animations still gets an Animator, just without clips from here.
  if (nodeName.empty() && !(file.skins.empty() && file.animations.empty())) {
    Animator& animator = root->Add<Animator>();
    if (!file.animations.empty()) animator.clips = std::make_shared<ClipSet>(file);
  }
  return root;
}
