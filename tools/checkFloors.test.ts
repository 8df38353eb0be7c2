import { spawnSync } from "node:child_process";
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";

function check(modules: Record<string, string>) {
  const source = mkdtempSync(join(tmpdir(), "ostrel-floors-"));
  for (const [path, text] of Object.entries(modules)) {
    mkdirSync(dirname(join(source, path)), { recursive: true });
    writeFileSync(join(source, path), text);
  }
  const result = spawnSync(process.execPath, [join(__dirname, "checkFloors.mjs"), source], {
    encoding: "utf8",
  });
  rmSync(source, { recursive: true });
  return result;
}

test.each([
  [{ "home/a.ts": 'import { b } from "@/timer/b";', "timer/b.ts": "" }, 0, "on their floors"],
  [{ "home/a.ts": "", "timer/b.ts": 'import type { A } from "@/home/a";' }, 1, "higher floor"],
  [{ "home/a.tsx": "", "timer/b.ts": 'await import("../home/a");' }, 1, "higher floor"],
  [{ "core/a.ts": 'import "./b";', "core/b.ts": 'import type { A } from "./a";' }, 1, "circle"],
  [{ "elsewhere/a.ts": "" }, 1, "without a floor"],
])("%j ends with %i", (modules, status, words) => {
  expect(check(modules)).toMatchObject({ status, stdout: expect.stringContaining(words) });
});
