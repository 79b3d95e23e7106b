#pragma once

/// The arcana that the player has.
class MyArcanaDatas {};
