/*
 * Has Expo's command line print the introspected config as JSON, then checks its Info.plist
 * entries: more than four usage descriptions, each made only of Arabic script, white space and
 * full stops, and no key that forces mirroring.
 */
import { execFileSync } from "node:child_process";

test("an iPhone is asked in Arabic, and told nothing that would mirror the app", () => {
  const args = [require.resolve("expo/bin/cli"), "config", "--type", "introspect", "--json"];
  const config = JSON.parse(execFileSync(process.execPath, args, { encoding: "utf8" }));
  const info: Record<string, unknown> = config.ios.infoPlist;
  const questions = Object.entries(info).filter(([key]) => key.endsWith("UsageDescription"));
  expect(questions.length).toBeGreaterThan(4);
  expect(questions.filter(([, text]) => !/^[\u0600-\u06ff\s.]+$/.test(String(text)))).toEqual([]);
  // Its mere presence turns mirroring on, whatever its value.
  expect(info).not.toHaveProperty("ExpoLocalization_forcesRTL");
});
