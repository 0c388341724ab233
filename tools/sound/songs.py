#!/usr/bin/env python3
"""songs.py SONGS.txt SCORES CHARTS OUT.txt: fills empty cells in the table of songs. From a song's score and road, it
works out the tempo, the time of the first landing, and how many diamonds a full run can earn."""
import pathlib
import re
import sys

table, scores, charts, out = map(pathlib.Path, sys.argv[1:])
DIAMONDS = '6'  # a block across the road with four diamonds, worth two each


def fill(song):
    if (score := scores / f'{song["Note"]}.abc').exists():
        notes = [line.split('\t') for line in (charts / f'{song["Note"]}.txt').read_text().splitlines()[2:]]
        song['BPM'] = song['BPM'] or re.search(r'Q:1/4=(\d+)', score.read_text())[1]
        song['FirstBPM'] = song['FirstBPM'] or f'{int(notes[0][1]) / 1000}'
        song['Reward'] = song['Reward'] or f'{300 + 8 * sum(note[4] == DIAMONDS for note in notes)}'
    return '\t'.join(song.values())


about, head, *rows = table.read_text().splitlines()
songs = [fill(dict(zip(head.split('\t'), row.split('\t')))) for row in rows]
out.write_text('\n'.join((about, head, *songs)) + '\n')
