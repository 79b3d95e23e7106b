/*
 * Reads the tables that describe fields: their rules and looks, entrances, special points, status
 * adjustments and fixed cameras. It also sorts the match rules into overlapping groups, so one
 * rule can answer true to several of the questions. Other tables fill in what a field's row does
 * not hold: the constants name the maps without rules and supply the run speed where a field has
 * no camera settings. The Columns methods follow the layout of the stored rows, so their calls,
 * skips included, must keep their order.
 */
#include "data/tables/FieldData.h"

#include "core/Collections.h"
#include "data/DataText.h"
#include "data/tables/ConstData.h"
#include "data/tables/GlobalResources.h"

namespace {

// The groups below are plain lists. A new FieldVsRule belongs to none of them until it is added to
// each one that fits.
bool IsOneOf(FieldVsRule rule, std::initializer_list<FieldVsRule> rules) { return std::ranges::count(rules, rule) > 0; }

}  // namespace

using enum FieldVsRule;

// The OfficialGvG rules are not part of this group, although IsPreLoadPvPEffect lists them beside
// GvG.
bool FieldVsRuleExtensions::IsGvG(FieldVsRule rule) { return IsOneOf(rule, {GvG, YukiGassenGuild, GvGRanking}); }

bool FieldVsRuleExtensions::IsFreeForAll(FieldVsRule rule) { return IsOneOf(rule, {FFA, DamageFFA, YukiGassenFFA}); }

bool FieldVsRuleExtensions::IsSubjugation(FieldVsRule rule) {
  return IsOneOf(rule, {Hunt, Subjugation, YukiGassenSubjugation});
}

bool FieldVsRuleExtensions::IsRankingRule(FieldVsRule rule) { return IsOneOf(rule, {DeathmatchRanking, GvGRanking}); }

// Holds all the rules of IsGvG and IsRankingRule, but not all of IsFreeForAll: DamageFFA is left
// out.
bool FieldVsRuleExtensions::IsKillCountMatch(FieldVsRule rule) {
  return IsOneOf(rule, {GvG, FFA, YukiGassenFFA, YukiGassenGuild, DeathmatchRanking, GvGRanking});
}

// The YukiGassen rules, Hunt and Subjugation are absent, so fields with those rules do not ask for
// the effects in advance.
bool FieldVsRuleExtensions::IsPreLoadPvPEffect(FieldVsRule rule) {
  return IsOneOf(rule, {PvP, GvG, Deathmatch, OfficialPvP, OfficialPvPFi, OfficialGvG, OfficialGvGfi, OfficialPvPT,
                        OfficialGvGT, Sphere, FFA, DamageFFA, DeathmatchRanking, GvGRanking, PvPvEBattleRoyal});
}

void FieldElement::Columns(TableRow& row) {
  row.int32(field_no, "field_no");
  // Texts that are not needed still have to be passed over, or the reads after them would land on
  // the wrong data.
  row.skipText();
  row.skipText();
  row.skipText();
  row.translated(field_jname, "field_jname", 1);
  row.skipText();
  row.skipText();
  row.path(landscape, "landscape");
  // The list goes through OptimizeBundlePath as one text and is split into names afterwards.
  bgmNames = SplitText(DataAbstract<>::OptimizeBundlePath(row.text("bgmNames")));
  row.int16(field_rule, "field_rule");
  row.uint8(field_type, "field_type");
  row.int16(capacity, "capacity");
  row.text(hightMap, "hightMap");
  row.text(add_attr, "add_attr");
  row.boolean(is_dual_floor, "is_dual_floor");
  row.skip(1);
  row.boolean(is_hide_minimap, "is_hide_minimap");
  // The row stores the opposite of the field, so it is read into a local and turned round: a
  // stored false means that death has its penalty.
  bool no_death_penalty = false;
  row.boolean(no_death_penalty, "no_death_penalty");
  is_death_Penalty = !no_death_penalty;
  row.skip(1);
  row.boolean(heal_item_use, "heal_item_use");
  row.boolean(disp_bar_info, "disp_bar_info");
  row.skip(1);
  row.int16(mobCapacity, "mobCapacity");
  row.skipText();
  row.skipText();
  row.skip(5);
  row.boolean(ignore_expand_minimap, "ignore_expand_minimap");
  row.skip(4);
  row.int32(mobDrawNMax, "mobDrawNMax");
  row.boolean(isManualRevive, "isManualRevive");
  row.int32(reviveWaitTime, "reviveWaitTime");
  row.int32(reviveItemMo, "reviveItemMo");
  row.skip(40);
  row.boolean(isSoloOnly, "isSoloOnly");
  row.text(ambientSound, "ambientSound");
  for (const std::string& code : SplitText(row.text("fogColors"))) {
    // Codes that are no colour are dropped and later ones move up: three codes with an unreadable
    // second leave two entries. Colours are appended, so Columns expects a fresh element.
    if (auto color = Color::FromHtml(code)) fogColors.push_back(*color);
  }
  fixedObjects = SplitAll(row.longText("fixedObjects"));  // an empty one stands for nothing, and counts
}

bool FieldElement::is_non_rule_map() const {
  // Each record named NonRuleMap carries one field number in its first cell. A cell that does not
  // parse yields an empty optional, which equals no number, so it is passed over. The constants
  // are scanned again on each call.
  return std::ranges::any_of(gr().constData.FindList("NonRuleMap"),
                             [this](auto* element) { return ParseNumber<int32_t>(element->value[0]) == field_no; });
}

// Chooses anew on each call, so a caller that needs the same music twice should keep the name. The
// check for an empty list comes first because OneOf needs something to choose from.
std::string FieldElement::bgmName_Randomized() const { return bgmNames.empty() ? "" : OneOf(bgmNames); }

FieldData::FieldData() : DataParseRecordDicAbstract("Fields") {}

void FieldEntranceElement::Columns(TableRow& row) {
  row.int32(field_no, "field_no");
  row.uint8(field_entrance_no, "field_entrance_no");
  // The three coordinates lie in the row as x, y, z, and the order of this list has to match.
  for (float* coordinate : {&position_x, &position_y, &position_z}) row.float32(*coordinate, "position");
  row.float32(angle, "angle");
}

FieldEntranceData::FieldEntranceData() : DataParseRecordListAbstract("FieldEntrances") {}

const FieldEntranceElement* FieldEntranceData::Find(int32_t in_field_no, int32_t in_entrance_no) {
  // Entrance numbers are stored as uint8_t, so the argument is narrowed to compare alike. Callers
  // keep it between 0 and 255; 256 would turn into 0.
  auto number = static_cast<uint8_t>(in_entrance_no);
  return First(FindMapNoList(in_field_no), [=](auto& entrance) { return entrance.field_entrance_no == number; });
}

void FieldSpecialElement::Columns(TableRow& row) {
  row.int32(type, "type");
  row.int32(fieldId, "fieldId");
  row.uint8(entransId, "entransId");
  row.text(hightMapPath, "hightMapPath");
  row.vector3(pos, "pos");
  row.skip(4);
  row.text(type_name, "type_name");
}

FieldSpecialData::FieldSpecialData() : DataParseImmediateListAbstract("FieldSpecials") {}

// The type comes first and the field second. Both are int32_t, so the compiler does not notice
// when they are swapped. The field's points are fetched by key, and the first one of the type is
// taken.
const FieldSpecialElement* FieldSpecialData::Find(int32_t fieldspecial_type, int32_t field_no) {
  return First(Find(field_no), [=](auto& point) { return point.type == fieldspecial_type; });
}

const FieldSpecialElement* FieldSpecialData::Find(std::string_view heightMapName) {
  // Points without a height map hold an empty path, and an empty name would match the first of
  // them.
  if (heightMapName.empty()) return nullptr;
  return Find([=](const FieldSpecialElement& point) { return point.hightMapPath == heightMapName; });
}

void FieldSpecialData::ReadColumns(FieldSpecialElement& element, TableRow& row) const {
  // The element has to be filled first, since the test below looks at its type_name. systemLobby
  // is set as a side effect of reading, so it holds nothing from the table until the rows have
  // been read.
  element.Columns(row);
  if (element.type_name == "SystemFieldLoby") systemLobby = element;  // the last one of the file
}

void FieldStatusElement::Columns(TableRow& row) {
  row.int32(field_id, "field_id");
  row.int32(adjust_min_hp, "adjust_min_hp");
  row.int32(adjust_max_hp, "adjust_max_hp");
  row.int32(adjust_min_sp, "adjust_min_sp");
  row.int32(adjust_max_sp, "adjust_max_sp");
  row.int32(adjust_min_minatk, "adjust_min_minatk");
  row.int32(adjust_max_minatk, "adjust_max_minatk");
  row.int32(adjust_min_maxatk, "adjust_min_maxatk");
  row.int32(adjust_max_maxatk, "adjust_max_maxatk");
  row.int32(adjust_min_minmatk, "adjust_min_minmatk");
  row.int32(adjust_max_minmatk, "adjust_max_minmatk");
  row.int32(adjust_min_maxmatk, "adjust_min_maxmatk");
  row.int32(adjust_max_maxmatk, "adjust_max_maxmatk");
  // The two multiplied defences differ from the pairs around them: instead of a minimum and a
  // maximum they have a float magni and an integer maximum.
  row.float32(adjust_magni_muldef, "adjust_magni_muldef");
  row.int32(adjust_max_muldef, "adjust_max_muldef");
  row.float32(adjust_magni_mulmdef, "adjust_magni_mulmdef");
  row.int32(adjust_max_mulmdef, "adjust_max_mulmdef");
  row.int32(adjust_min_adddef, "adjust_min_adddef");
  row.int32(adjust_max_adddef, "adjust_max_adddef");
  row.int32(adjust_min_addmdef, "adjust_min_addmdef");
  row.int32(adjust_max_addmdef, "adjust_max_addmdef");
  row.int32(adjust_min_critical, "adjust_min_critical");
  row.int32(adjust_max_critical, "adjust_max_critical");
  row.boolean(addingEventStatus, "addingEventStatus");
  row.boolean(crystalCaseDisabled, "crystalCaseDisabled");
  row.boolean(elementCaseDisabled, "elementCaseDisabled");
  row.boolean(soulgemDisabled, "soulgemDisabled");
  // These pairs stand behind the switches, apart from the other limits, and two more switches
  // follow them. Grouping the reads by meaning would shift the values into the wrong fields.
  row.int32(adjust_min_out_brackets_def, "adjust_min_out_brackets_def");
  row.int32(adjust_max_out_brackets_def, "adjust_max_out_brackets_def");
  row.int32(adjust_min_out_brackets_mdef, "adjust_min_out_brackets_mdef");
  row.int32(adjust_max_out_brackets_mdef, "adjust_max_out_brackets_mdef");
  row.boolean(resistCaseDisabled, "resistCaseDisabled");
  row.boolean(pyroxeneDisabled, "pyroxeneDisabled");
  row.float32(field_gravity, "field_gravity");
}

// Nothing calls it yet.
bool FieldStatusElement::hasAdjustStatus() const {
  auto isSet = [](auto value) { return value != 0; };
  return std::ranges::any_of(std::initializer_list<int32_t>{adjust_min_hp,
                                                            adjust_max_hp,
                                                            adjust_min_sp,
                                                            adjust_max_sp,
                                                            adjust_min_minatk,
                                                            adjust_max_minatk,
                                                            adjust_min_maxatk,
                                                            adjust_max_maxatk,
                                                            adjust_min_minmatk,
                                                            adjust_max_minmatk,
                                                            adjust_min_maxmatk,
                                                            adjust_max_maxmatk,
                                                            adjust_max_muldef,
                                                            adjust_max_mulmdef,
                                                            adjust_min_adddef,
                                                            adjust_max_adddef,
                                                            adjust_min_addmdef,
                                                            adjust_max_addmdef,
                                                            adjust_min_critical,
                                                            adjust_max_critical,
                                                            adjust_min_out_brackets_def,
                                                            adjust_max_out_brackets_def,
                                                            adjust_min_out_brackets_mdef,
                                                            adjust_max_out_brackets_mdef},
                             isSet) ||
         isSet(adjust_magni_muldef) || isSet(adjust_magni_mulmdef);
}

FieldStatusData::FieldStatusData() : DataParseRecordDicAbstract("FieldStatus") {}

void FixedCameraSettingsElement::Columns(TableRow& row) {
  row.int32(mapId, "mapId");
  row.float32(distance, "distance");
  row.float32(angleMin, "angleMin");
  row.float32(angleMax, "angleMax");
  row.float32(playerRunSpeed, "playerRunSpeed");
  row.float32(distanceMin, "distanceMin");
  row.float32(distanceMax, "distanceMax");
  row.float32(defaultAngle, "defaultAngle");
}

FixedCameraSettingsData::FixedCameraSettingsData() : DataParseRecordDicAbstract("FixedCameraSettings") {}

float FixedCameraSettingsData::GetPlayerRunSpeed(int32_t fieldNumber) {
  auto* settings = Find(fieldNumber);
  // A field without settings of its own falls back to the constant PlayerRunSpeedBase, 4.9 unless
  // the table says otherwise. A speed found in a row is returned as it stands, even 0.
  return settings ? settings->playerRunSpeed : gr().constData.playerRunSpeedBase();
}
