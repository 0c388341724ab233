#!/usr/bin/env bash
# render.sh SONG.abc OUT          a song, played by the band, at -14 LUFS
# render.sh effects.orc NAME OUT  one sound effect, as loud as all others; NAME-2 is its second take
# OUT is .flac or .wav.
set -euo pipefail
here=$(cd "$(dirname "$0")" && pwd) work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT

play() { # ORCHESTRA SCORE OPTIONS…
    csound -d -m0 -f -W -o "$work/raw.wav" "${@:3}" "$1" "$2" >"$work/log" 2>&1 || { cat "$work/log" >&2; return 1; }
}

# Measure with one filter, bring the figure that it prints under NAME to LEVEL, keep true peaks below -1.5 dB.
finish() { # OUT FILTER NAME LEVEL FROM SECONDS
    local found gain
    found=$(ffmpeg -hide_banner -nostats -i "$work/raw.wav" -af "$2" -f null - 2>&1 | sed -n "s/.*$3: *\(-[0-9.]*\).*/\1/p" | tail -n 1)
    gain=$(awk "BEGIN { print $4 - ($found) }")
    ffmpeg -v error -y -ss "$5" -t "$6" -i "$work/raw.wav" -sample_fmt s16 -map_metadata -1 -fflags +bitexact \
        -af "volume=${gain}dB,aresample=176400,alimiter=limit=0.78:level=0:attack=4:release=60:latency=1,aresample=44100" "$1"
}

# What is newer than all that it is made of stays as it is, wherever the whole folder has been moved.
is_new() { # OUT SOURCES…
    local out=$1 source
    for source in "${@:2}" "$0"; do [[ $out -nt $source ]] || return 1; done
}

if [[ $1 == *.orc ]]; then
    is_new "$3" "$1" && exit
    echo "i \"${2%-*}\" 0 0.01" >"$work/score"
    play "$1" "$work/score" --omacro:TAKE="$([[ $2 == *-* ]] && echo "${2#*-}" || echo 0)"
    # the loudest tenth of a second, as the ear weighs it: low tones hardly count
    finish "$3" 'apad=pad_dur=0.2,highpass=f=400:p=1,highpass=f=150:p=1,astats=length=0.1' 'RMS peak dB' -23.6 0 4
else
    is_new "$2" "$1" "$(dirname "$1")/band.orc" "$here"/{notes,players}.py && exit
    abc2midi "$1" -o "$work/song.mid" | grep -E 'Warning|Error' >&2 || true
    python3 "$here/notes.py" "$work/song.mid" | python3 "$here/players.py" "$1" >"$work/score"
    play "$(dirname "$1")/band.orc" "$work/score"
    # the master chain looks 14 ms ahead, so everything sounds that much later than written
    finish "$2" ebur128 I -14 0.014 "$(awk '/^i900/ { print $3 }' "$work/score")"
fi
