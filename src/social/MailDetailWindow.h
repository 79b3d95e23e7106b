#pragma once
#include "net/messages/Mail.h"
#include "ui/framework/ButtonWidgets.h"
#include "ui/framework/FrameWindowControllerAbstract.h"
#include "ui/widgets/dialogs/ItemDetailWindow.h"

class ItemAmountIconButton;

/// A whole mail.
class MailDetailContentView : public FrameContentViewAbstract {
 public:
  Ref<Label> titleLabel, dateLabel, limitLabel, titleText, dateText, limitText, messageText;
  Ref<SceneObject> limitArea, attachmentArea, attachmentLayout;
  Ref<ButtonTextPair> deleteButton, receiveButton;
  Ref<ItemAmountIconButton> iconTemplate;
  void Widgets(Template& t) override;
};

/// Opening a mail without attachments is enough to receive it.
class MailDetailWindowController : public FrameWindowController {
 public:
  /// The functions get the mail's number.
  static MailDetailWindowController* Create(MailBoxCategory category, const MailBoxData& info,
                                            Function<void(int64_t)> received, Function<void(int64_t)> removed);
  UIManagerKind uiManagerKind() const override;
  std::string frameTitle() const override;
  void OnStartContent(CategoryInfo& category) override;
  Task OnStarted() override;

 private:
  void AddAttachments();
  ItemAmountIconButton* AddIcon();
  void ShowDetail(const MailBoxItemData& item);
  void UpdateButtons();
  Task Ask(TextKey question, Task (MailDetailWindowController::*action)());
  Task Receive();
  Task Delete();
  MailBoxCategory mailBoxCategory{};
  MailBoxData mailBoxData;
  Function<void(int64_t)> onReceivedAction, onRemovedAction;
  Ref<MailDetailContentView> view;
  ItemDetailPopup itemDetail;
  std::vector<Ref<ItemAmountIconButton>> icons;
};
