#pragma once
#include "net/messages/Avatar.h"
#include "net/messages/Guild.h"
#include "net/messages/Profile.h"
#include "types/AvatarDisplay.h"
#include "ui/framework/FrameWindowControllerAbstract.h"

/// What the server has told of a player. A window's pages share it.
struct ProfileParam {
  using Info = GetCharacterProfileRespons::CharacterProfileInfo;
  int32_t playerNo = 0;
  bool ShowGuildInfo = false;  ///< on request, in a dialog
  std::shared_ptr<GetCharacterProfileRespons> characterProfileRespons;
  std::shared_ptr<GuildInfoGetRespons> guildInfoGetRespons;
  std::shared_ptr<CharacterLooksInfoResponsePacket> characterLooksResponse;

  bool isMyProfile() const;
  /// Empty without an answer.
  const Info& info() const;
  /// Nothing without an answer.
  std::optional<AvatarDisplay> look() const;

  // Each asks only once, unless it is forced.
  Task UpdateProfile(bool force = false);
  Task UpdateGuild(bool force = false);
  Task UpdateAvatar();
};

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
  using Categories = std::vector<CategoryType>;
  /// Without categories it shows all that suit the player.
  static ProfileWindowController* Create(int32_t playerNo, CategoryType firstSelectCategory = CategoryType::Profile,
                                         Categories showCategories = {});
  /// On top of this window.
  static ProfileWindowController* Push(FrameWindowControllerAbstract& below, int32_t playerNo,
                                       Categories showCategories = {});

  ProfileParam param;
  /// Builds the tabs anew: which there are depends on who is a friend, blocked or in the party.
  void UpdateContent();

  void OnStartContent(CategoryInfo& category) override;
  Task OnStarted() override;

 private:
  void AddPage(CategoryType type);
  Categories categoryTypes;
  CategoryType firstSelectCategory{};
};
