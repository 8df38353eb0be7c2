/*
 * Checks how `useWelcomePlan` treats failed sources: damaged habits are passed over, while a
 * failed focus history is reported. The providers are replaced by selectors over small objects,
 * and the second test alters one of these.
 */
import { renderHook, waitFor } from "@testing-library/react-native";
import { EMPTY_HABITS_DATA } from "@/habits/records/habit";
import type { Habits } from "@/habits/store/habits";
import type { Intentions } from "@/intentions/store/intentions";
import { useWelcomePlan } from "./useWelcomePlan";

/**
 * Not ready but failed: the last change then counts as 0 instead of null, and the reading can
 * start.
 */
const mockHabits: Partial<Habits> = {
  ready: false,
  loadFailed: true,
  data: EMPTY_HABITS_DATA,
};
const mockIntentions = {
  getStatisticsJourneyDays: async () => [{ day: "2026-03-01", seconds: 600, rounds: 1 }],
  // The spaces around the text show that it is trimmed.
  getRecentIntentionTexts: async () => [" قراءة "],
} as Partial<Intentions>;

// `settingsReady` must be true, or the hook would stay at null.
jest.mock("@/cards/CardsProvider", () => ({
  useCardsSettings: () => ({ settings: { tabEnabled: true }, settingsReady: true }),
}));
jest.mock("@/habits/HabitsProvider", () => ({
  useHabits: (choose: (all: typeof mockHabits) => unknown) => choose(mockHabits),
}));
jest.mock("@/intentions/IntentionsProvider", () => ({
  useIntentions: (choose: (all: typeof mockIntentions) => unknown) => choose(mockIntentions),
}));
jest.mock("@/protection/FocusProtectionProvider", () => ({
  useFocusProtection: (choose: (all: object) => unknown) =>
    choose({ nativeStatus: { platformAvailable: false }, effectiveConfiguration: { lists: [] } }),
}));

test("damaged habits do not keep the user from being welcomed", async () => {
  const { result } = renderHook(() => useWelcomePlan(null));
  await waitFor(() => expect(result.current).toMatchObject({ lastIntention: "قراءة" }));
});

test("a history that cannot be read is told, or home would wait for the welcome and say nothing else", async () => {
  // Changes the shared object for good, so a test added after this one would meet the same
  // rejection.
  mockIntentions.getStatisticsJourneyDays = () => Promise.reject(new Error("disk"));
  const { result } = renderHook(() => useWelcomePlan(null));
  await waitFor(() => expect(result.current).toBe("unreadable"));
});
