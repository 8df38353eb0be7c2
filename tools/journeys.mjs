/**
 * Runs the browser journeys whose file names begin with one of the given words, or all: some side by side, each in
 * a process with a browser that takes one file after the other.
 */
import { fork } from "node:child_process";
import { readdirSync, readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";

const SIDE_BY_SIDE = 6;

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

for (let count = Math.min(SIDE_BY_SIDE, files.length); count > 0; count -= 1) startRunner();

function startRunner() {
  const runner = fork(fileURLToPath(new URL("../tests/browser/runner.ts", import.meta.url)), {
    execArgv: ["--import", "tsx", "--test-reporter=spec"],
  });
  runner.on("message", () => runner.send(files.shift() ?? null));
  runner.on("exit", (code) => {
    if (code === 0) return;
    process.exitCode = 1;
    // One that broke down leaves the rest to another.
    if (files.length > 0) startRunner();
  });
}
