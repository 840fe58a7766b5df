#include "engine/render/Shader.h"

#include <epoxy/gl.h>

#include <sstream>

#include "engine/base/Log.h"
#include "engine/render/CubeTexture.h"
#include "engine/render/Material.h"

namespace {

constexpr std::string_view kPragma = "#pragma ";
constexpr float kOnSurfaceOffset = -1.5f;

std::optional<gl::Blend> BlendNamed(std::string_view name) {
  if (name == "alpha" || name == "whereSeeThrough") return gl::Blend::Alpha;
  if (name == "premultiplied") return gl::Blend::Premultiplied;
  if (name == "additive") return gl::Blend::Additive;
  if (name == "multiply") return gl::Blend::Multiply;
  return std::nullopt;
}

std::string DefinesOf(const ShaderVariant& variant) {
  std::string defines = "#define PASS " + std::to_string(variant.pass) + "\n";
  if (variant.geometry == GeometryKind::Skinned) defines += "#define SKINNED\n";
  if (variant.geometry == GeometryKind::InWorld) defines += "#define IN_WORLD\n";
  if (variant.roadBends) defines += "#define ROAD_BENDS\n";
  if (variant.softShadows) defines += "#define SOFT_SHADOWS\n";
  if (variant.wet) defines += "#define WET\n";
  if (variant.textured) defines += "#define TEXTURED\n";
  return defines;
}

// A texture stored bottom up is read from the other end: v becomes 1 - (v * scale.y + offset.y).
// With scale 2, offset 0.25 and v 0.5, that is -1 + 0.75 = -0.25, or 1 - 1.25.
Vec4 PlacementOf(const Material& material, std::string_view property, const Texture& texture) {
  const Vec2 scale = material.GetTextureScale(property);
  const Vec2 offset = material.GetTextureOffset(property);
  if (texture.IsBottomUp()) return {scale.x, -scale.y, offset.x, 1 - offset.y};
  return {scale.x, scale.y, offset.x, offset.y};
}

}  // namespace

std::shared_ptr<Shader> Shader::Load(const std::string& name) {
  std::istringstream lines(gl::ReadShaderSource(name));
  auto shader = std::make_shared<Shader>();
  shader->name = name;
  for (std::string line; std::getline(lines, line);) {
    if (!line.starts_with(kPragma)) {
      shader->source += line;
    } else if (!shader->ReadPragma(std::string_view(line).substr(kPragma.size()))) {
      Log::Error("Shader {0} has a line that means nothing: {1}", name, line);
    }
    shader->source += '\n';
  }
  return shader->source.empty() ? nullptr : shader;
}

// False means an unknown keyword or a missing number; Load logs that line and goes on.
bool Shader::ReadPragma(std::string_view line) {
  std::istringstream words{std::string(line)};
  // Numbers in shader files have a decimal point, whatever the locale of the program.
  words.imbue(std::locale::classic());
  std::string keyword;
  std::string argument;
  words >> keyword;
  if (keyword == "passes") return static_cast<bool>(words >> passCount);
  if (keyword == "lamplight") return static_cast<bool>(words >> lampsItNeeds);
  if (keyword == "pane") return static_cast<bool>(words >> paneFrom >> paneTo);
  words >> argument;

  // Its place in the list is its bit in ShaderVariant::options.
  if (keyword == "option") return static_cast<bool>(words >> options.emplace_back(argument, "").second);
  if (keyword == "property") {
    Vec4 initial;
    if (!(words >> initial.x)) return false;
    // Four numbers make a vector; with fewer it is a float that starts at the first.
    const PropertyKind kind = words >> initial.y >> initial.z >> initial.w ? PropertyKind::Vector : PropertyKind::Float;
    properties.push_back({argument, kind, initial, {}});
    return true;
  }
  if (keyword == "texture" || keyword == "cube") {
    const PropertyKind kind = keyword == "cube" ? PropertyKind::Cube : PropertyKind::Texture;
    properties.push_back({.name = argument, .kind = kind, .placementName = argument + "Placement"});
  } else if (const auto blend = BlendNamed(argument); blend && keyword == "blend") {
    state.blend = *blend;
    blendsOnlyIfSeeThrough = argument == "whereSeeThrough";
  } else if (keyword == "twoSided") {
    state.cullBackFaces = false;
  } else if (keyword == "onSurface") {
    state.depthOffset = kOnSurfaceOffset;
  } else if (keyword == "lit") {
    lit = true;
  } else if (keyword == "gaps") {
    gaps = true;
  } else if (keyword == "hard") {
    hard = true;
  } else if (keyword == "leavesDepth") {
    leavesDepth = true;
  } else if (keyword == "oneLayer") {
    oneLayer = true;
  } else if (keyword == "thinsAtSolids") {
    thinsAtSolids = true;
  } else if (keyword == "mirrors") {
    mirrors = argument.empty();
    mirrorsWhenWet = argument == "whenWet";
  } else {
    return false;
  }
  return true;
}

const Shader::Property* Shader::FindProperty(std::string_view propertyName) const {
  const auto found = std::ranges::find(properties, propertyName, &Property::name);
  return found == properties.end() ? nullptr : &*found;
}

gl::State Shader::StateFor(const Material& material, bool seeThrough) const {
  gl::State result = state;
  // This comes before the depth rule: what is drawn opaque after all has its blending off and so
  // writes depth.
  if (blendsOnlyIfSeeThrough && !seeThrough) result.blend = gl::Blend::Off;
  result.depthWrite = result.blend == gl::Blend::Off || leavesDepth;
  result.depthTest = !material.throughWalls;
  if (material.twoSided) result.cullBackFaces = false;
  if (material.sparesPeople) result.marks = gl::Marks::SparePeople;
  return result;
}

// A program that fails to build is kept as well, so it isn't compiled again at each draw. The
// programs lie behind pointers, so a reference stays good when the list grows.
Shader::BuiltProgram& Shader::ProgramFor(const ShaderVariant& variant) {
  for (const auto& known : programs) {
    if (known->variant == variant) return *known;
  }
  std::string defines = DefinesOf(variant);
  for (std::size_t i = 0; i < options.size(); ++i) {
    if (variant.options >> i & 1u) defines += "#define " + options[i].second + "\n";
  }
  programs.push_back(std::make_unique<BuiltProgram>(variant, gl::Program(name, source, defines)));
  const gl::Program& program = programs.back()->program;
  if (program) {
    program.Use();
    // A program remembers its units, so these are set just once, after it is built.
    program.Set("picture", kPictureUnit);
    program.Set("stillShadows", kStillShadowUnit);
    program.Set("movingShadows", kMovingShadowUnit);
    program.Set("seaMirror", kSeaMirrorUnit);
    program.Set("depthsOfSolids", kDepthsUnit);
    const GLuint view = glGetUniformBlockIndex(program.Id(), "View");
    if (view != GL_INVALID_INDEX) glUniformBlockBinding(program.Id(), view, kViewBinding);
  }
  return *programs.back();
}

// A sampler reads whatever is bound to its unit, so a texture that the material lacks needs
// something in its place, or the one of an earlier draw would show.
Texture& Shader::StandInFor(PropertyKind kind) {
  if (kind == PropertyKind::Cube) {
    if (!clearCube) clearCube = std::make_shared<CubeTexture>(1);
    return *clearCube;
  }
  if (!white) white = Texture::FromImage(Image::Filled(1, 1, {1, 1, 1, 1}), {.mipmaps = false});
  return *white;
}

const gl::Program* Shader::Use(const Material& material, ShaderVariant variant) {
  variant.textured = material.GetTexture("_MainTex") != nullptr;
  // An unlit shader drops both wishes, so that they don't multiply its programs.
  variant.softShadows = variant.softShadows && lit;
  variant.wet = variant.wet && lit;
  for (std::size_t i = 0; i < options.size(); ++i) {
    if (material.GetVector(options[i].first) != Vec4{0, 0, 0, 0}) variant.options |= 1u << i;
  }
  const gl::Program& program = ProgramFor(variant).program;
  if (!program) return nullptr;
  program.Use();

  int unit = kPictureUnit;
  for (const Property& property : properties) {
    if (property.kind == PropertyKind::Float) {
      program.Set(property.name, material.GetFloat(property.name));
    } else if (property.kind == PropertyKind::Vector) {
      program.Set(property.name, material.GetVector(property.name));
    } else {
      const std::shared_ptr<Texture> given = material.GetTexture(property.name);
      Texture& texture = given ? *given : StandInFor(property.kind);
      // The first texture gets unit 1, so at most five fit below kStillShadowUnit, which is 6.
      texture.Bind(++unit);
      program.Set(property.name, unit);
      program.Set(property.placementName, PlacementOf(material, property.name, texture));
    }
  }
  return &program;
}
