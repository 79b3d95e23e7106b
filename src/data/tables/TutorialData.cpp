#include "data/tables/TutorialData.h"

void TutorialElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(version, "version");
  row.int32(rewardGold, "rewardGold");
  for (AmountItemInfo& item : rewardItems) {
    row.int32(item.item_no, "rewardItems");
    row.int32(item.item_amount, "rewardItems");
  }
  row.int32(weaponCategory, "weaponCategory");
  row.int32(nextMapNo, "nextMapNo");
}

int64_t TutorialElement::KeyGet() const { return TutorialData::Key(id, version, weaponCategory); }

TutorialData::TutorialData() : DataParseAllDicAbstract("Tutorial") {}

const TutorialElement* TutorialData::Find(int32_t id, int32_t version, uint8_t weaponCategory) {
  auto* step = Find(Key(id, version, weaponCategory));
  return step ? step : Find(Key(id, version, 0));
}

void TutorialIntroElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.translatedLong(text, "text", 1);
  row.text(imagePath, "imagePath");
  row.uint8(scroll, "scroll");
  row.float32(duration, "duration");
}

TutorialIntroData::TutorialIntroData() : DataAbstract("TutorialIntro") {}

const TutorialIntroElement* TutorialIntroData::Find(int32_t id) {
  return Find([=](const TutorialIntroElement& page) { return page.id == id; });
}

void TutorialTipsElement::Columns(TableRow& row) {
  row.uint16(type_id, "type_id");
  row.uint16(type, "type");
  int32_t textId = 0;
  row.int32(textId, "textId");
  row.textId(textId);
  row.translated(title, "title", 1);
  row.translatedLong(message, "message", 2);
  row.text(imagePath, "imagePath");
  row.text(videoPath, "videoPath");
  if (!videoPath.empty()) videoPath = "videos/Tutorial/" + videoPath;
}

TutorialTipsData::TutorialTipsData() : DataParseAllListAbstract("TutorialTips") {}

TutorialTipsData::List TutorialTipsData::Find(Type type, uint16_t type_id) {
  List pages = Find(type);
  std::erase_if(pages, [=](auto* page) { return page->type_id != type_id; });
  return pages;
}

void TipsElement::Columns(TableRow& row) {
  row.int16(id, "id");
  row.translatedLong(text, "text", 2);
  row.uint16(fieldNoMin, "fieldNoMin");
  row.uint16(fieldNoMax, "fieldNoMax");
  row.text(image_resource_path, "image_resource_path");
  row.translatedLong(title, "title", 1);
}

TipsData::TipsData() : DataParseAllDicAbstract("Tips") {}

TipsData::List TipsData::FindAll(int32_t loginFieldNo) {
  List tips = FindAll([=](const TipsElement& tip) { return tip.IsMatchPlayerLevel(loginFieldNo); });
  return tips.empty() ? values() : tips;
}
