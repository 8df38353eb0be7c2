/** Builds the component page; imported before `journey`, which then serves it in the app's place. */
import { execFileSync } from "node:child_process";
import { tmpdir } from "node:os";
import { join } from "node:path";

const built = join(tmpdir(), "ostrel-components");
execFileSync("npx", ["expo", "export", "--platform", "web", "--output-dir", built], {
  cwd: new URL(".", import.meta.url).pathname,
  stdio: ["ignore", "ignore", "inherit"],
});
process.env.OSTREL_WEB = built;
