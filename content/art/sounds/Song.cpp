#include "content/art/sounds/Song.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <string>

#include "content/art/sounds/Mix.h"

namespace art {
namespace {

constexpr int kSteps = 16;
constexpr float kSecondsPerStep = 0.125f, kRoom = 1.3f;

[[noreturn]] void Reject(std::string_view text, const char* why) {
  std::fprintf(stderr, "\"%.*s\": %s\n", static_cast<int>(text.size()), text.data(), why);
  std::exit(1);
}

bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

std::vector<std::string_view> Split(std::string_view text, char divider) {
  std::vector<std::string_view> pieces;
  while (!text.empty()) {
    const std::size_t end = std::min(text.find(divider), text.size());
    if (end > 0) pieces.push_back(text.substr(0, end));
    text.remove_prefix(std::min(end + 1, text.size()));
  }
  return pieces;
}

std::vector<std::string_view> Bars(std::string_view text) {
  std::vector<std::string_view> bars;
  for (const std::string_view bar : Split(text, '|')) {
    const std::size_t star = bar.find('*');
    const int times =
        star == std::string_view::npos ? 1 : std::atoi(std::string(bar.substr(star + 1)).c_str());
    for (int i = 0; i < times; ++i) bars.push_back(bar.substr(0, star));
  }
  return bars;
}

// Takes a name such as "C", "F#" or "Bb" from the front of the text and gives the semitones above C.
int TakeName(std::string_view& text) {
  constexpr std::array<int, 7> kNames = {9, 11, 0, 2, 4, 5, 7};
  if (text.empty() || text[0] < 'A' || text[0] > 'G') Reject(text, "is not a note");
  int tone = kNames[static_cast<std::size_t>(text[0] - 'A')];
  text.remove_prefix(1);
  if (!text.empty() && (text[0] == '#' || text[0] == 'b')) {
    tone += text[0] == '#' ? 1 : -1;
    text.remove_prefix(1);
  }
  return (tone + 12) % 12;
}

struct Chord {
  int root = 0, bass = 0;
  std::vector<int> tones;  // above the root

  bool operator==(const Chord&) const = default;
};

Chord ReadChord(std::string_view text) {
  struct Kind {
    std::string_view name;
    std::vector<int> tones;
  };
  static const std::vector<Kind> kKinds = {
      {"", {0, 4, 7}},       {"m", {0, 3, 7}},     {"6", {0, 4, 7, 9}},
      {"m6", {0, 3, 7, 9}},  {"7", {0, 4, 7, 10}}, {"maj7", {0, 4, 7, 11}},
      {"m7", {0, 3, 7, 10}}, {"sus", {0, 5, 7}},   {"9sus", {0, 5, 10, 14}},
  };
  const std::string_view whole = text;
  Chord chord;
  chord.root = chord.bass = TakeName(text);
  const std::size_t slash = text.find('/');
  const std::string_view name = text.substr(0, slash);
  if (slash != std::string_view::npos) {
    text.remove_prefix(slash + 1);
    chord.bass = TakeName(text);
  }
  const auto kind = std::find_if(kKinds.begin(), kKinds.end(), [&](const Kind& k) { return k.name == name; });
  if (kind == kKinds.end()) Reject(whole, "is not a known chord");
  chord.tones = kind->tones;
  return chord;
}

// The chord of every half bar.
std::vector<Chord> ReadChords(std::string_view text) {
  std::vector<Chord> chords;
  for (const std::string_view bar : Bars(text)) {
    const std::vector<std::string_view> names = Split(bar, ' ');
    if (names.empty() || names.size() > 2) Reject(bar, "a bar has one or two chords");
    chords.push_back(ReadChord(names.front()));
    chords.push_back(ReadChord(names.back()));
  }
  return chords;
}

// The lowest pitch of the given name that is not below `lowest`.
int Above(int lowest, int tone) {
  return lowest + ((tone - lowest) % 12 + 12) % 12;
}

// Chooses among the close positions of a chord the one whose notes move least from the last chord. A chord of
// four notes leaves its root to the bass, so that no neighbours rub.
std::vector<int> Voicing(const Chord& chord, int lowest, const std::vector<int>& last) {
  const std::vector<int> tones(chord.tones.begin() + (chord.tones.size() > 3 ? 1 : 0), chord.tones.end());
  std::vector<int> best;
  int least = 0;
  for (const int first : tones) {
    std::vector<int> notes;
    for (const int tone : tones) notes.push_back(Above(Above(lowest, chord.root + first), chord.root + tone));
    std::sort(notes.begin(), notes.end());
    int motion = 0;
    for (std::size_t i = 0; i < notes.size(); ++i) {
      motion += last.empty() ? notes[i] - lowest : std::abs(notes[i] - last[std::min(i, last.size() - 1)]);
    }
    if (best.empty() || motion < least) best = notes, least = motion;
  }
  return best;
}

// The first note of the chord that lies a third or more below the given one.
int Below(int pitch, const Chord& chord) {
  for (pitch -= 3;; --pitch) {
    const int above = (pitch - chord.root + 120) % 12;
    if (std::ranges::any_of(chord.tones, [&](int tone) { return tone % 12 == above; })) return pitch;
  }
}

int WalkTone(const Chord& chord, const Chord& next, int lowest, char sign) {
  const int bass = Above(lowest, chord.bass);
  auto tone = [&](std::size_t i) {
    return Above(bass, chord.root + chord.tones[std::min(i, chord.tones.size() - 1)]);
  };
  switch (sign) {
    case '1':
      return bass;
    case '3':
      return tone(1);
    case '5':
      return tone(2);
    case '6':
      return Above(bass, chord.root + 9);
    case '7':
      return tone(3);
    case '8':
      return bass + 12;
    case 'a':
      return Above(lowest, next.bass) - 1;
    case 'n':
      return Above(lowest, next.bass);
    default:
      Reject({&sign, 1}, "is not a note of a walk");
  }
}

// Writes the notes of one part of one section, which starts at the given step.
class Scribe {
 public:
  Scribe(const Part& part, const Song& song, int start, std::vector<Note>& notes)
      : part_(part), song_(song), start_(start), notes_(notes) {}

  void Write(const std::vector<Chord>& chords) {
    const std::vector<std::string_view> bars = Bars(part_.bars);
    const int count = static_cast<int>(chords.size()) / 2;
    for (int bar = 0; bar < count; ++bar) {
      const std::string_view text = bars[static_cast<std::size_t>(bar) % bars.size()];
      if (part_.role == Role::Tune || part_.role == Role::Second) {
        WriteTune(text, bar * kSteps, chords);
      } else {
        WriteGrid(text, bar * kSteps, chords);
      }
    }
  }

 private:
  float Time(int step) const {
    constexpr std::array kShares = {0.0f, 0.5f, 1.0f, 0.5f};  // of the shuffle, over a beat
    const float late =
        kShares[static_cast<std::size_t>(step) % 4] * song_.shuffle + (step % 2 != 0 ? song_.swing : 0);
    return (static_cast<float>(start_ + step) + late) * kSecondsPerStep;
  }

  // Players lean on the beats, and no two notes of theirs are quite alike.
  void Add(int step, int steps, int pitch, float level) {
    const float accent = step % 8 == 0 ? 1 : step % 4 == 0 ? 0.94f : step % 2 == 0 ? 0.88f : 0.8f;
    const float human = 1 - 0.03f * static_cast<float>((step * 7 + pitch * 3) % 5);
    const float force = level * accent * human;
    notes_.push_back({.time = Time(step),
                      .length = Time(step + steps) - Time(step),
                      .pitch = static_cast<float>(pitch),
                      .level = force,
                      .force = force});
  }

  void WriteTune(std::string_view bar, int step, const std::vector<Chord>& chords) {
    int steps = 0;
    for (const Tone& tone : ReadTune(bar, steps)) {
      const int at = step + tone.step;
      const Chord& chord = chords[static_cast<std::size_t>(at) / 8 % chords.size()];
      Add(at, tone.steps, part_.role == Role::Second ? Below(tone.pitch, chord) : tone.pitch, 1);
    }
    if (steps != kSteps) Reject(bar, "a bar has 16 steps");
  }

  void WriteGrid(std::string_view bar, int step, const std::vector<Chord>& chords) {
    std::string signs(bar);
    std::erase(signs, ' ');
    if (signs.size() != kSteps) Reject(bar, "a bar has 16 steps");
    for (std::size_t i = 0; i < kSteps; ++i) {
      if (signs[i] == '.' || signs[i] == '_') continue;
      std::size_t end = std::min(signs.find_first_not_of('_', i + 1), signs.size());
      const std::size_t half = static_cast<std::size_t>(step) / 8 + i / 8;
      // No chord rings on into another one.
      if (part_.role == Role::Strum && i < 8 && chords[half] != chords[half + 1])
        end = std::min(end, std::size_t{8});
      Strike(signs[i], step + static_cast<int>(i), static_cast<int>(end - i), chords[half],
             chords[(half + 1) % chords.size()]);
    }
  }

  void Strike(char sign, int step, int steps, const Chord& chord, const Chord& next) {
    const int lowest = static_cast<int>(part_.player->pitch);
    if (part_.role == Role::Walk) return Add(step, steps, WalkTone(chord, next, lowest, sign), 1);
    if (sign != 'X' && sign != 'x' && sign != 'o') Reject({&sign, 1}, "is not a strength");
    const float level = sign == 'X' ? 1 : sign == 'x' ? 0.75f : 0.45f;
    if (part_.role == Role::Beat) return Add(step, steps, lowest, level);
    last_ = Voicing(chord, lowest, last_);
    float late = 0;
    for (const int pitch : last_) {
      Add(step, steps, pitch, level);
      notes_.back().time += late;
      late += part_.player->strum;
    }
  }

  const Part& part_;
  const Song& song_;
  int start_;
  std::vector<Note>& notes_;
  std::vector<int> last_;
};

struct Line {
  const Player* player;
  std::vector<Note> notes;
};

float Pump(float depth, std::size_t sample) {
  if (depth == 0) return 1;
  constexpr std::size_t kBeat = kSampleRate / 2;
  const float time = static_cast<float>(sample % kBeat) / kSampleRate;
  return 1 - depth * std::exp(-time / 0.09f) * std::min(1.0f, time / 0.004f);
}

}  // namespace

std::vector<Tone> ReadTune(std::string_view bar, int& steps) {
  std::vector<Tone> tones;
  steps = 0;
  for (std::string_view word : Split(bar, ' ')) {
    int length = 0;
    for (; !word.empty() && IsDigit(word[0]); word.remove_prefix(1)) length = length * 10 + word[0] - '0';
    if (length == 0) length = 2;
    for (std::string_view note : Split(word, '+')) {
      if (note == "-") continue;
      const int name = TakeName(note);
      if (note.size() != 1 || !IsDigit(note[0])) Reject(bar, "a note ends in its octave");
      tones.push_back({steps, length, name + 12 * (note[0] - '0' + 1)});
    }
    steps += length;
  }
  return tones;
}

Sound Perform(const Song& song) {
  std::vector<Line> lines;
  int step = 0;
  for (const Section& section : song.sections) {
    const std::vector<Chord> chords = ReadChords(section.chords);
    for (const Part& part : section.parts) {
      auto line =
          std::find_if(lines.begin(), lines.end(), [&](const Line& l) { return l.player == part.player; });
      if (line == lines.end()) line = lines.insert(line, {part.player, {}});
      Scribe(part, song, step, line->notes).Write(chords);
    }
    step += static_cast<int>(chords.size()) * kSteps / 2;
  }

  const float seconds = static_cast<float>(step) * kSecondsPerStep;
  const auto size = static_cast<std::size_t>(seconds * kSampleRate);
  // Three steps, so that what comes back falls between the beats.
  constexpr auto kGap = static_cast<std::size_t>(3 * kSecondsPerStep * kSampleRate);
  constexpr glm::vec2 kLeft(1.3f, 0.4f), kRight(0.4f, 1.3f);
  Sound mix(size), walls(size), own;
  for (const Line& line : lines) {
    const Player& player = *line.player;
    own.assign(size, {});
    for (Note note : line.notes) {
      note.pan = player.pan;
      Play(own, player.instrument, note);
    }
    if (player.drive > 0) Amplify(own, player.drive);
    Loop(own, seconds);
    for (std::size_t i = 0; i < size; ++i) {
      glm::vec2 frame = own[i];
      if (player.repeat > 0) {
        frame += player.repeat * kLeft * own[(i + size - kGap) % size] +
                 player.repeat * player.repeat * kRight * own[(i + size - 2 * kGap) % size];
      }
      frame *= player.level * Pump(player.pump, i);
      mix[i] += frame;
      walls[i] += frame * player.echo;
    }
  }
  Sound echo = Echo(walls, kRoom);
  Loop(echo, seconds);
  for (std::size_t i = 0; i < size; ++i) mix[i] += echo[i];
  return mix;
}

}  // namespace art
