/*
 * Builds programs from shader files that hold both stages in one text, and sets their uniforms by
 * name. `FromFile` reads the text with its includes put in; the constructor compiles it once for
 * each stage, links, and notes where the uniforms are. If a step fails, the program stays empty,
 * with an id of 0 and no locations. `Set` acts on the program in use, so `Use` has to come before
 * it.
 */
#include "engine/render/gl/Program.h"

#include <epoxy/gl.h>

#include <array>

#include "engine/base/Log.h"
#include "engine/storage/FileStore.h"

namespace gl {
namespace {

// Without a graphics card a picture that isn't `highp` costs more: each look at it is converted to half floats and
// back.
constexpr std::string_view kPreamble =
    "#version 300 es\n"
    "precision highp float;\n"
    "precision highp sampler2D;\n"
    "precision highp samplerCube;\n"
    "precision highp sampler2DShadow;\n"
    "precision highp sampler2DArrayShadow;\n";
constexpr std::string_view kInclude = "#include \"";
// Files at depths 0 to 7 are read. This is also what ends a circle of includes.
constexpr int kDeepestInclude = 8;
constexpr int kLongestLog = 2048;
constexpr int kLongestName = 128;

bool AttachStage(GLuint program, GLenum stage, std::string_view name, std::string_view body) {
  // The preamble goes first because `#version` must precede everything else in a shader. The
  // stage's define follows, so that the body can choose its part with it.
  std::string text(kPreamble);
  text += stage == GL_VERTEX_SHADER ? "#define VERTEX\n" : "#define FRAGMENT\n";
  text += body;

  const GLuint shader = glCreateShader(stage);
  const char* start = text.c_str();
  glShaderSource(shader, 1, &start, nullptr);
  glCompileShader(shader);
  GLint compiled = GL_FALSE;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
  if (!compiled) {
    // Zeroed, so that it reads as an empty text if the driver writes nothing.
    std::array<char, kLongestLog> log{};
    glGetShaderInfoLog(shader, kLongestLog, nullptr, log.data());
    Log::Error("Shader {0} does not compile: {1}", name, log.data());
  }
  glAttachShader(program, shader);
  // Only marks the shader: it lives on while attached, and goes once `Link` detaches it or the
  // program is deleted.
  glDeleteShader(shader);
  return compiled;
}

// Detaches the stages whether or not linking worked; a linked program no longer needs them.
bool Link(GLuint program, std::string_view name) {
  glLinkProgram(program);
  std::array<GLuint, 2> stages{};
  GLsizei count = 0;
  glGetAttachedShaders(program, stages.size(), &count, stages.data());
  for (GLsizei i = 0; i < count; ++i) glDetachShader(program, stages[i]);  // or the driver would keep their texts
  GLint linked = GL_FALSE;
  glGetProgramiv(program, GL_LINK_STATUS, &linked);
  if (!linked) {
    std::array<char, kLongestLog> log{};
    glGetProgramInfoLog(program, kLongestLog, nullptr, log.data());
    Log::Error("Shader {0} does not link: {1}", name, log.data());
  }
  return linked;
}

std::optional<std::string> ReadWithIncludes(const std::string& file, int depth) {
  // Too great a depth and a file that can't be read both end up as `nullopt`, hence the two causes
  // in the message.
  std::optional<std::string> text = depth < kDeepestInclude ? Files().Read("shaders/" + file) : std::nullopt;
  if (!text) {
    Log::ErrorOnce("Shader file {0} is missing or includes itself", file);
    return std::nullopt;
  }
  // Searches again from the same place after each replacement, as the inserted text may be empty
  // or shorter than the directive. Its own includes have already been resolved by the recursion.
  for (std::size_t start = text->find(kInclude); start != std::string::npos; start = text->find(kInclude, start)) {
    const std::size_t nameStart = start + kInclude.size();
    // Without a closing quote `find` gives `npos`, which is cut to the last character. For
    // `#include "a.glsl"` at 0 the name runs from 10 to 16, and 17 characters are replaced, quote
    // included.
    const std::size_t nameEnd = std::min(text->find('"', nameStart), text->size() - 1);
    const std::optional<std::string> included =
        ReadWithIncludes(text->substr(nameStart, nameEnd - nameStart), depth + 1);
    // One failed include fails the whole text, so that no partial shader reaches the compiler.
    if (!included) return std::nullopt;
    text->replace(start, nameEnd + 1 - start, *included);
  }
  return text;
}

}  // namespace

Program::Program(std::string_view name, std::string_view source, std::string_view defines) {
  // Held in a local until everything has worked: on the early return its destructor deletes the
  // program and whatever is still attached. The checks stop at the first failure, so a broken
  // vertex stage keeps the fragment stage from being compiled.
  Object program = Object::Create(Kind::Program);
  const std::string body = std::string(defines).append(source);
  if (!AttachStage(program.Id(), GL_VERTEX_SHADER, name, body) ||
      !AttachStage(program.Id(), GL_FRAGMENT_SHADER, name, body) || !Link(program.Id(), name)) {
    return;
  }
  object = std::move(program);

  GLint count = 0;
  glGetProgramiv(Id(), GL_ACTIVE_UNIFORMS, &count);
  for (GLint index = 0; index < count; ++index) {
    std::array<char, kLongestName> buffer{};
    GLint size = 0;
    GLenum type = 0;
    glGetActiveUniform(Id(), index, kLongestName, nullptr, &size, &type, buffer.data());
    const std::string_view uniform = buffer.data();
    const GLint location = glGetUniformLocation(Id(), buffer.data());
    // Uniforms inside blocks are active but have no location, and are left out. An array is
    // reported as `name[0]` and stored as `name`; without a bracket, `find` gives `npos` and the
    // whole name is kept.
    if (location >= 0) locations.emplace_back(uniform.substr(0, uniform.find('[')), location);
  }
}

Program Program::FromFile(std::string_view name, std::string_view defines) {
  const std::string source = ReadShaderSource(name);
  return source.empty() ? Program() : Program(name, source, defines);
}

void Program::Use() const { glUseProgram(Id()); }

int Program::LocationOf(std::string_view uniform) const {
  for (const auto& [name, location] : locations) {
    if (name == uniform) return location;
  }
  // OpenGL silently ignores a location of -1, so setting a uniform that the shader lacks, or that
  // the compiler has dropped, does nothing.
  return -1;
}

void Program::Set(std::string_view uniform, int value) const { glUniform1i(LocationOf(uniform), value); }

void Program::Set(std::string_view uniform, float value) const { glUniform1f(LocationOf(uniform), value); }

// Passes the address of the first component, so the vector's floats must lie one after another;
// the same holds for the larger vectors.
void Program::Set(std::string_view uniform, Vec2 value) const { glUniform2fv(LocationOf(uniform), 1, &value.x); }

void Program::Set(std::string_view uniform, Vec3 value) const { glUniform3fv(LocationOf(uniform), 1, &value.x); }

void Program::Set(std::string_view uniform, Vec4 value) const { glUniform4fv(LocationOf(uniform), 1, &value.x); }

void Program::Set(std::string_view uniform, const Mat4& value) const {
  // `GL_FALSE` means no transposing: the data has to be column by column.
  glUniformMatrix4fv(LocationOf(uniform), 1, GL_FALSE, value.Data());
}

void Program::Set(std::string_view uniform, std::span<const Vec4> values) const {
  // An empty span has no first element to take the address of.
  if (!values.empty()) glUniform4fv(LocationOf(uniform), static_cast<GLsizei>(values.size()), &values[0].x);
}

std::string ReadShaderSource(std::string_view name) {
  // Failure becomes an empty text, which `FromFile` turns into an empty program.
  return ReadWithIncludes(std::string(name) + ".glsl", 0).value_or("");
}

}  // namespace gl
