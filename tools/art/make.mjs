// Paints the bundled pictures and films: node --import tsx tools/art/make.mjs <scene>...
// A scene is a file in the folder scenes. For a quick look: --still <second> --scale 0.5 --out <folder>.
// Of a scene with several files, --only <pattern> makes some.
import { mkdir } from "node:fs/promises";
import path from "node:path";
import { parseArgs } from "node:util";
import { writeFilm, writePoster } from "./encode.mjs";
import { openStudio } from "./studio.mjs";

const { values: options, positionals: names } = parseArgs({
  allowPositionals: true,
  options: {
    still: { type: "string" },
    scale: { type: "string", default: "1" },
    out: { type: "string" },
    only: { type: "string", default: "" },
  },
});
if (names.length === 0) throw new Error("Name a scene, one of the files in tools/art/scenes.");

const folder = path.resolve(options.out ?? path.join(import.meta.dirname, "../../assets/images"));
await mkdir(folder, { recursive: true });
const isWanted = ({ file }) => new RegExp(options.only).test(file);

for (const name of names) {
  const { default: scene } = await import(`./scenes/${name}.mjs`);
  const studio = await openStudio(name, Number(options.scale));
  try {
    if (options.still !== undefined) {
      const frame = await studio.frame(Number(options.still) / (scene.seconds ?? 1));
      await writePoster(frame, path.join(folder, `${name}.jpg`));
      continue;
    }
    for (const picture of scene.pictures.filter(isWanted)) {
      const frame = await studio.frame(picture.moment ?? 0, picture);
      await writePoster(frame, path.join(folder, picture.file));
    }
    if (scene.film) await writeFilm(studio, scene, path.join(folder, scene.film));
    for (const film of scene.films?.filter(isWanted) ?? [])
      await writeFilm(studio, film, path.join(folder, film.file));
  } finally {
    await studio.close();
  }
}
