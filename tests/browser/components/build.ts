import { execFileSync } from "node:child_process";
import { resolve } from "node:path";
import testSettings from "../../../tools/testSettings.json";
import { journey } from "../journey";

/** Builds the component page. The journeys of what it answers find it in the app's place. */
export function journeysOfComponents(asker: string): typeof journey {
  // Beside the app's own build and named after who asks, so that two never build into one folder.
  const folder = resolve(`${process.env.OSTREL_WEB ?? "dist/web"}-${asker}`);
  execFileSync("npx", ["expo", "export", "--platform", "web", "--no-minify", "--output-dir", folder], {
    cwd: new URL(".", import.meta.url).pathname,
    env: { ...process.env, ...testSettings },
    stdio: ["ignore", "ignore", "inherit"],
  });
  return (name, work, options) => journey(name, work, { ...options, folder });
}
