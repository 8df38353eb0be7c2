/*
 * Drives the hook through timer inputs and checks the stage, the forecast flower and the second
 * plant of a reopened round. Each test first replaces the garden in the shared store, so that
 * nothing of an earlier test remains, and flushes it before rendering. The flushes inside `act`
 * let the hook's effects and store updates settle before a result is read. Completions go through
 * `recordGrowthCompletion`, so forecasts are compared with flowers that the store really made.
 */
import { act, renderHook } from "@testing-library/react-native";
import { keyValueStore } from "@/platform/keyValue.fake";
import { flushGrowth, getGrowthSnapshot, recordGrowthCompletion, updateGrowth } from "./growthStore";
import { testGarden, testPlant } from "./testGarden";
import { type FocusGrowthInput, useFocusGrowth } from "./useFocusGrowth";

const RUNNING: FocusGrowthInput = {
  ready: true,
  status: "running",
  phase: "focus",
  cycleSeed: 7,
  round: 2,
  rounds: 2,
  elapsed: 0,
  duration: 1500,
  reopened: false,
};

/**
 * The seeded flower is round 1 of cycle 7, so round 2 later lands at index 1 of `plants`. The
 * returned function starts from RUNNING at each call: fields given to one call do not carry over
 * to the next.
 */
async function openPot() {
  updateGrowth(() => testGarden([testPlant("7:1", Date.now())]));
  await flushGrowth();
  const { result, rerender } = renderHook(useFocusGrowth, { initialProps: RUNNING });
  await act(flushGrowth);
  return async (timer: Partial<FocusGrowthInput>) => {
    rerender({ ...RUNNING, ...timer });
    await act(flushGrowth);
    return result.current;
  };
}

function complete(durationSeconds: number, reopened = false) {
  recordGrowthCompletion({
    cycleSeed: 7,
    round: 2,
    final: true,
    completedAt: Date.now(),
    kind: "structured",
    durationSeconds,
    reopened,
  });
}

// At 975 of 1500 seconds, 65% of the round, the plant is a bud and gets a forecast.
test("the plant grows with the round, never shrinks, and writes only when its stage changes", async () => {
  const pot = await openPot();
  expect(await pot({ elapsed: 300 })).toMatchObject({ stage: 2, prepareLook: undefined });
  const { prepareLook } = await pot({ elapsed: 975 });
  expect(prepareLook).toMatchObject({ species: "sunflower", dew: true });

  const write = jest.spyOn(keyValueStore, "multiSet");
  // `toBe` asks for the same object: a timed round's forecast depends on its full length, so
  // another second must not compute it again.
  expect((await pot({ elapsed: 976 })).prepareLook).toBe(prepareLook);
  // 976 of 2400 seconds is just 41%, but the stored stage 3 wins through the hook's `Math.max`.
  expect((await pot({ elapsed: 976, duration: 2400 })).stage).toBe(3);
  expect((await pot({ phase: "longBreak" })).stage).toBe(3);
  // Round 3 has another plant id, so the stage stored for "7:2" does not count for it.
  expect((await pot({ phase: "shortBreak", round: 3 })).stage).toBeNull();
  expect((await pot({ status: "idle", round: 3 })).stage).toBeNull();
  expect(write).not.toHaveBeenCalled();

  complete(1500);
  expect(await pot({ phase: "longBreak" })).toMatchObject({ stage: 4, prepareLook: undefined });
  expect(getGrowthSnapshot().state.plants[1]!.look).toEqual(prepareLook);
});

// 2400 seconds make a bud in both cases: of 3600 they are two thirds, more than the 65% that
// sufficed above.
test.each([
  ["an earlier day's intention", {}, "violet"],
  ["a round of an hour", { intentionText: "", duration: 3600 }, "passion_flower"],
])("the bud gets ready the flower for %s", async (_name, timer, species) => {
  const days = [3, 2].map((day) => testPlant(`${day}:1`, Date.now() - day * 86_400_000, "orchid"));
  updateGrowth(() => testGarden([{ ...days[0]!, intentionText: "رياضيات" }, days[1]!]));
  await flushGrowth();
  const input = { ...RUNNING, round: 1, intentionText: "رياضيات", elapsed: 2400, ...timer };
  const { result } = renderHook(useFocusGrowth, { initialProps: input });
  await act(flushGrowth);
  expect(result.current.prepareLook?.species).toBe(species);
});

// A paused forecast must be exact: 6105 + 1096 = 7201 seconds just passes two hours (7200), while
// rounding down to 1080 would give 7185. Running, 1155 is rounded to 1140, and 7245 is still past
// the mark.
test.each([
  ["running", 1155],
  ["paused", 1096],
] as const)(
  "a %s open timer's bud is the flower that the garden gets after %i seconds",
  async (status, elapsed) => {
    // Two hours in one day are reached in the middle of this round.
    updateGrowth(() => testGarden([{ ...testPlant("7:1", Date.now()), durationSeconds: 6105 }]));
    await flushGrowth();
    const input = { ...RUNNING, status, elapsed, duration: null, rounds: 4 };
    const { result } = renderHook(useFocusGrowth, { initialProps: input });
    await act(flushGrowth);
    const { prepareLook } = result.current;
    const round = { cycleSeed: 7, round: 2, final: false, completedAt: Date.now() };
    recordGrowthCompletion({ ...round, kind: "open", durationSeconds: elapsed });
    await act(flushGrowth);
    expect(prepareLook).toEqual(getGrowthSnapshot().state.plants[1]!.look);
  },
);

// The first flower took 1500 seconds, so 1800 leaves 300 for the second. In the break the pot
// shows "7:2" again until the extra plant is recorded.
test("a round that is taken up again grows a second plant from its own first second", async () => {
  const pot = await openPot();
  complete(1500);
  const again = { reopened: true, duration: 3300 };
  expect(await pot({ ...again, elapsed: 1800 })).toMatchObject({
    plantId: "7:2:extra",
    continuing: true,
    plantElapsed: 300,
    stage: 2,
  });
  expect((await pot({ ...again, elapsed: 3000 })).stage).toBe(3);
  expect(await pot({ phase: "longBreak" })).toMatchObject({ plantId: "7:2", stage: 4 });
  complete(3300, true);
  expect(await pot({ phase: "longBreak" })).toMatchObject({
    plantId: "7:2:extra",
    continuing: false,
    stage: 4,
  });
});
