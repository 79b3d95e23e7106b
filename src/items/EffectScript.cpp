#include "items/EffectScript.h"

#include "app/GameSystemBase.h"
#include "core/Collections.h"
#include "core/wordings/items.h"
#include "data/DataText.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/SkillItemData.h"

namespace CommonUtil {
namespace {

template <class Number>
std::string NumberText(std::string_view param, const char* format) {
  auto number = ParseNumber<Number>(param);
  return number ? Format(format, *number) : "-";
}

/// It stands in the place of a value, but is none.
bool IsPlaceholder(std::string_view param) { return param.starts_with("ST_") || param.starts_with('('); }

/// Calls back for every parameter that can be a value, until `visit` has had enough.
void VisitValues(const ScriptParseInfo& info, std::string_view command,
                 const Function<bool(ScriptParseInfo::ParseMode, const std::string&)>& visit) {
  auto words = SplitText(command, ' ');
  if (info.isFuncCmd) return;
  for (size_t i = 0; i < info.modes.size() && i + 1 < words.size(); ++i) {
    if (!IsPlaceholder(words[i + 1]) && !visit(info.modes[i], words[i + 1])) return;
  }
}

}  // namespace

std::string ScriptParseInfo::ParseToText(ParseMode mode, std::string_view param) {
  switch (mode) {
    case ParseMode::Int:
      return NumberText<int32_t>(param, "{0:+#;-#;±0}");
    case ParseMode::IntRate:
      return NumberText<int32_t>(param, "{0:+#;-#;±0}%");
    case ParseMode::Long:
      return NumberText<int64_t>(param, "{0:+#;-#;±0}");
    case ParseMode::Float:
      return NumberText<float>(param, "{0:+#0.00;-#0.00;±0.00}");
    case ParseMode::FloatRate:
      return NumberText<float>(param, "{0:+0.00%;-0.00%;±0.00%}");
    case ParseMode::FloatRate2:
      return NumberText<float>(param, "{0:+0.00;-0.00;±0.00}%");
    case ParseMode::String:
      return std::string(param);
  }
  return {};
}

ScriptTextParam ScriptParseInfo::GenerateScriptDescText(std::string_view command) const {
  ScriptTextParam line{cmdShowText};
  VisitValues(*this, command, [&](ParseMode mode, const std::string& param) {
    line.value = ParseToText(mode, param);
    line.isUp = ParseNumber<double>(param).value_or(0) > 0;
    return line.value.empty();
  });
  return line;
}

std::vector<float> ScriptParseInfo::GenerateParameters(std::string_view command) const {
  std::vector<float> numbers;
  VisitValues(*this, command, [&](ParseMode, const std::string& param) {
    if (auto number = ParseNumber<float>(param)) numbers.push_back(*number);
    return true;
  });
  return numbers;
}

const ScriptParseInfo* FindParseModeInfo(const ScriptParseTable& table, std::string_view cmdName) {
  return FindIn(table, cmdName, &ScriptParseInfo::cmdCodeStr);
}

void ParseScript(const Function<void(const ScriptParseInfo&, std::string_view)>& callback,
                 const ScriptParseTable& table, std::string_view scriptText) {
  for (auto& statement : SplitText(scriptText, ';')) {
    auto words = SplitText(statement, ' ');
    if (words.empty() || words[0].starts_with("RANDOM")) continue;
    if (auto* info = FindParseModeInfo(table, words[0])) callback(*info, statement);
  }
}

void GenerateScriptDescText(const Function<void(const ScriptTextParam&)>& addText, const ScriptParseTable& table,
                            std::string_view scriptText) {
  ParseScript([&](auto& info, auto statement) { addText(info.GenerateScriptDescText(statement)); }, table, scriptText);
}

std::string GenerateScriptDescText(const ScriptParseTable& table, std::string_view scriptText) {
  std::string text;
  auto add = [&](const ScriptTextParam& line) {
    if (!line.name.empty()) text += line.name + line.value + '\n';
  };
  GenerateScriptDescText(add, table, scriptText);
  return text;
}

void GenerateEquipStatusScriptDescText(const Function<void(const ScriptTextParam&)>& addText,
                                       std::string_view scriptText) {
  GenerateScriptDescText(addText, parseModeInfosForEquipStatus(), scriptText);
}

void GenerateEquipStatusScriptParameters(
    const Function<void(const ScriptParseInfo&, const std::vector<float>&)>& result, std::string_view scriptText) {
  ParseScript([&](auto& info, auto statement) { result(info, info.GenerateParameters(statement)); },
              parseModeInfosForEquipStatus(), scriptText);
}

std::string LearningSkillTextGen(const ScriptWords& cmdParams) {
  auto number = cmdParams.size() < 2 ? std::nullopt : ParseNumber<int32_t>(cmdParams[1]);
  auto* skill = number ? gr().skillItemData.Find(*number) : nullptr;
  return skill ? Format("スキル習得:[{0}]{1}", skill->skill_item_no, skill->fullName()) : "";
}

std::string UpRangeDamageFixTextGen(bool isRate, bool isRegist, const ScriptWords& cmdParams) {
  constexpr const char* ranges[] = {"近距離", "中距離", "遠距離"};
  int32_t range = cmdParams.size() < 3 ? 0 : ParseNumber<int32_t>(cmdParams[1]).value_or(0);
  if (range < 1 || range > 3) return {};
  auto label = isRegist ? Text::CorrectionEffectUI128 : Text::CorrectionEffectUI127;
  auto mode = isRate ? ScriptParseInfo::ParseMode::FloatRate : ScriptParseInfo::ParseMode::Long;
  return ranges[range - 1] + Say(label) + ": " + ScriptParseInfo::ParseToText(mode, cmdParams[2]);
}

}  // namespace CommonUtil
