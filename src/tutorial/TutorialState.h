#pragma once
#include <deque>

#include "core/StringTable.h"
#include "net/Packets.h"

/// What a state wants the client to receive, as if the server had sent it. Type 0: nothing.
using TutorialPacket = ReceivePacketInfo;

/// What a request says, when it is of this kind, else null.
template <class T>
const T* RequestOf(const AnyRequest& request) {
  auto* typed = dynamic_cast<const Request<T>*>(&*request);
  return typed ? &typed->message : nullptr;
}

/// A step of the tutorial. Whoever drives it starts it, updates it in every frame until it is finished, and tells it
/// when the whole lesson is left: that can happen at any time, also to a step that never began.
class ITutorialState {
 public:
  virtual ~ITutorialState() = default;
  virtual bool isFinish() const { return finished; }
  virtual void isFinish(bool value) { finished = value; }
  virtual void OnStart() {}
  virtual void OnUpdate() {}
  virtual void OnFinish() {}
  virtual void OnFinally() {}

  // --- the session's traffic, while a lesson runs
  virtual void OnSendPacket(const AnyRequest&) {}
  virtual void OnReceivePacket(int32_t /*packetType*/, const PacketPtr&) {}
  virtual AnyRequest ExtraSendPacket() { return {}; }
  virtual TutorialPacket ExtraReceivePacket() { return {}; }

 private:
  bool finished = false;
};

using TutorialStatePtr = std::shared_ptr<ITutorialState>;
using TutorialSteps = std::vector<TutorialStatePtr>;

/// A list of steps: `Steps(std::make_shared<ActionState>(…), …)`.
template <class... States>
TutorialSteps Steps(std::shared_ptr<States>... states) {
  return {std::move(states)...};
}

// What states offer to others.
struct IProgress {
  virtual ~IProgress() = default;
  virtual std::string taskName() const = 0;
  virtual int32_t current() const = 0;
  virtual int32_t max() const = 0;
};
struct IMarkerPos {
  virtual ~IMarkerPos() = default;
  /// Nothing while no marker is to be shown.
  virtual std::optional<Vector3> markerPos() const = 0;
};

// --- several states

/// One after the other. Those that end at once take no frame.
class SequentialState : public ITutorialState {
 public:
  explicit SequentialState(TutorialSteps coStates = {}) : coStates(std::move(coStates)) {}
  void OnStart() override;
  void OnUpdate() override;
  void OnFinally() override;
  void OnSendPacket(const AnyRequest& request) override;
  void OnReceivePacket(int32_t packetType, const PacketPtr& packet) override;
  AnyRequest ExtraSendPacket() override;
  TutorialPacket ExtraReceivePacket() override;

 protected:
  ITutorialState* step() const { return index < coStates.size() ? coStates[index].get() : nullptr; }
  TutorialSteps coStates;
  size_t index = 0;
};

/// All at the same time, until every one of them has ended.
class ParallelState : public ITutorialState {
 public:
  explicit ParallelState(TutorialSteps coStates = {}) : coStates(std::move(coStates)) {}
  bool isFinish() const override;
  void OnStart() override;
  void OnUpdate() override;
  void OnFinish() override;
  void OnFinally() override;
  void OnSendPacket(const AnyRequest& request) override;
  void OnReceivePacket(int32_t packetType, const PacketPtr& packet) override;
  AnyRequest ExtraSendPacket() override;
  TutorialPacket ExtraReceivePacket() override;

 protected:
  TutorialSteps coStates;
};

using Condition = Function<bool()>;
using CreateTutorialState = Function<TutorialStatePtr()>;

class IfState : public ITutorialState {
 public:
  IfState(Condition condition, CreateTutorialState createState)
      : condition(std::move(condition)), createState(std::move(createState)) {}
  void OnStart() override;
  void OnUpdate() override;
  void OnFinish() override;
  void OnFinally() override;

 protected:
  void Begin();
  Condition condition;
  CreateTutorialState createState;
  TutorialStatePtr doState;
};

/// Again and again, with a new state each time.
class WhileState : public IfState {
 public:
  using IfState::IfState;
  void OnUpdate() override;
};

// --- single ones

class ActionState : public ITutorialState {
 public:
  explicit ActionState(Function<void()> startFunc = {}) : startFunc(std::move(startFunc)) {}
  void OnStart() override;

 private:
  Function<void()> startFunc;
};

/// Waits for seconds of the game's clock.
class WaitState : public ITutorialState {
 public:
  explicit WaitState(float waitTime, Function<void()> startFunc = {})
      : startFunc(std::move(startFunc)), waitTime(waitTime) {}
  void OnStart() override;
  void OnUpdate() override;

 private:
  Function<void()> startFunc;
  float waitTime;
  double startTime = 0;
};

class WaitUntilState : public ITutorialState {
 public:
  explicit WaitUntilState(Condition waitFunc) : waitFunc(std::move(waitFunc)) {}
  void OnUpdate() override { isFinish(isFinish() || waitFunc()); }

 private:
  Condition waitFunc;
};

class WaitWhileState : public WaitUntilState {
 public:
  explicit WaitWhileState(Condition waitFunc) : WaitUntilState([waitFunc] { return !waitFunc(); }) {}
};

/// For a state that somebody else drives.
class WaitStateState : public ITutorialState {
 public:
  explicit WaitStateState(TutorialStatePtr waitState) : waitState(std::move(waitState)) {}
  bool isFinish() const override { return waitState->isFinish(); }

 private:
  TutorialStatePtr waitState;
};

class WaitTaskState : public ITutorialState {
 public:
  explicit WaitTaskState(Function<Task()> startFunc) : startFunc(std::move(startFunc)) {}
  bool isFinish() const override { return task && task->ended(); }
  void OnStart() override;

 private:
  Function<Task()> startFunc;
  std::optional<TaskHandle<void>> task;
};

/// Makes an object, which stays until the states around it end.
class ObjectState : public ITutorialState {
 public:
  explicit ObjectState(Function<SceneObject*()> createFunc) : createFunc(std::move(createFunc)) {}
  void OnStart() override;
  void OnFinish() override { Remove(); }
  void OnFinally() override { Remove(); }

 protected:
  void Remove();
  Ref<SceneObject> created;

 private:
  Function<SceneObject*()> createFunc;
};

/// Ends when the object is gone.
class ObjectLifeTimeState : public ObjectState {
 public:
  using ObjectState::ObjectState;
  void OnStart() override;
  void OnUpdate() override { isFinish(!created); }
};

/// Injects answers, one after the other.
class PacketState : public ITutorialState {
 public:
  TutorialPacket ExtraReceivePacket() override;

 protected:
  template <class T>
  void Receive(T message, int32_t packetType = T::packetId) {
    extraReceivePacketQueue.push_back({packetType, std::make_shared<Response<T>>(std::move(message))});
  }
  std::deque<TutorialPacket> extraReceivePacketQueue;
};

// --- lessons

class TutorialGlobalState;

/// A chapter. Its steps are made anew whenever it begins.
class TutorialChapterState : public SequentialState {
 public:
  explicit TutorialChapterState(TutorialGlobalState& global) : global(global) {}
  /// Music and ambient sound, if it has its own.
  virtual std::pair<std::string, std::string> bgmName() const { return {}; }
  virtual TutorialSteps CreateState() = 0;
  void OnStart() override;
  void Reset();

 protected:
  TutorialGlobalState& global;
};

/// States that go on through several chapters: they play the field's server. Each begins when it is first asked for.
class TutorialGlobalState : public ITutorialState {
 public:
  void OnUpdate() override;
  void OnFinally() override;
  void OnSendPacket(const AnyRequest& request) override;
  void OnReceivePacket(int32_t packetType, const PacketPtr& packet) override;
  AnyRequest ExtraSendPacket() override;
  TutorialPacket ExtraReceivePacket() override;

  template <std::derived_from<ITutorialState> T>
  T& Get() {
    for (auto& state : infos) {
      if (auto* found = dynamic_cast<T*>(state.get())) return *found;
    }
    auto created = std::make_shared<T>();
    created->OnStart();
    infos.push_back(created);
    return *created;
  }

 private:
  TutorialSteps infos;
};
