#pragma once

/// The emotions that the player marked as favourites.
class EmotionFavoriteDatas {};
