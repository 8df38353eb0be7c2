#!/bin/sh
# Makes what the stand-in says in a call: one Opus packet for every 20 ms.
set -e
cd "$(dirname "$0")"
espeak-ng -v ar -s 165 -z --stdout "أنا معك هذا صوت للتجربة فقط" |
  ffmpeg -v error -y -i - \
    -ar 48000 -ac 1 -c:a libopus -b:a 24k -frame_duration 20 -map_metadata -1 -bitexact voice.ogg
