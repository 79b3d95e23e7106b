#include "ui/framework/FrameWindowAbstract.h"

#include "ui/framework/MainUIPart.h"
#include "ui/framework/UIUtil.h"

// --- tabs

void TabButton::Draw(DrawList& list) {
  if (look() != "tab") return Button::Draw(list);
  Rect box = rect().area();
  constexpr float line = 2 * look::px, inset = 20 * look::px;
  if (lit || shown() == State::Pressed) {
    if (Sprite* sprite = Sprites::Find("tab-on")) list.Frame(box, *sprite);
  } else {
    list.Box({box.x + inset, box.y - line, box.width - 2 * inset, line}, look::raisedBelow);
  }
}

void TabButton::Dress(Graphic& graphic) const {
  if (look() != "tab") return Button::Dress(graphic);
  auto* label = dynamic_cast<Label*>(&graphic);
  if (label) label->bold(lit);
  graphic.Ink(!lit ? look::mist : label ? look::bone : look::lamp);
}

void FrameCategoryViewAbstract::Widgets(Template& t) {
  t.own(button, "button");
  t(titleText, "#TitleText");
  t.optional(newImage, "#NewImage"), t.optional(icon, "icon"), t.optional(descriptionText, "descriptionText");
}

void FrameCategoryViewAbstract::OnCreated() {
  if (newImage) newImage->object().active(false);
  if (icon && !icon->sprite()) icon->object().active(false);
}

void FrameCategoryViewAbstract::SetIcon(std::string_view name) {
  if (!icon) return;
  icon->look(name);
  icon->object().active(!name.empty());
}

void FrameCategoryViewAbstract::SetIcon(std::shared_ptr<const Sprite> sprite) {
  if (!icon) return;
  icon->object().active(sprite != nullptr);
  icon->sprite(std::move(sprite));
}

// --- frames

void FrameWindowAbstract::Widgets(Template& t) {
  t.optional(backgroundImage, "#Background"), t.optional(headerArea, "#HeaderArea");
  t.optional(backButton, "#BackBbutton"), t.optional(helpButton, "#HelpButton"), t.optional(homeButton, "homeButton");
  t.optional(titleText, "#TitleText");
  t.optional(categoryArea, "#CategoryArea"), t.optional(extraCategoryArea, "#ExtraCategory");
  t.optional(viewArea, "#ViewArea"), t.optional(categorySelectMarker, "#Selector");
  t.optional(firstSelectObject, "firstSelectObject");
}

FrameWindowAbstract* FrameWindowAbstract::Create(std::string_view path, const ComponentType& type) {
  constexpr auto layer = CanvasManager::Layer::SceneUI;
  SceneObject* parent = CanvasManager::instance().GetLayer(layer);
  bool own = std::filesystem::exists(fmt::format("assets/ui/{}.xml", path));
  auto* frame =
      static_cast<FrameWindowAbstract*>(BuildUI(own ? path : "UGUI/FrameWindow/FrameWindow", parent, type, true));
  CanvasManager::instance().RegistPanel(layer, frame, false);
  return frame;
}

void FrameWindowAbstract::OnCreated() {
  if (categoryArea && !categoryScrollRect) categoryScrollRect = categoryArea->object().GetBelow<ScrollView>();
  if (!firstSelectObject) firstSelectObject = backButton;
  if (backgroundImage) backgroundImage->object().GetOrAdd<FullScreen>();
  if (categorySelectMarker) {
    categorySelectMarker->GetOrAdd<LayoutElement>()->ignoreLayout(true);
    categorySelectMarker->active(false);
  }
  ChangeCloseButton();
}

RectTransform* FrameWindowAbstract::categoryContentArea() const {
  return categoryScrollRect ? categoryScrollRect->content.get() : categoryArea.get();
}

void FrameWindowAbstract::EnableHelpButton(bool enable) {
  if (helpButton) helpButton->object().active(enable);
}

bool FrameWindowAbstract::OnBackKey() {
  // An open list closes first.
  if (std::ranges::any_of(object().GetAllBelow<MainUIPart>(), &MainUIPart::OnBackKey)) return true;
  if (backButton) backButton->clicked();  // also when the button can't be seen
  return true;
}

void FrameWindowAbstract::SelectFirstObject() {
  if (firstSelectObject && firstSelectObject->object().active() && firstSelectObject->IsInteractable()) {
    return firstSelectObject->Select();
  }
  SelectCancelObject();
}

void FrameWindowAbstract::SelectCancelObject() {
  if (backButton) backButton->Select();
}

void FrameWindowAbstract::SelectNear(Vector3 place) {
  if (!viewArea) return;
  auto controls = viewArea->object().GetAllBelow<Selectable>();
  std::erase_if(controls, [](auto* one) { return !one->navigable || !one->enabled() || !one->IsInteractable(); });
  auto distance = [&](auto* one) { return Distance(one->object().position(), place); };
  auto nearest = std::ranges::min_element(controls, {}, distance);
  if (nearest == controls.end()) return;
  auto* row = (*nearest)->object().parent()->GetAbove<Selectable>();
  (std::ranges::count(controls, row) ? row : *nearest)->Select();
}

SceneObject* FrameWindowAbstract::Seen(const Ref<Button>& button) {
  return button && button->object().active() ? &button->object() : nullptr;
}

SceneObject* FrameWindowAbstract::GetTutorialFocusObject(FocusObjectType type) {
  bool closeAll = type == FocusObjectType::MainMenu_CloseAll;
  if (closeAll && Seen(homeButton)) return Seen(homeButton);
  if ((closeAll || type == FocusObjectType::MainMenu_Close) && Seen(backButton)) return Seen(backButton);
  if (!viewArea) return nullptr;
  for (auto* page : viewArea->object().GetAllBelow<FrameContentViewAbstract>()) {
    if (SceneObject* target = page->GetTutorialFocusObject(type)) return target;
  }
  return nullptr;
}
