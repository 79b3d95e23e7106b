#pragma once
#include "ui/framework/Dialogs.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/widgets/SelectBar.h"

/// Where a dialog's picture comes from: a sprite, a name in a sprite pack, a texture, or a web address.
struct DialogPicture {
  SpritePackManager::SpritePtr sprite;
  SpritePackManager::AtlasType atlasType{};
  std::string imageName;
  std::shared_ptr<const Texture> texture;
  std::string url;
};

/// The picture of a dialog, also one that is still to come.
class DialogImage {
 public:
  void Show(Component& dialog, DialogPicture picture);
  void Parts(Template& t);

 private:
  Task Load(std::string url);
  void ShowSprite(SpritePackManager::SpritePtr sprite);
  void ShowTexture(std::shared_ptr<const Texture> texture);
  Ref<Image> image;
  Ref<RawImage> rawImage;
};

/// A message with a picture.
class OkImageDialog : public OkDialog {
 public:
  static OkImageDialog* Create(Function<void(bool)> resultAction, DialogOptions options, DialogPicture picture = {});
  void Widgets(Template& t) override;

 private:
  DialogImage picture;
};

/// A question with a picture and the time that is left for it.
class YesNoImageDialog : public YesNoDialog {
 public:
  static YesNoImageDialog* Create(Function<void(bool)> resultAction, DialogOptions options, DialogPicture picture = {},
                                  std::optional<DateTime> limitDate = {});
  void OnUpdate() override;
  void Widgets(Template& t) override;

 private:
  DialogImage picture;
  Ref<SceneObject> limitTextRoot;
  Ref<Label> limitText;
  std::optional<DateTime> endDate;
};

/// How something is paid.
enum class PaidShopConsumeType : int32_t { Free, FreeCoin, PaidCoin, BothCoin, Billing };

/// Asks whether to pay gems; the player can't say yes without enough of them.
class YesNoGemDialog : public YesNoDialog {
 public:
  static YesNoGemDialog* Create(Function<void(bool)> resultAction, DialogOptions options, int32_t gemSum,
                                PaidShopConsumeType consumeType);
  Color tintColor() const override { return colors::black.WithAlpha(0.5f); }
  void SetGem(int32_t gemSum, PaidShopConsumeType consumeType);
  void Widgets(Template& t) override;

 private:
  Ref<Label> priceText;
};

class ImageSelectDialogIcon;

/// Asks for one of several pictures. Reports whether, and which.
class ImageSelectDialog : public MessageDialogBase_Rich<bool, int32_t> {
 public:
  struct Element {
    SpritePackManager::AtlasType atlasType{};
    std::string imagePath;
  };
  static ImageSelectDialog* Create(Function<void(bool, int32_t)> resultAction, DialogOptions options,
                                   const std::vector<Element>& elements, int32_t defaultIndex = 0);
  void RegistEvent() override;
  bool OnBackKey() override;
  void SelectFirstObject() override;
  void Widgets(Template& t) override;

 private:
  void LoadIcons(const std::vector<Element>& elements);
  void OnSelect(int32_t index);
  Ref<SceneObject> iconRoot;
  Ref<ButtonTextPair> _okButton, _cancelButton;
  int32_t selectIndex = -1;
  std::vector<Ref<ImageSelectDialogIcon>> iconList;
};

class ImageSelectDialogIcon : public ButtonControlBase2<int32_t> {
 public:
  Ref<Image> image;
  void Widgets(Template& t) override;
};
