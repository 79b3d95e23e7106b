#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MotionData.h"
#include "engine/KeyValueStore.h"
#include "field/PlayerController.h"
#include "settings/ControlConfig.h"
#include "settings/SoundConfig.h"
#include "settings/UIConfig.h"
#include "tests/data/FillTable.h"

namespace {

using QualityType = GraphicConfig::QualityType;

KeyValueStore& Store() { return KeyValueStore::Local(); }

TEST(settings_options, LastFromRunToRun) {
  {
    EtcConfig etc;
    EXPECT_TRUE(etc.enableSleepStop);
    EXPECT_EQ(etc.userPushNotify, EtcConfig::PushNoticeType::All);
    etc.userPushNotify = EtcConfig::PushNoticeType(9);  // not ours to judge
    etc.enableFPS_Config = true;
    MainUIConfig pad;
    EXPECT_EQ(pad.padRightOffset, (Vector2{-30, 30}));
    pad.padLeftScale = {0.5f, 2};
    ControlConfig control;
    EXPECT_GE(control.battleStyleSetting2->size(), 5u);  // one for each kind of weapon
    control.autoInteract = true;
    control.battleStyleSetting2->at(4) = ControlConfig::BattleStyleSetting2::HPRate;
    GraphicConfig graphic;
    EXPECT_EQ(graphic.targetFramerate, 30);
    graphic.preset(GraphicConfig::PresetType::Low);
    graphic.drawScope_SummonMob = GraphicConfig::DrawScopeType::Nobody;
    for (ConfigBase* config : std::initializer_list<ConfigBase*>{&etc, &pad, &control, &graphic}) config->Save();
    etc.enableSleepStop = false;  // not saved
  }
  KeyValueStore::CloseLocal();
  EtcConfig etc;
  EXPECT_TRUE(etc.enableSleepStop);
  EXPECT_EQ(etc.userPushNotify, EtcConfig::PushNoticeType(9));
  EXPECT_TRUE(etc.enableFPS_Config);
  EXPECT_EQ(MainUIConfig().padLeftScale, (Vector2{0.5f, 2}));
  EXPECT_TRUE(ControlConfig().autoInteract);
  EXPECT_EQ(ControlConfig().GetBattleStyleSetting2(4), ControlConfig::BattleStyleSetting2::HPRate);
  EXPECT_EQ(ControlConfig().GetBattleStyleSetting2(-1), ControlConfig::BattleStyleSetting2::Distance);
  GraphicConfig graphic;
  EXPECT_EQ(graphic.quality_Image, QualityType::Low);
  EXPECT_EQ(graphic.quality_MapShader, QualityType::Middle);
  EXPECT_EQ(graphic.drawScope_SummonMob, GraphicConfig::DrawScopeType::All);
}

TEST(settings_options, EachPageOfShortcutsHasItsOwnTarget) {
  using Target = ControlConfig::BattleStyleSetting2;
  FillTable(gr().constData, {{{"const_name", "ShortcutPageMax"}, {"value", 9, 3}}});
  FillTable(gr().weaponCategoryData, {{{"weaponCategoryNo", 8}, {"weaponIndex", 2}}});
  Store().SetInt("OptionControlStyle2_0", 1);
  Store().SetInt("OptionControlStyle2_3", 1);
  ControlConfig live, edited;
  EXPECT_EQ(*live.battleStyleSetting2, (std::vector{Target::HPRate, Target::Distance, Target::HPRate}));
  live.Replace(edited);
  live.battleStyleSetting2->at(1) = Target::HPRate;
  EXPECT_EQ(edited.GetBattleStyleSetting2(1), Target::HPRate) << "they share one list";
  gr().constData.Clear();
  gr().weaponCategoryData.Clear();
}

TEST(settings_options, VolumesKeepTheirValue) {
  SoundConfig sound;
  EXPECT_EQ(Store().GetInt("OptionSoundBGMVol"), 50) << "the first run writes the defaults";
  for (int percent = 0; percent <= 100; ++percent) {
    sound.bgmVolume(static_cast<float>(percent) * 0.01f);
    sound.Save();
    sound.Load();
    EXPECT_EQ(Store().GetInt("OptionSoundBGMVol"), percent);
  }
  sound.bgmVolume(0.567f);
  sound.Save();
  EXPECT_FLOAT_EQ(SoundConfig().bgmVolume(), 0.56f);
  Store().Delete("OptionSoundBGMVol");
  EXPECT_EQ(SoundConfig().bgmVolume(), 0);
  EXPECT_EQ(UISoundConfig().uiVolume, 0.5f);
}

TEST(settings_options, ChangesOfTheSoundAreAnnounced) {
  SoundConfig sound;
  std::vector<std::pair<bool, float>> heard;
  auto listening = sound.bgmDataChanged.Listen([&](bool mute, float volume) { heard.emplace_back(mute, volume); });
  sound.bgmVolume(0.5f);
  sound.isMuteBgm(true);
  EXPECT_EQ(heard, (std::vector<std::pair<bool, float>>{{false, 0.5f}, {true, 0.5f}}));
  sound.Load();
  EXPECT_EQ(heard.size(), 4u);
  EXPECT_FALSE(sound.isMuteBgm()) << "what was not saved is undone";
}

TEST(settings_options, OnlyAChangedPresetAsksForANewLogin) {
  GraphicConfig live, edited;
  edited.targetFramerate = 60;
  edited.drawScope_Effect = GraphicConfig::DrawScopeType::Nobody;
  EXPECT_FALSE(live.IsRequestRelogin(edited));
  edited.preset(GraphicConfig::PresetType::Low);
  EXPECT_TRUE(live.IsRequestRelogin(edited));
  edited.RevertReloginSetting(live);
  live.Replace(edited);
  EXPECT_EQ(live.quality_Image, QualityType::High);
  EXPECT_EQ(live.targetFramerate, 60);
}

TEST(settings_options, ADeviceWithLittleMemoryIsLoweredOnce) {
  EXPECT_FALSE(GraphicConfig::forceLowApplied());
  GraphicConfig().SetForceLowSetting(true);
  KeyValueStore::CloseLocal();
  EXPECT_TRUE(GraphicConfig::forceLowApplied());
  GraphicConfig graphic;
  EXPECT_EQ(graphic.preset(), GraphicConfig::PresetType::Low);
  EXPECT_EQ(graphic.drawScope_Effect, GraphicConfig::DrawScopeType::Own);
  EXPECT_EQ(graphic.screenSize, ScreenResolution::LOW);
  graphic.SetForceLowSetting(false);
  EXPECT_EQ(GraphicConfig().preset(), GraphicConfig::PresetType::High);
  EXPECT_EQ(GraphicConfig().screenSize, ScreenResolution::MIDDLE);
}

TEST(settings_options, QualitiesFollowTheOptions) {
  TestLoop loop;
  GraphicConfig graphic;
  graphic.quality_Map = QualityType::Low;
  graphic.quality_Npc = QualityType::None;
  EXPECT_EQ(graphic.quality_Map, QualityType::Middle);
  EXPECT_EQ(graphic.quality_Npc, QualityType::Low);
  EXPECT_EQ(graphic.LowMapSuffix(), "_low");
  for (auto [quality, size, result] : {std::tuple{QualityType::Middle, 1000, 752},
                                       {QualityType::Low, 1000, 500},
                                       {QualityType::Middle, 6, 4},
                                       {QualityType::Low, 3, 0}}) {
    graphic.quality_Image = quality;
    EXPECT_EQ(graphic.GetImageSize(size), result);
  }

  auto* other = SceneObject::Create("other")->Add<FieldPlayerController>();
  other->playerType = PlayerType::Opc;
  other->guildNo = 7;
  graphic.quality_Guild = QualityType::Middle;
  graphic.quality_OtherPlayer = QualityType::Low;
  graphic.drawScope_Effect = GraphicConfig::DrawScopeType::Own;
  EXPECT_EQ(graphic.GetAvatarQuality(nullptr), QualityType::Low);
  EXPECT_EQ(graphic.GetAvatarQuality(other), QualityType::Low) << "without a local player nobody is in the guild";
  auto* own = SceneObject::Create("own")->Add<PlayerController>();
  own->guildNo = 7;
  EXPECT_EQ(graphic.GetAvatarQuality(other), QualityType::Middle);
  other->isPartyMember(true);
  EXPECT_EQ(graphic.GetAvatarQuality(other), QualityType::High);
  EXPECT_EQ(graphic.GetEffectQualityType(other), QualityType::High) << "opponents keep their effects";
  other->teamType = own->teamType;
  EXPECT_EQ(graphic.GetEffectQualityType(other), QualityType::None);
  EXPECT_EQ(graphic.GetEffectQualityType(own), QualityType::High);
}

}  // namespace
