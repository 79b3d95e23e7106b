/*
 * Queues short texts and shows them in a column on one shared window, made on first use. ShowText
 * only puts a request in line; OnUpdate moves at most one request per frame into contentList, ages
 * what is shown and releases what has ended. Persistent texts skip the queue and stay until they
 * are deleted by key or cleared. Such calls only mark entries as deleted, and the next update that
 * isn't held back removes them and keeps their places in the pool for reuse.
 */
#include "ui/widgets/InformTextWindow.h"

#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalMessages.h"
#include "battleroyale/PvPvEBattleRoyalTowerWaveClearDialog.h"
#include "core/Format.h"
#include "core/wordings/widgets.h"
#include "data/tables/FieldData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "data/tables/ItemLevelData.h"
#include "engine/Shapes.h"
#include "equipment/DurabilityViews.h"
#include "field/SceneManager.h"
#include "hud/TweenMessageManager.h"
#include "items/ItemUtil.h"
#include "settings/UIConfig.h"
#include "social/Chat.h"
#include "tutorial/TutorialTipsDialog.h"
#include "ui/framework/UIManager.h"

namespace {

/// Over a text's life, from 0 to 1: it opens, stays, and closes.
const Curve fadeCurve{{0, 0}, {0.06f, 1}, {0.92f, 1}, {1, 0}};

}  // namespace

InformTextWindow* InformTextWindow::instance() {
  if (!_instance) _instance = UIUtil::CreateUI<InformTextWindow>(UI_PATH, CanvasManager::Layer::Notify);
  return _instance;
}

void InformTextWindow::Widgets(Template& t) {
  t(parentTrans, "parentTrans");
  t(originText, "originText");
}

void InformTextWindow::OnCreated() {
  // The toast that comes with the window serves as a pattern: it stays hidden, and
  // GenerateContents copies it.
  SceneObject& toast = *originText->object().parent();
  toast.active(false);
  // A dark band between two lines, which all fade away beyond the text.
  auto band = [&toast](Color full, float low, float high, float thick) {
    Color clear = full.WithAlpha(0);
    // A negative width hangs the part to the left of its anchor, a positive one to the right, and
    // zero lets it stretch between from and to. The middle thus spans the toast, and the two
    // fading ends reach 64 units beyond it.
    auto part = [&](Color left, Color right, float from, float to, float wide) {
      auto& rect = shapes::Plain(&toast, "Band", Paint(left, right, left, right))->rect();
      rect.Anchors({from, low}, {to, high});
      rect.pivot({wide < 0 ? 1.f : 0.f, 0.5f});
      rect.sizeDelta({std::abs(wide) * look::px, thick * look::px});
      rect.object().ToBack();
    };
    part(clear, full, 0, 0, -64), part(full, full, 0, 1, 0), part(full, clear, 1, 1, 64);
  };
  for (float edge : {0.f, 1.f}) band(look::brass.WithAlpha(0.8f), edge, edge, 2);
  // Made last, as each part goes behind those made before it: the ground must lie under the lines.
  band(look::ground.WithAlpha(0.92f), 0, 1, 0);
}

bool InformTextWindow::isAnyExist() {
  return _instance && !(_instance->contentList.empty() && _instance->persistentContentList.empty() &&
                        _instance->requestList.empty());
}

// --- toasts

void InformTextWindow::ShowText(std::string message, bool isDuplicationCheck, Color textColor, float dispTime) {
  auto& window = *instance();
  auto same = [&](const Element& element) { return element.rawText == message; };
  // The wording is compared, not colour or time. Queued requests count too, since several calls in
  // one frame reach the queue before the next update shows one.
  if (isDuplicationCheck && (std::ranges::any_of(window.contentList, same, &DispContent::element) ||
                             std::ranges::any_of(window.requestList, same))) {
    return;
  }
  window.requestList.push_back({.rawText = std::move(message), .textColor = textColor, .dispTime = dispTime});
}

void InformTextWindow::OnUpdate() {
  UIPanel* read = CanvasManager::instance().focusedUIPanel();  // what opens by itself has titles where toasts lie
  bool waits = dynamic_cast<TutorialTipsDialog*>(read) || dynamic_cast<DurabilityReduceWindow*>(read) ||
               dynamic_cast<PvPvEBattleRoyalTowerWaveClearDialog*>(read);
  UIExtension::CanvasGroup(object()).alpha(allCount > 0 && !waits ? 1 : 0);
  // Leaving here stops the clocks and the queue, so no toast runs out unseen while such a dialog
  // is open.
  if (waits) return;
  ChoosePlace();
  // A jam means that five toasts stand and more wait. The oldest then goes at once, which makes
  // room for a request in this same update, and the flag shortens the lives of the other toasts
  // below.
  isJam = !requestList.empty() && contentList.size() == CONTENT_DISP_MAX;
  if (isJam) contentList.front().deleted = true;
  for (auto* list : {&contentList, &persistentContentList}) {
    std::erase_if(*list, [this](DispContent& content) { return RemoveCheckOrUpdate(content); });
  }
  if (!requestList.empty() && contentList.size() < CONTENT_DISP_MAX) {
    contentList.push_back(GenerateContents(std::move(requestList.front())));
    requestList.erase(requestList.begin());
    int index = 0;
    // A place from the pool may sit anywhere in the column, so the order is set anew, oldest
    // first.
    for (auto& content : contentList) content.place->siblingIndex(index++);
  }
  allCount = contentList.size() + persistentContentList.size();
}

float InformTextWindow::BelowHeader() {
  return (PvPvEBattleRoyalInGameEventMessageView::isShown() ? 156
          : GameSystem::isPvPPlayingOrWatching()            ? 112
                                                            : 88) *
         look::px;
}

/// At home and in the lobby buttons fill the upper edge, and the ground before the hero is free. In a battle its news
/// stand there.
void InformTextWindow::ChoosePlace() {
  constexpr float aboveChat = 216 * look::px;
  auto& battle = SceneManager::tweenMessageManager;
  float belowNews = BelowHeader() + (battle ? battle->eventsHeight() : 0);
  auto* field = SceneManager::currentField();
  bool isLow = UIManager::isMatchingLobby() || (field && field->isHomeOrLobby() && UIManager::MainUIFocused());
  auto& column = *parentTrans->rect();
  // Anchor and pivot share one edge, so the column extends away from it: upwards from 216 units
  // above the bottom, or downwards from below the news.
  Vector2 edge{0.5f, isLow ? 0.f : 1.f};
  column.Anchors(edge, edge), column.pivot(edge);
  column.anchoredPosition({0, isLow ? aboveChat : -belowNews});
}

bool InformTextWindow::RemoveCheckOrUpdate(DispContent& content) {
  // Texts that stay have a lifeTime of -1, so for them only the mark counts.
  if (content.deleted || (content.lifeTime > 0 && content.passTime > content.lifeTime)) {
    Release(content);
    return true;
  }
  content.passTime += frameClock.realDelta;
  // In a jam a toast skips its opening: with a life of 3 seconds that takes 0.18, and 0.5 is past
  // it.
  if (content.element.dispTime && isJam) content.passTime = std::max(content.passTime, 0.5f);
  UpdateText(content);
  return false;
}

InformTextWindow::DispContent InformTextWindow::GenerateContents(Element element) {
  DispContent content{.element = std::move(element), .keyNo = contentKeyNo++};
  if (pool.empty()) {
    // The place in the column shrinks, and the toast in it is pressed flat with it.
    content.place = shapes::Child(parentTrans, "Place");
    originText->object().parent()->Copy(content.place)->active(true);
  } else {
    content.place = pool.front();
    pool.erase(pool.begin());
  }
  content.place->active(true);
  content.text = content.place->GetBelow<Label>();
  if (content.element.rawText) content.text->text(*content.element.rawText);
  content.text->color(content.element.textColor);
  content.lifeTime = content.element.dispTime.value_or(-1);
  // In a jam a new toast starts at half its life, so 3 seconds become 1.5 and it appears fully
  // open.
  content.passTime = isJam ? content.lifeTime * 0.5f : 0;
  // Done before the place is first seen, so a reused one doesn't show the text and size of its
  // last use.
  UpdateText(content);
  return content;
}

void InformTextWindow::UpdateText(DispContent& content) {
  if (content.element.getText) content.text->text(content.element.getText());
  // An empty text gets no height, so a persistent one can vanish for a while and come back when
  // its function gives words again.
  float scale = content.text->text().empty() ? 0 : 1;
  // With a life of 3 seconds the toast is fully open from 0.18 to 2.76 and closes until 3.
  if (content.element.dispTime && content.lifeTime > 0) scale = fadeCurve.At(content.passTime / content.lifeTime);
  content.text->SetAlpha(scale);
  SceneObject* toast = content.place->children().front();
  constexpr float sides = 80 * look::px;
  bool isSmall = GameSystem::isPvPPlayingOrWatching();  // a foe may stand behind it
  content.text->fontSize((isSmall ? 22 : 26) * look::px);
  // This needs the font size from above. Long texts are held to the column's width, and HeightFor
  // then measures them with the margins taken off.
  float width = std::min(parentTrans->rect()->width(), content.text->preferredSize().x + sides);
  float height =
      std::max((isSmall ? 36 : 56) * look::px, content.text->HeightFor(width - sides) + (isSmall ? 4 : 16) * look::px);
  toast->rect()->Pin({0.5f, 0.5f}, {width, height});
  toast->localScale({1, scale, 1});
  // The wanted height shrinks along with the scale, so the neighbours close up gradually instead
  // of jumping.
  content.place->GetOrAdd<LayoutElement>()->wanted({-1, height * scale});
}

void InformTextWindow::Release(DispContent& content) {
  if (pool.size() > CONTENT_POOL_MAX) return Destroy(content.place);
  content.place->active(false);
  pool.push_back(content.place);
}

// --- texts that stay

int32_t InformTextWindow::ShowPersistent(Element element) {
  DispContent& content = persistentContentList.emplace_back(GenerateContents(std::move(element)));
  content.place->ToFront();
  return content.keyNo;
}

int32_t InformTextWindow::ShowPersistentText(std::string message, bool isDuplicationCheck, Color textColor) {
  // Keys count up from 0, so -1 can stand for no match.
  int32_t shown = isDuplicationCheck ? GetPersistentTextKey(message) : -1;
  return shown >= 0 ? shown : instance()->ShowPersistent({.rawText = std::move(message), .textColor = textColor});
}

int32_t InformTextWindow::ShowPersistentText(Function<std::string()> getmessage, bool isDuplicationCheck,
                                             Color textColor) {
  auto& window = *instance();
  if (isDuplicationCheck) {
    std::string message = getmessage();
    // Functions can't be compared, so their present results are. Texts given as plain strings are
    // passed over.
    for (auto& content : window.persistentContentList) {
      if (content.element.getText && content.element.getText() == message) return content.keyNo;
    }
  }
  return window.ShowPersistent({.getText = std::move(getmessage), .textColor = textColor});
}

int32_t InformTextWindow::GetPersistentTextKey(std::string_view message) {
  for (auto& content : instance()->persistentContentList) {
    if (content.element.rawText == message) return content.keyNo;
  }
  return -1;
}

void InformTextWindow::DeletePersistentText(int32_t keyIndex) {
  // An unknown key, such as -1, marks nothing, and |= keeps marks that were set earlier.
  for (auto& content : instance()->persistentContentList) content.deleted |= content.keyNo == keyIndex;
}

void InformTextWindow::ClearAllText() {
  if (!_instance) return;
  for (auto* list : {&_instance->contentList, &_instance->persistentContentList}) {
    for (auto& content : *list) content.deleted = true;
  }
  _instance->requestList.clear();
}

// --- items

void InformTextWindow::ShowGainItemWindow(const ItemElement* element, int32_t relicItemValue, int32_t itemCnt,
                                          InventoryType inventoryType) {
  using enum InventoryType;
  constexpr InventoryType told[] = {BAG, AVATAR_GARAGE, PVPVE_IN_MEMORY_SUBBAG, PVPVE_IN_MEMORY_POUCH, BAG_EQUIP};
  if (!element || std::ranges::find(told, inventoryType) == std::end(told)) return;
  std::string message = Format(Say(Text::ItemGainUI1), ItemUtil::GetDropItemName(element, itemCnt, relicItemValue));
  // The chat line below is written either way; the toast depends on rarity or the setting. Without
  // the duplication check, two equal finds give two toasts.
  if (element->IsRareDrop() || (SceneManager::inst && SceneManager::inst->uiConfig.rareAllDropNotify)) {
    ShowText(message, false, gr().itemRarityData.GetEffectColor(element->rarity));
  }
  Chat::AddSystemMessage(message);
}

void InformTextWindow::ShowGainItemWindow(const ItemElement* element, int32_t itemCnt) {
  if (!element) return ShowText(Say(Text::ItemCreateSkillUI3));
  std::string message = Format(Say(Text::ItemCreateSkillUI2), element->fullName());
  ShowText(itemCnt > 1 ? fmt::format("{} x {}", message, itemCnt) : message);
}
