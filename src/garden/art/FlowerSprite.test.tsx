/*
 * Renders `FlowerSprite` with numbered pictures and checks which are mounted, which can be seen,
 * and how often `onBloomEnd` is called. `plantBud` stops the clock, shows a bud with a rose
 * expected, and hands back `bloom`, which rerenders the same sprite as a flower. Pictures count as
 * loaded only when a test calls `tell`, and animations move on through `clock.advance`, so each
 * test sets the order of loading and playing itself.
 */
import { act, render, screen } from "@testing-library/react-native";
import { Image } from "expo-image";
import { AccessibilityInfo, StyleSheet } from "react-native";
import type { ReactTestInstance } from "react-test-renderer";
import { stopClock } from "@tests/clock";
import { FlowerSprite, type FlowerSpriteProps } from "./FlowerSprite";

const BUD = 4;
/**
 * Every picture gets its own number: `frames(10)` has the bloom 10 to 14 and the dewy flower 17,
 * `frames(20)` has the dewy flower 27.
 */
const frames = (from: number) => ({
  bloom: [0, 1, 2, 3, 4].map((index) => from + index),
  dew: from + 7,
  portrait: from + 8,
  portraitDew: from + 9,
});
const manifest = {
  stages: { seed: 1, sprout: 2, leaves: 3, bud: BUD },
  species: { rose: { light: frames(10) }, iris: { light: frames(20) } },
};
const rose = { species: "rose", color: "light", dew: true } as const;
const OPEN_ROSE = 17;

const pictures = () => screen.UNSAFE_queryAllByType(Image);
const mounted = () => pictures().map(({ props }) => props.source);
/**
 * Reaches only the pictures mounted before the call. A full load therefore takes three calls: the
 * open flower, frames 0 to 2, then frames 3 and 4.
 */
const tell = (event: "onLoad" | "onError") => act(() => pictures().forEach(({ props }) => props[event]?.()));

function opacityOf(view: ReactTestInstance | null): number {
  if (!view) return 1;
  // A composite component hands its style down to a host view, so counting both would multiply one
  // opacity in twice.
  const own =
    typeof view.type === "string" || view.type === Image ? StyleSheet.flatten(view.props.style)?.opacity : 1;
  return (own ?? 1) * opacityOf(view.parent);
}
const seen = () =>
  pictures()
    .filter((picture) => opacityOf(picture) > 0)
    .map(({ props }) => props.source);

async function plantBud({ reduceMotion = false, loads = 3 } = {}) {
  jest.spyOn(AccessibilityInfo, "isReduceMotionEnabled").mockResolvedValue(reduceMotion);
  const clock = stopClock("2026-03-02T09:00");
  const onBloomEnd = jest.fn();
  const sprite = (props: Partial<FlowerSpriteProps>) => (
    <FlowerSprite
      manifest={manifest}
      onBloomEnd={onBloomEnd}
      prepareLook={rose}
      size={100}
      stage={3}
      {...props}
    />
  );
  render(sprite({}));
  // Lets the promised motion setting arrive before any picture loads.
  await clock.advance(0);
  for (let load = 0; load < loads; load += 1) tell("onLoad");
  async function bloom(props: Partial<FlowerSpriteProps> = {}) {
    screen.rerender(
      sprite({ ...rose, stage: 4, bloomProgress: 0, playKey: "a", prepareLook: undefined, ...props }),
    );
    await clock.advance(0);
  }
  return { clock, onBloomEnd, bloom };
}

test("frames load three at a time behind the bud, play without a blink, and end once on the open flower", async () => {
  const { clock, onBloomEnd, bloom } = await plantBud({ loads: 1 });
  expect(mounted()).toEqual([BUD, OPEN_ROSE, 10, 11, 12]);
  tell("onLoad");
  tell("onLoad");
  expect(seen()).toEqual([BUD]);

  await bloom();
  const shown = new Set<number>();
  // Five frames lie 400 ms apart in a bloom of 1600 ms, so steps of 20 ms look closely at each
  // change, and 1700 ms reaches the open flower.
  for (let time = 0; time < 1700; time += 20) {
    expect(seen()).not.toEqual([]);
    for (const picture of seen()) shown.add(picture);
    await clock.advance(20);
  }
  expect([...shown]).toEqual([10, 11, 12, 13, 14, OPEN_ROSE]);

  // A new size mounts a new player with nothing loaded, which meets key "a" again. It ends once
  // its flower loads, but that key has already been reported.
  await bloom({ size: 120 });
  tell("onLoad");
  await bloom({ size: 120, playKey: null, bloomProgress: 1 });
  expect(seen()).toEqual([OPEN_ROSE]);
  expect(onBloomEnd).toHaveBeenCalledTimes(1);
});

test("the real flower shows where the forecast was wrong", async () => {
  const { onBloomEnd, bloom } = await plantBud();
  // At stage 4 the iris replaces the expected rose, so its player starts empty and the bud stays
  // until picture 27 loads.
  await bloom({ species: "iris", prepareLook: rose });
  expect(seen()).toEqual([BUD]);
  tell("onLoad");
  expect(seen()).toEqual([27]);
  expect(onBloomEnd).toHaveBeenCalledTimes(1);
});

test("with reduced motion no frame is loaded, and the flower is there at once", async () => {
  const { onBloomEnd, bloom } = await plantBud({ reduceMotion: true });
  await bloom();
  expect(mounted()).toEqual([BUD, OPEN_ROSE]);
  expect(seen()).toEqual([OPEN_ROSE]);
  expect(onBloomEnd).toHaveBeenCalledTimes(1);
});

// The number is the time in ms until the end is due, checked 50 ms before and after; 0 means at
// once.
test.each<[string, Partial<FlowerSpriteProps>, number, boolean]>([
  ["its picture never comes", {}, 1500, false],
  ["its picture fails", {}, 0, true],
  ["it has no pictures and is drawn", { species: "tulip" }, 1600, false],
  ["it is no flower yet", { stage: 2 }, 0, false],
])("a bloom ends exactly once when %s", async (_name, props, ms, fails) => {
  const { clock, onBloomEnd, bloom } = await plantBud({ loads: 0 });
  if (fails) tell("onError");
  await bloom(props);
  if (ms > 0) {
    await clock.advance(ms - 50);
    expect(onBloomEnd).not.toHaveBeenCalled();
    await clock.advance(100);
  }
  expect(onBloomEnd).toHaveBeenCalledTimes(1);
  // A picture that comes after the end may still show, but must not end the play again.
  tell("onLoad");
  await clock.advance(5000);
  expect(onBloomEnd).toHaveBeenCalledTimes(1);
});

test("a glint waits for the open flower, and is over after a second", async () => {
  const { clock, bloom } = await plantBud();
  const glint = () => opacityOf(pictures().find(({ props }) => props.tintColor)!);
  await bloom({ glintKey: "g" });
  // Just past the 1600 ms of the bloom, when the open flower has taken over.
  await clock.advance(1640);
  await clock.advance(420);
  expect(glint()).toBeCloseTo(0.5, 1);
  await clock.advance(720);
  expect(glint()).toBe(0);
});
