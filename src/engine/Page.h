#pragma once

namespace engine {

/// Marks what fills a window under its header. Without a layout file such a part becomes a panel with its buttons at
/// the foot, not a row of a list.
class IPage {
 public:
  virtual ~IPage() = default;
};

}  // namespace engine
