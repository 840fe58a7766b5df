/*
 * Turns a surface name or a path into a shader name with textures, and keeps the values set on a
 * material in a short list that is searched by property name. Setters go through one find-or-add
 * step and getters through one lookup, so a property has at most one entry. A texture and its
 * placement share that entry. The shader itself is fetched when something first asks for it, and
 * is dropped when the name changes.
 */
#include "engine/render/Material.h"

#include <algorithm>

#include "engine/render/Shader.h"
#include "engine/render/Texture.h"
#include "engine/storage/ResourceCache.h"

namespace {

constexpr std::string_view kSurfaceFolder = "Materials/";
const Vec4 kWholeTexture{1, 1, 0, 0};

// The views point at string literals, so they stay valid for the whole run. An empty `picture` or
// `goods` means that no such texture is loaded.
struct SurfaceLook {
  std::string_view surface;
  std::string_view shader;
  std::string_view picture;  // the property that takes the resource table's texture of the same path
  std::string_view goods;    // likewise, with "_goods" after the path
};

constexpr SurfaceLook kSurfaceLooks[] = {{"palette", "Lit"},
                                         {"glass", "Glass"},
                                         {"glow", "Glow"},
                                         {"lens", "Lens"},
                                         {"coat", "Coat"},
                                         {"tinted", "Tinted"},
                                         {"shadow", "Decal"},
                                         {"masonry", "Masonry"},
                                         {"cloth", "Cloth"},
                                         {"sacking", "Sacking"},
                                         {"afloat", "Afloat"},
                                         {"spray", "Spray"},
                                         {"beam", "Beam"},
                                         {"person", "Lit", "_Folds"},
                                         {"window", "Window", "_Rooms", "_Goods"},
                                         {"facade", "Facade"},
                                         {"meadow", "Meadow"},
                                         {"woods", "Woods"},
                                         {"surf", "Surf"},
                                         {"sea", "Sea", "_Ripples"},
                                         {"water", "Water", "_Ripples"},
                                         {"lapping", "Lapping", "_Ripples"},
                                         {"lamp_path", "LampPath", "_Ripples"},
                                         {"lamp_pool", "LampPool"},
                                         {"feet", "Feet"},
                                         {"puddles", "Puddle"},
                                         {"fronds", "Fronds"},
                                         {"leaves", "Leaves"}};

// The name must match exactly. The result points into the constant table, so nobody has to free
// it, and null means that the name isn't listed.
const SurfaceLook* FindLook(std::string_view surface) {
  const auto* found = std::ranges::find(kSurfaceLooks, surface, &SurfaceLook::surface);
  return found == std::end(kSurfaceLooks) ? nullptr : found;
}

// The first picture of a place needs them all.
std::shared_ptr<Texture> LoadToDraw(const std::string& path) {
  std::shared_ptr<Texture> picture = Resources().Load<Texture>(path);
  if (picture) picture->DecodeAhead();
  return picture;
}

}  // namespace

Material::Material(std::string shaderName) : shaderName(std::move(shaderName)) {}

std::shared_ptr<Material> Material::Load(const std::string& path) {
  // Without a slash `rfind` gives npos, and npos + 1 wraps to 0, so the whole path is the name.
  // "Materials/glass" gives "glass".
  const std::string_view lastName = std::string_view(path).substr(path.rfind('/') + 1);
  std::shared_ptr<Material> material;
  // The resource table is asked first, so an entry there wins even if its last name is also a
  // listed surface.
  if (const auto& files = Resources().Locate(path, "material"); !files.empty()) {
    material = std::make_shared<Material>("Particle");
    material->SetTexture("_MainTex", Resources().Load<Texture>(files[0].path));
  } else if (const SurfaceLook* look = FindLook(lastName)) {
    material = std::make_shared<Material>(std::string(look->shader));
    if (!look->picture.empty()) {
      const std::shared_ptr<Texture> picture = LoadToDraw(path);
      // The picture may be missing; then the property still gets an entry, with a null texture.
      if (picture) picture->Repeat();
      material->SetTexture(look->picture, picture);
    }
    // For "Materials/window" this is the texture "Materials/window_goods".
    if (!look->goods.empty()) material->SetTexture(look->goods, LoadToDraw(path + "_goods"));
  } else {
    return nullptr;
  }
  // `lastName` only looks into `path`; the assignment makes the material's own copy.
  material->name = lastName;
  return material;
}

std::shared_ptr<Material> Material::ForSurface(std::string_view surface) {
  // An unlisted name is replaced before the cache is asked, so all such names ask for the same
  // path, "Materials/palette".
  return Resources().Load<Material>(std::string(kSurfaceFolder).append(FindLook(surface) ? surface : "palette"));
}

void Material::SetShader(std::string_view newShaderName) {
  // Leaving early keeps the shader that is already loaded.
  if (shaderName == newShaderName) return;
  shaderName = newShaderName;
  // Without this `GetShader` would go on returning the old shader, since it loads only when there
  // is none.
  shader.reset();
}

// Fills the mutable `shader` even on a const material. A load that gives nothing is tried again at
// the next call; an empty name loads nothing.
Shader* Material::GetShader() const {
  if (!shader && !shaderName.empty()) shader = Resources().Load<Shader>(shaderName);
  return shader.get();
}

// `GetShader` has to come first, as it fills the `shader` that the right side reads.
bool Material::HasProperty(std::string_view property) const { return GetShader() && shader->FindProperty(property); }

// The pointer leads into `values`, so it holds only until an entry is added.
const Material::Value* Material::Find(std::string_view property) const {
  const auto found = std::ranges::find(values, property, &Value::property);
  return found == values.end() ? nullptr : &*found;
}

// `initial` counts only for a new entry; one that exists is returned as it is. The reference holds
// until the next entry is added, which may move the list.
Material::Value& Material::FindOrAdd(std::string_view property, Vec4 initial) {
  const auto found = std::ranges::find(values, property, &Value::property);
  return found != values.end() ? *found : values.emplace_back(Value{std::string(property), initial, nullptr});
}

void Material::SetFloat(std::string_view property, float value) { SetVector(property, {value, 0, 0, 0}); }

// A new entry already starts with `value`; the assignment is for one that existed. Its texture
// stays.
void Material::SetVector(std::string_view property, Vec4 value) { FindOrAdd(property, value).numbers = value; }

void Material::SetColor(std::string_view property, Color value) {
  SetVector(property, {value.r, value.g, value.b, value.a});
}

// A new entry starts at scale 1 and offset 0. Replacing a texture leaves the placement that was
// set before.
void Material::SetTexture(std::string_view property, std::shared_ptr<Texture> texture) {
  FindOrAdd(property, kWholeTexture).texture = std::move(texture);
}

// May come before `SetTexture`: the entry then waits with a null texture. The offset in z and w
// isn't touched.
void Material::SetTextureScale(std::string_view property, Vec2 scale) {
  Vec4& placement = FindOrAdd(property, kWholeTexture).numbers;
  placement.x = scale.x;
  placement.y = scale.y;
}

void Material::SetTextureOffset(std::string_view property, Vec2 offset) {
  Vec4& placement = FindOrAdd(property, kWholeTexture).numbers;
  placement.z = offset.x;
  placement.w = offset.y;
}

float Material::GetFloat(std::string_view property) const { return GetVector(property).x; }

// A set value wins even if the shader lacks the property. Only when nothing was set is the shader
// asked, which may load it.
Vec4 Material::GetVector(std::string_view property) const {
  if (const Value* value = Find(property)) return value->numbers;
  const Shader::Property* declared = GetShader() ? shader->FindProperty(property) : nullptr;
  return declared ? declared->initial : Vec4{0, 0, 0, 0};
}

Color Material::GetColor(std::string_view property) const {
  const Vec4 value = GetVector(property);
  return {value.x, value.y, value.z, value.w};
}

std::shared_ptr<Texture> Material::GetTexture(std::string_view property) const {
  const Value* value = Find(property);
  return value ? value->texture : nullptr;
}

// Unlike `GetVector` this doesn't ask the shader: a texture that was never placed has scale (1, 1)
// and offset (0, 0), not zeros.
Vec4 Material::TexturePlacement(std::string_view property) const {
  const Value* value = Find(property);
  return value ? value->numbers : kWholeTexture;
}

Vec2 Material::GetTextureScale(std::string_view property) const {
  const Vec4 placement = TexturePlacement(property);
  return {placement.x, placement.y};
}

Vec2 Material::GetTextureOffset(std::string_view property) const {
  const Vec4 placement = TexturePlacement(property);
  return {placement.z, placement.w};
}
