#!/usr/bin/env bash
# render.sh SONG.abc OUT.flac           renders a song at -14 LUFS
# render.sh effects.orc FOLDER NAMES…   renders sound effects, all equally loud; NAME-2 is the second take of NAME
set -euo pipefail
here=$(cd "$(dirname "$0")" && pwd) work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT

play() { # ORCHESTRA SCORE SOUND OPTIONS…
    csound -d -m0 -f -W -o "$3" "${@:4}" "$1" "$2" >"$work/log" 2>&1 && return
    sed -E "/^error:/ { N; s|(.*)\n.* line ([0-9]+):|$1:\2: \1| }" "$work/log" >&2 # puts the place before the fault
    return 1
}

# Sets the options that make a sound as loud as wanted and keep its true peaks below -1.5 dB.
set_loudness() { # MEASURED WANTED, both in dB
    format=(-sample_fmt s16 -map_metadata -1 -fflags +bitexact -af "volume=$(awk "BEGIN { print $2 - ($1) }")dB,
        aresample=176400,alimiter=limit=0.78:level=0:attack=4:release=60:latency=1,aresample=44100")
}

# Returns true if a file is newer than its sources. Ninja can't tell once the project's folder has been moved.
is_new() { # OUT SOURCES…
    local out=$1 source
    for source in "${@:2}" "$0"; do [[ $out -nt $source ]] || return 1; done
}

if [[ $1 == *.orc ]]; then
    names=("${@:3}") raw=() heard=() written=()
    is_new "$2/${names[-1]}.flac" "$1" && exit
    for i in "${!names[@]}"; do
        echo "i \"${names[i]%-*}\" 0 0.01" >"$work/score"
        play "$1" "$work/score" "$work/$i.wav" --omacro:TAKE="$([[ ${names[i]} == *-* ]] && echo "${names[i]#*-}" || echo 0)"
        raw+=(-i "$work/$i.wav")
        # the loudest tenth of a second, as the ear hears it: low tones hardly count
        heard+=(-map "$i" -f null -af "apad=pad_dur=0.2,highpass=f=400:p=1,highpass=f=150:p=1,astats@$i=length=0.1:measure_perchannel=none" -)
    done
    # One call for all sounds, because ffmpeg takes longer to start than a sound lasts.
    ffmpeg -hide_banner -nostats "${raw[@]}" "${heard[@]}" 2>"$work/heard"
    for i in "${!names[@]}"; do
        set_loudness "$(sed -n "s/.*astats@$i .*RMS peak dB: //p" "$work/heard")" -23.6
        written+=(-map "$i" -t 4 "${format[@]}" "$2/${names[i]}.flac")
    done
    ffmpeg -v error -xerror -y "${raw[@]}" "${written[@]}" || { rm -f "$2/${names[-1]}.flac"; exit 1; }
else
    is_new "$2" "$1" "$(dirname "$1")/band.orc" "$here"/{notes,players}.py && exit
    abc2midi "$1" -o "$work/song.mid" | grep -E 'Warning|Error' >&2 || true
    python3 "$here/notes.py" "$work/song.mid" | python3 "$here/players.py" "$1" >"$work/score"
    play "$(dirname "$1")/band.orc" "$work/score" "$work/song.wav"
    set_loudness "$(ffmpeg -hide_banner -nostats -i "$work/song.wav" -af ebur128 -f null - 2>&1 | sed -n 's/.*I: *\(-[0-9.]*\).*/\1/p' | tail -n 1)" -14
    # the master chain delays everything by 14 ms
    ffmpeg -v error -xerror -y -ss 0.014 -t "$(awk '/^i900/ { print $3 }' "$work/score")" -i "$work/song.wav" "${format[@]}" "$2" ||
        { rm -f "$2"; exit 1; }
fi
