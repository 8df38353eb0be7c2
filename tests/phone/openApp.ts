/**
 * The whole app as an Android phone runs it: the real root and routes, the phone's own files of
 * `src/platform`, the React Compiler, and none of what the phone's engine lacks.
 *
 *     test("a round can be paused", async () => {
 *       const app = await openApp();
 *       await app.type("نية التركيز", "قراءة");
 *       await app.press("ابدأ التركيز");
 *       await app.skip(10 * 60_000);
 *       await app.restart();
 *       await app.see("قراءة");
 *     });
 *
 * Write it into `tests/phone/NAME.test.ts`, and run it with `npx jest tests/phone/NAME`.
 *
 * - A test fails on a captured error, an error or warning in the console, a string outside a text,
 *   and a font that Android would not find. `takeFaults` takes those that it causes on purpose.
 * - Every test has a new phone. What is native is played by the doubles in `device`, which a test
 *   may fill and look into; `device/nativeEdge.ts` lists them and tells how to add one.
 * - For a server, give `settings` the origin of a stand-in, as `sound.test.ts` does.
 * - Every start loads the app's code anew. A module that a test imports is therefore not the app's
 *   own copy: good for texts and rules. For a store, `require` it after the start.
 */
import type * as Library from "@testing-library/react-native";
import type { ReactTestInstance } from "react-test-renderer";
import { PAST_ONBOARDING } from "../pastOnboarding";
import { comeToFront, leaveFront } from "./device/activity";
import { nativeAnimations } from "./device/animations";
import { storedValues } from "./device/asyncStorage";
import { holdScriptTimers, releaseScriptTimers, startClock, stopClock, waitReally } from "./device/clock";
import { endProcess, eraseDevice } from "./device/nativeEdge";
import { connectNetwork, waitForAnswers } from "./device/network";
import { webRtcModules } from "./device/webRtc";
import { search } from "./reactTree";
import { drawViews, WINDOW } from "./views";

export interface AppOptions {
  /** Local time at the start. */
  now?: string;
  /** The build's settings, such as `EXPO_PUBLIC_BACKEND_ORIGIN`; without them there is no server. */
  settings?: Record<string, string>;
  /** The app opens on the onboarding; otherwise the user has met it before. */
  freshInstall?: boolean;
}

/** A text, a label for screen readers, or a field's placeholder. */
type Name = string | RegExp;

/** Longer than a sheet moves, and than two taps count as one. */
const MOMENT_MS = 700;
const PATIENCE_MS = 10_000;
const STEP_MS = 100;
/** Waiting for promises after each single timer would take a minute for a day of sounds and films. */
const LEAPS = 100;

let library: typeof Library | null = null;

const app = {
  /** Waits until it shows; of several, gives the one drawn last, which lies on top. */
  async see(name: Name): Promise<ReactTestInstance> {
    let found: ReactTestInstance[] = [];
    await app.until(() => (found = findAll(name)).length > 0, `${name} does not show`);
    return found.at(-1)!;
  },
  shows: (name: Name) => findAll(name).length > 0,
  /** Every text that shows, without the icons, in the order of drawing. */
  texts: () => library!.screen.queryAllByText(/[\p{L}\p{N}]/u).map(textOf),
  press: (name: Name) => app.fire(name, "press"),
  type: (field: Name, text: string) => app.fire(field, "changeText", text),
  /** Any other event: "longPress", "submitEditing", "valueChange". */
  async fire(name: Name, event: string, ...values: unknown[]) {
    const view = await app.see(name);
    await app.does(() => library!.fireEvent(view, event, ...values));
  },
  /** Opens a page by its address. */
  go: (address: string) => app.does(() => require("expo-router").router.navigate(address)),
  path: (): string => require("expo-router/build/global-state/router-store").store.getRouteInfo().pathname,
  /** Android's back button. */
  back: () => app.does(() => require("react-native").DeviceEventEmitter.emit("hardwareBackPress")),
  /** Locks the screen: the script's timers stand still until `comeBack`, while sounds play on. */
  leave: () => app.does(leaveFront),
  comeBack: () => app.does(comeToFront),
  /** Anything else that happens to the app, such as a tap on a notification. */
  async does(work: () => unknown) {
    await library!.act(async () => void work());
    await app.pass(MOMENT_MS);
  },
  /** Lives through the time, with every tick and frame. */
  async pass(ms: number) {
    const step = Math.max(STEP_MS, ms / 50);
    for (let left = ms; left > 0; left -= step) {
      await library!.act(waitForAnswers);
      await library!.act(() => jest.advanceTimersByTimeAsync(Math.min(step, left)));
      await draw();
    }
  },
  /** Lets a long time go by in front at once: each timer that came due runs one time. */
  async skip(ms: number) {
    holdScriptTimers();
    await library!.act(async () => {
      for (let leap = 0; leap < LEAPS; leap += 1) {
        jest.advanceTimersByTime(ms / LEAPS);
        await jest.advanceTimersByTimeAsync(0);
      }
    });
    await app.does(releaseScriptTimers);
  },
  /** Lets time pass until it holds, ten seconds at the most. */
  async until(holds: () => unknown, complaint = `${holds} does not come true`) {
    for (let waited = 0; !holds(); waited += STEP_MS) {
      if (waited >= PATIENCE_MS)
        throw new Error(`${complaint}. ${app.path()} shows:\n${app.texts().join(" | ")}`);
      await library!.act(() => waitReally(STEP_MS / 4));
      await app.pass(STEP_MS);
    }
  },
  /** The system ends the app, and the user opens it again. */
  async restart() {
    const now = new Date(Date.now());
    await stop();
    await start(now);
  },
  /** The testing library's queries, for what the above cannot find. */
  get screen() {
    return library!.screen;
  },
};

export type App = typeof app;

export async function openApp(options: AppOptions = {}): Promise<App> {
  const { now = "2026-03-02T09:00", settings = {}, freshInstall = false } = options;
  if (!freshInstall) storedValues.set(PAST_ONBOARDING.key, PAST_ONBOARDING.value);
  for (const name of Object.keys(process.env)) if (name.startsWith("EXPO_PUBLIC_")) delete process.env[name];
  Object.assign(process.env, settings);
  await start(new Date(now));
  return app;
}

export async function closeApp(): Promise<void> {
  await stop();
  eraseDevice();
}

async function start(now: Date) {
  jest.resetModules();
  // Before the clock starts: on loading, the library would put another in its place.
  library = require("@testing-library/react-native/pure") as typeof Library;
  startClock(now);
  const { Dimensions, NativeModules } = require("react-native");
  Dimensions.set({ window: WINDOW, screen: WINDOW });
  Object.assign(NativeModules.NativeAnimatedModule, nativeAnimations);
  Object.assign(NativeModules, webRtcModules);
  // Expo sets its globals when it is loaded.
  require("expo");
  connectNetwork();
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

  const { ExpoRoot } = require("expo-router");
  const { getMockContext } = require("expo-router/build/testing-library/mock-config");
  library.render(
    require("react").createElement(ExpoRoot, { context: getMockContext("src/app"), location: "/" }),
  );
  await app.pass(3000);
}

async function stop() {
  await library?.act(async () => library?.cleanup());
  library = null;
  endProcess();
  stopClock();
}

async function draw() {
  // A view that has learnt its size may draw more views.
  for (let isNew = true, rounds = 0; isNew && rounds < 10; rounds += 1)
    await library!.act(async () => void (isNew = drawViews(library!.screen.UNSAFE_root)));
}

function findAll(name: Name): ReactTestInstance[] {
  const { screen } = library!;
  return search(screen.UNSAFE_root, () => {
    const found = new Set([
      ...screen.queryAllByText(name, { normalizer: withoutMarks }),
      ...screen.queryAllByLabelText(name),
      ...screen.queryAllByPlaceholderText(name),
    ]);
    return found.size > 1 ? screen.UNSAFE_root.findAll((view) => found.has(view)) : [...found];
  });
}

/** Android needs a mark where a line begins with a Latin letter or a number. */
function withoutMarks(text: string): string {
  return text.replaceAll("\u200F", "").replace(/\s+/g, " ").trim();
}

function textOf(view: ReactTestInstance | string): string {
  return typeof view === "string" ? view : view.children.map(textOf).join("");
}
