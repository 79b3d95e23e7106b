#include "hud/DamageView.h"

#include "data/tables/MonsterData.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "net/messages/Combat.h"
#include "ui/framework/UIUtil.h"

namespace {

constexpr float viewTime = 1.2f;  // seconds, like all here
constexpr size_t mostShown = 30, mostSpare = 30;
constexpr float interval = 0.16f, leastInterval = 0.08f;
constexpr double ownPatience = 5, othersPatience = 1;  // a hit that has waited longer isn't shown
constexpr float ownHeight = 0.5f, otherPlayersSize = 0.6f, criticalSize = 1.5f;
constexpr float moveSize = 10;

// Over a label's life.
const Curve scaleCurve{{0, 0.5f, 0, 12}, {0.1f, 1.3f}, {0.22f, 1}, {1, 0.8f}};
const Curve alphaCurve{{0, 1}, {0.45f, 1}, {0.8f, 0}, {1, 0}};
// They jump out to the side, away from the player, and hang there beside the body, below the name.
const Curve posXCurve{{0, 4, 0, 70}, {0.3f, 14}, {1, 19}};
const Curve posYCurve{{0, -8, 0, 60}, {0.2f, -2}, {1, -8, -14, 0}};

}  // namespace

void DamageLabel::Widgets(Template& t) {
  t.own(canvasGroup, "canvasGroup");
  t(blocked, "blocked"), t(text, "text"), t(toEnemyText, "toEnemyText");
}

void DamageView::Widgets(Template& t) { t(labelTemplate, "labelTemplate"); }

DamageView& DamageView::Instance() {
  if (!inst) inst = UIUtil::CreateUI<DamageView>("UGUI/DamageView/DamageView", CanvasManager::Layer::LifeBar);
  return *inst;
}

Color DamageView::ColorOf(DamageType type, HitAttributeType attribute) {
  if (type == DamageType::Heal) return Color(125 / 255.f, 197 / 255.f, 0);
  if (type == DamageType::Miss) return Color(200 / 255.f, 200 / 255.f, 200 / 255.f);
  if (attribute == HitAttributeType::Magic) return Color(0, 191 / 255.f, 1);
  return attribute == HitAttributeType::Physical ? colors::white : colors::red;
}

void DamageView::AddDamageDisp(const HitSkillResponsePacket& packet, FieldPlayerController* target,
                               FieldPlayerController*) {
  PlayerController* player = PlayerController::inst;
  auto attribute = static_cast<HitAttributeType>(packet.hit_attribute_type);
  bool isMiss = packet.inDamage == 0 && attribute == HitAttributeType::None;
  bool isOurs = target == player || target->teamType == player->teamType;
  DamageType type = isMiss                ? DamageType::Miss
                    : packet.inDamage < 0 ? DamageType::Heal
                    : isOurs              ? DamageType::ToOurSideDamage
                                          : DamageType::ToEnemyDamage;
  bool isOwn = packet.res_owner_seat_no == player->seatId;
  float size = target->IsOPC() ? otherPlayersSize : 1;
  if (target->IsMob() && target->monster) size = target->monster->damageSpriteScale;
  if (packet.criticaled) size *= criticalSize;
  double patience = target == player || isOwn ? ownPatience : othersPatience;
  waiting.push_back({.target = target,
                     .seat = packet.inHitSeatNumber,
                     .text = isMiss ? "MISS" : std::to_string(std::abs(int64_t{packet.inDamage})),
                     .color = ColorOf(type, attribute),
                     .blocked = packet.blocked,
                     .damageType = type,
                     .scale = size * SceneManager::inst->graphicConfig.GetDamageValueSize(1),
                     .timeOutTime = frameClock.realTime + patience});
}

void DamageView::OnUpdate() {
  std::erase_if(waiting, [this](const DamageInfo& hit) {
    if (!hit.target || frameClock.realTime > hit.timeOutTime) return true;
    if (!MayShow(hit)) return false;
    AddLabel(hit);
    return true;
  });
  Camera* camera = Camera::main();
  if (!camera) return;
  while (!shown.empty() && shown.front()->lifeTime >= viewTime) Release(0);
  for (auto& label : shown) Place(*label, *camera);
}

bool DamageView::MayShow(const DamageInfo& hit) const {
  DamageLabel* newest = Newest(hit.seat);
  return !newest || newest->lifeTime >= leastInterval;
}

DamageLabel* DamageView::Newest(SeatNo target) const {
  auto found = std::ranges::find(shown.rbegin(), shown.rend(), target, [](auto& label) { return label->target; });
  return found == shown.rend() ? nullptr : found->get();
}

void DamageView::PushAhead(SeatNo target) {
  DamageLabel* newest = Newest(target);
  if (!newest || newest->lifeTime >= interval) return;
  float push = interval - newest->lifeTime;
  for (auto& label : shown) {
    if (label->target == target) label->lifeTime += push;
  }
}

void DamageView::AddLabel(const DamageInfo& hit) {
  if (shown.size() >= mostShown) Release(0);
  PushAhead(hit.seat);
  if (pool.empty()) pool.push_back(labelTemplate->object().Copy(&object())->Get<DamageLabel>());
  Ref<DamageLabel> label = pool.back();
  pool.pop_back();
  label->object().ToFront();

  bool isOurs = hit.damageType == DamageType::ToOurSideDamage;
  Label& text = isOurs ? *label->text : *label->toEnemyText;
  label->text->object().active(isOurs);
  label->toEnemyText->object().active(!isOurs);
  label->blocked->object().active(hit.blocked);
  label->blocked->color(hit.color);
  text.text(hit.text);
  text.color(hit.color);

  label->position = FreePlace(hit);
  label->target = hit.seat;
  label->lifeTime = 0;
  Vector3 away = hit.target->object().position() - PlayerController::inst->object().position();
  label->side = Camera::main() && Dot(away, Camera::main()->object().right()) < 0 ? -1 : 1;
  label->moveScale = hit.damageType == DamageType::Miss ? -1 : 1;
  label->spriteScale = hit.scale;
  shown.push_back(label);
}

/// Of some places around the target, the one farthest from other new numbers; below those that it would still cover, as
/// the name stands above.
Vector3 DamageView::FreePlace(const DamageInfo& hit) const {
  const FieldPlayerController& target = *hit.target;
  constexpr int tries = 6;
  auto spread = [] { return Random::Range(-0.5f, 0.5f); };
  float height = target.tall * (target.IsOwnPC() ? ownHeight : 1), most = -1;
  Vector3 best;
  for (int i = 0; i < tries; ++i) {
    Vector3 place = target.object().position() + Vector3{spread(), height + spread(), spread()};
    float room = 100;
    for (auto& label : shown) {
      if (label->lifeTime < 2 * interval) room = std::min(room, Distance(place, label->position));
    }
    if (room > most) most = room, best = place;
  }
  Camera* camera = Camera::main();
  if (!camera) return best;
  constexpr float readTime = viewTime * 0.7f;
  Vector3 right = camera->object().right(), up = camera->object().up();
  // So large are numbers there, however far away it is.
  float metre = Distance(camera->WorldToScreen(best), camera->WorldToScreen(best + up)) / camera->pixels().y * 720;
  float wide = 120 / metre, high = 40 / metre;
  auto isCovered = [&](const Ref<DamageLabel>& label) {
    Vector3 way = best - label->position;
    float size = (hit.scale + label->spriteScale) / 2;
    return label->lifeTime < readTime && std::abs(Dot(way, right)) < wide * size &&
           std::abs(Dot(way, up)) < high * size;
  };
  constexpr int steps = 20;
  for (int i = 0; i < steps && std::ranges::any_of(shown, isCovered); ++i) best = best - up * (high / 4);
  return best;
}

void DamageView::Place(DamageLabel& label, const Camera& camera) {
  Vector3 point = camera.WorldToScreen(label.position);
  bool isVisible = point.z > 0 && camera.screenPart().Contains({point.x, point.y});
  label.object().active(isVisible);
  if (isVisible) {
    float t = label.lifeTime / viewTime, size = scaleCurve.At(t) * label.spriteScale;
    Vector2 way = Vector2{posXCurve.At(t) * label.side, posYCurve.At(t)} * (moveSize * label.moveScale);
    label.object().localScale({size, size, 1});
    Vector2 place = object().rect()->FromScreen({point.x, point.y}) + way;
    label.object().localPosition({place.x, place.y, 0});
    label.canvasGroup->alpha(Clamp01(alphaCurve.At(t)));
  }
  label.lifeTime += frameClock.realDelta;
}

void DamageView::Release(size_t index) {
  Ref<DamageLabel> label = shown[index];
  shown.erase(shown.begin() + static_cast<ptrdiff_t>(index));
  label->object().active(false);
  if (pool.size() < mostSpare) {
    pool.push_back(label);
  } else {
    Destroy(&label->object());
  }
}

void DamageView::DestroyAll() {
  while (!shown.empty()) Release(shown.size() - 1);
}
