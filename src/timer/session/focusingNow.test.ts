/*
 * Tests both halves of telling the server that someone is focusing: which message a timer state
 * calls for, and how messages are sent. The first half feeds a scripted day through
 * `nextFocusingNowSignal`, handing each returned tracker to the next step. The second half uses an
 * in-memory store and a request that hangs until the test ends it, so that a queue can build up
 * behind it.
 */
import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import { createFocusingNowSharing } from "./focusingNowSharing";
import { type FocusingNowInput, type FocusingNowTracker, nextFocusingNowSignal } from "./focusingNowSignal";

const MINUTE = 60_000;

test("a day at the timer, told in as few messages as it takes", () => {
  const round: FocusingNowInput = {
    ready: true,
    phase: "focus",
    status: "running",
    isOpenTimer: false,
    phaseEndsAt: 25 * MINUTE,
  };
  const open = { ...round, isOpenTimer: true, phaseEndsAt: null };
  let tracker: FocusingNowTracker | null = null;
  let ids = 0;
  // The expected text joins the ping's values: id, action and, where given, seconds left. At
  // minute 5 an end at minute 30 gives 25 × 60 = 1500. A shift of 20 seconds sends nothing, 355
  // minutes are reported as 10800, and an open timer repeats its 3600 after 20 minutes, not after
  // 19.
  const steps: [minute: number, input: FocusingNowInput, expected: string | null][] = [
    [0, { ...round, ready: false }, null],
    [0, round, "1 start 1500"],
    [1, round, null],
    [1, { ...round, phaseEndsAt: 25 * MINUTE + 20_000 }, null],
    [5, { ...round, phaseEndsAt: 30 * MINUTE }, "1 beat 1500"],
    [10, { ...round, status: "paused", phaseEndsAt: null }, "1 pause"],
    [20, { ...round, phaseEndsAt: 40 * MINUTE }, "1 resume 1200"],
    [40, { ...round, phase: "shortBreak" }, "1 end"],
    [45, { ...round, phaseEndsAt: 400 * MINUTE }, "2 start 10800"],
    [50, { ...round, status: "paused" }, "2 pause"],
    [51, { ...round, status: "idle" }, null],
    [60, open, "3 start 3600"],
    [79, open, null],
    [80, open, "3 beat 3600"],
  ];
  for (const [minute, input, expected] of steps) {
    // The id counter advances when the function asks for an id, so the numbers 1 to 3 show that
    // pausing and resuming keep the same one.
    const step = nextFocusingNowSignal(tracker, input, minute * MINUTE, () => String((ids += 1)));
    tracker = step.tracker;
    expect(step.ping && Object.values(step.ping).join(" ")).toBe(expected);
  }
});

function createSharing() {
  const storage = createMemoryKeyValueStore();
  const sent: string[] = [];
  let finish = () => {};
  const request = jest.fn((_url: string, { body }: RequestInit) => {
    sent.push((JSON.parse(body as string) as { id: string }).id);
    // Each request replaces `finish`, which is why the helper returns a wrapper that looks up the
    // latest one.
    return new Promise<Response>((_, reject) => (finish = () => reject(new Error("Offline"))));
  });
  const sharing = createFocusingNowSharing({
    storage,
    endpoint: "https://example.org/api/focusing-now",
    request: request as unknown as typeof fetch,
  });
  return { storage, sharing, sent, finish: () => finish() };
}

test.each([
  [null, true],
  ['{"enabled":false}', false],
  ["unreadable", false],
])("the stored choice %s means %s", async (stored, enabled) => {
  const { storage, sharing } = createSharing();
  // For null the store stays empty, which stands for a user who has never chosen.
  if (stored) storage.entries.set("@vererazu/focusing-now-v1", stored);
  await sharing.load();
  expect(sharing.sharing.get()).toEqual({ loaded: true, enabled });
});

test("a slow server gets the newest messages only, and none after sharing is switched off", async () => {
  const { storage, sharing, sent, finish } = createSharing();
  await sharing.load();
  for (const id of "abcdef") sharing.send({ id, action: "pause" });
  // "a" is under way while the rest wait. Four places are kept, so "f" pushes out "b" and leaves
  // c, d, e, f.
  expect(sent).toEqual(["a"]);
  for (let turn = 0; turn < 2; turn += 1) {
    finish();
    // Lets the rejected request settle and the sending loop go on to its next message.
    await new Promise(setImmediate);
  }
  expect(sent).toEqual(["a", "c", "d"]);

  storage.failWrites = new Error("Full");
  // False means the choice was not saved, yet sharing is off and the waiting "e" and "f" are gone.
  expect(await sharing.setEnabled(false)).toBe(false);
  // Ending the request for "d" lets the loop look for more, and it finds nothing.
  finish();
  await new Promise(setImmediate);
  sharing.send({ id: "g", action: "end" });
  expect(sent).toEqual(["a", "c", "d"]);
});
