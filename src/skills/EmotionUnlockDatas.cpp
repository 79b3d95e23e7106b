#include "skills/EmotionUnlockDatas.h"

#include "api/Account.h"
#include "data/tables/EmotionData.h"

Task EmotionUnlockDatas::Update() {
  if (auto answer = co_await CommonApi::GetUnlockEmotionListStart()) SetUnlockList(std::move(answer->emotion_id));
}

bool EmotionUnlockDatas::IsUnlocked(const EmotionElement& element) const {
  return element.releaseType() == EmotionElement::ReleaseType::Free || IsUnlocked(element.emotion_no);
}
