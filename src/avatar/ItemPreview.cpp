/*
 * Tells whether an item can be shown on a character and starts showing it. Emotes and poses are
 * looked up by item number; other items go straight to the viewer.
 */
#include "avatar/ItemPreview.h"

#include "avatar/AvatarViewer.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"

bool ItemPreview::Has(const ItemElement& item) { return item.isPrev() || item.isEmotion() || item.isStarndbyPose(); }

bool ItemPreview::Start(AvatarViewer& viewer, const ItemElement& item) {
  if (item.isEmotion()) {
    auto* emotion = gr().emotionData.FindByItemNo(item.itemNo);
    // Both lookups come before the viewer is touched, so a false result leaves it as it was.
    if (!emotion) return false;
    viewer.isSheathe(false);
    viewer.StartEmotion(emotion->emotion_no);
  } else if (item.isStarndbyPose()) {
    auto* pose = gr().standbyPoseData.FindByItemNo(item.itemNo);
    if (!pose) return false;
    viewer.isSheathe(true);
    viewer.PreviewStart();
    if (auto* player = viewer.PreviewPlayer()) {
      player->standbyPose = pose;
      player->SetStandbyAnimation();
    }
  } else {
    viewer.PreviewStart(&item);
  }
  return true;
}

Task ItemPreview::Ended(Ref<AvatarViewer> viewer) {
  co_await Until([viewer] { return !viewer || (viewer->ModelLoadEnd() && viewer->isEmotioning()); });
}
