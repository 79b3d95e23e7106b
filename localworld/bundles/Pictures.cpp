#include "engine/File.h"
#include "localworld/bundles/Figures.h"

namespace localworld {

MadeBundle MakePicture(const std::string& path) {
  auto file = ReadFile(fmt::format("localworld/web/{}.png", path));
  if (!file) return {};
  std::string name = path.substr(path.rfind('/') + 1);
  Package package;
  package.Add("picture.png", *file);
  package.Template(name, fmt::format("<object name=\"{}\"><Image sprite=\"picture\"/></object>", name));
  return package.Finish();
}

}  // namespace localworld
