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

RenderTexture::RenderTexture(int width, int height) : Texture(std::max(width, 1), std::max(height, 1)) {}

RenderTexture::~RenderTexture() {
  if (!framebuffer) return;
  glDeleteFramebuffers(1, &framebuffer);
  glDeleteRenderbuffers(1, &depth);
}

uint32_t RenderTexture::framebufferHandle() const {
  if (framebuffer) return framebuffer;
  glBindTexture(GL_TEXTURE_2D, handle());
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

std::shared_ptr<RenderTexture> RenderTexture::Blurred() const {
  std::shared_ptr<RenderTexture> soft;
  auto resize = [&](float factor) {
    const RenderTexture& from = soft ? *soft : *this;
    auto to = std::make_shared<RenderTexture>(from.width() * factor, from.height() * factor);
    uint32_t source = from.framebufferHandle(), goal = to->framebufferHandle();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, source);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, goal);
    glBlitFramebuffer(0, 0, from.width(), from.height(), 0, 0, to->width(), to->height(), GL_COLOR_BUFFER_BIT,
                      GL_LINEAR);
    soft = to;
  };
  for (float factor : {0.5f, 0.5f, 0.5f, 0.5f, 2.f, 2.f}) resize(factor);  // halving averages, doubling smooths
  BindTarget();
  return soft;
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
