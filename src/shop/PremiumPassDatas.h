#pragma once

/// The premium passes that the player has.
class PremiumPassDatas {};
