/*
 * Plays single scenes of the onboarding without the app around them: a lock, a file to drag, and
 * the story's films. `show` starts the fake clock and renders, and `pass` moves that clock on.
 * `drag` sends a whole gesture to the detector on the screen, while `plainCallsOfDrag` reads the
 * same gesture's handlers for calls that a phone's animation thread could not make.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { type ReactElement, useState } from "react";
import { AccessibilityInfo, AppState } from "react-native";
import { GestureDetector, State } from "react-native-gesture-handler";
import { fireGestureHandler } from "react-native-gesture-handler/jest-utils";
import { SceneCardsDemo } from "@/onboarding/demos/SceneCardsDemo";
import { SceneShieldDemo } from "@/onboarding/demos/SceneShieldDemo";
import { StoryOpening } from "@/onboarding/story/StoryOpening";
import { renderScreen } from "@tests/renderScreen";
import { startClock } from "./device/clock";
import { cinema } from "./device/video";

async function pass(ms: number) {
  // Each step has its own `act`, so what React draws after one is there before the next timers
  // run. Time is rounded up to full steps: 250 would pass 300.
  for (let left = ms; left > 0; left -= 100) await act(() => jest.advanceTimersByTimeAsync(100));
}

/** The scenes alone: the start of the whole app is the flow's test. */
async function show(scene: ReactElement) {
  // The clock comes before the render, so that timers set on mounting belong to it.
  startClock(new Date("2026-03-02T09:00"));
  AppState.currentState = "active";
  jest.spyOn(AccessibilityInfo, "isReduceMotionEnabled").mockResolvedValue(false);
  renderScreen(scene);
  await pass(300);
}

/**
 * Throws unless exactly one detector is drawn, so it suits scenes with a single drag. It is looked
 * up at each call, as a render may bring a new gesture.
 */
const gesture = () => screen.UNSAFE_getByType(GestureDetector).props.gesture;

async function drag(dx: number, dy: number, { velocityX = 0, state = State.END as State } = {}) {
  // The finger starts at 300, 600, so `drag(-100, 0)` ends at 200, 600.
  const there = { absoluteX: 300 + dx, absoluteY: 600 + dy };
  await act(async () =>
    fireGestureHandler(gesture(), [
      { state: State.BEGAN, absoluteX: 300, absoluteY: 600 },
      { state: State.ACTIVE, ...there },
      { state, ...there, velocityX, velocityY: 0 },
    ]),
  );
  await pass(700);
}

/**
 * What the worklets' Babel plugin leaves on a function: its code as text, and the variables it
 * captured, by name. A plain function has neither.
 */
interface Worklet {
  name: string;
  __initData?: { code: string };
  __closure?: Record<string, unknown>;
}

/** Here every function runs anywhere; a phone's animation thread ends the app at a call of a plain one. */
function plainCalls(worklet: Worklet): string[] {
  // Without `__initData` the function is no worklet, so its own name is the finding.
  if (!worklet.__initData) return [worklet.name];
  const { code } = worklet.__initData;
  return Object.entries(worklet.__closure ?? {}).flatMap(([name, value]) => {
    // A captured function counts only where the code calls it, as `name(` or `name?.(`. One that
    // is merely handed on, as to `scheduleOnRN`, may be plain.
    const isCalled = typeof value === "function" && new RegExp(`\\b${name}(\\?\\.)?\\(`).test(code);
    const isLibrary = /^(with[A-Z]|scheduleOnRN)/.test(name);
    // A worklet that is called is searched in turn, so a plain call deeper down is reported as
    // well.
    return isCalled && !isLibrary ? plainCalls(value) : [];
  });
}

function plainCallsOfDrag() {
  const { onBegin, onStart, onUpdate, onEnd } = gesture().handlers;
  return [onBegin, onStart, onUpdate, onEnd].flatMap(plainCalls);
}

/**
 * Keeps `locked` for the scene, which only reports `onLock` and gets the new state back as a prop.
 */
function Lock() {
  const [locked, setLocked] = useState(false);
  const action = { label: "التالي", onPress() {} };
  const lock = { locked, onLock: () => setLocked(true) };
  return <SceneShieldDemo {...lock} action={action} honest="تجربة" intention="درس" soundOn={false} />;
}

test("the lock is dragged on the animation thread, and a slide that the system takes away locks nothing", async () => {
  await show(<Lock />);
  expect(plainCallsOfDrag()).toEqual([]);
  await drag(-100, 0);
  await drag(-400, 0, { state: State.CANCELLED });
  expect(screen.queryByText("التالي")).toBeNull();
  // As short as the first slide, which locked nothing; the speed to the left makes the difference.
  await drag(-100, 0, { velocityX: -1200 });
  screen.getByText("التالي");
});

test("the file is dragged on the animation thread, and is read only when it is let go over the zone", async () => {
  const onUpload = jest.fn();
  await show(<SceneCardsDemo onGrade={() => {}} onUpload={onUpload} />);
  expect(plainCallsOfDrag()).toEqual([]);
  // 40 upwards falls short of the zone and 130 reaches it, but a cancelled drag must not count
  // even there.
  await drag(0, -40);
  await drag(0, -130, { state: State.CANCELLED });
  expect(onUpload).not.toHaveBeenCalled();
  await drag(0, -130);
  expect(onUpload).toHaveBeenCalledTimes(1);
});

test("the story stays on its films though a view tells only the first frame of its first one", async () => {
  const sound = { play() {}, pause() {}, duckForShot() {} };
  await show(<StoryOpening muted onDone={() => {}} onToggleMuted={() => {}} sound={sound} />);
  // The event is sent once, to the views drawn now, and is not repeated when the second film
  // begins.
  for (const view of screen.UNSAFE_root.findAllByType("VideoView" as never))
    fireEvent(view, "firstFrameRender");
  await pass(5000);
  fireEvent.press(screen.getByRole("button", { name: /المس الشاشة/ }));
  await pass(9000);
  screen.getByLabelText("المشهد 2 من 3");
  expect(cinema.playing().map((player) => player.loop)).toEqual([false]);
});
