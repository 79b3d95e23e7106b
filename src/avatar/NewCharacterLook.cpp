/*
 * Builds the look a new character begins with from constants and the default colours of its hair
 * and face, and turns optional colours into the plain lists of HairBodyColorInfo.
 */
#include "avatar/NewCharacterLook.h"

#include "data/tables/AvatarsData.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "net/messages/Avatar.h"

AvatarDisplay NewCharacterLook(int32_t gender) {
  ConstData& constants = gr().constData;
  // Gender 0 reads "DefaultFaceType_Male"; any other value reads the "_Female" constants.
  std::string sex = gender == 0 ? "_Male" : "_Female";
  AvatarDisplay look{.sex_no = gender,
                     .face_id_org = constants.GetValue<int32_t>("DefaultFaceType" + sex),
                     .hair_id_org = constants.GetValue<int32_t>("DefaultHairType" + sex)};
  // A hair or face that is not in its table leaves the colours as they were initialised.
  if (auto* hair = gr().charaHairTypeList.Find(look.hair_id_org)) look.hair_color = hair->defaultColors;
  if (auto* face = gr().charaFaceTypeList.Find(look.face_id_org)) look.face_color = face->defaultColors;
  for (size_t i = 0; i < 3; ++i) {
    look.skin_color[i] =
        DataAbstract<>::GetColorFromColorCode(constants.GetValue("DefaultSkinColor" + sex, i, std::string()));
  }
  return look;
}

std::vector<Color32> PlainColors(const AvatarColors& colors) {
  std::vector<Color32> plain;
  for (auto& color : colors) plain.push_back(color.value_or(Color32{0, 0, 0, 255}));
  return plain;
}

HairBodyColorInfo ColorsOf(const AvatarDisplay& look) {
  return {PlainColors(look.hair_color), PlainColors(look.skin_color), PlainColors(look.face_color)};
}
