// Paints the stills of the quick minute: node --import tsx tools/art/quickMoods.mjs
import { execFileSync } from "node:child_process";
import path from "node:path";
import { openStudio } from "./studio.mjs";

const studio = await openStudio("quick-moods");
try {
  for (const [index, mood] of ["anxious", "scattered", "low-energy"].entries()) {
    const { pixels, width, height } = await studio.frame(index / 2);
    const file = path.join(import.meta.dirname, `../../assets/images/quick-mood-${mood}.webp`);
    // Below this quality the dark gradients break into blocks.
    const settings = `-v error -y -f rawvideo -pix_fmt rgba -s ${width}x${height} -i - -vf vflip -c:v libwebp -quality 94`;
    execFileSync("ffmpeg", [...settings.split(" "), file], { input: pixels });
  }
} finally {
  await studio.close();
}
