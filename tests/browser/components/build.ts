/** Builds the component page; imported before `journey`, which then serves it in the app's place. */
import { execFileSync } from "node:child_process";
import { basename, resolve } from "node:path";
import testSettings from "../../../tools/testSettings.json";

// Beside the app's own build and named after who asks, so that two never build into one folder.
const [asker] = basename(process.argv[1]!).split(".");
const built = resolve(`${process.env.OSTREL_WEB ?? "dist/web"}-${asker}`);
execFileSync("npx", ["expo", "export", "--platform", "web", "--output-dir", built], {
  cwd: new URL(".", import.meta.url).pathname,
  env: { ...process.env, ...testSettings },
  stdio: ["ignore", "ignore", "inherit"],
});
process.env.OSTREL_WEB = built;
