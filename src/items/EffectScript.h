#pragma once

/// The small language in which items and areas say what they do: "upAtk 50;upHpRate 3.5".
namespace CommonUtil {

/// One line of a description.
struct ScriptTextParam {
  std::string name, value;
  bool isUp = false;  ///< more than before
};

/// A command, with the name that players see and the way each of its parameters is read.
struct ScriptParseInfo {
  enum class ParseMode : int32_t { Int, IntRate, Long, Float, FloatRate, FloatRate2, String };
  std::string cmdCodeStr;
  std::string cmdShowText;  ///< empty: it isn't shown
  bool isFuncCmd = false;   ///< a condition, which has no value
  std::vector<ParseMode> modes;

  static std::string ParseToText(ParseMode mode, std::string_view param);
  /// What a statement with this command says: its first value.
  ScriptTextParam GenerateScriptDescText(std::string_view command) const;
  /// All its numbers.
  std::vector<float> GenerateParameters(std::string_view command) const;
};
using ScriptParseTable = std::vector<ScriptParseInfo>;

/// All commands, and those of equipment. Their names are in the display language.
const ScriptParseTable& parseModeInfos();
const ScriptParseTable& parseModeInfosForEquipStatus();
/// After a change of the language.
void ResetScriptParser();

/// Null for an unknown command.
const ScriptParseInfo* FindParseModeInfo(const ScriptParseTable& table, std::string_view cmdName);
/// Calls back for every statement whose command the table knows.
void ParseScript(const Function<void(const ScriptParseInfo&, std::string_view statement)>& callback,
                 const ScriptParseTable& table, std::string_view scriptText);

void GenerateScriptDescText(const Function<void(const ScriptTextParam&)>& addText, const ScriptParseTable& table,
                            std::string_view scriptText);
/// All lines that have something to say, each with its end.
std::string GenerateScriptDescText(const ScriptParseTable& table, std::string_view scriptText);
void GenerateEquipStatusScriptDescText(const Function<void(const ScriptTextParam&)>& addText,
                                       std::string_view scriptText);
void GenerateEquipStatusScriptParameters(
    const Function<void(const ScriptParseInfo&, const std::vector<float>&)>& result, std::string_view scriptText);

// Texts of single commands. `cmdParams` is the statement's words, the command first.
using ScriptWords = std::vector<std::string>;
std::string LearningSkillTextGen(const ScriptWords& cmdParams);
std::string UpRangeDamageFixTextGen(bool isRate, bool isRegist, const ScriptWords& cmdParams);

}  // namespace CommonUtil
