#pragma once

#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Math.h"
#include "engine/render/gl/GlObject.h"

namespace gl {

// A linked pair of shaders. Both stages stand in one text, under `#ifdef VERTEX` and `#ifdef FRAGMENT`; version and
// precision are put before it. One that fails to build logs why, tests false and ignores all calls.
class Program {
 public:
  Program() = default;
  // `defines` is put before the text: "#define SKINNED\n".
  Program(std::string_view name, std::string_view source, std::string_view defines = {});
  // Builds content/shaders/<name>.glsl, with the files that it includes.
  static Program FromFile(std::string_view name, std::string_view defines = {});

  explicit operator bool() const { return static_cast<bool>(object); }
  unsigned Id() const { return object.Id(); }
  void Use() const;

  // For the program in use. A uniform that it doesn't have is passed over.
  void Set(std::string_view uniform, int value) const;
  void Set(std::string_view uniform, float value) const;
  void Set(std::string_view uniform, Vec2 value) const;
  void Set(std::string_view uniform, Vec3 value) const;
  void Set(std::string_view uniform, Vec4 value) const;
  void Set(std::string_view uniform, const Mat4& value) const;
  void Set(std::string_view uniform, std::span<const Vec4> values) const;

 private:
  int LocationOf(std::string_view uniform) const;

  Object object;
  std::vector<std::pair<std::string, int>> locations;
};

// The text of content/shaders/<name>.glsl with every `#include "File.glsl"` put in; empty, and logged, if it is
// missing.
std::string ReadShaderSource(std::string_view name);

}  // namespace gl
