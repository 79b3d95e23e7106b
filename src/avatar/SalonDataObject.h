#pragma once
#include "core/StringTable.h"
#include "data/tables/AvatarsData.h"
#include "types/AvatarDisplay.h"

struct HairBodyColorInfo;

namespace SalonUtil {
enum class SalonType : int32_t { HairType, FaceType, SkinColor, GenderType };
std::string GetSalonCategoryName(SalonType type);
std::string GetSalonItemName(SalonType type, int32_t id);
std::string GetGenderText(int32_t id);
/// What the tables say of a hair or a face; null for the rest.
const CharacterPartElement* PartOf(SalonType type, int32_t id);
}  // namespace SalonUtil

struct GenderElement : IHairSatonTypeElement {
  explicit GenderElement(int32_t genderID = 0) { ID = genderID; }
};

/// A look that the player changes in the salon or for a new character: the one at the start, the one it has become, and
/// what can be chosen.
class SalonDataObject {
 public:
  using SalonType = SalonUtil::SalonType;
  using Element = const IHairSatonTypeElement*;

  /// What was chosen in one category, and what it was at the start.
  class SalonEditData {
   public:
    SalonEditData(SalonType type, Element original, const AvatarColors& originalCol, const AvatarColors& editCol)
        : type(type),
          originalElement(original),
          editElement(original),
          originalColor(originalCol),
          editColor(editCol) {}

    SalonType type;
    Element originalElement, editElement;  ///< from the tables, so that equal ones are one object
    AvatarColors originalColor, editColor;
    bool IsChanged() const { return editElement != originalElement || editColor != originalColor; }
    /// As the server takes it: a number that stands for "as before" where nothing has changed.
    int32_t SendChangeID() const;
    void Reset() { editElement = originalElement, editColor = originalColor; }
    void ReflectForOriginal() { originalElement = editElement, originalColor = editColor; }
  };

  /// Of a character; its head gear doesn't show at first.
  explicit SalonDataObject(const AvatarDisplay& look) { Begin(look); }
  /// Of a new character.
  explicit SalonDataObject(int32_t gender) { SetCharacterCreateData(gender); }
  void SetCharacterCreateData(int32_t gender);
  /// Finds what can be chosen for the character's sex. The colours go on from here, or begin as at the start.
  void Initialize(bool keepEditColor);

  int32_t Gender() const { return editAvatar.sex_no; }
  const AvatarDisplay& EditAvatar() const { return editAvatar; }
  const AvatarDisplay& OrigAvatar() const { return originalAvatar; }
  /// What the character will look like, with everything that it wears.
  AvatarDisplay ConfirmAvatar() const;
  bool IsChangeGender() const { return originalAvatar.sex_no != editAvatar.sex_no; }
  bool IsChange(SalonType type) const { return GetEditData(type).IsChanged(); }
  bool IsChangeAny() const;
  int32_t NeedMoney() const;
  bool EquippedHeadArmor() const { return originalAvatar.head_id_org != 0; }
  bool EquippedAccessory() const;
  const std::vector<Element>& GetSalonItemList(SalonType type) const { return choices[Index(type)]; }
  const SalonEditData& GetEditData(SalonType type) const { return *editData[Index(type)]; }
  HairBodyColorInfo GetColors() const;

  /// Head gear and accessories, for the picture only.
  bool DisplayHeadArmor() const { return showsHeadArmor; }
  void DisplayHeadArmor(bool value);

  void Change(SalonType type, size_t index);
  void Change(SalonType type, Color32 col, size_t index);
  void SwitchGenderEdit(int32_t gender);
  void SwitchGenderOrig(int32_t gender);
  void ResetHairColor();
  void ResetSkinAndFaceColor();
  /// Back to the start.
  void Restore();
  /// The server has changed the sex, and nothing else yet: the start has its usual hair and face.
  void ReflectGenderForOriginal();
  /// The server has agreed: this is the new start.
  void ReflectForOriginal();

 private:
  static size_t Index(SalonType type) { return static_cast<size_t>(type); }
  SalonEditData& EditData(SalonType type) { return *editData[Index(type)]; }
  void Begin(const AvatarDisplay& look);
  template <class Table>
  void FindChoices(SalonType type, Table& table, int32_t current, const AvatarColors& original, bool keepEditColor);
  AvatarColors* ColorsOf(SalonType type);
  void SetColors(SalonType type, const AvatarColors& colors);

  AvatarDisplay originalAvatar, editAvatar;
  std::array<std::optional<SalonEditData>, 4> editData;
  std::array<std::vector<Element>, 4> choices;
  bool showsHeadArmor = false;
};
