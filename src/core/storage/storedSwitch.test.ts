/*
 * Checks how a stored text reads as a boolean under both fallbacks; each row seeds the fake store,
 * and null leaves the key unset.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { createStoredSwitch } from "./storedSwitch";

// Only "1" tells the fallbacks apart, being neither null, "true" nor "false".
test.each([
  [null, false, false],
  ["true", true, true],
  ["false", false, false],
  ["1", false, true],
])("the stored text %j is read as %s, or as %s where better safe", async (text, plain, safe) => {
  if (text !== null) keyValueStore.entries.set("flag", text);
  const read = (whenUnclear: boolean) => createStoredSwitch("flag", whenUnclear).read();
  expect(await Promise.all([read(false), read(true)])).toEqual([plain, safe]);
});
