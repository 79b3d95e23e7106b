#include "engine/Texture.h"

#include <epoxy/gl.h>

namespace engine {
namespace {

std::vector<const RenderTexture*> targets;  // the innermost last

/// Colours multiplied by alpha, rows from the bottom: as everything is on the card.
std::vector<uint8_t> Prepared(const Bitmap& image) {
  std::vector<uint8_t> pixels(image.pixels.size());
  size_t row = size_t(image.width) * 4;
  for (int y = 0; y < image.height; ++y) {
    memcpy(&pixels[row * y], &image.pixels[row * (image.height - 1 - y)], row);
  }
  for (size_t i = 0; i < pixels.size(); i += 4) {
    uint32_t alpha = pixels[i + 3];
    if (alpha == 255) continue;
    for (size_t c = i; c < i + 3; ++c) pixels[c] = (pixels[c] * alpha + 127) / 255;
  }
  return pixels;
}

/// Leaves it bound.
uint32_t MakeTexture(std::array<int, 2> size, int levels) {
  uint32_t made;
  glGenTextures(1, &made);
  glBindTexture(GL_TEXTURE_2D, made);
  glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, size[0], size[1]);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
  return made;
}

}  // namespace

Texture::Texture(Bitmap bitmap) { Replace(std::move(bitmap)); }
Texture::~Texture() {
  if (name) glDeleteTextures(1, &name);
}

void Texture::Replace(Bitmap bitmap) {
  if (bitmap.pixels.empty()) bitmap = Bitmap(1, 1);
  size = {bitmap.width, bitmap.height};
  waiting = std::move(bitmap);
}

uint32_t Texture::handle() const {
  if (auto bitmap = std::exchange(waiting, {})) {
    if (name) glDeleteTextures(1, &name);
    name = MakeTexture(size, std::bit_width(unsigned(std::max(size[0], size[1]))));
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, size[0], size[1], GL_RGBA, GL_UNSIGNED_BYTE, Prepared(*bitmap).data());
    glGenerateMipmap(GL_TEXTURE_2D);
  } else if (!name) {
    name = MakeTexture(size, 1);
  }
  return name;
}

Bitmap Texture::Read() const {
  if (waiting) return *waiting;
  Bitmap bitmap(width(), height());
  std::vector<uint8_t> rows(bitmap.pixels.size());
  GLint before;
  glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &before);
  uint32_t reader;
  glGenFramebuffers(1, &reader);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, reader);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle(), 0);
  glReadPixels(0, 0, width(), height(), GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
  glBindFramebuffer(GL_READ_FRAMEBUFFER, before);
  glDeleteFramebuffers(1, &reader);
  size_t row = size_t(width()) * 4;
  for (int y = 0; y < height(); ++y) memcpy(&bitmap.pixels[row * y], &rows[row * (height() - 1 - y)], row);
  return bitmap;
}

RenderTexture::RenderTexture(int width, int height, int samples)
    : Texture(std::max(width, 1), std::max(height, 1)), samples(samples) {}

RenderTexture::~RenderTexture() {
  if (!own) return;
  glDeleteFramebuffers(1, &own);
  if (sampled) glDeleteFramebuffers(1, &sampled);
  glDeleteRenderbuffers(2, buffers);
}

void RenderTexture::Create() const {
  if (own) return;
  glBindTexture(GL_TEXTURE_2D, handle());
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glGenFramebuffers(1, &own);
  glBindFramebuffer(GL_FRAMEBUFFER, own);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle(), 0);

  GLint most;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  int count = std::min(samples, most);
  glGenRenderbuffers(2, buffers);
  auto attach = [&](uint32_t buffer, GLenum place, GLenum format) {
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, count > 1 ? count : 0, format, width(), height());
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
  };
  if (count > 1) {
    glGenFramebuffers(1, &sampled);
    glBindFramebuffer(GL_FRAMEBUFFER, sampled);
    attach(buffers[0], GL_COLOR_ATTACHMENT0, GL_RGBA8);
  }
  attach(buffers[1], GL_DEPTH_ATTACHMENT, GL_DEPTH_COMPONENT24);
}

void RenderTexture::BindInnermost() {
  if (targets.empty()) return;  // whoever draws next begins a target of its own
  const RenderTexture& target = *targets.back();
  glBindFramebuffer(GL_FRAMEBUFFER, target.sampled ? target.sampled : target.own);
  glViewport(0, 0, target.width(), target.height());
}

void RenderTexture::Begin() const {
  Create();
  targets.push_back(this);
  BindInnermost();
}

void RenderTexture::End() {
  const RenderTexture& done = *targets.back();
  targets.pop_back();
  if (done.sampled) {
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, done.own);
    glBlitFramebuffer(0, 0, done.width(), done.height(), 0, 0, done.width(), done.height(), GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
  }
  BindInnermost();
}

void RenderTexture::CopyTo(uint32_t framebuffer, int toWidth, int toHeight) const {
  Create();
  glBindFramebuffer(GL_READ_FRAMEBUFFER, own);
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, framebuffer);
  glBlitFramebuffer(0, 0, width(), height(), 0, 0, toWidth, toHeight, GL_COLOR_BUFFER_BIT, GL_LINEAR);
  BindInnermost();
}

std::shared_ptr<RenderTexture> RenderTexture::Blurred() const {
  std::shared_ptr<RenderTexture> soft;
  for (float factor : {0.5f, 0.5f, 0.5f, 0.5f, 2.f, 2.f}) {  // halving averages, doubling smooths
    const RenderTexture& from = soft ? *soft : *this;
    auto to = std::make_shared<RenderTexture>(from.width() * factor, from.height() * factor);
    to->Create();
    from.CopyTo(to->own, to->width(), to->height());
    soft = to;
  }
  return soft;
}

}  // namespace engine
