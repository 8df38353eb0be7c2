/*
 * Cuts the app off after its first, second, third write and so on at moments that change a
 * session, reopens it and compares the sessions, flowers and summary with one expected result.
 * Database and key-value writes draw on the same allowance in mockPower, so a cut can fall between
 * the two stores. Each moment prepares its situation with unlimited writes, and the limit is set
 * just before happen runs.
 */
import type { VererazuSettings } from "@/core/preferences/timerSettings";
import { resetDatabases } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { MINUTE, openHome, type TestHome } from "./testHome";

const mockPower = { writesLeft: Infinity, wasCut: false };

/** Whether one more write still reaches the disk. */
function mockTakeWrite(): boolean {
  // With writesLeft at 1, the first write takes it to 0 and passes, the second takes it to -1 and
  // is cut. wasCut then stays set, so no later write slips through. Infinity minus 1 is still
  // Infinity, which means no limit.
  mockPower.writesLeft -= 1;
  mockPower.wasCut ||= mockPower.writesLeft < 0;
  return !mockPower.wasCut;
}

jest.mock("@/platform/database.fake", () => {
  const real = jest.requireActual<typeof import("@/platform/database.fake")>("@/platform/database.fake");
  const write =
    (operation: (...args: never[]) => Promise<unknown>) =>
    (...args: never[]) =>
      mockTakeWrite() ? operation(...args) : Promise.reject(new Error("The app is gone"));
  return {
    ...real,
    async openDatabase(name: string) {
      const database = await real.openDatabase(name);
      // Only these two are counted. A transaction is one write, let through or rejected as a
      // whole.
      return { ...database, run: write(database.run), transaction: write(database.transaction) };
    },
  };
});

/**
 * Copied before the first replacement. Otherwise each test would wrap the wrapper of the test
 * before it, and one write would be counted several times.
 */
const realWrites = { ...keyValueStore };
beforeEach(() => {
  jest.spyOn(console, "error").mockImplementation(() => undefined);
  for (const name of ["setItem", "multiSet", "removeItem"] as const) {
    const write = realWrites[name] as (...args: unknown[]) => Promise<void>;
    // A cut write here resolves without storing anything, whereas a cut database write rejects.
    keyValueStore[name] = async (...args: unknown[]) => (mockTakeWrite() ? write(...args) : undefined);
  }
});

const COLUMNS = "completed_focus_round_count AS rounds, actual_duration_seconds AS seconds";

interface Moment {
  settings?: Partial<VererazuSettings>;
  /** Up to just before the writes that are cut off. */
  before(home: TestHome): Promise<unknown>;
  happen(home: TestHome): unknown;
  /** What the user does again, should the app not have kept it. */
  repeat?(home: TestHome): unknown;
  record: { rounds: number; seconds: number };
  isSummedUp: boolean;
}

/**
 * Stops 500 ms short of the end. The 600 ms that follow in happen carry the timer past it, so the
 * writes of the end fall under the limit.
 */
const nearlyOneRound = ({ phone }: TestHome) => phone.pass(25 * MINUTE - 500);

const moments: Record<string, Moment> = {
  "a round's end": {
    before: nearlyOneRound,
    happen: ({ phone }) => phone.pass(600),
    record: { rounds: 1, seconds: 1500 },
    isSummedUp: false,
  },
  "a cycle's end": {
    settings: { roundsBeforeLongBreak: 1, longBreakMinutes: 0 },
    before: nearlyOneRound,
    happen: ({ phone }) => phone.pass(600),
    record: { rounds: 1, seconds: 1500 },
    isSummedUp: true,
  },
  "taking a finished round up again": {
    before: ({ phone }) => phone.pass(25 * MINUTE + 500),
    happen: ({ phone }) => phone.timer.extendCompletedFocusWithUndo(5),
    // Finishing at once brings the round back to about its first length. closeTo with -1 digits
    // accepts a difference of less than 5 seconds from 1500.
    repeat: ({ phone }) => phone.timer.finishReopenedFocusEarly(),
    record: { rounds: 1, seconds: expect.closeTo(1500, -1) },
    isSummedUp: false,
  },
  "a stop": {
    async before({ phone, control }) {
      await phone.pass(10 * MINUTE);
      control.requestEnd();
      await phone.pass(100);
    },
    happen: ({ control }) => control.end(),
    repeat: ({ phone, control }) => phone.view.isCycleInProgress && control.end(),
    record: { rounds: 0, seconds: 600 },
    isSummedUp: true,
  },
  "a skip that becomes final": {
    async before({ phone, control }) {
      await phone.pass(10 * MINUTE);
      control.skip();
      await phone.pass(100);
    },
    happen: ({ control }) => control.dismissSkip(),
    record: { rounds: 0, seconds: 600 },
    isSummedUp: false,
  },
  "catching up on two rounds": {
    settings: { roundsBeforeLongBreak: 2, autoStartFocusRounds: true },
    before: ({ phone }) => phone.pass(MINUTE + 500),
    happen({ phone }) {
      phone.sleep(120 * MINUTE);
      return phone.pass(600);
    },
    record: { rounds: 2, seconds: 3000 },
    isSummedUp: true,
  },
};

test.each(Object.entries(moments))(
  "killed after any single write of %s, the app has exactly that focus and its flowers",
  async (_name, moment) => {
    const restorePower = () => void Object.assign(mockPower, { writesLeft: Infinity, wasCut: false });
    // A moment that makes three writes runs four times: with 0, 1 and 2 writes allowed it is cut,
    // with 3 it is not, and the loop ends.
    for (let writes = 0, wasCut = true; wasCut; writes += 1) {
      const home = await openHome(moment.settings);
      await home.start("رياضيات");
      await moment.before(home);
      mockPower.writesLeft = writes;
      await moment.happen(home);
      await home.phone.pass(100);
      wasCut = mockPower.wasCut;
      // A moment that wrote nothing would leave the loop on its first run without having tested a
      // cut.
      expect(wasCut || writes > 0).toBe(true);

      // The restore also resets wasCut, so its value has to be read before this.
      await home.reopenAfter(1000, restorePower);
      moment.repeat?.(home);
      // The number of writes stands on both sides only so that a failure shows where the cut was.
      expect({
        writes,
        sessions: await home.readSessions(COLUMNS),
        flowers: home.flowers().length,
        summedUp: home.summary()?.focusSeconds,
        isInRound: home.phone.state.phase === "focus" && home.phone.state.status !== "idle",
      }).toEqual({
        writes,
        sessions: [moment.record],
        flowers: moment.record.rounds,
        summedUp: moment.isSummedUp ? moment.record.seconds : undefined,
        isInRound: false,
      });
      await home.close();
      resetDatabases();
      keyValueStore.reset();
    }
  },
  60_000,
);
