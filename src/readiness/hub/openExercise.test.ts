/*
 * Checks that opening an exercise turns the chromeless entry on, and that a second opening right
 * after the first leaves it off. The router is a mock, so no page changes.
 */
import { act, renderHook } from "@testing-library/react-native";
import { endChromelessEntry, useChromelessEntry } from "@/timer/session/chromelessEntry";
import { openExercise } from "./openExercise";

jest.mock("expo-router", () => ({ router: { push: jest.fn() } }));

test("the tab bar hides only for an exercise that really opens", () => {
  const isHidden = renderHook(useChromelessEntry).result;
  act(() => openExercise("/readiness/recall"));
  expect(isHidden.current).toBe(true);
  // Resets the entry state, so the last assertion sees only what the second call did.
  act(endChromelessEntry);
  act(() => openExercise("/readiness/breathing"));
  expect(isHidden.current).toBe(false);
});
