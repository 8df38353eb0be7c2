/*
 * Checks the order of the guards by changing at most two fields of a newcomer to whom the short
 * cycle applies.
 */
import { firstFlowerCycleState } from "./firstFlowerCycleState";

const newcomer = {
  isNewUserInstall: true,
  preferencesReady: true,
  hasSavedTimerSettings: false,
  gardenFailed: false,
  gardenReady: true,
  plantCount: 0,
};

// Rows with two changes show which guard wins: saved settings give "off" while the garden still
// loads, but unready preferences give "unknown" even with settings marked as saved.
test.each([
  ["a newcomer with an empty garden", {}, "applies"],
  ["a first flower", { plantCount: 1 }, "off"],
  ["settings of one's own", { hasSavedTimerSettings: true, gardenReady: false }, "off"],
  ["a garden that can't be read", { gardenReady: false, gardenFailed: true }, "off"],
  // Not settled: neither the short cycle nor the usual one may be shown yet.
  ["a garden still loading", { gardenReady: false }, "unknown"],
  ["preferences still loading", { preferencesReady: false, hasSavedTimerSettings: true }, "unknown"],
  ["an earlier user, while everything loads", { isNewUserInstall: false, preferencesReady: false }, "off"],
] as const)("%s", (_case, change, state) => {
  expect(firstFlowerCycleState({ ...newcomer, ...change })).toBe(state);
});
