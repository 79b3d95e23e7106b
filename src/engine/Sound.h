#pragma once
#include <memory>
#include <span>

#include "engine/Component.h"
#include "engine/Event.h"

namespace engine {

/// A sound in memory. A packed one is unpacked bit by bit while it plays.
class AudioClip {
 public:
  /// An Ogg Vorbis file with one or two channels. Null when it isn't one.
  static std::shared_ptr<AudioClip> FromOgg(std::string name, std::vector<uint8_t> file);
  /// Plain samples; those of one moment stand together.
  AudioClip(std::string name, int rate, int channels, std::vector<int16_t> samples);

  std::string name;
  int rate() const { return perSecond; }
  int channels() const { return sides; }
  double length() const { return seconds; }

  class Reader {
   public:
    virtual ~Reader() = default;
    virtual void Seek(double seconds) = 0;
    /// Gives how many samples it read; fewer than there is room for only at the end.
    virtual size_t Read(std::span<int16_t> samples) = 0;
  };
  std::unique_ptr<Reader> Open() const;

 private:
  AudioClip() = default;
  std::vector<uint8_t> packed;
  std::vector<int16_t> plain;
  int perSecond = 0, sides = 0;
  double seconds = 0;
};

/// Plays a clip, at its object's place or flat. It follows the frame's real time, so a game runs the same where there
/// is no sound device.
class AudioSource : public Component {
 public:
  std::shared_ptr<AudioClip> clip;
  float volume = 1, pitch = 1;
  bool loop = false, mute = false;
  bool flat = false;        ///< heard the same everywhere, in stereo
  float minDistance = 1;    ///< up to here it is as loud as it can be
  float maxDistance = 500;  ///< from here on it grows no quieter
  int priority = 128;       ///< when too many sound at once, those with the highest numbers fall silent

  AudioSource();
  ~AudioSource() override;
  /// From the start of the clip.
  void Play(double delay = 0);
  /// Once, over whatever plays.
  void PlayOneShot(std::shared_ptr<AudioClip> clip, float volume = 1);
  void Stop();
  void Pause() { paused = true; }
  void Resume() { paused = false; }
  bool isPlaying() const;  ///< also while it waits for its start
  double time() const;     ///< seconds into the clip
  void time(double seconds);

  void OnEnabled() override;
  void OnDisabled() override;
  void Widgets(Template& t) override;

 private:
  friend class Sound;
  struct Voice;
  void Advance(double seconds);
  std::unique_ptr<Voice> own;
  std::vector<std::unique_ptr<Voice>> shots;
  bool paused = false;
};

/// Where the player hears from: the one that was enabled last.
class AudioListener : public Component {
 public:
  void OnEnabled() override;
  void OnDisabled() override;
};

/// The device behind all sources. Until it is opened, and where there is none, everything is silent.
class Sound {
 public:
  static void Open();
  static inline float volume = 1;
  /// The device was lost, and another has taken its place.
  static inline Event<> deviceChanged;

  /// For tests: what is played lands in memory. `Hear` gives the next seconds, left and right by turns.
  static void OpenInMemory();
  static std::vector<float> Hear(double seconds);

 private:
  friend class AudioSource;
  static void Update();
};

}  // namespace engine
