/** Runs the browser journeys whose file names begin with one of the given words, or all. */
import { readdirSync, readFileSync } from "node:fs";
import { run } from "node:test";
import { spec } from "node:test/reporters";
import { fileURLToPath } from "node:url";

const folder = fileURLToPath(new URL("../tests/browser/", import.meta.url));
const words = process.argv.slice(2);
const files = readdirSync(folder)
  .filter((name) => name.endsWith(".journey.ts"))
  .filter((name) => words.length === 0 || words.some((word) => name.startsWith(word)))
  .map((name) => folder + name);
if (files.length === 0) throw new Error(`No journey begins with ${words.join(" or ")}.`);

/** The long ones go first, so that none is left to run alone at the end. */
const lengths = new Map(
  files.map((file) => {
    const text = readFileSync(file, "utf8");
    return [file, text.includes("isLong") ? Infinity : text.length];
  }),
);
const compare = (one, other) => (one === other ? 0 : other - one);
files.sort((one, other) => compare(lengths.get(one), lengths.get(other)));

run({ files, concurrency: 5 })
  .on("test:fail", () => (process.exitCode = 1))
  .compose(new spec())
  .pipe(process.stdout);
