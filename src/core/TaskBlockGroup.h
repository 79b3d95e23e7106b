#pragma once

/// Keys of what is going on right now, so that a second tap doesn't start it again:
///   if (blocks.CheckBlock("Upgrade")) co_return;
///   auto busy = blocks.Block("Upgrade");
class TaskBlockGroup {
  struct Held {
    uint64_t number;
    std::string key;
  };
  using List = std::vector<Held>;

 public:
  /// Holds its key for as long as it exists, unless the group gave the key free before.
  class TaskBlockNode {
   public:
    TaskBlockNode() = default;
    TaskBlockNode(TaskBlockNode&& other) noexcept { *this = std::move(other); }
    TaskBlockNode& operator=(TaskBlockNode&& other) noexcept {
      std::swap(list, other.list);
      std::swap(number, other.number);
      return *this;
    }
    ~TaskBlockNode() { Dispose(); }
    void Dispose();

   private:
    friend class TaskBlockGroup;
    std::weak_ptr<List> list;
    uint64_t number = 0;
  };

  [[nodiscard]] TaskBlockNode Block(std::string blockKey);
  /// Gives free the oldest hold on the key.
  void UnBlock(std::string_view blockKey);
  bool CheckBlock(std::string_view blockKey) const;
  /// Whether anything at all is blocked.
  bool isBlocking() const { return !held->empty(); }
  void ClearBlock() { held->clear(); }

  /// For what belongs to no single screen.
  static TaskBlockGroup Global;

 private:
  std::shared_ptr<List> held = std::make_shared<List>();
};
