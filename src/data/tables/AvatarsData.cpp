/*
 * Reads the tables for ready looks, hair and face kinds, colours, salon prices, starting weapons
 * and name symbols, and answers the lookups on them. Each `Columns` takes the cells of a row one
 * after another, so the order of its calls is the layout of the table: a call added, dropped or
 * moved shifts all that follow. The lookups filter what the base classes hold, and those that
 * return plain vectors first sort a list of their own by the stored index.
 */
#include "data/tables/AvatarsData.h"

void AvatarsElement::Columns(TableRow& row) {
  AvatarDisplay& look = avatarDisplay;
  row.int32(id, "id");
  row.uint8(look.sex_no, "sex_no");
  row.uint8(look.face_id_org, "face_id_org");
  row.int16(look.hair_id_org, "hair_id_org");
  row.int32(look.head_id_org, "head_id_org");
  row.int32(look.tops_id_org, "tops_id_org");
  row.int32(look.bottoms_id_org, "bottoms_id_org");
  row.int32(look.rightweapon_id_org, "rightweapon_id_org");
  row.int32(look.leftweapon_id_org, "leftweapon_id_org");
  // The ids are read into a local copy, which the call after the loop hands back to the look.
  // Without that call they would be lost.
  auto accessories = look.all_acce();
  for (int32_t& item : accessories) row.int32(item, "accessories");
  look.all_acce(accessories);
  // The length of each colour array sets how many cells are taken, so resizing one shifts the
  // columns behind it.
  for (auto& color : look.face_color) row.color(color, "face_color");
  for (auto& color : look.hair_color) row.color(color, "hair_color");
  for (auto& color : look.skin_color) row.color(color, "skin_color");
}

AvatarsData::AvatarsData() : DataParseRecordDicAbstract("Avatars") {}

void CharacterPartElement::Columns(TableRow& row) {
  // The id is already read when this runs, since `ReadColumns` takes it first.
  row.skipText();
  row.translated(name, "name", 1);
  row.uint8(sex, "sex");
  row.text(resourcePath, "resourcePath");
  row.boolean(highQuality, "highQuality");
  for (auto& color : defaultColors) row.htmlColor(color, "defaultColors");
  for (bool& changeable : isColorChangeables) row.boolean(changeable, "isColorChangeables");
}

CharacterPartData::List CharacterPartData::FindAll(int32_t sexNo) {
  // The lambda selects the base's overload, which the using-declaration in the class keeps visible
  // beside this one.
  return FindAll([=](const CharacterPartElement& part) { return part.sex == sexNo; });
}

void CharacterPartData::ReadColumns(CharacterPartElement& element, TableRow& row) const {
  // The method name gives the width of the cell, not of the field: the same `int32_t` id comes
  // from 16 bits for hairs and from 8 for faces. With the wrong width, the rest of the row would
  // be read from the wrong place.
  longIds ? row.int16(element.id, "id") : row.uint8(element.id, "id");
  element.Columns(row);
}

CharaHairPartData::CharaHairPartData() : CharacterPartData("Hairtypes", true) {}
CharaFacePartData::CharaFacePartData() : CharacterPartData("Facetypes", false) {}

void CharacterColorElement::Columns(TableRow& row) {
  row.uint8(id, "id");
  row.skipText();
  row.translated(name, "name", 1);
  // Three channels only; alpha keeps the 255 it starts with.
  for (uint8_t* channel : {&color.r, &color.g, &color.b}) row.uint8(*channel, "color");
}

CharaHairColorData::CharaHairColorData() : CharacterColorData("HairRGBs") {}
CharaSkinColorData::CharaSkinColorData() : CharacterColorData("SkinRGBs") {}

void ColorElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.uint8(index, "index");
  for (uint8_t* channel : {&color.r, &color.g, &color.b, &color.a}) row.uint8(*channel, "color");
}

ColorData::ColorData() : DataParseAllListAbstract("Color") {}

const ColorElement* ColorData::Find(int32_t id, uint8_t index) {
  // Null if the palette has no colour with this index.
  return First(Find(id), [=](auto& color) { return color.index == index; });
}

std::vector<Color32> ColorData::GetColorList(int32_t id) {
  List palette = Find(id);
  // Sorts a copy of the list, so the table keeps its order. The indices 2, 0, 1 come out as 0, 1,
  // 2, but a gap is closed: with only 0 and 2, the colour of index 2 lands at position 1.
  std::ranges::sort(palette, {}, &ColorElement::index);
  std::vector<Color32> colors;
  for (auto* element : palette) colors.push_back(element->color);
  return colors;
}

void IHairSatonTypeElement::Columns(TableRow& row, const char* idName) {
  row.int32(ID, idName);
  row.int32(ClearQuest, "clear_quest");
  row.int32(ItemNo, "item_no");
  row.int32(ItemCount, "item_cnt");
  row.int32(Price, "price");
}

HairSalonTypeListData::HairSalonTypeListData() : DataAbstract("HairSalonTypeList") {}

const HairSalonTypeListElement* HairSalonTypeListData::Find(int32_t id) {
  // Searches by predicate, as this table has no key. The base must be named, because the `Find` of
  // this class hides the one that takes a predicate.
  return DataAbstract::Find([=](const HairSalonTypeListElement& type) { return type.ID == id; });
}

HairSalonFaceListData::HairSalonFaceListData() : DataAbstract("HairSalonFaceList") {}

const HairSalonFaceListElement* HairSalonFaceListData::Find(int32_t id) {
  return DataAbstract::Find([=](const HairSalonFaceListElement& type) { return type.ID == id; });
}

void CharacterCreateWeaponElement::Columns(TableRow& row) {
  row.uint8(weaponCategoryNo, "weaponCategoryNo");
  row.uint8(characterCreateSendNo, "characterCreateSendNo");
  row.int32(weaponItemNo, "weaponItemNo");
  // All four cells have to be consumed, even the empty ones. Only positive numbers are kept, so
  // 12, 0, 15, 0 gives {12, 15} and a skill's position says nothing about its cell. As the loop
  // appends, the element must be a fresh one.
  for (int32_t i = 0; i < 4; ++i) {
    int32_t skill = 0;
    row.int32(skill, "skillItemNo");
    if (skill > 0) skillItemNo.push_back(skill);
  }
}

CharacterCreateWeaponData::CharacterCreateWeaponData() : DataParseAllDicAbstract("CharaCreateWeaponTypes") {}

void AvatarSymbolElement::Columns(TableRow& row) {
  row.uint8(symbolType, "symbolType");
  row.int32(partsIdInSymbolType, "partsIdInSymbolType");
  row.text(partsSymbol, "partsSymbol");
}

AvatarSymbolData::AvatarSymbolData() : DataParseAllListAbstract("AvatarSymbols") {}

std::vector<std::string> AvatarSymbolData::GetStringArray(SymbolType type) {
  List parts = Find(type);
  // Callers get bare strings without their ids, so the order is all that still links a symbol to
  // its part.
  std::ranges::sort(parts, {}, &AvatarSymbolElement::partsIdInSymbolType);
  std::vector<std::string> symbols;
  for (auto* part : parts) symbols.push_back(part->partsSymbol);
  return symbols;
}
