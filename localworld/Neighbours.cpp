#include "localworld/Neighbours.h"

#include "data/tables/AvatarsData.h"
#include "data/tables/GlobalResources.h"
#include "localworld/Accounts.h"
#include "localworld/Clock.h"
#include "localworld/Strength.h"

namespace localworld {

static constexpr Neighbour neighbours[] = {
    {9001, "Brannoch", 62, 1, 5, 0, "I hold the gate. Bring soup.", 501},
    {9002, "ひなた", 58, 2, 4, 0, "夜ふかし中。いつでもどうぞ。", 502, 1},
    {9003, "Ysolde of the Fens", 55, 3, 4, 3, "Back when the tide is.", 501, 1},
    {9004, "Владислава", 49, 1, 3, 26, "Ищу команду на выходные.", 502, 1},
    {9005, "도윤", 41, 2, 2, 98, "느리지만 꾸준히.", 502},
    {9006, "Tam", 17, 1, 1, 0, "New here. Where do the lamps come from?", 0},
    {9007, "Mirela", 33, 3, 2, 0, "Will trade ore for company.", 0, 1},
    {9008, "Old Quill", 60, 2, 3, 700, "I write things down.", 503},
    // Whom one meets in battles: some of every level.
    {9009, "Pip Underhay", 1, 1, 1, 0, "First day!", 0},
    {9010, "Säde", 1, 3, 1, 0, "Hei!", 0, 1},
    {9011, "Odalys", 1, 2, 1, 0, "Which one is the sharp end?", 0, 1},
    {9012, "Corvin Reed", 2, 1, 1, 0, "Only here for the chests.", 0},
    {9013, "あさぎ", 2, 3, 1, 0, "のんびり。", 0, 1},
    {9014, "Bertil", 3, 2, 1, 0, "My boots are wet.", 0},
    {9015, "Nerissa Moor", 3, 1, 1, 0, "I was told there would be lamps.", 0, 1},
    {9016, "Гордей", 4, 1, 1, 0, "", 0},
    {9017, "Wren Tallow", 5, 2, 1, 0, "Candles made to order.", 0, 1},
    {9018, "Ignacio", 6, 3, 1, 0, "", 0},
    {9019, "서린", 7, 2, 1, 0, "", 0, 1},
    {9020, "Fenwick", 8, 1, 1, 0, "Left at the third lamp.", 0},
    {9021, "Maud Ashby", 9, 3, 2, 0, "I bite.", 0, 1},
    {9022, "Leocadia", 11, 2, 2, 0, "", 0, 1},
    {9023, "Torvald", 13, 1, 2, 0, "Axe for hire.", 0},
    {9024, "小满", 15, 3, 2, 0, "", 0, 1},
    {9025, "Jory Saltmarsh", 19, 2, 2, 0, "Low tide, high spirits.", 0},
    {9026, "Zdenka", 22, 1, 2, 0, "", 0, 1},
    {9027, "Hob of the Weir", 25, 3, 2, 0, "Mind the eels.", 0},
    {9028, "Perpetua", 29, 2, 3, 0, "", 0, 1},
    {9029, "はやて", 36, 1, 3, 0, "速さこそ力。", 0},
    {9030, "Isengrim Vole", 40, 3, 3, 0, "Smaller than I sound.", 0},
    {9031, "Solveig", 45, 1, 4, 0, "", 0, 1},
    {9032, "Casimir Dusk", 50, 2, 4, 0, "After dark only.", 0},
    {9033, "Thessaly Wick", 54, 3, 4, 0, "Burning at both ends.", 0, 1},
};

std::span<const Neighbour> Neighbours() { return neighbours; }
const Neighbour* FindNeighbour(int32_t number) {
  auto found = std::ranges::find(neighbours, number, &Neighbour::number);
  return found == std::end(neighbours) ? nullptr : found;
}
Character CharacterOf(const Neighbour& neighbour) {
  constexpr int32_t coat = 3020001, boots = 3030001, oneBetter = 10, levelsForIt = 14;
  ChrAddRequestPacket wishes = Newcomer(neighbour.name, neighbour.gender, neighbour.job);
  wishes.outHairStyle = static_cast<uint8_t>(wishes.outHairStyle + neighbour.number % 5);
  if (auto* hair = gr().charaHairTypeList.Find(wishes.outHairStyle)) {
    wishes.hairBodyColorInfo.haircolors.assign(4, hair->defaultColors[0].value_or(Color32{}));
  }
  Account dressing;  // a character is dressed with its account's things
  Character who = dressing.Create(wishes, neighbour.number);
  int32_t better = oneBetter * std::clamp(neighbour.level / levelsForIt + 1, 1, 5);
  who.look.inTops_no = coat + better;
  who.look.inBottoms_no = boots + better;
  who.info.inLv = neighbour.level;
  constexpr int32_t toughness = 6;  // of as many monsters
  who.equipmentHp = std::max(0, toughness * HpOfLevel(neighbour.level) - who.bareHp());
  return who;
}
int32_t SecondWeaponOf(const Neighbour& neighbour) {
  constexpr int32_t jobs = 3;
  Neighbour other = neighbour;
  other.job = other.job % jobs + 1;
  return CharacterOf(other).look.inRightweapon_no;
}
int32_t MoreDrops() {
  std::chrono::weekday today{std::chrono::floor<std::chrono::days>(Now())};
  return today == std::chrono::Saturday || today == std::chrono::Sunday ? 50 : 0;
}
DateTime Neighbour::lastSeen() const { return Now() - std::chrono::hours(hoursAway); }

}  // namespace localworld
