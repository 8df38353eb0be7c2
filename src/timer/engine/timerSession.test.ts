/*
 * Checks what the loader makes of stored timer records: intact ones come back unchanged, odd
 * values are brought into range, and unusable ones give way to an older version's key. Most cases
 * start from a valid record with a few fields changed, put under the key of a chosen version. The
 * last test covers saving when the storage fails.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import { type TimerSessionRecord, loadTimerSession, saveTimerSession } from "./timerSession";
import { createCycleSettingsKey, createInitialState, createSettingsKey } from "./timerState";

const balanced = createVererazuSettings("balanced");

/**
 * The settings key is made from the same settings that the record carries, as the loader rejects a
 * mismatch. Changes come last and are loosely typed, so that a test can also break the record.
 */
function record(settings = balanced, changes: Record<string, unknown> = {}): TimerSessionRecord {
  return {
    ...createInitialState(settings),
    cycleSeed: 1000,
    cycleSettings: settings,
    settingsKey: createCycleSettingsKey(settings),
    endsAt: null,
    startedAt: null,
    ...changes,
  };
}

async function load(stored: Record<string, unknown>) {
  const storage = createMemoryKeyValueStore();
  for (const [version, value] of Object.entries(stored)) {
    // Strings are stored as they are, which lets a test put in broken JSON.
    storage.entries.set(
      `@vererazu/timer-state-${version}`,
      typeof value === "string" ? value : JSON.stringify(value),
    );
  }
  return loadTimerSession(balanced, 120, storage);
}

test("a saved timer comes back as it was", async () => {
  const storage = createMemoryKeyValueStore();
  const saved = record(balanced, {
    status: "running",
    endsAt: 5000,
    currentRound: 2,
    focusRoundProgresses: [0.4],
  });
  await saveTimerSession(saved, storage);
  // Loaded with another mode as the fallback, to show that the record's own settings win.
  expect(await loadTimerSession(createVererazuSettings("flow"), 120, storage)).toEqual(saved);
});

const calm = createVererazuSettings("calm");
// A focus takes the longer of the stored and the planned length, so 1800 stays and 1000 becomes
// 1500. A break without progresses counts its own round as done, hence three ones in round 3. An
// open timer knows no long break and falls back to focus, where nothing remains to count down.
test.each([
  ["a round past the cycle's last", record(balanced, { currentRound: 7 }), { currentRound: 4 }],
  ["more left than the phase has", record(balanced, { remainingSeconds: 9999 }), { remainingSeconds: 1500 }],
  ["an extended round", record(balanced, { phaseDurationSeconds: 1800 }), { phaseDurationSeconds: 1800 }],
  [
    "a round that is too short",
    record(balanced, { phaseDurationSeconds: 1000 }),
    { phaseDurationSeconds: 1500 },
  ],
  [
    "a break without progresses",
    record(balanced, { phase: "shortBreak", currentRound: 3, focusRoundProgresses: undefined }),
    { focusRoundProgresses: [1, 1, 1], remainingSeconds: 300 },
  ],
  [
    "an open timer in a long break",
    record(calm, { phase: "longBreak", remainingSeconds: 60 }),
    { phase: "focus", remainingSeconds: 0 },
  ],
  [
    "an open break of an hour",
    record(calm, { phase: "shortBreak", phaseDurationSeconds: 3600, remainingSeconds: 3600 }),
    { phase: "shortBreak", phaseDurationSeconds: 1800, remainingSeconds: 1800 },
  ],
])("mends %s", async (_, stored, expected) => {
  expect(await load({ v6: stored })).toMatchObject(expected);
});

test("falls back to an older record when the newest cannot be trusted", async () => {
  const older = record(balanced, { currentRound: 2 });
  const mismatched = record(balanced, { settingsKey: "other" });
  for (const unusable of [
    "{",
    "null",
    mismatched,
    { ...older, status: "gone" },
    { ...older, elapsedSeconds: "1" },
  ]) {
    expect(await load({ v6: unusable, v5: older })).toMatchObject({ currentRound: 2 });
  }
});

test("the oldest records carry no settings and count only under the user's own", async () => {
  // Without settings of its own, a record is checked against the plain key of the user's settings.
  // That is allowed under v3 but not under v4, and a key in the cycle's format does not match.
  const { cycleSettings: _, ...bare } = record(balanced, { settingsKey: createSettingsKey(balanced) });
  expect(await load({ v3: bare })).toMatchObject({ cycleSettings: balanced });
  expect(await load({ v4: bare })).toBeNull();
  expect(await load({ v3: { ...bare, settingsKey: createCycleSettingsKey(balanced) } })).toBeNull();
});

test("a save that fails is tried again and does not hold up the next", async () => {
  const storage = createMemoryKeyValueStore();
  const setItem = jest.spyOn(storage, "setItem");
  const full = new Error("Full");
  // The first save uses up two failures with its one retry and rejects; the third failure hits the
  // next save, whose retry then succeeds.
  setItem.mockRejectedValueOnce(full).mockRejectedValueOnce(full).mockRejectedValueOnce(full);
  const first = saveTimerSession(record(balanced, { currentRound: 2 }), storage);
  await Promise.resolve();
  const next = saveTimerSession(record(balanced, { currentRound: 3 }), storage);
  await expect(first).rejects.toBe(full);
  await next;
  expect(await loadTimerSession(balanced, 120, storage)).toMatchObject({ currentRound: 3 });
});
