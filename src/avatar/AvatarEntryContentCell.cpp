#include "avatar/AvatarEntryContentCell.h"

#include "avatar/AvatarUtil.h"
#include "data/tables/AvatarsData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/ItemData.h"
#include "ui/framework/UIUtil.h"

void AvatarEntryContentCell::Widgets(Template& t) {
  t(partNameLabel, "partNameLabel"), t(itemNameLabel, "itemNameLabel");
}

void AvatarEntryContentCell::Create(const AvatarDisplay& look, SceneObject* parent) {
  Create(OtherParts::HAIR, look.hair_id_org, parent);
  Create(OtherParts::FAICE, look.face_id_org, parent);
  Create(AvatarParts::RIGHT, look.rightweapon_id_org, parent);
  Create(AvatarParts::TOP, look.tops_id_org, parent);
  auto* tops = gr().itemData.Find(look.tops_id_org);
  if (tops && tops->isCompositeALL()) {
    Create(AvatarParts::ACCESSARY1, look.tops_id_org, parent);  // it is everything else too
    return;
  }
  int32_t part = static_cast<int32_t>(AvatarParts::ACCESSARY1);
  for (int32_t item : look.all_acce()) Create(static_cast<AvatarParts>(part++), item, parent);
}

AvatarEntryContentCell* AvatarEntryContentCell::Create(OtherParts part, int32_t id, SceneObject* parent) {
  const CharacterPartElement* element = part == OtherParts::HAIR    ? gr().charaHairTypeList.Find(id)
                                        : part == OtherParts::FAICE ? gr().charaFaceTypeList.Find(id)
                                                                    : nullptr;
  return element ? CreateCell(AvatarUtil::NameOfPart(part), element->name, parent) : nullptr;
}

AvatarEntryContentCell* AvatarEntryContentCell::Create(AvatarParts part, int32_t itemId, SceneObject* parent) {
  auto* item = gr().itemData.Find(itemId);
  return item && item->isAvatar() ? CreateCell(AvatarUtil::NameOfPart(part), item->fullName(), parent) : nullptr;
}

AvatarEntryContentCell* AvatarEntryContentCell::CreateCell(const std::string& partName, const std::string& itemName,
                                                           SceneObject* parent) {
  auto* cell = UIUtil::CreateUI<AvatarEntryContentCell>("UGUI/AvatarContest/AvatarEntryContentCell", parent);
  cell->partNameLabel->text(partName);
  cell->itemNameLabel->text(itemName);
  return cell;
}
