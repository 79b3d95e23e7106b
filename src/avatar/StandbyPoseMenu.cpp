#include "avatar/StandbyPoseMenu.h"

#include "api/Account.h"
#include "api/Results.h"
#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/avatar.h"
#include "data/tables/EmotionData.h"
#include "data/tables/GlobalResources.h"
#include "field/PlayerController.h"
#include "field/PlayerStatus.h"
#include "net/messages/Avatar.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"
#include "ui/widgets/Toast.h"

namespace {

bool LevelReached(const StandbyPoseElement& pose) { return PlayerController::inst->playerStatus.level >= pose.lv; }

bool Owned(const StandbyPoseElement& pose, const std::vector<int32_t>& owned) {
  return !pose.itemNo || std::ranges::count(owned, pose.standbyPoseId);
}

}  // namespace

// --- a row

void StandbyPoseBar::Widgets(Template& t) {
  t(titleLabel, "titleLabel"), t(lockRoot, "lockRoot"), t(lockText, "lockText"), t(equipIcon, "equipIcon");
}

void StandbyPoseBar::SetElement_List(const StandbyPoseElement& pose, const StandbyPoseElement* currentSetting,
                                     const std::vector<int32_t>& selectableIdList) {
  element = &pose;
  titleLabel->text(pose.title);
  std::string why;
  if (!LevelReached(pose)) {
    why = Say(Text::StandByMotionMenu4, pose.lv);
  } else if (!Owned(pose, selectableIdList)) {
    why = Say(Text::ShortcutChangeUI12);
  }
  locked = !LevelReached(pose) || !Owned(pose, selectableIdList);
  lockRoot->active(locked);
  lockText->text(why);
  equipIcon->object().active(currentSetting && currentSetting->standbyPoseId == pose.standbyPoseId);
}

// --- the window

void StandbyPoseMenuContentView::Widgets(Template& t) {
  t(preview, "preview"), t(listScroll, "listScroll"), t(okButton, "okButton");
}

StandbyPoseMenuController* StandbyPoseMenuController::Create() {
  return FrameWindowControllerAbstract::Create<StandbyPoseMenuController>("StandbyPoseMenuController");
}

Task StandbyPoseMenuController::OnStarted() {
  currentPose = PlayerController::inst->standbyPose;
  {
    auto busy = taskBlockGroup.Block("OnStarted");
    Connecting overlay;
    auto answer = co_await Exchange<StandbyPoseGetResponsePacket>(StandbyPoseGetRequestPacket());
    if (answer) selectableIdList = answer->pose_ids;
  }
  AddCategory<StandbyPoseMenuContentView>(1, "", "UGUI/StandbyPoseMenu/StandbyPoseMenuContentView");
  SelectCategoryByIndex(0);
}

std::vector<const StandbyPoseElement*> StandbyPoseMenuController::Poses() const {
  if (!selectableIdList) return {};
  auto& owned = *selectableIdList;
  auto poses = gr().standbyPoseData.FindAll(
      [&](const StandbyPoseElement& pose) { return pose.itemNo || std::ranges::count(owned, pose.standbyPoseId); });
  std::ranges::sort(poses, {}, [&](auto* pose) {
    return std::pair(!LevelReached(*pose) || !Owned(*pose, owned), pose->standbyPoseId);
  });
  return poses;
}

void StandbyPoseMenuController::OnStartContent(CategoryInfo& category) {
  view = static_cast<StandbyPoseMenuContentView*>(category.contentView.get());
  view->okButton->SetText(Text::EnterUI1);
  view->okButton->interactable(false);
  view->okButton->button()->clicked.Add(this, [this] {
    if (!taskBlockGroup.isBlocking() && selectBar) StartTask(RegisterStandbyPose(selectBar->element));
  });
  view->preview->PreviewStart();
  view->preview->enablePreview(true);
  StandbyPoseBar* first = nullptr;
  for (auto* pose : Poses()) {
    auto* bar =
        UIUtil::CreateUI<StandbyPoseBar>("UGUI/StandbyPoseMenu/StandbyPoseBar", &view->listScroll->content->object());
    bar->SetElement_List(*pose, currentPose, *selectableIdList);
    bar->onClick.Add(this, [this](StandbyPoseBar* clicked) { Select(clicked); });
    bars.push_back(bar);
    bool inUse = currentPose && currentPose->standbyPoseId == pose->standbyPoseId;
    if (!first && (inUse || !currentPose)) first = bar;
  }
  if (!first) return;
  Select(first);
  UIExtension::DoEndOfFrame(*this, [this] {
    if (view && selectBar)
      UIUtil::ScrollVerticalToCentering(view->listScroll.get(), &RectTransform::Of(selectBar->object()));
  });
}

void StandbyPoseMenuController::Select(StandbyPoseBar* bar) {
  SelectBar::Deselect(selectBar.get());
  selectBar = bar;
  SelectBar::Select(bar);
  bool isNew = !currentPose || currentPose->standbyPoseId != bar->element->standbyPoseId;
  view->okButton->interactable(isNew && !bar->locked);
  if (auto* character = view->preview->PreviewPlayer()) {
    character->standbyPose = bar->element;
    character->SetStandbyAnimation();
  }
}

Task StandbyPoseMenuController::RegisterStandbyPose(const StandbyPoseElement* pose) {
  ServerApiResult result{};
  {
    auto busy = taskBlockGroup.Block("RegisterStandbyPose");
    Connecting overlay;
    auto answer = co_await Exchange<StandbyPoseSetResponsePacket>(StandbyPoseSetRequestPacket{pose->standbyPoseId});
    result = co_await CommonApi::ConfirmOwnInfo(ResultOf(answer),
                                                [pose](auto& player) { return player.standbyPose == pose; });
  }
  bool done = result == GAMEAPIRESULT_OK;
  if (done) PlayerController::inst->standbyPose = pose;
  Toast(done ? Text::StandByMotionMenu2 : ReasonOf(result, Text::StandByMotionMenu3));
  Close();
}
