/*
 * Declares the tables from which a character's appearance is put together, along with its salon
 * prices and its first weapon. Hairs and faces share one element and one base class, and differ in
 * the table's name and in the width of the id. The two colour tables for hair and skin share
 * theirs in the same way, while `ColorData` groups its colours into palettes by id. The salon
 * elements share their fields through a base struct and pass it the name of their id column.
 */
#pragma once
#include "data/DataAbstract.h"
#include "types/AvatarDisplay.h"

/// A look that is ready to wear. The first two are the default man and woman.
struct AvatarsElement {
  int32_t id = 0;
  AvatarDisplay avatarDisplay;
  void Columns(TableRow& row);
};

class AvatarsData : public DataParseRecordDicAbstract<int32_t, AvatarsElement> {
 public:
  AvatarsData();
};

/// A kind of hair or face.
struct CharacterPartElement {
  int32_t id = 0;
  std::string name;
  int32_t sex = 0;
  std::string resourcePath;
  bool highQuality = false;
  AvatarColors defaultColors;
  // Read after the default colours, one flag per cell, always four.
  std::array<bool, 4> isColorChangeables{};
  int32_t KeyGet() const { return id; }
  /// All but the id.
  void Columns(TableRow& row);
};

class CharacterPartData : public DataParseImmediateDicAbstract<int32_t, CharacterPartElement> {
 public:
  using DataParseImmediateDicAbstract::FindAll;
  // Takes the sex, not an id, although both are an `int32_t`.
  List FindAll(int32_t sexNo);

 protected:
  /// There are fewer faces than hairs, so their numbers are shorter.
  CharacterPartData(std::string fileName, bool longIds)
      : DataParseImmediateDicAbstract(std::move(fileName)), longIds(longIds) {}
  // Overridden because the width of the id depends on the table, which the element's own `Columns`
  // cannot know.
  void ReadColumns(CharacterPartElement& element, TableRow& row) const override;

 private:
  // Gets its value after the base constructor has run, so rows may only be read once the object is
  // complete.
  const bool longIds;
};

class CharaHairPartData : public CharacterPartData {
 public:
  CharaHairPartData();
};

class CharaFacePartData : public CharacterPartData {
 public:
  CharaFacePartData();
};

struct CharacterColorElement {
  int32_t id = 0;
  std::string name;
  // The table gives no alpha, so the opaque 255 set here is what remains after reading.
  Color32 color{0, 0, 0, 255};
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);
};

// Adds nothing but a common type; the hair and skin tables below differ only in the name they pass
// on.
class CharacterColorData : public DataParseImmediateDicAbstract<int32_t, CharacterColorElement> {
 protected:
  using DataParseImmediateDicAbstract::DataParseImmediateDicAbstract;
};

class CharaHairColorData : public CharacterColorData {
 public:
  CharaHairColorData();
};

class CharaSkinColorData : public CharacterColorData {
 public:
  CharaSkinColorData();
};

/// A colour of a palette.
struct ColorElement {
  // Shared by all colours of a palette. Only together with `index` does it point to one colour.
  int32_t id = 0;
  uint8_t index = 0;
  Color32 color;
  int32_t KeyGet() const { return id; }
  void Columns(TableRow& row);

  // Six upper-case hex digits without a leading sign: red 255, green 128, blue 0 gives FF8000.
  // Alpha is left out, so two colours that differ only in it have the same code.
  std::string colorCode() const { return fmt::format("{:02X}{:02X}{:02X}", color.r, color.g, color.b); }
};

class ColorData : public DataParseAllListAbstract<int32_t, ColorElement> {
 public:
  ColorData();
  using DataParseAllListAbstract::Find;
  const ColorElement* Find(int32_t id, uint8_t index);
  std::vector<Color32> GetColorList(int32_t id);
};

/// What a kind of hair or face costs in the salon.
struct IHairSatonTypeElement {
  // A hair kind or a face kind, depending on the derived element, so ids of the two tables must
  // not be mixed.
  int32_t ID = 0;
  int32_t ClearQuest = 0;  ///< opens it
  int32_t ItemNo = 0, ItemCount = 0;
  int32_t Price = 0;

 protected:
  // Protected, since only the derived elements know the name of their id column. Their public
  // `Columns` takes the row alone.
  void Columns(TableRow& row, const char* idName);
};

struct HairSalonTypeListElement : IHairSatonTypeElement {
  // The qualified name is needed, as the method declared here hides the base's two-argument one.
  void Columns(TableRow& row) { IHairSatonTypeElement::Columns(row, "hair_type_id"); }
};

// Without a key type, so a lookup walks through the elements instead of using a dictionary.
class HairSalonTypeListData : public DataAbstract<HairSalonTypeListElement> {
 public:
  HairSalonTypeListData();
  const HairSalonTypeListElement* Find(int32_t id);
};

struct HairSalonFaceListElement : IHairSatonTypeElement {
  void Columns(TableRow& row) { IHairSatonTypeElement::Columns(row, "face_type_id"); }
};

class HairSalonFaceListData : public DataAbstract<HairSalonFaceListElement> {
 public:
  HairSalonFaceListData();
  const HairSalonFaceListElement* Find(int32_t id);
};

/// A weapon with which new characters may start.
struct CharacterCreateWeaponElement {
  uint8_t weaponCategoryNo = 0;
  uint8_t characterCreateSendNo = 0;  ///< how the server knows it
  int32_t weaponItemNo = 0;
  // Holds none to four entries, as empty cells are dropped on reading.
  std::vector<int32_t> skillItemNo;
  // The category is the key, not `weaponItemNo`, so a starting weapon is looked up by its kind.
  uint8_t KeyGet() const { return weaponCategoryNo; }
  void Columns(TableRow& row);
};

class CharacterCreateWeaponData : public DataParseAllDicAbstract<uint8_t, CharacterCreateWeaponElement> {
 public:
  CharacterCreateWeaponData();
};

struct AvatarSymbolElement {
  // The table stores these as numbers from 0 for `SiteSym` to 5 for `WepSym`, so their order must
  // not change.
  enum class SymbolType : int32_t { SiteSym, SexSym, SexLetter, JobSym, JobLetter, WepSym };
  SymbolType symbolType = SymbolType::SiteSym;
  int32_t partsIdInSymbolType = 0;
  std::string partsSymbol;
  SymbolType KeyGet() const { return symbolType; }
  void Columns(TableRow& row);
};

class AvatarSymbolData : public DataParseAllListAbstract<AvatarSymbolElement::SymbolType, AvatarSymbolElement> {
 public:
  using SymbolType = AvatarSymbolElement::SymbolType;

  AvatarSymbolData();
  std::vector<std::string> GetStringArray(SymbolType type);
  // Each call of these shorthands sorts and copies anew, so a caller that needs the symbols often
  // should keep the result. `SexLetter` and `JobLetter` have no shorthand and go through
  // `GetStringArray`.
  std::vector<std::string> GetSiteSymS() { return GetStringArray(SymbolType::SiteSym); }
  std::vector<std::string> GetSexSymS() { return GetStringArray(SymbolType::SexSym); }
  std::vector<std::string> GetJobSymS() { return GetStringArray(SymbolType::JobSym); }
  std::vector<std::string> GetWepSymS() { return GetStringArray(SymbolType::WepSym); }
};
