/**
 * Builds the app for Android to see whether that works. The phone's engine has to take all of the code, but
 * nobody runs it here: it is spared the minute in which it would make it fast.
 */
import { execFileSync } from "node:child_process";
import { readdirSync } from "node:fs";
import { createRequire } from "node:module";
import { join } from "node:path";
import { fileURLToPath } from "node:url";

const root = fileURLToPath(new URL("..", import.meta.url));
const folder = join(root, "dist/android-check");
const compilers = { darwin: "osx-bin/hermesc", linux: "linux64-bin/hermesc", win32: "win64-bin/hermesc.exe" };

const { resolve } = createRequire(import.meta.url);

function run(program, options) {
  execFileSync(program, options, { cwd: root, stdio: "inherit" });
}

const build = [
  "export",
  "--platform=android",
  "--no-bytecode",
  "--no-minify",
  "--max-workers=2",
  `--output-dir=${folder}`,
];
run(process.execPath, [resolve("expo/bin/cli"), ...build]);

const compiler = resolve(`hermes-compiler/hermesc/${compilers[process.platform]}`);
const parts = join(folder, "_expo");
const code = readdirSync(parts, { recursive: true }).filter((path) => path.endsWith(".js"));
if (code.length === 0) throw new Error("The build holds no code");
for (const path of code)
  run(compiler, ["-O0", "-w", "-emit-binary", `-out=${join(folder, "code.hbc")}`, join(parts, path)]);
