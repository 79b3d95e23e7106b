/*
 * Decides which items a look shows and in which colours. A packet becomes a look by choosing, per
 * site, between avatar item and equipment, and by taking over the colours that are set. Colours go
 * by index from the item and user data to the shader properties A to D, and an empty entry means
 * that nothing is set there. The remaining helpers prepare objects for a preview and name the
 * parts for display.
 */
#include "avatar/AvatarUtil.h"

#include "app/GameConstants.h"
#include "avatar/KestroShaders.h"
#include "core/wordings/avatar.h"
#include "core/wordings/items.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "engine/Camera.h"
#include "equipment/EquipEnumConverter.h"
#include "field/SceneManager.h"
#include "items/ItemUtil.h"

// --- the default looks

const AvatarsElement* AvatarUtilBase::maleDefaultAvatar() {
  return gr().avatarsData.Find(GameConstants::DEFAULT_AVATAR_ID_MALE);
}
const AvatarsElement* AvatarUtilBase::femaleDefaultAvatar() {
  return gr().avatarsData.Find(GameConstants::DEFAULT_AVATAR_ID_FEMALE);
}

uint8_t AvatarUtilBase::defaultWeaponCategory() {
  auto* look = maleDefaultAvatar();
  // Two different fallbacks: 0 if there is no default look at all, bareHands if its weapon isn't
  // in the item table.
  if (!look) return 0;
  auto* weapon = gr().itemData.Find(look->avatarDisplay.rightweapon_id_org);
  return weapon ? weapon->itemsubKind : ItemUtil::bareHands;
}

const AvatarDisplay* AvatarUtilBase::GetDefaultAvatar(int32_t sex) {
  // Any value other than SEX_MALE gives the female look. The result points into the table's
  // element and may be null.
  auto* look = sex == GameConstants::SEX_MALE ? maleDefaultAvatar() : femaleDefaultAvatar();
  return look ? &look->avatarDisplay : nullptr;
}

// --- looks

AvatarDisplay AvatarUtil::DisplayOf(const IAvatarPacket& p) {
  AvatarDisplay look{.sex_no = p.SexNo, .face_id_org = p.FaceNo, .hair_id_org = p.HairNo};
  auto copy = [](const std::vector<std::optional<Color32>>& from, AvatarColors& to) {
    // Copies as many as both sides have room for: two colours in the packet fill the first two
    // places and leave the rest empty, and surplus ones are dropped.
    std::copy_n(from.begin(), std::min(from.size(), to.size()), to.begin());
  };
  copy(p.SkinColor, look.skin_color);
  copy(p.HairColor, look.hair_color);
  copy(p.FaceColor, look.face_color);
  struct Site {
    EquipSite site;
    int32_t avatarNo, equipNo;
    const AvatarPartColors::Colors& colors;
  };
  // Accessories pass 0 as their equipment, so without an available avatar item the site gets 0.
  // The sites listed must have a matching part, because the conversion below is dereferenced
  // unchecked.
  for (auto& [site, avatarNo, equipNo, colors] : std::initializer_list<Site>{
           {EquipSite::RightHand, p.AvatarRightWeaponNo, p.EquipRightWeaponNo, p.avatarRightweaponColor},
           {EquipSite::LeftHand, p.AvatarLeftWeaponNo, p.EquipLeftWeaponNo, p.avatarLeftweaponColor},
           {EquipSite::Head, p.AvatarHeadNo, p.EquipHeadNo, p.avatarHeadColor},
           {EquipSite::Tops, p.AvatarTopNo, p.EquipTopNo, p.avatarTopsColor},
           {EquipSite::Bottoms, p.AvatarBottomNo, p.EquipBottomNo, p.avatarBottomsColor},
           {EquipSite::Accessory1, p.AvatarAccessoryNoA, 0, p.avatarAccessoryAColor},
           {EquipSite::Accessory2, p.AvatarAccessoryNoB, 0, p.avatarAccessoryBColor},
           {EquipSite::Accessory3, p.AvatarAccessoryNoC, 0, p.avatarAccessoryCColor},
           {EquipSite::Accessory4, p.AvatarAccessoryNoD, 0, p.avatarAccessoryDColor},
           {EquipSite::Accessory5, p.AvatarAccessoryNoE, 0, p.avatarAccessoryEColor},
           {EquipSite::Accessory6, p.AvatarAccessoryNoF, 0, p.avatarAccessoryFColor},
           {EquipSite::Accessory7, p.AvatarAccessoryNoG, 0, p.avatarAccessoryGColor},
           {EquipSite::Accessory8, p.AvatarAccessoryNoH, 0, p.avatarAccessoryHColor}}) {
    look.SetEquipItemId(GetEquipId(avatarNo, equipNo, p.SexNo), site);
    // Sites without any colour of their own get no entry, so the list holds just real choices.
    if (auto own = AvatarColorDataToColor32s(colors)) {
      look.colorList.push_back({*EquipEnumConverter::EquipSiteToAvatarObjectInfoPart(site), *own});
    }
  }
  return look;
}

bool AvatarUtil::IsAvailableAvatar(const ItemElement* item, int32_t sexNo) {
  // An item without a model for this sex can't be shown, whatever its period.
  if (!item || item->GetModelPath(sexNo).empty()) return false;
  if (!item->isAvatar()) return true;
  DateTime now = SceneManager::serverTimeManager ? SceneManager::serverTimeManager->EmulationTime() : DateTime();
  // Both ends are inclusive, and a missing one leaves that side open: with just an end time, the
  // item is available up to and including that moment.
  return (!item->startTime || *item->startTime <= now) && (!item->endTime || *item->endTime >= now);
}
bool AvatarUtil::IsAvailableAvatar(int32_t itemNo, int32_t sexNo) {
  return IsAvailableAvatar(gr().itemData.Find(itemNo), sexNo);
}
int32_t AvatarUtil::GetEquipId(int32_t avatarId, int32_t equipId, int32_t sexNo) {
  // The equipment number is returned unchecked; availability is tested for the avatar item alone.
  return IsAvailableAvatar(avatarId, sexNo) ? avatarId : equipId;
}

// Nothing calls it yet.
std::vector<std::string> AvatarUtil::GetResourceList(const AvatarDisplay& look, bool useLowQuality) {
  std::vector<std::string> paths;
  auto add = [&](std::string path) {
    if (path.empty()) return;
    if (useLowQuality) path += GameConstants::LOW_QUALITY_SUFFIX;
    if (std::ranges::find(paths, path) == paths.end()) paths.push_back(std::move(path));
  };
  auto item = [](int32_t no) { return gr().itemData.Find(no); };
  auto addItem = [&](const ItemElement* element) {
    if (element) add(element->GetModelPath(look.sex_no));
  };
  auto *tops = item(look.tops_id_org), *head = item(look.head_id_org);
  bool coversHead = tops && (tops->isCompositeHTU() || tops->isCompositeHT() || tops->isCompositeALL());
  bool coversLegs = tops && (tops->isCompositeHTU() || tops->isCompositeTU() || tops->isCompositeALL());
  addItem(tops);
  if (!coversLegs) addItem(item(look.bottoms_id_org));
  if (!coversHead) addItem(head);
  for (int32_t accessory : look.all_acce()) addItem(item(accessory));
  auto* deciding = coversHead ? tops : head;
  auto* hair = gr().charaHairTypeList.Find(look.hair_id_org);
  if (hair && (deciding ? deciding->isHairDisp == 1 : !coversHead)) add(hair->resourcePath);
  auto *right = item(look.rightweapon_id_org), *left = item(look.leftweapon_id_org);
  addItem(right);
  if (right && left && right->dualEquip && left->isLeftHandAllow()) addItem(left);
  return paths;
}

// --- colours

void AvatarUtil::GetDefaultModelColor(AvatarObjectInfo& info) {
  // Cleared first, so the call can be repeated after the materials have changed.
  info.defaultModelColorList.clear();
  for (auto& [part, material] : info.objectMaterialList) {
    // A null material gets no entry, so the result need not line up with objectMaterialList by
    // index.
    if (!material) continue;
    AvatarColors colors;
    for (size_t i = 0; i < colors.size(); ++i) {
      int32_t id = GetAvatarColorPropertyID(i);
      // Colours the shader lacks stay empty, which keeps them distinct from a real black.
      if (!material->Has(id)) continue;
      uint32_t bytes = material->GetColor(id).bytes();
      // The highest byte comes first: 0x11223344 becomes {0x11, 0x22, 0x33, 0x44}.
      colors[i] = Color32{static_cast<uint8_t>(bytes >> 24), static_cast<uint8_t>(bytes >> 16),
                          static_cast<uint8_t>(bytes >> 8), static_cast<uint8_t>(bytes)};
    }
    info.defaultModelColorList.emplace_back(part, colors);
  }
}

void AvatarUtil::SetAvatarColor(AvatarObjectInfo* info, AvatarObjectParts part, size_t siteIndex, Color color) {
  int32_t id = GetAvatarColorPropertyID(siteIndex);
  // An id of 0 comes from an index beyond the four properties and ends the call without a change.
  if (!info || !info->mainObject || !id) return;
  // Effects are coloured along with the object, so a part and what glows on it stay matched.
  for (auto* list : {&info->objectMaterialList, &info->effectMaterialList}) {
    for (auto& [own, material] : *list) {
      if (own == part && material) material->Set(id, color);
    }
  }
}
void AvatarUtil::SetAvatarColor(AvatarObjectInfo* info, EquipSite site, size_t siteIndex, Color color) {
  if (auto part = EquipEnumConverter::EquipSiteToAvatarObjectInfoPart(site)) {
    SetAvatarColor(info, *part, siteIndex, color);
  }
}
void AvatarUtil::SetAvatarColors(AvatarObjectInfo* info, EquipSite site, const std::vector<Color32>& colors) {
  // The position in the list selects the property; entries after the fourth have no effect.
  for (size_t i = 0; i < colors.size(); ++i) SetAvatarColor(info, site, i, ToColor(colors[i]));
}

std::optional<AvatarColors> AvatarUtil::GetAvatarColors(const ItemElement* element,
                                                        const std::optional<AvatarColors>& userColors) {
  if (!element) return {};
  // Without a user's choice the defaults are taken whole, even for places that can't be changed.
  if (!userColors) return element->defaultColors;
  AvatarColors colors;
  for (size_t i = 0; i < colors.size(); ++i) {
    // With user colours, a fixed place stays empty and a changeable one takes the user's colour or
    // else the default. If the first and third are changeable and the user set the first two, the
    // result is user, empty, default.
    if (!element->isColorChangeables[i]) continue;
    colors[i] = (*userColors)[i] ? (*userColors)[i] : element->defaultColors[i];
  }
  return colors;
}

void AvatarUtil::AvatarColorCheck(std::vector<AvatarObjectColorInfo>& colors, AvatarObjectParts part, bool isLoaded,
                                  const ItemElement* element) {
  if (!element || !isLoaded) {
    // Without a loaded item, colours for this part would refer to something not shown, so its
    // entries are removed.
    std::erase_if(colors, [part](auto& color) { return color.part == part; });
    return;
  }
  auto own = std::ranges::find(colors, part, &AvatarObjectColorInfo::part);
  if (own != colors.end()) {
    // Safe to dereference, since GetAvatarColors returns nothing just for a null element, ruled
    // out above.
    own->color32s = *GetAvatarColors(element, own->color32s);
  } else if (element->hasAnyDefaultColor()) {
    colors.push_back({part, element->defaultColors});
  }
}

std::optional<AvatarColors> AvatarUtil::AvatarColorDataToColor32s(const ColorData& data) {
  AvatarColors colors;
  for (size_t i = 0; i < data.size(); ++i) {
    if (data[i].isExist) colors[i] = data[i].color;
  }
  // No colour set at all gives no value, which callers take as no choice by the user, unlike a
  // list with gaps.
  if (std::ranges::none_of(colors, [](auto& color) { return color.has_value(); })) return {};
  return colors;
}

auto AvatarUtil::Color32sToAvatarColorData(const AvatarColors& colors) -> ColorData {
  ColorData data;
  for (size_t i = 0; i < colors.size(); ++i)
    data[i] = {colors[i].has_value(), colors[i].value_or(Color32{0, 0, 0, 255})};
  return data;
}

int32_t AvatarUtil::GetAvatarColorPropertyID(size_t siteIndex) {
  // The order fixes what a colour index means: 0 is A and 3 is D. Changing it would recolour the
  // wrong areas of existing looks.
  const int32_t ids[] = {KestroShaders::ColorAId, KestroShaders::ColorBId, KestroShaders::ColorCId,
                         KestroShaders::ColorDId};
  return siteIndex < std::size(ids) ? ids[siteIndex] : 0;
}

void AvatarUtil::SetPreviewShader(SceneObject* object) {
  if (!object) return;
  for (Renderer* renderer : object->GetAllBelow<Renderer>(Inactive::Include)) {
    // Particle systems are passed over and keep their own shader.
    if (dynamic_cast<ParticleSystem*>(renderer)) continue;
    for (auto& material : renderer->materials()) {
      if (material) KestroShaders::SetPreviewShader(*material);
    }
  }
}

void AvatarUtil::SetBillBoardCamera(Camera* previewCamera, SceneObject* target) {
  // The target must not be null. Billboards added later are not reached, which is why the preview
  // player calls this again for a new emotion effect.
  for (auto* billboard : target->GetAllBelow<BillBoardObject>()) billboard->TargetCamera(previewCamera);
}

// --- names

std::string AvatarUtil::NameOfPart(AvatarParts part) {
  if (part == AvatarParts::TOP) return Say(Text::ItemDetailUI15_D);
  if (part == AvatarParts::RIGHT) return Say(Text::ItemBagMenuUI7);
  if (part < AvatarParts::ACCESSARY1 || part > AvatarParts::ACCESSARY8) return "";
  // Counts from 1 and needs the eight accessory values to follow one another: ACCESSARY3 is two
  // after the first, so it gives 3. Parts outside that range, other than the two above, have an
  // empty name.
  int32_t number = static_cast<int32_t>(part) - static_cast<int32_t>(AvatarParts::ACCESSARY1) + 1;
  return fmt::format("{} {}", Say(Text::ItemDetailUI16), number);
}

std::string AvatarUtil::NameOfPart(OtherParts part) {
  switch (part) {
    case OtherParts::HAIR:
      return Say(Text::Common_AvatarPartName_Hair);
    case OtherParts::FAICE:
      return Say(Text::Common_AvatarPartName_Faice);
    case OtherParts::HAIR_COLOR:
      return Say(Text::Common_AvatarPartName_HairColor);
    case OtherParts::SKIN_COLOR:
      return Say(Text::Common_AvatarPartName_SkinColor);
    default:
      return "";
  }
}
