#pragma once
#include "core/LoadedText.h"
#include "engine/Template.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/UIExtension.h"

/// Creates, shows and hides screens, and has the colours and texts that they share.
class UIUtil {
 public:
  static constexpr float DefaultFadeSec = 0.25f;
  static constexpr Vector2 minCanvasSize = Canvas::reference;

  static constexpr Color DefaultTintColor{0, 0, 0, 0.8f};
  static constexpr Color DefaultBaseColor = Color::Bytes(0x3c2a13ff), DefaultBaseColor2 = Color::Bytes(0xfff3ceff),
                         DefaultActiveColor = Color::Bytes(0x008194ff), DefaultCautionColor = Color::Bytes(0x8a0010ff),
                         DefaultAccentColor = Color::Bytes(0xffdb9dff), DefaultAvailableColor = colors::white,
                         DefaultUnavailableColor = colors::gray, DefaultAvailableColor2 = Color::Bytes(0xfee7b2ff),
                         DefaultAvailableColor3 = DefaultAvailableColor2,
                         DefaultUnavailableColor2 = Color::Bytes(0xccbd9bff),
                         DefaultUnavailableColor3 = DefaultUnavailableColor2, HighlightColor = Color::Bytes(0x008000ff);

  // --- creating
  template <class T>
  static T* CreateUI(std::string_view path, SceneObject* parent = nullptr) {
    return engine::CreateUI<T>(path, parent);
  }
  template <class T>
  static T* CreateUI(std::string_view path, CanvasManager::Layer layer) {
    return engine::CreateUI<T>(path, CanvasManager::instance().GetLayer(layer));
  }
  /// A screen that takes part in the focus and the back key.
  template <class T>
  static T* CreatePanelUI(std::string_view path, CanvasManager::Layer layer) {
    auto& root = CanvasManager::instance();
    T* panel = engine::CreatePanelUI<T>(path, root.GetLayer(layer));
    root.RegistPanel(layer, panel, false);
    return panel;
  }

  // --- fading; the callback comes before an object is switched off
  static Task Fade(bool fadeIn, Ref<SceneObject> object, float fadeSec);
  static Task Display(Ref<SceneObject> object, float fadeSec, Function<void()> finished = {});
  static Task Hide(Ref<SceneObject> object, float fadeSec, Function<void()> finished = {});
  static Task Wakeup(Ref<SceneObject> object, float fadeSec, Function<void()> finished = {});
  static Task Sleep(Ref<SceneObject> object, float fadeSec, Function<void()> finished = {});

  // --- switches of an object's group
  static void Visible(SceneObject* object, bool on);
  static bool IsVisible(const SceneObject* object);
  static void Interactable(SceneObject* object, bool on);
  /// Half transparent when it is not.
  static void Valid(SceneObject* object, bool on);

  // --- texts
  enum class ColorTag : uint8_t {
    normal,
    caution,
    note,
    highlight,
    highlight2,
    highlight3,
    highlight4,
    up,
    up2,
    down,
    disable,
    buildStatusRate
  };
  static std::string SetColorTag(ColorTag tag, std::string_view value);
  static std::string GetModifiedMessage(std::string text) { return ::GetModifiedMessage(std::move(text)); }
  static std::string StripSymbols(std::string text, std::string_view replacement) {
    return ::StripSymbols(std::move(text), replacement);
  }
  static float GetPreferredWidth(const Label& label, std::string_view text) { return label.preferredSize(text).x; }
  static bool IsOverSize(const Label& label, float width) { return label.rect().width() < width; }
  static std::string GetTextWithEllipsis(const Label& label, std::string text);
  /// How many characters fit into the label, at least one.
  static size_t GetTextCountVisible(const Label& label, std::string_view text);
  /// Pages that fit into the label. Colours go on from one page to the next.
  static std::vector<std::string> GetSpritTexts(const Label& label, std::string text);
  /// Lets the label grow beyond its parent, so that it can be scrolled, only where it has to.
  static void FitTextParentRect(Label& label, bool fitVertical, bool fitHorizontal);

  // --- pictures
  /// Nothing for what is no PNG file.
  static std::shared_ptr<Texture> ReadPNG(std::span<const uint8_t> bytes);
  static std::shared_ptr<const Sprite> GenerateSprite(const std::optional<Bitmap>& picture);

  // --- places
  /// Where a point of the field is seen, as the position of an object of the user interface.
  static Vector3 FromField(Vector3 point);
  static Vector2 GetConvertedLocalPosition(const RectTransform& target, const RectTransform& parent) {
    return parent.FromScreen(target.ToScreen());
  }
  static void ScrollVerticalToBeTop(ScrollView* view, const RectTransform* item) {
    Scroll(view, item, Axis::Height, 1);
  }
  static void ScrollVerticalToCentering(ScrollView* view, const RectTransform* item) {
    Scroll(view, item, Axis::Height, 0.5f);
  }
  static void ScrollVerticalToBeBottom(ScrollView* view, const RectTransform* item) {
    Scroll(view, item, Axis::Height, 0);
  }
  static void ScrollHorizontalToBeLeft(ScrollView* view, const RectTransform* item) {
    Scroll(view, item, Axis::Width, 0);
  }
  static void ScrollHorizontalToCentering(ScrollView* view, const RectTransform* item) {
    Scroll(view, item, Axis::Width, 0.5f);
  }
  static void ScrollHorizontalToBeRight(ScrollView* view, const RectTransform* item) {
    Scroll(view, item, Axis::Width, 1);
  }
  /// Starts every tween below the object from its beginning.
  static void PlayTween(SceneObject* root);

 private:
  static void Scroll(ScrollView* view, const RectTransform* item, Axis axis, float align);
};
