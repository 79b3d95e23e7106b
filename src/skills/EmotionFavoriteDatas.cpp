#include "skills/EmotionFavoriteDatas.h"

#include "api/OwnCharacter.h"
#include "core/Format.h"
#include "data/DataText.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "engine/KeyValueStore.h"

namespace {

std::string RecordKey() { return Format("EmoFavList{0}", OwnNumber()); }

}  // namespace

int32_t EmotionFavoriteDatas::GetIndex(int32_t emotionNo) const {
  auto found = std::ranges::find(favoriteList, emotionNo);
  return found == favoriteList.end() ? -1 : static_cast<int32_t>(found - favoriteList.begin());
}

void EmotionFavoriteDatas::Add(int32_t emotionNo) {
  if (favoriteList.size() >= most || Exist(emotionNo)) return;
  favoriteList.push_back(emotionNo);
  onAdd(emotionNo);
}

void EmotionFavoriteDatas::Remove(int32_t emotionNo) {
  if (std::erase(favoriteList, emotionNo)) onRemove(emotionNo);
}

void EmotionFavoriteDatas::Save() const {
  KeyValueStore::Local().SetText(RecordKey(), fmt::format("{}", fmt::join(favoriteList, ",")));
}

void EmotionFavoriteDatas::Load() {
  favoriteList.clear();
  for (auto& piece : SplitText(KeyValueStore::Local().GetText(RecordKey()))) {
    auto number = ParseNumber<int32_t>(piece);
    if (favoriteList.size() < most && number && gr().emotionData.Find(*number)) favoriteList.push_back(*number);
  }
}
