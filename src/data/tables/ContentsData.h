#pragma once
#include "data/DataAbstract.h"

enum class UIManagerKind : int32_t;

/// A feature of the game: what opens it, and how its window looks.
struct ContentsElement {
  int32_t id = 0;  ///< a `UIManagerKind`
  std::string name, description;
  int32_t unlockLv = 0;
  std::vector<int32_t> unlockAchieves;
  std::string helpURL, unlockedHelpURL;
  bool helpForceDisp = false;  ///< help shows by itself the first time
  std::string backgroundImage;
  std::string ambientSound;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);

  /// What lies behind its window; null without such a picture.
  std::shared_ptr<const Sprite> Background() const;
};

class ContentsData : public DataParseAllDicAbstract<int32_t, ContentsElement> {
 public:
  ContentsData();
  using DataParseAllDicAbstract::Find;
  /// Every screen has its row; a missing one is an error in the log.
  const ContentsElement* Find(UIManagerKind kind);
  /// What exactly this level opens.
  List FindByLv(int32_t playerLv);
  std::string GetHelpURL(int32_t id) { return FieldOf(Find(id), &ContentsElement::helpURL); }
  std::string GetUnlockedHelpURL(int32_t id) { return FieldOf(Find(id), &ContentsElement::unlockedHelpURL); }
  std::string GetName(UIManagerKind kind) { return FieldOf(Find(kind), &ContentsElement::name); }
  bool ExistHelp(int32_t id) { return !GetHelpURL(id).empty(); }
};

/// A word of the titles that characters bear.
struct CharacterTitleElement {
  enum class TitleType : int32_t { None, Adjective, Noun };
  int32_t titleId = 0;
  int32_t type = 0;
  std::string text;
  int32_t KeyGet() const { return titleId; }
  void Columns(TableRow& row);

  TitleType titleType() const { return static_cast<TitleType>(type); }
};

class CharacterTitleData : public DataParseAllDicAbstract<int32_t, CharacterTitleElement> {
 public:
  CharacterTitleData();
  std::string GetTitleText(int32_t adjective, int32_t noun);
};
