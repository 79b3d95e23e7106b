#include "ui/widgets/SelectBar.h"

#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"

namespace {

using Atlas = SpritePackManager::AtlasType;
constexpr const char* unusableFrame = "UIflame_button_Small_07";

/// The frame that replaces a chosen one when the control can't be used.
const std::map<std::string, const char*> interactableSpriteTable{
    {"UIflame_button_Select", unusableFrame},
    {"UIflame_button_Small_01", unusableFrame},
    {"UIflame_button_Small_02", unusableFrame},
    {"UIflame_button_Small_03", unusableFrame},
    {"UIflame_button_Small_04", unusableFrame},
    {"UIflame_button_Small_05", unusableFrame},
    {"UIflame_button_Small_06", unusableFrame},
    {"UIflame_button_Small_08", unusableFrame},
    {"UIflame_button_Myset_01", "UIflame_button_Myset_02"}};

std::optional<Color> TextColorOn(const Sprite* frame) {
  auto& table = SelectBar::textColorTable();
  auto found = frame ? table.find(frame->name) : table.end();
  return found == table.end() ? std::nullopt : std::optional(found->second);
}

const Sprite* PackSprite(const char* name) { return SpritePackManager::instance()->GetSprite(Atlas::D, name).get(); }

/// How controls with this frame look when they are not chosen, and when they are.
std::pair<std::string, std::string> LooksOf(const std::string& frame) {
  if (frame.empty()) return {"", "tab-on"};
  if (frame == "btn-go") return {"btn", "btn-go"};
  return {frame, frame == "btn" || frame == "row" ? "row-on" : frame};
}

}  // namespace

const std::map<std::string, Color>& SelectBar::textColorTable() {
  static const auto colors = [] {
    std::map<std::string, Color> all;
    for (const char* light : {"button_01",
                              "button_02",
                              "button_Myset_02",
                              "button_Select",
                              "Button_SideMenu",
                              "button_Small_01",
                              "button_Small_03",
                              "button_Small_06",
                              "button_Small_07",
                              "button_Small_08",
                              "main02",
                              "main05",
                              "main06",
                              "main010",
                              "tab02",
                              "tab04",
                              "sub01",
                              "sub01_02",
                              "sub01_03",
                              "sub04",
                              "sub07",
                              "sub10",
                              "sub11"}) {
      all[std::string("UIflame_") + light] = UIUtil::DefaultBaseColor;
    }
    for (const char* dark : {"button_Myset_01", "button_Small_02", "button_Small_04", "button_Small_05", "main",
                             "main03", "main07", "main08", "main09", "main011", "tab01", "tab03", "sub01_04", "sub02",
                             "sub03", "sub05", "sub06", "sub08", "sub09"}) {
      all[std::string("UIflame_") + dark] = UIUtil::DefaultBaseColor2;
    }
    return all;
  }();
  return colors;
}

void SelectBar::Widgets(Template& t) {
  t.value(_unSelectSprite, "unSelectSprite"), t.value(_selectSprite, "selectSprite");
  t.value(looks, "looks"), t.value(ignoreTextColor, "ignoreTextColor");
  t.optional(imageComponent, "imageComponent"), t.optional(textComponent, "textComponent");
}

void SelectBar::Select(SceneObject* target, bool selected) {
  if (target) target->GetOrAdd<SelectBar>()->selected(selected);
}
void SelectBar::NonInteract(SceneObject* target) {
  if (target) target->GetOrAdd<SelectBar>()->NonInteract();
}

void SelectBar::selected(bool value) {
  _selected = value;
  if (auto* control = object().Get<Selectable>(); control && !object().Get<Image>()) return Dress(*control);
  SetUpImage();
  if (imageComponent) imageComponent->sprite(value ? _selectSprite : _unSelectSprite);
  SetUpText();
  Ink(value ? selectColor : unSelectColor);
}

void SelectBar::SetUpImage() {
  if (imageComponent) return;
  imageComponent = object().Get<Image>();
  if (!imageComponent) return;
  if (!_unSelectSprite) _unSelectSprite = imageComponent->sprite();
  if (_selectSprite) return;
  // Both stay in the list of those that ship with the client.
  bool isRow = _unSelectSprite && _unSelectSprite->name == "row";
  _selectSprite = isRow ? Sprites::Find("row-on") : PackSprite("UIflame_button_Small_01");
}

void SelectBar::SetUpText() {
  if (ignoreTextColor) return;
  if (!textComponent) {
    textComponent = object().GetBelow<Label>(Inactive::Include);
    if (!textComponent) return void(ignoreTextColor = true);
    usualColor = textComponent->color();
  }
  unSelectColor = TextColorOn(_unSelectSprite).value_or(usualColor);
  selectColor = TextColorOn(_selectSprite).value_or(usualColor);
}

void SelectBar::Ink(Color color) {
  if (ignoreTextColor) return;
  textComponent->color(color);
  for (auto& graphic : coTextComponents) {
    if (graphic) graphic->color(color);
  }
}

void SelectBar::NonInteract() {
  if (auto* control = object().Get<Selectable>(); control && !object().Get<Image>()) return control->look("btn-off");
  SetUpText();
  auto unusable = _selectSprite ? interactableSpriteTable.find(_selectSprite->name) : interactableSpriteTable.end();
  if (!imageComponent || unusable == interactableSpriteTable.end()) return;
  imageComponent->sprite(PackSprite(unusable->second));
  Ink(UIUtil::DefaultCautionColor);
}

// --- controls that draw their own frame

void SelectBar::Dress(Selectable& control) {
  if (!looks) looks = LooksOf(control.look());
  control.look(_selected ? looks->second : looks->first);
  if (!isTab()) return;
  Redraw();
  // A chosen tab has a golden icon.
  for (Image* icon : object().GetAllBelow<Image>(Inactive::Include)) {
    if (_selected && icon->inked) {
      icon->color(look::lamp);
    } else if (!_selected && icon->color() == look::lamp) {
      icon->inked = true;
    }
  }
}

void SelectBar::Draw(DrawList& list) {
  Rect box = rect().area();
  if (_selected && isTab()) list.Box({box.x, box.y, 6 * look::px, box.height}, look::lamp);
}

// --- ToggleTextColorChange

void ToggleTextColorChange::Widgets(Template& t) {
  t.optional(toggle, "toggle");
  t.optional(textComponent, "textComponent");
  t.value(ignoreTextColor, "ignoreTextColor");
}

void ToggleTextColorChange::OnCreated() {
  if (!toggle) toggle = object().Get<Toggle>();
  if (!toggle) return;
  toggle->changed.Add(this, &ToggleTextColorChange::Apply);
  if (!textComponent) textComponent = object().GetBelow<Label>(Inactive::Include);
  if (!textComponent || !toggle->mark) return void(ignoreTextColor = true);
  unSelectColor = selectColor = textComponent->color();
  auto* mark = dynamic_cast<Image*>(toggle->mark.get());
  if (mark) selectColor = TextColorOn(mark->sprite()).value_or(selectColor);
  Apply(toggle->isOn());
}
void ToggleTextColorChange::Apply(bool isOn) {
  if (!ignoreTextColor) textComponent->color(isOn ? selectColor : unSelectColor);
}
