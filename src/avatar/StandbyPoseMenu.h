#pragma once
#include "avatar/AvatarViewer.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

struct StandbyPoseElement;

/// A pose in the list, with what it still needs.
class StandbyPoseBar : public ButtonControlBase<StandbyPoseBar> {
 public:
  Ref<Label> titleLabel, lockText;
  Ref<SceneObject> lockRoot;
  Ref<Image> equipIcon;
  const StandbyPoseElement* element = nullptr;
  bool locked = false;
  void SetElement_List(const StandbyPoseElement& pose, const StandbyPoseElement* currentSetting,
                       const std::vector<int32_t>& selectableIdList);
  void Widgets(Template& t) override;
};

class StandbyPoseMenuContentView : public FrameContentViewAbstract {
 public:
  Ref<ScrollView> listScroll;
  Ref<ButtonTextPair> okButton;
  Ref<StandbyAvatarViewer> preview;
  void Widgets(Template& t) override;
};

/// How the character stands when it has nothing to do.
class StandbyPoseMenuController : public FrameWindowController {
 public:
  static StandbyPoseMenuController* Create();
  Task OnStarted() override;

 protected:
  void OnStartContent(CategoryInfo& category) override;

 private:
  std::vector<const StandbyPoseElement*> Poses() const;
  void Select(StandbyPoseBar* bar);
  Task RegisterStandbyPose(const StandbyPoseElement* pose);

  Ref<StandbyPoseMenuContentView> view;
  std::vector<Ref<StandbyPoseBar>> bars;
  Ref<StandbyPoseBar> selectBar;
  std::optional<std::vector<int32_t>> selectableIdList;  ///< the poses that the player has
  const StandbyPoseElement* currentPose = nullptr;
};
