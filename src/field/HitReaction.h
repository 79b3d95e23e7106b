#pragma once

class FieldPlayerController;

/// Who is struck lights up for a moment and sways back from the attacker, if there is one.
void ShowBlow(FieldPlayerController& hit, const FieldPlayerController* attacker);
