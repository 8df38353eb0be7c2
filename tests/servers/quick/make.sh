#!/bin/sh
# Makes the stand-in's files for the quick minute: films that show their own time, and tones for the voices.
set -e
cd "$(dirname "$0")"

tone() {
  ffmpeg -v error -y -f lavfi -i "sine=$2:d=$3:r=8000" -af "tremolo=f=0.4:d=1" -b:a 8k "$1.mp3"
}

pitch=220
for mood in anxious scattered low-energy; do
  ffmpeg -v error -y -loop 1 -r 4 -i "../../../assets/images/quick-mood-$mood.webp" -t 60 \
    -vf "scale=270:480,drawtext=text='%{eif\:t\:d}':fontcolor=white:fontsize=28:x=(w-tw)/2:y=90" \
    -c:v libx264 -crf 28 -g 40 -pix_fmt yuv420p -movflags +faststart "film-$mood.mp4"
  tone "voice-$mood" $pitch 50
  pitch=$((pitch + 55))
done
tone ending-general 392 4
tone ending-intention 440 5
