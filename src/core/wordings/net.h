/*
 * Passes names from many prefixes to the WORDING macro, among them system errors, master updates,
 * the party manager, mail and guild texts.
 */
#pragma once
#include "core/StringTable.h"

// clang-format off
namespace Text {
WORDING(SystemError_NoDefinefMap) WORDING(ApplicationMasterUpdateTitle) WORDING(ApplicationMasterUpdateText)
WORDING(ItemDetailUI46) WORDING(PartyManagerUI2) WORDING(PartyManagerUI3) WORDING(PartyManagerUI4)
WORDING(OptionChatSettingUI38) WORDING(MailMenuUI17) WORDING(DInteractUI5) WORDING(DLobbyUI19) WORDING(DGuildUI47)
WORDING(DGuildUI66) WORDING(DGuildUI67) WORDING(DGuildUI68)
}  // namespace Text
