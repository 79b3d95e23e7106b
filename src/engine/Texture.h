#pragma once
#include <memory>

#include "engine/Bitmap.h"

namespace engine {

/// A picture on the graphics card, sent there when it is first drawn. Kept by std::shared_ptr; lists that draw it
/// keep it too.
class Texture {
 public:
  explicit Texture(Bitmap bitmap);
  virtual ~Texture();
  Texture(const Texture&) = delete;
  int width() const { return size[0]; }
  int height() const { return size[1]; }
  /// Takes the place of the picture; the size may change.
  void Replace(Bitmap bitmap);
  Bitmap Read() const;
  uint32_t handle() const;  ///< only the engine's drawing needs it

 protected:
  Texture(int width, int height) : size{width, height} {}
  std::array<int, 2> size;
  mutable uint32_t name = 0;
  mutable std::optional<Bitmap> waiting;
};

/// A texture that cameras draw into.
class RenderTexture : public Texture {
 public:
  /// With several samples for each pixel, edges are smooth.
  RenderTexture(int width, int height, int samples = 1);
  ~RenderTexture() override;
  /// Everything drawn until `End` lands here. Calls may be nested.
  void Begin() const;
  static void End();

  /// A soft copy as it is now, such as the scene behind a dialog.
  std::shared_ptr<RenderTexture> Blurred() const;
  /// Stretched over a framebuffer of this size; 0 is the window's.
  void CopyTo(uint32_t framebuffer, int width, int height) const;

 private:
  void Create() const;
  static void BindInnermost();
  int samples;
  mutable uint32_t own = 0, sampled = 0,
                   buffers[2] = {};  // framebuffers: the texture's, and one that is drawn into first
};

}  // namespace engine
