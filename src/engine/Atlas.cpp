#include "engine/Atlas.h"

#include <epoxy/gl.h>

namespace engine {
namespace {

constexpr int keptLayers = 4;  // 16 MB each; a single frame may use more

struct Shelf {
  int layer, y, height, used;
};
struct Waiting {
  AtlasPlace place;
  int width, height;
  std::vector<uint32_t> pixels;
};
std::vector<Shelf> shelves;
std::vector<int> layers;  // how far each is filled
std::vector<Waiting> waiting;
uint32_t currentVersion = 1;
GLuint texture = 0;
int textureLayers = 0;

Shelf& NewShelf(int height) {
  height = std::min((height + 7) / 8 * 8, Atlas::side);
  auto layer = std::ranges::find_if(layers, [&](int filled) { return filled + height <= Atlas::side; });
  if (layer == layers.end()) layer = layers.insert(layer, 0);
  shelves.push_back({static_cast<int>(layer - layers.begin()), *layer, height, 0});
  *layer += height;
  return shelves.back();
}

/// The lowest shelf that is high enough, unless it would waste more than a quarter.
Shelf& FindShelf(int width, int height) {
  Shelf* best = nullptr;
  for (Shelf& shelf : shelves) {
    if (shelf.height < height || shelf.height > height * 5 / 4 + 8 || shelf.used + width > Atlas::side) continue;
    if (!best || shelf.height < best->height) best = &shelf;
  }
  return best ? *best : NewShelf(height);
}

GLuint MakeTexture(int count) {
  GLuint made;
  glGenTextures(1, &made);
  glBindTexture(GL_TEXTURE_2D_ARRAY, made);
  glTexStorage3D(GL_TEXTURE_2D_ARRAY, 1, GL_RGBA8, Atlas::side, Atlas::side, count);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  return made;
}

/// Leaves the larger texture bound, with everything that was in the old one.
void Grow(int count) {
  GLuint larger = MakeTexture(count);
  if (texture) {
    GLint before;
    GLuint reader;
    glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &reader);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, reader);
    for (int layer = 0; layer < textureLayers; ++layer) {
      glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, texture, 0, layer);
      glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, 0, 0, layer, 0, 0, Atlas::side, Atlas::side);
    }
    glBindFramebuffer(GL_READ_FRAMEBUFFER, before);
    glDeleteFramebuffers(1, &reader);
    glDeleteTextures(1, &texture);
  }
  texture = larger;
  textureLayers = count;
}

/// With a margin that repeats the edge, so that nothing of a neighbour shows when the sprite is stretched.
std::vector<uint32_t> WithMargin(const Bitmap& image) {
  size_t width = image.width, wide = width + 2, height = image.height;
  std::vector<uint32_t> pixels(wide * (height + 2));
  for (size_t y = 0; y < height; ++y) {
    const uint8_t* from = &image.pixels[y * width * 4];
    uint32_t* to = &pixels[(y + 1) * wide + 1];
    for (size_t x = 0; x < width; ++x) {
      const uint8_t* p = from + x * 4;
      auto scaled = [&](int i) { return (p[i] * uint32_t{p[3]} + 127) / 255; };
      to[x] = scaled(0) | scaled(1) << 8 | scaled(2) << 16 | uint32_t{p[3]} << 24;
    }
    to[-1] = to[0], to[width] = to[width - 1];
  }
  std::copy_n(&pixels[wide], wide, &pixels[0]);
  std::copy_n(&pixels[height * wide], wide, &pixels[(height + 1) * wide]);
  return pixels;
}

}  // namespace

AtlasPlace Atlas::Add(int width, int height, std::vector<uint32_t> pixels) {
  if (width > side || height > side) throw std::length_error(fmt::format("{}x{} is too large a sprite", width, height));
  Shelf& shelf = FindShelf(width, height);
  AtlasPlace place{currentVersion, uint16_t(shelf.layer), uint16_t(shelf.used), uint16_t(shelf.y)};
  shelf.used += width;
  waiting.push_back({place, width, height, std::move(pixels)});
  return place;
}

const AtlasPlace& Atlas::Of(const Sprite& sprite) {
  if (sprite.place.version != currentVersion) {
    const Bitmap& image = sprite.pixels;
    sprite.place = Add(image.width + 2, image.height + 2, WithMargin(image));
    ++sprite.place.x;
    ++sprite.place.y;
  }
  return sprite.place;
}

uint32_t Atlas::version() { return currentVersion; }

uint32_t Atlas::TidiedVersion() {
  static uint64_t asked = 0;
  if (std::exchange(asked, frameClock.frame) != frameClock.frame && layers.size() > keptLayers) {
    ++currentVersion;
    shelves.clear();
    layers.clear();
    waiting.clear();
  }
  return currentVersion;
}

void Atlas::Bind() {
  int needed = std::max<int>(layers.size(), 1);
  glActiveTexture(GL_TEXTURE0);
  glBindTexture(GL_TEXTURE_2D_ARRAY, texture);
  if (needed > textureLayers) Grow(needed);
  for (Waiting& part : waiting) {
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, 0, part.place.x, part.place.y, part.place.layer, part.width, part.height, 1,
                    GL_RGBA, GL_UNSIGNED_BYTE, part.pixels.data());
  }
  waiting.clear();
}

}  // namespace engine
