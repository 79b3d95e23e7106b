#include "items/DurabilityDialogs.h"

#include "core/Wordings.h"
#include "core/wordings/items.h"
#include "equipment/ConsumableEquipChecker.h"
#include "equipment/DurabilityViews.h"
#include "ui/framework/UIUtil.h"

using Info = DurabilityDialog::Info;
using Infos = DurabilityDialog::Infos;
using DispType = DurabilityDialog::DispType;

namespace {

template <class Match>
Infos Those(const Infos& infos, Match match) {
  Infos found;
  std::ranges::copy_if(infos, std::back_inserter(found), match);
  std::ranges::sort(found, {}, &Info::new_durability);
  return found;
}

}  // namespace

DurabilityDialog* DurabilityReduceController::Create(DurabilityDialog::Items bagResponse, const Infos& infos) {
  auto reduced = Those(infos, [](auto& info) { return info.new_durability != info.old_durability; });
  auto maxReduced = Those(infos, [](auto& info) { return info.new_max_durability != info.old_max_durability; });
  return DurabilityDialog::Create("DurabilityReduceController", std::move(bagResponse),
                                  {{DispType::Reduce, Text::DDurabilityUI1, std::move(reduced)},
                                   {DispType::MaxReduce, Text::DDurabilityUI2, std::move(maxReduced)}});
}

DurabilityDialog* DurabilityBrokenController::Create(DurabilityDialog::Items bagResponse, const Infos& infos) {
  return DurabilityDialog::Create(
      "DurabilityBrokenController", std::move(bagResponse),
      {{DispType::Broken, Text::DDurabilityUI3, Those(infos, [](auto& info) { return info.taken_off; })}});
}

DurabilityDialog* DurabilityDialog::Create(std::string name, Items bagResponse, std::vector<Section> sections) {
  bool isEmpty = std::ranges::all_of(sections, [](auto& section) { return section.infos.empty(); });
  if (!bagResponse || isEmpty) return nullptr;
  auto* dialog = SceneObject::Create(std::move(name))->Add<DurabilityDialog>();
  dialog->StartTask([=] { return dialog->Init(bagResponse, sections); });
  return dialog;
}

Task DurabilityDialog::Init(Items bagResponse, std::vector<Section> sections) {
  window = UIUtil::CreatePanelUI<DurabilityReduceWindow>("UGUI/Durability/DurabilityReduceWindow",
                                                         CanvasManager::Layer::SceneUI);
  window->closeButton->SetText(Text::CloseUI1);
  window->closeButton->button()->clicked.Add(this, [this] { Close(); });
  for (size_t i = 0; i < window->lists.size(); ++i) {
    bool shown = i < sections.size() && !sections[i].infos.empty();
    window->lists[i].root->active(shown);
    if (shown) window->lists[i].title->text(Say(sections[i].title));
  }

  ConsumableEquipChecker equipChecker;
  std::vector<Ref<DurabilityReduceCell>> rows;
  for (size_t i = 0; i < sections.size(); ++i) {
    for (auto& info : sections[i].infos) {
      auto item = std::ranges::find(bagResponse->inBag, info.item_uid, &InventoryListResponsePacket::Bag::itemUniqueNo);
      if (item == bagResponse->inBag.end()) continue;
      auto* row = UIUtil::CreateUI<DurabilityReduceCell>("UGUI/Durability/DurabilityReduceCell",
                                                         &window->lists[i].items->content->object());
      constexpr int32_t nearlyBroken = 10;
      auto worn = *item;  // its details say what the row says
      worn.durabilityData.durability = info.new_durability;
      worn.durabilityData.max_durability = info.new_max_durability;
      row->SetData(worn, info, sections[i].type, equipChecker);
      row->PlayBrokenAnimation(sections[i].type == DispType::Reduce && info.new_durability <= nearlyBroken);
      row->onClick.Add(this, [this](DurabilityReduceCell* clicked) { itemDetail.Open(clicked->bag); });
      rows.push_back(row);
    }
  }
  co_await equipChecker.Initialize();
  for (auto& row : rows) row->SetData(row->bag, row->info, row->type, equipChecker);  // now marked as worn or stored
}

void DurabilityDialog::Close() {
  if (window) Destroy(&window->object());
  UIPanelControl::Close();
}
