#include "avatar/avatargen.h"

#include "app/GameConstants.h"
#include "avatar/AvatarUtil.h"
#include "core/KestroLayerMask.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "resources/ResourceBundleManager.h"

struct avatargen::Templates : SingletonBehaviour<Templates> {
  Asset base, male, female;
  Ref<SceneObject> workspace;
};
auto avatargen::templates() -> Templates& { return *Templates::instance(); }
const Asset& avatargen::baseTemplate() { return templates().base; }

// --- models that are always there

void avatargen::Init() {
  templates().base = Bundle::BuiltIn("avatar/base/cm_0001_base");
  if (!templates().base) LogError("the skeleton of characters is missing");
}

SceneObject* avatargen::GetNullAvatarModel() { return templates().base.Create(); }

Task avatargen::PrepareLODObjectTask() {
  using Bundles = ResourceBundleManager;
  auto load = [](const char* path) {
    return Bundles::instance()->LoadResourceBundleObject(path, true, Bundles::CacheLifeTime::Resident);
  };
  auto male = load("avatar/m/m_cm_0006/m_cm_0006_ctb"), female = load("avatar/f/f_cm_0006/f_cm_0006_ctb");
  if (auto loaded = co_await male) templates().male = loaded.asset;
  if (auto loaded = co_await female) templates().female = loaded.asset;
}

SceneObject* avatargen::GetTempAvatarModel(int32_t sexNo) {
  Templates& all = templates();
  const Asset& model = sexNo == GameConstants::SEX_MALE ? all.male : all.female;
  return (model && sexNo >= 0 ? model : all.base).Create();
}

auto avatargen::GetTempAvatarObjectInfo(int32_t sexNo) -> Info {
  return std::make_shared<AvatarObjectInfo>(GetTempAvatarModel(sexNo));
}
auto avatargen::GetTempAvatarObjectInfo(std::shared_ptr<AvatarDisplay> look) -> Info {
  SceneObject* model = GetTempAvatarModel(look->sex_no);
  if (look->isPrevModel) AvatarUtil::SetPreviewShader(model);
  return std::make_shared<AvatarObjectInfo>(model, std::move(look));
}

SceneObject& avatargen::workingSpace() {
  auto& workspace = templates().workspace;
  if (!workspace) {
    workspace = SceneObject::Create("AvatarMergeWorkspace");
    workspace->SurviveScenes();
    workspace->active(false);
  }
  return *workspace;
}

SceneObject* avatargen::InstantiateInWorkspace(const Asset& part) {
  SceneObject* copy = part.Create(&workingSpace());
  if (!copy) return nullptr;
  for (Renderer* renderer : copy->GetAllBelow<Renderer>(Inactive::Include)) {
    renderer->renderingLayers = KestroLayerMask::RENDERING_RECEIVE_LIGHT;
  }
  return copy;
}

// --- loading the parts of a look

namespace {

/// One build: the parts that were loaded so far, and the item that decides whether face and hair show.
struct Build {
  AvatarDisplay look;
  Ref<SceneObject> owner;
  bool useLowQuality, isForceLoad;
  const AvatarDisplay* standIn = AvatarUtil::GetDefaultAvatar(look.sex_no);
  avatargen::Parts parts = {};
  std::vector<AvatarObjectColorInfo> colors = look.colorList;
  bool isHairWigDisp = true, failed = false;

  /// The item, or that of the default look where it can't be shown.
  const ItemElement* Usable(int32_t AvatarDisplay::*site) const {
    auto* item = gr().itemData.Find(look.*site);
    if (AvatarUtil::IsAvailableAvatar(item, look.sex_no)) return item;
    return standIn ? gr().itemData.Find(standIn->*site) : nullptr;
  }
  std::string PathOf(const ItemElement* item) const { return item ? item->GetModelPath(look.sex_no) : ""; }

  TaskOf<bool> Load(AvatarObjectParts part, std::string path, const ItemElement* item) {
    Asset model;
    if (!path.empty()) {
      auto loaded = co_await ResourceBundleManager::instance()->LoadResourceBundleObject(
          path + (useLowQuality ? GameConstants::LOW_QUALITY_SUFFIX : ""), isForceLoad,
          ResourceBundleManager::CacheLifeTime::Scene);
      failed |= !loaded.error.empty();
      model = loaded.asset;
      if (model) parts.emplace_back(part, model);
    }
    AvatarUtil::AvatarColorCheck(colors, part, bool(model), item);
    co_return bool(model);
  }
};

/// How much of the body the tops cover.
struct OnePiece {
  bool head, bottoms;
  explicit OnePiece(const ItemElement* tops)
      : head(tops && (tops->isCompositeHTU() || tops->isCompositeHT() || tops->isCompositeALL())),
        bottoms(tops && (tops->isCompositeHTU() || tops->isCompositeTU() || tops->isCompositeALL())) {}
};

const CharacterPartElement* PartRecord(CharacterPartData& table, int32_t id, const int32_t* fallback) {
  auto* record = table.Find(id);
  return record || !fallback ? record : table.Find(*fallback);
}

}  // namespace

TaskHandle<avatargen::Info> avatargen::AvatarGenerateStart(const AvatarDisplay& look, SceneObject* ownerPlayer,
                                                           bool useLowQuality, bool isForceLoad, bool isLevelMaxBonus) {
  return templates().StartTask(AvatarGenerateTask(look, ownerPlayer, useLowQuality, isForceLoad, isLevelMaxBonus));
}

auto avatargen::AvatarGenerateTask(AvatarDisplay look, Ref<SceneObject> ownerPlayer, bool useLowQuality,
                                   bool isForceLoad, bool isLevelMaxBonus) -> TaskOf<Info> {
  using Part = AvatarObjectParts;
  Build build{look, ownerPlayer, useLowQuality, isForceLoad};
  // After a failure nothing but accessories is loaded, and when the owner is gone nothing at all.
  auto path = [&](bool isShown, const ItemElement* item) {
    return isShown && !build.failed ? build.PathOf(item) : std::string();
  };
  auto wig = [&](const ItemElement* item) { build.isHairWigDisp &= !item || item->isHairWigDisp; };

  auto* tops = build.Usable(&AvatarDisplay::tops_id_org);
  OnePiece covers(tops);
  if (!build.PathOf(tops).empty()) wig(tops);
  co_await build.Load(Part::Tops, build.PathOf(tops), tops);
  if (!ownerPlayer) co_return nullptr;

  auto* bottoms = build.Usable(&AvatarDisplay::bottoms_id_org);
  wig(bottoms);
  co_await build.Load(Part::Bottoms, path(!covers.bottoms, bottoms), bottoms);
  if (!ownerPlayer) co_return nullptr;

  auto* head = build.Usable(&AvatarDisplay::head_id_org);
  bool hasHead = look.head_id_org != 0 && !build.failed;
  if (hasHead) wig(head);
  bool isHeadLoaded = co_await build.Load(Part::Head, path(hasHead && !covers.head, head), head);
  if (!ownerPlayer) co_return nullptr;

  auto* deciding = covers.head ? tops : head;
  const AvatarDisplay* standIn = build.standIn;
  auto* face = PartRecord(gr().charaFaceTypeList, look.face_id_org, standIn ? &standIn->face_id_org : nullptr);
  bool isFaceShown = face && !build.failed && (!deciding || deciding->isFaceDisp);
  co_await build.Load(Part::Face, isFaceShown ? face->resourcePath : "", nullptr);
  if (!ownerPlayer) co_return nullptr;

  bool overwriteHairNoDisp = false;
  auto accessories = look.all_acce();
  for (size_t i = 0; i <= accessories.size(); ++i) {
    bool isAura = i == accessories.size();
    auto* item = gr().itemData.Find(!isAura ? accessories[i] : isLevelMaxBonus ? look.aura_id_org : 0);
    if (!AvatarUtil::IsAvailableAvatar(item, look.sex_no)) continue;
    auto part = isAura ? Part::LevelMaxAura : static_cast<Part>(static_cast<int32_t>(Part::Accessory1) + i);
    if (co_await build.Load(part, build.PathOf(item), item)) {
      overwriteHairNoDisp |= item->isHairDisp == 0;
      wig(item);
    }
    if (!ownerPlayer) co_return nullptr;
  }

  if (!overwriteHairNoDisp) wig(deciding);
  auto* hair = PartRecord(gr().charaHairTypeList, look.hair_id_org, standIn ? &standIn->hair_id_org : nullptr);
  bool isHairShown = (!isHeadLoaded && !covers.head) || (deciding && deciding->isHairDisp == 1);
  isHairShown &= hair && !overwriteHairNoDisp && !build.failed;
  co_await build.Load(Part::Hair, isHairShown ? hair->resourcePath : "", nullptr);
  if (!ownerPlayer) co_return nullptr;

  auto* rightItem = gr().itemData.Find(look.rightweapon_id_org);
  bool isRightUsable = AvatarUtil::IsAvailableAvatar(rightItem, look.sex_no);
  auto* right = build.Usable(&AvatarDisplay::rightweapon_id_org);
  co_await build.Load(Part::RightHand, path(look.rightweapon_id_org != 0, right), right);
  if (!ownerPlayer) co_return nullptr;

  auto* left = build.Usable(&AvatarDisplay::leftweapon_id_org);
  bool isLeftShown = look.leftweapon_id_org != 0 && isRightUsable && rightItem->dualEquip && left &&
                     (left->dualEquip || left->isShield());
  co_await build.Load(Part::LeftHand, path(isLeftShown, left), left);

  if (!ownerPlayer || build.failed) co_return nullptr;
  co_return co_await AvatarMerge(std::make_shared<AvatarDisplay>(look), std::move(build.parts), std::move(build.colors),
                                 build.isHairWigDisp);
}
