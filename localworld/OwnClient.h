#pragma once
#include <filesystem>

namespace localworld {

class WebServer;

/// Starts the client of this program in the world of this program. `folder` keeps the archives of the world's data.
void StartClient(WebServer& web, const std::filesystem::path& folder);

}  // namespace localworld
