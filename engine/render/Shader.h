#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Math.h"
#include "engine/render/gl/Program.h"
#include "engine/render/gl/State.h"

class Material;
class Texture;

enum class GeometryKind { Single, Skinned, InWorld };

// One of the programs that a shader file gives.
struct ShaderVariant {
  GeometryKind geometry = GeometryKind::Single;
  int pass = 0;
  bool roadBends = false;
  bool softShadows = false;
  bool wet = false;
  bool textured = false;
  unsigned options = 0;  // a bit for each that the material asks for

  bool operator==(const ShaderVariant&) const = default;
};

// A file of content/shaders: what its `#pragma` lines declare, and its programs, each built when it is first used.
class Shader : public Asset {
 public:
  // Texture units: an image effect's picture, then the material's textures, and the shadow maps beyond those.
  static constexpr int kPictureUnit = 0;
  static constexpr int kStillShadowUnit = 6;
  static constexpr int kMovingShadowUnit = 7;
  static constexpr int kSeaMirrorUnit = 8;
  static constexpr int kDepthsUnit = 9;  // of what is solid
  static constexpr unsigned kViewBinding = 0;

  enum class PropertyKind { Float, Vector, Texture, Cube };

  struct Property {
    std::string name;
    PropertyKind kind = PropertyKind::Float;
    Vec4 initial{0, 0, 0, 0};
    std::string placementName;  // of a texture: the uniform that takes scale and offset
  };

  // By the file's name without folder and extension.
  static std::shared_ptr<Shader> Load(const std::string& name);

  const Property* FindProperty(std::string_view propertyName) const;
  int PassCount() const { return passCount; }
  bool IsLit() const { return lit; }
  bool LiesOnSurface() const { return state.depthOffset != 0; }
  // Whether one looks through its triangles in places, although they are solid.
  bool HasGaps() const { return gaps; }
  // Whether one could lie on what is painted with it: not on leaves, water or light.
  bool IsHard() const { return hard; }
  bool MayBePane() const { return paneFrom <= paneTo; }
  bool IsPane(float alpha) const { return paneFrom <= alpha && alpha <= paneTo; }
  // Whether there is anything to see of it. `lamps`: as strong as the atmosphere has them.
  bool ShowsBy(float lamps) const { return lamps > lampsItNeeds; }
  // Whether only its nearest layer shows, although it is blended.
  bool IsOneLayer() const { return oneLayer; }
  // Whether it thins where it meets what is solid.
  bool ThinsAtSolids() const { return thinsAtSolids; }
  // Whether it shows what `SeaMirror` has drawn.
  bool Mirrors(bool isWet) const { return mirrors || (isWet && mirrorsWhenWet); }
  // `seeThrough`: whether some of the vertices to be drawn are less than opaque.
  gl::State StateFor(const Material& material, bool seeThrough) const;

  // Makes the variant's program current and gives it the material's values; none if it doesn't build.
  const gl::Program* Use(const Material& material, ShaderVariant variant);

 private:
  struct BuiltProgram {
    ShaderVariant variant;
    gl::Program program;
  };

  bool ReadPragma(std::string_view line);
  BuiltProgram& ProgramFor(const ShaderVariant& variant);
  Texture& StandInFor(PropertyKind kind);

  std::string name;
  std::string source;
  std::vector<Property> properties;
  std::vector<std::pair<std::string, std::string>> options;  // a property, and what is defined where it isn't 0
  gl::State state;
  bool blendsOnlyIfSeeThrough = false;
  bool lit = false;
  bool gaps = false;
  bool hard = false;
  bool leavesDepth = false;
  bool oneLayer = false;
  bool thinsAtSolids = false;
  bool mirrors = false;
  bool mirrorsWhenWet = false;
  float lampsItNeeds = -1;
  float paneFrom = 1;
  float paneTo = 0;
  int passCount = 1;

  std::vector<std::unique_ptr<BuiltProgram>> programs;
  std::shared_ptr<Texture> white;
  std::shared_ptr<Texture> clearCube;
};
