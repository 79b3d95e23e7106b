/*
 * Compiles a vertex and a fragment source and links them into one program, throwing when either
 * step fails.
 */
#include "engine/Shader.h"

namespace engine {
namespace {

GLuint Compile(GLenum kind, const char* source) {
  GLuint shader = glCreateShader(kind);
  // The version has to come first, so a source must not bring its own. Fragment shaders in ES have
  // no default precision for floats.
  const char* parts[] = {
      "#version 300 es\nprecision highp float;\nprecision highp sampler2DArray;\n"
      "precision highp sampler2DShadow;\n",
      source};
  glShaderSource(shader, 2, parts, nullptr);
  glCompileShader(shader);
  GLint fine;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
  if (fine) return shader;
  char words[2000] = "";
  glGetShaderInfoLog(shader, sizeof words, nullptr, words);
  throw std::runtime_error(fmt::format("a shader doesn't compile: {}", words));
}

}  // namespace

Shader::Shader(const char* vertex, const char* fragment) : program(glCreateProgram()) {
  for (GLuint part : {Compile(GL_VERTEX_SHADER, vertex), Compile(GL_FRAGMENT_SHADER, fragment)}) {
    glAttachShader(program, part);
    // Only marks it: an attached shader lives as long as its program needs it.
    glDeleteShader(part);
  }
  glLinkProgram(program);
  GLint fine;
  glGetProgramiv(program, GL_LINK_STATUS, &fine);
  if (!fine) throw std::runtime_error("a shader doesn't link");
}

}  // namespace engine
