#include "skills/EmotionUnlockDatas.h"

#include "data/tables/EmotionData.h"

bool EmotionUnlockDatas::IsUnlocked(const EmotionElement& element) const {
  return element.releaseType() == EmotionElement::ReleaseType::Free || IsUnlocked(element.emotion_no);
}
