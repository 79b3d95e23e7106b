#pragma once

/// The players whom the player has blocked.
class BlackListDatas {};
