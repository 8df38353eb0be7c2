import { renderHook } from "@testing-library/react-native";
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { useCycleSettings } from "./useCycleSettings";

const mockGarden = { isReady: false, hasFailed: false, plantCount: 0 };
const mockPreferences = {
  isPreferencesReady: true,
  hasSavedVererazuSettings: false,
  vererazuSettings: createVererazuSettings("balanced"),
};

jest.mock("@/garden/entry", () => ({ useGarden: () => mockGarden }));
jest.mock("@/onboarding/entry", () => ({ useOnboarding: () => ({ isNewUserInstall: true }) }));
jest.mock("@/core/preferences/AppPreferencesProvider", () => ({
  useAppPreferences: (choose: (all: typeof mockPreferences) => unknown) => choose(mockPreferences),
}));

test("a newcomer's first cycle is short, and no other length is shown before that is known", () => {
  const { result, rerender } = renderHook(() => useCycleSettings(null));
  expect(result.current.isKnown).toBe(false);
  mockGarden.isReady = true;
  rerender({});
  expect(result.current).toMatchObject({
    isKnown: true,
    settings: { focusMinutes: 10, roundsBeforeLongBreak: 1, longBreakMinutes: 0 },
  });
  mockGarden.plantCount = 1;
  rerender({});
  expect(result.current.settings.focusMinutes).toBe(25);
});
