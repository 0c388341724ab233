#!/usr/bin/env python3
"""chart.py ARRANGEMENT.txt SCORE.abc NORMAL.txt HARD.txt: the road of a song, from its score.
assets/charts/README.md tells how an arrangement is written."""
import bisect
import dataclasses
import math
import pathlib
import re
import subprocess
import sys
import tempfile

DRUMS = {'kick': (60,), 'snare': (62,), 'clap': (64,), 'rim': (65,), 'hat': (67, 69), 'toms': (72, 74, 76), 'crash': (77,)}
RULES = (pathlib.Path(__file__).parents[2] / 'src/data/BlockRules.h').read_text()
BLOCKS = {name: int(number) for name, number in re.findall(r'^    (\w+) = (\d+),$', RULES, re.M)}
PLAIN, SPIRAL, WIDE, MOVING, TILTED, DIAMONDS, TRAPS, HEAD, BODY, TAIL, CARRIER, WALL, QUICK, BROAD = map(
    BLOCKS.get, ('Default', 'Spiral', 'Long', 'Sliding', 'Tilted', 'LongDiamonds', 'SideTraps', 'LongHead', 'LongBody',
                 'LongTail', 'Carrier', 'Wall', 'Half', 'SmallLong'))
KINDS = {'star': None} | {word: BLOCKS[name] for name, word in re.findall(r'BlockType::(\w+),\s+\.word = "(\w+)"', RULES)}
CENTRED = WIDE, DIAMONDS, MOVING, SPIRAL, CARRIER, WALL

HALF_ROAD, SWING = 5.2, 2.3     # units to the edge, and how far a moving block slides
LEAN = 4                        # how far aside tilted blocks stand
FIRST = 1.0                     # seconds that the player has before the first landing
CLOSEST, ADDED = 0.15, 0.19     # seconds between two landings, and where a second voice joins in
WIDTH = {False: 0.8, True: 0.95}    # how much of the road the tune uses, in the normal and in the hard chart
STEP = {False: 3.5, True: 5}        # units sideways in an eighth: so calm songs are gentle and quick ones lively


@dataclasses.dataclass
class Section:
    begin: float
    end: float
    tune: list[str]
    added: list[str]


@dataclasses.dataclass
class Place:
    kind: str
    text: str
    time: float
    hard: bool
    line: int


@dataclasses.dataclass
class Note:
    start: float
    height: float        # in its voice, from -1 low to 1 high
    added: bool = False  # not of the tune
    kind: int = PLAIN
    star: bool = False
    tail: float = 0      # where a rail ends
    x: float = 0

    @property
    def end(self):
        return self.tail or self.start


def fail(line, text):
    sys.exit(f'{sys.argv[1]}:{line}: error: {text}')


def read_score(path):
    """Every voice as (start, key), and the length of beat and bar."""
    text = pathlib.Path(path).read_text()
    beat = 60 / float(re.search(r'Q:1/4=(\d+)', text)[1])
    over, under = map(int, re.search(r'M:(\d+)/(\d+)', text).groups())
    with tempfile.NamedTemporaryFile(suffix='.mid') as midi:
        subprocess.run(['abc2midi', path, '-o', midi.name], capture_output=True, check=True)
        score = subprocess.run([sys.executable, pathlib.Path(__file__).with_name('notes.py'), midi.name],
                               capture_output=True, text=True, check=True).stdout
    notes = [(int(instrument), float(start), int(key))
             for instrument, start, key in re.findall(r'^i(\d+) (\S+) \S+ (\d+) \d+ \d+ ', score, re.M)]
    instruments = {name: (int(channel),) for name, channel in re.findall(r'^V:(\w+).*\n%%MIDI channel (\d+)', text, re.M)}
    instruments |= {name: [100 + key for key in keys] for name, keys in DRUMS.items()}
    voices = {name: [(start, key) for instrument, start, key in notes if instrument in played]
              for name, played in instruments.items()}
    return voices, beat, beat * over * 4 / under


def read_arrangement(path, voices, beat, bar):
    sections, places = [], []
    for number, line in enumerate(pathlib.Path(path).read_text().splitlines(), 1):
        always, _, hard = line.split('#')[0].partition('+')
        head, *always = always.split() or ['']
        hard = hard.split()
        if bars := re.fullmatch(r'(\d+)-(\d+)', head):
            for name in always + hard:
                if not voices.get(name.strip('<>')):
                    fail(number, f'no voice {name}; there are {" ".join(name for name, notes in voices.items() if notes)}')
            sections.append(Section((int(bars[1]) - 1) * bar, int(bars[2]) * bar, always, hard))
        elif head in KINDS:
            for n, text in enumerate(always + hard):
                at = re.fullmatch(r'(\d+):(\d+\.?\d*)', text) or fail(number, f'{text} is no place; write bar:beat, like 12:3')
                time = (int(at[1]) - 1) * bar + (float(at[2]) - 1) * beat
                places.append(Place(head, text, time, n >= len(always), number))
        elif head:
            fail(number, f'{head} is neither a stretch of bars nor one of {" ".join(KINDS)}')
    return sections, places


def hear(voices, name, section):
    """The notes of a voice; of a chord the highest. Their heights span the road, or the half that < or > names."""
    tops = {}
    for start, key in voices[name.strip('<>')]:
        if section.begin - .01 <= start < section.end - .01:
            tops[round(start, 2)] = max(tops.get(round(start, 2), (0, 0)), (key, start))
    keys = sorted(key for key, _ in tops.values())
    if not keys:
        return []
    low, high = keys[len(keys) // 20], keys[-1 - len(keys) // 20]
    part, side = {'<': (.5, -.5), '>': (.5, .5)}.get(name[-1], (1, 0))
    heights = {key: max(-1, min(1, (2 * key - low - high) / max(high - low, 7))) for key in keys}
    return [Note(start, side + part * heights[key]) for key, start in tops.values()]


def choose_notes(hard, voices, beat, bar, sections, places):
    notes = []

    def weakness(note):
        beats = round(note.start / beat, 2)
        return (beats % 1 > 0) + (beats % .5 > 0)

    def add(found, gap, added=True):
        for note in sorted(found, key=weakness):
            if note.start >= FIRST and all(note.start <= other.start - gap or note.start >= other.end + gap for other in notes):
                note.added = added
                bisect.insort(notes, note, key=lambda other: other.start)

    for section in sections:
        for name in section.tune:
            add(hear(voices, name, section), CLOSEST - .001 if hard else beat / 2 - .01, added=False)

    if not notes:
        fail(1, 'nobody leads; write bars and voices, like 1-4 hook')

    places = [place for place in places if hard or not place.hard]
    for place in places:
        if place.kind == 'rail':
            at = next((n for n, note in enumerate(notes) if abs(note.start - place.time) < .03), len(notes))
            if at + 1 >= len(notes) or notes[at + 1].start - notes[at].start < .55:
                fail(place.line, f'no note is held at {place.text}')
            notes[at].kind, notes[at].tail = HEAD, notes.pop(at + 1).start

    for place in places:
        if place.kind in ('spiral', 'carry'):  # they last a bar; behind a spiral there is time for a hop
            note = min(notes, key=lambda note: abs(note.start - place.time))
            note.tail = note.start + bar * math.ceil(1 / bar)
            free = note.tail + .3 if place.kind == 'spiral' else note.tail - .1
            notes = [other for other in notes if not note.start < other.start < free]

    # A strong beat that the tune leaves out belongs to the band.
    last = notes[-1].end
    strong = bar / 2 if round(bar / beat) % 2 == 0 else bar
    starts = {round(start, 4) for voice in voices.values() for start, _ in voice if start < last}
    add([Note(start, 0) for start in sorted(starts) if abs(start / strong - round(start / strong)) * strong < .01], beat * .9)
    if hard:
        for section in sections:
            for name in section.added:
                add([note for note in hear(voices, name, section) if notes[0].start < note.start < last], ADDED)

    for place in places:
        note = min(notes, key=lambda note: abs(note.start - place.time))
        if abs(note.start - place.time) > .03:
            on_rail = any(note.start < place.time < note.tail + .03 for note in notes)
            fail(place.line, f'nothing lands at {place.text}' + ', a rail goes on there' * on_rail)
        if place.kind == 'star':
            note.star = True
        else:
            note.kind = KINDS[place.kind]
            if note.kind == CARRIER:
                notes[notes.index(note) + 1].kind = WALL
    notes[-1].star = True
    if sum(note.star for note in notes) != 3:
        fail(1, 'a song has two stars; the third lies on the last note')

    for before, note, after in zip([None] + notes, notes, notes[1:]):
        if note.kind == PLAIN and before and note.start - before.end <= .25:
            note.kind = QUICK
        elif note.kind == PLAIN and after.start - note.start >= 1.9 * beat:
            note.kind = BROAD
    return notes


def sweep(tune, bar):
    """A tone that keeps repeating would leave the finger idle: the road swings to and fro instead, in two bars."""
    alike = []
    for note in tune + [None]:
        if note and alike and abs(note.height - alike[0].height) < .05:
            alike.append(note)
            continue
        if len(alike) > 4:
            middle, begin = alike[0].height / 2, alike[0].start
            for other in alike:
                other.height = middle + math.sin((other.start - begin) / bar * math.pi) / 2
        alike = [note]


def steer(notes, beat, bar, hard):
    """The road follows the tune; what lies between its notes lies between them on the road, too."""
    tune = [note for note in notes if not note.added]
    sweep(tune, bar)
    for note in notes:
        height = note.height
        if note.added:
            at = bisect.bisect(tune, note.start, key=lambda other: other.start)
            left, right = tune[max(at - 1, 0)], tune[min(at, len(tune) - 1)]
            way = (note.start - left.start) / (right.start - left.start) if right is not left else 0
            height = left.height + (right.height - left.height) * way + note.height * .4
        note.x = max(-1, min(1, height)) * WIDTH[hard] * HALF_ROAD
        if note.kind in CENTRED or note.kind == TRAPS and abs(note.x) < 1.3:
            note.x = 0
        if note.kind == TILTED:  # from one side to the other; the ball finds them by itself
            note.x = LEAN * (-1) ** [other for other in notes if other.kind == TILTED].index(note)
    notes[0].x = 0  # before the waiting ball

    def pull(note, other, seconds):
        if note.kind not in CENTRED and note.kind != TILTED:
            reach = max(0, STEP[hard] * seconds / (beat / 2) - SWING * (other.kind == MOVING))
            note.x = max(other.x - reach, min(other.x + reach, note.x))

    pairs = list(zip(notes, notes[1:]))
    for before, note in pairs:
        pull(note, before, note.start - before.end)
    for note, after in reversed(pairs):
        pull(note, after, after.start - note.end)


def write(path, title, notes, beat, hard):
    rows = [title, '\t'.join(('Line', 'StartTime', 'EndTime', 'Item', 'IsHit', 'Gunbolt'))]

    def row(note, start, kind, end=0, item='', traps=''):
        line = round((note.x / HALF_ROAD + 1) * 256)
        if hard:
            line = 500 - line  # the game mirrors hard charts
        rows.append('\t'.join(map(str, (line, round(start * 1000), round(end * 1000), item, kind, traps))))

    for note in notes:
        traps = '2-1' if note.x == 0 else '1-1' if note.x < 0 else '0-1'
        row(note, note.start, note.kind, note.tail, 'Star' if note.star else '', traps if note.kind == TRAPS else '')
        if note.kind == HEAD:
            # Head and tail take 0.3 s of the road; the pieces between them share the rest.
            length = note.tail - note.start - .3
            pieces = max(1, round(length / beat))
            for piece in range(pieces):
                row(note, note.start + .15 + length * (piece + .5) / pieces, BODY)
            row(note, note.tail, TAIL)
    pathlib.Path(path).write_text('\n'.join(rows) + '\n')


def main():
    arrangement, score, normal, hard = sys.argv[1:]
    voices, beat, bar = read_score(score)
    sections, places = read_arrangement(arrangement, voices, beat, bar)
    title = re.search(r'T:(.*)', pathlib.Path(score).read_text())[1]
    for is_hard, path in (False, normal), (True, hard):
        notes = choose_notes(is_hard, voices, beat, bar, sections, places)
        steer(notes, beat, bar, is_hard)
        write(path, f'{title}, {"hard" if is_hard else "normal"}', notes, beat, is_hard)


main()
