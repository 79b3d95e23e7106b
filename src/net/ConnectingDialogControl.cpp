#include "net/ConnectingDialogControl.h"

void ConnectingDialogControl::Create(float) { NotBuilt("the overlay that says that the client is connecting"); }
void ConnectingDialogControl::Delete() {}
void ConnectingDialogControl::Reset() {}
bool ConnectingDialogControl::exist() const { return false; }
