/** The browser app as the journeys need it. */
import { spawnSync } from "node:child_process";
import { testSettings } from "./testSettings.mjs";

const { status } = spawnSync("npm run --silent build:web", {
  shell: true,
  stdio: "inherit",
  env: { ...process.env, ...testSettings },
});
process.exit(status ?? 1);
