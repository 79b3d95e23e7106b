#include "equipment/EquipPartsSelectViewController.h"

#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/equipment.h"
#include "core/wordings/items.h"
#include "core/wordings/social.h"
#include "equipment/EquipPartsSelectView.h"
#include "equipment/EquipSetController.h"
#include "equipment/SuggestedDialogs.h"
#include "items/screens/ItemDescriptionView.h"
#include "types/UIManagerKind.h"
#include "ui/framework/FrameWindowNavigation.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/SelectBar.h"
#include "ui/widgets/Toast.h"

using SoundType = UISoundManager::SoundType;

namespace {

constexpr const char* taskBlockName = "EquipPartsSelectViewController";

void Tell(bool done, SoundType success, TextKey failure) { done ? UISoundManager::PlaySound(success) : Toast(failure); }

}  // namespace

UIManagerKind EquipPartsSelectViewController::uiManagerKind() const { return UIManagerKind::EQUIP; }

EquipPartsSelectViewController* EquipPartsSelectViewController::Create(EquipSetManager* manager) {
  auto* window =
      FrameWindowControllerAbstract::Create<EquipPartsSelectViewController>("EquipPartsSelectViewController");
  window->manager = manager;
  return window;
}

// --- the page

Task EquipPartsSelectViewController::OnStarted() {
  auto busy = taskBlockGroup.Block("Start");
  Connecting overlay;
  while (!manager->isDoneInit) co_await NextFrame();
  AddCategory<EquipPartsSelectView>(0, "", EquipPartsSelectView::templatePath);
  SelectCategoryById(0);
}

void EquipPartsSelectViewController::OnStartContent(CategoryInfo& category) {
  view = dynamic_cast<EquipPartsSelectView*>(category.contentView.get());
  view->itemDescription->Init();
  auto wire = [this](ButtonTextPair* button, TextKey name, Function<void()> action) {
    button->SetText(name);
    button->button()->clicked.Add(this, [this, action] {
      if (!busy()) action();
    });
  };
  wire(view->equipTab, Text::ItemDetailUI100, [this] { ChangeTab(Tab::Equip); });
  wire(view->charmTab, Text::ItemDetailUI99, [this] { ChangeTab(Tab::Charm); });
  wire(view->equipmentButton, Text::EquipMainUI11, [this] { StartTask(OpenEquipSetView()); });
  wire(view->removeEquipmentButton, Text::EquipMainUI55_D, [this] { StartTask(RemoveEquipmentTask()); });
  wire(view->autoEquipmentButton, Text::RecommendEquipUI1, [this] { StartTask(SuggestedEquipmentTask()); });
  wire(view->moreInformationCloseButton, Text::CloseUI1, [this] { OpenMoreInformation(false); });
  view->infoButton->clicked.Add(this, &EquipPartsSelectViewController::ShowMoreInformation);
  for (auto& icon : view->equipIcons) {
    icon->onClick.Add(this, [this](EquipmentPartItemIcon* clicked) {
      if (!busy()) ItemIconSelect(clicked);
    });
  }
  if (view->charmLockIcon) view->charmLockIcon->object().active(!MainMenuExec::CheckUnlock(UIManagerKind::CHARM));
  view->moreInformationViewRoot->active(false);
  UpdateView();
  ChangeTab(Tab::Equip);
}

void EquipPartsSelectViewController::UpdateView() {
  manager->CreateItemList();
  auto* main = manager->WornOn(EquipParts::CHARM_MAIN);
  auto missing = manager->GetUnequippedCharmType();
  std::vector<EquipSetManager::Bag> worn;
  for (auto& icon : view->equipIcons) {
    auto* item = manager->WornOn(icon->parts);
    bool sub = EquipSetManager::IsSubCharmPart(icon->parts);
    bool usable = main || !sub;
    EquipSetManager::SubKind shape{};
    if (!item && sub && main && !missing.empty()) {
      shape = missing.front();
      missing.erase(missing.begin());
    }
    if (item) worn.push_back(*item);
    icon->Set(item, shape, usable);
    icon->ShowLine(sub && main && item && ItemUtil::IsSameCharmType(*main, *item));
    UIExtension::CanvasGroup(icon->object()).alpha(usable ? 1 : 0.5f);
  }
  view->totalStatusView->SetAffectInfo(manager->AffectInfo(), worn);
  view->totalStatusView->ResetDiff();
  view->charmSetView->SetData(manager->currentEquipItemDic());
  view->equipmentButton->object().active(false);
}

void EquipPartsSelectViewController::ChangeTab(Tab tab) {
  auto reason = [](const std::string& text) {
    if (!text.empty()) InformTextWindow::ShowText(text);
  };
  if (tab == Tab::Charm && !MainMenuExec::CheckUnlock(UIManagerKind::CHARM, reason)) return;
  currentTab = tab;
  bool charms = tab == Tab::Charm;
  view->equipPanel->active(!charms);
  view->charmPanel->active(charms);
  view->statusPanel->active(!charms);
  view->charmDetailPanel->active(charms);
  view->infoButton->object().active(!charms);
  SelectBar::Select(view->equipTab.get(), !charms);
  SelectBar::Select(view->charmTab.get(), charms);
  ItemIconSelect(nullptr);
}

void EquipPartsSelectViewController::ItemIconSelect(EquipmentPartItemIcon* icon) {
  if (currentSelect) currentSelect->icon()->SetSelect(false);
  currentSelect = currentSelect == icon ? nullptr : icon;  // a second tap lets it go
  if (currentSelect && EquipSetManager::IsSubCharmPart(currentSelect->parts) &&
      !manager->WornOn(EquipParts::CHARM_MAIN)) {
    Toast(Text::EquipMainUI63_D);
    currentSelect = nullptr;
  }
  view->equipmentButton->object().active(currentSelect.alive());
  auto* item = currentSelect ? manager->WornOn(currentSelect->parts) : nullptr;
  view->equipmentButton->SetText(item ? Text::Label_Change : Text::EquipMainUI11);
  if (currentSelect) currentSelect->icon()->SetSelect(true);
  item ? view->itemDescription->SetData(*item) : view->itemDescription->SetNone();
}

void EquipPartsSelectViewController::ShowMoreInformation() {
  if (currentTab != Tab::Equip) return;
  OpenMoreInformation(true);
  view->randomStatusComparisonView->SetCurrentEquip(manager->currentEquipItemDic());
  view->equipAttributesView->SetCurrentEquip(manager->currentEquipItemDic());
}

void EquipPartsSelectViewController::OpenMoreInformation(bool open) {
  Button* close = view->moreInformationCloseButton->button();
  OpenOver(*view->moreInformationViewRoot, open, open ? *close : *view->infoButton);
}

void EquipPartsSelectViewController::GoBack() {
  bool isOpen = view && view->moreInformationViewRoot->activeSelf();
  if (isOpen && !frameWindowNavigation().closeAll) return OpenMoreInformation(false);
  FrameWindowController::GoBack();
}

// --- changing what is worn

Task EquipPartsSelectViewController::TasksAfterChangingEquipment() {
  co_await manager->InitAffectInfo();
  co_await manager->UpdateEquip();
  UpdateView();
  ItemIconSelect(nullptr);
}

Task EquipPartsSelectViewController::OpenEquipSetView() {
  if (!currentSelect) co_return;
  auto busy = taskBlockGroup.Block(taskBlockName);
  auto before = manager->CurrentEquipmentList();
  EquipParts part = currentSelect->parts;
  Ref<EquipSetController> window = EquipSetController::Create(manager, part, currentSelect->itemSubKind);
  frameWindowNavigation().PushFrameWindow(window);
  co_await Gone(window);
  if (manager->CurrentEquipmentList() == before) co_return;
  co_await TasksAfterChangingEquipment();
  if (manager->CurrentEquipmentList()[part]) view->GetEquipIcon(part)->PlayEffect();
  co_await manager->ShowInspectionNotifyDialog();
}

Task EquipPartsSelectViewController::RemoveEquipmentTask() {
  auto busy = taskBlockGroup.Block(taskBlockName);
  bool charms = currentTab == Tab::Charm;
  auto question = charms ? Text::EquipMainUI57_D : Text::EquipMainUI56_D;
  if (!co_await AskYesNo({.message = Say(question)})) co_return;
  auto items = manager->CurrentEquipmentList();
  auto empty = [&](auto& parts) {
    for (EquipParts part : parts) items[part] = 0;
  };
  charms ? empty(EquipSetManager::charmEquipParts) : empty(EquipSetManager::armorEquipParts);
  if (items == manager->CurrentEquipmentList()) co_return;
  bool done = co_await manager->SaveEquip(items);
  co_await TasksAfterChangingEquipment();
  Tell(done, SoundType::Equipment_Unequip, Text::EquipMainUI14);
  co_await manager->ShowInspectionNotifyDialog();
}

TaskOf<std::optional<RecommendationWish>> EquipPartsSelectViewController::AskForWish() {
  auto asking = taskBlockGroup.Block("RecommendDialog");
  if (currentTab == Tab::Charm) co_return co_await SuggestedCharmYesNoDialog::Ask(manager->BagItemList());
  auto* weapon = manager->WornOn(EquipParts::RIGHT);
  co_return co_await SuggestedEquipmentYesNoDialog::Ask(
      EquipRecommendation::PossessedWeaponCategories(manager->BagItemList()),
      weapon && weapon->itemElement() ? weapon->itemElement()->itemsubKind : uint8_t{0});
}

Task EquipPartsSelectViewController::SuggestedEquipmentTask() {
  auto busy = taskBlockGroup.Block("Recommend");
  auto wish = co_await AskForWish();
  if (!wish) co_return;
  auto current = manager->CurrentEquipmentList();
  bool charms = currentTab == Tab::Charm;
  auto best = charms ? EquipRecommendation::BestCharms(manager->BagItemList(), current, *wish)
                     : EquipRecommendation::BestEquipment(manager->BagItemList(), current, *wish);
  // A shape can be worn only once, so the charms change places without each other.
  int64_t mainCharm = current[EquipParts::CHARM_MAIN];
  if (charms && mainCharm && best != current) {
    co_await manager->EquipTakeOffStart(EquipParts::CHARM_MAIN, mainCharm);
  }
  bool done = co_await manager->SaveEquip(best);
  co_await manager->WeaponAvatarCheck();
  co_await TasksAfterChangingEquipment();
  Tell(done, SoundType::Equipment_Bulk, Text::EquipMainUI15);
  for (auto& icon : view->equipIcons) {
    if (EquipSetManager::IsCharmPart(icon->parts) == charms) icon->PlayEffect();
  }
  if (best != current) co_await manager->ShowInspectionNotifyDialog();
}
