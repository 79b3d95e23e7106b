/*
 * Reads the table of game features and the words of character titles, and answers lookups by
 * screen, level and title id. Columns must read in the order of the stored row.
 */
#include "data/tables/ContentsData.h"

#include "core/wordings/data.h"
#include "data/DataText.h"

void ContentsElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(unlockLv, "unlockLv");
  unlockAchieves = SplitNumbers(row.text("unlockAchieves"));
  row.text(helpURL, "helpURL");
  row.boolean(helpForceDisp, "helpForceDisp");
  row.text(backgroundImage, "backgroundImage");
  row.text(unlockedHelpURL, "unlockedHelpURL");
  row.translated(name, "name", 1);
  row.translated(description, "description", 2);
  // Rows before revision 3 lack this column, so ambientSound stays empty.
  if (row.revision() >= 3) row.text(ambientSound, "ambientSound");
}

std::shared_ptr<const Sprite> ContentsElement::Background() const {
  auto picture =
      backgroundImage.empty() ? std::nullopt : Bitmap::Load("assets/ui/images/Background/" + backgroundImage + ".png");
  return picture ? std::make_shared<Sprite>(std::move(*picture)) : nullptr;
}

ContentsData::ContentsData() : DataParseAllDicAbstract("Contents") {}

const ContentsElement* ContentsData::Find(UIManagerKind kind) {
  // The cast selects the lookup by key; passing `kind` itself would call this method again.
  auto* content = Find(static_cast<int32_t>(kind));
  static std::set<UIManagerKind> missed;
  bool isMissing = !content && kind != UIManagerKind() && !values().empty();
  // A kind enters the set only when it is reported, so a lookup made while the table is still
  // empty does not silence a later report.
  if (isMissing && missed.insert(kind).second)
    LogError("\"Contents\" has no row for screen {}", static_cast<int>(kind));
  return content;
}

ContentsData::List ContentsData::FindByLv(int32_t playerLv) {
  // Levels must match exactly: a jump from 4 to 6 needs a call for 5 as well.
  return FindAll([=](const ContentsElement& content) { return content.unlockLv == playerLv; });
}

void CharacterTitleElement::Columns(TableRow& row) {
  row.int32(titleId, "titleId");
  row.int32(type, "type");
  row.translated(text, "text", 1);
}

CharacterTitleData::CharacterTitleData() : DataParseAllDicAbstract("CharacterTitle") {}

std::string CharacterTitleData::GetTitleText(int32_t adjective, int32_t noun) {
  return Say(Text::CharacterTitleFormat1, FieldOf(Find(adjective), &CharacterTitleElement::text),
             FieldOf(Find(noun), &CharacterTitleElement::text));
}
