#pragma once
#include <optional>
#include <string>
#include <vector>

namespace localworld {

class WebServer;

/// The world's models, motions, sounds and effects. None of them is stored: each bundle is made when it is first asked
/// for, by its path without extension.
std::optional<std::vector<uint8_t>> MakeBundle(const std::string& path);
/// The paths of all that there are.
std::vector<std::string> BundlePaths();
/// Serves them under `path`, or where clients look, with the table of their versions.
void ServeBundles(WebServer& web, const std::string& path);
void ServeBundles(WebServer& web);

}  // namespace localworld
