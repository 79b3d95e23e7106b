#pragma once

// About the character that plays here; 0 while there is none.

int32_t OwnNumber();
int32_t OwnLevel();
/// The field that it is on, or goes to.
int32_t OwnField();

// How far into the game it is.

bool IsSignedIn();    ///< its account is, at the game server
bool IsOnline();      ///< it is on a field
bool IsTravelling();  ///< onto its first field, or to the next one
bool IsSettled();     ///< on a field, and not about to leave it
