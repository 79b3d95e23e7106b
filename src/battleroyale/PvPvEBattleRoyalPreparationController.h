#pragma once
#include "battleroyale/IPvPvEBattleRoyalPreparationController.h"
#include "net/messages/BattleRoyalMatch.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class DialogBase;
class FieldPlayerController;
class FixedChat;
class PagedMessageWindowControl;
class PreparationMyEquipmentSetViewController;
class PvPvEBattleRoyalPreparationAttributeListView;
class PvPvEBattleRoyalPreparationEquipView;
struct ChatElement;
struct SkillItemElement;

/// The page over the team that stands in the field.
class PvPvEBattleRoyalPreparationContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/PvPvEBattleRoyal/PvPvEBattleRoyalPreparationContentView";
  Ref<FixedChat> fixedChat;
  Ref<ButtonTextPair> fixedChatButton, mySetButton, readyButton;
  Ref<SceneObject> readyButtonEmphasis;
  Ref<PvPvEBattleRoyalPreparationAttributeListView> attributeListView;
  std::vector<Ref<SceneObject>> equipUIAnchor;  ///< a place for each member
  SceneObject* GetTutorialFocusObject(FocusObjectType type) override;
  void Widgets(Template& t) override;
};

/// Where a team gets ready: who is there, with which weapons and skills. It closes when everybody is ready, and when
/// there is no time left.
class PvPvEBattleRoyalPreparationController : public FrameWindowControllerAbstract,
                                              public IPvPvEBattleRoyalPreparationController {
 public:
  /// Without an element it is for an arena.
  static IPvPvEBattleRoyalPreparationController* Create(Function<void()> onClose,
                                                        const PvPvEBattleRoyalElement* battleRoyalElement,
                                                        bool isArena);
  std::string frameTitle() const override { return ""; }
  bool canReturnToHome() const override { return false; }

  int32_t GetTeamIndex(int32_t playerNo) const override;
  void Close() override;
  void OnReceiveEquipAndSkillChange(const PvPvEBattleRoyalNoticeEquipAndSkillChangeResponsePacket& message) override;
  void OnReceivePreparationStatusChange(const PvPvEBattleRoyalPreparationStatusDataResponsePacket& message) override;
  void OnUpdate() override;
  void OnDestroyed() override;

 protected:
  FrameWindowAbstract* CreateFrameWindow() override;
  void OnStartContent(CategoryInfo& category) override;
  void GoBack() override;

 private:
  using Status = PvPvEBattleRoyalPreparationStatus;
  struct Member {
    int32_t playerNo = 0;
    Status status{};
    Ref<PvPvEBattleRoyalPreparationEquipView> view;
  };
  void Enter();
  Member* Find(int32_t playerNo);
  void AddTeam();
  void AddPlayerInfo(FieldPlayerController& player);
  void SetStatus(Member& member, Status status);
  bool IsAllPrepared() const;
  void ShowTimeLeft();
  void StartTutorialTalk();
  Task SendStateTask(Status status);
  void SetIsReady();
  Task OpenMySetUI();
  void OnChatReceive(const ChatElement& line);
  void OnSkillItemClick(const SkillItemElement& skill);
  static Task CloseTask(Ref<PvPvEBattleRoyalPreparationController> self);

  Ref<PvPvEBattleRoyalPreparationContentView> view;
  std::vector<Member> members;  // the player first; their places in the field follow this order
  Ref<DialogBase> detailsDialog;
  Ref<PreparationMyEquipmentSetViewController> mySetWindow;
  Ref<PagedMessageWindowControl> tutorialGuide;
  Function<void()> onClose;
  Vector3 playerPos;  // where the player stood before
  bool isReady = false, timeUp = false, isClosingProgress = false, isTutorialProgress = false;
  const PvPvEBattleRoyalElement* battleRoyalElement = nullptr;
  bool isArena = false;
};
