/*
 * Runs the listing script in a Node process of its own on a throwaway project tree, then checks
 * the TypeScript it wrote there. One real ambient recording is copied both as a companion line and
 * as an ambient sound, so the test sees one listed and the other left out.
 */
import { execFileSync } from "node:child_process";
import { copyFileSync, mkdirSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

test("an added recording is listed with its length, and the ambient sounds are not", () => {
  const root = mkdtempSync(join(tmpdir(), "ostrel-recordings-"));
  for (const folder of ["assets/sounds/ambient", "assets/sounds/companion/direct", "src/companion/voice"])
    mkdirSync(join(root, folder), { recursive: true });
  const line = join(root, "assets/sounds/companion/direct/focus_tap_mid_01.m4a");
  copyFileSync(join(__dirname, "../../assets/sounds/ambient/windowRain.m4a"), line);
  copyFileSync(line, join(root, "assets/sounds/ambient/rain.m4a"));

  execFileSync("node", [join(__dirname, "listRecordings.mjs"), root]);
  const list = readFileSync(join(root, "src/companion/voice/recordings.ts"), "utf8");
  rmSync(root, { recursive: true });
  // The word boundary lets 48.02 pass but not 480.
  expect(list).toMatch(/"companion\/direct\/focus_tap_mid_01": \{\s+source: require\(.+\),\s+duration: 48\b/);
  expect(list).not.toContain("rain");
});
