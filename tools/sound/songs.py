#!/usr/bin/env python3
"""songs.py SONGS.txt SCORES CHARTS OUT.txt: fills empty cells in the table of songs. From a song's score and road, it
works out the tempo, the time of the first landing, and how many diamonds a full run can earn."""
import pathlib
import re
import sys

table, scores, charts, out = map(pathlib.Path, sys.argv[1:])
DIAMONDS = '6'  # a block across the road with four diamonds, worth two each


def fill(song, line):
    def fail(text):
        sys.exit(f'{table}:{line}: error: {text}')

    if missing := [column for column in ('Name', 'Note', 'BPM', 'FirstBPM', 'Reward') if column not in song]:
        fail(f'the column {missing[0]} is missing. Are all cells separated by tabs?')
    if (score := scores / f'{song["Note"]}.abc').exists():
        if not (chart := charts / f'{song["Note"]}.txt').exists():
            fail(f'{song["Name"]} has no road; write assets/charts/{chart.name}')
        notes = [line.split('\t') for line in chart.read_text().splitlines()[2:]]
        song['BPM'] = song['BPM'] or re.search(r'Q:1/4=(\d+)', score.read_text())[1]
        song['FirstBPM'] = song['FirstBPM'] or f'{int(notes[0][1]) / 1000}'
        song['Reward'] = song['Reward'] or f'{300 + 8 * sum(note[4] == DIAMONDS for note in notes)}'
    return '\t'.join(song.values())


about, *rows = table.read_text().splitlines()  # the first row, which names the columns, stays as it is
songs = [fill(dict(zip(rows[0].split('\t'), row.split('\t'))), line) if row else ''
         for line, row in enumerate(rows, 2)]
out.write_text('\n'.join((about, *songs)) + '\n')
