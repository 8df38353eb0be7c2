// Lists the recorded lines under assets/sounds with their measured lengths. Run it after adding or
// removing one: `node tools/sound/listRecordings.mjs`. A line that is not listed is spoken by the device.
import { readdirSync, readFileSync, writeFileSync } from "node:fs";
import { join, sep } from "node:path";
import { fileURLToPath } from "node:url";

const root = process.argv[2] ?? fileURLToPath(new URL("../..", import.meta.url));
const sounds = join(root, "assets/sounds");

const names = readdirSync(sounds, { recursive: true })
  .map((path) => path.replaceAll(sep, "/"))
  .filter((path) => path.endsWith(".m4a") && !/^(ambient\/|onboarding-)/.test(path))
  .map((path) => path.slice(0, -".m4a".length))
  .sort();

/** From the file's movie header, whose second version has wider fields. */
function secondsOf(name) {
  const file = readFileSync(join(sounds, `${name}.m4a`));
  let box = 0;
  while (box + 8 <= file.length && file.toString("latin1", box + 4, box + 8) !== "moov")
    box += Math.max(8, file.readUInt32BE(box));
  const header = file.indexOf("mvhd", box);
  if (header < 0) throw new Error(`${name}.m4a is no MPEG-4 file`);
  const seconds =
    file[header + 4] === 1
      ? Number(file.readBigUInt64BE(header + 28)) / file.readUInt32BE(header + 24)
      : file.readUInt32BE(header + 20) / file.readUInt32BE(header + 16);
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
