/** Opens the app in the browser and shows the code that opens it on a phone. */
import { spawn } from "node:child_process";
import "./install.mjs";

// Code that comes page by page saves a sixth of the first start, and then each page keeps its reader waiting.
process.env.EXPO_NO_METRO_LAZY ??= "1";

const server = spawn("npx", ["expo", "start", "--web", ...process.argv.slice(2)], {
  stdio: "inherit",
  shell: process.platform === "win32",
});
server.on("exit", (code) => process.exit(code ?? 0));
