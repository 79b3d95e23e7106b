#include "engine/Texture.h"

#include <epoxy/gl.h>

namespace engine {
namespace {

std::vector<const RenderTexture*> targets;  // the innermost last

void BindTarget() { glBindFramebuffer(GL_FRAMEBUFFER, targets.empty() ? 0 : targets.back()->framebufferHandle()); }

/// Colours multiplied by alpha, rows from the bottom: as everything is on the card.
std::vector<uint8_t> Prepared(const Bitmap& image) {
  std::vector<uint8_t> pixels(image.pixels.size());
  size_t row = size_t(image.width) * 4;
  for (int y = 0; y < image.height; ++y) {
    const uint8_t* from = &image.pixels[row * (image.height - 1 - y)];
    uint8_t* to = &pixels[row * y];
    for (size_t i = 0; i < row; ++i) to[i] = i % 4 == 3 ? from[i] : (from[i] * from[i | 3] + 127) / 255;
  }
  return pixels;
}

}  // namespace

Texture::Texture(Bitmap image) { Replace(std::move(image)); }
Texture::~Texture() {
  if (name) glDeleteTextures(1, &name);
}

void Texture::Replace(Bitmap image) {
  size = {image.width, image.height};
  waiting = std::move(image);
}

uint32_t Texture::handle() const {
  if (!name) {
    glGenTextures(1, &name);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  }
  if (auto image = std::exchange(waiting, {})) {
    glBindTexture(GL_TEXTURE_2D, name);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, size[0], size[1], 0, GL_RGBA, GL_UNSIGNED_BYTE, Prepared(*image).data());
    glGenerateMipmap(GL_TEXTURE_2D);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  }
  return name;
}

RenderTexture::RenderTexture(int width, int height) : Texture(std::max(width, 1), std::max(height, 1)) {}

RenderTexture::~RenderTexture() {
  if (!framebuffer) return;
  glDeleteFramebuffers(1, &framebuffer);
  glDeleteRenderbuffers(1, &depth);
}

uint32_t RenderTexture::framebufferHandle() const {
  if (framebuffer) return framebuffer;
  glBindTexture(GL_TEXTURE_2D, handle());
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width(), height());
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glGenRenderbuffers(1, &depth);
  glBindRenderbuffer(GL_RENDERBUFFER, depth);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, width(), height());
  glGenFramebuffers(1, &framebuffer);
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle(), 0);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
  return framebuffer;
}

void RenderTexture::Begin() const {
  targets.push_back(this);
  BindTarget();
  glViewport(0, 0, width(), height());
}

void RenderTexture::End() {
  targets.pop_back();
  BindTarget();
  if (!targets.empty()) glViewport(0, 0, targets.back()->width(), targets.back()->height());
}

Bitmap RenderTexture::Read() const {
  Begin();
  Bitmap image(width(), height());
  std::vector<uint8_t> rows(image.pixels.size());
  glReadPixels(0, 0, width(), height(), GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
  End();
  size_t row = size_t(width()) * 4;
  for (int y = 0; y < height(); ++y) memcpy(&image.pixels[row * y], &rows[row * (height() - 1 - y)], row);
  return image;
}

}  // namespace engine
