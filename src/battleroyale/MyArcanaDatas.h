#pragma once
#include "battleroyale/ArcanaDatas.h"

/// The local player's arcana.
class MyArcanaDatas : public ArcanaDatas {};
