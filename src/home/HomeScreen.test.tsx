/*
 * Drives the home screen, inside the app's providers, through focus sessions: starting, pausing,
 * editing the intention, leaving and coming back. openHome draws it on a stopped clock, and the
 * tests then move time with clock.advance. The window size, the page's focus and the draw counts
 * are module variables shared with the mocks, which is how tests steer and measure the screen.
 * Tests that need other settings or another width set them before openHome.
 */
import { act, fireEvent, renderHook, screen } from "@testing-library/react-native";
import { Portal } from "react-native-paper";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { AppPreferencesProvider } from "@/core/preferences/AppPreferencesProvider";
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { createSignal, useSignal } from "@/core/state/signal";
import { IntentionsProvider } from "@/intentions/IntentionsProvider";
import { testOccurrence } from "@/intentions/records/testOccurrence";
import { PlanningProvider } from "@/planning/PlanningProvider";
import { moveApp } from "@/platform/appState.fake";
import { resetDatabases } from "@/platform/database.fake";
import { awakeTags } from "@/platform/keepAwake.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { FocusProtectionProvider } from "@/protection/FocusProtectionProvider";
import { RecallProvider } from "@/readiness/recall/RecallProvider";
import { ThoughtVaultProvider } from "@/readiness/vault/ThoughtVaultProvider";
import { FocusRoomsProvider } from "@/rooms/service/FocusRoomsProvider";
import { AppUpdatesProvider } from "@/settings/updates/AppUpdatesProvider";
import { AmbientAudioProvider } from "@/sound/mixer/AmbientAudioProvider";
import { QuranRadioProvider } from "@/sound/radio/QuranRadioProvider";
import { FocusGoalProvider } from "@/statistics/goal/FocusGoalProvider";
import { preferencesServices } from "@/timer/alerts/preferencesServices";
import { useVererazuFocusSessionSummary } from "@/timer/session/focusDisplay";
import { focusRequestFor, requestExerciseFocusStart } from "@/timer/session/focusStartRequest";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { FocusAtmosphereProvider } from "./atmospheres/FocusAtmosphereProvider";
import { HomeScreen } from "./HomeScreen";

/**
 * The mocks below count their draws here. Nothing sets the counts back between tests, so compare
 * them with a copy taken earlier in the same test.
 */
const drawn = { scene: 0, summary: 0 };
const mockWindow = { width: 390, height: 844 };
/**
 * The mock prefix lets a hoisted jest.mock factory refer to this object. It carries useSignal so
 * that the mocked useIsFocused can follow the signal and redraw when a test sets it.
 */
const mockFocus = { useSignal, isFocused: createSignal(true) };

jest.mock("expo-router", () => ({
  router: { setParams() {} },
  useIsFocused: () => mockFocus.useSignal(mockFocus.isFocused),
  useLocalSearchParams: () => ({}),
}));
jest.mock("@/platform/keyboard", () => ({
  ...jest.requireActual("@/platform/keyboard"),
  // Hands out the same object each time, so a width assigned before openHome holds from the first
  // draw.
  useWholeWindow: () => mockWindow,
}));
jest.mock("@/core/launch/AppLaunchProvider", () => ({
  // The launch counts as finished from the start, so no test has to play it through.
  useAppLaunchFinished: () => true,
  useAppLaunchScreenReady() {},
}));
jest.mock("./offers/HomeCampaigns", () => ({ HomeCampaigns: () => null }));
jest.mock("./atmospheres/FocusAtmosphereBackground", () => ({
  FocusAtmosphereBackground() {
    drawn.scene += 1;
    return null;
  },
}));
jest.mock("./celebration/FocusCycleCelebration", () => ({
  FocusCycleCelebration() {
    drawn.summary += 1;
    return null;
  },
}));

// The width and the stored data would otherwise reach the next test. The page's focus is not set
// back here, so a test that takes it away must give it back.
afterEach(() => {
  mockWindow.width = 390;
  resetDatabases();
  keyValueStore.reset();
});

/**
 * The clock is stopped before anything is drawn, and the second at the end gives work begun by the
 * first draw time to settle. The caller needs the returned clock to move time further.
 */
async function openHome() {
  const clock = stopClock("2026-03-02T09:00");
  renderScreen(<HomeScreen />, {
    // Portal.Host lies inside the providers because dialogs are drawn at the host, where they can
    // use only the contexts around it.
    within: (home) => (
      <FocusAtmosphereProvider>
        <AppPreferencesProvider services={preferencesServices}>
          <IntentionsProvider>
            <FocusGoalProvider>
              <PlanningProvider>
                <QuranRadioProvider>
                  <AmbientAudioProvider>
                    <FocusRoomsProvider>
                      <ThoughtVaultProvider>
                        <FocusProtectionProvider>
                          <RecallProvider>
                            <AppUpdatesProvider>
                              <Portal.Host>{home}</Portal.Host>
                            </AppUpdatesProvider>
                          </RecallProvider>
                        </FocusProtectionProvider>
                      </ThoughtVaultProvider>
                    </FocusRoomsProvider>
                  </AmbientAudioProvider>
                </QuranRadioProvider>
              </PlanningProvider>
            </FocusGoalProvider>
          </IntentionsProvider>
        </AppPreferencesProvider>
      </FocusAtmosphereProvider>
    ),
  });
  await clock.advance(1000);
  return clock;
}

/**
 * getByRole throws when no button or more than one has the name, so each press also checks that
 * the button is there.
 */
const press = (name: string) => act(() => fireEvent.press(screen.getByRole("button", { name })));

/**
 * The first press brings up a question about alerts, and the second answers it by starting without
 * one. The waits let the question appear and the round begin.
 */
async function startRound(clock: Awaited<ReturnType<typeof openHome>>) {
  press("ابدأ التركيز");
  await clock.advance(1000);
  press("ابدأ بلا تنبيه");
  await clock.advance(2000);
}

test("a second that passes draws the time, and neither the scene nor a hidden dialog", async () => {
  const clock = await openHome();
  press("ابدأ التركيز");
  await clock.advance(1000);
  press("ابدأ بلا تنبيه");
  await clock.advance(5100);
  // Copied only after the start has settled, so the draws that the start itself causes do not
  // count.
  const before = { ...drawn };
  await clock.advance(10_000);
  // 5.1 and 10 seconds have passed, of which 15 are whole: 25:00 less 15 seconds is 24:45.
  expect(screen.getByText("24:45")).toBeTruthy();
  expect(drawn).toEqual(before);
  // Without this, a scene that was never drawn would pass the comparison too.
  expect(drawn.scene).toBeGreaterThan(0);
});

test("a pause shows the controls and lets the screen go dark; going on hides them again after a moment", async () => {
  const clock = await openHome();
  await startRound(clock);
  // queryByRole answers null where getByRole would throw, so it is the one to use for a button
  // that must be absent.
  expect(screen.queryByRole("button", { name: "إيقاف مؤقت" })).toBeNull();

  press("إظهار أدوات الجلسة");
  // A running round holds one keep-awake tag. The pause must give it up within the minute, and
  // going on must take it again.
  expect(awakeTags.size).toBe(1);
  press("إيقاف مؤقت");
  await clock.advance(60_000);
  expect(awakeTags.size).toBe(0);
  press("متابعة");
  await clock.advance(1000);
  expect(awakeTags.size).toBe(1);
  expect(screen.getByRole("button", { name: "إيقاف مؤقت" })).toBeTruthy();
  // One second after going on the controls are still there, and after this further second they are
  // gone.
  await clock.advance(1000);
  expect(screen.queryByRole("button", { name: "إيقاف مؤقت" })).toBeNull();
});

test.each([
  ["a phone", 390, false],
  ["a tablet", 820, true],
])("a quiet focus scrolls on tablets and while its intention is written: %s", async (_, width, isFree) => {
  // Must come before openHome, since changing the object does not redraw a screen that is already
  // there.
  mockWindow.width = width;
  const clock = await openHome();
  await startRound(clock);
  press("إظهار أدوات الجلسة");
  // A function, because the property changes during the test and has to be read anew each time.
  const scrolls = () => screen.UNSAFE_getByType(KeyboardAwareScrollView).props.scrollEnabled;
  expect(scrolls()).toBe(isFree);
  press("تعديل النية");
  // Once the field has focus, scrolling is free at both widths.
  act(() => fireEvent(screen.getByLabelText("نية التركيز"), "focus"));
  expect(scrolls()).toBe(true);
});

test("an intention that is changed in a pause reaches the other tabs at once", async () => {
  const clock = await openHome();
  await startRound(clock);
  press("إظهار أدوات الجلسة");
  press("إيقاف مؤقت");
  await clock.advance(1000);
  press("تعديل النية");
  act(() => fireEvent.changeText(screen.getByLabelText("نية التركيز"), "قراءة"));
  // This hook is drawn on its own, outside the home screen and its providers, so the new text must
  // have reached the shared session and not just the screen's field.
  expect(renderHook(() => useVererazuFocusSessionSummary()).result.current?.intention).toBe("قراءة");
});

test("a cycle that ended while the app was away is told of when the user is back", async () => {
  // With one round before the long break, the end of the first round also completes the cycle.
  const settings = { ...createVererazuSettings("balanced"), roundsBeforeLongBreak: 1 };
  keyValueStore.entries.set("@vererazu/settings-v1", JSON.stringify(settings));
  const clock = await openHome();
  await startRound(clock);
  act(() => moveApp("background"));
  // Forty minutes outlast the round, so it ends while the app is in the background.
  await clock.advance(40 * 60_000);
  act(() => moveApp("active"));
  await clock.advance(1000);
  // The question about the missed alert comes first.
  press("ليس الآن");
  await clock.advance(1000);
  // The press is the assertion: it throws unless the button for the summary is on the screen.
  press("حصيلة تركيزك");
});

test("a round that is asked for on another page waits until the last summary was seen", async () => {
  // One round and a long break of zero minutes leave nothing to run after the focus time.
  const settings = { ...createVererazuSettings("balanced"), roundsBeforeLongBreak: 1, longBreakMinutes: 0 };
  keyValueStore.entries.set("@vererazu/settings-v1", JSON.stringify(settings));
  const clock = await openHome();
  await startRound(clock);
  // The page loses focus before the round ends, so the summary cannot have been seen by then.
  act(() => mockFocus.isFocused.set(false));
  await clock.advance(25 * 60_000);
  // Leaves the page, asks for a round and comes back, as a start from another page does. Setting
  // the focus to true last is what lets the home page act on the request.
  const askForRound = async () => {
    act(() => mockFocus.isFocused.set(false));
    act(() => requestExerciseFocusStart(null));
    act(() => mockFocus.isFocused.set(true));
    await clock.advance(2000);
  };
  const { result } = renderHook(() => useVererazuFocusSessionSummary());
  await askForRound();
  // The first return meets the summary of the finished cycle, so no round runs yet. Only the
  // request made after that starts one.
  expect(result.current).toBeNull();
  await askForRound();
  expect(result.current).toMatchObject({ status: "running" });
});

test("how the controls come back is told until the user has done it once", async () => {
  const clock = await openHome();
  await startRound(clock);
  expect(screen.getByText("المس الشاشة لتظهر أدوات الجلسة")).toBeTruthy();
  press("إظهار أدوات الجلسة");
  // Showing and hiding the controls once is enough to retire the hint.
  press("إخفاء أدوات الجلسة");
  await clock.advance(1000);
  expect(screen.queryByText("المس الشاشة لتظهر أدوات الجلسة")).toBeNull();
});

test("a start that is asked for with a planned intention runs under its title and on its timer", async () => {
  const clock = await openHome();
  // Differs from the 25 minutes of the other tests, so the result shows that the plan's own timer
  // is used.
  const focusPlan = { focusMinutes: 40, rounds: 2, shortBreakMinutes: 5, longBreakMinutes: 0 };
  const request = focusRequestFor(testOccurrence({ title: "قراءة", focusPlan }));
  act(() => requestExerciseFocusStart({ kind: "planned", request }));
  await clock.advance(1000);
  // The request takes the place of the start button, so only the question about alerts is left to
  // answer.
  press("ابدأ بلا تنبيه");
  await clock.advance(5100);
  const { result } = renderHook(() => useVererazuFocusSessionSummary());
  // Of the 5.1 seconds five are whole, which leaves 2400 - 5 = 2395.
  expect(result.current).toMatchObject({ intention: "قراءة", totalRounds: 2, remainingSeconds: 40 * 60 - 5 });
});
