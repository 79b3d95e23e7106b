#include "progress/PictorialBookViews.h"

#include "core/wordings/items.h"
#include "core/wordings/progress.h"
#include "data/tables/GlobalResources.h"
#include "ui/framework/SpritePackManager.h"
#include "ui/framework/UIUtil.h"
#include "ui/widgets/InformTextWindow.h"
#include "ui/widgets/SelectBar.h"

// --- PictorialBookElementIcon

void PictorialBookElementIcon::Widgets(Template& t) {
  t(_icon, "_icon"), t(_noticeIcon, "_noticeIcon"), t(_lvText, "_lvText");
  t(_gaugeRoot, "_gaugeRoot"), t(_gauge, "_gauge");
  t(_lockRootObj, "_lockRootObj"), t(_lockText, "_lockText");
}

void PictorialBookElementIcon::Set(const PictorialBookElementDisplayData& data) {
  const PictorialBookObjectElement& element = *data.pictorialBookObjectElement;
  _icon->SetPictorialBookIcon(element.icon);
  _icon->itemSprite->color(data.unlocked ? colors::white : colors::black);
  _noticeIcon->object().active(data.badge);
  _lvText->text(Say(Text::CharacterBarUI1, data.object_lv));
  _gauge->fillAmount(data.expRate());
  _gauge->color(data.isMaxLevel() ? PictorialBookUtil::maxLevelColor : PictorialBookUtil::normalLevelColor);
  _lockRootObj->active(!data.unlocked);
  _lockText->text(Say(Text::DPictorialBookUI4, element.needPlayerLevel));
}

void PictorialBookElementIcon::SetIcon(const std::string& iconName) {
  _icon->SetPictorialBookIcon(iconName);
  _lvText->text("");
  for (SceneObject* part : {&_noticeIcon->object(), _gaugeRoot.get(), _lockRootObj.get()}) part->active(false);
}

// --- PictorialBookElementIconList

void PictorialBookElementIconList::Widgets(Template& t) { t(_scrollRect, "_scrollRect"), t(_noneText, "_noneText"); }
void PictorialBookElementIconList::OnCreated() {
  _noneText->text(Say(Text::ItemSelectUI3));
  _noneText->object().active(false);
}

void PictorialBookElementIconList::AddRangeItem(std::vector<Data> items) {
  leaderItemList = std::move(items);
  selectingCellId = 0;
  while (icons.size() < leaderItemList.size()) {
    auto* icon =
        UIUtil::CreateUI<PictorialBookElementIcon>(PictorialBookElementIcon::Path, &_scrollRect->content->object());
    icon->onClick.Add(this, [this, i = icons.size()](auto*) { SelectItem(leaderItemList[i]); });
    icons.push_back(icon);
  }
  for (size_t i = 0; i < icons.size(); ++i) {
    icons[i]->object().active(i < leaderItemList.size());
    TweenAlpha::Begin(icons[i]->object(), 0, 1, 0.2f, static_cast<float>(i) * 0.02f);
  }
  _noneText->object().active(leaderItemList.empty());
  _scrollRect->ScrollToTop();
  Refresh();
}

void PictorialBookElementIconList::Refresh() {
  for (size_t i = 0; i < leaderItemList.size(); ++i) {
    icons[i]->Set(*leaderItemList[i]);
    SelectBar::Select(icons[i].get(), leaderItemList[i]->pictorial_book_object_id == selectingCellId);
  }
}

void PictorialBookElementIconList::UpdateItem(const Data& item) {
  for (auto& known : leaderItemList) {
    if (known->pictorial_book_object_id == item->pictorial_book_object_id) known = item;
  }
  Refresh();
}

void PictorialBookElementIconList::SelectItem(const Data& item) {
  if (item->unlocked) selectingCellId = item->pictorial_book_object_id;
  onSelectItem(item);
  Refresh();
}
void PictorialBookElementIconList::SelectFirstItem() {
  if (!leaderItemList.empty()) SelectItem(leaderItemList.front());
}

// --- PictorialBookElementDetailView

void PictorialBookElementDetailView::Widgets(Template& t) {
  t(_icon, "_icon"), t(_titleText, "_titleText"), t(_lvText, "_lvText");
  t(_expText, "_expText"), t(_expBar, "_expBar");
  t.list(_infoTab, "_infoTab"), t(_infoText, "_infoText");
  t(_rewardLabelText, "_rewardLabelText"), t(_rewardInfoButton, "_rewardInfoButton");
  t(_rewardItemRoot, "_rewardItemRoot");
  t(_rewardAllReceivedPanel, "_rewardAllReceivedPanel"), t(_rewardAllReceivedText, "_rewardAllReceivedText");
  t(_analysisButton, "_analysisButton");
}

void PictorialBookElementDetailView::OnCreated() {
  _rewardLabelText->text(Say(Text::DPictorialBookUI7));
  _rewardAllReceivedText->text(Say(Text::DPictorialBookUI21));
  _analysisButton->SetText(Text::DPictorialBookUI9);
  _analysisButton->button()->clicked.Add(this, [this] { onClickAnalysis(); });
  _rewardInfoButton->clicked.Add(this, [this] {
    if (!data || displayDialog) return;
    displayDialog = PictorialBookRewardInfoDialog::CreatePictorialBookRewardInfoDialog(data->pictorial_book_object_id,
                                                                                       data->object_lv);
  });
  object().active(false);  // until something is chosen
  for (int32_t i = 0; i < std::ssize(_infoTab); ++i) {
    _infoTab[i]->SetText(Say(Text::DPictorialBookUI8, i + 1));
    _infoTab[i]->button()->clicked.Add(this, [this, i] { SetInfoText(i); });
  }
}

void PictorialBookElementDetailView::Set(std::shared_ptr<const PictorialBookElementDisplayData> dispData,
                                         TaskBlockGroup& pageBlocks) {
  object().active(true);
  data = std::move(dispData);
  blocks = &pageBlocks;
  const PictorialBookObjectElement& element = *data->pictorialBookObjectElement;
  auto& sprites = *SpritePackManager::instance();
  auto atlas = SpritePackManager::AtlasType::PictorialBook;
  if (!sprites.GetSprite(_icon.get(), atlas, element.picture)) sprites.GetSprite(_icon.get(), atlas, element.icon);
  _titleText->text(element.elementName.empty() ? "---" : element.elementName);
  SetLevel();
  SetRewardIcon();
  for (int32_t i = 0; i < std::ssize(_infoTab); ++i) _infoTab[i]->isLocked(i >= data->flavorTextLevel);
  SetInfoText(0);
}

void PictorialBookElementDetailView::SetLevel() {
  _lvText->text(Say(Text::DPictorialBookUI29, data->object_lv, data->maxLevel));
  auto* next = data->nextLevelElement;
  _expText->text(Say(Text::DPictorialBookUI6, next ? std::to_string(next->exp - data->object_exp) : "---"));
  _expBar->fillAmount(data->expRate());
  _expBar->color(next ? PictorialBookUtil::normalLevelColor : PictorialBookUtil::maxLevelColor);
  // It stays a button at the last level, to say why nothing happens.
  _analysisButton->color(next ? UIUtil::DefaultAvailableColor : UIUtil::DefaultUnavailableColor);
}

void PictorialBookElementDetailView::SetRewardIcon() {
  for (auto& icon : rewardIconList) Destroy(&icon->object());
  int32_t shown = data->object_lv + (data->isMaxLevel() ? 0 : 1);
  rewardIconList = PictorialBookUtil::CreateRewardItemListUI(
      PictorialBookUtil::CalcTotalRewardItem(data->pictorial_book_object_id, shown - 1, shown), _rewardItemRoot.get(),
      [this](int32_t itemNo) { itemDetail.Open(itemNo, *blocks); });
  for (auto& icon : rewardIconList) icon->SetSize(110);
  _rewardAllReceivedPanel->active(data->isMaxLevel());
}

void PictorialBookElementDetailView::SetInfoText(int32_t infoLevel) {
  if (!data) return;
  if (infoLevel >= data->flavorTextLevel) return ExplainLock(infoLevel);
  _infoText->text(data->pictorialBookObjectElement->informationText.at(infoLevel));
  for (int32_t i = 0; i < std::ssize(_infoTab); ++i) SelectBar::Select(_infoTab[i].get(), i == infoLevel);
}

void PictorialBookElementDetailView::ExplainLock(int32_t infoLevel) const {
  std::optional<int32_t> unlocks;
  for (auto* level : gr().pictorialBookObjectLevelData.Find(data->pictorial_book_object_id)) {
    if (level->flavorTextLevel == infoLevel + 1) unlocks = std::min(level->level, unlocks.value_or(level->level));
  }
  InformTextWindow::ShowText(unlocks ? Say(Text::DPictorialBookUI20, *unlocks) : Say(Text::DPictorialBookUI28), true);
}

// --- the rewards of all levels

void PictorialBookLevelRewardView::Widgets(Template& t) {
  t(_levelTextBackground, "_levelTextBackground"), t(_levelText, "_levelText");
  t(_rewardItemListRoot, "_rewardItemListRoot"), t(_hidePanel, "_hidePanel");
}

void PictorialBookLevelRewardView::Set(const PictorialBookObjectLevelElement& levelElement, int32_t currentLv,
                                       Function<void(int32_t)> onClick) {
  bool reached = levelElement.level <= currentLv;
  _levelText->text(Say(Text::DPictorialBookUI5, levelElement.level));
  _levelTextBackground->color(reached ? Color{1, 0.5f, 0, 1} : colors::black);
  _hidePanel->object().active(reached);
  PictorialBookUtil::CreateRewardItemListUI(
      PictorialBookUtil::CalcTotalRewardItem(levelElement.id, levelElement.level - 1, levelElement.level),
      _rewardItemListRoot.get(), onClick);
}

PictorialBookRewardInfoDialog* PictorialBookRewardInfoDialog::CreatePictorialBookRewardInfoDialog(int32_t id,
                                                                                                  int32_t currentLv) {
  auto* dialog = UIUtil::CreatePanelUI<PictorialBookRewardInfoDialog>(
      "UGUI/PictorialBook/PictorialBook/PictorialBookRewardInfoDialog", CanvasManager::Layer::SceneUI);
  dialog->Fill({}, {.title = Say(Text::DPictorialBookUI10)});
  auto levels = gr().pictorialBookObjectLevelData.Find(id);
  std::ranges::sort(levels, {}, &PictorialBookObjectLevelElement::level);
  for (auto* level : levels) {
    auto* row = UIUtil::CreateUI<PictorialBookLevelRewardView>(
        "UGUI/PictorialBook/PictorialBook/PictorialBookLevelRewardView", &dialog->_levelRewardRoot->content->object());
    row->Set(*level, currentLv, [dialog](int32_t itemNo) { dialog->itemDetail.Open(itemNo, dialog->blocks); });
  }
  return dialog;
}
void PictorialBookRewardInfoDialog::Widgets(Template& t) {
  OkDialog::Widgets(t);
  t(_levelRewardRoot, "_levelRewardRoot");
}
