import { act, renderHook } from "@testing-library/react-native";
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { flushGrowth, recordGrowthCompletion } from "@/garden/model/growthStore";
import { useCycleSettings } from "./useCycleSettings";

const mockPreferences = {
  isPreferencesReady: true,
  hasSavedVererazuSettings: false,
  vererazuSettings: createVererazuSettings("balanced"),
};

jest.mock("@/onboarding/gate/OnboardingProvider", () => ({
  useOnboarding: () => ({ isNewUserInstall: true }),
}));
jest.mock("@/core/preferences/AppPreferencesProvider", () => ({
  useAppPreferences: (choose: (all: typeof mockPreferences) => unknown) => choose(mockPreferences),
}));

test("a newcomer's first cycle is short, and no other length is shown before that is known", async () => {
  const { result } = renderHook(() => useCycleSettings(null));
  expect(result.current.isKnown).toBe(false);
  await act(flushGrowth);
  expect(result.current).toMatchObject({
    isKnown: true,
    settings: { focusMinutes: 10, roundsBeforeLongBreak: 1, longBreakMinutes: 0 },
  });
  recordGrowthCompletion({
    cycleSeed: 1,
    round: 1,
    final: true,
    completedAt: Date.now(),
    durationSeconds: 600,
    kind: "structured",
  });
  await act(flushGrowth);
  expect(result.current.settings.focusMinutes).toBe(25);
});
