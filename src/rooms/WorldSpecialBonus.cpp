#include "rooms/WorldSpecialBonus.h"

#include "core/wordings/battleroyale.h"
#include "data/DataText.h"
#include "social/Chat.h"
#include "ui/widgets/InformTextWindow.h"

namespace {

void Post(const std::string& text) {
  Chat::AddSystemMessage(text);
  InformTextWindow::ShowText(text, true);
}

}  // namespace

void WorldSpecialBonus::AddMsg(const std::vector<std::string>& argS) {
  constexpr TextKey kinds[] = {Text::WorldSpecialBonusUI1, Text::WorldSpecialBonusUI2, Text::WorldSpecialBonusUI3,
                               Text::WorldSpecialBonusUI5};
  bool begun = false;
  for (size_t i = 0; i < argS.size(); ++i) {
    auto value = ParseNumber<int32_t>(argS[i]);
    if (!value) return;
    if (*value == 0) continue;
    if (!std::exchange(begun, true)) Post(Say(Text::WorldSpecialBonusUI4));
    if (i < std::size(kinds)) Post(Say(kinds[i], argS[i]));
  }
}
