#!/usr/bin/env python3
"""songs.py SONGS.txt SCORES CHARTS OUT.txt: fills the cells that are empty in the table of songs, from score and road of
each: its tempo, when the ball first lands, and the diamonds that a run to the end can bring."""
import pathlib
import re
import sys

table, scores, charts, out = map(pathlib.Path, sys.argv[1:])
DIAMONDS = '6'  # the block across the road that has some, four of two each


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
