/*
 * Declares the rows for what a match tells its players: events, the look of their messages, and
 * messages bound to a field and a time. Events and looks are found by their own id, timed messages
 * by the field they belong to.
 */
#pragma once
#include "data/DataAbstract.h"

/// Something that happens in a match and is told to all.
struct PvPvEBattleRoyalInGameEventElement {
  // Filled from the table's number, so new names go at the end.
  enum class AnnounceType : int32_t { None, MagicBox, Scarab, Guardian, Berserk, DamageUp };
  int32_t id = 0;
  AnnounceType announceType = AnnounceType::None;
  std::string announceText, inprogressText;
  int32_t messageId = 0;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalInGameEventData
    : public DataParseImmediateDicAbstract<int32_t, PvPvEBattleRoyalInGameEventElement> {
 public:
  PvPvEBattleRoyalInGameEventData();
};

/// How such an event is written on the screen.
struct PvPvEBattleRoyalInGameEventMessageElement {
  int32_t id = 0;
  std::string icon;
  std::string message;
  // Holds just the codes that could be read; check for an empty list before taking a colour.
  std::vector<Color> textColor;
  // Optional, so that a colour that is not set differs from black or a transparent one.
  std::optional<Color32> textBackgroundColor, textBackgroundEffectColor1, textBackgroundEffectColor2;
  std::optional<Color32> lineColor, lineOutlineColor, backgroundLineColor;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalInGameEventMessageData
    : public DataParseImmediateDicAbstract<int32_t, PvPvEBattleRoyalInGameEventMessageElement> {
 public:
  PvPvEBattleRoyalInGameEventMessageData();
};

/// A message that shows on a field from one second of the match to another.
struct PvPvEBattleRoyalInGameMessageElement {
  enum class MessageParameter : int32_t { None, MessageRemainingTime };
  int32_t id = 0;
  int32_t field_no = 0;
  int32_t group_no = 0;
  int32_t priority = 0;
  // Seconds. If a time cannot be read, the begin lies after every usable end, or the end before
  // every usable begin.
  int32_t beginTme = 0, endTime = 0;
  std::string icon;
  std::string message1, message2;
  MessageParameter messageParameter1 = MessageParameter::None, messageParameter2 = MessageParameter::None;
  std::string effectName;
  // Not the id: a field's messages share this key and are found together as a list.
  int32_t KeyGet() const { return field_no; }
  void Columns(TableRow& row);
};

class PvPvEBattleRoyalInGameMessageData
    : public DataParseAllListAbstract<int32_t, PvPvEBattleRoyalInGameMessageElement> {
 public:
  PvPvEBattleRoyalInGameMessageData();
};
