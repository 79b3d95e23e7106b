#include "engine/File.h"
#include "engine/PictureFile.h"
#include "localworld/bundles/Figures.h"

namespace localworld {

static bool IsOpaque(const Bitmap& picture) {
  for (size_t i = 3; i < picture.pixels.size(); i += 4) {
    if (picture.pixels[i] < 255) return false;
  }
  return true;
}

MadeBundle MakePicture(const std::string& path) {
  auto picture = Bitmap::Load(fmt::format("localworld/web/{}.png", path));
  if (!picture) return {};
  std::string name = path.substr(path.rfind('/') + 1);
  Package package;
  if (IsOpaque(*picture)) {
    package.Add("picture.jpg", ToJpeg(*picture));  // it is read three times as fast
  } else {
    package.AddPicture("picture", *picture);
  }
  package.Template(name, fmt::format("<object name=\"{}\"><Image sprite=\"picture\"/></object>", name));
  return package.Finish();
}

}  // namespace localworld
