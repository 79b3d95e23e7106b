#include "localworld/Terrain.h"

#include <queue>

#include "localworld/bundles/Map.h"

namespace localworld {

constexpr float shoulders = 0.5f;

Vector3 Terrain::Block::Seen(Vector3 place) const { return Quaternion::Euler({0, -turn, 0}) * (place - middle); }

float Terrain::Block::Reach() const { return std::hypot(size.x, size.z) / 2; }

bool Terrain::Block::Crosses(Vector3 from, Vector3 to, float more) const {
  float reach = Reach() + more;
  if (std::min(from.x, to.x) > middle.x + reach || std::max(from.x, to.x) < middle.x - reach) return false;
  if (std::min(from.z, to.z) > middle.z + reach || std::max(from.z, to.z) < middle.z - reach) return false;
  Vector3 a = Seen(from), way = Seen(to) - a;
  float enter = 0, leave = 1;
  for (auto [start, along, half] : {std::tuple(a.x, way.x, size.x / 2 + more), {a.z, way.z, size.z / 2 + more}}) {
    if (std::abs(along) < 1e-5f) {
      if (std::abs(start) > half) return false;
      continue;
    }
    float first = (-half - start) / along, second = (half - start) / along;
    enter = std::max(enter, std::min(first, second)), leave = std::min(leave, std::max(first, second));
  }
  return enter < leave;
}

const Terrain& Terrain::Of(const std::string& landscape) {
  static std::map<std::string, Terrain> known;
  auto found = known.find(landscape);
  if (found != known.end()) return found->second;
  auto* place = LandscapeOf(landscape.substr(landscape.rfind('/') + 1));
  if (!place) return known.try_emplace(landscape, 0.f, std::vector<Block>(), std::vector<Passage>()).first->second;
  Map map(*place);
  place->fill(map);
  return known.try_emplace(landscape, place->half, std::move(map.blocks), std::move(map.passages)).first->second;
}

Terrain::Terrain(float half, std::vector<Block> blocks, std::vector<Passage> passages)
    : passages(std::move(passages)), blocks(std::move(blocks)), across(static_cast<int>(half) * 2) {
  free.assign(static_cast<size_t>(across * across), true);
  for (const Block& block : this->blocks) {
    auto reach = static_cast<int>(block.Reach() + 2);
    for (int z = -reach; z <= reach; ++z) {
      for (int x = -reach; x <= reach; ++x) {
        Square square = SquareAt(block.middle + Vector3{static_cast<float>(x), 0, static_cast<float>(z)});
        if (square < 0) continue;
        Vector3 seen = block.Seen(MiddleOf(square));
        if (std::abs(seen.x) < block.size.x / 2 + shoulders && std::abs(seen.z) < block.size.z / 2 + shoulders)
          free[static_cast<size_t>(square)] = false;
      }
    }
  }
  constexpr Vector3 arrival{0, 0, -10};
  if (Square first = Nearest(arrival, free); first >= 0) Flood(first);
}

/// Everything that can be reached from here is open.
void Terrain::Flood(Square from) {
  constexpr float doorway = 1.3f;
  open.assign(free.size(), false);
  std::vector<Square> edge{from};
  while (!edge.empty()) {
    Square at = edge.back();
    edge.pop_back();
    auto index = static_cast<size_t>(at);
    Vector3 place = MiddleOf(at);
    if (open[index] || !free[index]) continue;
    if (std::ranges::any_of(passages, [&](auto& gap) { return Distance(gap.place, place) < doorway; })) continue;
    open[index] = true;
    if (at % across > 0) edge.push_back(at - 1);
    if (at % across + 1 < across) edge.push_back(at + 1);
    if (at >= across) edge.push_back(at - across);
    if (at + across < across * across) edge.push_back(at + across);
  }
}

Terrain::Square Terrain::SquareAt(Vector3 place) const {
  int x = static_cast<int>(std::floor(place.x)) + across / 2, z = static_cast<int>(std::floor(place.z)) + across / 2;
  return x < 0 || z < 0 || x >= across || z >= across ? -1 : z * across + x;
}

Vector3 Terrain::MiddleOf(Square square) const {
  return {static_cast<float>(square % across - across / 2) + 0.5f, 0,
          static_cast<float>(square / across - across / 2) + 0.5f};
}

Terrain::Square Terrain::Nearest(Vector3 place, const std::vector<bool>& kind) const {
  for (int ring = 0; ring < across; ++ring) {
    Square best = -1;
    for (int z = -ring; z <= ring; ++z) {
      for (int x = -ring; x <= ring; x += std::abs(z) == ring || ring == 0 ? 1 : 2 * ring) {
        Square square = SquareAt(place + Vector3{static_cast<float>(x), 0, static_cast<float>(z)});
        if (square < 0 || !kind[static_cast<size_t>(square)]) continue;
        if (best < 0 || Distance(MiddleOf(square), place) < Distance(MiddleOf(best), place)) best = square;
      }
    }
    if (best >= 0) return best;
  }
  return -1;
}

Vector3 Terrain::OutOfWalls(Vector3 place, float body) const {
  constexpr int corners = 3;  // out of one wall may lead into the next
  for (int i = 0; i < corners; ++i) {
    Vector3 before = place;
    for (const Block& block : blocks) {
      if (std::hypot(place.x - block.middle.x, place.z - block.middle.z) > block.Reach() + body) continue;
      Vector3 seen = block.Seen(place);
      float x = block.size.x / 2 + body - std::abs(seen.x), z = block.size.z / 2 + body - std::abs(seen.z);
      if (x <= 0 || z <= 0) continue;
      x < z ? seen.x += std::copysign(x, seen.x) : seen.z += std::copysign(z, seen.z);
      place = block.middle + Quaternion::Euler({0, block.turn, 0}) * seen;
    }
    if (place == before) break;
  }
  return place;
}

Vector3 Terrain::InTheOpen(Vector3 place) const {
  Square own = SquareAt(place);
  if (own >= 0 && open[static_cast<size_t>(own)] && OutOfWalls(place) == place) return place;
  Square near = Nearest(place, open);
  return near < 0 ? place : MiddleOf(near) + Vector3{0, place.y, 0};
}

bool Terrain::IsClear(Vector3 from, Vector3 to) const {
  constexpr float body = 0.35f;  // who stands at a wall isn't in it
  return std::ranges::none_of(blocks, [&](auto& block) { return block.Crosses(from, to, body); });
}

Vector3 Terrain::Carried(Vector3 from, Vector3 way) const {
  for (float part : {1.f, 0.75f, 0.5f, 0.25f}) {
    Vector3 place = OutOfWalls(from + way * part);
    if (Reaches(from, place)) return place;
  }
  return from;
}

Vector3 Terrain::Towards(Vector3 from, Vector3 to) const {
  if (IsClear(from, to)) return to;
  Square start = Nearest(from, free), end = Nearest(to, free);
  if (start < 0 || end < 0) return to;
  constexpr int patience = 4000;
  constexpr float unknown = 1e9f;
  struct Step {
    float length;
    Square square;
    bool operator<(const Step& other) const { return length > other.length; }
  };
  std::vector<float> lengths(free.size(), unknown);
  std::vector<Square> before(free.size(), -1);
  std::priority_queue<Step> steps;
  lengths[static_cast<size_t>(start)] = 0;
  steps.push({0, start});
  for (int tries = 0; !steps.empty() && steps.top().square != end; ++tries) {
    if (tries > patience) return to;
    Square at = steps.top().square;
    steps.pop();
    for (int side = 0; side < 9; ++side) {
      int x = side % 3 - 1, z = side / 3 - 1;
      auto isFree = [&](int dx, int dz) {
        int column = at % across + dx, row = at / across + dz;
        return column >= 0 && row >= 0 && column < across && row < across &&
               free[static_cast<size_t>(row * across + column)];
      };
      if (!isFree(x, z) || !isFree(x, 0) || !isFree(0, z)) continue;  // nobody cuts a corner
      auto next = static_cast<size_t>(at + z * across + x);
      float length = lengths[static_cast<size_t>(at)] + std::hypot(static_cast<float>(x), static_cast<float>(z));
      if (length >= lengths[next]) continue;
      lengths[next] = length, before[next] = at;
      steps.push({length + Distance(MiddleOf(static_cast<Square>(next)), to), static_cast<Square>(next)});
    }
  }
  if (steps.empty()) return to;
  // The furthest place on this way that can be seen.
  Square corner = end;
  for (Square at = end; at != start; at = before[static_cast<size_t>(at)]) {
    corner = at;
    if (IsClear(from, MiddleOf(at))) break;
  }
  return MiddleOf(corner) + Vector3{0, from.y, 0};
}

}  // namespace localworld
