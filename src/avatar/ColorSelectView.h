#pragma once
#include "avatar/SalonDataObject.h"
#include "ui/framework/ButtonWidgets.h"

class TabView;

/// One of the colours that can be changed.
class SalonColorSelectSiteCell : public ButtonControlBase<SalonColorSelectSiteCell> {
 public:
  size_t index = 0;
  Ref<Label> titleText;
  Ref<Image> colorImage;
  void Widgets(Template& t) override;
};

/// A colour of the palette.
class PaletteButton : public ButtonControlBase<PaletteButton> {
 public:
  Ref<Image> colorImage;
  Ref<SceneObject> chosen;
  Color32 color() const { return Color32::From(colorImage->color()); }
  void Widgets(Template& t) override;
};

/// A palette, and sliders for hue, saturation and brightness.
class ColorSelectView : public Component {
 public:
  enum class ColorSelectMode : int32_t { ColorPalette, Numeric };
  struct ColorElement {
    Ref<Label> titleText;
    Ref<Slider> slider;
    Ref<InputField> valueText;
  };
  Ref<TabView> colorTab;
  Ref<SceneObject> colorPaletteArea, colorPaletteGridView, colorSettingArea, colorSelectSite;
  Ref<PaletteButton> paletteButtonTemplate;
  Ref<SalonColorSelectSiteCell> colorSelectSiteCell;
  Ref<ButtonTextPair> resetColorButton;
  std::array<ColorElement, 3> rgb;
  /// The player has moved a slider or typed a number.
  Event<Color32> onColorChanged;

  void InitSlider(Color32 color);
  void SetColorPaletteMode(bool enable);
  void OnCreated() override;
  void Widgets(Template& t) override;

 private:
  void SetByte(size_t index, int value);
  void ShowByte(size_t index);
  void OnInputValue(size_t index, const std::string& text);
  std::array<int, 3> currentHSVColor{};
};

/// Lets the player choose the colours of hair or face, one after the other.
class ColorSelectViewController : public Component {
 public:
  using SalonType = SalonUtil::SalonType;
  Function<void(SalonType, size_t index, Color32)> onValueChanged;

  void Init(ColorSelectView* view, bool isCharacterCreate);
  /// Shows the colours of hair or face; `init` begins with the palette.
  void InitValue(SalonType type, const SalonDataObject& data, bool init);

 private:
  /// A colour of a part.
  struct Site {
    SalonType type{};
    size_t index = 0;
    Color32 color, resetColor;
    bool changeable = false;
    std::string name;
  };
  void AddSites(SalonType type, const SalonDataObject& data);
  void ShowSites();
  void OnChangePart(size_t site);
  void SetColorPalette(const Site& site);
  void MarkChosen(Color32 color);
  void SetColor(size_t site, Color32 color);
  Task OnResetColor();

  Ref<ColorSelectView> view;
  std::vector<Site> sites;
  std::vector<Ref<SalonColorSelectSiteCell>> cells;
  std::vector<Ref<PaletteButton>> palette;
  size_t current = 0;
  SalonType shownType = SalonType::GenderType;
};
