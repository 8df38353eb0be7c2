/**
 * Everything that must hold before a change is taken over. The steps run side by side; what a
 * failed one wrote is printed in full, and the last lines name the failed ones again.
 */
import { spawn } from "node:child_process";
import { fileURLToPath } from "node:url";
import "./install.mjs";
import { testSettings } from "./testSettings.mjs";

const root = fileURLToPath(new URL("..", import.meta.url));

/** The journeys take longest, and wait for what a page shows: all else takes the processors' time that they leave. */
const behind = process.platform === "win32" ? "" : "nice ";

/** Translating makes much that is soon thrown away; with more room for it a tenth less time goes into tidying up. */
const nodeOptions = `${process.env.NODE_OPTIONS ?? ""} --max-semi-space-size=64`;

const LONGEST_STEP_MS = 35 * 60_000;
const running = new Set();
for (const signal of ["SIGINT", "SIGTERM"]) {
  process.on(signal, () => {
    running.forEach(stop);
    process.exit(1);
  });
}

let passed = 0;
let failed = 0;
const failures = [];

await Promise.all([
  run("types, engine, floors, linter and format", `${behind}npm run --silent check`),
  run("unit tests", `${behind}npx jest --selectProjects unit --maxWorkers=50%`, countJest).then(() =>
    run("the app on a phone", `${behind}npx jest --selectProjects phone --maxWorkers=50%`, countJest),
  ),
  run("browser build", "npm run --silent build:web").then(
    (built) => built && run("browser journeys", "npm run --silent journeys", countNodeTests),
  ),
  run("Android bundle", `${behind}node tools/checkAndroid.mjs`).then(() =>
    run("npm start", `${behind}npm run --silent test:start`, countNodeTests),
  ),
]);

if (failures.length > 0) console.log(`\nFailed: ${failures.join(", ")}. What they wrote stands above.`);
console.log(`\n${passed} passed, ${failed} failed`);
process.exitCode = failures.length > 0 ? 1 : 0;

async function run(name, command, count) {
  const start = Date.now();
  const { code, output } = await execute(command);
  const seconds = Math.round((Date.now() - start) / 1000);
  const failedBefore = failed;
  if (count) count(output);
  else if (code === 0) passed += 1;
  if (code !== 0 && failed === failedBefore) failed += 1;
  if (code === 0) {
    console.log(`✓ ${name} (${seconds} s)`);
    return true;
  }
  failures.push(name);
  console.log(`\n✗ ${name} (${seconds} s): ${command}\n${output.trimEnd()}\n`);
  return false;
}

function execute(command) {
  return new Promise((resolve) => {
    // In a group of its own, so that all it started ends with it.
    const child = spawn(command, {
      cwd: root,
      shell: true,
      detached: true,
      env: { ...process.env, ...testSettings, CI: "1", NODE_OPTIONS: nodeOptions },
    });
    running.add(child);
    // A step that hangs must fail too, and show how far it came.
    const limit = setTimeout(() => stop(child), LONGEST_STEP_MS);
    let output = "";
    child.stdout.on("data", (data) => (output += data));
    child.stderr.on("data", (data) => (output += data));
    child.on("close", (code) => {
      clearTimeout(limit);
      running.delete(child);
      resolve({ code, output });
    });
  });
}

function stop(child) {
  try {
    process.kill(-child.pid);
  } catch {
    child.kill();
  }
}

function countJest(output) {
  const line = /^Tests: .*$/m.exec(output)?.[0] ?? "";
  passed += Number(/(\d+) passed/.exec(line)?.[1] ?? 0);
  failed += Number(/(\d+) failed/.exec(line)?.[1] ?? 0);
}

function countNodeTests(output) {
  for (const [, count] of output.matchAll(/^\S+ pass (\d+)$/gm)) passed += Number(count);
  for (const [, count] of output.matchAll(/^\S+ fail (\d+)$/gm)) failed += Number(count);
}
