#pragma once

/// Animations that run alike for everybody, by the server's clock.
class SyncTimeAnimation : public Component {
 public:
  float timeSec = 0;
};
