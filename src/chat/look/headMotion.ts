import { Animated, Easing } from "react-native";
import { glide } from "@/companion/portrait/motions";

export type WylaHeadState = "idle" | "thinking" | "writing" | "speaking" | "glad" | "listening";
export type HeadPose = ReturnType<typeof createHeadPose>;

const IN_OUT = Easing.inOut(Easing.quad);
const OUT = Easing.out(Easing.quad);

export function createHeadPose() {
  return {
    lookX: new Animated.Value(0),
    lookY: new Animated.Value(0),
    /** The height of the eyes. */
    open: new Animated.Value(1),
    widen: new Animated.Value(1),
    /** Degrees. */
    tilt: new Animated.Value(0),
    bob: new Animated.Value(0),
  };
}

/** Moves the head as its state asks, until the returned function is called. */
export function moveHead(pose: HeadPose, state: WylaHeadState, size: number, isStill: boolean): () => void {
  const { lookX, lookY, open, widen, tilt, bob } = pose;
  // The eyes of a small head are too large for it, and would look out over its edge.
  const reach = (size < 28 ? 0.05 : 0.11) * size;
  const timers = new Set<ReturnType<typeof setTimeout>>();
  // One of each at a time, so that an hour of glances leaves nothing behind.
  const running = new Map<string, Animated.CompositeAnimation>();

  function play(part: string, animation: Animated.CompositeAnimation) {
    running.get(part)?.stop();
    running.set(part, animation);
    animation.start();
  }
  function look(x: number, y: number, ms: number, easing?: typeof OUT) {
    play("gaze", Animated.parallel([glide(lookX, x, ms, easing), glide(lookY, y, ms, easing)]));
  }
  /** `act` answers with the wait for its next turn. */
  function repeat(wait: number, act: () => number) {
    const timer = setTimeout(() => {
      timers.delete(timer);
      repeat(act(), act);
    }, wait);
    timers.add(timer);
  }
  function glance() {
    if (state === "thinking") {
      look(random(-reach, reach), random(-reach, -0.35 * reach), 220, OUT);
      return random(700, 1500);
    }
    if (Math.random() < 0.45) look(0, 0, 180, OUT);
    else look(random(-reach, reach), random(-0.7 * reach, 0.6 * reach), 180, OUT);
    return random(1400, 3600);
  }
  function blink() {
    const once = () => [glide(open, 0.06, 70), glide(open, 1, 110)];
    const again = Math.random() < 0.2 ? [glide(open, 1, 90), ...once()] : [];
    play("lids", Animated.sequence([...once(), ...again]));
    return random(2200, 5200);
  }
  function stop() {
    timers.forEach(clearTimeout);
    running.forEach((animation) => animation.stop());
  }

  play("widen", glide(widen, state === "listening" ? 1.15 : 1, 220));
  play("lids", glide(open, state === "glad" ? 0.3 : 1, 180));
  if (isStill) {
    for (const value of [lookX, lookY, tilt, bob]) value.setValue(0);
    return stop;
  }
  play("tilt", glide(tilt, state === "listening" ? -8 : 0, 260, IN_OUT));
  // A hop that was cut off would leave him in the air.
  play("bob", glide(bob, 0, 190));
  if (state !== "glad" && state !== "speaking") repeat(random(900, 2200), blink);

  switch (state) {
    case "writing":
      play("line", glide(lookY, 0.35 * reach, 200));
      play("gaze", forever(glide(lookX, reach, 140), glide(lookX, -reach, 760, Easing.linear)));
      break;
    case "glad": {
      const hop = (height: number, ms: number) => [glide(bob, -height * size, ms), glide(bob, 0, 190)];
      look(0, 0, 160);
      play("bob", Animated.sequence([...hop(0.07, 150), ...hop(0.05, 140)]));
      break;
    }
    case "listening":
      look(0, 0, 200);
      break;
    case "speaking":
      look(0, 0, 180);
      play("lids", forever(glide(open, 0.78, 260, IN_OUT), glide(open, 1, 300, IN_OUT)));
      play("bob", forever(glide(bob, -0.035 * size, 320, IN_OUT), glide(bob, 0, 380, IN_OUT)));
      break;
    default:
      repeat(400, glance);
  }
  return stop;
}

/** Each turn goes on from where the last one ended. */
function forever(...steps: Animated.CompositeAnimation[]) {
  return Animated.loop(Animated.sequence(steps), { resetBeforeIteration: false });
}

function random(from: number, to: number): number {
  return from + Math.random() * (to - from);
}
