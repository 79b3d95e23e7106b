#include "engine/Window.h"

#include <SDL.h>
#include <epoxy/gl.h>

#include "engine/Camera.h"
#include "engine/Http.h"
#include "engine/Mesh.h"
#include "engine/Texture.h"

namespace engine {
namespace {

// None of these is ever given back: drivers leak when their last context goes.
SDL_Window* window = nullptr;
RenderTexture* picture = nullptr;  // of the whole window, so that every frame can be read
bool memoryOnly = false;
bool isEarly = false;  // the frame began before a new picture is due
struct Shape {
  int width = 0, height = 0, notch = 0, samples = 1;
  float resolution = 1;
  bool operator==(const Shape&) const = default;
} shape;

[[noreturn]] void Fail(std::string_view what) { throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError())); }

void Apply(const Shape& wanted) {
  if (picture && wanted == shape) return;
  shape = wanted;
  delete picture;
  picture = new RenderTexture(shape.width * shape.resolution, shape.height * shape.resolution, shape.samples);
  Window::resized();
}

void DrawFrame() {
  auto& cameras = Camera::all();
  bool isCovered = Window::worldIsCovered();
  for (Camera* camera : cameras) {
    if (camera->target) {
      camera->Draw();
    } else if (!isCovered) {  // mirrors and shadows have targets of their own: they come before the picture
      camera->Prepare();
    }
  }
  picture->Begin();
  glDisable(GL_SCISSOR_TEST);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
  for (Camera* camera : cameras) {
    if (camera->target) continue;
    uint32_t seen = camera->cullingMask;
    if (isCovered) camera->cullingMask = 0;
    camera->Draw();
    camera->cullingMask = seen;
  }
  glViewport(0, 0, picture->width(), picture->height());
  Window::overlay();
  RenderTexture::End();
}

void Create(const Window::Options& options) {
  if (options.offscreen) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  if (SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER) != 0) Fail("nothing can be drawn here");
  memoryOnly = SDL_GetCurrentVideoDriver() == std::string_view("offscreen");
  if (memoryOnly && !options.offscreen) {
    throw std::runtime_error("there is no display to open a window on; --offscreen draws without one");
  }
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, options.width,
                            options.height, SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window) Fail("no window can be opened");
  if (!SDL_GL_CreateContext(window)) Fail("OpenGL ES 3 is missing");
  SDL_GL_SetSwapInterval(0);  // the start doesn't wait for the screen; then the player's option counts
  SDL_StopTextInput();
  static Subscription drawing = Loop::draw.Listen([] {
    if (!Window::unseen && !isEarly) DrawFrame();
  });
}

}  // namespace

void Window::Open(const Options& options) {
  if (!window) Create(options);
  Resize(options.width, options.height, options.notch);
}

bool Window::isOpen() { return picture; }
bool Window::offscreen() { return memoryOnly; }
int Window::width() { return picture ? picture->width() : 1280; }
int Window::height() { return picture ? picture->height() : 720; }
int Window::deviceWidth() { return picture ? shape.width : 1280; }
int Window::deviceHeight() { return picture ? shape.height : 720; }
const RenderTexture& Window::screen() { return *picture; }
void Window::Redraw() { DrawFrame(); }

Rect Window::safeArea() {
  float left = shape.notch * shape.resolution;
  return {left, 0, width() - left, float(height())};
}

void Window::Resize(int width, int height, int notch) {
  Shape wanted = shape;
  wanted.notch = notch;
  if (!memoryOnly) {
    SDL_SetWindowSize(window, width, height);
    SDL_GL_GetDrawableSize(window, &width, &height);
  }
  wanted.width = width, wanted.height = height;
  Apply(wanted);
}

void Window::DeviceResized() {
  Shape wanted = shape;
  SDL_GL_GetDrawableSize(window, &wanted.width, &wanted.height);
  if (!memoryOnly) Apply(wanted);
}

void Window::resolution(float partOfDevice) {
  Shape wanted = shape;
  wanted.resolution = std::clamp(partOfDevice, 0.1f, 1.f);
  if (picture) Apply(wanted);
}

Vector2 Window::FromDevice(float x, float y) {
  int points[2];
  SDL_GetWindowSize(window, &points[0], &points[1]);
  return {x * width() / points[0], height() - y * height() / points[1]};
}

Vector2 Window::ToDevice(Vector2 pixels) {
  int points[2];
  SDL_GetWindowSize(window, &points[0], &points[1]);
  return {pixels.x * points[0] / width(), (height() - pixels.y) * points[1] / height()};
}

void Window::icon(const Bitmap& picture) {
  auto* pixels = const_cast<uint8_t*>(picture.pixels.data());  // they are only read
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(pixels, picture.width, picture.height, 32,
                                                            picture.width * 4, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

bool Window::fullScreen() { return SDL_GetWindowFlags(window) & SDL_WINDOW_FULLSCREEN_DESKTOP; }
void Window::fullScreen(bool on) { SDL_SetWindowFullscreen(window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0); }
void Window::verticalSync(bool on) { SDL_GL_SetSwapInterval(on); }
void Window::keepAwake(bool on) { on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver(); }

void Window::Present() {
  using Clock = std::chrono::steady_clock;
  constexpr auto quick = std::chrono::milliseconds(4);
  static Clock::time_point due;
  if (!isEarly && !memoryOnly && !unseen) {
    picture->CopyTo(0, shape.width, shape.height);
    SDL_GL_SwapWindow(window);
  }
  auto now = Clock::now();
  auto length = std::chrono::nanoseconds(frameRate > 0 ? 1'000'000'000 / frameRate : 0);
  if (!isEarly) due = std::clamp<Clock::time_point>(due + length, now, now + length);
  HttpRequest::Rest(QuickFrames::wanted() ? std::min<Clock::time_point>(due, now + quick) : due);
  isEarly = Clock::now() < due;
}

Bitmap Window::Read() {
  Bitmap image = picture->Read();
  for (size_t i = 3; i < image.pixels.size(); i += 4) image.pixels[i] = 255;
  return image;
}

}  // namespace engine
