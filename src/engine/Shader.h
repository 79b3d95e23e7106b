#pragma once
#include <epoxy/gl.h>

#include <optional>

#include "engine/Math.h"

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

/// A value of the program that is in use. The graphics card is told of it when it changes.
template <class T>
class Uniform {
 public:
  Uniform(const Shader& shader, const char* name) : place(shader[name]) {}
  void operator()(const T& value) const {
    if (told != value) Tell(place, *(told = value));
  }

 private:
  static void Tell(GLint place, int v) { glUniform1i(place, v); }
  static void Tell(GLint place, float v) { glUniform1f(place, v); }
  static void Tell(GLint place, Vector2 v) { glUniform2f(place, v.x, v.y); }
  static void Tell(GLint place, Vector3 v) { glUniform3f(place, v.x, v.y, v.z); }
  static void Tell(GLint place, Color v) { glUniform4f(place, v.r, v.g, v.b, v.a); }
  static void Tell(GLint place, const Vector4& v) { glUniform4fv(place, 1, v.data()); }
  static void Tell(GLint place, const std::array<float, 16>& v) { glUniformMatrix4fv(place, 1, false, v.data()); }
  static void Tell(GLint place, const std::array<Vector3, 4>& v) { glUniformMatrix4x3fv(place, 1, false, &v[0].x); }
  static void Tell(GLint place, const std::array<Color, 4>& v) { glUniform4fv(place, 4, &v[0].r); }
  GLint place;
  mutable std::optional<T> told;
};

}  // namespace engine
