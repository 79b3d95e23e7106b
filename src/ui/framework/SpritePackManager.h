#pragma once
#include "engine/Graphics.h"
#include "resources/ResourceBundleManager.h"

/// The small pictures of the user interface, in packs: some ship with the client, others are downloaded.
class SpritePackManager : public SingletonBehaviour<SpritePackManager> {
 public:
  using SpritePtr = std::shared_ptr<const Sprite>;
  enum class AtlasType : int32_t {
    // clang-format off
    ItemIcon, SkillIcon, Common, Icon, AvatarRanking, D, Tutorial, CharacterEdit, GuildEmblem, Loading,
    ImagesPerLanguage, MenuIcon, MainUI, PictorialBook, PaidShop, Arena, ControllerIcon, GameEvent,
    // clang-format on
  };

  /// Null when there is none of this name. Packs that are downloaded may still bring better ones.
  SpritePtr GetSprite(AtlasType type, const std::string& spriteName);
  /// Leaves the image as it is when there is no such sprite.
  bool GetSprite(Image* image, AtlasType type, const std::string& spriteName);
  /// Switches the image off when there is none.
  bool ShowSprite(Image* image, AtlasType type, const std::string& spriteName);
  /// Without such a rank the image is switched off.
  bool SetRankIcon(Image* image, int32_t rank);
  /// Answers at once or when the pack has come, with null when it has failed; not at all once the owner is gone.
  void RequestSprite(const Object* owner, Function<void(SpritePtr)> onFinished, AtlasType type, std::string spriteName);
  void CancelRequestSprite(const Object* owner, AtlasType type);
  /// Ends when all are loaded or have failed.
  Task LoadSpritePack(std::vector<AtlasType> types);

  void OnUpdate() override;

 private:
  struct Request {
    AtlasType type;
    std::string spriteName;
    Life owner;
    Function<void(SpritePtr)> onFinished;
  };
  Task Load(AtlasType type);
  std::map<AtlasType, std::shared_ptr<ResourceBundleHandler>> loadedAtlas;
  std::vector<Request> reserveQueueList;
  TaskHandle<void> loading;  // one pack at a time
};
