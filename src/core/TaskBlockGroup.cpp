#include "core/TaskBlockGroup.h"

TaskBlockGroup TaskBlockGroup::Global;

TaskBlockGroup::TaskBlockNode TaskBlockGroup::Block(std::string blockKey) {
  static uint64_t last = 0;
  TaskBlockNode node;
  node.list = held;
  node.number = ++last;
  held->push_back({node.number, std::move(blockKey)});
  return node;
}

void TaskBlockGroup::TaskBlockNode::Dispose() {
  if (auto held = list.lock()) std::erase_if(*held, [this](const Held& one) { return one.number == number; });
  list.reset();
}

void TaskBlockGroup::UnBlock(std::string_view blockKey) {
  auto oldest = std::ranges::find(*held, blockKey, &Held::key);
  if (oldest != held->end()) held->erase(oldest);
}

bool TaskBlockGroup::CheckBlock(std::string_view blockKey) const {
  return std::ranges::find(*held, blockKey, &Held::key) != held->end();
}
