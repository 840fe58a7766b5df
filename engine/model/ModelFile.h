#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

// What a binary glTF file holds, as plain data and already turned over into our left-handed world: x has changed its
// sign and triangles wind the other way (Cross(b - a, c - a) still points out of the surface).
// Things name each other by their index in the file's lists; kNone stands for "has none".
struct ModelFile {
  static constexpr int kNone = -1;
  // The material of a last part that is seldom drawn and has the vertices of the one before it: see `Mesh::underneath`.
  static constexpr std::string_view kUnderneath = "underneath";

  // Triangles of one material. A list of vertex values is either empty or as long as `positions`.
  struct Part {
    std::vector<Vec3> positions;
    std::vector<Vec3> normals;
    std::vector<Vec2> uvs;                       // v counts from the picture's top
    std::vector<Vec4> colors;                    // linear
    std::vector<Vec4> lampLight;                 // the second colour set: a quarter of the baked light of lamps
    std::vector<std::array<uint8_t, 4>> joints;  // indices into the skin's `joints`
    std::vector<Vec4> weights;
    std::vector<uint32_t> indices;  // three a triangle
    std::string material;           // "palette", "glass", "glow", "shadow", "lens", "mask"; empty for collision shapes
    Vec4 tint{1, 1, 1, 1};          // the material's base colour
  };

  struct Shape {
    std::vector<Part> parts;
    std::shared_ptr<const std::string> thinned;  // for `Mesh::thinned`
  };

  struct Skin {
    std::vector<int> joints;  // nodes
    std::vector<Mat4> inverseBindPoses;
  };

  struct Node {
    std::string name;
    Vec3 position{0, 0, 0};  // in the parent's space, like rotation and scale
    Quat rotation;
    Vec3 scale{1, 1, 1};
    int parent = kNone;
    std::vector<int> children;
    int shape = kNone;
    int skin = kNone;
    bool hidden = false;  // not shown at first

    // Such a node's shape is for rays and contacts and is never drawn.
    bool IsCollision() const { return name.ends_with("_col"); }
  };

  // The keys that move one value of one node, with straight lines between them.
  struct Channel {
    enum class Target { Position, Rotation, Scale };

    int node = kNone;
    Target target = Target::Position;
    std::vector<float> times;  // seconds, rising, never empty
    std::vector<Vec4> values;  // x, y, z and, for a rotation, w
  };

  // A moment at which a clip calls a function by name.
  struct Call {
    float at = 0;  // seconds
    std::string function;
    std::optional<int> index;
  };

  struct Animation {
    std::string name;
    std::vector<Channel> channels;
    // From the animation's extras (`noted` in content/art/shared/glb.py).
    bool loop = false;
    float groundSpeed = 0;  // metres a second at which the feet don't slip
    std::vector<Call> calls;
  };

  std::vector<Node> nodes;
  std::vector<int> roots;
  std::vector<Shape> shapes;
  std::vector<Skin> skins;
  std::vector<Animation> animations;

  // Reads a packed file such as "art/city/cj_01.glb". None, with an error in the log, when it is missing or broken.
  // Call it directly to let the data go after use (a district), or through Resources() to keep it.
  static std::shared_ptr<ModelFile> Load(const std::string& file);

  // The same from bytes, without thinned forms; `name` is for the log.
  static std::shared_ptr<ModelFile> Parse(std::string_view bytes, const std::string& name);

  // The pack thins a model's shapes, and writes that beside it under this name: a version, and then for each shape the
  // length of its bytes and these.
  static std::string ThinnedFormsOf(const std::string& file) { return file + ".thinned"; }

  int FindNode(std::string_view name) const;
};
