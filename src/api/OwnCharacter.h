#pragma once

// About the character that plays here; 0 while there is none.

int32_t OwnNumber();
int32_t OwnLevel();
