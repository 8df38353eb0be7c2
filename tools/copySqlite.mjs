/** Puts the browser's SQLite beside its worker, which is served as it is and not bundled. */
import { cpSync, mkdirSync, readdirSync } from "node:fs";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";

const from = dirname(fileURLToPath(import.meta.resolve("@sqlite.org/sqlite-wasm")));
const to = fileURLToPath(new URL("../public/workers/sqlite", import.meta.url));

mkdirSync(to, { recursive: true });
for (const name of readdirSync(from)) {
  if (!name.endsWith(".mts") && name !== "node.mjs") cpSync(join(from, name), join(to, name));
}
