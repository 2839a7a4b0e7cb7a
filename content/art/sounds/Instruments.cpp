#include "content/art/sounds/Instruments.h"

namespace art {

const Instrument kWhistle = {
    {.level = 0.8f, .attack = 0.025f, .decay = 0.3f, .sustain = 0.8f, .bend = -0.6f, .vibrato = 0.12f},
    {.shape = Shape::Triangle,
     .level = 0.3f,
     .attack = 0.02f,
     .sustain = 0.6f,
     .vibrato = 0.12f,
     .bright = 5},
    {.shape = Shape::Noise,
     .level = 0.12f,
     .attack = 0.01f,
     .decay = 0.05f,
     .sustain = 0.25f,
     .resonance = 6},
};

const Instrument kFlute = {
    {.attack = 0.05f, .decay = 0.5f, .sustain = 0.8f, .release = 0.12f, .vibrato = 0.16f},
    {.level = 0.22f, .interval = 12, .attack = 0.07f, .sustain = 0.7f, .release = 0.1f, .vibrato = 0.16f},
    {.level = 0.07f, .interval = 19, .attack = 0.04f, .sustain = 0.5f, .release = 0.1f, .vibrato = 0.16f},
    {.shape = Shape::Noise, .level = 0.16f, .interval = 12, .attack = 0.02f, .sustain = 0.3f, .resonance = 3},
};

const Instrument kToyPiano = {
    {.decay = 0.35f, .release = 0.25f, .metal = 0.9f, .ratio = 4, .metalTime = 0.08f},
    {.shape = Shape::Triangle, .level = 0.4f, .decay = 0.5f, .release = 0.25f, .players = 2, .detune = 0.06f},
};

const Instrument kLead = {
    {.shape = Shape::Pulse,
     .level = 0.5f,
     .attack = 0.006f,
     .decay = 0.25f,
     .sustain = 0.6f,
     .bend = -1,
     .vibrato = 0.1f,
     .bright = 5,
     .flash = 1,
     .width = 0.35f},
    {.shape = Shape::Saw,
     .level = 0.4f,
     .attack = 0.006f,
     .decay = 0.25f,
     .sustain = 0.6f,
     .vibrato = 0.1f,
     .bright = 4,
     .flash = 1,
     .players = 2,
     .detune = 0.09f},
};

const Instrument kBrass = {
    {.shape = Shape::Saw,
     .attack = 0.018f,
     .decay = 0.2f,
     .sustain = 0.65f,
     .release = 0.08f,
     .bend = -0.5f,
     .bright = 6,
     .flash = -1.5f,  // lips take a moment to bring out the overtones
     .flashTime = 0.035f,
     .players = 3,
     .detune = 0.1f},
};

const Instrument kSaxophone = {
    {.shape = Shape::Saw,
     .attack = 0.02f,
     .decay = 0.3f,
     .sustain = 0.7f,
     .release = 0.07f,
     .bend = -1.2f,
     .bendTime = 0.04f,
     .vibrato = 0.2f,
     .bright = 7,
     .flash = -1,
     .flashTime = 0.04f,
     .mouth = 0.55f},
    {.shape = Shape::Pulse,
     .level = 0.25f,
     .attack = 0.02f,
     .decay = 0.3f,
     .sustain = 0.7f,
     .bend = -1.2f,
     .bendTime = 0.04f,
     .vibrato = 0.2f,
     .bright = 4,
     .width = 0.4f},
    {.shape = Shape::Noise, .level = 0.12f, .interval = 19, .attack = 0.01f, .decay = 0.05f, .sustain = 0.3f},
};

// One thin wire, struck with a fingernail.
const Instrument kTwang = {
    {.shape = Shape::Pluck, .decay = 0.3f, .release = 0.08f, .bright = 24},
    {.shape = Shape::Pulse, .level = 0.18f, .attack = 0.001f, .decay = 0.09f, .bright = 12, .width = 0.12f},
};

const Instrument kChildren = {
    {.shape = Shape::Saw,
     .attack = 0.035f,
     .decay = 0.4f,
     .sustain = 0.75f,
     .release = 0.12f,
     .bend = -0.8f,
     .bendTime = 0.05f,
     .vibrato = 0.14f,
     .mouth = 0.9f,
     .players = 5,
     .detune = 0.14f},
    {.shape = Shape::Noise, .level = 0.1f, .interval = 19, .attack = 0.03f, .sustain = 0.4f, .release = 0.1f},
};

const Instrument kShout = {
    {.shape = Shape::Saw,
     .attack = 0.02f,
     .decay = 0.16f,
     .release = 0.15f,
     .bend = -5,
     .bendTime = 0.05f,
     .mouth = 0.6f,
     .smile = 1,
     .closes = true,
     .players = 6,
     .detune = 2.6f},
    {.shape = Shape::Noise,
     .level = 0.35f,
     .interval = 17,
     .attack = 0.01f,
     .decay = 0.1f,
     .release = 0.1f,
     .players = 2},
};

const Instrument kGlockenspiel = {
    {.decay = 0.45f, .release = 0.5f, .metal = 0.5f, .ratio = 2.76f, .metalTime = 0.06f},
    {.level = 0.15f, .interval = 24, .decay = 0.12f, .release = 0.2f},
};

const Instrument kVibraphone = {
    {.level = 0.85f, .decay = 0.9f, .release = 0.6f},
    {.level = 0.35f, .interval = 0.09f, .decay = 0.9f, .release = 0.6f},  // its fans make it tremble
    {.level = 0.25f, .interval = 24, .decay = 0.18f, .release = 0.3f},
};

const Instrument kMarimba = {
    {.decay = 0.16f, .release = 0.25f},
    {.level = 0.35f, .interval = 24, .decay = 0.04f, .release = 0.1f},
    {.shape = Shape::Noise, .level = 0.25f, .interval = 12, .attack = 0.001f, .decay = 0.008f},
};

// The pan's second and third tones ring up after the stroke.
const Instrument kSteelDrum = {
    {.decay = 0.28f, .release = 0.2f, .metal = 0.7f, .ratio = 2, .metalTime = 0.05f},
    {.level = 0.55f, .interval = 12.03f, .attack = 0.012f, .decay = 0.26f, .release = 0.2f},
    {.level = 0.2f, .interval = 19.06f, .attack = 0.02f, .decay = 0.16f, .release = 0.15f},
    {.level = 0.14f, .interval = 28, .attack = 0.001f, .decay = 0.03f},
};

const Instrument kUkulele = {
    {.shape = Shape::Pluck, .decay = 0.35f, .release = 0.1f, .bright = 10},
};

const Instrument kGuitar = {
    {.shape = Shape::Pluck, .decay = 0.8f, .release = 0.12f, .bright = 7},
    {.level = 0.2f, .decay = 0.25f, .release = 0.12f},
};

const Instrument kStringSection = {
    {.shape = Shape::Saw,
     .attack = 0.12f,
     .decay = 1,
     .sustain = 0.8f,
     .release = 0.3f,
     .bright = 5,
     .players = 4,
     .detune = 0.1f},
};

const Instrument kClavinet = {
    {.shape = Shape::Pulse,
     .attack = 0.001f,
     .decay = 0.14f,
     .release = 0.03f,
     .bright = 4,
     .flash = 1.5f,
     .flashTime = 0.05f,
     .width = 0.2f},
    {.shape = Shape::Pluck, .level = 0.6f, .decay = 0.2f, .release = 0.03f, .bright = 8},
};

const Instrument kPiano = {
    {.shape = Shape::Saw,
     .level = 0.7f,
     .attack = 0.002f,
     .decay = 0.6f,
     .release = 0.1f,
     .bright = 3.5f,
     .flash = 1.6f},
    {.shape = Shape::Saw,
     .level = 0.4f,
     .attack = 0.002f,
     .decay = 0.6f,
     .release = 0.1f,
     .bright = 3.5f,
     .flash = 1.6f,
     .players = 2,
     .detune = 0.05f},
    {.level = 0.4f, .decay = 0.8f, .release = 0.1f},
    {.shape = Shape::Noise, .level = 0.2f, .interval = 28, .attack = 0.001f, .decay = 0.008f},
};

const Instrument kOrgan = {
    {.attack = 0.005f, .sustain = 1, .release = 0.025f, .vibrato = 0.07f},
    {.level = 0.7f, .interval = 12, .attack = 0.005f, .sustain = 1, .release = 0.025f, .vibrato = 0.07f},
    {.level = 0.45f, .interval = 19.02f, .attack = 0.005f, .sustain = 1, .release = 0.025f, .vibrato = 0.07f},
    {.level = 0.5f, .interval = 24, .attack = 0.002f, .decay = 0.07f, .sustain = 0.3f, .release = 0.025f},
};

const Instrument kSuperSaw = {
    {.shape = Shape::Saw,
     .attack = 0.004f,
     .decay = 0.3f,
     .sustain = 0.75f,
     .release = 0.1f,
     .bright = 9,
     .flash = 1,
     .players = 5,
     .detune = 0.16f},
};

// A synthesiser's short notes, bright for a moment only.
const Instrument kSparks = {
    {.shape = Shape::Saw,
     .level = 0.8f,
     .attack = 0.001f,
     .decay = 0.16f,
     .release = 0.12f,
     .bright = 1.5f,
     .flash = 3,
     .flashTime = 0.05f},
    {.shape = Shape::Saw,
     .level = 0.5f,
     .attack = 0.001f,
     .decay = 0.16f,
     .release = 0.12f,
     .bright = 1.5f,
     .flash = 3,
     .flashTime = 0.05f,
     .players = 2,
     .detune = 0.08f},
};

// Phones play nothing of a bass but its overtones, so each has a string that is rich in them.
const Instrument kPopBass = {
    {.level = 0.7f, .attack = 0.004f, .decay = 0.3f, .sustain = 0.7f},
    {.shape = Shape::Saw,
     .level = 0.5f,
     .attack = 0.004f,
     .decay = 0.25f,
     .sustain = 0.5f,
     .bright = 14,
     .flash = 1.5f,
     .flashTime = 0.08f},
    {.shape = Shape::Pluck, .level = 0.9f, .decay = 0.5f, .bright = 12},
};

const Instrument kUprightBass = {
    {.attack = 0.006f, .decay = 0.5f, .sustain = 0.2f, .release = 0.08f, .bend = -0.4f},
    {.shape = Shape::Triangle,
     .level = 0.6f,
     .attack = 0.004f,
     .decay = 0.3f,
     .sustain = 0.15f,
     .release = 0.08f,
     .bright = 5,
     .flash = 1},
    {.shape = Shape::Pluck, .level = 0.9f, .decay = 0.6f, .release = 0.08f, .bright = 10},
    {.shape = Shape::Noise, .level = 0.25f, .interval = 24, .decay = 0.012f},
};

const Instrument kSlapBass = {
    {.level = 0.8f, .attack = 0.002f, .decay = 0.22f, .sustain = 0.4f, .release = 0.03f},
    {.shape = Shape::Saw,
     .level = 0.7f,
     .attack = 0.002f,
     .decay = 0.18f,
     .sustain = 0.35f,
     .release = 0.03f,
     .bright = 8,
     .flash = 3,
     .flashTime = 0.08f},
    {.shape = Shape::Pluck, .level = 0.8f, .decay = 0.3f, .release = 0.03f, .bright = 16},
};

const Instrument kKick = {
    {.attack = 0.001f, .decay = 0.12f, .release = 0.15f, .bend = 32, .bendTime = 0.016f},
    // Phones play nothing of the rest. It falls, or each beat would sound a note that fits no chord.
    {.level = 0.8f, .interval = 29, .attack = 0.001f, .decay = 0.022f, .bend = 19, .bendTime = 0.012f},
    {.shape = Shape::Noise, .level = 0.3f, .interval = 58, .attack = 0.001f, .decay = 0.006f},
};

const Instrument kSnare = {
    {.level = 0.6f, .attack = 0.001f, .decay = 0.06f, .bend = 7, .bendTime = 0.02f},
    {.shape = Shape::Noise,
     .level = 0.9f,
     .interval = 42,
     .attack = 0.001f,
     .decay = 0.09f,
     .release = 0.12f,
     .resonance = 0.5f},
    {.shape = Shape::Noise,
     .level = 0.5f,
     .interval = 60,
     .attack = 0.001f,
     .decay = 0.05f,
     .resonance = 0.7f},
};

// Hands never meet at quite the same moment.
const Instrument kClap = {
    {.shape = Shape::Noise, .level = 0.6f, .attack = 0.001f, .decay = 0.006f, .resonance = 1.2f},
    {.shape = Shape::Noise,
     .level = 0.7f,
     .delay = 0.011f,
     .attack = 0.001f,
     .decay = 0.006f,
     .resonance = 1.2f},
    {.shape = Shape::Noise,
     .delay = 0.021f,
     .attack = 0.001f,
     .decay = 0.06f,
     .release = 0.1f,
     .resonance = 1.2f},
};

const Instrument kTom = {
    {.attack = 0.001f, .decay = 0.14f, .release = 0.15f, .bend = 9, .bendTime = 0.03f},
    {.shape = Shape::Noise, .level = 0.2f, .interval = 36, .attack = 0.001f, .decay = 0.015f},
};

const Instrument kConga = {
    {.attack = 0.001f, .decay = 0.1f, .release = 0.1f, .bend = 2.5f, .bendTime = 0.02f},
    {.level = 0.3f, .interval = 19, .attack = 0.001f, .decay = 0.03f},
    {.shape = Shape::Noise, .level = 0.45f, .interval = 30, .attack = 0.001f, .decay = 0.012f},
};

const Instrument kRim = {
    {.shape = Shape::Triangle, .attack = 0.001f, .decay = 0.014f, .metal = 1, .ratio = 1.5f},
    {.shape = Shape::Noise, .level = 0.5f, .interval = 5, .attack = 0.001f, .decay = 0.01f, .resonance = 3},
};

const Instrument kHat = {{.shape = Shape::Noise, .attack = 0.001f, .decay = 0.022f, .resonance = 0.9f}};
const Instrument kOpenHat = {{.shape = Shape::Noise, .attack = 0.001f, .decay = 0.09f, .resonance = 0.9f}};
const Instrument kShaker = {{.shape = Shape::Noise, .attack = 0.025f, .decay = 0.035f, .resonance = 1.2f}};

// Its jingles meet a moment after the hand.
const Instrument kTambourine = {
    {.shape = Shape::Noise, .level = 0.6f, .attack = 0.001f, .decay = 0.02f, .resonance = 2},
    {.shape = Shape::Noise, .interval = 6, .delay = 0.012f, .attack = 0.003f, .decay = 0.06f, .resonance = 3},
};

const Instrument kRiser = {
    {.shape = Shape::Noise,
     .attack = 1.9f,
     .sustain = 1,
     .release = 0.04f,
     .bend = -30,
     .bendTime = 0.9f,
     .resonance = 1.5f,
     .players = 2,
     .detune = 3},
};

const Instrument kCymbal = {
    {.shape = Shape::Noise,
     .attack = 0.001f,
     .decay = 0.5f,
     .release = 1.6f,
     .resonance = 0.6f,
     .players = 2},
};

const Instrument kCowbell = {
    {.shape = Shape::Pulse, .level = 0.5f, .attack = 0.001f, .decay = 0.06f, .bright = 3},
    {.shape = Shape::Pulse, .level = 0.5f, .interval = 7, .attack = 0.001f, .decay = 0.06f, .bright = 3},
};

}  // namespace art
