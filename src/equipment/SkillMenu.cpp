#include "equipment/SkillMenu.h"

#include "api/Account.h"
#include "core/Connecting.h"
#include "core/wordings/equipment.h"
#include "core/wordings/progress.h"
#include "engine/Parts.h"
#include "equipment/SkillShortCutEditContentView.h"
#include "field/PlayerController.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/AskLoss.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/items/ItemIconImage.h"

// --- a row with a skill

void SkillMenuBar::Widgets(Template& t) {
  t.optional(lockIcon, "lockIcon"), t.optional(titleLabel, "titleLabel");
  t.optional(equipIcon, "equipIcon"), t.optional(icon, "icon");
}

void SkillMenuBar::OnCreated() {
  if (!icon) BuildParts(path, *this);
  ButtonControlBase::OnCreated();
}

SkillMenuBar* SkillMenuBar::Create(SceneObject* parent) { return UIUtil::CreateUI<SkillMenuBar>(path, parent); }

void SkillMenuBar::Show(const SkillItemElement* itemElement, const std::string& title, bool locked) {
  element = itemElement;
  element ? icon->SetSkillIcon(*element) : icon->SetNoneSkillIcon();
  titleLabel->text(title);
  lockIcon->active(locked);
}

void SkillMenuBar::SetElement_List(const SkillItemElement* itemElement, bool isLearn, bool isSimulate, bool isEquip) {
  std::string title = itemElement ? itemElement->fullName() : "";
  if (itemElement && isSimulate) title += Say(Text::SkillDetailUI70);
  if (itemElement && !isLearn && itemElement->learnPlayerLv > 0) {
    title += "\n" + Say(Text::SkillDetailUI79, itemElement->learnPlayerLv);
  }
  Show(itemElement, title, itemElement && !isLearn);
  equipIcon->object().active(itemElement && isEquip);
  bool known = itemElement && isLearn;
  titleLabel->color(known ? UIUtil::DefaultAvailableColor3 : UIUtil::DefaultUnavailableColor3);
}

void SkillMenuBar::SetElement_Detail(const SkillItemElement* itemElement) {
  Show(itemElement, itemElement ? itemElement->fullName() : "", false);
}

// --- the window

Task SkillMenuController::OnStarted() {
  Connecting overlay;
  CommonApi::GetCharaStatusStart();
  co_await learnSkillDatas.Update(PlayerController::inst ? PlayerController::inst->GetEquipWeaponCategory() : 0);
  AddCategory(0, "");
  SelectCategoryByIndex(0);
}

FrameContentViewAbstract* SkillMenuController::CreateContent(CategoryInfo&) {
  editor = SkillShortCutEditContentViewController::Create(&learnSkillDatas);
  return editor->contentView();
}

bool SkillMenuController::canClose() const {
  return FrameWindowController::canClose() && !(editor && editor->taskBlockGroup.isBlocking());
}

TaskOf<bool> SkillMenuController::AskToLeave() {
  if (!editor || !editor->IsModified()) co_return true;
  co_return co_await AskLoss({.title = Say(Text::Common_Confirm_Title), .message = Say(Text::SkillDetailUI95)});
}

void SkillMenuController::GoBack() {
  if (ShortCutManager::m_inst) ShortCutManager::m_inst->LoadSkillShortcutResource();
  FrameWindowController::GoBack();
}
