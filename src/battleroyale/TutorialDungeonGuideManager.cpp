#include "battleroyale/TutorialDungeonGuideManager.h"

#include "api/OwnCharacter.h"
#include "core/StringTable.h"
#include "data/DataText.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "engine/KeyValueStore.h"
#include "engine/Names.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "ui/framework/UIManager.h"
#include "ui/widgets/talk/PagedMessageWindowControl.h"

namespace {

constexpr const char* names[] = {"None",   "Intro",  "Relic",       "Lv",     "Boss", "Dead",  "Portal",
                                 "Circle", "Potion", "TactialItem", "Subbag", "Wave", "Sonar", "RemainingTime"};
static_assert(hasRowForEach<TutorialDungeonGuideManager::Type, std::size(names)>);

}  // namespace

void TutorialDungeonGuideManager::AddEvent(Type type) {
  if (inst) inst->AddEventInternal(type);
}
void TutorialDungeonGuideManager::StartDungeon() {
  if (inst) inst->StartTask(inst->Times());
}
void TutorialDungeonGuideManager::EndDungeon() {
  if (inst) Destroy(static_cast<Component*>(inst.get()));
}

/// A player who comes back into the match isn't told again.
void TutorialDungeonGuideManager::Init(int64_t roomUID) {
  dungeonUid = roomUID;
  std::vector<std::string> parts = SplitText(KeyValueStore::Local().GetText(SaveKey), ',');
  if (parts.size() < 2 || ParseNumber<int64_t>(parts[0]) != roomUID) return;
  for (auto& part : std::span(parts).subspan(1)) {
    if (auto type = ParseNumber<int32_t>(part)) processList.push_back(static_cast<Type>(*type));
  }
  dispedList = processList;
}

void TutorialDungeonGuideManager::Save() const {
  std::string text = std::to_string(dungeonUid);
  for (Type type : dispedList) text += "," + std::to_string(static_cast<int32_t>(type));
  KeyValueStore::Local().SetText(SaveKey, text);
}

void TutorialDungeonGuideManager::AddEventInternal(Type type) {
  if (std::ranges::count(processList, type) || (processList.empty() && type != Type::Intro)) return;
  processList.push_back(type);
  if (type != Type::Dead) return reserveQueue.push_back(type);
  if (window) {  // what was said before death is said again after it
    Destroy(&window->object());
    reserveQueue.push_front(dispType);
  }
  reserveQueue.push_front(type);
}

Task TutorialDungeonGuideManager::Times() {
  int32_t remaining = gr().constData.GetValue("PvPvEBattleRoyal_TutorialRemainingTimeMessage", 600);
  co_await Seconds(2);
  AddEventInternal(Type::Intro);
  co_await Seconds(60);
  AddEventInternal(Type::TactialItem);
  co_await Seconds(remaining - 62);
  AddEventInternal(Type::RemainingTime);
}

void TutorialDungeonGuideManager::OnUpdate() {
  if (reserveQueue.empty() || window || !IsSettled()) return;
  if (!UIManager::MainUIFocused() && !PlayerController::inst->isDead) return;
  dispType = reserveQueue.front();
  reserveQueue.pop_front();
  auto& text = Say(std::string("TutorialDungeonText_") + names[static_cast<size_t>(dispType)]);
  if (text.empty()) return;
  window = PagedMessageWindowControl3::Create();
  window->SetMessageInfo(text);
  dispedList.push_back(dispType);
  Save();
}

void TutorialDungeonGuideManager::OnDestroyed() {
  if (window) window->Close();
}
