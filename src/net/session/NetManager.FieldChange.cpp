/*
 * Moves the player between fields and lobbies, and back to the title. A server order is either
 * kept in fieldChangePacket while a login runs, or closes the socket and starts a new login at the
 * address it names. ChangeField loads a whole field and returns an empty string or what was
 * missing, while LobbyMapChange keeps the map and changes only server, seat, channel and people.
 * These paths share the login flags, fieldNo and channelNo. Logout clears them, which is how tasks
 * still waiting learn that the session is over.
 */
#include "api/Account.h"
#include "api/CommonApi.h"
#include "api/CommonUtil.h"
#include "api/Maps.h"
#include "api/Rooms.h"
#include "app/GameSystem.h"
#include "battleroyale/PvPvEBattleRoyalController.h"
#include "core/CommonApiBase.h"
#include "core/KestroLayerMask.h"
#include "core/RaisedFlag.h"
#include "data/tables/ConstData.h"
#include "data/tables/FieldData.h"
#include "data/tables/FieldObjectData.h"
#include "data/tables/GlobalResources.h"
#include "data/tables/MonsterData.h"
#include "engine/Camera.h"
#include "engine/Sound.h"
#include "field/FieldObjectManager.h"
#include "field/FieldPlayerManager.h"
#include "field/HomePointReturnControl.h"
#include "field/NPCController.h"
#include "field/NPCManager.h"
#include "field/ObjectManager.h"
#include "field/PlayerCamera.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "field/SceneRenderSettings.h"
#include "hud/PortalManager.h"
#include "hud/TweenMessageManager.h"
#include "items/InventoryUsageManager.h"
#include "net/ConnectingDialogControl.h"
#include "net/LoginSequence.h"
#include "progress/AchievementManager.h"
#include "progress/LoginBonusReceive.h"
#include "resources/DownloadResourceBundle.h"
#include "resources/SoundManager.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "skills/ShortCutManager.h"
#include "social/BlackListDatas.h"
#include "social/ChatDatas.h"
#include "social/FriendManager.h"
#include "social/MailMenuWindow.h"
#include "tutorial/TutorialManager.h"
#include "ui/framework/FadeView.h"
#include "ui/framework/MainMenuExec.h"
#include "ui/framework/UIManager.h"

// --- to another field

void NetManager::ExcuteSystemPacketEvent_PACKET_TYPE_MOBFIELDCHANGE(const MobfieldChangeResponsePacket& order) {
  // A running login must not be torn down by an order meant to follow it, so the order is kept;
  // LobbyMapChange picks it up from there. A home return asked from the map stack goes ahead even
  // during a login.
  if (isLoginProgress && !isMapStackHomeReturnReqesting) {
    fieldChangePacket = std::make_shared<MobfieldChangeResponsePacket>(order);
    return;
  }
  StartChangeField(order);
  // The exception holds for one order only; the next one that comes during a login is kept again.
  isMapStackHomeReturnReqesting = false;
}

void NetManager::StartChangeField(const MobfieldChangeResponsePacket& response) {
  if (returnHomeDialog) Destroy(&returnHomeDialog->object());
  LoginSequence login{.net = *this,
                      .mapNo = response.mapNo,
                      .isAvaUpdate = true,
                      .isCheckAppVersion = true,
                      .account_room_no = response.charactor_room_no,
                      .skipBackTitle = true};
  // Authenticate reports success at once while a socket is open, so the old one has to go before
  // the login starts, or the player would stay on the old server.
  CloseSocket();
  hostAndPort = {response.inIpAddress, response.inPortNo};
  StartLogin(login);
}

TaskHandle<void> NetManager::ChannelChange(int32_t in_ChannelNo) {
  // The request needs the old connection, so it goes out before CloseSocket. The login that
  // follows asks for the channel and leaves the map number at 0.
  SendPacket(ChannelChangeRequest());
  if (returnHomeDialog) Destroy(&returnHomeDialog->object());
  CloseSocket();
  return StartLogin(nullptr, true, false, in_ChannelNo, 0, true, true);
}

// A null field counts as not PvP, and so does an Evolution field whatever its rule says.
bool NetManager::CheckPvPField(const FieldElement* fieldElement) {
  return fieldElement && fieldElement->field_rule != FieldVsRule::PvM &&
         fieldElement->field_type != FieldType::Evolution;
}
bool NetManager::CheckPvPField(int32_t fieldNo) { return CheckPvPField(gr().fieldData.Find(fieldNo)); }

void NetManager::LeaveRoom() {
  if (GameSystem::dungeonController) Destroy(&GameSystem::dungeonController->object());
}

// --- loading a field

namespace {

/// Everybody who enters a room with this number sees it alike; 0 leaves it to chance.
struct FieldSeed {
  int64_t value;
  // Takes the first draw of the generator modulo count, so equal values and counts give equal
  // indexes on every machine. Value 1 draws 1791095845, which with 3 entries gives index 1. An
  // empty list also yields 0, so the caller has to check for one before using the index.
  size_t Choose(size_t count) const {
    if (value < 1 || count < 2) return 0;
    return std::mt19937(static_cast<uint32_t>(value))() % count;
  }
};

struct Music {
  std::string music, ambient;
  std::vector<std::string> needed;  ///< all that the field may want to play
};

// A dungeon room brings its own music, otherwise the tutorial may name some; whatever is still
// empty comes from the field. In a dungeon the ambient sound is therefore the field's.
Music MusicOf(const FieldElement& field, const PvpRoomDetailInfo* room) {
  std::vector<std::string> needed;
  std::string music, ambient;
  if (room && room->roomMode == PvpRoomMode::Dungeon) {
    music = PvPvEBattleRoyalController::AddUniqueBgmNamesToList(needed, *room);
  } else {
    std::tie(music, ambient) = TutorialManager::inst->specialBgmName();
  }
  // Drawn once and handed back, because a second call could name another piece than the one that
  // gets loaded.
  if (music.empty()) music = field.bgmName_Randomized();
  if (ambient.empty()) ambient = field.ambientSound;
  needed.insert(needed.end(), {music, ambient});
  return {music, ambient, needed};
}

Task PlacePortals(int32_t fieldNo) {
  for (auto* portal : gr().fieldPortalData.Find(fieldNo)) {
    if (portal->isPermitLocale()) SceneManager::portalManager->AddNewPortal(*portal);
  }
  co_return;
}

// The people are set up by tasks of the NPCManager that nobody waits for here, so they may still
// be incomplete when this returns. An element for which no NPC could be made is skipped.
void PlacePeople(int32_t fieldNo) {
  NPCManager& people = *SceneManager::npcManager;
  for (auto* element : gr().npcData.FindAll([=](auto& npc) { return npc.fieldNo == fieldNo; })) {
    if (Ref<NPCController> npc = people.CreateEmptyNPC(element)) people.StartTask(people.InitEmptyNPCTask({}, npc));
  }
}

void SetUpCamera(const FieldElement& field, int32_t fieldNo) {
  if (Camera* camera = Camera::main()) {
    // The mask can only take layers away, so running this for each new field does no harm.
    camera->cullingMask &= NetManager::cameraCullingMask;
    SceneManager::defaultFOV = field.isHomeOrLobby() ? camera->fieldOfView : gr().constData.quarterViewFOV();
    SceneManager::AdjustFOV();
  }
  if (PlayerCamera* camera = PlayerCamera::inst) {
    camera->ResetRotation();
    camera->CheckFixedCameraMode(fieldNo);
  }
}

}  // namespace

// Returns an empty string on success, otherwise the name of what could not be loaded. Both
// pointers are taken by value to keep the data alive across the waits; room is null outside a
// room.
TaskOf<std::string> NetManager::ChangeField(std::shared_ptr<MobfieldInResponse> entry,
                                            std::shared_ptr<PvpRoomDetailInfo> room) {
  // The field number says which field this is and selects portals and people; the geometry number
  // finds the element with map, sounds and rules. The two may differ.
  int32_t field = entry->inFieldNumber;
  const FieldElement* element = gr().fieldData.Find(entry->inFieldGeometryNumber);
  // Leaves before anything is torn down, so the old field stays usable.
  if (!element) co_return noSuchMap;
  // Without a number from the server, the first one past the capacity is used: a capacity of 20
  // gives 21.
  startMobSeatNo = entry->startMobSeatNo.value_or(element->capacity + 1);
  FieldSeed seed{room ? room->room_uid : 0};

  RaisedFlag changing(duringFieldChange);
  ClearAsycnOrderProcess();
  SceneManager::inst->Reset();
  radar = nullptr;
  co_await SceneManager::serverTimeManager->UpdateSeverTimeChace();
  CreateLoadingWindow(field);
  progress_max = 1, progress_current = 0;
  // fieldNo names the new field from here on, but currentField follows only after everything is in
  // place. Code that runs during the loading can see the two disagree.
  fieldNo = field;
  PlayerController::inst->ConstantData.runSpeed = gr().fixedCameraSettingsData.GetPlayerRunSpeed(field);

  // There is no map object until the load ends, so whatever runs meanwhile has to cope with null.
  currentMapObj(nullptr);
  std::string map = element->landscape + SceneManager::inst->graphicConfig.LowMapSuffix();
  currentMapObj(co_await CommonApi::LoadMapScene(map));
  if (!currentMapObj()) co_return map;
  Music music = MusicOf(*element, room.get());
  // The old map is already gone at this point, so a failure here leaves no field to go back to.
  std::string missing = co_await CommonApi::LoadMapResourceStart(entry, music.needed);
  if (!missing.empty()) co_return missing;
  progress_max = progress_current = 1;
  // Has to follow the loading above, which fetched both sounds. The cross-fade runs on while the
  // field is being filled.
  StartTask(SoundManager::instance()->BgmAmbientSoundCrossFade(music.music, music.ambient));

  if (SceneRenderSettings* air = SceneRenderSettings::inst; air && !element->fogColors.empty()) {
    // Players in the same room share room_uid and thus get the same fog colour.
    air->fogColor = element->fogColors[seed.Choose(element->fogColors.size())];
    air->SetRenderSettings();
  }
  co_await SceneManager::fieldObjectManager->CreateFieldFixedObject(element, static_cast<int32_t>(seed.value) + 1);
  // Clears what the previous field left before the new map is checked below.
  SceneManager::ResetHasMoveFloor();
  SceneManager::inst->ForgetMapAnimations();
  SceneManager::inst->SyncMapAnimation(*currentMapObj());
  SceneManager::hasWater = CommonUtilBase::HasLayer(currentMapObj(), KestroLayerMask::WATER);
  SceneManager::CheckHasMoveFloor(*currentMapObj());
  PlayerController::inst->UpdateStandbyEmotionController(element->isHomeOrLobby());
  SetUpCamera(*element, field);
  co_await PlacePortals(field);
  PlacePeople(field);
  // Needs the loaded map, since the height is found by looking for ground.
  SetCharacterPosition(*element, entry->inPos, entry->inRot, true);
  if (!MailWaitCheck) StartTask(MailMenuWindow::GetNotYetReadMail());
  SceneManager::currentField(element);
  SceneManager::bgm_name = music.music, SceneManager::ambient_sound = music.ambient;
  if (FieldVsRuleExtensions::IsPreLoadPvPEffect(element->field_rule))
    StartTask(DownloadResourceBundle::LoadPvpRequireEffects());
  UIManager::MainUIVisible(true);
  co_await NextFrame();
  co_await NextFrame();
  co_return "";
}

void NetManager::SetCharacterPosition(const FieldElement& field, Vector3 position, Vector3 rotation,
                                      bool adjustHeight) {
  // Homes and lobbies ignore the position passed in and use the one kept by UIManager.
  if (field.isHomeOrLobby()) {
    position = UIManager::playerPosition();
    rotation = UIManager::playerRotation();
  }
  constexpr float range = 1000;
  // Three tries: ground at the position itself, then the nearest ground, then a field entrance
  // near it. Without adjustHeight the position is taken as it is.
  if (adjustHeight && !CommonUtilBase::AdjustHeight(position, range)) {
    if (!CommonUtilBase::GetNearGroundPosition(position)) {
      position = CommonUtil::GetNearFieldEntrancePosition(field.field_no, position);
    }
    // The replacement position needs its height set too; if that fails, it is used unchanged.
    CommonUtilBase::AdjustHeight(position, range);
  }
  // The qualified name calls the base class version even where PlayerController overrides it.
  PlayerController::inst->FieldPlayerController::SetMoveImmediate(position, rotation);  // the server knows it already
}

// --- between lobbies, which share one map

namespace {

/// The player signed in on another device, which coming back would send away.
bool IsElsewhere(const NetManager& net) {
  return net.forceLogoutType == ForceDisconnectEventPacket::ForceLogoutType::DuplicateLogin;
}

}  // namespace

TaskHandle<void> NetManager::StartLobbyMapChange(int32_t mapNo, int32_t channel, bool dialog) {
  if (!isLogin() && !isLoginWorking) return {};  // signed out in the meantime
  // Channel 0 means no particular one. On map 5, channel 2, a request for 5 with channel 0 or 2
  // does nothing, while 5 with channel 3 starts a change.
  if (mapNo == fieldNo && (channel == 0 || channel == channelNo)) return {};
  return StartTask(LobbyMapChange(mapNo, channel, dialog));
}

Task NetManager::LobbyMapChange(int32_t mapNo, int32_t channel, bool dialog) {
  auto connecting = dialog ? std::make_unique<Connecting>() : nullptr;
  // A login that is already running owns the flags, so this task then neither raises nor lowers
  // them.
  bool insideLogin = isLoginWorking;
  // With isLoginProgress raised, the server's order is kept in fieldChangePacket instead of
  // starting a login of its own.
  if (!insideLogin) isLogined = false, isLoginProgress = isLoginWorking = true;
  // Emptied before the command goes out, so that an older order isn't taken for the answer.
  fieldChangePacket = nullptr;
  GameCommandApi::RequestCommand("mapchange", mapNo);
  // After ten seconds without an order the hosts stay empty, and StartAuth falls back to the known
  // server list.
  double limit = frameClock.realTime + 10;
  co_await Until([=, this] { return fieldChangePacket || !isLoginWorking || frameClock.realTime > limit; });
  if (!isLoginWorking) co_return;  // the same
  std::vector<HostAndPort> hosts;
  // Taking the order out makes room for a later one, which is looked for at the end.
  auto order = std::exchange(fieldChangePacket, nullptr);
  if (order) hosts = {{order->inIpAddress, order->inPortNo}};

  auto entry = co_await EnterLobby(hosts, channel);
  const FieldElement* field = entry ? gr().fieldData.Find(entry->inFieldNumber) : nullptr;
  if (field && entry->inFieldNumber != mapNo && order) {  // the player was sent elsewhere at the same time
    // Inside a login the order is put back for that login to follow; otherwise it starts a new
    // one.
    insideLogin ? void(fieldChangePacket = order) : StartChangeField(*order);
    co_return;
  }
  if (!field || entry->inFieldNumber != mapNo) {
    connecting.reset();
    DestroyLoadingWindowNow();
    // No socket is left when signing in failed, while a full lobby still has one. The sign-in on
    // another device is tested first, as it explains the other failures.
    bool refused = !socketWapper;
    bool isFull = entry && entry->inResult == MOBFIELDIN_FULL;
    const char* message = IsElsewhere(*this) ? "SystemUI8_2"
                          : refused          ? "SystemUI3"
                          : isFull           ? "SystemUI49"
                                             : "SystemUI1";
    co_await CommonApiBase::MessageBoxTask("", Say(message));
    // Logout also lowers the flags raised above, and clears forceLogoutType, so the message has to
    // be chosen before it.
    LogoutStart();
    co_return;
  }
  PlayerController& player = *PlayerController::inst;
  m_seatNo = player.seatId = entry->inSeatNumber;
  SceneManager::currentField(field);
  fieldNo = entry->inFieldNumber;
  if (entry->in_world_channel) channelNo = *entry->in_world_channel;
  // The map stays, but the players and people of the old lobby have to go before the new ones are
  // placed.
  FieldPlayerManager::inst->Reset();
  SceneManager::npcManager->Reset();
  PlacePeople(fieldNo);
  if (!insideLogin) isLoginWorking = isLoginProgress = false, isLogined = true;
  player.SendPosToNetwork();
  // Another order may have come while the player was entering. One for this same map is already
  // fulfilled; inside a login it is left for that login.
  bool sentOn = fieldChangePacket && fieldChangePacket->mapNo != mapNo;
  if (!insideLogin && sentOn) StartChangeField(*fieldChangePacket);
}

/// Null when no server lets the player in; without a connection, none could be reached.
TaskOf<std::shared_ptr<MobfieldInResponse>> NetManager::EnterLobby(std::vector<HostAndPort> hosts, int32_t channel) {
  bool redirect = false;
  for (int attempt = 0; attempt < 5 && !IsElsewhere(*this); ++attempt) {
    // Every attempt needs a fresh connection, because StartAuth would otherwise accept the open
    // one and ignore the hosts.
    CloseSocket();
    int32_t result = co_await StartAuth(hosts, true);
    // During maintenance only a GM account gets further.
    bool letIn =
        result == AuthResponse::RESULT_OK || (result == AuthResponse::RESULT_MAINTENANCE && CommonApi::isLastAuthGm);
    if (!letIn) break;
    co_await UpdateServerMapping();
    MobfieldInRequest request{true, false, channel, PlayerController::inst->playerNo, 0, redirect};
    auto entry = co_await Exchange<MobfieldInResponse>(request, 30);
    if (!entry) break;
    if (entry->inResult == PACKET_RES_OK) co_return entry;
    if (entry->inResult == MOBFIELDIN_UNRELATED_MAPNO) {
      // The lobby lives on another server, so the next attempt goes to the one named; redirect
      // stays set for the remaining attempts.
      hosts = {{entry->inHost, entry->inPort}};
      redirect = true;
    } else if (entry->inResult == MOBFIELDIN_OTHER || entry->inResult == MOBFIELDIN_BADTIMING) {
      co_await Seconds(1);
    } else {
      // Field 0 makes the caller treat the entry as a failure, while inResult still tells it
      // whether the lobby was full.
      entry->inFieldNumber = 0;  // it lets nobody in; the caller says why
      co_return entry;
    }
  }
  co_return nullptr;
}

// --- home

TaskHandle<void> NetManager::LoadHomeFieldNo() {
  return StartTask([this]() -> Task {
    auto answer = co_await CommonApi::GetHomeInfoStart();
    // An answer without a number counts as having no home. No answer at all leaves the earlier
    // value, so a home already known survives a failed call.
    if (answer) homeFieldNo = static_cast<int32_t>(answer->Number(0).value_or(0));
    if (homeFieldNo > 0) co_return;
    homeFieldNo = gr().fieldSpecialData.SystemFieldLoby().fieldId;
    if (answer) GameCommandApi::CallCommand("ChangeHome", homeFieldNo, 1);  // else the player may have one
  });
}

TaskHandle<void> NetManager::StartReturnHomePointDialog() { return StartTask(ReturnHomePoint()); }

/// Asks a dead player what to do, until it has chosen or lives again.
Task NetManager::ReturnHomePoint() {
  Ref<PlayerController> player = PlayerController::inst;
  do {
    if (returnHomeDialog) Destroy(&returnHomeDialog->object());
    co_await Until([this] { return !isLoginProgress; });
    if (!isLogin() || GameSystem::dungeonState() > PvController::PvState::Playing) co_return;
    UIManager::inst->AllUIDelete();
    UIManager::MainUIVisible(false);
    // Shared with the dialog's callback, which may outlive this pass of the loop.
    auto choice = std::make_shared<std::optional<ReturnType>>();
    returnHomeDialog = HomePointReturnControl::CreateDialog([choice](ReturnType type) { *choice = type; });
    // The dialog can also vanish without a choice, since a field change or logout destroys it. The
    // empty choice then matches no case below, and the next pass checks whether the player is
    // still signed in.
    co_await Until([&] { return *choice || !returnHomeDialog; });
    if (returnHomeDialog) Destroy(&returnHomeDialog->object());

    if (!player->isDead || *choice == ReturnType::ReviveItem) {
      UIManager::MainUIVisible(true);
      co_return;
    }
    if (*choice == ReturnType::Return || *choice == ReturnType::Revive) {
      auto answer = co_await CommonApi::DoDeadReturnStart(*choice == ReturnType::Return);
      if (answer && answer->result == GAMEAPIRESULT_OK) co_return;  // else it can choose again
    }
    // Without a dungeon there is nothing to watch, and the dialog comes back.
    if (*choice == ReturnType::Watch && GameSystem::dungeonController) {
      GameSystem::dungeonController->StartWatch();
      co_return;
    }
    co_await NextFrame();
  } while (true);
}

// --- back to the title

TaskHandle<void> NetManager::LogoutStart() { return StartTask(Logout()); }

Task NetManager::Logout() {
  SceneManager::invalidGamePlay(true);
  if (returnHomeDialog) Destroy(&returnHomeDialog->object());
  FadeOutTask();
  SoundManager::instance()->BgmAmbientSoundFadeOut(IFadeView::StandardFadeTime);
  m_seatNo = 0;
  // LobbyMapChange waits on isLoginWorking and gives up once it is cleared.
  isLogined = isLoginWorking = isLoginProgress = false;
  channelNo = fieldNo = 0;
  isMapStackHomeReturnReqesting = false;
  // Left set, it would keep EnterLobby from trying at all in the next session.
  forceLogoutType = {};
  Guarded([this] { SendPacket(MobfieldOutRequest()); });
  CloseSocket();
  hostAndPort = {};
  // The screen has to be black before the player's data and the room disappear.
  co_await Until([] { return !IFadeView::instance().isFadeOut(); });

  // fieldNo is already 0 here, so the home field stands in for it.
  CreateLoadingWindow(homeFieldNo);
  CommonUtilBase::DeleteConnectDialog();
  UIManager::MainUIVisible(false);
  ForgetPlayer();
  progress_max = 1, progress_current = 0;
  co_await CommonUtil::CheckKestroSettingTask(false);
  progress_current = progress_max;
  TutorialManager::inst->OnLogout();
  LeaveRoom();
  Scenes::Load("SceneTitle");
  co_await NextFrame();

  PlayerController::inst->object().position({});
  PlayerController::inst->object().rotation({});
  if (PlayerCamera::inst) PlayerCamera::inst->enabled(false);
  reloginLastTimes = {};
  reloginState = ReloginState::Observe;
  InitProgressIndex();
  DestroyLoadingWindow();
}

// Anything kept for one account has to be reset here, or the next one to sign in would see it.
void NetManager::ForgetPlayer() {
  GameSystem& game = *GameSystem::inst;
  SceneManager::friendManager->ApplyListReset();
  game.loginBonusReceive->ClearLoginBonusInfo();
  game.inventoryUsageManager->Reset();
  MainMenuExec::ClearAllNotice();
  MailNotifyWindow::InitNotifyFlag();
  // Lets the next ChangeField ask for unread mail again.
  MailWaitCheck = false;
  ClearAsycnOrderProcess();
  SceneManager::tweenMessageManager->Reset(true);
  SceneManager::inst->Reset();
  game.chatDatas->LogClear();
  *game.blackListDatas = {};  // the next account has its own
  if (ShortCutManager::m_inst) ShortCutManager::m_inst->ResetShortcutButton();
  PlayerController::inst->transformedId = 0;
  PlayerController::inst->equipSetData.clear();
}
