#!/usr/bin/env python3
"""players.py SONG.abc: makes the score of notes.py sound as if people played it (standard input to standard output).
Only recordings use this. Charts and the game's clock follow the written score, and so do drums and machines.
All other players are slightly early or late, stress the strong beats, and play in phrases. They stay close enough
together that each beat has one clear beginning, because the ball lands on it. The same score always sounds the same."""
import collections
import dataclasses
import itertools
import pathlib
import random
import re
import sys


@dataclasses.dataclass
class Hand:
    late: float     # milliseconds after the beat, at 120 beats per minute; slow sounds begin before it
    strum: float    # milliseconds from one note of a chord to the next
    weight: float   # how much stronger the first beat of a bar is, 0 to 1


KEYS, MALLETS, BELLOWS, GUITAR = Hand(0, 3, .04), Hand(.4, 3, .035), Hand(1.2, 1.5, .05), Hand(.8, 8, .045)
BASS, BOW, HARP = Hand(2, 0, .04), Hand(-2.8, 0, .035), Hand(0, 14, .03)
CHOIR, BREATH = Hand(-4, 0, .025), Hand(1.2, 0, .035)

# The sound font has its instruments in groups of eight. The music box plays exactly, because it is a machine.
FONT = [hand for hand in (KEYS, MALLETS, BELLOWS, GUITAR, BASS, BOW, CHOIR, BREATH, BREATH, BREATH, KEYS, KEYS, KEYS,
                          GUITAR, MALLETS, MALLETS) for _ in range(8)]
FONT[10], FONT[45], FONT[46] = None, MALLETS, HARP
BAND = {1: (KEYS, BELLOWS, GUITAR, BOW, KEYS), 2: (KEYS, GUITAR, MALLETS, MALLETS), 3: (KEYS,) * 4, 4: (MALLETS,),
        6: (BOW, BOW, KEYS), 8: (CHOIR, CHOIR), 9: (BASS, BASS, None, BASS)} | dict.fromkeys(range(13, 17), FONT)

text = pathlib.Path(sys.argv[1]).read_text()
over, under = map(int, re.search(r'M:(\d+)/(\d+)', text).groups())
beats = over * 4 / under  # quarter notes in a bar
room, *score = sys.stdin.read().splitlines()
beat = float(room.split()[3])
bar = beats * beat


def chance(*seed):
    """Returns a random number, always the same for a seed: usually near 0, a third of them beyond 1, none beyond 3.5."""
    dice = random.Random(' '.join(map(str, seed)))
    return (sum(dice.random() for _ in range(4)) - 2) * 3 ** .5


def wander(time, *seed):
    """Returns a random number that drifts from bar to bar, because nobody stays equally early or late for long."""
    number, fraction = divmod(time / bar, 1)
    return chance(*seed, number) * (1 - fraction) + chance(*seed, number + 1) * fraction


def stress(start, length):
    """Returns 1 on the first beat, down to -1 between beats. A note held across a beat is stressed like that beat."""
    at = round(start % bar / beat, 2) % beats
    if at % 1 and at % 1 + length / beat > 1.2:
        at = (at // 1 + 1) % beats
    return 1 if at == 0 else .5 if at == 2 and beats == 4 else -.1 if at % 1 == 0 else -.6 if at % .5 == 0 else -1


def phrases(chords):
    """Divides the chords into phrases. A rest ends a phrase, and none is longer than four bars."""
    phrase = []
    for chord in chords:
        if phrase:
            since = chord[0][1] - phrase[0][0][1]
            silence = chord[0][1] - max(start + length for _, start, length, *_ in phrase[-1])
            if since > 3.99 * bar or silence > .9 * beat and since > .99 * bar:
                yield phrase
                phrase = []
        phrase.append(chord)
    yield phrase


def play(channel, chords):
    rises = [(after[0][1], after[0][4] - before[0][4]) for before, after in itertools.pairwise(chords)]
    rises = [(time, rise) for time, rise in rises if rise > 0]
    for chord in chords:  # players who get louder start a bar earlier
        ahead = [(time - chord[0][1], rise) for time, rise in rises if 0 < time - chord[0][1] < bar]
        for note in chord:
            note[4] += sum(rise * (1 - seconds / bar) / 2 for seconds, rise in ahead)
    for phrase in phrases(chords):
        begin, end = phrase[0][0][1], max(phrase[-1][0][1], phrase[0][0][1] + beat)
        middle = sum(chord[-1][3] for chord in phrase) / len(phrase)
        for chord in phrase:
            shape(channel, chord, (chord[0][1] - begin) / (end - begin), middle)


def shape(channel, chord, progress, middle):
    """Shifts a chord and changes its volume. Phrases get louder for three fifths of their length, high notes are louder
    than low ones, and loud notes come earlier. `progress` says where in its phrase the chord is, 0 to 1, and `middle` is
    the average key of the phrase."""
    _, start, length, _, velocity, *_, program = chord[0]
    hand = BAND[channel][program]
    slope = progress / .6 if progress < .6 else (1 - progress) / .4
    arch = slope * (2 - slope) - .6
    height = max(-10, min(10, chord[-1][3] - middle))
    strength = .95 + hand.weight * stress(start, length) + .12 * arch + .005 * height
    strength += .025 * wander(start, channel, 'strength')
    late = hand.late * beat / .5 + .6 * chance(channel, program) + 1.4 * wander(start, channel) - 1.6 * arch
    late += .8 * chance(channel, start)
    strum = hand.strum * (1.4 - velocity / 160)
    if hand is GUITAR and stress(start, 0) < -.5:
        strum = -strum  # upwards between the beats
    for string, note in enumerate(chord):
        note[1] = max(0, start + (late + strum * (string - (len(chord) - 1) / 2)) / 1000)
        note[4] = round(min(121, velocity * strength) + 1.7 * chance(channel, start, note[3]), 1)


notes = [[int(number[1:]), float(start), float(length), *map(int, rest)]
         for number, start, length, *rest in (line.split() for line in score if line[0] == 'i')]
voices = collections.defaultdict(list)
for note in notes:
    if note[0] in BAND and BAND[note[0]][note[-1]]:
        voices[note[0]].append(note)
for channel, played in voices.items():
    played.sort(key=lambda note: (note[1], note[3]))
    play(channel, [list(chord) for _, chord in itertools.groupby(played, key=lambda note: note[1])])

print(room)
for number, start, length, *rest in notes:
    print(f'i{number} {start:.4f} {length:.4f}', *rest)
print('e')
