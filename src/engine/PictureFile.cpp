#include "engine/PictureFile.h"

#include <turbojpeg.h>

namespace engine {

std::optional<Bitmap> ReadPicture(std::span<const uint8_t> file) {
  if (file.size() < 2 || file[0] != 0xff || file[1] != 0xd8) return Bitmap::FromPng(file);
  constexpr int largest = 8192;  // a small file may claim any size
  std::unique_ptr<void, int (*)(tjhandle)> reader(tjInitDecompress(), tjDestroy);
  int width, height, sampling, colors;
  if (tjDecompressHeader3(reader.get(), file.data(), file.size(), &width, &height, &sampling, &colors) != 0) return {};
  if (width > largest || height > largest) return {};
  Bitmap picture(width, height);
  bool whole =
      tjDecompress2(reader.get(), file.data(), file.size(), picture.pixels.data(), width, 0, height, TJPF_RGBA, 0) == 0;
  return whole ? std::optional(std::move(picture)) : std::nullopt;
}

}  // namespace engine
