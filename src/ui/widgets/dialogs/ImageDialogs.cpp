#include "ui/widgets/dialogs/ImageDialogs.h"

#include "api/CommonUtil.h"
#include "app/GameSystem.h"
#include "app/GemManager.h"
#include "core/Format.h"
#include "core/Wordings.h"
#include "core/wordings/widgets.h"
#include "platform/WWWUtil.h"
#include "ui/framework/UIUtil.h"

// --- the picture

void DialogImage::Parts(Template& t) {
  t.optional(image, "image");
  t.optional(rawImage, "rawImage");
}

void DialogImage::Show(Component& dialog, DialogPicture picture) {
  ShowSprite(picture.sprite);
  ShowTexture(picture.texture);
  if (!picture.imageName.empty()) {
    SpritePackManager::instance()->RequestSprite(
        &dialog, [this](SpritePackManager::SpritePtr sprite) { ShowSprite(std::move(sprite)); }, picture.atlasType,
        picture.imageName);
  }
  if (!picture.url.empty()) dialog.StartTask(Load(picture.url));
}

Task DialogImage::Load(std::string url) {
  auto loaded = co_await WWWUtil::LoadWWWTexture(url);
  ShowTexture(loaded.texture);
}

void DialogImage::ShowSprite(SpritePackManager::SpritePtr sprite) {
  if (!image) return;
  image->object().active(sprite != nullptr);
  image->sprite(sprite);
}
void DialogImage::ShowTexture(std::shared_ptr<const Texture> texture) {
  if (!rawImage) return;
  rawImage->object().active(texture != nullptr);
  rawImage->texture(texture);
  if (!texture) return;
  // As wide as the dialog's texts, which aren't laid out yet, and as high as the picture then is.
  constexpr float width = 720 * look::px;
  float height = width * static_cast<float>(texture->height()) / static_cast<float>(texture->width());
  rawImage->object().GetOrAdd<LayoutElement>()->wanted({width, std::min(height, 360 * look::px)});
}

// --- OkImageDialog and YesNoImageDialog

void OkImageDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  picture.Parts(t);
}
OkImageDialog* OkImageDialog::Create(Function<void(bool)> resultAction, DialogOptions options, DialogPicture picture) {
  auto* dialog = UIUtil::CreatePanelUI<OkImageDialog>("UGUI/Dialog/OkImageDialog", options.layer);
  dialog->Fill(std::move(resultAction), options);
  dialog->picture.Show(*dialog, std::move(picture));
  return dialog;
}

void YesNoImageDialog::Widgets(Template& t) {
  YesNoDialog::Widgets(t);
  picture.Parts(t);
  t.optional(limitTextRoot, "limitTextRoot"), t.optional(limitText, "limitText");
}
YesNoImageDialog* YesNoImageDialog::Create(Function<void(bool)> resultAction, DialogOptions options,
                                           DialogPicture picture, std::optional<DateTime> limitDate) {
  options.bgType = options.bgType.value_or(BackgroundType::BlurButton);
  auto* dialog = UIUtil::CreatePanelUI<YesNoImageDialog>("UGUI/Dialog/YesNoImageDialog", options.layer);
  dialog->Fill(std::move(resultAction), options);
  dialog->endDate = limitDate;
  dialog->picture.Show(*dialog, std::move(picture));
  return dialog;
}
void YesNoImageDialog::OnUpdate() {
  if (limitTextRoot) limitTextRoot->active(endDate.has_value());
  if (!endDate || !limitText) return;
  limitText->text(Say(Text::BattlePassUI5) + ": " + CommonUtil::GetLimitStringFull(endDate));
}

// --- YesNoGemDialog

void YesNoGemDialog::Widgets(Template& t) {
  YesNoDialog::Widgets(t);
  t(priceText, "priceText");
}
YesNoGemDialog* YesNoGemDialog::Create(Function<void(bool)> resultAction, DialogOptions options, int32_t gemSum,
                                       PaidShopConsumeType consumeType) {
  options.bgType = options.bgType.value_or(BackgroundType::TintButton);
  auto* dialog = UIUtil::CreatePanelUI<YesNoGemDialog>("UGUI/Dialog/YesNoGemDialog", options.layer);
  dialog->Fill(std::move(resultAction), options);
  dialog->SetGem(gemSum, consumeType);
  return dialog;
}

void YesNoGemDialog::SetGem(int32_t gemSum, PaidShopConsumeType consumeType) {
  using enum PaidShopConsumeType;
  GemManager::GemData gems = GameSystem::inst ? GameSystem::inst->gemManager->data : GemManager::GemData();
  std::string price;
  std::optional<int32_t> balance;
  if (consumeType == FreeCoin) {
    price = Format("{0} {1:N0}", Say(Text::GXShopMainUI3), gemSum);
    balance = gems.freeGem;
  } else if (consumeType == PaidCoin) {
    price = Format("{0} {1:N0}", Say(Text::GXShopMainUI2), gemSum);
    balance = gems.paidGem();
  } else if (consumeType == BothCoin) {
    price = Format("{0:N0} ({2}: {1:N0})", gemSum, std::max(0, gemSum - gems.freeGem), Say(Text::GXShopMainUI20));
    balance = gems.gem;
  }
  bool enough = balance && *balance >= gemSum;
  priceText->text(enough ? price : UIUtil::SetColorTag(UIUtil::ColorTag::caution, price));
  _yesButton->interactable(enough);
}

// --- ImageSelectDialog

void ImageSelectDialogIcon::Widgets(Template& t) { t(image, "image"); }

void ImageSelectDialog::Widgets(Template& t) {
  MessageDialogBase_Rich::Widgets(t);
  t(iconRoot, "iconRoot");
  t(_okButton, "_okButton"), t(_cancelButton, "_cancelButton", Cancel);
}
ImageSelectDialog* ImageSelectDialog::Create(Function<void(bool, int32_t)> resultAction, DialogOptions options,
                                             const std::vector<Element>& elements, int32_t defaultIndex) {
  auto* dialog = UIUtil::CreatePanelUI<ImageSelectDialog>("UGUI/Dialog/ImageSelectDialog", options.layer);
  dialog->SetTitle(options.title);
  dialog->SetMessage(options.message);
  if (dialog->messageText()) dialog->messageText()->object().active(!options.message.empty());
  dialog->selectIndex = std::max(0, std::min(defaultIndex, static_cast<int32_t>(elements.size()) - 1));
  dialog->LoadIcons(elements);
  dialog->resultAction = std::move(resultAction);
  dialog->_okButton->SetText(Text::OkUI1);
  dialog->_cancelButton->SetText(Text::CancelUI1);
  dialog->SetBackgroundType(options.bgType.value_or(BackgroundType::Blur));
  return dialog;
}

void ImageSelectDialog::LoadIcons(const std::vector<Element>& elements) {
  for (auto& element : elements) {
    auto* icon = UIUtil::CreateUI<ImageSelectDialogIcon>("UGUI/Dialog/ImageSelectDialogIcon", iconRoot);
    icon->id = static_cast<int32_t>(iconList.size());
    icon->onClick.Add(this, &ImageSelectDialog::OnSelect);
    SelectBar::Select(icon, icon->id == selectIndex);
    iconList.push_back(icon);
    auto show = [icon](SpritePackManager::SpritePtr sprite) {
      if (sprite) icon->image->sprite(sprite);
    };
    SpritePackManager::instance()->RequestSprite(icon, show, element.atlasType, element.imagePath);
  }
}
void ImageSelectDialog::OnSelect(int32_t index) {
  if (index == selectIndex) return;
  SelectBar::Deselect(iconList[selectIndex]);
  SelectBar::Select(iconList[index]);
  selectIndex = index;
}

void ImageSelectDialog::RegistEvent() {
  Clicked(_okButton, [this] { Answer(true, selectIndex); });
  Clicked(_cancelButton, [this] { Answer(false, selectIndex); });
}
bool ImageSelectDialog::OnBackKey() {
  Answer(false, selectIndex);
  return true;
}
void ImageSelectDialog::SelectFirstObject() { _okButton->button()->Select(); }
