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
  RenderTexture(int width, int height);
  ~RenderTexture() override;
  /// Everything drawn until `End` lands here. Calls may be nested.
  void Begin() const;
  static void End();
  Bitmap Read() const;
  /// A soft copy as it is now, such as the scene behind a dialog.
  std::shared_ptr<RenderTexture> Blurred() const;
  uint32_t framebufferHandle() const;  ///< only the engine's drawing needs it

 private:
  mutable uint32_t framebuffer = 0, depth = 0;
};

}  // namespace engine
