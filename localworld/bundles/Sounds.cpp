#include <vorbis/vorbisenc.h>

#include "localworld/bundles/Figures.h"

namespace localworld {
namespace {

constexpr int rate = 22050;
constexpr float turn = 2 * std::numbers::pi_v<float>;

/// A sound that is being put together.
class Tape {
 public:
  explicit Tape(float seconds) : samples(static_cast<size_t>(seconds * rate)) {}

  enum Voice { Sine, Soft, Reed, Pluck };
  /// One note: how high (halftones over A3), when, how long.
  void Note(float tone, float start, float length, float loud, Voice voice = Soft) {
    float pitch = 220 * std::exp2(tone / 12), step = pitch / rate, phase = 0;
    auto count = static_cast<size_t>(length * rate);
    for (size_t i = 0; i < count; ++i) {
      float part = static_cast<float>(i) / static_cast<float>(count), at = phase * turn;
      phase += step;
      phase -= std::floor(phase);
      float wave = std::sin(at);
      if (voice == Soft) wave = wave * 0.8f + std::sin(2 * at) * 0.2f;
      if (voice == Reed) wave = wave * 0.6f + std::sin(2 * at) * 0.25f + std::sin(3 * at) * 0.18f;
      if (voice == Pluck)
        wave = wave * 0.7f + std::sin(2 * at) * 0.3f * (1 - part) + std::sin(4 * at) * 0.16f * (1 - part) * (1 - part);
      float rise = std::min(static_cast<float>(i) / (voice == Reed ? 2600.f : 160.f), 1.f);
      float fall = voice == Reed ? std::min((1 - part) * 5, 1.f) : (1 - part) * (1 - part);
      Add(start, i, wave * rise * fall * loud);
    }
  }
  /// Wind, waves, a blow: noise that grows duller or brighter.
  void Noise(float start, float length, float loud, float bright, float brightEnd, float attack = 0.02f) {
    float low = 0, before = 0;
    auto count = static_cast<size_t>(length * rate);
    for (size_t i = 0; i < count; ++i) {
      float part = static_cast<float>(i) / static_cast<float>(count);
      low += (White() - low) * std::lerp(bright, brightEnd, part);
      before += (low - before) * 0.01f;
      float swell = std::min(part / attack, 1.f) * (1 - part);
      Add(start, i, (low - before) * swell * loud);
    }
  }
  /// Something heavy.
  void Thump(float start, float pitch, float length, float loud) {
    float phase = 0;
    auto count = static_cast<size_t>(length * rate);
    for (size_t i = 0; i < count; ++i) {
      float part = static_cast<float>(i) / static_cast<float>(count);
      phase += pitch * (1.6f - part) / rate;
      Add(start, i, std::sin(phase * turn) * (1 - part) * (1 - part) * loud);
    }
  }
  /// Air that something cuts, or something that tears: noise of one colour, in hertz, loudest after a part of its time.
  /// The narrower, the more it whistles.
  void Rush(float start, float length, float from, float to, float loud, float peak = 0.5f, float width = 0.7f) {
    Band band;
    auto count = static_cast<size_t>(length * rate);
    for (size_t i = 0; i < count; ++i) {
      float part = static_cast<float>(i) / static_cast<float>(count);
      float swell = part < peak ? part / peak : (1 - part) / (1 - peak);
      Add(start, i, band.Pass(White(), std::lerp(from, to, swell), width) * swell * swell * loud);
    }
  }
  /// Metal, stone or glass: tones that don't belong together, in hertz.
  void Ring(float start, float length, std::initializer_list<float> tones, float loud) {
    for (float tone : tones) {
      auto count = static_cast<size_t>(length * rate);
      for (size_t i = 0; i < count; ++i) {
        float part = static_cast<float>(i) / static_cast<float>(count), time = static_cast<float>(i) / rate;
        Add(start, i, std::sin(tone * time * turn) * (1 - part) * std::exp(-4 * part) * loud);
      }
    }
  }
  /// An animal's voice: hoarse, from one pitch to another.
  void Growl(float start, float length, float from, float to, float loud, float throat = 700) {
    Band band;
    float phase = 0, breath = 0;
    auto count = static_cast<size_t>(length * rate);
    for (size_t i = 0; i < count; ++i) {
      float part = static_cast<float>(i) / static_cast<float>(count);
      breath += (White() - breath) * 0.02f;
      phase += std::lerp(from, to, part) * (1 + breath) / rate;
      phase -= std::floor(phase);
      float swell = std::min(part * 8, 1.f) * (1 - part);
      Add(start, i, band.Pass((1 - 2 * phase) + White() * 0.4f, throat, 0.8f) * swell * loud);
    }
  }
  /// So loud as to be felt, and no louder: several are heard at once.
  Tape& Press() {
    constexpr float loudest = 0.72f;
    for (float& sample : samples) sample = loudest * std::tanh(sample);
    return *this;
  }
  std::vector<float> samples;

 private:
  /// Lets through what lies around one pitch.
  struct Band {
    float low = 0, middle = 0;
    float Pass(float wave, float pitch, float width) {
      float step = 2 * std::sin(std::min(pitch / rate, 0.2f) * turn / 2);
      low += step * middle;
      middle += step * (wave - low - width * middle);
      return middle * width;
    }
  };
  float White() { return static_cast<float>(static_cast<int32_t>(NextRandom(seed))) / 2147483648.f; }
  /// What goes beyond the end comes in again at the start, so that music loops without a seam.
  void Add(float start, size_t i, float value) {
    samples[(static_cast<size_t>(start * rate) + i) % samples.size()] += value;
  }
  uint32_t seed = 7;
};

std::vector<uint8_t> ToOgg(const std::vector<float>& samples) {
  std::vector<uint8_t> file;
  vorbis_info info;
  vorbis_comment comment;
  vorbis_dsp_state state;
  vorbis_block block;
  ogg_stream_state stream;
  vorbis_info_init(&info);
  vorbis_encode_init_vbr(&info, 1, rate, 0.3f);
  vorbis_comment_init(&comment);
  vorbis_analysis_init(&state, &info);
  vorbis_block_init(&state, &block);
  ogg_stream_init(&stream, 1);
  auto take = [&](bool all) {
    ogg_page page;
    while (all ? ogg_stream_flush(&stream, &page) : ogg_stream_pageout(&stream, &page)) {
      file.insert(file.end(), page.header, page.header + page.header_len);
      file.insert(file.end(), page.body, page.body + page.body_len);
    }
  };
  ogg_packet packets[3];
  vorbis_analysis_headerout(&state, &comment, &packets[0], &packets[1], &packets[2]);
  for (auto& packet : packets) ogg_stream_packetin(&stream, &packet);
  take(true);
  constexpr size_t piece = 4096;
  for (size_t at = 0; at <= samples.size(); at += piece) {
    size_t count = std::min(piece, samples.size() - at);
    std::copy_n(samples.begin() + static_cast<ptrdiff_t>(at), count, vorbis_analysis_buffer(&state, piece)[0]);
    vorbis_analysis_wrote(&state, static_cast<int>(count));
    if (count < piece) vorbis_analysis_wrote(&state, 0);
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);) ogg_stream_packetin(&stream, &packet);
    }
    take(false);
    if (count < piece) break;
  }
  take(true);
  ogg_stream_clear(&stream);
  vorbis_block_clear(&block);
  vorbis_dsp_clear(&state);
  vorbis_comment_clear(&comment);
  vorbis_info_clear(&info);
  return file;
}

/// A tune over four chords, again and again.
struct Piece {
  std::vector<std::array<int, 3>> chords;  ///< halftones over A3
  float beat;                              ///< seconds
  Tape::Voice lead;
  float drums;
  uint32_t seed;
};

Tape Play(const Piece& piece) {
  constexpr int beats = 8, rounds = 2;
  auto count = static_cast<float>(piece.chords.size());
  Tape tape(count * beats * rounds * piece.beat);
  uint32_t seed = piece.seed;
  auto chance = [&seed](uint32_t most) { return (NextRandom(seed) >> 20) % most; };
  // One melody for every round, so that it can be remembered.
  std::vector<int> melody(piece.chords.size() * beats);
  for (int& step : melody) step = chance(5) == 0 ? -1 : static_cast<int>(chance(3));
  for (int round = 0; round < rounds; ++round) {
    for (size_t bar = 0; bar < piece.chords.size(); ++bar) {
      float start = (static_cast<float>(round) * count + static_cast<float>(bar)) * beats * piece.beat;
      auto& chord = piece.chords[bar];
      for (int tone : chord) tape.Note(static_cast<float>(tone), start, beats * piece.beat * 1.05f, 0.055f, Tape::Reed);
      tape.Note(static_cast<float>(chord[0] - 12), start, piece.beat * 4, 0.16f, Tape::Sine);
      tape.Note(static_cast<float>(chord[0] - 12), start + piece.beat * 4, piece.beat * 4, 0.14f, Tape::Sine);
      for (int beat = 0; beat < beats; ++beat) {
        float at = start + static_cast<float>(beat) * piece.beat;
        tape.Note(static_cast<float>(chord[beat % 3] + 12), at, piece.beat * 1.8f, 0.05f, Tape::Pluck);
        int step = melody[bar * beats + static_cast<size_t>(beat)];
        if (step >= 0)
          tape.Note(static_cast<float>(chord[static_cast<size_t>(step)] + (round ? 24 : 12)), at, piece.beat * 2.2f,
                    0.11f, piece.lead);
        if (piece.drums <= 0) continue;
        if (beat % 4 == 0) tape.Thump(at, 62, 0.22f, piece.drums);
        if (beat % 4 == 2) tape.Noise(at, 0.14f, piece.drums * 0.8f, 0.5f, 0.3f);
        tape.Noise(at + piece.beat / 2, 0.05f, piece.drums * 0.3f, 0.9f, 0.9f);
      }
    }
  }
  return tape;
}

const std::map<std::string, Piece>& Music() {
  using Chords = std::vector<std::array<int, 3>>;
  static const Chords bright{{3, 7, 10}, {10, 14, 17}, {0, 3, 7}, {8, 12, 15}},
      calm{{0, 3, 7}, {8, 12, 15}, {3, 7, 10}, {10, 14, 17}};
  static const Chords dark{{0, 3, 7}, {1, 5, 8}, {0, 3, 7}, {-2, 2, 5}},
      bold{{0, 3, 7}, {-4, 0, 3}, {-2, 2, 5}, {0, 4, 7}};
  static const std::map<std::string, Piece> music{
      {"IMPERIAL CAPITAL - FULL", {calm, 0.42f, Tape::Soft, 0, 5}},
      {"harbour", {bright, 0.3f, Tape::Pluck, 0.1f, 11}},
      {"meadow", {calm, 0.34f, Tape::Soft, 0.06f, 23}},
      {"road", {calm, 0.38f, Tape::Pluck, 0, 31}},
      {"hall", {bold, 0.34f, Tape::Reed, 0.12f, 41}},
      {"deepgate", {dark, 0.4f, Tape::Soft, 0.08f, 53}},
      {"deep", {dark, 0.32f, Tape::Reed, 0.14f, 61}},
      {"battle", {bold, 0.2f, Tape::Reed, 0.3f, 71}},
      {"hurry", {dark, 0.17f, Tape::Pluck, 0.34f, 83}},
      {"victory", {bright, 0.24f, Tape::Reed, 0.2f, 97}},
      {"defeat", {dark, 0.5f, Tape::Soft, 0, 101}},
  };
  return music;
}

Tape Ambient(const std::string& place) {
  Tape tape(12);
  bool sea = place == "harbour" || place == "vault" || place == "court",
       open = place == "meadow" || place == "road" || place == "yard";
  for (int i = 0; i < 4; ++i) {
    float at = static_cast<float>(i) * 3;
    tape.Noise(at, sea ? 5.f : 6.f, sea ? 0.5f : 0.3f, sea ? 0.12f : 0.05f, sea ? 0.04f : 0.07f, 0.45f);
    if (open) {  // birds
      for (int n = 0; n < 3; ++n)
        tape.Note(38 + static_cast<float>((i * 5 + n * 3) % 7), at + 0.7f + static_cast<float>(n) * 0.16f, 0.12f,
                  0.035f, Tape::Sine);
    } else if (!sea && i % 2) {  // drops
      tape.Note(26 + static_cast<float>(i), at + 1.1f, 0.3f, 0.05f, Tape::Sine);
    }
  }
  return tape;
}

/// What is heard of a fight: weapons on their way, what they hit, and what beasts cry before they strike.
struct Noise {
  float length;
  void (*make)(Tape& t);
};
const std::map<std::string, Noise>& Noises() {
  static const std::map<std::string, Noise> noises{
      // A blade, a heavy one, the last and the great blow of each; a bow; a staff, spells.
      {"059", {0.25f, [](Tape& t) { t.Rush(0, 0.22f, 300, 1300, 0.9f, 0.55f, 0.5f); }}},
      {"060",
       {0.4f, [](Tape& t) { t.Rush(0, 0.38f, 140, 620, 1.4f, 0.6f, 0.5f), t.Rush(0.04f, 0.3f, 100, 260, 1.4f); }}},
      {"061",
       {0.35f, [](Tape& t) { t.Rush(0, 0.26f, 350, 1600, 0.9f, 0.6f, 0.5f), t.Rush(0, 0.34f, 180, 600, 1.2f); }}},
      {"062", {0.55f, [](Tape& t) { t.Rush(0, 0.5f, 100, 480, 2.2f, 0.6f, 0.5f), t.Rush(0, 0.45f, 300, 1100, 0.6f); }}},
      {"063",
       {0.3f,
        [](Tape& t) {
          t.Thump(0, 240, 0.12f, 0.4f), t.Ring(0, 0.14f, {262, 530}, 0.14f),
              t.Rush(0, 0.2f, 1600, 700, 0.6f, 0.1f, 0.5f);
        }}},
      {"064", {0.35f, [](Tape& t) { t.Thump(0, 520, 0.2f, 0.14f), t.Rush(0, 0.3f, 400, 1400, 0.7f, 0.3f, 0.5f); }}},
      {"065", {0.6f, [](Tape& t) { t.Thump(0, 300, 0.4f, 0.2f), t.Rush(0, 0.55f, 250, 1100, 1, 0.35f, 0.5f); }}},
      {"066", {0.9f, [](Tape& t) { t.Thump(0, 130, 0.6f, 0.5f), t.Rush(0, 0.85f, 150, 900, 1.5f, 0.4f, 0.5f); }}},
      {"cast",
       {1.1f,
        [](Tape& t) {
          t.Rush(0, 1.05f, 200, 1000, 0.6f, 0.85f, 0.5f), t.Ring(0.5f, 0.55f, {587, 931, 1373}, 0.06f);
        }}},
      // What goes on and on: a fire, a way out.
      {"fire",
       {4,
        [](Tape& t) {
          for (float at = 0; at < 4; at += 0.5f) t.Rush(at, 1, 90, 260, 0.35f);
          for (int i = 0; i < 17; ++i)
            t.Noise(std::fmod(static_cast<float>(i * i) * 0.37f, 4.f), 0.03f, 0.4f, 0.7f, 0.3f);
        }}},
      {"portal",
       {4,
        [](Tape& t) {
          for (float at = 0; at < 4; at += 1)
            t.Note(-12, at, 2, 0.07f, Tape::Reed), t.Note(-5, at + 0.5f, 2, 0.04f, Tape::Reed);
          for (float at = 0; at < 4; at += 0.8f) t.Rush(at, 1.6f, 500, 1300, 0.1f, 0.5f, 0.3f);
        }}},
      {"swing", {0.25f, [](Tape& t) { t.Rush(0, 0.24f, 200, 800, 0.9f); }}},
      {"dodge",
       {0.45f,
        [](Tape& t) {
          t.Rush(0, 0.3f, 180, 650, 1.3f, 0.35f, 0.5f), t.Thump(0.3f, 120, 0.1f, 0.4f);
          t.Noise(0.3f, 0.1f, 0.4f, 0.3f, 0.1f);
        }}},
      {"jump", {0.25f, [](Tape& t) { t.Thump(0, 130, 0.08f, 0.35f), t.Rush(0, 0.22f, 180, 550, 0.9f, 0.3f, 0.5f); }}},
      // What strikes: a crack, the body of the blow, and what shakes the ground.
      {"hit_sword",
       {0.3f,
        [](Tape& t) {
          t.Noise(0, 0.015f, 0.9f, 0.9f, 0.9f, 0.02f), t.Rush(0, 0.12f, 400, 1500, 1.2f, 0.05f);
          t.Thump(0, 300, 0.09f, 0.5f), t.Thump(0, 125, 0.14f, 0.6f);
          t.Ring(0.004f, 0.22f, {2350, 3710, 5130}, 0.16f);
        }}},
      {"hit_great",
       {0.5f,
        [](Tape& t) {
          t.Noise(0, 0.02f, 1.4f, 0.9f, 0.7f, 0.02f), t.Rush(0, 0.2f, 200, 950, 2.6f, 0.04f);
          t.Thump(0, 210, 0.16f, 0.9f), t.Thump(0, 80, 0.3f, 0.8f), t.Ring(0.004f, 0.3f, {880, 1430, 2310}, 0.07f);
        }}},
      {"hit_axe",
       {0.35f,
        [](Tape& t) {
          t.Noise(0, 0.012f, 1.4f, 0.9f, 0.9f, 0.02f), t.Noise(0.022f, 0.02f, 1.2f, 0.8f, 0.5f, 0.02f);
          t.Rush(0, 0.14f, 500, 1900, 2.6f, 0.05f), t.Thump(0, 250, 0.11f, 0.9f), t.Thump(0, 95, 0.2f, 0.45f);
        }}},
      {"hit_arrow", {0.2f, [](Tape& t) { t.Rush(0, 0.08f, 900, 2600, 2, 0.04f), t.Thump(0, 520, 0.08f, 0.7f); }}},
      {"hit_magic",
       {0.5f,
        [](Tape& t) {
          t.Rush(0, 0.35f, 250, 1100, 1.6f, 0.08f, 0.5f), t.Thump(0, 220, 0.2f, 0.7f);
          t.Ring(0, 0.4f, {1480, 2330, 3390}, 0.06f);
        }}},
      {"hit_beast",
       {0.25f,
        [](Tape& t) {
          t.Thump(0, 230, 0.1f, 0.8f), t.Thump(0, 110, 0.15f, 0.6f), t.Noise(0, 0.08f, 1.4f, 0.5f, 0.2f, 0.03f);
        }}},
      {"hit_heavy",
       {0.6f,
        [](Tape& t) {
          t.Thump(0, 170, 0.2f, 1), t.Thump(0, 62, 0.45f, 0.9f), t.Rush(0, 0.3f, 120, 620, 3, 0.03f);
          t.Noise(0.08f, 0.4f, 0.6f, 0.5f, 0.1f, 0.1f);
        }}},
      // What is struck.
      {"hurt", {0.2f, [](Tape& t) { t.Growl(0.01f, 0.16f, 210, 130, 1.2f, 800), t.Noise(0, 0.1f, 0.9f, 0.3f, 0.1f); }}},
      {"hurt_slug",
       {0.3f,
        [](Tape& t) { t.Rush(0, 0.14f, 250, 1000, 2, 0.3f, 0.2f), t.Rush(0.08f, 0.18f, 900, 300, 1.5f, 0.3f, 0.2f); }}},
      {"hurt_boar", {0.3f, [](Tape& t) { t.Growl(0, 0.26f, 260, 120, 1, 800); }}},
      {"hurt_moth",
       {0.3f,
        [](Tape& t) {
          for (float at : {0.f, 0.05f, 0.1f, 0.15f}) t.Rush(at, 0.05f, 400, 1300, 2, 0.3f, 0.5f);
          t.Ring(0, 0.2f, {2480, 2530}, 0.04f);
        }}},
      {"hurt_golem",
       {0.35f,
        [](Tape& t) {
          t.Ring(0, 0.12f, {410, 735, 1240}, 0.2f), t.Thump(0, 200, 0.08f, 0.6f);
          for (float at : {0.07f, 0.12f, 0.2f}) t.Noise(at, 0.04f, 0.5f, 0.4f, 0.2f, 0.05f);
        }}},
      {"hurt_eater", {0.5f, [](Tape& t) { t.Growl(0, 0.45f, 130, 62, 1.3f, 500); }}},
      {"hurt_scarab",
       {0.2f,
        [](Tape& t) {
          t.Ring(0, 0.1f, {1650, 2720, 3900}, 0.1f), t.Thump(0, 340, 0.05f, 0.5f);
        }}},
      // What is about to strike.
      {"slug", {0.5f, [](Tape& t) { t.Rush(0, 0.45f, 180, 800, 2, 0.8f, 0.2f); }}},
      {"boar", {0.5f, [](Tape& t) { t.Growl(0, 0.14f, 110, 150, 0.8f), t.Growl(0.17f, 0.3f, 140, 230, 1, 800); }}},
      {"moth",
       {0.5f,
        [](Tape& t) {
          for (int i = 0; i < 9; ++i) {
            auto beat = static_cast<float>(i);
            t.Rush(beat * 0.05f, 0.05f, 300, 1100, 0.8f + 0.2f * beat, 0.4f, 0.5f);
          }
        }}},
      {"golem",
       {0.8f, [](Tape& t) { t.Growl(0, 0.75f, 52, 80, 2, 330), t.Rush(0, 0.7f, 200, 600, 1.6f, 0.8f, 0.4f); }}},
      {"eater", {1, [](Tape& t) { t.Growl(0, 0.95f, 70, 120, 1.6f, 480), t.Growl(0.05f, 0.8f, 105, 182, 0.7f, 900); }}},
  };
  return noises;
}

/// The sounds of the user interface are numbered: each gets a few notes of its own, those of fights are noises.
Tape Effect(const std::string& name) {
  if (auto noise = Noises().find(name); noise != Noises().end()) {
    Tape tape(noise->second.length);
    noise->second.make(tape);
    return tape.Press();
  }
  int number = std::atoi(name.c_str());
  auto chime = [&](std::initializer_list<int> tones, float step, float length, float loud = 0.3f) {
    Tape tape(step * static_cast<float>(tones.size()) + length + 0.05f);
    float at = 0;
    for (int tone : tones) tape.Note(static_cast<float>(tone), at, length, loud, Tape::Pluck), at += step;
    return tape;
  };
  if (number >= 74 && number <= 81) {  // steps, on ground and in water
    Tape tape(0.25f);
    bool wet = number >= 78;
    tape.Thump(0, 70 + static_cast<float>(number % 4) * 6, 0.08f, wet ? 0.1f : 0.17f);
    tape.Noise(0, wet ? 0.22f : 0.09f, wet ? 0.3f : 0.2f, wet ? 0.5f : 0.25f, 0.1f, 0.1f);
    return tape;
  }
  if (name == "101") return chime({15, 3, 15, 3}, 0.16f, 0.35f, 0.6f);  // the dark closes in
  switch (number) {
    case 139: {  // a heart
      Tape tape(0.8f);
      tape.Thump(0, 58, 0.2f, 0.6f), tape.Thump(0.22f, 52, 0.24f, 0.5f);
      return tape;
    }
    case 5:
    case 22:
    case 128:
    case 150:
      return chime({3, 0, -4}, 0.1f, 0.3f);  // no
    case 4:
    case 7:
      return chime({10, 5}, 0.05f, 0.14f, 0.2f);  // back
    case 160:
    case 163:
    case 159:
    case 132:
      return chime({12, 19}, 0.06f, 0.24f, 0.24f);  // yes, open
    case 158:
    case 1:
    case 101:  // with a name behind its number: a menu's choice
      return chime({17}, 0, 0.12f, 0.2f);
    case 42:
    case 157:
    case 135:
    case 137:
    case 133:
    case 118:
      return chime({3, 7, 10, 15, 19, 22}, 0.09f, 0.6f, 0.22f);  // joy
    case 106:
    case 107:
    case 127: {
      Tape tape(1.2f);
      tape.Thump(0, 48, 0.9f, 0.5f), tape.Note(-9, 0, 1.1f, 0.2f, Tape::Reed);
      return tape;
    }
    default: {
      constexpr int scale[] = {3, 5, 7, 10, 12, 15, 17, 19, 22};
      int a = scale[number % 9], b = scale[(number / 3 + 4) % 9], c = scale[(number / 7 + 6) % 9];
      float loud = number == 84 || number == 89 || number == 156 ? 0.6f : 0.23f;  // news amid a fight
      return number % 2 ? chime({a, b}, 0.07f, 0.26f, loud) : chime({a, b, c}, 0.07f, 0.3f, loud);
    }
  }
}

}  // namespace

std::vector<uint8_t> MakeChimes(float seconds, const std::vector<std::pair<float, float>>& notes) {
  Tape tape(seconds);
  for (auto [start, tone] : notes) tape.Note(tone, start, 0.5f, 0.25f, Tape::Pluck);
  return ToOgg(tape.samples);
}

std::vector<std::string> SoundPaths() {
  std::vector<std::string> paths;
  for (auto& [name, piece] : Music()) paths.push_back("bgm/" + name);
  for (auto& [name, noise] : Noises()) paths.push_back("se/" + name), paths.push_back("Sound/" + name);
  for (int number = 1; number <= 170; ++number) paths.push_back(fmt::format("Sound/{:03}", number));
  return paths;
}

MadeBundle MakeSound(const std::string& path) {
  size_t slash = path.find('/');
  std::string kind = path.substr(0, slash), name = path.substr(slash + 1);
  bool loops = kind == "bgm" || kind == "ambient";
  if (!loops && kind != "Sound" && kind != "se") return {};
  auto piece = Music().find(name);
  if (kind == "bgm" && piece == Music().end()) return {};
  Tape tape = kind == "bgm" ? Play(piece->second) : kind == "ambient" ? Ambient(name) : Effect(name);
  Package package;
  package.Add(name + ".ogg", ToOgg(tape.samples));
  package.Template(
      name, fmt::format("<object name=\"{0}\"><AudioSource clip=\"{0}\" loop=\"{1}\" volume=\"1\"/></object>", name,
                        loops ? 1 : 0));
  return package.Finish();
}

}  // namespace localworld
