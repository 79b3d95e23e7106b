#pragma once

/// Goes over the options of a class: to set their defaults, to read or to write them in the local store.
class OptionStore {
 public:
  enum class Mode : uint8_t { Default, Load, Save };
  explicit OptionStore(Mode mode) : mode(mode) {}
  bool loading() const { return mode == Mode::Load; }
  bool saving() const { return mode == Mode::Save; }

  // A missing key leaves the option as it is.
  void flag(bool& option, const std::string& key, bool initial);
  void number(int32_t& option, const std::string& key, int32_t initial);
  template <class Enumeration>
  void number(Enumeration& option, const std::string& key, Enumeration initial) {
    auto value = static_cast<int32_t>(option);
    number(value, key, static_cast<int32_t>(initial));
    option = static_cast<Enumeration>(value);
  }
  /// Two numbers, whose keys end in X and Y.
  void pair(Vector2& option, const std::string& key, Vector2 initial);
  /// 0 to 1, stored in whole per cent. A missing key is 0.
  void percent(float& option, const std::string& key, float initial);

 private:
  Mode mode;
};

/// One group of the player's options. A new object holds what is stored, and the defaults of everything else.
class ConfigBase {
 public:
  virtual ~ConfigBase() = default;
  virtual void Load();
  virtual void Save();
  virtual void Default();
  /// Takes over the options of another object of the same class.
  virtual void Replace(const ConfigBase& config) = 0;

 protected:
  /// Names each option with its key and its default.
  virtual void Values(OptionStore& store) = 0;
};

template <class Config>
class ConfigOf : public ConfigBase {
 public:
  void Replace(const ConfigBase& config) override { static_cast<Config&>(*this) = dynamic_cast<const Config&>(config); }
};
