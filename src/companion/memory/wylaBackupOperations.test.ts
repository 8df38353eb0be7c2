/*
 * Runs backup and restore against a fake key-value store that holds a raw JSON record. The tests
 * pin down who wins when notes collide, which notes go at the limit, and that a record which
 * cannot be read stays as it is.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { readCommandData } from "./commandData";
import { emptyWylaBackup } from "./wylaBackup";
import { createWylaBackup, restoreWylaBackup } from "./wylaBackupOperations";

const KEY = "@ostrel/smart-wyla/commands/v2";
const recipe = { focusMinutes: 25, shortBreakMinutes: 5, longBreakMinutes: 0, rounds: 2, intention: "" };
const record = {
  version: 2,
  entries: [{ id: "p:0" }],
  pending: { id: "q" },
  revisions: ["r"],
  lastSession: null,
};
const store = (memory: object) => keyValueStore.entries.set(KEY, JSON.stringify({ ...record, memory }));

test("the device's notes win, the journal stays and a staged plan goes", async () => {
  // Key b is on both sides: it keeps its place from the backup but takes the device's "3".
  // Comparing JSON text checks that order too.
  store({ b: "3", c: "4" });
  await restoreWylaBackup({ version: 1, memory: { a: "1", b: "2" }, lastSession: recipe });
  const { memory, ...rest } = await readCommandData();
  expect(JSON.stringify(memory)).toBe('{"a":"1","b":"3","c":"4"}');
  expect(rest).toEqual({ ...record, pending: null, revisions: [], lastSession: recipe });
});

test("of more than fifty notes the backup's oldest give way", async () => {
  // 50 notes and "own" make 51, so k0 falls out.
  store({ own: "" });
  const memory = Object.fromEntries(Array.from({ length: 50 }, (_, index) => [`k${index}`, ""]));
  await restoreWylaBackup({ ...emptyWylaBackup(), memory });
  expect(Object.keys((await createWylaBackup()).memory)).toEqual([...Object.keys(memory).slice(1), "own"]);
});

test("a damaged record is neither backed up as empty nor written over", async () => {
  // One character above the 500 that a note may have.
  store({ note: "x".repeat(501) });
  const stored = keyValueStore.entries.get(KEY);
  await expect(createWylaBackup()).rejects.toThrow("invalid_memory");
  await expect(restoreWylaBackup(emptyWylaBackup())).rejects.toThrow("invalid_memory");
  expect(keyValueStore.entries.get(KEY)).toBe(stored);
});
