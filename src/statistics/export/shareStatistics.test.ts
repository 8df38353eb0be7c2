/*
 * Checks the CSV export from single cells up to the shared file: quoting and the apostrophe, the
 * split into pieces, and what becomes of the file in the cache. The share tests run the real
 * writer against the fake file store, so they see the very bytes on disk. After each test the
 * mocks and the fake store are reset, since both are shared by the whole module.
 */
import { NATIVE_SHARE_TIMEOUT_MS } from "@/core/async/waitForNativeOperation";
import type { StatisticsSessionRow } from "@/intentions/records/statistics";
import { files } from "@/platform/files.fake";
import * as share from "@/platform/share.fake";
import { shareStatisticsCsv } from "./shareStatistics";
import { buildStatisticsCsvChunks, statisticsCsvCell } from "./statisticsCsv";

const row: StatisticsSessionRow = {
  id: "one",
  startedAt: new Date(2026, 2, 1, 7, 5).getTime(),
  day: "2026-03-01",
  seconds: 1500,
  rounds: 1,
  text: "جبر",
  categoryId: "study",
  categoryName: "دراسة",
  status: "completed",
  pathId: null,
};
/**
 * Every row is the same object, so only the count decides how the pieces fall.
 */
const chunksOf = (count: number, includeText = false) =>
  buildStatisticsCsvChunks(
    Array.from({ length: count }, () => row),
    includeText,
    [..."abcdefg"],
    { completed: "تمت" },
  );
const cachedNames = () => files.list(files.uri("cache"));

afterEach(() => {
  jest.restoreAllMocks();
  files.reset();
});

// Spaces, line breaks and a byte order mark before the sign do not hide a formula. The number -5
// gets no apostrophe, but the text "-5" does.
test.each([
  ["=1+1", `"'=1+1"`],
  [" \n\uFEFF@x", `"' \n\uFEFF@x"`],
  ["-5", `"'-5"`],
  [-5, `"-5"`],
  ['a "b", c-d', `"a ""b"", c-d"`],
])("the cell of %j", (value, cell) => {
  expect(statisticsCsvCell(value)).toBe(cell);
});

test("the intention is a column only when it is asked for, and no piece is empty", () => {
  const line = '"2026-03-01","07:05","1500","1","دراسة","تمت"';
  expect([...chunksOf(1)]).toEqual(['\uFEFF"a","b","c","d","e","f"\r\n', `${line}\r\n`]);
  expect([...chunksOf(1, true)][1]).toBe(`${line},"جبر"\r\n`);
  // The header is a piece of its own: no rows give 1 piece, 250 rows fill one more, and the 251st
  // row opens a third.
  expect([0, 250, 251].map((count) => [...chunksOf(count)].length)).toEqual([1, 2, 3]);
});

test("the file stays for a share sheet that outlasts the time limit, and goes with it", async () => {
  let closeSheet = () => {};
  jest.spyOn(share, "shareFile").mockReturnValue(new Promise((resolve) => (closeSheet = resolve)));
  const timers = jest.spyOn(globalThis, "setTimeout");
  let shared!: Promise<void>;
  await new Promise<void>((onPresent) => (shared = shareStatisticsCsv(chunksOf(600), { onPresent })));
  // The writer sets timers of 0 ms between pieces, so the time limit is picked out by its delay.
  // Calling it by hand ends the wait at once.
  const limit = timers.mock.calls.find(([, ms]) => ms === NATIVE_SHARE_TIMEOUT_MS)!;
  (limit[0] as () => void)();
  await expect(shared).rejects.toThrow("did not settle");

  const { uri } = jest.mocked(share.shareFile).mock.lastCall![0];
  const bytes = await files.readBytes(uri);
  // The byte order mark takes three bytes in UTF-8; 0x22 is the quote that opens the first header.
  expect([...bytes.slice(0, 4)]).toEqual([0xef, 0xbb, 0xbf, 0x22]);
  // One line break for the header and 600 for the rows.
  expect(bytes.filter((byte) => byte === 0x0a)).toHaveLength(601);
  const removal = jest.spyOn(files, "remove");
  closeSheet();
  // A turn of the event loop lets the closed sheet's promise run its followers, so that the
  // removal has begun before its result is read.
  await new Promise((resolve) => setTimeout(resolve, 0));
  await removal.mock.results[0]!.value;
  expect(await cachedNames()).toEqual([]);
});

test("a write that fails halfway leaves no file and opens no sheet", async () => {
  const onPresent = jest.fn();
  function* chunks() {
    yield "first";
    // Set between the two pieces: the file is already open and holds "first" when the next write
    // fails.
    files.failWrites = new Error("full") as typeof files.failWrites;
    yield "second";
  }
  await expect(shareStatisticsCsv(chunks(), { onPresent })).rejects.toThrow("full");
  expect(onPresent).not.toHaveBeenCalled();
  expect(await cachedNames()).toEqual([]);
});
