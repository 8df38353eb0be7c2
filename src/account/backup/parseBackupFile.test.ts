/*
 * Checks which backup texts are read, which are refused and with what code, and what older
 * versions yield. The cases start from one full payload or one locked envelope and change a single
 * spot, so a refusal can be traced to that spot. Further tests cover writing faulty data and the
 * counts of the summary.
 */
import { readdirSync, readFileSync } from "node:fs";
import { emptyWylaBackup } from "@/companion/memory/wylaBackup";
import { asPlainFile, fullBackup } from "@tests/account/fullBackup";
import { lockFile } from "@tests/account/lockedFile";
import { getBackupSummary } from "./getBackupSummary";
import { parseBackupFile } from "./parseBackupFile";
import { parseBackupPayloadValue } from "./parseBackupPayload";
import { serializePlainBackupPayload } from "./serializeBackup";

const payload = fullBackup();
/**
 * Changes the outer wrapper, whose version is separate from the payload's; the next helper changes
 * the payload inside it.
 */
const plain = (change: object) => JSON.stringify({ ...JSON.parse(asPlainFile(payload)), ...change });
const holding = (change: object) => asPlainFile({ ...payload, ...change });
/**
 * Reading never decrypts, so the locked content and the password do not matter here; only the
 * envelope's fields are put to the test.
 */
const envelope = JSON.parse(lockFile("{}", "password"));
const locked = (change: object) => JSON.stringify({ ...envelope, ...change });
/**
 * Merged one level deeper, so that the algorithm and the other kdf fields stay valid while one is
 * changed.
 */
const kdf = (change: object) => locked({ kdf: { ...envelope.kdf, ...change } });
const block = (combined: string) => locked({ cipher: { ...envelope.cipher, combined } });

// The last column is the status, or the code where the status is "error". Neighbouring rows mark
// the limits: 1,000,000 rounds pass and 1,000,001 do not, and the refused time is one millisecond
// past the latest one allowed.
test.each([
  ["a whole file", plain({}), "plain"],
  ["a cut file", plain({}).slice(0, -9), "invalid-file"],
  ["a list", "[]", "invalid-file"],
  ["a newer wrapper", plain({ version: 2 }), "newer-version"],
  ["a version as text", plain({ version: "1" }), "invalid-file"],
  ["a newer payload", holding({ version: 16 }), "newer-version"],
  ["payload version 0", holding({ version: 0 }), "invalid-file"],
  ["a time after the year 9999", holding({ createdAt: 253402300800000 }), "invalid-file"],
  ["faulty cards", holding({ cards: { version: 1 } }), "invalid-file"],
  ["cards with a faulty further part", holding({ cards: { ...payload.cards, studyPlan: 1 } }), "plain"],
  ["a faulty memory", holding({ wyla: { ...payload.wyla, memory: { constructor: "x" } } }), "invalid-file"],
  ["an envelope", kdf({ salt: "A".repeat(32), iterations: 1_000_000 }), "encrypted"],
  [
    "a newer envelope with nothing else",
    '{"format":"ostrel-encrypted-backup","version":16}',
    "newer-version",
  ],
  ["envelope version 1.5", locked({ version: 1.5 }), "invalid-file"],
  ["too few rounds", kdf({ iterations: 99_999 }), "invalid-file"],
  ["too many rounds", kdf({ iterations: 1_000_001 }), "invalid-file"],
  ["a short salt", kdf({ salt: "a".repeat(31) }), "invalid-file"],
  ...["", "AAA", "AA-_", "A===", "A=AA"].map((text) => [`the block "${text}"`, block(text), "invalid-file"]),
])("%s", (_name, text, expected) => {
  // Refusals come back as values; a throw would fail the case, even for text that is not JSON.
  const file = parseBackupFile(text!);
  expect(file.status === "error" ? file.code : file.status).toBe(expected);
});

test("the longest block is read, and no longer one", () => {
  // 26,214,400 is a multiple of 4, and so is the length with 4 more, so only the size limit can
  // refuse the second block.
  expect([0, 4].map((more) => parseBackupFile(block("A".repeat(26_214_400 + more))).status)).toEqual([
    "encrypted",
    "error",
  ]);
});

// Written by the app of that version. Later ones add a file of their own and change none.
test.each(readdirSync("tests/account/backups"))("the file of %s is read whole", (name) => {
  const text = readFileSync(`tests/account/backups/${name}`, "utf8");
  // The version is set aside because parsing raises it to the current one. Parts that the old file
  // lacks may appear in the result, since toMatchObject ignores extra keys.
  const { version: _version, ...parts } = JSON.parse(text).payload;
  expect(parseBackupFile(text)).toMatchObject({ status: "plain", payload: parts });
});

// The rows stand around the versions at which a part joined. Version 13 knows habits but not yet
// wyla, and 14 knows both.
test.each([
  [1, []],
  [2, ["planning"]],
  [3, ["planning", "focusAtmosphereId"]],
  [4, ["planning", "focusAtmosphereId", "learning"]],
  [13, ["planning", "focusAtmosphereId", "learning", "habits"]],
  [14, ["planning", "focusAtmosphereId", "learning", "habits", "wyla"]],
] as const)("version %i gives only the parts that it knew", (version, known) => {
  // Cards and garden joined after the last version in the table, so no row may yield them, though
  // the input still carries both.
  const { cards: _cards, garden: _garden, ...newest } = parseBackupPayloadValue(payload)!;
  // The defaults come first and the known parts are spread over them, so data that a version did
  // not know must be ignored even when the file holds it.
  expect(parseBackupPayloadValue({ ...payload, version })).toEqual({
    ...newest,
    planning: { version: 4, intentions: [], occurrenceStates: [] },
    focusAtmosphereId: "lake",
    learning: { version: 1, lessons: {} },
    habits: expect.objectContaining({ habits: [] }),
    wyla: emptyWylaBackup(),
    ...Object.fromEntries(known.map((part) => [part, newest[part]])),
  });
});

test("faulty data of the app's own is not written, except that a faulty garden is left out", () => {
  const write = (change: object) => serializePlainBackupPayload({ ...payload, ...change });
  const fault = (sourceIssue: string) =>
    expect.objectContaining({ code: "invalid-source-data", sourceIssue });
  expect(() => write({ habits: 1 })).toThrow(fault("habits"));
  // With two faults the one in the intentions is named, as they are parsed before the habits.
  expect(() => write({ habits: 1, intentions: 1 })).toThrow(fault("intentions.shape"));
  // The joined keys also pin their order, which is part of the content's hash; "garden" is absent
  // and nothing is thrown.
  expect(Object.keys(JSON.parse(write({ garden: 1 })).payload).join()).toBe(
    "createdAt,wyla,cards,focusAtmosphereId,intentions,learning,habits,planning,preferences,version",
  );
});

test("the summary counts nothing archived or deleted", () => {
  // The fixture's archived and deleted records must not raise these numbers.
  expect(getBackupSummary(payload)).toMatchObject({
    plannedIntentionCount: 2,
    habitCount: 1,
    completedLessonCount: 1,
  });
});
