/*
 * Tests the dial hook together with the real provider, segment and invitation store, over fake
 * storage, a fake native module and a stopped clock. Dial stands in for the timer's screen. open()
 * mounts it and returns a function that renders new props and then lets time pass, so each test
 * reads as a sequence of steps.
 */
import { screen } from "@testing-library/react-native";
import { appStrings } from "@/core/texts/appStrings";
import { keyValueStore } from "@/platform/keyValue.fake";
import { nativeModules } from "@/platform/nativeModule.fake";
import { FocusProtectionProvider } from "@/protection/FocusProtectionProvider";
import { stopClock } from "@tests/clock";
import { createFakeProtection } from "@tests/protection/fakeProtection";
import { renderScreen } from "@tests/renderScreen";
import { DIAL_INVITATION_STORAGE_KEY } from "./dialInvitationStore";
import { FocusProtectionDialSegment } from "./FocusProtectionDialSegment";
import { useFocusProtectionDial } from "./useFocusProtectionDial";

function Dial({ cycleKey = null, glows = true }: { cycleKey?: number | null; glows?: boolean }) {
  // A cycle key also makes the timer run, and a running timer gets no glow here.
  const status = cycleKey ? "running" : "idle";
  const dial = useFocusProtectionDial({
    cycleKey,
    hasFinishedFocus: true,
    indicator: null,
    phase: "focus",
    status,
  });
  return <FocusProtectionDialSegment dial={dial} glowAllowed={glows && !cycleKey} />;
}

const texts = appStrings.focusProtection.dial;
/**
 * With nothing written this gives an empty object, so an untouched glowed is undefined and not
 * false.
 */
const stored = () => JSON.parse(keyValueStore.entries.get(DIAL_INVITATION_STORAGE_KEY) ?? "{}");

async function open({ isLocked = false } = {}) {
  keyValueStore.reset();
  // Set after the reset and before the first render, since reading begins on mount.
  if (isLocked) keyValueStore.failReads = new Error("locked");
  nativeModules.set("FocusProtection", createFakeProtection().module);
  const clock = stopClock("2026-03-02T09:00");
  const shown = renderScreen(<Dial glows={false} />, {
    within: (inner) => <FocusProtectionProvider>{inner}</FocusProtectionProvider>,
  });
  // As long as the invitation store's read limit, so its record is there before the test goes on.
  await clock.advance(1500);
  return async (props: Parameters<typeof Dial>[0], ms: number) => {
    shown.rerender(<Dial {...props} />);
    await clock.advance(ms);
  };
}

test("settings that can't be read are no reason to invite to a setup", async () => {
  await open({ isLocked: true });
  expect(screen.queryByText(texts.invite)).toBeNull();
  expect(screen.getByText(texts.failed)).toBeTruthy();
});

test("only a glow that was seen to its end counts", async () => {
  const show = await open();
  await show({}, 2000);
  // Takes the leave away after 2 seconds; the 3 seconds that follow must not complete the glow.
  await show({ glows: false }, 3000);
  expect(stored().glowed).toBeUndefined();
  // A glow starting over has time to reach its end.
  await show({}, 3500);
  expect(stored().glowed).toBe(true);
});

test("passed over in three cycles, the invitation never glows", async () => {
  const show = await open();
  // The null and the second 1 add nothing, so the keys 1, 2 and 3 make the count of 3 at which the
  // invitation turns calm.
  for (const cycleKey of [1, null, 1, 2, 3]) await show({ cycleKey }, 10);
  // Idle again with the glow allowed and time enough for it, so only the count holds it back.
  await show({}, 4000);
  expect(stored()).toMatchObject({ ignoredCount: 3, glowed: false });
});
