#pragma once
#include "ui/framework/FrameWindowControllerAbstract.h"

/// All about a player.
class ProfileWindowController : public FrameWindowController {
 public:
  enum class CategoryType : int32_t {
    Profile,
    AvatarPreview,
    Functuins,
    NegativeFunctions,
    CorrectionEffect,
    EquipCheck,
    ArcanaList,
    DungeonRecord,
    ArenaRecord,
    BlackList
  };
  /// Without categories it shows all that suit the player.
  static ProfileWindowController* Create(int32_t playerNo, CategoryType firstSelectCategory = CategoryType::Profile,
                                         std::vector<CategoryType> showCategories = {});
  /// On top of this window.
  static void Push(FrameWindowControllerAbstract& below, int32_t playerNo,
                   std::vector<CategoryType> showCategories = {});
  UIManagerKind uiManagerKind() const override { return UIManagerKind::STATUS; }
};
