/*
 * Plays clips through OpenAL, streamed in buffers of a tenth of a second. Enabled sources stand in
 * a list; in each drawn frame Update moves their voices on by real time, gathers those that are
 * due, orders them by priority and loudness and gives the first 32 an Output, which pulls samples
 * from the clip's reader into the device's queue. The voice's own clock, not the device, says when
 * a voice is over, so an Output can be dropped and made again from that clock. Outputs belong to
 * the device's context and have to go before it closes.
 */
#include "engine/Sound.h"

#include <fcntl.h>
#include <unistd.h>

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

namespace engine {
namespace {

constexpr size_t mostVoices = 32;
constexpr int buffersAhead = 10, buffersAtOnce = 3;  // of a tenth of a second each

class PlainReader : public AudioClip::Reader {
 public:
  PlainReader(const std::vector<int16_t>& samples, int rate, int channels)
      : samples(samples), rate(rate), channels(channels) {}
  // Cut to a whole moment before the channels count, so the sides of a stereo clip never swap: 0.5
  // seconds at 44100 in stereo is sample 44100. Past the end it stops at the size, and Read gives
  // 0. `seconds` must not be below 0.
  void Seek(double seconds) override { at = std::min(size_t(seconds * rate) * channels, samples.size()); }
  size_t Read(std::span<int16_t> into) override {
    size_t count = std::min(into.size(), samples.size() - at);
    std::copy_n(samples.begin() + at, count, into.begin());
    at += count;
    return count;
  }

 private:
  const std::vector<int16_t>& samples;
  int rate, channels;
  size_t at = 0;
};

class OggReader : public AudioClip::Reader {
 public:
  explicit OggReader(std::span<const uint8_t> packed) : packed(packed) {
    // The file comes from memory through the callbacks below, with this object as their handle, so
    // it must not move. There is nothing to close, hence the null.
    ov_callbacks callbacks{&ReadBytes, &SeekByte, nullptr, &TellByte};
    open = ov_open_callbacks(this, &file, nullptr, 0, callbacks) == 0;
  }
  ~OggReader() override {
    if (open) ov_clear(&file);
  }
  void Seek(double seconds) override { ov_time_seek(&file, seconds); }
  size_t Read(std::span<int16_t> into) override {
    size_t count = 0;
    // ov_read gives at most one packet at a time, so filling the room takes several calls; it
    // counts in bytes, two for a sample.
    while (count < into.size()) {
      auto* place = reinterpret_cast<char*>(into.data() + count);
      long bytes = ov_read(&file, place, (into.size() - count) * 2, 0, 2, 1, nullptr);
      if (bytes == OV_HOLE) continue;
      if (bytes <= 0) break;
      count += bytes / 2;
    }
    return count;
  }

  OggVorbis_File file;
  bool open;

 private:
  static size_t ReadBytes(void* to, size_t size, size_t count, void* self) {
    auto& reader = *static_cast<OggReader*>(self);
    size_t bytes = std::min(size * count, reader.packed.size() - reader.at);
    std::copy_n(reader.packed.data() + reader.at, bytes, static_cast<uint8_t*>(to));
    reader.at += bytes;
    return bytes / size;
  }
  static int SeekByte(void* self, ogg_int64_t offset, int from) {
    auto& reader = *static_cast<OggReader*>(self);
    int64_t start = from == SEEK_SET ? 0 : from == SEEK_CUR ? reader.at : reader.packed.size();
    if (start + offset < 0 || start + offset > int64_t(reader.packed.size())) return -1;
    reader.at = start + offset;
    return 0;
  }
  static long TellByte(void* self) { return static_cast<OggReader*>(self)->at; }

  std::span<const uint8_t> packed;
  size_t at = 0;
};

/// A voice of the device, which is fed a little in every frame.
class Output {
 public:
  Output(std::shared_ptr<AudioClip> from, double start, bool flat) : clip(std::move(from)), reader(clip->Open()) {
    alGenSources(1, &source);
    reader->Seek(start);
    mixed = !flat && clip->channels() == 2;  // only a single channel has a place in space
  }
  ~Output() {
    // The source goes first, since a buffer that is still queued on one can't be deleted.
    alDeleteSources(1, &source);
    for (ALuint buffer : buffers) alDeleteBuffers(1, &buffer);
  }
  Output(const Output&) = delete;

  // Takes back played buffers, fills new ones and keeps the source going. At most three are filled
  // in a call, so a new sound starts with 0.3 seconds and grows towards a full second; with 9
  // queued, only one is added.
  void Feed(bool loop) {
    ALint done = 0, waiting = 0, state = 0;
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &done);
    for (; done > 0; --done) {
      ALuint buffer;
      alSourceUnqueueBuffers(source, 1, &buffer);
      free.push_back(buffer);
    }
    alGetSourcei(source, AL_BUFFERS_QUEUED, &waiting);
    for (int i = 0; i < buffersAtOnce && waiting + i < buffersAhead && !ended; ++i) Queue(loop);
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    // A source that ran out of buffers stops by itself and is started again here. After the last
    // samples it stays stopped, which is what `silent` looks for.
    if (state != AL_PLAYING && !(ended && state == AL_STOPPED)) alSourcePlay(source);
  }
  bool silent() const {
    ALint state;
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED;
  }

  ALuint source = 0;

 private:
  void Queue(bool loop) {
    std::vector<int16_t> samples(clip->rate() / 10 * clip->channels());
    size_t count = reader->Read(samples);
    // A loop fills the rest from the clip's start, so there is no gap, and does so several times
    // when the clip is shorter than the buffer. A reader that gives nothing would make this
    // endless, hence the break.
    while (loop && count < samples.size()) {
      reader->Seek(0);
      size_t more = reader->Read(std::span(samples).subspan(count));
      if (more == 0) break;
      count += more;
    }
    ended = count < samples.size();
    if (count == 0) return;
    if (mixed) {
      count /= 2;
      // In place, as the write never overtakes the reads. The sum is an int and can't overflow:
      // 30000 and 30000 give 30000.
      for (size_t i = 0; i < count; ++i) samples[i] = (samples[i * 2] + samples[i * 2 + 1]) / 2;
    }
    if (free.empty()) {
      alGenBuffers(1, &free.emplace_back());
      buffers.push_back(free.back());
    }
    ALuint buffer = free.back();
    free.pop_back();
    alBufferData(buffer, mixed || clip->channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.data(),
                 count * 2, clip->rate());
    alSourceQueueBuffers(source, 1, &buffer);
  }

  // Stands before the reader, which is opened from it and reads its samples without a copy, so the
  // clip is also destroyed after it.
  std::shared_ptr<AudioClip> clip;
  std::unique_ptr<AudioClip::Reader> reader;
  // `buffers` holds all that were made, for the destructor; `free` those that aren't queued now. A
  // new one is made only when none is free, so there are at most ten.
  std::vector<ALuint> buffers, free;
  bool mixed, ended = false;
};

class Device {
 public:
  ~Device() { Close(); }
  /// Several loud sounds at once are pressed together instead of cut off.
  void Open(ALCdevice* opened, std::initializer_list<ALCint> format = {}) {
    Close();
    handle = opened;
    if (!handle) return;
    std::vector<ALCint> attributes(format);
    attributes.insert(attributes.end(), {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0});
    context = alcCreateContext(handle, attributes.data());
    alcMakeContextCurrent(context);
  }
  void Close() {
    if (!handle) return;
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(handle);
    handle = nullptr;
  }
  bool Lost() const {
    ALCint connected = 1;
    if (handle && alcIsExtensionPresent(handle, "ALC_EXT_disconnect"))
      alcGetIntegerv(handle, ALC_CONNECTED, 1, &connected);
    return !connected;
  }
  ALCdevice* handle = nullptr;

 private:
  ALCcontext* context = nullptr;
};

Device device;
bool isMissing = false;  // though it was asked for
double nextTry = 0;

/// The libraries below tell at length, on the terminal, what they have looked for.
class Hush {
 public:
  // The descriptor itself is turned away, so anything written to stderr while this lives is lost;
  // keep its life short.
  Hush() : errors(dup(STDERR_FILENO)) {
    int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    dup2(nowhere, STDERR_FILENO);
    close(nowhere);
  }
  Hush(const Hush&) = delete;
  ~Hush() {
    dup2(errors, STDERR_FILENO);
    close(errors);
  }

 private:
  int errors;
};
std::vector<AudioSource*> sources;
std::vector<AudioListener*> listeners;
// Declared after `device`, so at exit they are destroyed first, while their context still exists.
std::vector<std::unique_ptr<Output>> endings;  // their clip is over, but the device hasn't played all of it

void PlaceListener() {
  Vector3 place, forward{0, 0, 1}, up{0, 1, 0};
  if (!listeners.empty()) {
    SceneObject& object = listeners.back()->object();
    place = object.position(), forward = object.forward(), up = object.up();
  }
  // The device's world is right-handed.
  ALfloat facing[] = {forward.x, forward.y, -forward.z, up.x, up.y, -up.z};
  alListener3f(AL_POSITION, place.x, place.y, -place.z);
  alListenerfv(AL_ORIENTATION, facing);
  alListenerf(AL_GAIN, Sound::volume);
}

}  // namespace

AudioClip::AudioClip(std::string name, int rate, int channels, std::vector<int16_t> samples)
    : name(std::move(name)), plain(std::move(samples)), perSecond(rate), sides(channels) {
  seconds = double(plain.size() / channels) / rate;
}

std::shared_ptr<AudioClip> AudioClip::FromOgg(std::string name, std::vector<uint8_t> file) {
  std::shared_ptr<AudioClip> clip(new AudioClip);
  clip->name = std::move(name);
  clip->packed = std::move(file);
  OggReader reader(clip->packed);
  if (!reader.open) return nullptr;
  const vorbis_info* info = ov_info(&reader.file, -1);
  clip->perSecond = info->rate;
  clip->sides = info->channels;
  clip->seconds = ov_time_total(&reader.file, -1);
  // A tenth of a second must hold samples, and looping divides by the length, so tiny rates and
  // empty files are turned away.
  return clip->sides <= 2 && clip->perSecond >= 1000 && clip->seconds > 0 ? clip : nullptr;
}

std::unique_ptr<AudioClip::Reader> AudioClip::Open() const {
  if (packed.empty()) return std::make_unique<PlainReader>(plain, perSecond, sides);
  return std::make_unique<OggReader>(packed);
}

struct AudioSource::Voice {
  std::shared_ptr<AudioClip> clip;
  double at = 0;  // seconds into the clip; below 0 it waits
  float volume = 1;
  bool fresh = true;  // its time begins with the next frame
  std::unique_ptr<Output> output;

  /// False when it is over.
  bool Advance(double seconds, bool loop) {
    // The first call adds nothing, as the frame's time had passed before the voice began. With a
    // delay of 0.5 and frames of 0.1, `at` goes -0.5, -0.4 and so on, and the voice sounds from 0.
    if (!std::exchange(fresh, false)) at += seconds;
    if (at < clip->length()) return true;
    if (loop) at = std::fmod(at, clip->length());
    // Up to a second may still be queued, so Update feeds the output until it is silent instead of
    // cutting it.
    if (!loop && output) endings.push_back(std::move(output));
    return loop;
  }
};

AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::OnEnabled() {
  // Made by the first source that is enabled and kept for good, so Update runs once a frame
  // however many there are.
  static Subscription updates = Loop::draw.Listen(Sound::Update);
  sources.push_back(this);
}

void AudioSource::OnDisabled() {
  std::erase(sources, this);
  Stop();
}

void AudioSource::Widgets(Template& t) {
  t.value(clip, "clip"), t.value(volume, "volume"), t.value(pitch, "pitch"), t.value(loop, "loop");
  t.value(mute, "mute"), t.value(flat, "flat"), t.value(minDistance, "minDistance");
  t.value(maxDistance, "maxDistance"), t.value(priority, "priority");
}

void AudioSource::Play(double delay) {
  own.reset();
  paused = false;
  if (clip && activeAndEnabled()) own.reset(new Voice{.clip = clip, .at = -delay});
}

void AudioSource::PlayOneShot(std::shared_ptr<AudioClip> shot, float shotVolume) {
  if (shot && activeAndEnabled()) shots.emplace_back(new Voice{.clip = std::move(shot), .volume = shotVolume});
}

void AudioSource::Stop() {
  own.reset();
  shots.clear();
}

bool AudioSource::isPlaying() const { return !paused && (own || !shots.empty()); }
double AudioSource::time() const { return own ? std::max(own->at, 0.) : 0; }

void AudioSource::time(double seconds) {
  if (!own) return;
  own->at = std::clamp(seconds, 0., own->clip->length());
  own->output.reset();  // it starts again from there
}

void AudioSource::Advance(double seconds) {
  if (paused) return;
  if (own && !own->Advance(seconds * pitch, loop)) own.reset();
  std::erase_if(shots, [&](auto& shot) { return !shot->Advance(seconds * pitch, false); });
}

void AudioListener::OnEnabled() { listeners.push_back(this); }
void AudioListener::OnDisabled() { std::erase(listeners, this); }

void Sound::Update() {
  struct Heard {
    AudioSource* source;
    AudioSource::Voice* voice;
  };
  static std::vector<Heard> heard;  // in every frame, so it keeps its memory
  heard.clear();
  for (AudioSource* source : sources) {
    source->Advance(frameClock.realDelta);
    // A voice that waits or is paused gives up its output, and gets a new one from its time when
    // it goes on.
    auto add = [&](auto& voice) {
      if (voice && voice->at >= 0 && !source->paused)
        heard.push_back({source, voice.get()});
      else if (voice)
        voice->output.reset();
    };
    add(source->own);
    for (auto& shot : source->shots) add(shot);
  }
  // So a lost device is replaced only when there is something to play.
  if (heard.empty() && endings.empty()) return;
  if (device.Lost() || (isMissing && frameClock.realTime > nextTry)) {
    // Their sources die with the old context; Open clears the endings itself.
    for (Heard& h : heard) h.voice->output.reset();
    Open();
    if (!isMissing) deviceChanged();
  }
  if (!device.handle) return;

  PlaceListener();
  std::erase_if(endings, [](auto& output) { return output->Feed(false), output->silent(); });
  // The lowest priority number comes first, then the loudest; distance and mute don't count.
  std::ranges::sort(heard, {},
                    [](const Heard& h) { return std::pair(h.source->priority, -h.source->volume * h.voice->volume); });
  for (size_t i = 0; i < heard.size(); ++i) {
    auto& [source, voice] = heard[i];
    // Its time still runs, so it comes in at the right place once there is room.
    if (i >= mostVoices) {
      voice->output.reset();
      continue;
    }
    if (!voice->output) voice->output = std::make_unique<Output>(voice->clip, voice->at, source->flat);
    ALuint out = voice->output->source;
    Vector3 place = source->flat ? Vector3{} : source->object().position();
    alSourcei(out, AL_SOURCE_RELATIVE, source->flat);
    alSource3f(out, AL_POSITION, place.x, place.y, -place.z);
    alSourcef(out, AL_REFERENCE_DISTANCE, source->minDistance);
    alSourcef(out, AL_SOURCE_RADIUS, 1);  // or one's own steps would jump from ear to ear
    alSourcef(out, AL_MAX_DISTANCE, source->maxDistance);
    alSourcef(out, AL_GAIN, source->mute ? 0 : std::clamp(source->volume * voice->volume, 0.f, 1.f));
    alSourcef(out, AL_PITCH, std::max(source->pitch, 0.01f));
    voice->output->Feed(source->loop && voice == source->own.get());
  }
}

void Sound::Open() {
  endings.clear();
  {
    Hush hush;
    device.Open(alcOpenDevice(nullptr));
  }
  nextTry = frameClock.realTime + 10;
  if (bool was = std::exchange(isMissing, !device.handle); isMissing && !was) {
    LogWarning("there is no sound device; everything is silent until there is one");
  }
}

void Sound::OpenInMemory() {
  endings.clear();
  // A loopback device plays nothing by itself; it renders when Hear asks. The format has to match
  // what Hear counts on: two channels of floats at 44100.
  auto open = LPALCLOOPBACKOPENDEVICESOFT(alcGetProcAddress(nullptr, "alcLoopbackOpenDeviceSOFT"));
  device.Open(open(nullptr),
              {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_FLOAT_SOFT, ALC_FREQUENCY, 44100});
}

std::vector<float> Sound::Hear(double seconds) {
  static auto render = LPALCRENDERSAMPLESSOFT(alcGetProcAddress(nullptr, "alcRenderSamplesSOFT"));
  // Half a second is 22050 moments and 44100 floats; the call counts moments, hence the division.
  std::vector<float> samples(size_t(seconds * 44100) * 2);
  render(device.handle, samples.data(), samples.size() / 2);
  return samples;
}

}  // namespace engine
