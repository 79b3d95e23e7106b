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
  auto add = [parent](const std::string& part, const std::string& name) {
    auto* row = UIUtil::CreateUI<AvatarEntryContentCell>("UGUI/AvatarContest/AvatarEntryContentCell", parent);
    row->partNameLabel->text(part);
    row->itemNameLabel->text(name);
  };
  auto wear = [&](AvatarParts part, int32_t itemId) {
    const ItemElement* item = gr().itemData.Find(itemId);
    if (item && item->isAvatar()) add(AvatarUtil::NameOfPart(part), item->fullName());
    return item;
  };
  if (auto* hair = gr().charaHairTypeList.Find(look.hair_id_org)) {
    add(AvatarUtil::NameOfPart(OtherParts::HAIR), hair->name);
  }
  if (auto* face = gr().charaFaceTypeList.Find(look.face_id_org)) {
    add(AvatarUtil::NameOfPart(OtherParts::FAICE), face->name);
  }
  wear(AvatarParts::RIGHT, look.rightweapon_id_org);
  auto* tops = wear(AvatarParts::TOP, look.tops_id_org);
  if (tops && tops->itemSubKindType() == ItemElement::NewItemSubKind::COMPOSITE_ALL) {
    wear(AvatarParts::ACCESSARY1, look.tops_id_org);
    return;
  }
  auto part = static_cast<int32_t>(AvatarParts::ACCESSARY1);
  for (int32_t accessory : look.all_acce()) wear(static_cast<AvatarParts>(part++), accessory);
}
