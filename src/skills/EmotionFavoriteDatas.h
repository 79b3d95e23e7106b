#pragma once

/// The emotions that the player marked as favourites. Kept on this device for each character.
class EmotionFavoriteDatas {
 public:
  static constexpr size_t most = 5;
  std::vector<int32_t> favoriteList;
  Event<int32_t> onAdd, onRemove;

  void Add(int32_t emotionNo);
  bool Exist(int32_t emotionNo) const { return GetIndex(emotionNo) >= 0; }
  void Remove(int32_t emotionNo);
  /// -1 when it is no favourite.
  int32_t GetIndex(int32_t emotionNo) const;
  void Save() const;
  void Load();
};
