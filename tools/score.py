"""Reads the notes of a sound and writes them as MIDI, for tools/sounds."""
import itertools
import math
import random
import re
import struct

INSTRUMENTS = {
    "piano": 0, "electric piano": 4, "celesta": 8, "glockenspiel": 9, "music box": 10, "vibraphone": 11, "marimba": 12,
    "xylophone": 13, "bells": 14, "dulcimer": 15, "accordion": 21, "guitar": 24, "steel guitar": 25, "muted guitar": 28,
    "double bass": 32, "bass": 33, "slap bass": 36, "synth bass": 38, "cello": 42, "tremolo": 44, "pizzicato": 45,
    "harp": 46, "timpani": 47, "strings": 48, "slow strings": 49, "choir": 52, "voice": 53, "orchestra hit": 55,
    "trumpet": 56, "trombone": 57, "tuba": 58, "muted trumpet": 59, "horn": 60, "brass": 61, "oboe": 68, "bassoon": 70,
    "clarinet": 71, "piccolo": 72, "flute": 73, "recorder": 74, "pan flute": 75, "whistle": 78, "ocarina": 79,
    "square": 80, "warm pad": 89, "crystal": 98, "kalimba": 108, "tinkle": 112, "wood block": 115, "taiko": 116,
    "tom": 117, "reverse cymbal": 119, "bird": 123}
DRUMS = {
    "kick": 36, "stick": 37, "snare": 38, "clap": 39, "low tom": 43, "hat": 42, "pedal hat": 44, "open hat": 46,
    "middle tom": 47, "crash": 49, "high tom": 50, "ride": 51, "tambourine": 54, "splash": 55, "cowbell": 56,
    "high bongo": 60, "low bongo": 61, "high conga": 63, "low conga": 64, "cabasa": 69, "maracas": 70, "claves": 75,
    "high block": 76, "low block": 77, "triangle": 81, "shaker": 82}
DRUM_CHANNEL, SECOND = 9, 9600  # ticks
CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
          "6": (0, 4, 7, 9), "m6": (0, 3, 7, 9), "add9": (0, 2, 4, 7), "sus2": (0, 2, 7), "sus4": (0, 5, 7),
          "dim": (0, 3, 6), "5": (0, 7)}
SEMITONES = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}
SHIFTS = {"": 0, "#": 1, "b": -1}


class Fault(Exception):
    pass


def bars_of(line):
    return (line if isinstance(line, str) else " | ".join(line)).split("|")


def timed(line, bars):
    """Its notes with start and end, in bars, again and again until so many are full."""
    own = bars_of(line)
    if bars % len(own):
        raise Fault(f"{len(own)} bars don't fill {bars}: {line}")
    notes = []
    for number, bar in enumerate(own * (bars // len(own))):
        words = bar.split()
        for i, word in enumerate(words):
            end = number + (i + 1) / len(words)
            if word == "." and notes:
                notes[-1][1] = end
            else:
                notes.append([number + i / len(words), end, word])
    return notes


def pitch(name):
    found = re.fullmatch(r"([a-g])([#b]?)(\d)", name)
    if not found:
        raise Fault(f"{name} is no note")
    return 12 + 12 * int(found[3]) + SEMITONES[found[1]] + SHIFTS[found[2]]


def chord_of(name):
    """Its notes, bass and fifth, all in the lowest octave."""
    found = re.fullmatch(r"([A-G])([#b]?)([^/]*)(?:/([A-G])([#b]?))?", name)
    if not found or found[3] not in CHORDS:
        raise Fault(f"{name} is no chord")
    root = SEMITONES[found[1].lower()] + SHIFTS[found[2]]
    bass = SEMITONES[found[4].lower()] + SHIFTS[found[5]] if found[4] else root
    return {(root + step) % 12 for step in CHORDS[found[3]]}, bass % 12, (root + 7) % 12


def pitches(word, chord, voice):
    """What is played at a word of a line."""
    if voice["instrument"] in DRUMS:
        return [DRUMS[voice["instrument"]]]
    found = []
    for name in word.split("+"):
        if name in ("r", "q") or name.isdigit():
            notes, bass, fifth = chord
            wanted = {"r": {bass}, "q": {fifth}}.get(name, notes)
            lowest = pitch(voice["lowest"])
            near = [each for each in range(lowest, 128) if each % 12 in wanted]
            found.append(near[int(name) - 1 if name.isdigit() else 0])
        else:
            found.append(pitch(name))
    return found


def parts_of(sound):
    """In the order in which they are played, each with all its notes."""
    if "parts" not in sound:
        return [sound]
    whole = {}
    for name, part in sound["parts"].items():
        like = whole[part["like"]] if "like" in part else {}
        whole[name] = {**like, **part, "notes": {**like.get("notes", {}), **part.get("notes", {})}}
    return [whole[name] for name in sound["play"].split()]


def voice_of(sound, name):
    usual = {"instrument": name, "volume": 100, "side": 0, "room": 40, "lowest": "c4"}
    return {**usual, **sound.get("voices", {}).get(name, {})}


def played(sound):
    """Each note: voice, start and end in bars, pitch, loudness. And how many bars there are."""
    notes, begin = [], 0
    for part in parts_of(sound):
        chords, lines = part.get("chords", "C"), part["notes"]
        bars = max(len(bars_of(line)) for line in [chords, *lines.values()])
        chords = timed(chords, bars)
        for name, line in lines.items():
            for start, end, word in timed(line, bars):
                if word == "-":
                    continue
                chord = next(chord for since, _, chord in reversed(chords) if since <= start + 1e-6)
                loudness = 90 + 22 * word.count("!") - 28 * word.count("?")
                notes += [(name, begin + start, begin + end, each, loudness)
                          for each in pitches(word.strip("!?"), chord_of(chord), voice_of(sound, name))]
        begin += bars
    return notes, begin


def swung(time, sound):
    """The second half of each beat comes later."""
    beats = sound.get("beats", 4)
    beat, within = divmod(time * beats + 1e-9, 1)
    late = sound.get("swing", 0.5)
    return (beat + (within * 2 * late if within < 0.5 else late + (within - 0.5) * 2 * (1 - late))) / beats


def number(value):  # as the format writes it: seven bits a byte, all but the last one marked
    marked = [value & 127]
    while value := value >> 7:
        marked.insert(0, value & 127 | 128)
    return bytes(marked)


def expressed(sound, notes):
    """A longer piece breathes: a tune swells as it rises, beats weigh more than what lies between, and nobody is quite
    in time. How late a note comes is the same each time round, else a loop's joint would be heard."""
    if "parts" not in sound:
        return [(*note, 0) for note in notes]
    hand, heights, beats = random.Random(1), {}, sound.get("beats", 4)
    for voice, _, _, each, _ in notes:
        heights.setdefault(voice, []).append(each)
    middles = {voice: sum(heard) / len(heard) for voice, heard in heights.items()}
    told = []
    for voice, start, end, each, loudness in notes:
        swell = 0 if voice_of(sound, voice)["instrument"] in DRUMS else max(-9, min(9, each - middles[voice]))
        beat = start * beats
        weight = 6 if abs(start - round(start)) < 1e-6 else 0 if abs(beat - round(beat)) < 1e-6 else -7
        late = hand.uniform(0, 0.012) if start > 0 else 0  # seconds
        told.append((voice, start, end, each, loudness + swell + weight, late))
    return told


def midi(name, sound, until):
    """Its notes, again and again for so many seconds."""
    notes, bars = played(sound)
    hand = random.Random(name)  # nobody plays two notes alike
    free = [channel for channel in range(16) if channel != DRUM_CHANNEL]
    channels, events = {}, []
    for voice in dict.fromkeys(note[0] for note in notes):
        told = voice_of(sound, voice)
        drum = told["instrument"] in DRUMS
        channel = channels[voice] = DRUM_CHANNEL if drum else free.pop(0)
        if not drum:
            events.append((0, 0, bytes([0xC0 | channel, INSTRUMENTS[told["instrument"]]])))
        controls = {7: 100 if drum else told["volume"], 10: round(64 + 63 * told["side"]), 91: told["room"]}
        events += [(0, 0, bytes([0xB0 | channel, control, value])) for control, value in controls.items()]
    times = range(math.ceil(until / sound["length"]))
    for again, (voice, start, end, each, loudness, late) in itertools.product(times, expressed(sound, notes)):
        channel = channels[voice]
        share = voice_of(sound, voice)["volume"] / 100 if channel == DRUM_CHANNEL else 1  # the drums have one volume
        loudness = max(1, min(127, round((loudness + hand.randint(-5, 5)) * share)))
        on, off = (round((swung(time, sound) / bars + again) * sound["length"] * SECOND) for time in (start, end))
        on += round(late * SECOND)  # only its begin: a late end would cut off the next note of this pitch
        if on < until * SECOND:
            events += [(on, 2, bytes([0x90 | channel, each, loudness])),
                       (off - 20, 1, bytes([0x80 | channel, each, 0]))]
    track, now = b"\0\xff\x51\3" + struct.pack(">I", 1_000_000)[1:], 0
    for tick, _, event in sorted(events):
        track += number(tick - now) + event
        now = tick
    track += b"\0\xff\x2f\0"
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, SECOND) + b"MTrk" + struct.pack(">I", len(track)) + track
