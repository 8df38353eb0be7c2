/** What can be said of the code without running it, in seconds. The checks run side by side. */
import { spawn } from "node:child_process";
import { fileURLToPath } from "node:url";
import "./install.mjs";

const root = fileURLToPath(new URL("..", import.meta.url));

const results = await Promise.all([
  run("types", "npx tsc --noEmit"),
  run("the phone's engine", "npx tsc -p tsconfig.engine.json"),
  run("floors", "node tools/checkFloors.mjs"),
  run("linter", "npx oxlint --quiet"),
  run("format (npm run format mends it)", "npx oxfmt --check"),
]);
process.exitCode = results.includes(false) ? 1 : 0;

function run(name, command) {
  return new Promise((resolve) => {
    const child = spawn(command, { cwd: root, shell: true });
    let output = "";
    child.stdout.on("data", (data) => (output += data));
    child.stderr.on("data", (data) => (output += data));
    child.on("close", (code) => {
      console.log(code === 0 ? `✓ ${name}` : `\n✗ ${name}: ${command}\n${output.trimEnd()}\n`);
      resolve(code === 0);
    });
  });
}
