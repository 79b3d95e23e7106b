#pragma once
#include "engine/SceneObject.h"

/// The rows of a list that changes. They are copies of a sample beside it, made when they are first needed, and kept.
template <class T>
class RowList {
 public:
  /// Shows so many; `fill(row, index)` says what is on them.
  template <class Fill>
  void Show(const Ref<T>& sample, size_t count, Fill fill) {
    sample->object().active(false);
    for (size_t i = 0; i < count; ++i) {
      if (i == rows.size()) rows.push_back(sample->object().Copy(sample->object().parent())->template Get<T>());
      rows[i]->object().active(true);
      fill(*rows[i], i);
    }
    for (size_t i = count; i < rows.size(); ++i) rows[i]->object().active(false);
  }
  /// Also those that are hidden now.
  const std::vector<Ref<T>>& all() const { return rows; }

 private:
  std::vector<Ref<T>> rows;
};
