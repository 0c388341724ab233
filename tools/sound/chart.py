#!/usr/bin/env python3
"""chart.py ARRANGEMENT.txt SCORE.abc NORMAL.txt HARD.txt: the road of a song, from its score.
An arrangement names the voices that lead in each stretch of bars and the places (bar:beat) of special blocks.
What stands after a + belongs to the hard chart alone."""
import bisect
import dataclasses
import pathlib
import re
import subprocess
import sys
import tempfile

DRUMS = {'kick': (60,), 'snare': (62,), 'clap': (64,), 'rim': (65,), 'hat': (67, 69), 'toms': (72, 74, 76), 'crash': (77,)}
PLAIN, WIDE, MOVING, DIAMONDS, TRAPS, HEAD, BODY, TAIL, QUICK, BROAD = 0, 3, 4, 6, 7, 9, 10, 11, 16, 17
KINDS = {'wide': WIDE, 'diamonds': DIAMONDS, 'moving': MOVING, 'traps': TRAPS, 'rail': HEAD, 'star': None}

ROAD_SPEED, HALF_ROAD, SWING = 17, 5.2, 2.3
CLOSEST = 0.15       # seconds between two landings
ADDED = 0.19         # the same for what a second voice adds
FIRST = 1.0          # seconds that the player has before the first one
WIDTH = {False: 0.8, True: 0.95}    # how much of the road the tune uses, normal and hard
STEP = {False: 3.5, True: 5}        # sideways, units in an eighth: calm songs are gentle, quick ones lively


@dataclasses.dataclass
class Note:
    start: float
    height: float        # in its voice, from -1 low to 1 high
    added: bool = False  # said by a second voice, between the notes of the tune
    kind: int = PLAIN
    star: bool = False
    tail: float = 0      # where a rail ends
    x: float = 0


def fail(text):
    sys.exit(f'{sys.argv[1]}: {text}')


def read_score(path):
    """Every voice as (start, key), and the length of beat and bar."""
    text = pathlib.Path(path).read_text()
    beat = 60 / float(re.search(r'Q:1/4=(\d+)', text)[1])
    over, under = map(int, re.search(r'M:(\d+)/(\d+)', text).groups())
    channels = dict(re.findall(r'^V:(\w+).*\n%%MIDI channel (\d+)', text, re.M))
    with tempfile.NamedTemporaryFile(suffix='.mid') as midi:
        subprocess.run(['abc2midi', path, '-o', midi.name], capture_output=True, check=True)
        lines = subprocess.run([sys.executable, pathlib.Path(__file__).with_name('notes.py'), midi.name],
                               capture_output=True, text=True, check=True).stdout.splitlines()
    rows = [(int(i[1:]), float(start), int(key))
            for i, start, _, key, *_ in (line.split() for line in lines if re.match(r'i\d+ .* .* .* .* ', line))]
    voices = {name: [(start, key) for i, start, key in rows if i == int(channel)]
              for name, channel in channels.items() if channel not in ('10', '12')}
    voices |= {name: [(start, key) for i, start, key in rows if i - 100 in keys]
               for name, keys in DRUMS.items()}
    return voices, beat, beat * over * 4 / under


def read_arrangement(path, voices):
    """Sections (first bar, last bar, voices, voices added in the hard chart) and places by kind."""
    sections, places = [], []
    for line in pathlib.Path(path).read_text().splitlines():
        words = line.split('#')[0].replace('+', ' + ').split()
        if not words:
            continue
        head, always, hard = words[0], words[1:], []
        if '+' in always:
            at = always.index('+')
            always, hard = always[:at], always[at + 1:]
        if bars := re.fullmatch(r'(\d+)-(\d+)', head):
            for name in always + hard:
                name.strip('<>') in voices or fail(f'no voice is called {name}; there are {" ".join(voices)}')
            sections.append((int(bars[1]), int(bars[2]), always, hard))
        elif head in KINDS:
            for place in always + hard:
                found = re.fullmatch(r'(\d+):([\d.]+)', place) or fail(f'{place} is no place; write bar:beat, like 12:3')
                places.append((head, place, int(found[1]), float(found[2]), place not in always))
        else:
            fail(f'{head} is neither a stretch of bars nor one of {" ".join(KINDS)}')
    return sections, places


def free(notes, start, gap):
    """Is there room for a landing, also beside the rails?"""
    return all(abs(start - note.start) >= gap - .001 and not note.start < start < note.tail + gap - .001 for note in notes)


def heard(voices, name, begin, end):
    """The notes of a voice in a section; of a chord the highest. Their heights span the road, or the side named by < or >."""
    tops = {}
    for start, key in voices[name.strip('<>')]:
        if begin - .01 <= start < end - .01:
            tops[round(start, 2)] = max((start, key), tops.get(round(start, 2), (start, 0)), key=lambda note: note[1])
    keys = sorted(key for _, key in tops.values())
    if not keys:
        return []
    low, high = keys[len(keys) // 20], keys[-1 - len(keys) // 20]
    span = max(high - low, 7) / 2
    part, side = (.5, -.5 if '<' in name else .5) if name[-1] in '<>' else (1, 0)
    return [Note(start, side + part * max(-1, min(1, (key - (low + high) / 2) / span))) for start, key in tops.values()]


def place_notes(hard, voices, beat, bar, sections, places):
    notes = []

    def weak(note):
        beats = round(note.start / beat, 2)
        return (beats % 1 > 0) + (beats % .5 > 0)

    def add(found, gap, added):
        for note in sorted(found, key=weak):
            if note.start >= FIRST and free(notes, note.start, gap):
                note.added = added
                bisect.insort(notes, note, key=lambda other: other.start)

    def when(place):
        return (place[2] - 1) * bar + (place[3] - 1) * beat

    spans = [((first - 1) * bar, last * bar, always, extra) for first, last, always, extra in sections]
    for begin, end, always, _ in spans:
        for name in always:
            add(heard(voices, name, begin, end), CLOSEST if hard else beat / 2 - .01, False)

    for place in places:
        if place[0] == 'rail' and (hard or not place[4]):
            at = next((n for n, note in enumerate(notes) if abs(note.start - when(place)) < .03), None)
            if at is None or at + 1 == len(notes) or notes[at + 1].start - notes[at].start < .55:
                fail(f'no note is held at {place[1]}')
            notes[at].kind, notes[at].tail = HEAD, notes.pop(at + 1).start

    # A strong beat that the tune leaves out belongs to the band.
    everything = sorted({round(start, 4) for voice in voices.values() for start, _ in voice})
    strong = bar / 2 if round(bar / beat) % 2 == 0 else bar
    last = notes[-1].tail or notes[-1].start
    band = [Note(start, 0) for start in everything if start < last and abs(start / strong - round(start / strong)) * strong < .01]
    add(band, beat * .9, True)
    if hard:
        for begin, end, _, extra in spans:
            for name in extra:
                add([note for note in heard(voices, name, begin, end) if note.start < last], ADDED, True)

    for kind, text, *_, only_hard in places:
        if kind != 'rail' and (hard or not only_hard):
            at = when((kind, text, *_))
            note = min(notes, key=lambda other: abs(other.start - at))
            if abs(note.start - at) > .03:
                fail(f'nothing lands at {text}' + ', where a rail ends' * any(abs(other.tail - at) < .03 for other in notes))
            if kind == 'star':
                note.star = True
            else:
                note.kind = KINDS[kind]
    notes[-1].star = True
    for before, note, after in zip([None] + notes, notes, notes[1:]):
        if note.kind == PLAIN:
            if before and note.start - (before.tail or before.start) <= .25:
                note.kind = QUICK
            elif after.start - note.start >= 1.9 * beat:
                note.kind = BROAD
    return notes


def steer(notes, beat, hard):
    """The road follows the tune; what lies between its notes lies between them on the road, too."""
    tune = [note for note in notes if not note.added]
    for note in notes:
        if note.added:
            at = bisect.bisect(tune, note.start, key=lambda other: other.start)
            left, right = tune[max(at - 1, 0)], tune[min(at, len(tune) - 1)]
            part = (note.start - left.start) / (right.start - left.start) if right is not left else 0
            note.x = left.height + (right.height - left.height) * part + note.height * .4
        else:
            note.x = note.height
        note.x = max(-1, min(1, note.x)) * WIDTH[hard] * HALF_ROAD
    centred = (WIDE, DIAMONDS, MOVING)
    for note in notes:
        if note.kind in centred or note.kind == TRAPS and abs(note.x) < 1.3:
            note.x = 0

    def pull(note, other):
        if note.kind not in centred:
            first, second = sorted((note, other), key=lambda each: each.start)
            reach = STEP[hard] * 2 / beat * (second.start - (first.tail or first.start)) - (SWING if other.kind == MOVING else 0)
            note.x = max(other.x - max(reach, 0), min(other.x + max(reach, 0), note.x))

    for before, note in zip(notes, notes[1:]):
        pull(note, before)
    for note, after in reversed(list(zip(notes, notes[1:]))):
        pull(note, after)


def write(path, title, notes, beat, hard):
    rows = []

    def row(note, start, kind, item='', trap=''):
        line = round((note.x / HALF_ROAD + 1) * 256)
        # the game mirrors hard charts
        rows.append((500 - line if hard else line, round(start * 1000), round(note.tail * 1000) if kind == HEAD else 0,
                     item, kind, trap))

    for note in notes:
        trap = ('2-1' if note.x == 0 else '1-1' if note.x < 0 else '0-1') if note.kind == TRAPS else ''
        row(note, note.start, note.kind, 'Star' if note.star else '', trap)
        if note.kind == HEAD:
            # head and tail are 0.3 s of road together; the pieces between them share the rest
            length = note.tail - note.start - .3
            pieces = max(1, round(length / beat))
            for piece in range(pieces):
                row(note, note.start + .15 + length * (piece + .5) / pieces, BODY)
            row(note, note.tail, TAIL)
    header = 'Line', 'StartTime', 'EndTime', 'Item', 'IsHit', 'Gunbolt'
    pathlib.Path(path).write_text('\n'.join([title, '\t'.join(header), *('\t'.join(map(str, cells)) for cells in rows), '']))


def main():
    arrangement, score, *outputs = sys.argv[1:]
    voices, beat, bar = read_score(score)
    sections, places = read_arrangement(arrangement, voices)
    title = re.search(r'T:(.*)', pathlib.Path(score).read_text())[1]
    for hard, output in zip((False, True), outputs):
        notes = place_notes(hard, voices, beat, bar, sections, places)
        steer(notes, beat, hard)
        write(output, f'{title}, {"hard" if hard else "normal"}', notes, beat, hard)


main()
