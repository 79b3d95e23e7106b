#include "settings/screens/PadConfigWindow.h"

#include "core/wordings/settings.h"
#include "skills/ControlPadConfig.h"
#include "skills/ShortCutManager.h"
#include "ui/framework/UIUtil.h"

void PadConfigWindowContentView::Widgets(Template& t) {
  t(_messageText, "_messageText"), t(_defaultButton, "_defaultButton"), t(_controlPadRoot, "_controlPadRoot");
}

FrameWindowSingleView* PadConfigWindowContoller::Create(MainUIConfig& config) {
  auto* frame = FrameWindowAbstract::Create<FrameWindow>("UGUI/FrameWindow/MapFrameWindow");
  auto* view = UIUtil::CreateUI<PadConfigWindowContentView>("UGUI/Config/PadConfigWindowContentView");
  auto* controller = view->object().Add<PadConfigWindowContoller>();
  auto* window =
      FrameWindowSingleView::Create(view, {.title = Say(Text::OptionControlSettingUI73), .overrideFrameWindow = frame});
  controller->StartContent(config);
  return window;
}

void PadConfigWindowContoller::StartContent(MainUIConfig& config) {
  auto& view = *contentView();
  view._messageText->text(Say(Text::OptionControlSettingUI74));
  view._defaultButton->SetText(Text::OptionMenuUI7);
  controlPad = UIUtil::CreateUI<ControlPad>(ControlPad::resourcePath(), &view._controlPadRoot->object());
  controlPad->UpdateSetting(config);
  auto& worn = ShortCutManager::m_inst->shortcutControllers();
  auto& buttons = controlPad->shortcutButtons()->skillButtons();
  for (size_t i = 0; i < std::min(worn.size(), buttons.size()); ++i) {
    buttons[i]->Initialized(worn[i]->kind, worn[i]->content());
  }
  view._defaultButton->button()->clicked.Add(this, [this, &config] {
    config.DefaultPad();
    controlPad->UpdateSetting(config);
  });
  auto* editor = object().Add<ControlPadConfig>();
  editor->Init(controlPad.get());
  auto keep = [this](Event<Vector2>& changed, Vector2& option) {
    changed.Add(this, [&option](Vector2 value) { option = value; });
  };
  keep(editor->onChangeTouchStickScale, config.padLeftScale);
  keep(editor->onChangeTouchStickOffset, config.padLeftOffset);
  keep(editor->onChangeSkillButtonsScale, config.padRightScale);
  keep(editor->onChangeSkillButtonsOffset, config.padRightOffset);
}
