#pragma once
#include "avatar/SalonMenuWindowController.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

class InventoryAndMailItem;

/// The hair salon.
class SalonWindowManager : public FrameWindowControllerWithCacheContentView {
 public:
  static SalonWindowManager* Create();
  /// Meanwhile no character gets a new model.
  static bool IsActive() { return m_activeCount > 0; }
  Event<> OnDelete;

  Task OnStarted() override;
  void OnCreated() override;
  void OnDestroyed() override;

 protected:
  FrameContentViewAbstract* CreateContent(CategoryInfo&) override { return &m_editController->View(); }
  void OnStartContent(CategoryInfo&) override { m_editController->Change(SalonUtil::SalonType::HairType); }
  TaskOf<bool> AskToLeave() override;

 private:
  void ShowGenderItem();
  Task BuyFlow();
  /// True when the server has changed it.
  TaskOf<bool> ChangeGender();

  static inline int32_t m_activeCount = 0;
  Ref<SalonMenuWindowController> m_editController;
  std::shared_ptr<SalonDataObject> m_salonData;
  std::unique_ptr<InventoryAndMailItem> inventoryAndMailItem;
};
