#include "battleroyale/ArcanaListContent.h"

#include "app/GameSystem.h"
#include "battleroyale/MyArcanaDatas.h"
#include "core/wordings/battleroyale.h"
#include "ui/framework/UIUtil.h"

ArcanaListContentCell* ArcanaListContentCell::Create(SceneObject* parent) {
  return UIUtil::CreateUI<ArcanaListContentCell>("UGUI/Arcana/ArcanaListContentCell", parent);
}

void ArcanaListContentView::Widgets(Template& t) {
  ContentViewBaseWithScrollArea::Widgets(t);
  t(cautionText, "cautionText");
}

void ArcanaListCContentViewController::OnCreated() {
  ArcanaListContentView& view = *contentView();
  view.cautionText->text(Say(Text::DArcanaUI2));
  view.NoneContentText(Say(Text::DArcanaUI3));
  auto owned = GameSystem::inst->arcanaData->data.my_arcana_array;
  std::erase_if(owned, [](auto& arcana) { return !arcana.element(); });
  auto fill = [owned](ArcanaListContentCell& cell, int32_t index) {
    cell.description->SetElement(owned.at(static_cast<size_t>(index)).element());
  };
  view.SetBars<ArcanaListContentCell>(this, fill, [](int32_t) {});
  view.UpdateListView(0, static_cast<int32_t>(owned.size()));
}
