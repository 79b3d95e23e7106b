#include <fstream>

#include "localworld/bundles/Figures.h"

namespace localworld {

MadeBundle MakePicture(const std::string& path) {
  std::ifstream file(fmt::format("localworld/web/{}.png", path), std::ios::binary);
  if (!file) return {};
  std::string name = path.substr(path.rfind('/') + 1);
  Package package;
  package.Add("picture.png", std::vector<uint8_t>(std::istreambuf_iterator<char>(file), {}));
  package.Template(name, fmt::format("<object name=\"{}\"><Image sprite=\"picture\"/></object>", name));
  return package.Finish();
}

}  // namespace localworld
