/*
 * Looks a landscape up by name in five families, the first match winning, lets its own fill
 * furnish a map and packs it; an unknown name gives an empty bundle.
 */
#include "localworld/bundles/Map.h"

namespace localworld {

const Landscape* LandscapeOf(const std::string& name) {
  for (auto* family : {&Outdoors(), &Halls(), &Dungeons(), &Depths(), &Towers()}) {
    if (auto found = family->find(name); found != family->end()) return &found->second;
  }
  return nullptr;
}

MadeBundle MakeMap(const std::string& asset) {
  auto* landscape = LandscapeOf(WithoutLow(asset));
  if (!landscape) return {};
  Map map(*landscape);
  landscape->fill(map);
  return map.Finish(asset);
}

}  // namespace localworld
