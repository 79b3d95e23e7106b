#pragma once
#include "engine/Packed.h"
#include "engine/Sound.h"
#include "engine/Texture.h"

namespace engine {

/// Moving pictures in memory, mostly with sound: an Ogg file that holds Theora and Vorbis.
class VideoClip {
 public:
  VideoClip() = default;
  explicit VideoClip(std::vector<uint8_t> file);
  std::shared_ptr<AudioClip> sound;  ///< null when it is silent

  void Fields(Packed& p);
  static constexpr std::string_view assetExtension = ".video";

 private:
  friend class VideoPlayer;
  std::vector<uint8_t> packed;
};

/// Shows a clip again and again, in step with the frame's real time.
class VideoPlayer : public Component {
 public:
  Ref<AudioSource> audioOutput;

  VideoPlayer();
  ~VideoPlayer() override;
  /// From its start. Gives what the pictures appear on; null when there are none.
  std::shared_ptr<const Texture> Play(std::shared_ptr<VideoClip> clip);

  void OnUpdate() override;

 private:
  class Film;
  void Start();
  std::shared_ptr<VideoClip> clip;
  std::unique_ptr<Film> film;
  std::shared_ptr<Texture> screen;
  double time = 0;
};

}  // namespace engine
