#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Describe.h"
#include "engine/base/Math.h"

class Shader;
class Texture;

// The name of a shader (a file in content/shaders, whose README lists them and their properties) with values for its
// properties. Copy it to get one of your own. Colours are given as they look on the screen.
class Material : public Asset {
 public:
  explicit Material(std::string shaderName = "Lit");

  // "Materials/<surface>" for the surfaces that models name ("palette", "glass", "glow", "lens", "shadow"), or a
  // "material" of the resource table: its picture, unlit and blended.
  static std::shared_ptr<Material> Load(const std::string& path);
  // The one material that all models share for a surface, so that they can be drawn together. Any name that is not
  // listed above is lit like "palette".
  static std::shared_ptr<Material> ForSurface(std::string_view surface);

  std::string name;
  int order = 0;              // among blended things, a higher one is drawn later whatever its distance
  bool twoSided = false;      // even if the shader culls back faces
  bool throughWalls = false;  // even if the shader tests depth
  bool sparesPeople = false;  // a veil that would make those behind it look transparent

  const std::string& ShaderName() const { return shaderName; }
  // The values stay, also those that the new shader doesn't have.
  void SetShader(std::string_view newShaderName);
  // Read on first use; none if its file is missing.
  Shader* GetShader() const;

  // Whether the shader has it.
  bool HasProperty(std::string_view property) const;

  void SetFloat(std::string_view property, float value);
  void SetVector(std::string_view property, Vec4 value);
  void SetColor(std::string_view property, Color value);
  void SetTexture(std::string_view property, std::shared_ptr<Texture> texture);
  void SetTextureScale(std::string_view property, Vec2 scale);
  void SetTextureOffset(std::string_view property, Vec2 offset);

  // What was set, else the shader's default, else zero.
  float GetFloat(std::string_view property) const;
  Vec4 GetVector(std::string_view property) const;
  Color GetColor(std::string_view property) const;
  std::shared_ptr<Texture> GetTexture(std::string_view property) const;
  Vec2 GetTextureScale(std::string_view property) const;
  Vec2 GetTextureOffset(std::string_view property) const;

 private:
  struct Value {
    std::string property;
    Vec4 numbers;  // of a texture: scale in x and y, offset in z and w
    std::shared_ptr<Texture> texture;
  };

  const Value* Find(std::string_view property) const;
  Value& FindOrAdd(std::string_view property, Vec4 initial);
  Vec4 TexturePlacement(std::string_view property) const;

  std::string shaderName;
  mutable std::shared_ptr<Shader> shader;
  std::vector<Value> values;
};
