/** Opens the app in the browser and shows the code that opens it on a phone. */
import { spawn } from "node:child_process";
import "./install.mjs";

const server = spawn("npx", ["expo", "start", "--web", ...process.argv.slice(2)], {
  stdio: "inherit",
  shell: process.platform === "win32",
});
server.on("exit", (code) => process.exit(code ?? 0));
