#include "avatar/SalonMenuWindowController.h"

#include "core/Wordings.h"
#include "core/wordings/avatar.h"
#include "data/tables/ItemData.h"
#include "ui/framework/Dialogs.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/SelectBar.h"
#include "ui/widgets/TabView.h"

using SalonType = SalonUtil::SalonType;

// --- the view

void SalonMenuEditContentView::Widgets(Template& t) {
  t(m_categoryTab, "m_categoryTab"), t(m_listViewTitle, "m_listViewTitle"), t(m_gridArea, "m_gridArea");
  t(m_gridViewContent, "m_gridViewContent"), t(partsButton, "partsButton"), t(m_colorArea, "m_colorArea");
  t(m_genderArea, "m_genderArea"), t(m_genderText, "m_genderText"), t(m_maleButton, "m_maleButton");
  t(m_femaleButton, "m_femaleButton"), t(salonGenderRoot, "salonGenderRoot"), t(costItemRoot, "costItemRoot");
  t(_salonMaleButton, "_salonMaleButton"), t(_salonFemaleButton, "_salonFemaleButton");
  t(_costItemTitle, "_costItemTitle"), t(_costItemName, "_costItemName"), t(_costItemIcon, "_costItemIcon");
  t(m_viewer, "m_viewer"), t(m_colorSelectView, "m_colorSelectView"), t(m_colorTitle, "m_colorTitle");
  t(m_resetButton, "m_resetButton"), t(m_headEquipButton, "m_headEquipButton"), t(m_okButton, "m_okButton");
}

void SalonMenuEditContentView::SetNoneView() {
  for (auto& area : {m_genderArea, m_gridArea, m_colorArea}) area->active(false);
}

void SalonMenuEditContentView::SetView(SalonType type) {
  if (type == SalonType::SkinColor) return;
  bool parts = type != SalonType::GenderType;
  m_categoryTab->object().active(parts);
  m_gridArea->active(parts);
  m_colorArea->active(parts);
  m_genderArea->active(!parts);
}

void SalonMenuEditContentView::SetPreviewCameraPos(bool face) {
  cameraMove.Stop();
  cameraMove = StartTask(MoveCamera(face ? faceViewCameraPos : wholeViewCameraPos));
}

Task SalonMenuEditContentView::MoveCamera(Vector3 target) {
  constexpr float time = 0.5f;
  Vector3 start = m_viewer->GetCurrentCameraPos();
  for (float elapsed = 0; elapsed < time; elapsed += frameClock.gameDelta) {
    m_viewer->SetCameraPos(start + (target - start) * Clamp01(std::pow(elapsed / time, 0.3f)));
    co_await NextFrame();
  }
  m_viewer->SetCameraPos(target);
}

// --- setting it up

SalonMenuWindowController* SalonMenuWindowController::Create(SceneObject* viewArea, Image* background,
                                                             bool characterCreate, Function<void()> onOk) {
  auto* view = UIUtil::CreateUI<SalonMenuEditContentView>(SalonMenuEditContentView::templatePath, viewArea);
  auto* editor = view->object().Add<SalonMenuWindowController>();
  editor->m_view = view;
  editor->backgroundImage = background;
  editor->isCharacterCreate = characterCreate;
  editor->OnOkButtonClicked = std::move(onOk);
  UIExtension::CanvasGroup(view->object()).alpha(0);
  return editor;
}

void SalonMenuWindowController::PreInitialize() {
  auto& stage = *m_view->m_viewer->previewSetting;
  stage.orthographic = false;  // the camera comes close
  stage.defaultCameraPos = m_view->wholeViewCameraPos;
  stage.defaultZoomValue = 33;
  stage.cameraZoomInMax = 0.5f, stage.cameraZoomOutMax = 0;
  m_view->m_viewer->isSheathe(true);
  m_view->m_viewer->enablePreview(true);
  if (!backgroundImage) return;
  // The character stands before the whole window.
  backgroundImage->enabled(false);
  m_view->m_viewer->object().parent(&backgroundImage->object());
  m_view->m_viewer->SetBackgroundImage({std::shared_ptr<void>(), Sprites::Find("ground")});
}

Task SalonMenuWindowController::Initialize(std::shared_ptr<SalonDataObject> salonData) {
  m_salonData = std::move(salonData);
  m_salonData->Initialize(false);
  InitButtons();
  m_view->m_viewer->enablePreview(true);
  m_view->SetNoneView();
  InitTabs();
  m_colorSelectViewController = m_view->m_colorSelectView->object().GetOrAdd<ColorSelectViewController>();
  m_colorSelectViewController->Init(m_view->m_colorSelectView.get(), isCharacterCreate);
  m_colorSelectViewController->onValueChanged = [this](SalonType type, size_t index, Color32 color) {
    OnColorChanged(type, index, color);
  };
  co_await m_view->m_viewer->PreviewStart(m_salonData->EditAvatar());
  OnGenderButtonClicked(m_salonData->Gender());
  m_view->m_categoryTab->SetTabWithoutEvent(0);
  OnClickTabButton(isCharacterCreate ? SalonType::GenderType : SalonType::HairType);
}

void SalonMenuWindowController::InitButtons() {
  auto& view = *m_view;
  auto click = [this](Button* button, void (SalonMenuWindowController::*action)(int32_t), int32_t value) {
    button->clicked.Add(this, [this, action, value] { (this->*action)(value); });
  };
  view.partsButton->object().active(false);
  view.m_resetButton->SetText(Text::HairSalonMenuUI15);
  view.m_resetButton->button()->clicked.Add(this, [this] { StartTask(CreateAvatarResetDialog()); });
  view.m_headEquipButton->object().active(!isCharacterCreate && m_salonData->EquippedAccessory());
  view.m_headEquipButton->button()->clicked.Add(this, [this] {
    m_salonData->DisplayHeadArmor(!m_salonData->DisplayHeadArmor());
    ShowHeadButton();
    ShowPreview();
  });
  ShowHeadButton();
  view.m_okButton->SetText(isCharacterCreate ? Text::HairSalonMenuUI40 : Text::EnterUI1);
  view.m_okButton->button()->clicked.Add(this, [this] { OnOkClicked(); });
  view.m_maleButton->SetText(Text::HairSalonMenuUI35);
  view.m_femaleButton->SetText(Text::HairSalonMenuUI34);
  for (Button* male : {view.m_maleButton->button(), view._salonMaleButton.get()}) {
    click(male, &SalonMenuWindowController::OnGenderButtonClicked, 0);
  }
  for (Button* female : {view.m_femaleButton->button(), view._salonFemaleButton.get()}) {
    click(female, &SalonMenuWindowController::OnGenderButtonClicked, 1);
  }
  view.m_colorTitle->text(Say(Text::HairSalonMenuUI39));
  view.m_genderText->text(Say(Text::HairSalonMenuUI43));
  view._costItemTitle->text(Say(Text::HairSalonMenuUI48));
  view.salonGenderRoot->active(false);
  view.costItemRoot->active(false);
}

void SalonMenuWindowController::InitTabs() {
  for (SalonType type : {SalonType::HairType, SalonType::FaceType}) {
    m_view->m_categoryTab->AddTab(static_cast<int32_t>(type), SalonUtil::GetSalonCategoryName(type),
                                  [this, type](int32_t) {
                                    OnClickTabButton(type);
                                    return true;
                                  });
  }
}

void SalonMenuWindowController::ShowHeadButton() {
  m_view->m_headEquipButton->SetText(m_salonData->DisplayHeadArmor() ? Text::HairSalonMenuUI3 : Text::HairSalonMenuUI2);
}

void SalonMenuWindowController::SetSlaonGenderChangeStatus(const ItemElement* item, int32_t haveCount) {
  m_view->salonGenderRoot->active(item);
  if (!item) return;
  m_view->_costItemIcon->SetItemInfo(item);
  std::string count = std::to_string(haveCount);
  if (haveCount < 1) count = UIUtil::SetColorTag(UIUtil::ColorTag::caution, count);
  m_view->_costItemName->text(fmt::format("{}\n<size=130%>{} / 1</size>", item->fullName(), count));
}

// --- categories

void SalonMenuWindowController::OnClickTabButton(SalonType type) {
  OnSalonTypeChanged(type);
  m_view->SetView(type);
  Change(type);
}

bool SalonMenuWindowController::OnClickBackButton() {
  if (!isCharacterCreate || m_currentType == SalonType::GenderType) return true;
  OnClickTabButton(SalonType::GenderType);
  return false;
}

void SalonMenuWindowController::OnOkClicked() {
  m_currentType == SalonType::GenderType ? m_view->m_categoryTab->SetTab(0) : OnOkButtonClicked();
}

void SalonMenuWindowController::Change(SalonType type) {
  m_currentType = type;
  m_view->SetPreviewCameraPos(type != SalonType::GenderType);
  auto& choices = m_salonData->GetSalonItemList(type);
  int32_t chosen = m_salonData->GetEditData(type).editElement->ID;
  auto found = std::ranges::find_if(choices, [=](auto* element) { return element->ID == chosen; });
  m_selectedIndex = found == choices.end() ? -1 : static_cast<int32_t>(found - choices.begin());
  for (auto& button : partsButtonList) Destroy(&button->object());
  partsButtonList.clear();
  m_view->m_resetButton->object().active(type != SalonType::GenderType);
  ShowListTitle();
  if (type == SalonType::GenderType) return;
  CreatePartsButtons();
  m_colorSelectViewController->InitValue(type, *m_salonData, true);
  m_view->costItemRoot->active(!isCharacterCreate && m_salonData->IsChangeGender());
}

void SalonMenuWindowController::ShowListTitle() {
  TextKey text = m_currentType == SalonType::HairType ? Text::CharacterCreateUI9 : Text::CharacterCreateUI7;
  if (m_currentType == SalonType::GenderType) {
    text = m_salonData->Gender() == 0 ? Text::HairSalonMenuUI35 : Text::HairSalonMenuUI34;
  }
  m_view->m_listViewTitle->text(Say(text, m_selectedIndex + 1));
}

void SalonMenuWindowController::CreatePartsButtons() {
  auto& atlases = *SpritePackManager::instance();
  SceneObject& pattern = m_view->partsButton->object();
  std::string prefix = fmt::format("{}_{}_", m_salonData->Gender() == 0 ? "m" : "f",
                                   m_currentType == SalonType::FaceType ? "face" : "hair");
  for (size_t i = 0; i < m_salonData->GetSalonItemList(m_currentType).size(); ++i) {
    auto* button = pattern.Copy(m_view->m_gridViewContent.get())->Get<ButtonIconText>();
    button->object().active(true);
    button->SetText(std::to_string(i + 1));
    atlases.GetSprite(button->icon(), SpritePackManager::AtlasType::CharacterEdit, prefix + std::to_string(i + 1));
    button->button()->clicked.Add(this, [this, i] { OnClickPartsButton(i); });
    UIExtension::CanvasGroup(button->object());
    TweenAlpha::Begin(button->object(), 0, 1, 0.2f, 0.03f * static_cast<float>(i));
    SelectBar::Select(button, static_cast<int32_t>(i) == m_selectedIndex);
    partsButtonList.push_back(button);
  }
}

// --- changes

void SalonMenuWindowController::ShowPreview() {
  m_view->m_viewer->PreviewUpdate(m_salonData->EditAvatar());
  if (!isCharacterCreate) m_view->m_okButton->interactable(m_salonData->IsChangeAny());
}

void SalonMenuWindowController::Refresh() {
  ShowPreview();
  Change(m_currentType);
}

void SalonMenuWindowController::OnClickPartsButton(size_t id) {
  m_selectedIndex = static_cast<int32_t>(id);
  for (size_t i = 0; i < partsButtonList.size(); ++i) SelectBar::Select(partsButtonList[i].get(), i == id);
  m_salonData->Change(m_currentType, id);
  ShowListTitle();
  m_colorSelectViewController->InitValue(m_currentType, *m_salonData, false);
  ShowPreview();
}

void SalonMenuWindowController::OnColorChanged(SalonType type, size_t index, Color32 color) {
  m_salonData->Change(type, color, index);
  ShowPreview();
}

void SalonMenuWindowController::OnGenderButtonClicked(int32_t gender) {
  SelectBar::Select(m_view->m_maleButton.get(), gender == 0);
  SelectBar::Select(m_view->_salonMaleButton.get(), gender == 0);
  SelectBar::Select(m_view->m_femaleButton.get(), gender == 1);
  SelectBar::Select(m_view->_salonFemaleButton.get(), gender == 1);
  if (gender != m_salonData->Gender()) {
    isCharacterCreate ? m_salonData->SwitchGenderOrig(gender) : m_salonData->SwitchGenderEdit(gender);
    m_salonData->Initialize(true);
  }
  ShowPreview();
  m_currentType == SalonType::GenderType ? ShowListTitle() : Change(m_currentType);
}

Task SalonMenuWindowController::CreateAvatarResetDialog() {
  bool sure = co_await AskYesNo({.message = Say(Text::HairSalonMenuUI16), .bgType = DialogBase::BackgroundType::Blur});
  if (!sure) co_return;
  if (m_currentType == SalonType::HairType) m_salonData->ResetHairColor();
  if (m_currentType == SalonType::FaceType) m_salonData->ResetSkinAndFaceColor();
  Refresh();
}
