#!/bin/sh
# Makes the stand-in's films of the companions at work from their pictures: the lamp flickers, and they breathe.
set -e
cd "$(dirname "$0")"

lamp="exp(-(pow(X/W-0.6,2)+pow((Y-0.63*H)/W,2))/0.05)"
body="exp(-(pow(X/W-0.36,2)+pow((Y-0.71*H)/W,2))/0.03)"
from="X,Y+0.9*sin(PI*T/2)*$body"
for who in woman man; do
  ffmpeg -v error -y -loop 1 -r 12 -i "../../../assets/images/$who-work-poster.jpg" -t 4 \
    -vf "scale=540:960,format=yuv444p,geq=lum='lum($from)*(1+(0.05*sin(PI*T)+0.03*sin(3*PI*T))*$lamp)':cb='cb($from)':cr='cr($from)'" \
    -c:v libx264 -preset slower -crf 24 -g 48 -pix_fmt yuv420p -movflags +faststart "$who-work.mp4"
done
