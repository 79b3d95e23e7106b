#pragma once
#include <epoxy/gl.h>

namespace engine {

/// A program for the graphics card. Only the engine's drawing includes this.
class Shader {
 public:
  /// Throws with the compiler's words when a source is wrong.
  Shader(const char* vertex, const char* fragment);
  void Use() const { glUseProgram(program); }
  GLint operator[](const char* uniform) const { return glGetUniformLocation(program, uniform); }

 private:
  GLuint program;
};

}  // namespace engine
