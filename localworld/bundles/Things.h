#pragma once
#include "localworld/bundles/Figures.h"

namespace localworld {

// Things that stand around; each is built around the place where it stands.

using Thing = void (*)(Builder&);
/// Those that the data names: "lamp", "fence", "chest_1" …
const std::map<std::string, Thing>& Things();

void House(Builder& b, float wide, const char* wall, const char* roof);
void Tree(Builder& b, const char* leaves, float high);
void Fir(Builder& b, float high);
void Rock(Builder& b, float size, const char* color = "#8a8f88");
void Reed(Builder& b);
void Column(Builder& b, float high, const char* color);
void Barrel(Builder& b);
void Crates(Builder& b);
void Ship(Builder& b);
void Lighthouse(Builder& b);
/// The four wings of a mill, around their hub; they turn about z.
void MillWings(Builder& b, float reach);
/// Turns them once in so many seconds.
AnimationClip::Track MillTurn(std::string wings, float seconds);
/// Nothing that grows is even: moves the corners since `first` in and out, the same way where two meet, and leaves less
/// light below.
void Grown(Builder& b, size_t first, float uneven, float dark);

/// A part of a thing that one can't walk through.
struct Solid {
  float aside, wide, high, deep, ahead = 0;
};
std::vector<Solid> SolidParts(const std::string& thing);
/// An object that nobody walks through.
std::string Barrier(Vector3 middle, Vector3 size, float turn = 0);
std::string BarriersOf(const std::string& thing);

}  // namespace localworld
