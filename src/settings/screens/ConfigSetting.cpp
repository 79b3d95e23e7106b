#include "settings/screens/ConfigSetting.h"

#include "app/GameConstants.h"
#include "app/GameSystem.h"
#include "core/LanguageNames.h"
#include "core/wordings/settings.h"
#include "core/wordings/social.h"
#include "data/tables/MotionData.h"
#include "field/SceneManager.h"
#include "items/ItemUtil.h"
#include "resources/SoundManager.h"

using Action = PadInput::ActionType;
using Editable = IConfigElement::Editable;
using Labels = std::vector<std::string>;

namespace {

template <class... Keys>
Labels Words(Keys... keys) {
  return {Say(keys)...};
}

/// "RightArrow" and "Alpha1" as they stand on a keyboard; a pad's buttons say that they are on a pad.
std::string KeyCaption(Action action, size_t place) {
  std::string name = PadInput::GetButtonName(action, place), caption;
  for (char c : name.substr(name.starts_with("Alpha") ? 5 : 0)) {
    if (!caption.empty() && islower(caption.back()) && (isupper(c) || isdigit(c))) caption += ' ';
    caption += c;
  }
  auto* source = PadInput::GetAssign(action, place);
  bool isOnPad = source && source->type() != PadInput::InputSourceType::Keyboard &&
                 source->id() != static_cast<int32_t>(InputController::InputAxisName::MouseScroll);
  return isOnPad ? Say(Text::PadConfigUI67, caption) : caption;
}

ConfigEditableType GrayIf(bool condition) { return condition ? ConfigEditableType::Grayout : ConfigEditableType::Ok; }

ConfigEditableType OutsideRooms() { return GrayIf(GameSystem::dungeonController); }

ConfigElementPtr Heading(TextKey title) {
  return std::make_shared<ConfigElement_TextLine>("", Labels{}, [text = Say(title)] { return text; });
}

ConfigElementPtr PressButton(TextKey title, TextKey caption, Function<void()> action, Editable editable = {}) {
  return std::make_shared<ConfigElement_Button>(
      Say(title), Labels{}, [text = Say(caption)] { return text; }, std::move(action), std::move(editable));
}

ConfigElementPtr Switch(TextKey title, Function<bool()> load, Function<void(bool)> change) {
  return std::make_shared<ConfigElement_Toggle>(Say(title), Labels{}, std::move(load), std::move(change));
}

ConfigElementPtr Switch(TextKey title, bool& option) {
  return Switch(
      title, [&option] { return option; }, [&option](bool on) { option = on; });
}

/// One of several values; the first box stands for `first`.
template <class Element, class Option>
ConfigElementPtr Choice(TextKey title, Labels labels, Option& option, int first = 0) {
  return std::make_shared<Element>(
      Say(title), std::move(labels), [&option, first] { return static_cast<int>(option) - first; },
      [&option, first](int index) { option = static_cast<Option>(index + first); });
}

ConfigElementPtr Volume(Function<float()> load, Function<void(float)> change, Function<bool()> muted) {
  return std::make_shared<ConfigElement_Slider>(
      Say(Text::OptionSoundSettingUI24), Words(Text::OptionSoundSettingUI25, Text::OptionSoundSettingUI26),
      std::move(load), std::move(change), [muted = std::move(muted)] { return GrayIf(muted()); });
}

/// Switches a volume on; its slider can be used only then.
ConfigElementPtr Unmute(Function<bool()> muted, Function<void(bool)> mute, ConfigElementPtr slider) {
  return Switch(
      Text::OptionSoundSettingUI23, [muted = std::move(muted)] { return !muted(); },
      [mute = std::move(mute), slider = std::move(slider)](bool on) {
        mute(!on);
        slider->ValueUpdate();
      });
}

/// What is heard right now.
SoundConfig& LiveSound() { return *SoundManager::instance()->soundConfig; }

}  // namespace

Task ConfigSetting::Load() {
  graphicPage = GetGraphicPage();
  co_await NextFrame();
  soundPage = GetSoundPage();
  co_await NextFrame();
  controlPage = GetControlPage();
  co_await NextFrame();
  padEditPage = GetPadPage();
  co_await NextFrame();
  systemPage = GetSystemPage();
  co_await NextFrame();
}

ConfigSetting::~ConfigSetting() {
  // The music goes back to what was saved last.
  if (SoundManager::hasInstance()) LiveSound().Load();
}

// --- the pages

ConfigPage ConfigSetting::GetGraphicPage() {
  auto& graphic = graphicConfig;
  Labels scopes = Words(Text::OptionGraphicSettingUI10, Text::OptionGraphicSettingUI30, Text::OptionGraphicSettingUI9);
  Labels sizes = Words(Text::OptionGraphicSettingUI8, Text::OptionGraphicSettingUI7, Text::OptionGraphicSettingUI6);
  auto preset = std::make_shared<ConfigElement_StepSlider>(
      Say(Text::OptionGraphicSettingUI16), Words(Text::OptionGraphicSettingUI19, Text::OptionGraphicSettingUI17),
      [&graphic] { return static_cast<int>(graphic.preset()) - 1; },
      [&graphic](int index) { graphic.preset(static_cast<GraphicConfig::PresetType>(index + 1)); }, OutsideRooms);
  auto frameRate = std::make_shared<ConfigElement_StepSlider>(
      Say(Text::OptionControlSettingUI69), Labels{"30", "60"}, [&graphic] { return graphic.targetFramerate == 60; },
      [&graphic](int index) { graphic.targetFramerate = index ? 60 : 30; },
      [&graphic] { return GrayIf(graphic.isVSync); });
  return {
      Say(Text::OptionMenuUI2),
      {preset, frameRate, Choice<ConfigElement_StepSlider>(Text::OptionGraphicSettingUI37, sizes, graphic.screenSize),
       Choice<ConfigElement_RadioBox>(Text::OptionGraphicSettingUI28, scopes, graphic.drawScope_Effect),
       Choice<ConfigElement_RadioBox>(Text::OptionGraphicSettingUI29, scopes, graphic.drawScope_DamageValue),
       Choice<ConfigElement_StepSlider>(Text::OptionGraphicSettingUI68, sizes, graphic.damageValueSize, 1)}};
}

ConfigPage ConfigSetting::GetSoundPage() {
  auto& sound = soundConfig;
  auto& ui = uiSoundConfig;
  // Changes of the music are heard at once, the others once they are saved.
  auto music = Volume([&sound] { return sound.bgmVolume(); },
                      [&sound](float value) { sound.bgmVolume(value), LiveSound().bgmVolume(value); },
                      [&sound] { return sound.isMuteBgm(); });
  auto effects = Volume([&sound] { return sound.seVolume(); }, [&sound](float value) { sound.seVolume(value); },
                        [&sound] { return sound.isMuteSe(); });
  auto menus =
      Volume([&ui] { return ui.uiVolume; }, [&ui](float value) { ui.uiVolume = value; }, [&ui] { return ui.isMuteUi; });
  return {Say(Text::OptionMenuUI3),
          {Heading(Text::OptionSoundSettingUI5),
           Unmute([&sound] { return sound.isMuteBgm(); },
                  [&sound](bool mute) { sound.isMuteBgm(mute), LiveSound().isMuteBgm(mute); }, music),
           music, Heading(Text::OptionSoundSettingUI4),
           Unmute([&sound] { return sound.isMuteSe(); }, [&sound](bool mute) { sound.isMuteSe(mute); }, effects),
           effects, Heading(Text::OptionSoundSettingUI22),
           Unmute([&ui] { return ui.isMuteUi; }, [&ui](bool mute) { ui.isMuteUi = mute; }, menus), menus}};
}

ConfigPage ConfigSetting::GetControlPage() {
  using Style = ControlConfig::BattleStyleType;
  using Shake = ControlConfig::CameraShakeType;
  using Nearest = ControlConfig::BattleStyleSetting2;
  auto& control = controlConfig;
  auto whenSupported = [&control] { return GrayIf(control.battleStyle == Style::Free); };

  ConfigElements styles{std::make_shared<ConfigElement_RadioBox>(
      Say(Text::OptionControlSettingUI76), Words(Text::OptionControlSettingUI78, Text::OptionControlSettingUI79),
      [&control] { return static_cast<int>(control.battleStyleSetting1); },
      [&control](int index) { control.battleStyleSetting1 = static_cast<ControlConfig::BattleStyleSetting1>(index); },
      whenSupported)};
  for (int32_t category : {3, 4, 7, 8}) {
    auto* weapon = ItemUtil::GetWeaponCategoryElement(category);
    if (!weapon) continue;
    size_t place = weapon->weaponIndex;
    styles.push_back(std::make_shared<ConfigElement_RadioBox>(
        styles.size() == 1 ? Say(Text::OptionControlSettingUI77) : "",
        Words(Text::OptionControlSettingUI80, Text::OptionControlSettingUI81),
        [&control, place] { return static_cast<int>(control.GetBattleStyleSetting2(static_cast<int32_t>(place))); },
        [&control, place](int index) {
          auto& nearest = *control.battleStyleSetting2;
          if (place < nearest.size()) nearest[place] = static_cast<Nearest>(index);
        },
        whenSupported, weapon->weaponCategoryName));
  }
  ConfigPage page{Say(Text::OptionMenuUI4), {}};
  page.elements.push_back(Switch(
      Text::OptionControlSettingUI2, [&control] { return control.battleStyle != Style::Free; },
      [&control, styles](bool on) {
        control.battleStyle = on ? Style::Support : Style::Free;
        for (auto& style : styles) style->ValueUpdate();
      }));
  page.elements.insert(page.elements.end(), styles.begin(), styles.end());
  page.elements.push_back(Switch(Text::OptionControlSettingUI75, control.autoInteract));
  page.elements.push_back(Switch(
      Text::OptionGraphicSettingUI39, [&control] { return control.cameraShakeType != Shake::None; },
      [&control](bool on) { control.cameraShakeType = on ? Shake::Small : Shake::None; }));
  page.elements.push_back(
      PressButton(Text::OptionControlSettingUI73, Text::Label_Change, [this] { onClickControlPad(); }));
  return page;
}

ConfigPage ConfigSetting::GetSystemPage() {
  Labels languages;
  for (int32_t i = 0; i < LANGUAGE_COUNT; ++i) {
    languages.push_back(GameConstants::GetLanguageName(static_cast<LanguageType>(i)));
  }
  auto& drops = uiConfig.rareAllDropNotify;
  ConfigPage page{
      Say(Text::OptionMenuUI15),
      {Switch(Text::OptionControlSettingUI59, uiConfig.powerChangeNotify),
       std::make_shared<ConfigElement_RadioBox>(
           Say(Text::OptionControlSettingUI17), Words(Text::OptionControlSettingUI18, Text::OptionControlSettingUI19),
           [&drops] { return drops ? 0 : 1; }, [&drops](int index) { drops = index == 0; }),
       Choice<ConfigElement_DropDown>(Text::OptionControlSettingUI82, languages, etcConfig.translateLanguage),
       Switch(Text::OptionControlSettingUI61, etcConfig.enableSleepStop)}};
  if (StringTable::languageType() != LanguageType::Japanese) {
    page.elements.push_back(Switch(Text::OptionControlSettingUI83, etcConfig.enableFPS_Config));
  }
  auto reset = [this](ResetType type) { return [this, type] { onClickDefault(type); }; };
  page.elements.push_back(PressButton(Text::OptionGraphicSettingUI24, Text::OptionGraphicSettingUI26,
                                      reset(ResetType::Cache), OutsideRooms));
  page.elements.push_back(
      PressButton(Text::OptionMenuUI7, Text::OptionGraphicSettingUI26, reset(ResetType::All), OutsideRooms));
  return page;
}

// --- keys and buttons

ConfigPage ConfigSetting::GetPadPage() {
  static constexpr Action menu[] = {Action::Submit,
                                    Action::Cancel,
                                    Action::Menu,
                                    Action::Pause,
                                    Action::CursorRight,
                                    Action::CursorLeft,
                                    Action::CursorUp,
                                    Action::CursorDown,
                                    Action::PreviewRotateRight,
                                    Action::PreviewRotateLeft,
                                    Action::PreviewMoveUp,
                                    Action::PreviewMoveDown,
                                    Action::PreviewZoomIn,
                                    Action::PreviewZoomOut,
                                    Action::PreviewReset};
  static constexpr Action field[] = {
      Action::Fire1,          Action::Fire2,        Action::Fire3,          Action::Fire4,     Action::Fire5,
      Action::DungeonAction,  Action::LockOn,       Action::Item1Use,       Action::Item2Use,  Action::Map,
      Action::MoveRight,      Action::MoveLeft,     Action::MoveUp,         Action::MoveDown,  Action::PinPointerRight,
      Action::PinPointerLeft, Action::PinPointerUp, Action::PinPointerDown, Action::PinSelect, Action::ArcanaLeft,
      Action::ArcanaRight,    Action::RelicBag};
  ConfigPage page{Say(Text::OptionMenuUI11), {Heading(Text::PadConfigUI2)}};
  for (Action action : menu) page.elements.push_back(CreateKeyConfig(action));
  page.elements.push_back(Heading(Text::PadConfigUI5));
  for (Action action : field) page.elements.push_back(CreateKeyConfig(action));
  page.elements.push_back(std::make_shared<ConfigElement_Space>("", Labels{}, [] { return 1; }));
  page.elements.push_back(
      PressButton(Text::PadConfigUI37, Text::Common_Execute_Title, [this] { onClickDefault(ResetType::KeyCnfig); }));
  return page;
}

ConfigElementPtr ConfigSetting::CreateKeyConfig(Action action) {
  auto captions = [action] {
    Labels names;
    for (size_t i = 0; i < PadInput::GetAssignCount(action); ++i) names.push_back(KeyCaption(action, i));
    if (names.size() < PadInput::MaxButtonAssignCount) names.push_back(Say(Text::PadConfigUI57));
    return names;
  };
  return std::make_shared<ConfigElement_MultiButton>(PadInput::GetActionName(action), Labels{}, captions,
                                                     [this, action](int index) { onClickPadEdit(action, index); });
}

ConfigPage ConfigSetting::GetPadDetailPage(Function<void()> closeAction, Action editAction, int index) {
  auto place = static_cast<size_t>(index);
  // Asked for anew each time, because it may have been taken off the action.
  auto source = [editAction, place] { return PadInput::GetAssign(editAction, place); };
  auto axis = [source] { return dynamic_cast<InputController::InputSource_Axis*>(source()); };
  ConfigPage page{fmt::format("{} ({})", PadInput::GetActionName(editAction), KeyCaption(editAction, place)),
                  {std::make_shared<ConfigElement_InputKeyTest>(Say(Text::PadConfigUI55), Labels{}, source)}};
  if (axis()) {
    page.elements.push_back(std::make_shared<ConfigElement_Slider>(
        Say(Text::PadConfigUI54), Words(Text::OptionGraphicSettingUI8, Text::OptionGraphicSettingUI6),
        [axis] { return axis() ? axis()->threshold : 0; },
        [axis](float value) {
          if (axis()) axis()->threshold = std::min(value, 0.95f);  // nothing is pressed beyond its end
        }));
    page.elements.push_back(Switch(
        Text::PadConfigUI58, [axis] { return axis() && axis()->negative; },
        [axis](bool on) {
          if (axis()) axis()->negative = on;
        }));
  }
  page.elements.push_back(
      PressButton(Text::PadConfigUI56, Text::Common_Execute_Title, [closeAction, editAction, place] {
        PadInput::RemoveAssign(editAction, place);
        closeAction();
      }));
  return page;
}

// --- the options as a whole

std::array<std::pair<ConfigBase*, ConfigBase*>, 7> ConfigSetting::Pairs() {
  SceneManager& live = *SceneManager::inst;
  return {{{&graphicConfig, &live.graphicConfig},
           {&mainUIConfig, &live.mainUIConfig},
           {&soundConfig, &LiveSound()},
           {&uiSoundConfig, &live.uiSoundConfig},
           {&controlConfig, &live.controlConfig},
           {&uiConfig, &live.uiConfig},
           {&etcConfig, &live.etcConfig}}};
}

void ConfigSetting::Save() {
  for (auto [copy, live] : Pairs()) live->Replace(*copy);
  for (auto [copy, live] : Pairs()) live->Save();
}

Task ConfigSetting::Default() {
  for (auto [copy, live] : Pairs()) copy->Default();
  co_await NextFrame();
  for (auto* page : data()) page->ValueUpdate();
}

bool ConfigSetting::IsNeedRelogin() const { return SceneManager::inst->graphicConfig.IsRequestRelogin(graphicConfig); }

void ConfigSetting::RevertReloginSetting() { graphicConfig.RevertReloginSetting(SceneManager::inst->graphicConfig); }
