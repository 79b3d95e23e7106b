/*
 * Lets the player recolour hair, face and skin, either from a palette or with three HSV sliders.
 * InitValue turns the salon data into a list of sites, ShowSites gives each site a cell, and
 * OnChangePart makes one of them current and loads the sliders and palette for it. Changes from
 * both inputs end in SetColor, which updates site, cell and mark and reports through
 * onValueChanged. A site and its cell share one index. Init must come before InitValue, because it
 * sets the view and the tabs.
 */
#include "avatar/ColorSelectView.h"

#include "avatar/NewCharacterLook.h"
#include "core/CommonUtilBase.h"
#include "core/wordings/avatar.h"
#include "data/tables/GlobalResources.h"
#include "ui/framework/Dialogs.h"
#include "ui/widgets/SelectBar.h"
#include "ui/widgets/TabView.h"

using SalonType = SalonUtil::SalonType;

void SalonColorSelectSiteCell::Widgets(Template& t) { t(titleText, "titleText"), t(colorImage, "colorImage"); }

void PaletteButton::Widgets(Template& t) {
  ButtonControlBase::Widgets(t);
  t(colorImage, "colorImage"), t(chosen, "chosen");
}

// --- the sliders

namespace {

/// Hue, saturation and brightness, 0 to 255 each.
std::array<int, 3> ToHsvBytes(Color32 color) {
  // {255, 128, 0} has high 1, range 1 and hue 0.502 / 6 = 0.084, which gives the bytes 21, 255,
  // 255.
  float r = color.r / 255.f, g = color.g / 255.f, b = color.b / 255.f;
  float high = std::max({r, g, b}), range = high - std::min({r, g, b}), hue = 0;
  // A grey has no range, so it skips the division and keeps hue 0; black likewise gets saturation
  // 0 below.
  if (range > 0) {
    hue = high == r ? (g - b) / range : high == g ? 2 + (b - r) / range : 4 + (r - g) / range;
    // Hue is counted in sixths of the circle and can be negative when red is highest. {255, 0,
    // 128} gives -0.502, which wraps to 0.916, or byte 234.
    hue = hue < 0 ? hue / 6 + 1 : hue / 6;
  }
  auto byte = [](float part) { return static_cast<int>(std::nearbyint(Clamp01(part) * 255)); };
  return {byte(hue), byte(high > 0 ? range / high : 0), byte(high)};
}

}  // namespace

void ColorSelectView::Widgets(Template& t) {
  t(colorTab, "colorTab"), t(colorPaletteArea, "colorPaletteArea"), t(colorPaletteGridView, "colorPaletteGridView");
  t(paletteButtonTemplate, "paletteButtonTemplate"), t(colorSettingArea, "colorSettingArea");
  t(colorSelectSite, "colorSelectSite"), t(colorSelectSiteCell, "colorSelectSiteCell");
  t(resetColorButton, "resetColorButton");
  t(rgb[0].titleText, "hueText"), t(rgb[0].slider, "hueSlider"), t(rgb[0].valueText, "hueInput");
  t(rgb[1].titleText, "saturationText"), t(rgb[1].slider, "saturationSlider"), t(rgb[1].valueText, "saturationInput");
  t(rgb[2].titleText, "valueText"), t(rgb[2].slider, "valueSlider"), t(rgb[2].valueText, "valueInput");
}

void ColorSelectView::OnCreated() {
  static constexpr TextKey titles[] = {Text::HairSalonMenuUI36, Text::HairSalonMenuUI37, Text::HairSalonMenuUI38};
  for (size_t i = 0; i < rgb.size(); ++i) {
    rgb[i].titleText->text(Say(titles[i]));
    rgb[i].slider->Range(0, 255);
    rgb[i].slider->changed.Add(this, [this, i](float value) { SetByte(i, static_cast<int>(value)); });
    rgb[i].valueText->changed.Add(this, [this, i](const std::string& text) { OnInputValue(i, text); });
  }
}

// Raises no onColorChanged: merely showing a site must not write back a colour rounded by the HSV
// bytes. {255, 128, 0} would return with a green of about 126.
void ColorSelectView::InitSlider(Color32 color) {
  currentHSVColor = ToHsvBytes(color);
  for (size_t i = 0; i < rgb.size(); ++i) ShowByte(i);
}

void ColorSelectView::ShowByte(size_t index) {
  rgb[index].slider->SetSilently(static_cast<float>(currentHSVColor[index]));
  rgb[index].valueText->SetSilently(std::to_string(currentHSVColor[index]));
}

// Slider and text field both come through here, so each is redrawn to match the other. The colour
// sent is rebuilt from all three bytes, not just the one that changed.
void ColorSelectView::SetByte(size_t index, int value) {
  currentHSVColor[index] = std::clamp(value, 0, 255);
  ShowByte(index);
  auto& [hue, saturation, brightness] = currentHSVColor;
  onColorChanged(Color32::From(Color::FromHsv(static_cast<float>(hue) / 255, static_cast<float>(saturation) / 255,
                                              static_cast<float>(brightness) / 255)));
}

void ColorSelectView::OnInputValue(size_t index, const std::string& text) {
  bool number = std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
  // A minus sign, letter or space puts the old number back. Empty text passes the test, since
  // all_of is true for no characters.
  if (!number) return ShowByte(index);
  // More than three characters become 255 without std::stoi, which throws on numbers too large for
  // an int. "300" is parsed, and SetByte cuts it to 255.
  SetByte(index, text.size() > 3 ? 255 : text.empty() ? 0 : std::stoi(text));
  if (text.empty()) rgb[index].valueText->caret(1);
}

void ColorSelectView::SetColorPaletteMode(bool enable) {
  colorPaletteArea->active(enable);
  colorSettingArea->active(!enable);
}

// --- the colours that can be changed

void ColorSelectViewController::Init(ColorSelectView* shown, bool isCharacterCreate) {
  view = shown;
  view->resetColorButton->object().active(!isCharacterCreate);
  view->resetColorButton->button()->clicked.Add(this, [this] { StartTask(OnResetColor()); });
  // These two stay hidden as patterns; ShowSites and SetColorPalette copy them when they need
  // more.
  view->colorSelectSiteCell->object().active(false);
  view->paletteButtonTemplate->object().active(false);
  view->onColorChanged.Add(this, [this](Color32 color) { SetColor(current, color); });
  auto tab = [this](ColorSelectView::ColorSelectMode mode, TextKey caption) {
    bool isPalette = mode == ColorSelectView::ColorSelectMode::ColorPalette;
    view->colorTab->AddTab(static_cast<int32_t>(mode), Say(caption), [this, isPalette](int32_t) {
      view->SetColorPaletteMode(isPalette);
      return true;
    });
  };
  tab(ColorSelectView::ColorSelectMode::ColorPalette, Text::HairSalonMenuUI31);
  tab(ColorSelectView::ColorSelectMode::Numeric, Text::HairSalonMenuUI32);
}

void ColorSelectViewController::AddSites(SalonType type, const SalonDataObject& data) {
  static constexpr TextKey hairNames[] = {Text::HairSalonMenuUI44, Text::HairSalonMenuUI45, Text::HairSalonMenuUI46,
                                          Text::HairSalonMenuUI47};
  static constexpr TextKey faceNames[] = {Text::HairSalonMenuUI29, Text::HairSalonMenuUI28, TextKey{},
                                          Text::HairSalonMenuUI30, Text::HairSalonMenuUI20};
  auto& edit = data.GetEditData(type);
  auto* part = SalonUtil::PartOf(type, edit.editElement->ID);
  auto colors = PlainColors(edit.editColor);
  auto original = PlainColors(edit.originalColor);
  for (size_t i = 0; i < colors.size(); ++i) {
    // The place in the whole list, while i counts within this part. For a face the skin is added
    // second, so its places follow on from the face's.
    size_t place = sites.size();
    TextKey name = shownType == SalonType::HairType ? hairNames[i]
                   : place < std::size(faceNames)   ? faceNames[place]
                                                    : TextKey{};
    Site site{type, i, colors[i], original[i], part ? part->isColorChangeables[i] : i == 0};  // of the skin only one
    site.color.a = 255;
    site.name = name == TextKey{} ? "" : Say(name);
    // A site without a name gets a letter by its place: the third site of a face has an empty key
    // and becomes " C".
    if (site.name.empty()) site.name = fmt::format(" {}", static_cast<char>('A' + place));
    sites.push_back(site);
  }
}

void ColorSelectViewController::InitValue(SalonType type, const SalonDataObject& data, bool init) {
  // shownType has to change before AddSites and ShowSites, which read it. Other types change it
  // too but leave the old sites, so coming back to hair or face counts as a new type.
  bool sameType = std::exchange(shownType, type) == type;
  if (type == SalonType::HairType || type == SalonType::FaceType) {
    sites.clear();
    AddSites(type, data);
    if (type == SalonType::FaceType) AddSites(SalonType::SkinColor, data);
    ShowSites();
    // The player's choice survives a refresh of the same type while that colour can still be
    // changed. Otherwise the first changeable site is taken, or the last site if there is none.
    bool stays = sameType && current < sites.size() && sites[current].changeable;
    auto first = std::ranges::find_if(sites, &Site::changeable);
    OnChangePart(stays                  ? current
                 : first == sites.end() ? sites.size() - 1
                                        : static_cast<size_t>(first - sites.begin()));
  }
  if (init) view->colorTab->SetTab(0);
}

void ColorSelectViewController::ShowSites() {
  SceneObject& pattern = view->colorSelectSiteCell->object();
  // Cells are only added and then reused; those beyond the sites are hidden. The index given here
  // stays for good, so a click finds the site at the same position.
  while (cells.size() < sites.size()) {
    auto* cell = pattern.Copy(view->colorSelectSite.get())->Get<SalonColorSelectSiteCell>();
    cell->index = cells.size();
    cell->onClick.Add(this, [this](SalonColorSelectSiteCell* clicked) { OnChangePart(clicked->index); });
    cells.push_back(cell);
  }
  // The eyes' second colour stands beside the first.
  static constexpr std::array<int, 10> faceOrder{0, 3, 1, 2, 4, 5, 6, 7, 8, 9};
  for (size_t i = 0; i < cells.size(); ++i) {
    cells[i]->object().active(i < sites.size() && sites[i].changeable);
    if (i >= sites.size()) continue;
    cells[i]->titleText->text(sites[i].name);
    cells[i]->colorImage->color(sites[i].color);
    bool ordered = shownType == SalonType::FaceType && i < faceOrder.size();
    // Only the order on screen changes: for a face, cell 1 is set to position 3 and cells 2 and 3
    // to positions 1 and 2. cell->index still names the site.
    cells[i]->object().siblingIndex(ordered ? faceOrder[i] : static_cast<int>(i));
  }
}

// `current` is set first because the slider and palette handlers read it when they fire, not when
// they are connected.
void ColorSelectViewController::OnChangePart(size_t site) {
  current = site;
  view->InitSlider(sites[site].color);
  for (auto& cell : cells) SelectBar::Select(cell.get(), cell->index == site);
  SetColorPalette(sites[site]);
}

void ColorSelectViewController::SetColorPalette(const Site& site) {
  bool isSkin = site.type == SalonType::SkinColor;
  // Skin can only use the palette, so its tab is chosen before the numeric one is switched off.
  if (isSkin || !view->colorTab->isSelected()) view->colorTab->SetTab(0);
  view->colorTab->SetActive(static_cast<int32_t>(ColorSelectView::ColorSelectMode::Numeric), !isSkin);
  // site.index counts within the part. Every hair colour and the face's colour 1 use list 1002,
  // the face's other colours 1003.
  int32_t id = isSkin ? 1001 : site.type == SalonType::HairType || site.index == 1 ? 1002 : 1003;
  auto colors = gr().colorData.GetColorList(id);
  while (palette.size() < colors.size()) {
    auto* button = view->paletteButtonTemplate->object().Copy(view->colorPaletteGridView.get())->Get<PaletteButton>();
    // The handler reads the button's colour at the time of the click, so a button can be refilled
    // from another list without connecting it again.
    button->onClick.Add(this, [this](PaletteButton* clicked) {
      SetColor(current, clicked->color());
      view->InitSlider(clicked->color());
    });
    palette.push_back(button);
  }
  for (size_t i = 0; i < palette.size(); ++i) {
    palette[i]->object().active(i < colors.size());
    if (i < colors.size()) palette[i]->colorImage->color(colors[i]);
  }
  // Comes after the buttons are filled, because MarkChosen compares with the colours they show.
  MarkChosen(site.color);
}

// A colour made with the sliders may match no button, and then none is marked.
void ColorSelectViewController::MarkChosen(Color32 color) {
  for (auto& button : palette) button->chosen->active(button->color() == color);
}

void ColorSelectViewController::SetColor(size_t site, Color32 color) {
  sites[site].color = color;
  cells[site]->colorImage->color(color);
  MarkChosen(color);
  // Listeners get the part and the index within it, not the place in the list. If a face had four
  // colours, the first skin colour would be site 4 but be reported as SkinColor 0.
  onValueChanged(sites[site].type, sites[site].index, color);
}

Task ColorSelectViewController::OnResetColor() {
  bool sure = co_await AskYesNo({.message = Say(Text::HairSalonMenuUI41), .bgType = DialogBase::BackgroundType::Blur});
  if (!sure) co_return;
  for (size_t i = 0; i < sites.size(); ++i) {
    if (sites[i].changeable) SetColor(i, sites[i].resetColor);
  }
  // The loop leaves the palette mark at the last colour it reset, so the current site's sliders
  // and mark are loaded again.
  OnChangePart(current);
}
