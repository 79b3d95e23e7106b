#pragma once

class AvatarViewer;
struct ItemElement;

/// How an item is shown on a character.
struct ItemPreview {
  static bool Has(const ItemElement& item);
  /// The character wears it, or plays its emote or pose. False when there is nothing to see.
  static bool Start(AvatarViewer& viewer, const ItemElement& item);
  /// Until the character is there and its emote is over.
  static Task Ended(Ref<AvatarViewer> viewer);
};
