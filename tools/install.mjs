/** Installs what the app is built from, when it is missing or older than the list of it. */
import { spawnSync } from "node:child_process";
import { existsSync, statSync, utimesSync } from "node:fs";
import { fileURLToPath } from "node:url";

const root = fileURLToPath(new URL("..", import.meta.url));
const wanted = `${root}package-lock.json`;
const installed = `${root}node_modules/.package-lock.json`;

const fresh = !existsSync(installed);
if (fresh || statSync(installed).mtimeMs < statSync(wanted).mtimeMs) {
  console.log("Installing packages …");
  const { status } = spawnSync("npm", [fresh ? "ci" : "install", "--no-audit", "--no-fund"], {
    cwd: root,
    // The tests' database is compiled where its maker has none ready. Made to run a little slower, it takes half the time.
    env: { CFLAGS: "-O1", CXXFLAGS: "-O1", JOBS: "max", ...process.env },
    stdio: "inherit",
    shell: process.platform === "win32",
  });
  if (status !== 0) process.exit(status ?? 1);
  // npm leaves its own list as it was when there was nothing to do.
  utimesSync(installed, new Date(), new Date());
}

// A checkout that was cleaned may have kept its packages, and an updated one this file's older name.
if (!existsSync(`${root}public/workers/sqlite/index.js`)) await import("./copySqlite.mjs");
