/*
 * Runs the player against a hand-driven clock and a small imitation of the view, then compares the
 * order in which clips lay on top. Each script changes inputs or lets time pass; the imitation
 * answers the published layers with reports of loaded pictures and finished fades, as the real
 * view does. A moment without a loaded picture is recorded as "nothing", so a gap shows up in the
 * result.
 */
import type { FigureInputs } from "./figureInputs";
import { createFigurePlayer } from "./figurePlayer";
import type { Clock } from "./keyedTimers";
import { VIDEO_WYLA_FADE_MS, type WylaClip } from "./wylaClips";

const STANDING: FigureInputs = {
  live: true,
  calm: true,
  speaking: false,
  joyful: false,
  facing: false,
  potGlance: 0,
  move: null,
  hidePot: false,
  seated: false,
  working: false,
  holdPosture: false,
};
const READING = { seated: true, working: true };
const LOAD_MS = 50;

/** The player under a view whose pictures take a moment to load; `seen` lists what lay on top. */
function stage(start: Partial<FigureInputs> = {}, neverLoads: WylaClip[] = []) {
  let now = 0;
  let due: { at: number; action(): void }[] = [];
  const clock: Clock = {
    now: () => now,
    after(ms, action) {
      const timer = { at: now + ms, action };
      // The sort is stable, so timers due at the same moment run in the order they were set.
      due = [...due, timer].sort((a, b) => a.at - b.at);
      return () => void (due = due.filter((other) => other !== timer));
    },
  };
  let inputs = { ...STANDING, ...start };
  const player = createFigurePlayer(inputs, clock, () => 0);
  // Keys already handled; drawing happens after many changes, and each layer may load and fade
  // just once.
  const [asked, loaded, fading] = [new Set<number>(), new Set<number>(), new Set<number>()];
  const seen: (WylaClip | "nothing")[] = [];

  function draw() {
    const { base, oldBase, shot } = player.layers.get();
    for (const layer of [base, shot]) {
      if (!layer || asked.has(layer.key) || neverLoads.includes(layer.clip)) continue;
      asked.add(layer.key);
      // Marked as loaded before the player hears of it, because that report may draw again at
      // once.
      clock.after(LOAD_MS, () => (loaded.add(layer.key), player.layerShown(layer.key)));
    }
    // The upper layers begin to fade only when the base has its picture, which is the order the
    // real view keeps.
    for (const layer of base.ready ? [oldBase, shot?.stage === "leaving" && shot] : []) {
      if (!layer || fading.has(layer.key)) continue;
      fading.add(layer.key);
      clock.after(VIDEO_WYLA_FADE_MS, () => player.layerGone(layer.key));
    }
    // Searches from the top down and skips layers still loading, as these would not be visible.
    // Before the very first picture nothing is recorded.
    const top = [shot, oldBase, base].find((layer) => layer && loaded.has(layer.key))?.clip ?? "nothing";
    if (loaded.size > 0 && top !== seen.at(-1)) seen.push(top);
  }
  function pass(ms: number) {
    const end = now + ms;
    // The clock steps to each timer's own moment before it acts, so a timer set by that action
    // counts from there and can still fire within the same pass.
    while (due[0] && due[0].at <= end) {
      const timer = due.shift()!;
      now = timer.at;
      timer.action();
    }
    now = end;
  }
  const set = (change: Partial<FigureInputs>) => player.setInputs((inputs = { ...inputs, ...change }));
  player.layers.subscribe(draw);
  // Like the mount of the real view: the first inputs start the player's timers. The 100 ms then
  // cover the 50 ms of loading, so the scripts begin with a base on stage.
  set({});
  draw();
  pass(100);
  return { seen, set, pass, player };
}

const move = (id: NonNullable<FigureInputs["move"]>["id"], key = 1) => ({ move: { id, key } });

// Each row holds a title, the starting inputs, the steps and the expected clips. A number lets
// that many milliseconds pass and an object changes inputs: wave, 4000, wave with key 2, 4000
// gives two waves with rest around them.
test.each<[string, Partial<FigureInputs>, (Partial<FigureInputs> | number)[], string]>([
  [
    "the same gesture plays twice",
    {},
    [move("wave"), 4000, move("wave", 2), 4000],
    "rest wave rest wave rest",
  ],
  ["what was there from the start does not play", { ...move("wave"), joyful: true }, [5000], "rest"],
  [
    "of two wishes during a shot the later one follows",
    {},
    [move("wave"), 100, move("cheer", 2), move("smile", 3), 7000],
    "rest wave rest smile rest",
  ],
  ["he does not ponder while he speaks", { speaking: true }, [move("ponder"), 7000], "rest"],
  ["speech ends a blink", {}, [10_100, { speaking: true }, 400], "rest blink rest"],
  ["but not a smile", {}, [move("smile"), 100, { speaking: true }, 2000], "rest smile"],
  ["he listens once each time the user turns to him", {}, [{ facing: true }, 30_000], "rest listen rest"],
  ["a moving base begins again under the shot", { calm: false }, [move("wave"), 4000], "idle wave idle"],
  ["from the book he looks up before he beams", READING, [move("smile"), 6000], "seat up heed beam seat"],
  [
    "he looks up for a touch, and down a while after",
    READING,
    [{ facing: true }, 2200, { facing: false }, 3000],
    "seat up heed down seat",
  ],
  [
    "asked about the pot he regards it, then the user",
    READING,
    [{ facing: true, potGlance: 1 }, 5000],
    "seat regard heed",
  ],
  [
    "he gets up for a break and sits down after it",
    READING,
    [{ working: false }, 8000, { working: true }, 7000],
    "seat close rest open seat",
  ],
  ["but not while he is held", READING, [{ working: false, holdPosture: true }, 9000], "seat"],
  ["coming to rest he looks at the pot", { calm: false }, [{ calm: true }, 10_500], "idle rest glance rest"],
  ["unless there is none", { calm: false, hidePot: true }, [{ calm: true }, 9000], "idle rest"],
  [
    "stilled, he leaves a shot without a gap",
    { calm: false },
    [move("wave"), 500, { live: false }, 60_000],
    "idle wave rest",
  ],
  [
    "and takes each pose without one",
    { ...READING, live: false },
    [{ facing: true }, 100, { working: false }, move("wave"), 60_000],
    "seat heed rest",
  ],
])("%s", (_, start, steps, expected) => {
  const { seen, set, pass } = stage(start);
  for (const step of steps) {
    if (typeof step === "number") pass(step);
    else set(step);
  }
  expect(seen.join(" ")).toBe(expected);
});

test("a shot that never loads ends after its time, and leaves him in its pose", () => {
  const { seen, set, pass, player } = stage(READING, ["close"]);
  set({ working: false });
  pass(1000);
  expect(player.layers.get().posture).toBe("moving");
  // Asked for while the closing shot is still waiting for its picture, so it is kept back. When
  // the closing time runs out the book counts as shut, and the wave follows standing.
  set(move("wave"));
  pass(10_000);
  // Rest may or may not come to the top before the wave; either way he ends on it.
  expect(seen.join(" ")).toMatch(/^seat (rest )?wave rest$/);
});

test("an hour of reading never shows an empty stage", () => {
  const { seen, pass } = stage(READING);
  pass(3_600_000);
  // The sets must match exactly, so "nothing" or any unexpected clip within the hour fails the
  // test.
  expect(new Set(seen)).toEqual(new Set(["seat", "read", "gaze"]));
});
