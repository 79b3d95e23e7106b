/*
 * Keeps a list of the enabled cameras, converts points between world, viewport and pixels, and
 * draws a camera's picture. The conversions go through screenPart(), so they follow the present
 * size of the target or window. view() brings a point in front of the camera, and projection()
 * scales it to the range from -1 to 1. Draw() sets up the viewport and scissor, clears, hands over
 * to Renderer, and raises `drawn` before the target ends.
 */
#include "engine/Camera.h"

#include <epoxy/gl.h>

#include "engine/Mesh.h"
#include "engine/Window.h"

namespace engine {
namespace {

std::vector<Camera*> cameras;

}  // namespace

Camera* Camera::main() {
  auto found = std::ranges::find_if(cameras, [](Camera* camera) { return camera->object().tag == "MainCamera"; });
  return found == cameras.end() ? nullptr : *found;
}

const std::vector<Camera*>& Camera::all() {
  static std::vector<Camera*> sorted;  // asked for in every frame, so it keeps its memory
  sorted.clear();
  for (Camera* camera : cameras) {
    // Equal depths keep the order in which they were enabled: depths 0, 1, 0 come out as the
    // first, the third, the second.
    sorted.insert(std::ranges::upper_bound(sorted, camera->depth, {}, &Camera::depth), camera);
  }
  return sorted;
}

void Camera::OnEnabled() { cameras.push_back(this); }
void Camera::OnDisabled() { std::erase(cameras, this); }

Rect Camera::screenPart() const {
  Vector2 whole = target ? Vector2{float(target->width()), float(target->height())}
                         : Vector2{float(Window::width()), float(Window::height())};
  return {viewport.x * whole.x, viewport.y * whole.y, viewport.width * whole.x, viewport.height * whole.y};
}

Matrix Camera::view() const { return Matrix::Place(object().position(), object().rotation(), {1, 1, 1}).Inverse(); }

Matrix Camera::projection() const {
  Rect part = screenPart();
  float aspect = part.width / part.height;
  if (!orthographic) return Matrix::Perspective(fieldOfView, aspect, nearest, farthest);
  float width = orthographicSize * aspect;
  return Matrix::Orthographic(-width, width, -orthographicSize, orthographicSize, nearest, farthest);
}

Vector3 Camera::WorldToViewport(Vector3 point) const {
  Vector3 seen = view().Point(point);
  Matrix lens = projection();
  // The perspective division is done here, by the distance. A point in the camera's own plane has
  // distance 0 and is left undivided.
  float depth = orthographic || seen.z == 0 ? 1 : seen.z;
  return {(lens.Point(seen).x / depth + 1) / 2, (lens.Point(seen).y / depth + 1) / 2, seen.z};
}

Vector3 Camera::WorldToScreen(Vector3 point) const {
  Vector3 p = WorldToViewport(point);
  Rect part = screenPart();
  return {part.x + p.x * part.width, part.y + p.y * part.height, p.z};
}

Vector3 Camera::ScreenToWorld(Vector3 point) const {
  Rect part = screenPart();
  Matrix lens = projection();
  float depth = orthographic ? 1 : point.z;
  // Undoes WorldToViewport: in a part 800 pixels wide that starts at 0, x = 600 becomes 0.5, and 5
  // at distance 10.
  float x = ((point.x - part.x) / part.width * 2 - 1) * depth, y = ((point.y - part.y) / part.height * 2 - 1) * depth;
  return view().Inverse().Point({x / lens.m[0], y / lens.m[5], point.z});
}

Ray Camera::ScreenRay(Vector2 point) const {
  Vector3 from = ScreenToWorld({point.x, point.y, nearest});
  return {from, (ScreenToWorld({point.x, point.y, farthest}) - from).normalized()};
}

void Camera::Prepare() {
  Renderer::prepared(*this);
  Renderer::DrawShadows(*this);
}

void Camera::Draw() {
  // Shadows and mirrors use targets of their own, so they must be finished before this one begins.
  if (target) Prepare(), target->Begin();
  Rect part = screenPart();
  glViewport(part.x, part.y, part.width, part.height);
  glEnable(GL_SCISSOR_TEST);
  Rect needed = Renderer::neededPart;
  // One more pixel makes up for the fraction lost in whole numbers: a width of 100.5 gives 101.
  glScissor(part.x + needed.x * part.width, part.y + needed.y * part.height, needed.width * part.width + 1,
            needed.height * part.height + 1);
  // glClear leaves the depth buffer alone while its mask is off. It also keeps to the scissor,
  // which spares the pictures of other cameras beside this one.
  glDepthMask(true);
  if (clear == Clear::Color) {
    glClearColor(background.r * background.a, background.g * background.a, background.b * background.a, background.a);
  }
  if (clear != Clear::Nothing) glClear((clear == Clear::Color ? GL_COLOR_BUFFER_BIT : 0) | GL_DEPTH_BUFFER_BIT);
  Renderer::DrawAll(*this);
  drawn();
  glDisable(GL_SCISSOR_TEST);
  if (target) RenderTexture::End();
}

}  // namespace engine
