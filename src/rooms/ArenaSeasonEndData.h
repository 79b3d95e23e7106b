#pragma once

/// Whether the end of an arena season was announced.
class ArenaSeasonEndData {};
