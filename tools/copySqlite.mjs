/** Puts the browser's SQLite beside its worker, which is served as it is: so its code is made small here. */
import { buildSync } from "esbuild";
import { cpSync, rmSync } from "node:fs";
import { dirname, join } from "node:path";
import { fileURLToPath } from "node:url";

const name = "@sqlite.org/sqlite-wasm";
const from = dirname(fileURLToPath(import.meta.resolve(name)));
const to = fileURLToPath(new URL("../public/workers/sqlite", import.meta.url));

rmSync(to, { recursive: true, force: true });
buildSync({
  stdin: { contents: `export { default } from "${name}"`, resolveDir: from },
  bundle: true,
  format: "esm",
  logLevel: "warning",
  minify: true,
  // Many a server doesn't know ".mjs", and a browser runs no module that is sent as an unknown file.
  outfile: join(to, "index.js"),
  target: "es2022",
});
for (const file of ["sqlite3.wasm", "LICENSE.md"]) cpSync(join(from, file), join(to, file));
