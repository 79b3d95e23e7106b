#pragma once
#include "ui/framework/PadInput.h"

/// What one kind of input device is bound to at first, and how its buttons are called and drawn.
class PadPreset {
 public:
  using InputSource = InputController::InputSource;
  enum class Platform : uint8_t { Desktop, Android, iOS };

  virtual ~PadPreset() = default;
  /// Empty when this device doesn't have the source.
  virtual std::string GetButtonName(const InputSource& source) const = 0;
  virtual std::string GetButtonSpriteName(const InputSource& source) const = 0;
  virtual std::unique_ptr<InputSource> GetDefault(PadInput::ActionType action) const = 0;

  /// The presets to ask, the first with an answer wins.
  static std::vector<const PadPreset*> GetPresets(const std::vector<std::string>& padNames,
                                                  Platform platform = Platform::Desktop);
  static const PadPreset& GetPreset(std::string_view padName, Platform platform = Platform::Desktop);
};
