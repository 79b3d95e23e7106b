#include "ui/framework/CategoryFrameWindow.h"

#include "data/tables/ContentsData.h"
#include "data/tables/GlobalResources.h"
#include "hud/MainMenuElement.h"
#include "hud/MenuUnlock.h"
#include "types/UIManagerKind.h"
#include "ui/framework/FrameWindowNavigation.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/UiParticles.h"

// --- the frame

SceneObject* CategoryFrameWindow::GetTutorialFocusObject(FocusObjectType type) {
  using Kind = UIManagerKind;
  static const std::map<FocusObjectType, Kind> buttons{
      {FocusObjectType::MainMenu_Upgrade, Kind::UPGRADE},
      {FocusObjectType::MainMenu_CharmEvolution, Kind::EVOLUTION},
      {FocusObjectType::MainMenu_Equip, Kind::EQUIP},
      {FocusObjectType::MainMenu_Decompose, Kind::DECOMPOSE},
      {FocusObjectType::MainMenu_BuildStatusRate, Kind::BUILD_STATUS_RATE}};
  if (type == FocusObjectType::MainMenu_CloseAll && Seen(homeButton)) return Seen(homeButton);
  if (type == FocusObjectType::MainMenu_CloseAll || type == FocusObjectType::MainMenu_Close) return Seen(backButton);
  auto kind = buttons.find(type);
  if (kind == buttons.end() || !categoryContentArea()) return nullptr;
  for (auto* tab : categoryContentArea()->object().GetAllBelow<CategoryFrameCategoryView>()) {
    if (tab->element() && tab->element()->id == kind->second) return &tab->button->object();
  }
  return nullptr;
}

// --- its buttons

void CategoryFrameCategoryView::Widgets(Template& t) {
  FrameCategoryViewAbstract::Widgets(t);
  t.optional(selectImage, "selectImage"), t.optional(frameImage, "frameImage");
  t.optional(lockIcon, "lockIcon"), t.optional(unlockAnimationObject, "unlockAnimationObject");
  t.optional(particles, "particles");
}

void CategoryFrameCategoryView::OnCreated() {
  FrameCategoryViewAbstract::OnCreated();
  if (unlockAnimationObject) unlockAnimationObject->active(false);
  buttonEnable(true);
}

void CategoryFrameCategoryView::buttonEnable(bool value) {
  isEnabled = value;
  if (lockIcon) lockIcon->active(!value);
  Tint(value);
}

void CategoryFrameCategoryView::Tint(bool available) {
  Color color = available ? UIUtil::DefaultAvailableColor : UIUtil::DefaultUnavailableColor;
  for (Graphic* graphic : {static_cast<Graphic*>(selectImage.get()), static_cast<Graphic*>(titleText.get())}) {
    if (graphic) graphic->color(color);
  }
}

void CategoryFrameCategoryView::SetElement(const MainMenuElement& element) {
  menuElement = std::make_shared<MainMenuElement>(element);
  CheckEnable();
}

void CategoryFrameCategoryView::CheckEnable() {
  bool shown = MainMenuExec::GetDisp(menuElement->id);
  object().active(shown);
  bool enable = shown && MainMenuExec::GetEnable(menuElement->id);
  if (enable != isEnabled) buttonEnable(enable);
}

Task CategoryFrameCategoryView::PlayUnlockAnimation() {
  if (lockIcon) lockIcon->active(false);
  if (unlockAnimationObject) unlockAnimationObject->active(true);
  co_await Seconds(2);
}

Task CategoryFrameCategoryView::PlayAnimation(int32_t index, float delayTime) {
  constexpr float distance = 120, seconds = 0.25f, larger = 1.04f;
  constexpr int sparks = 10;
  if (index != 0 && index != 1) co_return;
  if (!index) UIExtension::CanvasGroup(object()).alpha(0);
  co_await GameSeconds(delayTime);
  if (index) {
    TweenScale::Begin(object(), {larger, larger, 1}, {1, 1, 1}, seconds)->ease = Ease::Out;
    if (particles) particles->Emit(sparks);
  } else {
    Vector2 place = RectTransform::Of(object()).anchoredPosition();
    Vector3 end{place.x, place.y, 0};
    TweenPosition::Begin(object(), end - Vector3{distance, 0, 0}, end, seconds)->ease = Ease::Out;
    TweenAlpha::Begin(object(), 0, 1, seconds);
  }
  co_await Seconds(seconds);
}

// --- hubs

void CategoryFrameWindowBase::SetHelpBook(UIManagerKind helpBookId) {
  helpBook = FindHelpBook(helpBookId);
  frame->EnableHelpButton(!helpBook.empty());
}

FrameWindowAbstract* CategoryFrameWindowBase::CreateFrameWindow() {
  return FrameWindowAbstract::Create<CategoryFrameWindow>("UGUI/FrameWindow/CategoryFrameWindow");
}

FrameCategoryViewAbstract* CategoryFrameWindowBase::CreateCategory(CategoryInfo& category) {
  if (category.categoryView) return category.categoryView.get();
  return UIUtil::CreateUI<CategoryFrameCategoryView>("UGUI/FrameWindow/CategoryFrameCategoryView",
                                                     CanvasManager::Layer::SceneUI);
}

/// No menu gives these screens one.
static std::string_view PictureOf(UIManagerKind id) {
  switch (id) {
    case UIManagerKind::CONFIG:
      return "settings";
    case UIManagerKind::HELP_BOOK:
      return "help";
    case UIManagerKind::WEBVIEW_TOS:
      return "book";
    case UIManagerKind::WEBVIEW_PRIVACY:
      return "lock";
    case UIManagerKind::WEBVIEW_PENALTY:
      return "shield";
    case UIManagerKind::WEBVIEW_INQUIRY:
      return "mail";
    case UIManagerKind::LOG_OUT:
      return "back";
    default:
      return "menu";
  }
}

void CategoryFrameWindowControllerAbstract::AddButton(UIManagerKind id, std::string message, Function<void()> action) {
  if (!MainMenuExec::GetDisp(id)) return;
  if (message.empty()) message = gr().contentsData.GetName(id);
  if (!action) action = [id] { MainMenuExec::CreateUIManager(id); };
  AddButton(static_cast<int32_t>(id), std::move(message), std::move(action), MainMenuExec::CheckEnable(id));
  auto* tab =
      static_cast<CategoryFrameCategoryView*>(FindCategoryInfoById(static_cast<int32_t>(id))->categoryView.get());
  if (tab->selectImage) tab->selectImage->look(PictureOf(id));
}

void CategoryFrameWindowControllerAbstract::AddButton(int32_t id, std::string message, Function<void()> action,
                                                      bool enable) {
  AddCategory(std::move(action), id, std::move(message));
  SetEnable(id, enable);
}

void CategoryFrameWindowControllerAbstract::SetEnable(int32_t id, bool enable) {
  // Only its colours: the button still says why the screen is locked.
  auto* category = FindCategoryInfoById(id);
  auto* tab = category ? dynamic_cast<CategoryFrameCategoryView*>(category->categoryView.get()) : nullptr;
  if (tab) tab->Tint(enable);
}

FrameWindowAbstract* CategoryFrameWindowController2Abstract::CreateFrameWindow() {
  return FrameWindowAbstract::Create<CategoryFrameWindow>("UGUI/FrameWindow/CategoryFrameWindow2");
}

CategoryFrameCategoryView* CategoryFrameWindowController2Abstract::AddButton(const MainMenuElement& element,
                                                                             Function<void()> action) {
  if (!action) action = [id = element.id] { MainMenuExec::CreateUIManager(id); };
  auto& category = AddCategory(std::move(action), element.id, element.name, element.description);
  auto* tab = static_cast<CategoryFrameCategoryView*>(category.categoryView.get());
  tab->SetElement(element);
  if (element.atlasType) {
    auto& atlases = *SpritePackManager::instance();
    atlases.GetSprite(tab->selectImage.get(), *element.atlasType, element.iconName);
    if (tab->frameImage) atlases.GetSprite(tab->frameImage.get(), *element.atlasType, element.frameName);
  }
  return tab;
}

Task CategoryFrameWindowController2Abstract::CheckMenuButtonUnlock() {
  co_await Seconds(0.5);
  std::vector<Ref<IMenuButton>> buttons;
  for (auto& category : categoryInfoList()) {
    if (auto* tab = dynamic_cast<IMenuButton*>(category->categoryView.get())) buttons.push_back(tab);
  }
  co_await CheckMenuButtonsUnlock(std::move(buttons),
                                  [this] { return frameWindowNavigation().currentWindow() == this; });
}
