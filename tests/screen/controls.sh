#!/usr/bin/env bash
# controls.sh PROGRAM screen|noscreen: uses each control of the window of ControlsWindow.cpp as a
# user would, with a real pointer and keyboard on a virtual screen or without any screen, and
# compares what the window says of it.
set -euo pipefail
program=$1
mode=$2

folder=$(mktemp -d)
server=
finish() {
    [ -z "$server" ] || kill "$server"
    rm -r "$folder"
}
trap finish EXIT
export HOME=$folder XDG_DOCUMENTS_DIR=$folder

unset DISPLAY
if [ "$mode" = screen ]; then
    mkfifo "$folder/number"
    Xvfb -displayfd 3 -screen 0 800x600x24 -nolisten tcp 3>"$folder/number" 2>/dev/null &
    server=$!
    read -r number <"$folder/number"
    export DISPLAY=:$number
fi

coproc window { "$program" "$mode"; }
exec {answers}<&"${window[0]}" {commands}>&"${window[1]}"
pid=$window_PID

declare -A places
while read -r -t 60 -u "$answers" _ name place && [ -n "$name" ]; do
    places[$name]=$place
done

use() { if [ "$mode" = screen ]; then xdotool "$@"; else echo "$*" >&"$commands"; fi; }
go() { use mousemove ${places[$1]}; }
# Waits for the window with that title and lets the keys go there.
front() {
    [ "$mode" = screen ] || return 0
    local found=
    while [ -z "$found" ]; do
        # Alerts have no title, and neither has the root window, which is found first.
        found=$(xdotool search --sync --onlyvisible --name "^$1\$" | sed -n "$((${#1} ? 1 : 2))p")
    done
    xdotool windowfocus --sync "$found"
}
expect() {
    local answer=
    read -r -t 60 -u "$answers" answer || true
    [ "$answer" = "$1" ] && return
    echo "expected: $1, but got: $answer" >&2
    exit 1
}
# The colour of the window under the pointer.
expect_color() { echo color >&"$commands"; expect "color $1"; }

go delete; use click 1; front ""; use key Escape; expect "alert 1"; front Controls

go bypass; use click 1; expect "bypass 1"
go disabled; use click 1
go learn; use click 1; expect "learn 1"
use key space; expect "learn 0"

go text; use click 1; use click 1; use type Fast
go list; use click 1; expect "text Slow Fast"
use key Down; use key Down; use key Return; expect "list 2"

read -r x y <<<"${places[pad]}"
go pad; use mousedown 1; use mousemove "$x" $((y - 30)); use mouseup 1; expect "dragged 30"
go pad; use click 3
for key in Down Down Down Right Down Return; do use key $key; done
expect "menu Preset 2"

go file; use click 1; front "Save Preset As"
use type Mine; use key Return; expect "file $folder/Mine.preset"

go opengl; use click 1; expect "tab 1"
go tabs; expect_color ffffff00

go close; use click 1; expect closed
wait "$pid"
