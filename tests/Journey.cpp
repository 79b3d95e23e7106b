/*
 * Plays the client by looking up objects on the canvas, tapping them and pulling the stick, while
 * the frames run inside the waits of the hand. The local world comes up first, then the web server
 * on top of it, then the client, and they go down the other way round. Talk and dialogs are
 * handled in layers: spotlights and pages first, then whatever panel has the focus, repeated until
 * a condition holds. Walking works in small steps, where each call looks at the current position,
 * steers once and returns, so the callers have to repeat it. What takes too long ends in
 * Hand::Stuck.
 */
#include "Journey.h"

#include <fstream>
#include <queue>

#include "api/OwnCharacter.h"
#include "app/AccountInfo.h"
#include "app/UnattendedPlayer.h"
#include "data/tables/AttackCollisionData.h"
#include "engine/Camera.h"
#include "engine/Configuration.h"
#include "engine/KeyValueStore.h"
#include "engine/Physics.h"
#include "engine/Window.h"
#include "field/FieldPlayerManager.h"
#include "field/PlayerController.h"
#include "field/SceneManager.h"
#include "hud/IMainUI.h"
#include "localworld/DataSet.h"
#include "localworld/OwnClient.h"
#include "net/NetManager.h"
#include "tutorial/TutorialGuides.h"
#include "ui/framework/CanvasManager.h"
#include "ui/framework/FadeView.h"
#include "ui/widgets/talk/PagedMessageWindow.h"

Journey::Journey() {
  Window::Open({.width = 1280, .height = 720, .offscreen = true});
  Window::unseen = true;
}

void Journey::Start(bool taught) {
  std::filesystem::path folder = Configuration::DataFolder();
  localworld::LoadData();
  world.emplace(0, folder / "accounts");
  world->teaches = !taught;
  web.emplace(*world);
  localworld::StartClient(*web, folder / "data");
}

// Lets go of the stick first, while the client still runs. The store is saved before the loop is
// reset and closed only after that, and the web server goes before the world it was built on.
void Journey::Quit() {
  Stand();
  KeyValueStore::Local().Save();
  Loop::Reset();
  KeyValueStore::CloseLocal();
  web.reset();
  world.reset();
}

// The first start is only there to get an account with a character, since at(0) throws without
// one. The account is then changed on the server's side and saved, and the second start reads it
// back. With days = 3, a progress day of 100 becomes 97.
void Journey::ComeBack(int days) {
  Start();
  ComeHome();
  account().progress.day -= days;
  account().characters.at(0).info.inLv = 30;
  account().money = 50'000, account().web.freeCoin = 3000;
  constexpr int32_t staff = 2050031, bow = 2040022, whetstone = 400000105;
  for (auto [item, count] : {std::pair{staff, 1}, {bow, 1}, {whetstone, 40}}) account().Give(item, count);
  world->accounts.Save();
  Quit();
  Start();
}

void Journey::Enter() {
  AnswerUntil([this] { return IsFree(); }, 180);
}

void Journey::ComeHome() {
  constexpr double calm = 5;  // what is still to come up, a picture to be loaded first, has come by then
  double end = frameClock.realTime + 180;
  // Being home counts only when it lasts for the whole calm time. WaitUntil gives true as soon as
  // something covers the home screen, and then the loop goes on.
  while (!IsHome() || hand.WaitUntil([this] { return !IsHome(); }, calm)) {
    if (frameClock.realTime > end) throw Hand::Stuck("there is no way home");
    if (Listen()) continue;
    auto& net = NetManager::inst;
    // Remembered to see whether Escape had any effect: if the same panel still has the focus half
    // a second later, it gets an answer instead.
    UIPanel* open = CanvasManager::instance().focusedUIPanel();
    if (net && IsSettled() && !IsHome()) hand.Strike(Key::Escape);
    hand.Wait(0.5);
    if (!IsHome() && open == CanvasManager::instance().focusedUIPanel()) Answer();  // it can't be left so
  }
}

std::string Journey::accountName() { return AccountInfo::inst().unique_id; }

// --- when it fails

void Journey::TearDown() {
  // Errors in the log become failures before HasFailure is asked, so that they alone are enough to
  // leave a trace.
  for (auto& error : log.errors) ADD_FAILURE() << "the log says: " << error;
  if (HasFailure()) LeaveTrace();
}

void Journey::LeaveTrace() {
  auto* test = testing::UnitTest::GetInstance()->current_test_info();
  std::filesystem::path folder = "build/stuck",
                        file = folder / fmt::format("{}.{}", test->test_suite_name(), test->name());
  std::filesystem::create_directories(folder);
  // Needs a frame that is really drawn before the window is read. It isn't set back here, because
  // the constructor of the next Journey does that.
  Window::unseen = false;
  Loop::Frame(1.0 / 30);
  Window::Read().Save(file.string() + ".png");
  std::ofstream lines(file.string() + ".log");
  for (auto& line : log.lines) lines << line << '\n';
  fmt::print("{}.png shows the last screen, which reads:\n", file.string());
  for (auto& text : Hand::Reads()) fmt::print("  {}\n", text);
}

// --- what is seen

bool Journey::IsFree() const {
  SceneObject* stick = hand.Find("_touchStick");
  // Having the focus isn't enough: something may still lie over the stick, input may be blocked,
  // or a fade may be running.
  return stick && dynamic_cast<IMainUI*>(CanvasManager::instance().focusedUIPanel()) &&
         Hand::Obstacle(*stick).empty() && !SceneManager::invalidInput && IFadeView::instance().isIdle();
}

bool Journey::IsHome() const {
  SceneObject* way = hand.Find("_toLobbyButton");
  return way && dynamic_cast<IMainUI*>(CanvasManager::instance().focusedUIPanel()) && Hand::Obstacle(*way).empty();
}

void Journey::See(const std::string& text, double seconds) {
  if (!hand.WaitUntil([&] { return hand.Sees(text); }, seconds)) throw Hand::Stuck("nothing says: " + text);
}

void Journey::Picture(const std::string& name) {
  const char* folder = std::getenv("PICTURES");
  // Leaves before the extra frame, so without PICTURES no time passes here.
  if (!folder) return;
  Window::unseen = false;
  Loop::Frame(1.0 / 30);
  Window::Read().Save(fmt::format("{}/{}.png", folder, name));
  Window::unseen = true;
}

// --- reading and answering

constexpr double readingTime = 0.3;

bool Journey::Listen() {
  auto& screen = CanvasManager::instance().object();
  if (!IFadeView::instance().isIdle()) return false;
  for (auto* cover : screen.GetAllBelow<SpotlightCover>()) {
    if (cover->holes().empty()) continue;
    // Of several holes the last one is pressed. A spotlight goes before a page of talk, and covers
    // without holes are passed over.
    hand.Tap(cover->rect().ToScreen(cover->holes().back().center()));
    hand.Wait(readingTime);
    return true;
  }
  if (auto* talk = screen.GetBelow<PagedMessageWindow>()) {
    hand.Tap(Hand::MiddleOf(talk->messageText->object()));
    hand.Wait(readingTime);
    return true;
  }
  return false;
}

void Journey::Attempt(const Function<void()>& press) {
  double patience = std::exchange(hand.patience, 1);
  // Only Stuck is swallowed; other exceptions still reach the test.
  try {
    press();
  } catch (const Hand::Stuck&) {
  }
  hand.patience = patience;
}

void Journey::Steer(Vector2 way) {
  // A missing stick is no error here, so Stand can also be called where there is no field, as Quit
  // does.
  Attempt([&] { hand.Pull("_touchStick", way); });
}

// True means that something was open, not that the press worked. Callers simply try again, and the
// reading time passes either way.
bool Journey::Answer() {
  if (Listen()) return true;
  UIPanel* panel = IFadeView::instance().isIdle() ? CanvasManager::instance().focusedUIPanel() : nullptr;
  if (!panel || dynamic_cast<IMainUI*>(panel)) return false;
  Attempt([&] { UnattendedPlayer::Act(hand, *panel); });
  hand.Wait(readingTime);
  return true;
}

void Journey::AnswerUntil(const Function<bool()>& test, double seconds) {
  for (double end = frameClock.realTime + seconds; !test();) {
    if (frameClock.realTime > end) throw Hand::Stuck("it doesn't go on");
    // Without this wait no frame would run when nothing is open, and neither the test nor the
    // clock would move on.
    if (!Answer()) hand.Wait(0.1);
  }
}

// --- walking

namespace {

constexpr float stride = 1;  // of the squares on which it looks for a way

bool IsClear(Vector3 from, Vector3 to) {
  auto& body = *PlayerController::inst->object().Get<CharacterController>();
  // The sphere is lifted so that its lowest point is at step height, and what the character can
  // step over doesn't block. With a step of 0.4 and a radius of 0.3 its centre is 0.7 above the
  // ground.
  Vector3 hips{0, body.stepHeight + body.radius, 0}, way = to - from;
  float length = way.length();
  // The short length is caught first, as the direction is divided by it.
  return length < 0.01f || !Physics::MoveSphere(from + hips, body.radius, way / length, length, body.layers);
}

/// Straight ahead, until it is so near; the thing itself may be solid.
bool Reaches(Vector3 from, Vector3 to, float near) {
  Vector3 way = to - from;
  float length = way.length();
  // With a length of 5 and near = 1 only the first 4 are checked.
  return length <= near || IsClear(from, to - way * (near / length));
}

/// Around what stands in the way, in strides; the straight line when there is none.
std::vector<Vector3> FindWay(Vector3 from, Vector3 to, float near) {
  using Square = std::pair<int, int>;
  // Squares are counted from the starting point, which is square 0, 0.
  auto place = [&](Square at) { return from + Vector3{at.first * stride, 0, at.second * stride}; };
  struct Step {
    float length;
    Square square;
    // Turned round, because priority_queue gives the largest first and the shortest estimate is
    // wanted.
    bool operator<(const Step& other) const { return length > other.length; }
  };
  // For each square the shortest length found so far, and the square it was reached from.
  std::map<Square, std::pair<float, Square>> reached{{{}, {0, {}}}};
  std::priority_queue<Step> open;
  open.push({Distance(from, to), {}});
  // The grid has no edge, so a place that can't be reached would keep the search going forever
  // without this limit.
  for (int tries = 0; !open.empty() && tries < 6000; ++tries) {
    Square at = open.top().square;
    open.pop();
    if (Distance(place(at), to) < near + stride && Reaches(place(at), to, near)) {
      std::vector<Vector3> way{to};
      // Follows the squares back from the goal, leaving out the start, so the list has to be
      // reversed afterwards.
      for (; at != Square(); at = reached[at].second) way.push_back(place(at));
      std::ranges::reverse(way);
      return way;
    }
    for (int x = -1; x <= 1; ++x) {
      for (int z = -1; z <= 1; ++z) {
        Square next{at.first + x, at.second + z};
        // A straight step costs 1, a diagonal one about 1.41. The square itself comes up too, at
        // no cost, and is dropped below as already known.
        float length = reached[at].first + stride * std::hypot(float(x), float(z));
        auto known = reached.find(next);
        if (known != reached.end() && known->second.first <= length) continue;
        if (!IsClear(place(at), place(next))) continue;
        reached[next] = {length, at};
        // Ordered by the length so far plus the straight distance left, which is never more than
        // the real rest of the way.
        open.push({length + Distance(place(next), to), next});
      }
    }
  }
  return {to};
}

}  // namespace

bool Journey::HeadFor(Vector3 place, float near) {
  Vector3 from = PlayerController::inst->object().position();
  // Height is left out, so a place above or below counts as reached when the player stands level
  // with it.
  place.y = from.y;
  if (Distance(from, place) <= near) return way.clear(), Stand(), true;
  if (Reaches(from, place, near)) {
    way = {place};
  } else if (way.empty() || Distance(way.back(), place) > stride) {
    // Searching is costly, so an old way is kept while its goal has moved by no more than a
    // stride, as with a foe that shifts a little.
    way = FindWay(from, place, near);
  }
  while (way.size() > 1 && (Distance(from, way[0]) < stride / 2 || IsClear(from, way[1]))) way.erase(way.begin());
  Vector3 forward = Camera::main()->object().forward(), there = (way[0] - from).normalized();
  forward.y = 0;
  forward = forward.normalized();
  // Turns a direction in the world into one on the stick, as seen by the camera. Looking along z,
  // a goal along x gives 1, 0, which is right; looking along x, the same goal gives 0, 1, which is
  // ahead.
  Steer({there.x * forward.z - there.z * forward.x, there.x * forward.x + there.z * forward.z});
  return false;
}

void Journey::WalkTo(Vector3 place, float near, double seconds) {
  double end = frameClock.realTime + seconds;
  while (!HeadFor(place, near)) {
    hand.Wait(0.1);
    if (frameClock.realTime > end) throw Hand::Stuck(fmt::format("there is no way to {:.0f} {:.0f}", place.x, place.z));
  }
}

FieldPlayerController* Journey::NearestFoe() {
  PlayerController& self = *PlayerController::inst;
  auto foes = FieldPlayerManager::inst->GetTargets(self, AttackCollisionElement::HIT_TARGET_MASK_ENEMY);
  std::erase_if(foes, [](auto* foe) { return foe->isDead; });
  auto away = [&](auto* foe) { return Distance(foe->object().position(), self.object().position()); };
  auto nearest = std::ranges::min_element(foes, {}, away);
  return nearest == foes.end() ? nullptr : *nearest;
}

SceneObject* Journey::NextBlow() {
  using enum FocusObjectType;
  constexpr std::array row{MainUI_Attack, MainUI_Attack, MainUI_Skill2, MainUI_Skill3};
  // The counter goes up before it is used, so the first calls give Attack, Skill2, Skill3, Attack,
  // Attack. It also goes up when the button isn't shown.
  return CanvasManager::instance().GetTutorialFocusObject(row[++blows % row.size()]);
}

bool Journey::Fight() {
  FieldPlayerController* foe = IsFree() && !PlayerController::inst->isDead ? NearestFoe() : nullptr;
  if (!foe) return Stand(), false;
  // The foe is chosen anew on each call. Beyond 1.8 this only walks; within it HeadFor has already
  // let go of the stick before the strike.
  if (HeadFor(foe->object().position(), 1.8f)) {
    Tap(CanvasManager::instance().GetTutorialFocusObject(FocusObjectType::MainUI_Attack));
  }
  hand.Wait(0.2);
  return true;
}

bool Journey::Tap(SceneObject* button) {
  if (!button || !Hand::Obstacle(*button).empty()) return false;
  hand.Tap(Hand::MiddleOf(*button));
  return true;
}
