/*
 * Runs the islet's hook against the real growth store with a stopped clock. Each test opens a
 * meadow with some flowers, then changes the options or adds plants and moves time on by hand.
 * Together they follow a flower's coming in, the filling of the islet, the turn of the week and
 * the companion's lines, above all what must wait until the meadow is in view.
 */
import { act, renderHook } from "@testing-library/react-native";
import { AccessibilityInfo, type Animated } from "react-native";
import type { GrowthPlant } from "@/garden/model/growthPlant";
import { flushGrowth, getGrowthSnapshot, updateGrowth } from "@/garden/model/growthStore";
import { testGarden, testPlant } from "@/garden/model/testGarden";
import { stopClock } from "@tests/clock";
import { useIsletMeadow } from "./useIsletMeadow";

type Options = Parameters<typeof useIsletMeadow>[0];
/**
 * `resting` is left out, so the hook's default of true holds.
 */
const SEEN: Options = { active: true, inView: true, potId: null };
const flower = (round: number, day = "02") => testPlant(`1:${round}`, `2026-03-${day}T09:00`);
/**
 * `Animated.Value` has no public way to read its number at once, hence the cast to an internal
 * method.
 */
const valueOf = (value?: Animated.Value) => (value as unknown as { __getValue(): number }).__getValue();

async function openMeadow(count: number, reduceMotion = false) {
  jest.spyOn(AccessibilityInfo, "isReduceMotionEnabled").mockResolvedValue(reduceMotion);
  const clock = stopClock("2026-03-02T09:00");
  updateGrowth(() => testGarden(Array.from({ length: count }, (_, round) => flower(round))));
  await flushGrowth();
  const { result, rerender } = renderHook(useIsletMeadow, { initialProps: SEEN });
  // The mocked reduce-motion setting arrives through a promise, so it needs a turn to settle
  // before anything is checked.
  await clock.advance(0);
  return {
    clock,
    result,
    // A function, because `result.current` is replaced at each render.
    ids: () => result.current.scene?.placed.map(({ plant }) => plant.id),
    // Options start from `SEEN` each time and do not add up: a later call without `potId` empties
    // the pot again.
    show: (options: Partial<Options>) => rerender({ ...SEEN, ...options }),
    async add(...plants: GrowthPlant[]) {
      updateGrowth((state) => ({ ...state, plants: [...state.plants, ...plants] }));
      await act(flushGrowth);
    },
  };
}

test("a flower that leaves the pot out of view stays hidden until it can be seen coming", async () => {
  const { clock, result, ids, show, add } = await openMeadow(1);
  expect(result.current.scene!.reveal).toBeUndefined();
  show({ potId: "1:1" });
  await add(flower(1));
  expect(ids()).toEqual(["1:0"]);

  // This also takes the flower out of the pot, so it joins the islet while nobody can see it.
  show({ inView: false });
  await clock.advance(5000);
  // Taken now, since `reveal` is gone once the flower has come in, while the value itself can
  // still be read.
  const { id, progress } = result.current.scene!.reveal!;
  expect([id, valueOf(progress)]).toEqual(["1:1", 0]);
  show({});
  await clock.advance(750);
  expect(valueOf(progress)).toBe(1);
  expect(result.current.scene!.reveal).toBeUndefined();
});

test("flowers that come together, unseen after each other, or while the scene is away, simply stand there", async () => {
  const { result, show, add } = await openMeadow(1);
  await add(flower(1), flower(2));
  expect(result.current.scene!.reveal).toBeUndefined();
  show({ inView: false });
  // One flower alone would wait for its reveal, but a second follows before the first was seen.
  await add(flower(3));
  await add(flower(4));
  expect(result.current.scene!.reveal).toBeUndefined();
  show({ active: false });
  await add(flower(5));
  expect(result.current.scene).toBeNull();
  show({});
  expect(result.current.scene!.reveal).toBeUndefined();
});

test.each([false, true])(
  "the flower that fills the islet is celebrated; reduced motion: %s",
  async (reduceMotion) => {
    // With 43 of 44 slots taken, the next flower is the one that fills the islet.
    const { clock, result, add } = await openMeadow(43, reduceMotion);
    await add(flower(43));
    expect(result.current.celebrating).toBe(true);
    expect(result.current.scene!.glow !== undefined).toBe(!reduceMotion);
    await clock.advance(2400);
    // The 45th flower takes over a slot, but `filledBy` still names the 44th, so nothing is
    // celebrated again.
    await add(flower(44));
    expect(result.current).toMatchObject({ celebrating: false, scene: { glow: undefined } });
  },
);

test.each([false, true])(
  "the old week stays until it has been seen to go; reduced motion: %s",
  async (reduceMotion) => {
    const { clock, result, ids, show, add } = await openMeadow(2, reduceMotion);
    show({ inView: false });
    await add(flower(2, "07"));
    // Time out of view does not count: the fade has not begun.
    await clock.advance(5000);
    expect(ids()).toEqual(["1:0", "1:1"]);
    show({});
    // Halfway through the fade of 900 ms the old week still stands. With reduced motion the fade
    // takes no time, so the new week is already there.
    await clock.advance(450);
    expect(ids()).toEqual(reduceMotion ? ["1:2"] : ["1:0", "1:1"]);
    await clock.advance(500);
    expect(ids()).toEqual(["1:2"]);
    expect(valueOf(result.current.scene!.opacity)).toBe(1);
    expect(result.current.line?.key).toBe("meadow:kept");
    // The week is stored, but the line is not marked as said, because `lineShown` was not called.
    expect(getGrowthSnapshot().state.meadow).toMatchObject({ week: "2026-03-07", keptLineSaid: false });
  },
);

test("the arrival line waits for a drawn flower and a break, and is due until it was shown", async () => {
  const { result, show } = await openMeadow(1);
  expect(result.current.line).toBeNull();
  // Now the flower gets drawn, but outside a break, so the line is still held back.
  show({ resting: false });
  act(() => result.current.flowerDrawn("1:0"));
  expect(result.current.line).toBeNull();
  show({});
  expect(result.current.line?.key).toBe("meadow:arrival");
  result.current.lineShown();
  await act(flushGrowth);
  // Clears the line on display. It cannot be raised again, as the hook remembers which lines it
  // has raised.
  act(() => result.current.lineDone());
  expect(result.current.line).toBeNull();
  expect(getGrowthSnapshot().state.meadow.arrivalLineSaid).toBe(true);
});
