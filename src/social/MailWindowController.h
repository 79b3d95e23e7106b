#pragma once
#include "social/MailMenuWindow.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/widgets/SmartScrollController.h"
#include "ui/widgets/TabView.h"

class ItemAmountIcon;

/// The mails of the player, in four categories.
class MailWindowController : public FrameWindowController {
 public:
  static MailWindowController* Create() {
    return FrameWindowControllerAbstract::Create<MailWindowController>("MailWindowController");
  }
  /// The marks of new mails on the tabs.
  void UpdateBadge();
  Task OnStarted() override;
  void OnDestroyed() override;
};

/// A row of the list.
class MailHeaderBar : public Component {
 public:
  static constexpr size_t maxIconCount = 5;
  Ref<ButtonTextPair> receiveButton;
  Ref<Button> detailButton;
  void SetData(const MailBoxData& mail);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  Ref<Label> titleText, dateText, receivedText;
  Ref<SceneObject> receiveButtonArea, iconRoot, receivedMark;
  std::vector<Ref<ItemAmountIcon>> icons;  // made as they are needed
};

/// The mails of a category: those whose attachments wait, or those that have been received.
class MailListContentView : public FrameContentViewAbstract {
 public:
  static constexpr const char* path = "UGUI/MailWindow/MailListContent";
  Ref<TabView> readUnreadTab;
  Ref<ButtonTextPair> bulkButton;
  Ref<Label> mailCountText, emptyText;
  Ref<Image> loadIcon;
  Ref<SmartScrollController> scrollController;
  void Widgets(Template& t) override;
};

class MailListContentViewController : public FrameContentViewControllerAbstract<MailListContentView> {
 public:
  Task OnStarted() override;
  void OnUpdate() override;

 private:
  void ShowRow(MailHeaderBar& row, const MailBoxData& mail);
  Task SwitchReadUnreadTab(bool received);
  TaskOf<std::shared_ptr<MailBoxGetResponsePacket>> FetchPage(int32_t page);
  Task FetchMailBoxData(int32_t page);
  Task FetchNextPageMailBoxData();
  Task ReceiveItem(int64_t mailNo);
  Task BulkReceiveItem();
  void ShowBulkResult(const std::vector<MailBoxData>& received, bool asked, ServerApiResult error, bool canceled);
  Task BulkDelete();
  void OnReceived(int64_t mailNo);
  void OnRemoved(int64_t mailNo);
  int32_t TakeOut(int64_t mailNo);
  void UpdateUI();

  MailBoxCategory mailBoxCategory{};
  bool receiveFlg = false;
  int32_t mailTotalCount = 0;  // on the server
  std::vector<MailBoxData> mailBoxDataList;
  float loadCount = 0;  // for how long the list has stood at its end
  bool loadingNextPage = false, leftEnd = true;
};
