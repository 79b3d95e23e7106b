#pragma once
#include "localworld/bundles/Map.h"

namespace localworld {

// What moves by itself, and is only there to be seen.

/// Splinters of light that fall out of the dark, now here and now there.
void FallingStars(Map& m);
/// It beats like a heart.
void Halo(Map& m, Vector3 at, float size, const char* color);
/// They keep to whoever walks there.
void Fireflies(Map& m);
/// One sees oneself in it.
void Mirror(Map& m, Vector2 at, float radius);
/// One can walk into them, and had better not.
void Brambles(Map& m, Vector2 at, float radius);
/// Light that runs over the ground, from one place to the other.
void RunningLight(Map& m, Vector2 from, Vector2 to, float wide);
/// Somebody pale who comes and goes.
void Ghost(Map& m, Vector2 at, float turn);

}  // namespace localworld
