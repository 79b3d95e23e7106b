#pragma once
#include "engine/Sound.h"

/// The short sounds of the user interface. Those that are heard often stay loaded.
class UISoundManager : public Component {
 public:
  // clang-format off
  enum class SoundType : int32_t {
    None, Yes, Decide, No, Title, Login, MenuOpen, MenuClose, MenuSelect, MenuDrawer, SendChat, NpcText, Buy,
    QuestOrder, QuestClear, QuestResult, LevelUp, JobChange, SatusUp, GuildeLine, Sparkle, Gacha, BuildUp,
    BuildUpFailed, SkillLearn, Equipment_Weapon, Equipment_Armor, Equipment_Item, Equipment_Bulk, Equipment_Unequip,
    Disarmament, Transport, RareItem, LoginBonus, MatchingStart, MatchingSuccess, RelotteryDraw1, RelotteryDraw2,
    RelotteryDraw3, RelotteryApply, SubbagDrop, Count321, DungeonStart, DungeonEscape, DungeonFailed,
    DamageAreaMove, HpWarning, Tap, Tab, Error, Open, Close, Plus, Minus, ReceiveReward, OpenMail, ReceiveMail,
    ItemSelect, ItemLock, ItemUnlock, Repair, Recover, Decompose, MySetRegister, MySetLoad, ArcanaPick,
    ArcanaChoice, OpenBag, SkillCharged, GoldReceive, GemReceive, DungeonResultRare1, DungeonResultRare2,
    DungeonResultRare3, InteractLocked, RandomBoxOpen, RandomBoxRare1, RandomBoxRare2, RandomBoxRare3,
    DungeonLevelUp, BuyWebShop, MoveToDungeon, DungeonEvent, BuyOnExchange, SellOnExchange, CancelOnExchange,
    GuardianEvent, DungeonResultBag, RankUp, LuckyBox_Alchemy, Back, DungeonEvent_Guardian, Dead, Resuscitation,
    Interact_Locked, PickUpDorpItem, Dying, FootstepsIndicator, UsePotion, UseTacticalItems, ContentRelease1,
    ContentRelease2, DragStart, RankDown, StarGain, StarLoss, ItemGetRare1, ItemGetRare2, ItemGetRare3,
    ItemGetRare4, CharmEvolution, RandomStatusSlot, TurnPage, CharmEvolution1, CharmEvolution2, ToLobby, MAX_COUNT
  };
  // clang-format on
  static inline Ref<UISoundManager> instance;
  /// From `seekTime` seconds into the sound.
  static void PlaySound(SoundType type, float seekTime = 0);
  /// What a press sounds like, unless what it does is heard in the same frame.
  static void Answer(SoundType type);
  static bool isPlaying() { return instance && instance->audioSource->isPlaying(); }
  static void Stop();
  /// Loads those that stay.
  Task LoadSystem2DSound();

  void OnCreated() override;
  void OnUpdate() override;

 private:
  struct LoadedSound {
    SoundType type;
    std::shared_ptr<AudioClip> clip;  // none while it loads
    std::optional<double> unloadTime;
    float volume = 0;
  };
  void Play(SoundType type, float seekTime);
  bool PlayClip(const LoadedSound& sound, float seekTime);
  Task Load(SoundType type);
  Task LoadAndPlay(SoundType type, float seekTime);
  LoadedSound* Find(SoundType type);

  static constexpr double PlayDelayTimeMax = 0.3, DefaultUnloadTime = 15;
  Ref<AudioSource> audioSource;
  std::vector<LoadedSound> loadedList;
  double nextUnloadCheckTime = 0;
  SoundType answer = SoundType::None;
};

/// Gives a button its sound.
class UISoundButton : public Component, public IPointerDown, public IPointerClick {
 public:
  using SoundType = UISoundManager::SoundType;
  SoundType soundType = SoundType::MenuSelect;
  bool interactableOnDown = false;
  /// Nothing leaves the button as it is, `None` silences it.
  static void SetSound(Selectable* button, std::optional<SoundType> soundType);

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent& event) override;
  void Widgets(Template& t) override;

 private:
  bool interactable() const;
};
