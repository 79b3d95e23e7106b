#pragma once

class FieldPlayerController;

/// Who is struck lights up for a moment and sways back from the attacker, if there is one.
void ShowBlow(FieldPlayerController& hit, const FieldPlayerController* attacker);
/// Plays the hit motion over whatever the character does, and so stops it in nothing.
void Flinch(FieldPlayerController& hit);
/// A blow that meets something: both stand still for a moment, then their motions catch up. `force` is 0 to 3.
void HoldBlow(FieldPlayerController* attacker, FieldPlayerController& hit, int force);
