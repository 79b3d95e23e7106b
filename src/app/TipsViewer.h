#pragma once
#include "engine/Graphics.h"
#include "engine/Template.h"

struct TipsElement;

/// The tips for a field, one after the other from a random one on.
class TipsSelecter {
 public:
  void SetElements(int32_t loginFieldNo);
  // Null when there are no tips. The first two go there, the others only look.
  const TipsElement* Next() { return Go(1); }
  const TipsElement* Prev() { return Go(-1); }
  const TipsElement* GetNext() const { return At(1); }
  const TipsElement* GetPrev() const { return At(-1); }

 private:
  size_t Place(int step) const { return (m_elements.size() + m_index + static_cast<size_t>(step)) % m_elements.size(); }
  const TipsElement* At(int step) const;
  const TipsElement* Go(int step);
  std::vector<const TipsElement*> m_elements;
  size_t m_index = 0;
};

/// Pictures of tips, kept on the device once they were downloaded.
class TipsImageManager {
 public:
  /// Null when it can't be had.
  static TaskOf<std::shared_ptr<Texture>> LoadImage(std::string resource_path);
};

/// A tip: its title, its text and a picture behind them.
class TipsViewer : public Component {
 public:
  void Show() { object().active(true); }
  void Hide() { object().active(false); }
  /// False when there is no tip for the field.
  bool InitSetting(int32_t loginFieldNo);
  void SetMessageText(const TipsElement& element);
  void SetMainSprite(std::shared_ptr<Texture> texture);
  void ShowImage(RawImage& image) { image.object().active(true); }
  void HideImage(RawImage& image) { image.object().active(false); }
  void SetSprite(std::shared_ptr<Texture> texture, RawImage& image);

  void OnCreated() override { HideImage(*centerImage); }
  void Widgets(Template& t) override;

 private:
  Ref<RawImage> centerImage;
  Ref<SceneObject> messageBoxObj;
  Ref<Label> titleText, messageText;
  TipsSelecter tipsSelecter;
};
