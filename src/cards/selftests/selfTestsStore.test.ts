/*
 * Fills a record with 1000 results and 200 runs, each over 100 questions, and sends it through the
 * store onto the fake key-value storage. The stored text must stay under its size bound without
 * losing a score or a run.
 */
import { keyValueStore } from "@/platform/keyValue.fake";
import { changeSelfTests, currentSelfTests, SELF_TESTS_KEY } from "./selfTestsStore";

test("the fullest record stays readable on Android, with every score and every unfinished run", async () => {
  // Ids of ten digits, q-1000000000 onwards, make the text long while still passing as question
  // ids.
  const order = Array.from({ length: 100 }, (_, index) => `q-${1e9 + index}`);
  const each = <T>(value: T) => Object.fromEntries(order.map((id) => [id, value]));
  const ids = Array.from({ length: 1000 }, (_, index) => `t-${index + 1}`);
  const attempt = (at: number) => ({
    at,
    score: 1,
    total: 100,
    wrong: order.slice(1),
    order,
    answers: each(1),
  });
  const run = (testId: string) => ({
    ...({
      testId,
      revision: "a",
      mode: "full",
      limitMs: null,
      index: 0,
      elapsedMs: 0,
      startedAt: 1,
    } as const),
    ...{ order, options: each([0, 1, 2, 3, 4, 5]), answers: each(1), flags: order },
  });
  await changeSelfTests((record) => ({
    ...record,
    results: Object.fromEntries(ids.map((id, at) => [id, { first: attempt(at + 1), last: attempt(at + 1) }])),
    active: Object.fromEntries(ids.slice(0, 200).map((id) => [id, run(id)])),
  }));

  // Counts bytes and not characters.
  expect(Buffer.byteLength(keyValueStore.entries.get(SELF_TESTS_KEY)!)).toBeLessThan(2_000_000);
  const { results, active } = await currentSelfTests();
  expect(Object.values(results).map(({ last }) => last.score)).toEqual(ids.map(() => 1));
  expect(Object.keys(active)).toHaveLength(200);
  // Room is made at the cost of the oldest: the attempt at moment 1 has lost its list of wrong
  // answers, while the one at moment 1000 keeps all 99.
  expect([results["t-1"]!.last.wrong.length, results["t-1000"]!.last.wrong.length]).toEqual([0, 99]);
});
