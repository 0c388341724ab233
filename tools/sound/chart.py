#!/usr/bin/env python3
"""chart.py ARRANGEMENT.txt SCORE.abc NORMAL.txt HARD.txt: makes the normal and the hard chart of a song from its score.
assets/charts/README.md explains how to write an arrangement."""
import bisect
import collections
import dataclasses
import math
import pathlib
import re
import subprocess
import sys
import tempfile
import typing

DRUMS = {'kick': (60,), 'snare': (62,), 'clap': (64,), 'rim': (65,), 'hat': (67, 69), 'toms': (72, 74, 76), 'crash': (77,)}
TABLE = (pathlib.Path(__file__).parents[2] / 'assets/charts/blocks.tsv').read_text()
BLOCKS = {word: int(number) for number, word in re.findall(r'^(\d+)\t(.+)$', TABLE, re.M)}
PLAIN, SPIRAL, WIDE, MOVING, TILTED, DIAMONDS, TRAPS, HEAD, BODY, TAIL, CARRIER, WALL, QUICK, BROAD = map(BLOCKS.get, (
    '(plain)', 'spiral', 'wide', 'moving', 'tilted', 'diamonds', 'traps', 'rail', '(body)', '(tail)', 'carry', '(wall)',
    '(quick)', '(broad)'))
KINDS = {'star': None, 'weather': None} | BLOCKS
CENTRED = WIDE, DIAMONDS, MOVING, SPIRAL, CARRIER, WALL

HALF_ROAD = 5.2                 # units from the middle to the edge
LEAN = 4                        # units between the middle and a tilted block
FIRST = 1.0                     # earliest landing, in seconds
CLOSEST, ADDED = 0.15, 0.17     # shortest hop in seconds, and the same for a second voice
APART = 0.25                    # shortest hop of the tune in normal charts, in seconds; eighths may be shorter
EARLY = 0.32                    # shortest hop of the tune in the first half of WARM_UP (normal charts), in seconds
BREATH, QUICK_ONES = 0.22, 3    # after three blocks with hops shorter than this, a normal chart leaves out a weak block
WIDTH = {False: 0.8, True: 0.95}    # fraction of the road that the tune uses; True is the hard chart
STEP = {False: 3.5, True: 9}        # units sideways per eighth at most, so that slow songs are gentle and fast ones lively
FASTEST = {False: 15, True: 24}     # units sideways per second at most
HURRY = {False: 3.3, True: 8}       # units sideways per second that cost as much as being one unit away from the tune
WARM_UP = 20                        # seconds until the normal chart reaches full difficulty
STEEPER = 0.55, 2.5             # difficulty of a "steeper" road at its beginning and end; 1 is normal
MISSED, OUTSIDE = 3.3, 3.4      # units at which a finger misses a block, and x of a block that a finger in the middle misses
RESTS = 4                       # blocks in a row that a finger may hit without moving
OFF_MIDDLE = {False: 1 / 3, True: 1}    # how much a block counts for RESTS if the finger is one unit off the middle


@dataclasses.dataclass
class Section:
    begin: float
    end: float
    tune: list[str]   # voices that the road follows
    added: list[str]  # voices that fill the gaps in the hard chart


@dataclasses.dataclass
class Place:
    kind: str
    text: str
    time: float
    hard: bool     # only in the hard chart
    line: int      # where the arrangement names this place, for error messages
    end: float = 0


@dataclasses.dataclass
class Note:
    start: float
    height: float        # its pitch within its voice, from -1 (low) to 1 (high)
    added: bool = False  # doesn't belong to the tune
    kind: int = PLAIN
    star: bool = False
    weather: bool = False
    tail: float = 0      # end of a rail, spiral or carrier, in seconds
    x: float = 0

    @property
    def end(self):
        return self.tail or self.start


def fail(line, text):
    sys.exit(f'{sys.argv[1]}:{line}: error: {text}')


def read_score(path):
    """Returns every voice as a list of (start, key), and the lengths of a beat and a bar. Times are in seconds."""
    text = pathlib.Path(path).read_text()
    if text.startswith('\ufeff'):  # abc2midi can't read it
        sys.exit(f'{path}:1: error: save this file as UTF-8 without BOM')
    beat = 60 / float(re.search(r'Q:1/4=(\d+)', text)[1])
    over, under = map(int, re.search(r'M:(\d+)/(\d+)', text).groups())
    with tempfile.NamedTemporaryFile(suffix='.mid') as midi:
        output = subprocess.run(['abc2midi', path, '-o', midi.name], capture_output=True, text=True, errors='replace',
                                check=True).stdout
        if fault := re.search(r'(?:Warning|Error) in line-char (\d+)-\d+ : (.*)', output):
            sys.exit(f'{path}:{fault[1]}: error: {fault[2]}')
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
    sections, places, gentle, steeper = [], [], 0, False
    for number, line in enumerate(pathlib.Path(path).read_text('utf-8-sig').splitlines(), 1):
        always, _, hard = line.split('#')[0].partition('+')
        head, *always = always.split() or ['']
        hard = hard.split()
        if bars := re.fullmatch(r'(\d+)-(\d+)', head):
            for name in always + hard:
                if not voices.get(name.strip('<>')):
                    fail(number, f'no voice is called {name}; try {" ".join(name for name, notes in voices.items() if notes)}')
            sections.append(Section((int(bars[1]) - 1) * bar, int(bars[2]) * bar, always, hard))
        elif gentle_bars := re.fullmatch(r'gentle 1-(\d+)', f'{head} {" ".join(always)}'):
            gentle = int(gentle_bars[1]) * bar
        elif head == 'steeper':
            steeper = True
        elif head in KINDS:
            for n, text in enumerate(always + hard):
                if not re.fullmatch(r'\d+:\d+\.?\d*(-\d+:\d+\.?\d*)?', text):
                    fail(number, f'{text} isn\'t a place; write bar:beat, like 12:3')
                times = [(int(at) - 1) * bar + (float(of) - 1) * beat for at, of in re.findall(r'(\d+):([\d.]+)', text)]
                places.append(Place(head, text, times[0], n >= len(always), number, *times[1:]))
        elif head:
            fail(number, f'{head} is neither a range of bars nor one of {" ".join(filter(str.isalpha, KINDS))}')
    return sections, places, gentle, steeper


def top_notes(voices, name, section):
    """Returns the notes of a voice in a section, only the highest of each chord. Their heights span the whole road, or one
    half of it for < and >. They are measured over the whole song, so that a tune returns to the same lanes."""
    tops = {}
    for start, key in voices[name.strip('<>')]:
        tops[round(start, 2)] = max(tops.get(round(start, 2), (0, 0)), (key, start))
    keys = sorted(key for key, _ in tops.values())
    low, high = keys[len(keys) // 20], keys[-1 - len(keys) // 20]
    part, side = {'<': (.5, -.5), '>': (.5, .5)}.get(name[-1], (1, 0))
    heights = {key: max(-1, min(1, (2 * key - low - high) / max(high - low, 7))) for key in keys}
    return [Note(start, side + part * heights[key]) for key, start in tops.values()
            if section.begin - .01 <= start < section.end - .01]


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
            tune = top_notes(voices, name, section)
            early = [] if hard else [note for note in tune if note.start < WARM_UP / 2]
            add(early, EARLY, added=False)
            add(tune[len(early):], CLOSEST - .001 if hard else min(beat / 2, APART) - .01, added=False)

    if not notes:
        fail(1, 'the tune is missing; write bars and voices, like 1-4 hook')

    places = [place for place in places if place.kind != 'light' and (hard or not place.hard)]
    for place in places:
        if place.kind == 'rail':
            at = next((n for n, note in enumerate(notes) if abs(note.start - place.time) < .03), len(notes))
            if at + 1 >= len(notes) or notes[at + 1].start - notes[at].start < .55:
                fail(place.line, f'there is no long note at {place.text}')
            notes[at].kind, notes[at].tail = HEAD, notes.pop(at + 1).start

    for place in places:
        # Both last a bar (at least 1 s) unless the arrangement sets an end. After a spiral, there is time for a hop.
        if place.kind in ('spiral', 'carry'):
            note = min(notes, key=lambda note: abs(note.start - place.time))
            if abs(note.start - place.time) > .03:
                fail(place.line, f'the tune has no note at {place.text}')
            note.tail = place.end or note.start + bar * math.ceil(1 / bar)
            free = note.tail + .3 if place.kind == 'spiral' else note.tail - .1
            notes = [other for other in notes if not note.start < other.start < free]

    # Where the tune leaves out a strong beat, other voices fill it.
    last = notes[-1].end
    strong = bar / 2 if round(bar / beat) % 2 == 0 else bar
    starts = {round(start, 4) for voice in voices.values() for start, _ in voice if start < last}
    on_beat = [start for start in sorted(starts) if abs(start / strong - round(start / strong)) * strong < .01]
    add([Note(start, 0) for start in on_beat], min(beat * .9, .25))
    if hard:
        for section in sections:
            for name in section.added:
                add([note for note in top_notes(voices, name, section) if notes[0].start < note.start < last], ADDED)

    for place in places:
        note = min(notes, key=lambda note: abs(note.start - place.time))
        if abs(note.start - place.time) > .03:
            on_rail = any(note.start < place.time < note.tail + .03 for note in notes)
            fail(place.line, f'there is no block at {place.text}' + ', only a rail' * on_rail)
        if place.kind == 'star' and note.kind == KINDS['spiral']:
            fail(place.line, f'the ball can\'t collect a star on the spiral at {place.text}')
        if KINDS[place.kind] is None:
            setattr(note, place.kind, True)
        elif note.kind not in (PLAIN, KINDS[place.kind]):
            fail(place.line, f'there is already another block at {place.text}')
        else:
            note.kind = KINDS[place.kind]
    for place in places:
        if place.kind == 'carry':
            wall = notes[bisect.bisect(notes, place.time + .03, key=lambda note: note.start)]
            if wall.kind != PLAIN or wall.star:
                fail(place.line, f'the block after {place.text} becomes a wall and can\'t be anything else')
            wall.kind = WALL
    stars = sum(note.star for note in notes)
    if stars not in (0, 2):
        fail(1, 'a song needs two stars; the third is always on the last note')
    notes[-1].star = stars > 0

    if not hard:
        notes = leave_out_weak_notes(notes, weakness)
    for before, note, after in zip([None] + notes, notes, notes[1:]):
        if note.kind == PLAIN and before and note.start - before.end <= .25:
            note.kind = QUICK
        elif note.kind == PLAIN and after.start - note.start >= 1.9 * beat:
            note.kind = BROAD
    return notes


def leave_out_weak_notes(notes, weakness):
    """Leaves out weak notes after several quick ones, to give the finger a rest."""
    kept, row = [], 1
    for note in notes:
        row = row + 1 if kept and note.kind != TILTED and note.start - kept[-1].end < BREATH else 1
        if row > QUICK_ONES and note.kind == PLAIN and weakness(note) and not note.star and not note.weather:
            row = 0
        else:
            kept.append(note)
    return kept


def sweep(tune, bar):
    """Where a note keeps repeating, makes the road swing from side to side every two bars. Otherwise the finger could rest."""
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


def pieces(note, beat):
    """Returns when the ball reaches the pieces of a rail. Head and tail take 0.15 s each, and the others share the rest."""
    if note.kind != HEAD:
        return []
    length = note.tail - note.start - .3
    count = max(1, round(length / beat))
    return [note.start + .15 + length * (piece + .5) / count for piece in range(count)] + [note.tail]


def slide(notes, beat):
    """Works out where moving blocks are when the ball lands. They slide 2.3 units to each side, at 2 units per second,
    from the moment they appear, nine blocks ahead of the ball."""
    laid = []
    for note in notes:
        if note.kind == MOVING:
            distance = ((note.start - (laid[-9] if len(laid) > 8 else 0)) * 2 + 2.3) % 9.2  # there and back
            note.x = min(distance, 9.2 - distance) - 2.3
        laid += [note.end if note.kind == SPIRAL else note.start, *pieces(note, beat)]


def place_blocks(notes, beat, bar, hard, gentle, steeper):
    """Places the blocks. The road follows the tune, and other notes are placed between those of the tune."""
    tune = [note for note in notes if not note.added]
    sweep(tune, bar)
    for note in notes:
        height = note.height
        if note.added:
            at = bisect.bisect(tune, note.start, key=lambda other: other.start)
            left, right = tune[max(at - 1, 0)], tune[min(at, len(tune) - 1)]
            fraction = (note.start - left.start) / (right.start - left.start) if right is not left else 0
            height = left.height + (right.height - left.height) * fraction + note.height * .4
        note.x = max(-1, min(1, height)) * WIDTH[hard] * HALF_ROAD / (2 if note.start < gentle else 1)
        if note.kind in CENTRED:
            note.x = 0
        if note.kind == TILTED:  # tilted blocks alternate sides, and the ball finds them by itself
            note.x = LEAN * (-1) ** [other for other in notes if other.kind == TILTED].index(note)
    notes[0].x = 0  # in front of the waiting ball
    slide(notes, beat)

    force_steering(notes, beat, bar, hard, gentle, steeper)
    align_repeats(notes, bar)
    force_steering(notes, beat, bar, hard, gentle, steeper)


def align_repeats(notes, bar):
    """Puts the blocks of a bar that repeats note for note where they were the first time."""
    bars, known = collections.defaultdict(list), {}
    for note in notes:
        bars[int((note.start + .01) / bar)].append(note)
    for number, played in bars.items():
        shape = tuple((round(note.start - number * bar, 1), round(note.height, 1)) for note in played)
        for note, x in zip(played, known.setdefault(shape, [note.x for note in played])):
            if note.kind not in CENTRED and note.kind != TILTED:
                note.x = x


class Road(typing.NamedTuple):
    cost: float
    x: float            # position of its last block
    fingers: tuple      # places where a finger could rest, and how many blocks it would hit there
    before: typing.Any  # the same road, one block shorter


def force_steering(notes, beat, bar, hard, gentle, steeper):
    """Moves blocks so that a resting finger soon misses one, whether it rests where the ball last landed or near the
    middle. Of all such roads that a finger can follow, it takes the one closest to the tune, with large steps on strong
    beats."""
    roads = [Road(0, 0, ((0, 0),), None)]
    edge = WIDTH[hard] * HALF_ROAD
    for before, note in zip([None] + notes, notes):
        seconds = max(.1, note.start - (before.end if before else 0))
        step = note.x - (before.x if before else 0)
        warm, hurry = 1 if hard else min(1, .6 + .4 * note.start / WARM_UP), HURRY[hard]
        if steeper:
            warm = STEEPER[0] + (STEEPER[1] - STEEPER[0]) * note.start / notes[-1].start
            hurry *= warm
        if before and before.kind == TILTED:  # players can't steer before the ball lands on a tilted block
            warm *= .7
        reach = min(STEP[hard] / (beat / 2), FASTEST[hard]) * seconds * warm
        weakness = sum((note.start + .01) % grid > .02 for grid in (bar, bar / 2, beat))
        wide = note.kind in (WIDE, DIAMONDS)
        steered = note.kind not in (SPIRAL, TILTED)

        def places(road):
            if note is notes[0] or note.kind in CENTRED or not steered:
                return {note.x}
            wanted = note.x, road.x + step, -OUTSIDE, OUTSIDE
            within = {max(-edge, min(edge, road.x + reach, x), road.x - reach) for x in wanted}
            return {0 if note.kind == TRAPS and abs(x) < 1.3 else x for x in within}

        def rest(road, x):
            if not steered or note.start < gentle:
                return (0, 0), (x, 0)
            if note.kind == WALL:
                return road.fingers
            fingers = {finger: met + (OFF_MIDDLE[hard] if finger in (-1, 1) else 1) for finger, met in road.fingers
                       if wide or -MISSED < x - finger < MISSED}
            return *fingers.items(), *[(new, 0) for new in {x, 0, -1, 1} if new not in fingers]

        found = {}
        for road in roads:
            for x in places(road):
                distance, fingers = abs(x - road.x), rest(road, x)
                cost = road.cost + (x - note.x) ** 2 + (x - road.x - step) ** 2 / 2 + (distance / seconds / hurry) ** 2
                cost += 1000 * (max([met for _, met in fingers]) > RESTS + .1)
                if steered:
                    cost += 8 * weakness * (distance > MISSED) + 100 * max(0, distance - reach)
                key = round(x, 1), frozenset([(round(finger), met) for finger, met in fingers])
                if key not in found or cost < found[key].cost:
                    found[key] = Road(cost, x, fingers, road)
        # Roads that have just taken a large step cost more than those that still have to. So keep the best roads for
        # each number of blocks hit at rest, and hardly any that are already too easy.
        alike = collections.defaultdict(list)
        for road in sorted(found.values(), key=lambda road: road.cost):
            alike[int(max(met for _, met in road.fingers) + .1)].append(road)
        roads = [road for met, some in alike.items() for road in some[:10 if met <= RESTS else 1]]

    road = min(roads, key=lambda road: road.cost)
    for note in reversed(notes):
        note.x, road = road.x, road.before


def hang_lights(notes, places):
    """Adds the lights, which hang in the air between two blocks."""
    for place in places:
        at = bisect.bisect(notes, place.time, key=lambda note: note.start)
        if place.kind == 'light':
            left, right = notes[at - 1:at + 1]
            fraction = (place.time - left.start) / (right.start - left.start)
            notes.insert(at, Note(place.time, 0, kind=KINDS['light'], x=left.x + (right.x - left.x) * fraction))


def write(path, title, notes, beat, hard):
    rows = [title, '\t'.join(('Line', 'StartTime', 'EndTime', 'Item', 'IsHit', 'Gunbolt', 'Event'))]

    def row(note, start, kind, end=0, item='', traps='', weather=''):
        line = 256 if note.kind == MOVING else round((note.x / HALF_ROAD + 1) * 256)
        if hard:
            line = 500 - line  # the game mirrors hard charts
        rows.append('\t'.join(map(str, (line, round(start * 1000), round(end * 1000), item, kind, traps, weather))))

    for note in notes:
        traps = '' if note.kind != TRAPS else '2-1' if note.x == 0 else '1-1' if note.x < 0 else '0-1'
        row(note, note.start, note.kind, note.tail, 'Star' * note.star, traps, '1' * note.weather)
        for time in pieces(note, beat):
            row(note, time, TAIL if time == note.tail else BODY)
    pathlib.Path(path).write_text('\n'.join(rows) + '\n')


def main():
    arrangement, score, normal, hard = sys.argv[1:]
    voices, beat, bar = read_score(score)
    sections, places, gentle, steeper = read_arrangement(arrangement, voices, beat, bar)
    title = re.search(r'T:(.*)', pathlib.Path(score).read_text())[1]
    for is_hard, path in (False, normal), (True, hard):
        notes = choose_notes(is_hard, voices, beat, bar, sections, places)
        place_blocks(notes, beat, bar, is_hard, 0 if is_hard else gentle, steeper)
        hang_lights(notes, [place for place in places if is_hard or not place.hard])
        write(path, f'{title}, {"hard" if is_hard else "normal"}', notes, beat, is_hard)


main()
