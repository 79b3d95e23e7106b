#pragma once

/// Holds a flag up for as long as this exists, however the task ends that raised it: `RaisedFlag busy(isBusy);`
class RaisedFlag {
 public:
  explicit RaisedFlag(bool& flag) : flag(flag) { flag = true; }
  ~RaisedFlag() { flag = false; }
  RaisedFlag(const RaisedFlag&) = delete;
  RaisedFlag& operator=(const RaisedFlag&) = delete;

 private:
  bool& flag;
};
