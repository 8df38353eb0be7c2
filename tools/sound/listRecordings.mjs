// Lists the recorded lines under assets/sounds with their measured lengths. Run it after adding or
// removing one: `node tools/sound/listRecordings.mjs`. A line that is not listed is spoken by the device.
import { execFileSync } from "node:child_process";
import { readdirSync, writeFileSync } from "node:fs";
import { join, sep } from "node:path";
import { fileURLToPath } from "node:url";

const root = process.argv[2] ?? fileURLToPath(new URL("../..", import.meta.url));
const sounds = join(root, "assets/sounds");

const names = readdirSync(sounds, { recursive: true })
  .map((path) => path.replaceAll(sep, "/"))
  .filter((path) => path.endsWith(".m4a") && !path.startsWith("ambient/"))
  .map((path) => path.slice(0, -".m4a".length))
  .sort();

function secondsOf(name) {
  const question = ["-v", "error", "-show_entries", "format=duration", "-of", "csv=p=0"];
  const seconds = Number(execFileSync("ffprobe", [...question, join(sounds, `${name}.m4a`)]));
  if (!(seconds > 0)) throw new Error(`${name}.m4a has no length`);
  return Number(seconds.toFixed(3));
}

const rows = names.map(
  (name) =>
    `  "${name}": {\n    source: require("@assets/sounds/${name}.m4a"),\n    duration: ${secondsOf(name)},\n  },\n`,
);
writeFileSync(
  join(root, "src/companion/voice/recordings.ts"),
  `// Written by tools/sound/listRecordings.mjs.

/** The recorded lines, by their path under assets/sounds without the ending. */
export const recordings: Partial<Record<string, { source: number; duration: number }>> = {${rows.length > 0 ? "\n" : ""}${rows.join("")}};
`,
);
console.log(`${names.length} recorded lines.`);
