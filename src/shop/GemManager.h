#pragma once

/// How many gems the player has.
class GemManager {};
