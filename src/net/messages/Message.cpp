#include "net/messages/Message.h"

#include "net/Wire.h"

void ResultFields::Fields(Wire& w) { w.int32(result); }
