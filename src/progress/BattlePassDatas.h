#pragma once

/// How far the player is in the battle pass.
class BattlePassDatas {};
