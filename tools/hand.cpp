#include <iostream>
#include <thread>

#include "api/OwnCharacter.h"
#include "app/GameSystem.h"
#include "app/SceneStart.h"
#include "app/UnattendedPlayer.h"
#include "battleroyale/PvPvEBattleRoyalObjectController.h"
#include "battleroyale/PvPvEBattleRoyalObjectManager.h"
#include "data/tables/ItemData.h"
#include "engine/Application.h"
#include "engine/Camera.h"
#include "engine/Configuration.h"
#include "engine/Http.h"
#include "engine/KeyValueStore.h"
#include "engine/Links.h"
#include "engine/Names.h"
#include "engine/Window.h"
#include "field/FieldPlayerManager.h"
#include "field/MobDropManager.h"
#include "field/MobManager.h"
#include "field/OPCManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "localworld/Bundles.h"
#include "localworld/Clock.h"
#include "localworld/DataSet.h"
#include "localworld/Field.h"
#include "localworld/GameServer.h"
#include "localworld/Items.h"
#include "localworld/OwnClient.h"
#include "localworld/Rooms.h"
#include "localworld/WebServer.h"
#include "net/messages/CharacterStatus.h"
#include "net/messages/FieldPresence.h"
#include "resources/SoundManager.h"
#include "rooms/DungeonControllerSuperClass.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/UIManager.h"

namespace {

constexpr const char* usage = R"(hand FOLDER [taught | guest] [WIDTHxHEIGHT [NOTCH]]
Plays the client with a world of its own by lines from standard input; FOLDER keeps both. "taught": behind the lessons.
"guest": in the world that ./run or build/play/localworld runs, by its clock. Lines that change it don't work there.
  enter              onto the first field or into the lobby, pressing what each screen offers first
  tap THING          hold SECONDS THING    drag THING > THING    scroll THING > LIST    type FIELD > TEXT
  write TEXT         by keys alone, into the field that takes them
  at X Y             a tap on pixels, from the lower left corner; "press X Y" stays until "lift", "drag X Y > X Y" takes them too
  pull X Y           the stick, until "pull 0 0"
  key NAME           pad BUTTON            Escape, Return, W …; 0 south, 1 east, 2 west, 3 north, 11 to 14 the cross;
                     both tell what is chosen then, and take the seconds that it is held
  tilt AXIS VALUE    the pad's stick, -1 to 1, until "tilt AXIS 0"; 0 and 1 are the left one's
  wait SECONDS       read                  tells all texts on the screen, and errors in the log
  film COUNT FILE    FILE00.png and so on, a tenth of a second apart
  fight SECONDS      with whoever is nearest
  picture FILE.png   give ITEM COUNT       an item from nowhere; "wear ITEM" is one that is put on
  go FIELD           to a field at once; the next line finds one there
  who                tells who and what is there, with number and seat, and where, and what music plays
  level LEVEL        of the character; the client knows it after the next start
  gold AMOUNT        gems AMOUNT           the client knows it when it next asks
  rank RANK          in the arena; so, too
  walk X Z           straight there, with the stick
  cut                the link, once
  restart            the client starts anew, while its world goes on; "restart world" is the other way round
  days COUNT         that have passed since its first one; so, too
  later DAYS         the world's calendar goes on by so many
  maintenance MINUTES   is announced
  link ADDRESS       comes from the browser
  answer PATH > TEXT from now on, as another network's web would; "answer" alone ends all these three
  lose PATH          what is asked there is done, but the answer is lost; so with the NUMBER of a game server's message
  late SECONDS PATH  it is done so much later
  peace              nobody strikes on this field, until the next "peace"
  great              the great skill is ready
  elsewhere          the account signs in on another device
  full               lets nobody into the world until the next "full"
  send NUMBER BYTES  a message of the game server, in hexadecimal
THING is a text as it stands on the screen, or the name of a picture or object.)";

constexpr int stayingFinger = 3;

struct Player {
  std::filesystem::path accounts, data;
  std::optional<localworld::GameServer> game;
  std::optional<localworld::WebServer> web;
  LogCapture log;
  Stopwatch watch;
  Hand hand{[this] {
    Loop::Frame(1.0 / 30);
    double ahead = 1.0 / 30 - watch.seconds();
    // What comes over the web takes its time, so the game's clock must not run ahead of it.
    if (ahead > 0 && (!game || HttpRequest::underWay())) {
      std::this_thread::sleep_for(std::chrono::duration<double>(ahead));
    } else if (game) {
      localworld::clockAdvance += ahead;
    }
    watch.Restart();
  }};
  bool taught, isFull = false;

  Player(const std::filesystem::path& folder, bool taught, bool guest)
      : accounts(folder / "accounts"), data(folder / "data"), taught(taught) {
    Links::browser = [](const std::string& url) { std::cout << "  the browser opens " << url << '\n'; };
    if (guest) {
      Scenes::Load(RegisterStartScenes());
      return;
    }
    localworld::LoadData();
    std::filesystem::remove(data / "dat.zip");  // the data may have changed
    StartWorld();
    localworld::StartClient(*web, data);
  }
  void StartWorld(int port = 0, int webPort = 0) {
    web.reset();
    game.reset();
    game.emplace(port, accounts).teaches = !taught;
    web.emplace(*game, webPort);
  }
  static Vector2 Pixels(const std::string& text) {
    Vector2 place;
    std::istringstream(text) >> place.x >> place.y;
    return place;
  }
  /// From hexadecimal digits, with or without blanks between two.
  static std::vector<uint8_t> Bytes(const std::string& text) {
    std::vector<uint8_t> bytes;
    for (size_t i = 0; (i = text.find_first_not_of(' ', i)) != text.npos; i += 2) {
      bytes.push_back(static_cast<uint8_t>(std::stoi(text.substr(i, 2), nullptr, 16)));
    }
    return bytes;
  }
  void Do(const std::string& verb, const std::string& rest) {
    size_t mark = rest.find(" > ");
    std::string first = rest.substr(0, mark), second = mark == rest.npos ? "" : rest.substr(mark + 3);
    auto [a, b] = Pixels(rest);
    if (verb == "help") return void(std::cout << usage << '\n');
    if (verb == "enter") return Enter();
    if (verb == "tap") return hand.Tap(rest);
    if (verb == "hold") return hand.Hold(rest.substr(rest.find(' ') + 1), a);
    if (verb == "drag" && isdigit(first[0])) return hand.Drag(Pixels(first), Pixels(second));
    if (verb == "drag") return hand.Drag(first, second);
    if (verb == "scroll") return hand.ScrollTo(first, second);
    if (verb == "type") return hand.Type(first, second);
    if (verb == "write") return Input::script.Type(rest), hand.Wait(0.1);
    if (verb == "at") return hand.Tap(Vector2{a, b});
    if (verb == "press") return Input::script.Touch(stayingFinger, {a, b});
    if (verb == "lift") return Input::script.Lift(stayingFinger);
    if (verb == "pull") return hand.Pull("_touchStick", {a, b});
    if (verb == "pad") return hand.Strike(static_cast<Pad::Button>(a), std::max(b, 0.05f)), TellChosen();
    if (verb == "tilt") return hand.Tilt(static_cast<Pad::Axis>(a), b);
    if (verb == "wait") return hand.Wait(a);
    if (verb == "read") return Read();
    if (verb == "picture") return Picture(rest);
    if (verb == "key") return Strike(rest);
    if (verb == "walk") return Walk(a, b);
    if (verb == "fight") return Fight(a);
    if (verb == "film") return Film(rest.substr(rest.find(' ') + 1), static_cast<int>(a));
    if (verb == "link") return Links::arrived(rest);
    if (verb == "who") return Tell();
    if (!game) throw Hand::Stuck("this world belongs to another program");
    if (verb == "cut") return Cut();
    if (verb == "restart") return Restart(rest == "world");
    if (verb == "answer") return Answer(first, second);
    if (verb == "lose" && isdigit(first[0])) return void(game->link.lost = std::stoi(rest));
    if (verb == "lose") return void(web->troubles[rest] = {.isLost = true});
    if (verb == "late") return void(web->troubles[rest.substr(rest.find(' ') + 1)] = {.delay = a});
    if (verb == "full") return Fill();
    if (game->clients.empty() || !game->clients.at(0)->character())
      throw Hand::Stuck("the client hasn't come into the world yet");
    Change(*game->clients.at(0), verb, rest);
  }
  void Enter() {
    auto plays = [] {
      UIPanel* open = CanvasManager::instance().focusedUIPanel();
      return IsOnline() && open && (UIManager::MainUIFocused() || open->object().name() == "LobbyFrameWindow");
    };
    auto staysFree = [=, this] { return plays() && !hand.WaitUntil([=] { return !plays(); }, 3); };
    for (double end = frameClock.realTime + 300; !staysFree(); UnattendedPlayer::Play(hand)) {
      if (frameClock.realTime > end) throw Hand::Stuck("there is no way in");
    }
  }
  /// What the world does to whoever plays.
  void Change(localworld::Client& client, const std::string& verb, const std::string& rest) {
    auto [a, b] = Pixels(rest);
    if (verb == "give") {
      auto& gained = client.account->Give(std::stoi(rest), static_cast<int32_t>(b));  // a float can't hold them all
      auto* item = gained.overwrittenItemElement();  // a relic lies among relics, whatever is in it
      if (item) client.Send(MobdropResponsePacket{item->toInventoryType(), gained, static_cast<int32_t>(b)});
    } else if (verb == "wear") {
      localworld::Wear(*client.account, client.account->Give(std::stoi(rest), 1).itemUniqueNo);
      game->fields->Redress(client.character()->ground(), *client.character(), client.seat);
    } else if (verb == "great") {
      constexpr int32_t full = 100000;
      client.character()->sp = full;
      client.Send(client.character()->Status(*client.account));
    } else if (verb == "level") {
      client.account->Find(client.account->playing)->info.inLv = static_cast<int16_t>(a);
      game->accounts.Save();
    } else if (verb == "gold") {
      client.account->money = std::stoll(rest);
    } else if (verb == "gems") {
      client.account->web.freeCoin = static_cast<int32_t>(a);
    } else if (verb == "rank") {
      client.account->fame.rank.rank = static_cast<int32_t>(a);
    } else if (verb == "days") {
      client.account->progress.day -= static_cast<int32_t>(a);
      game->accounts.Save();
    } else if (verb == "later") {
      localworld::clockAdvance += a * 86400;
    } else if (verb == "maintenance") {
      game->Announce({MaintenanceType::Maintenance, localworld::At(frameClock.realTime + 60. * a)});
    } else if (verb == "send") {
      client.SendBody(std::stoi(rest), Bytes(rest.substr(std::min(rest.find(' '), rest.size()))));
    } else if (verb == "peace") {
      bool& truce = game->fields->At(client.character()->ground()).truce;
      truce = !truce;
    } else if (verb == "elsewhere") {
      client.SendAway(ForceDisconnectEventPacket::ForceLogoutType::DuplicateLogin);
    } else if (verb == "go") {
      game->Answer(client, TextCommand{"mapchange", rest});
      hand.WaitUntil([] { return !IsSettled(); }, 5);
      if (!hand.WaitUntil(IsSettled, 60)) throw Hand::Stuck("it doesn't get there, or something waits for an answer");
    } else {
      throw Hand::Stuck("there is no such line; \"help\" lists them");
    }
  }
  static void Tell() {
    auto& music = SoundManager::instance()->bgmAudioSource();
    if (music.clip) std::cout << fmt::format("  music: {}{}\n", music.clip->name, music.isPlaying() ? "" : ", silent");
    auto tell = [](const FieldPlayerController& one) {
      Vector3 at = one.object().position();
      std::cout << fmt::format("  {} {}: seat {}, team {}, at {:.1f} {:.1f} {:.1f}\n", one.playerNo,
                               one.object().name(), int(one.seatId), int(one.teamType), at.x, at.y, at.z);
    };
    if (auto& battle = GameSystem::dungeonController) {
      std::cout << fmt::format("  battle: state {}, {:.0f} s left\n", int(battle->GetState()),
                               battle->GetCountTimeRaw());
    }
    if (PlayerController::inst) tell(*PlayerController::inst);
    for (auto* others : {&OPCManager::inst->opcList(), &SceneManager::mobManager->spownMonsterList()}) {
      for (auto& one : *others) tell(*one);
    }
    auto lies = [](const std::string& name, Vector3 at) {
      std::cout << fmt::format("  {} lies at {:.1f} {:.1f}\n", name, at.x, at.z);
    };
    for (auto& thing : SceneManager::battleRoyalObjectManager->objectList) {
      if (thing->isIntaractable()) lies(thing->element->overheadName, thing->position());
    }
    for (auto& drop : SceneManager::mobDropManager->objectList()) lies(drop->overheadName(), drop->destPosition);
  }
  void Answer(const std::string& path, const std::string& text) {
    if (!path.empty()) {
      return web->On(path, [text](const localworld::WebRequest& request) {
        std::cout << "  asked: " << request.path;
        for (auto& [name, value] : request.fields) std::cout << ' ' << name << '=' << value;
        std::cout << '\n';
        return localworld::WebAnswer(text);
      });
    }
    game->link.lost = 0;
    int port = web->port();
    web.reset();
    web.emplace(*game, port);
    localworld::ServeArchives(*web, data), localworld::ServeBundles(*web);
  }
  void Fill() {
    if (!(isFull = !isFull)) return localworld::AnswerEntryRequests(*game);
    game->On<MobfieldInRequest>([](localworld::Client& client, const MobfieldInRequest&) {
      client.Send(MobfieldInResponse{.inResult = MOBFIELDIN_FULL});
    });
  }
  void Strike(const std::string& nameAndSeconds) {
    std::istringstream words(nameAndSeconds);
    std::string name;
    double seconds = 0.05;
    words >> name >> seconds;
    auto key = ValueNamed<Key::Count>(name);
    if (!key) throw Hand::Stuck("there is no key " + name);
    hand.Strike(*key, seconds);
    TellChosen();
  }
  static void TellChosen() {
    SceneObject* chosen = EventSystem::current().selected();
    auto* label = chosen ? chosen->GetBelow<Label>() : nullptr;
    std::cout << "  chosen: " << (chosen ? chosen->name() : "nothing") << (label ? " | " + label->text() : "") << '\n';
  }
  /// The stick goes by what is seen.
  void Head(Vector3 way) {
    Vector3 forward = Camera::main()->object().forward();
    way.y = forward.y = 0;
    way = way.normalized(), forward = forward.normalized();
    hand.Pull("_touchStick", {way.x * forward.z - way.z * forward.x, way.x * forward.x + way.z * forward.z});
  }
  void Walk(float x, float z) {
    constexpr float near = 0.5f;
    int32_t field = OwnField();
    for (double end = frameClock.realTime + 30; frameClock.realTime < end; hand.Wait(0.1)) {
      if (!PlayerController::inst || !Camera::main() || OwnField() != field) break;  // through a portal
      Vector3 way = Vector3{x, 0, z} - PlayerController::inst->object().position();
      way.y = 0;
      if (way.length() < near) break;
      Head(way);
    }
    hand.Pull("_touchStick", {});
  }
  void Fight(float seconds) {
    constexpr float reach = 1.8f;
    Ref<SceneObject> attack = CanvasManager::instance().GetTutorialFocusObject(FocusObjectType::MainUI_Attack);
    for (double end = frameClock.realTime + seconds; frameClock.realTime < end; hand.Wait(0.2)) {
      auto& player = PlayerController::inst;
      if (!player || player->isDead || !Camera::main()) break;
      auto foes = FieldPlayerManager::inst->GetTargets(*player, AttackCollisionElement::HIT_TARGET_MASK_ENEMY);
      std::erase_if(foes, [](auto* foe) { return foe->isDead; });
      auto way = [&](auto* foe) { return foe->object().position() - player->object().position(); };
      auto nearest = std::ranges::min_element(foes, {}, [&](auto* foe) { return way(foe).length(); });
      if (nearest == foes.end()) break;
      if (way(*nearest).length() > reach) {
        Head(way(*nearest));
        continue;
      }
      hand.Pull("_touchStick", {});
      if (attack && Hand::Obstacle(*attack).empty()) hand.Tap(Hand::MiddleOf(*attack));
    }
    hand.Pull("_touchStick", {});
  }
  void Film(const std::string& file, int count) {
    for (int i = 0; i < count; ++i) Picture(fmt::format("{}{:02}.png", file, i));
  }
  void Restart(bool world) {
    if (world) {
      StartWorld(game->port(), web->port());
      localworld::ServeArchives(*web, data), localworld::ServeBundles(*web);
      return;
    }
    KeyValueStore::Local().Save();
    auto clock = frameClock;  // the world's, too
    Loop::Reset();
    frameClock = clock;
    KeyValueStore::CloseLocal();
    localworld::StartClient(*web, data);
  }
  void Cut() {
    game->link = {.cutAfter = 0};
    hand.Wait(0.1);
    game->link = {};
  }
  void Read() {
    for (auto& text : Hand::Reads()) std::cout << "  " << text << '\n';
    for (auto& error : std::exchange(log.errors, {})) std::cout << "  error: " << error << '\n';
  }
  void Picture(const std::string& file) {
    Window::unseen = false;
    for (int i = 0; i < 3; ++i) Loop::Frame(1.0 / 30);  // figures move only while they are seen
    if (!Window::Read().Save(file)) throw Hand::Stuck(file + " can't be written");
    Window::unseen = true;
  }
};

}  // namespace

int main(int count, char** arguments) {
  if (count < 2 || arguments[1][0] == '-') return std::cout << usage << '\n', 1;
  std::filesystem::path folder = std::filesystem::absolute(arguments[1]);
  std::filesystem::create_directories(folder / "data");
  setenv("XDG_DATA_HOME", folder.c_str(), true);
  setenv("XDG_CONFIG_HOME", folder.c_str(), true);
  Window::Options window{.offscreen = true};
  bool taught = false, guest = false;
  for (int i = 2; i < count; ++i) {
    taught |= std::string_view(arguments[i]) == "taught";
    guest |= std::string_view(arguments[i]) == "guest";
    int width, height, read = std::sscanf(arguments[i], "%dx%d", &width, &height);
    if (read == 1) window.notch = width;
    if (read == 2) window.width = width, window.height = height;
  }
  Window::Open(window);
  Window::unseen = true;
  Player player(folder, taught, guest);
  for (std::string line; std::getline(std::cin, line);) {
    size_t end = line.find(' ');
    try {
      player.Do(line.substr(0, end), end == line.npos ? "" : line.substr(end + 1));
      std::cout << "done: " << line << std::endl;
    } catch (const std::exception& error) {
      std::cout << "STUCK: " << error.what() << std::endl;
    }
  }
  KeyValueStore::Local().Save();
  player.web.reset(), player.game.reset();  // it saves by the clock that is reset next
  Loop::Reset();
}
