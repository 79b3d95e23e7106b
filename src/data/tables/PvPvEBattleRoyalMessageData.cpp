/*
 * Reads the events of a match, the look of their messages, and the timed messages of a field.
 * Texts are taken from the row by position, and the skips between them must stay. Colours and
 * times arrive as text and are parsed here, each with its own answer to input that cannot be read.
 */
#include "data/tables/PvPvEBattleRoyalMessageData.h"

#include "data/DataText.h"

void PvPvEBattleRoyalInGameEventElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.skip(44);
  row.skipText();
  row.skip(12);
  row.translated(announceText, "announceText", 1);
  row.skip(20);
  row.skipText();
  row.skip(16);
  row.int32(announceType, "announceType");
  row.translated(inprogressText, "inprogressText", 2);
  row.skip(8);
  row.skipText();
  row.skip(33);
  row.int32(messageId, "messageId");
}

PvPvEBattleRoyalInGameEventData::PvPvEBattleRoyalInGameEventData()
    : DataParseImmediateDicAbstract("PvPvEBattleRoyalInGameEvent") {}

void PvPvEBattleRoyalInGameEventMessageElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.text(icon, "icon");
  row.translated(message, "message", 1);
  // A code that is no colour is left out, so the list may be shorter than the text, or empty.
  for (const std::string& code : SplitText(row.text("textColor"))) {
    if (auto color = Color::FromHtml(code)) textColor.push_back(*color);
  }
  row.htmlColor(textBackgroundColor, "textBackgroundColor");
  row.htmlColor(textBackgroundEffectColor1, "textBackgroundEffectColor1");
  row.htmlColor(textBackgroundEffectColor2, "textBackgroundEffectColor2");
  row.htmlColor(lineColor, "lineColor");
  row.htmlColor(lineOutlineColor, "lineOutlineColor");
  row.htmlColor(backgroundLineColor, "backgroundLineColor");
}

PvPvEBattleRoyalInGameEventMessageData::PvPvEBattleRoyalInGameEventMessageData()
    : DataParseImmediateDicAbstract("PvPvEBattleRoyalInGameEventMessage") {}

namespace {

// Gives the span in whole seconds, so a minute and a half is 90, or the given number if the text
// cannot be parsed.
int32_t SecondOf(const std::string& text, int32_t unreadable) {
  return static_cast<int32_t>(DataAbstract<>::ParseTimeSpan(text, std::chrono::seconds(unreadable)).count());
}

}  // namespace

void PvPvEBattleRoyalInGameMessageElement::Columns(TableRow& row) {
  row.int32(id, "id");
  row.int32(field_no, "field_no");
  row.int32(group_no, "group_no");
  row.int32(priority, "priority");
  // The fallbacks are the wrong way round on purpose: a begin at the largest number or an end at
  // the smallest leaves a span that holds no second, so an unreadable time does not make the
  // message last for the whole match.
  beginTme = SecondOf(row.text("beginTme"), INT32_MAX);
  endTime = SecondOf(row.text("endTime"), INT32_MIN);
  row.text(icon, "icon");
  row.translatedLong(message1, "message1", 1);
  row.int32(messageParameter1, "messageParameter1");
  row.translatedLong(message2, "message2", 2);
  row.int32(messageParameter2, "messageParameter2");
  // Before build 2 a single skipped value stands in place of the effect's name.
  row.build() >= 2 ? row.text(effectName, "effectName") : row.skip(1);
}

PvPvEBattleRoyalInGameMessageData::PvPvEBattleRoyalInGameMessageData()
    : DataParseAllListAbstract("PvPvEBattleRoyalInGameMessage") {}
