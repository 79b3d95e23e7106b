#pragma once

/// The emotions that the player may use.
class EmotionUnlockDatas {};
