#include "avatar/CharacterCreateWindows.h"

#include "app/GameConstants.h"
#include "core/Connecting.h"
#include "core/Wordings.h"
#include "core/wordings/app.h"
#include "core/wordings/avatar.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemGroups.h"
#include "data/tables/MotionData.h"
#include "data/tables/SkillItemData.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"

namespace {

const std::string& TitleOf(SalonUtil::SalonType page) {
  return Say(page == SalonUtil::SalonType::GenderType ? Text::CharacterCreateUI33 : Text::CharacterCreateUI34);
}

TaskOf<bool> Ask(TextKey question) {
  return AskYesNo({.message = Say(question), .bgType = DialogOptions::BackgroundType::Blur});
}

}  // namespace

// --- the look

CharacterCreateEditWindowManager* CharacterCreateEditWindowManager::Create() {
  return FrameWindowControllerAbstract::Create<CharacterCreateEditWindowManager>("CharacterCreateWindowManager");
}

std::string CharacterCreateEditWindowManager::frameTitle() const {
  return TitleOf(m_editController ? m_editController->CurrentType() : SalonUtil::SalonType::GenderType);
}

Task CharacterCreateEditWindowManager::OnStarted() {
  AddCategory(0, Say(Text::CharacterCreateUI3));
  m_salonData = std::make_shared<SalonDataObject>(GameConstants::SEX_MALE);
  m_editController = SalonMenuWindowController::Create(&frame->viewArea->object(), frame->backgroundImage.get(), true,
                                                       [this] { StartTask(OnOk()); });
  m_editController->OnSalonTypeChanged = [this](auto type) { frame->titleText->text(TitleOf(type)); };
  co_await NextFrame();
  m_editController->PreInitialize();
  {
    Connecting shown;
    co_await m_editController->Initialize(m_salonData);
  }
  SelectCategoryByIndex(0);
}

void CharacterCreateEditWindowManager::OnDestroyed() {
  FrameWindowControllerWithCacheContentView::OnDestroyed();
  OnDelete();
}

void CharacterCreateEditWindowManager::SetEnablePreview(bool enable) {
  if (m_editController) m_editController->View().m_viewer->enablePreview(enable);
}

Task CharacterCreateEditWindowManager::OnOk() {
  if (!co_await Ask(Text::CharacterCreateUI29)) co_return;
  SetEnablePreview(false);
  onNext();
}

void CharacterCreateEditWindowManager::GoBack() {
  if (!m_editController || m_editController->OnClickBackButton()) onBack();
}

// --- the weapon

void CharacterCreateWeaponTypeCell::Set(const CharacterCreateWeaponElement& element) {
  weapon = &element;
  weaponCategory = gr().weaponCategoryData.Find(element.weaponCategoryNo);
  if (!weaponCategory) return;
  categoryText->text(weaponCategory->weaponCategoryName);
  SpritePackManager::instance()->GetSprite(icon.get(), SpritePackManager::AtlasType::ItemIcon,
                                           weaponCategory->iconName);
}

CharacterCreateWeaponSelectionWindow* CharacterCreateWeaponSelectionWindow::Create() {
  return UIUtil::CreatePanelUI<CharacterCreateWeaponSelectionWindow>(
      "UGUI/CharacterCreate/CharacterCreateWeaponSelectionWindow", CanvasManager::Layer::SceneUI);
}

void CharacterCreateWeaponSelectionWindow::Widgets(Template& t) {
  t(titleLabel, "titleLabel", Title), t(weaponListView, "weaponListView"), t(viewer, "viewer");
  t(descriptionPanel, "descriptionPanel"), t(descriptionText, "descriptionText");
  t(weaponTypeChangeableText, "weaponTypeChangeableText");
  t(backButton, "backButton"), t(skillButton, "skillButton"), t(okButton, "okButton");
  t(fadeImage, "fadeImage");
}

Task CharacterCreateWeaponSelectionWindow::Init(AvatarDisplay look) {
  titleLabel->text(Say(Text::CharacterCreateUI28));
  weaponTypeChangeableText->text(Say(Text::CharacterCreateUI32));
  backButton->SetText(Text::BackUI1);
  okButton->SetText(Text::CharacterCreateUI12);
  skillButton->SetText(Text::CharacterCreateUI31);
  fadeImage->color(colors::black);
  avatarDisplay = std::move(look);
  Dress();

  CharacterCreateWeaponTypeCell* first = nullptr;
  for (auto* element : gr().charaCreateWeaponData.values()) {
    auto* cell = UIUtil::CreateUI<CharacterCreateWeaponTypeCell>(CharacterCreateWeaponTypeCell::Path,
                                                                 &weaponListView->content->object());
    cell->Set(*element);
    SelectBar::Deselect(cell);
    cell->onClick.Add(this, [this](auto* clicked) { OnSelect(clicked); });
    if (!first) first = cell;
  }
  okButton->button()->clicked.Add(this, [this] { StartTask(Next()); });
  backButton->button()->clicked.Add(this, [this] { onBack(); });
  skillButton->button()->clicked.Add(this, [this] { OnTap(); });
  viewer->enablePreview(true);
  co_await viewer->PreviewStart(avatarDisplay);
  if (first) OnSelect(first);
  co_await FadeIn(UIUtil::DefaultFadeSec);
}

void CharacterCreateWeaponSelectionWindow::Dress() {
  int32_t set = gr().constData.GetValue(GameConstants::DEFAULT_ITEMS_SET_NO, 5);
  for (auto* row : gr().defaultItemsData.Find(set, 1)) {
    auto* item = row->isEquip ? gr().itemData.Find(row->itemNo) : nullptr;
    if (!item || !item->isAvatar()) continue;
    EquipSite site = item->isAvatarWeapon() ? EquipSite::RightHand
                     : item->isAccessory()  ? EquipSite::Accessory1
                                            : EquipSite::Tops;
    if (site != EquipSite::Tops || item->isTop() || item->isCompositeArmor()) {
      avatarDisplay.SetEquipItemId(item->itemNo, site);
    }
  }
}

void CharacterCreateWeaponSelectionWindow::OnSelect(CharacterCreateWeaponTypeCell* cell) {
  const std::string text = cell->weaponCategory ? cell->weaponCategory->description : "";
  descriptionText->text(text);
  descriptionPanel->active(!text.empty());
  SelectBar::Deselect(currentSelect.get());
  SelectBar::Select(cell);
  currentSelect = cell;
  skillIndex = 0;
  avatarDisplay.SetEquipItemId(cell->weapon->weaponItemNo, EquipSite::RightHand);
  viewer->PreviewUpdate(avatarDisplay);
}

void CharacterCreateWeaponSelectionWindow::OnTap() {
  if (!currentSelect || viewer->isAttacking()) return;
  auto& skills = currentSelect->weapon->skillItemNo;
  if (skills.empty()) return;
  if (auto* skill = gr().skillItemData.Find(skills[skillIndex++ % skills.size()])) viewer->StartSkill(skill);
}

void CharacterCreateWeaponSelectionWindow::OnUpdate() { skillButton->interactable(!viewer->isAttacking()); }

Task CharacterCreateWeaponSelectionWindow::Next() {
  if (currentSelect && co_await Ask(Text::CharacterCreateUI30)) onNext(currentSelect->weapon->characterCreateSendNo);
}

Task CharacterCreateWeaponSelectionWindow::FadeIn(float seconds) {
  viewer->enablePreview(true);
  co_await UIUtil::Hide(&fadeImage->object(), seconds);
}

Task CharacterCreateWeaponSelectionWindow::FadeOut(float seconds) {
  co_await UIUtil::Display(&fadeImage->object(), seconds);
  viewer->enablePreview(false);
}
