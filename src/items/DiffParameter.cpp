#include "items/DiffParameter.h"

#include "core/Format.h"

namespace {
std::string NumberText(float value, int32_t digit) { return Format(fmt::format("{{0:F{}}}", digit), value); }
}  // namespace

DiffParameter::DiffParameter(std::string name, float before, float after, int32_t digit)
    : DiffParameter(std::move(name), NumberText(before, digit), NumberText(after, digit), GetDiffType(before, after)) {}
